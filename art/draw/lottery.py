"""The lucky wheel: a disk of eight sectors that turns, the rim that stands still, the pointer over its hub. Sector 0
points straight down."""

from bird import beak_open, laugh
from hud import blossom, leaf
from out import picture
from style import BLUE, GOLD, GREEN, ORANGE, PINK, PURPLE, RED, WOOD, gloss, glossy
from svg import blur, circle, clip, group, linear, move, oval, path, polar, radial, star
from widgets import TEAL
from windows import perched

DISK, RIM = 272, 318  # radii
SECTORS = (ORANGE, TEAL, PINK, GREEN, GOLD, PURPLE, RED, BLUE)  # clockwise from the lowest


def wedge(turn, radius, half=22.5):
    (ax, ay), (bx, by) = polar(turn - half, radius), polar(turn + half, radius)
    return f"M0 0L{ax:.2f} {ay:.2f}A{radius} {radius} 0 0 1 {bx:.2f} {by:.2f}Z"


def sector(i, ramp):
    """Light at the rim, so that the goods stand out, with a scalloped edge."""
    turn = 180 + 45 * i
    light = radial((0.2, ramp.dark), (0.42, ramp.main), (0.8, ramp.light), (1, ramp.main), x=0, y=0, r=DISK, units="userSpaceOnUse")
    glow = circle(*polar(turn, 166), 62, radial((0, "#fff", 0.75), (0.55, "#fff", 0.35), (1, "#fff", 0)))
    dots = "".join(circle(*polar(turn + shift, DISK - 21), 5.5, "#fff", opacity=0.75) for shift in (-13, 0, 13))
    return path(wedge(turn, DISK), light) + group(glow, clip_path=clip(path(wedge(turn, DISK)))) + dots


def seam(i):
    """A golden bar between two sectors."""
    turn = 22.5 + 45 * i
    x, y = polar(turn, DISK)
    return path(f"M0 0L{x:.2f} {y:.2f}", stroke=GOLD.line, stroke_width=13) + path(f"M0 0L{x:.2f} {y:.2f}", stroke="#ffe27a", stroke_width=6.5)


SIZE = DISK * 2 + 8
picture("window/lottery/base_map_lottery.png", SIZE, SIZE, move(SIZE / 2, SIZE / 2, *(sector(i, ramp) for i, ramp in enumerate(SECTORS)),
        *(seam(i) for i in range(8)), circle(0, 0, DISK - 2, "none", stroke=GOLD.line, stroke_width=7), circle(0, 0, 74, GOLD.dark, stroke=GOLD.line, stroke_width=6)))


def lamp(turn, lit):
    x, y = polar(turn, (DISK + RIM) / 2)
    halo = circle(x, y, 20, radial((0, "#fff6b0", 0.9), (1, "#ffe27a", 0))) if lit else ""
    ramp = GOLD._replace(main="#fff3a6", light="#ffffff", dark="#ffc933") if lit else ORANGE
    return halo + glossy(oval(round(x, 2), round(y, 2), 9.5), ramp, line=3, depth=4)


def ring(inner, outer, fill, **more):
    d = "".join(f"M{-r} 0A{r} {r} 0 1 1 {r} 0A{r} {r} 0 1 1 {-r} 0Z" for r in (inner, outer))
    return path(d, fill, fill_rule="evenodd", **more)


# The rim throws its shadow on the disk, and glass lies over both: the light stands still while the wheel turns.
WIDTH, HEIGHT = 700, 1060
shine = path(f"M{-DISK * .86:.0f} -70A{DISK * .88:.0f} {DISK * .88:.0f} 0 0 1 {DISK * .62:.0f} {-DISK * .6:.0f}C90 -190 -120 -170 {-DISK * .86:.0f} -70Z",
             linear((0, "#fff", 0.34), (1, "#fff", 0.03)))
foot = "".join(leaf(side * x, y, 90 - side * turn, 1.1) for side in (-1, 1) for x, y, turn in ((40, 306, 76), (40, 306, 48), (40, 312, 104), (92, 300, 66)))
picture("window/lottery/circle_lottery.png", WIDTH, HEIGHT, move(WIDTH / 2, HEIGHT / 2,
        perched(0, -RIM + 26, 0.86, beak_open, laugh),
        ring(DISK - 16, DISK + 4, radial((0.94, "#3a1206", 0), (1, "#3a1206", 0.5), x=0, y=0, r=DISK + 2, units="userSpaceOnUse")),
        shine, ring(DISK - 6, RIM + 6, WOOD.line), ring(DISK - 1, RIM, linear(RED.light, (0.3, RED.main), RED.dark)),
        circle(0, 0, RIM - 5, "none", stroke=linear((0, "#fff", 0.75), (0.45, "#fff", 0.05), (1, "#fff", 0)), stroke_width=5),
        circle(0, 0, DISK + 1, "none", stroke=GOLD.line, stroke_width=10), circle(0, 0, DISK + 1, "none", stroke=linear(GOLD.light, GOLD.main, GOLD.dark), stroke_width=6),
        *(lamp(i * 15, i % 2 == 0) for i in range(24) if abs(i - 12) > 1),
        foot, blossom(-58, 316, 20, ORANGE), blossom(58, 316, 20, ORANGE), blossom(0, 312, 27)))

# The hub with its tip; its middle lies 20 above the picture's.
HUB = 66
tip = "M-36 36C-28 66 -12 94 0 116C12 94 28 66 36 36Z"
picture("window/lottery/pointer_lottery.png", 180, 260, move(90, 110,
        group(path(tip, "#3a1206", transform="translate(0 9)"), circle(0, 9, HUB, "#3a1206"), opacity=0.35, filter=blur(5)),
        glossy(tip, GOLD, line=6, depth=6), glossy(oval(0, 0, HUB - 6), GOLD, line=6, depth=9),
        circle(0, 0, HUB - 20, linear(RED.dark, RED.main), stroke=GOLD.line, stroke_width=5),
        glossy(star(5, 32, 17, 0, 2), GOLD, line=4, depth=4), gloss(-20, -40, 18, 7, -22)))
