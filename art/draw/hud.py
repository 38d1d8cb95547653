"""The bar over a level: a leafy branch from which the mascot's ring and the signs for goals and moves hang.
Places are those of the bar, 720 wide, y up from its lower edge."""

import random

from bird import HEIGHT as BIRD_HEIGHT, WIDTH as BIRD_WIDTH, bird
from out import picture
from style import CREAM, GOLD, GREEN, LEAF, ORANGE, PINK, WOOD, glossy
from svg import circle, clip, group, linear, move, path, placed, polar, radial, rect, star

LEAF_SHAPE = "M0 0C10 -13 32 -15 50 0C32 15 10 13 0 0Z"


def leaf(x, y, turn, scale=1.0, ramp=LEAF):
    put = dict(x=x, y=y, turn=turn, scale=scale)
    return (path(placed(LEAF_SHAPE, **put), linear(ramp.light, ramp.main, ramp.dark), stroke=ramp.line, stroke_width=3, stroke_linejoin="round") +
            path(placed("M5 0C18 1 30 1 42 0", **put), stroke=ramp.light, stroke_width=2, stroke_linecap="round", opacity=0.7))


def blossom(x, y, r, ramp=PINK):
    petals = "".join(circle(*polar(i * 72, r * 0.62, x, y), r * 0.52, linear(ramp.light, ramp.main), stroke=ramp.line, stroke_width=2.5) for i in range(5))
    return petals + "".join(circle(*polar(i * 72, r * 0.45, x, y), r * 0.42, ramp.main) for i in range(5)) + \
        circle(x, y, r * 0.36, GOLD.main, stroke=GOLD.line, stroke_width=2)


def rope(x, top, bottom):
    line = f"M{x} {top}V{bottom}"
    return (path(line, stroke=WOOD.line, stroke_width=10) + path(line, stroke="#e6bd7c", stroke_width=5.5) +
            path(line, stroke="#b98a4a", stroke_width=5.5, stroke_dasharray="3 5"))


def branch(height):
    """The top of the screen: a branch full of leaves, and the ropes."""
    dice = random.Random(3)
    leaves = "".join(leaf(x + dice.uniform(-8, 8), dice.uniform(-4, 8), dice.uniform(35, 145), dice.uniform(0.62, 0.95))
                     for x in range(-10, 740, 17))
    return (rect(0, 0, 720, 90, linear((0, "#0f4a3a", 0.45), (1, "#0f4a3a", 0))) +
            "".join(rope(x, 0, height - 205) for x in (300, 650)) + rope(115, 0, height - 190) +
            rect(-10, -8, 740, 16, linear(WOOD.main, WOOD.dark), stroke=WOOD.line, stroke_width=3) + leaves +
            "".join(blossom(x, y, r, ramp) for x, y, r, ramp in
                    ((52, 12, 13, PINK), (206, 16, 12, ORANGE), (452, 12, 13, PINK), (560, 15, 10, GOLD), (694, 18, 13, PINK))))


picture("game/top_board.png", 720, 260, branch(260))
picture("game/iphoneX/top_board.png", 720, 310, branch(310))


def sunk(x, y, width, height, r, colours):
    """A field that lies lower than what surrounds it."""
    return (rect(x, y, width, height, linear(*colours), r=r) +
            group(rect(x, y, width, 14, linear((0, "#8a5a2a", 0.42), (1, "#8a5a2a", 0))), clip_path=clip(rect(x, y, width, height, "#000", r=r))) +
            rect(x, y, width, height, "none", r=r, stroke="#b9884a", stroke_width=3))


# The sign's frame, and what is sunk into it.
picture("game/info_board.png", 486, 250,
        rect(8, 5, 472, 212, WOOD.line, r=38),
        rect(13, 10, 462, 202, linear(WOOD.light, (0.3, WOOD.main), WOOD.dark), r=33),
        rect(46, 12, 396, 6, linear((0, "#fff", 0.5), (1, "#fff", 0)), r=3),
        rect(21, 18, 446, 186, WOOD.line, r=26),
        rect(24, 21, 440, 180, linear("#fffaf0", CREAM.main, "#f8e2b8"), r=23),
        path("M24 69V44A23 23 0 0 1 47 21H441A23 23 0 0 1 464 44V69Z", linear("#ffe08a", "#ffc043")),
        rect(24, 69, 440, 4, "#e2912a", opacity=0.8),
        rect(38, 26, 412, 12, linear((0, "#fff", 0.6), (1, "#fff", 0.05)), r=6),
        *(leaf(x, 204, turn, 0.62) for x, turns in ((34, (200, 250, 300)), (454, (-20, -70, -120))) for turn in turns),
        blossom(34, 202, 13), blossom(454, 202, 13, ORANGE))
picture("game/target_board.png", 296, 212, sunk(12, 48, 276, 118, 20, ("#e2bd85", "#f1d8a8")))
picture("game/step_board.png", 150, 212,
        rect(10, 47, 128, 120, GREEN.line, r=26), rect(14, 51, 120, 112, linear("#7fd957", "#35a838"), r=22),
        rect(21, 55, 106, 30, linear((0, "#fff", 0.6), (1, "#fff", 0.04)), r=15))


# The mascot's ring: it sits inside, behind the lower rim.

RING = 222, 250
CENTRE, RADIUS = (111, 136), 88


def rim(radius, width):
    x, y = CENTRE
    return (circle(x, y, radius, "none", stroke=WOOD.line, stroke_width=width + 9) +
            circle(x, y, radius, "none", stroke=linear(WOOD.light, WOOD.main, WOOD.dark), stroke_width=width) +
            circle(x, y, radius + width * 0.28, "none", stroke=linear((0, "#fff", 0.55), (0.5, "#fff", 0)), stroke_width=3))


lower = clip(rect(0, CENTRE[1] + 44, RING[0], 120, "#000"))
picture("game/role_kuang_bg.png", *RING,
        circle(*CENTRE, RADIUS, radial("#fffbe0", (0.6, "#ffe9a0"), "#ffcf70")),
        *(path("M{} {}L{} {}L{} {}Z".format(*CENTRE, *polar(i * 30, RADIUS, *CENTRE), *polar(i * 30 + 15, RADIUS, *CENTRE)), "#fff", opacity=0.35) for i in range(12)),
        rim(RADIUS, 13))
picture("game/role_kuang.png", *RING, group(rim(RADIUS, 13), clip_path=lower),
        *(leaf(x, y, turn, 0.8) for x, y, turn in ((50, 206, 190), (50, 206, 235), (172, 206, -10), (172, 206, -55),
                                                    (74, 222, 168), (148, 222, 12), (90, 226, 150), (132, 226, 30))),
        blossom(111, 224, 17), blossom(84, 217, 12, ORANGE), blossom(138, 217, 12, GOLD))
SCALE = 0.74
picture("game/role.png", *RING, move(111 - BIRD_WIDTH * SCALE / 2, 224 - BIRD_HEIGHT * SCALE, bird(), scale=SCALE))


# The star bar.
picture("game/star_progress_bar_bg.png", 440, 30, rect(1, 1, 438, 28, WOOD.line, r=14), rect(5, 5, 430, 20, "#f1d8a8", r=10))
picture("game/star_progress_bar.png", 430, 20, rect(0, 0, 430, 20, linear(GOLD.light, GOLD.main, GOLD.dark), r=10))


def small_star(ramp):
    return glossy(star(5, 19, 10, 24, 26), ramp, line=5, depth=5)


picture("game/star_bg.png", 48, 48, small_star(WOOD))
picture("game/star.png", 48, 48, small_star(GOLD))
