"""The floor of a level, the frame round it, and the garden behind.

The frame follows any outline of cells with three pictures: a corner of the outside, a hole's top left
quarter, and a strip that lies left of the cells. The game flips and turns them for the other sides, so
their light can't come from one side."""

import random

from out import picture

from svg import blur, circle, ellipse, group, linear, move, path, placed, polar, radial, rect, smooth

CELL, HALF, BORDER = 74, 37, 16

# What the frame shows from the cells outward: distance of its middle, width, colour.
LAYERS = (
    (8.0, 16.0, "#3b220f"),
    (7.75, 11.5, "#a8672f"),
    (7.0, 8.0, "#c98645"),
    (6.0, 3.0, "#f0bd78"),
)


def frame(line):
    """`line` gives the path at a distance from the cells."""
    return "".join(path(line(far), stroke=colour, stroke_width=width) for far, width, colour in LAYERS)


def edge(far):
    return f"M{BORDER - far} 0V{HALF}"


def outside(far):
    r, end = 14 + far, HALF + far
    return f"M0 {end}H{end - r}A{r} {r} 0 0 0 {end} {end - r}V0"


def inside(far):
    return f"M{HALF} {far}H{far * 2}A{far} {far} 0 0 0 {far} {far * 2}V{HALF}"


def cell(colour, light, dark):
    return (rect(0, 0, CELL, CELL, colour) + rect(2, 2, CELL - 4, CELL - 4, linear(light, colour, dark), r=9))


picture("Board/board0_rect_1.png", CELL, CELL, cell("#3f6886", "#436e8d", "#3c6482"))
picture("Board/board0_rect_2.png", CELL, CELL, cell("#355a78", "#395f7e", "#325673"))
picture("Board/board0_edge.png", BORDER, HALF, frame(edge))
picture("Board/board0_outside.png", HALF + BORDER, HALF + BORDER, frame(outside))
picture("Board/board0_inside.png", HALF, HALF, rect(0, 0, BORDER, BORDER, LAYERS[0][2]), frame(inside))
picture("Board/tile_selected.png", CELL, CELL,
        rect(5, 5, 64, 64, radial((0.3, "#fff6b8", 0.15), (1, "#ffe26a", 0.75)), r=14),
        rect(5, 5, 64, 64, "none", r=14, stroke="#ffb41e", stroke_width=8, filter=blur(2)),
        rect(5, 5, 64, 64, "none", r=14, stroke="#fffbe0", stroke_width=4))


# The garden: 720 wide, high enough for the tallest screens.

WIDTH, HEIGHT = 720, 1600


def hill(y, swing, colours, seed):
    dice = random.Random(seed)
    top = [(x, y + dice.uniform(-swing, swing)) for x in range(-60, WIDTH + 120, 120)]
    return path(smooth(top, closed=False) + f"L{WIDTH + 60} {HEIGHT}L-60 {HEIGHT}Z", linear(*colours))


def bush(x, y, size, ramp, seed, soft=0):
    """A ball of leaves: blobs, lighter towards the top left."""
    dice = random.Random(seed)
    blobs = [(*polar(dice.uniform(-115, 115), dice.uniform(0, 1) ** 0.6 * size, x, y), size * dice.uniform(0.24, 0.4))
             for _ in range(34)] + [(x, y + size * 0.2, size * 0.7)]
    blobs.sort(key=lambda blob: blob[1] - blob[2])
    return group(*(circle(bx, by + r * 0.12, r * 1.03, ramp[2]) + circle(bx, by, r, linear(ramp[0], ramp[1]))
                   for bx, by, r in blobs), filter=blur(soft) if soft else None)


def tree(x, y, size, ramp, seed, soft=0):
    trunk = path(f"M{x - size * .12} {y + size * 1.9}C{x - size * .04} {y + size} {x - size * .06} {y + size * .6} {x} {y}"
                 f"C{x + size * .06} {y + size * .6} {x + size * .05} {y + size} {x + size * .16} {y + size * 1.9}Z",
                 ramp[3], filter=blur(soft) if soft else None)
    return trunk + bush(x, y, size, ramp, seed, soft)


def flowers(y1, y2, count, seed):
    dice = random.Random(seed)
    text = ""
    for y, x in sorted((dice.uniform(y1, y2), dice.uniform(0, WIDTH)) for _ in range(count)):
        r = 3 + (y - y1) / (y2 - y1) * 6
        colour = dice.choice(("#ffffff", "#ffd9ec", "#ffe98a", "#d9c4ff"))
        text += "".join(circle(*polar(i * 72, r, x, y), r * 0.72, colour) for i in range(5)) + circle(x, y, r * 0.6, "#ffb62e")
    return text


def leaves(x, y, turn, count, seed, length=170):
    """A twig that hangs into the picture."""
    dice = random.Random(seed)
    leaf = "M0 0C14 -16 40 -18 62 0C40 18 14 16 0 0Z"
    text = path(f"M0 0C{length * .4} -10 {length * .7} 10 {length} 0", stroke="#7b5a2c", stroke_width=6, stroke_linecap="round")
    for i in range(count):
        at, side = length * (i + 1) / count, 1 if i % 2 else -1
        shape = placed(leaf, at, 0, side * dice.uniform(28, 52), dice.uniform(0.85, 1.25))
        text += path(shape, linear("#8ed04a", "#3f9a3a"), stroke="#2c7a35", stroke_width=2.5)
    return move(x, y, text, turn=turn)


FAR = ("#bfe6c0", "#9fd4b4", "#8cc7ac", "#8fbfa6")
MIDDLE = ("#a9dc83", "#74bf74", "#57a868", "#5f8f5e")
NEAR = ("#93d653", "#4fae47", "#2f8b43", "#6f4a28")

picture(
    "game/bg1.png", WIDTH, HEIGHT,
    rect(0, 0, WIDTH, HEIGHT, linear((0, "#7fcdf0"), (0.28, "#bfeaf2"), (0.5, "#fdf6cf"))),
    circle(520, 250, 330, radial((0, "#fffbe0", 0.95), (0.3, "#fff3b8", 0.5), (1, "#fff3b8", 0))),
    *(group(*(ellipse(x + dx, y + dy, rx, ry, "#fff") for dx, dy, rx, ry in
              ((0, 0, 70, 24), (-34, -14, 34, 26), (14, -24, 42, 34), (52, -8, 30, 20))), opacity=0.75, filter=blur(2))
      for x, y in ((120, 330), (610, 420), (330, 190))),
    hill(560, 26, ("#b5e0bd", "#9bd0ae"), 3),
    *(tree(x, y, size, FAR, i, 2.5) for i, (x, y, size) in enumerate(((60, 520, 74), (190, 552, 50), (560, 540, 60), (680, 500, 84)))),
    hill(690, 24, ("#a7da8c", "#74bd78"), 5),
    *(tree(x, y, size, MIDDLE, i + 9, 1.2) for i, (x, y, size) in enumerate(((20, 640, 104), (705, 650, 110), (610, 700, 54)))),
    hill(860, 20, ("#a6dc6a", "#5fb455", "#3f9a4c"), 8),
    path("M330 880C420 900 300 980 380 1060C470 1150 300 1240 240 1600L560 1600C600 1300 560 1180 470 1080C400 1000 450 930 380 878Z",
         linear("#f7e3ac", "#e2bd7c"), opacity=0.9),
    flowers(900, 1240, 60, 4),
    *(bush(x, y, size, NEAR, i + 30) for i, (x, y, size) in enumerate(((-6, 1180, 110), (728, 1160, 120), (60, 1330, 130), (670, 1340, 130)))),
    hill(1420, 22, ("#7ccb4a", "#3f9a3f", "#2c7f3d"), 12),
    flowers(1430, 1580, 34, 6),
    leaves(-20, 120, 24, 9, 1, 220), leaves(-10, 30, 50, 7, 2), leaves(740, 90, 152, 9, 3, 210), leaves(735, 10, 128, 7, 4),
)
