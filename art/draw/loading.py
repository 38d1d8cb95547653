"""The first picture of the game, its name in letters, and the bar that fills."""

from bird import beak_open, bird, eyes
from board import FAR, MIDDLE, NEAR, bush, flowers, hill, leaves, tree
from out import picture
from style import GOLD, GREEN, ORANGE, PINK, PURPLE, WOOD
from svg import circle, ellipse, group, linear, move, path, radial, rect
from widgets import TEAL
from words import word
from worldmap import plume

WIDTH, HEIGHT = 720, 1600  # high enough for the tallest screens; others show its middle


def cloud(x, y, scale):
    return move(x, y, *(ellipse(dx, dy, rx, ry, "#fff") for dx, dy, rx, ry in
                        ((0, 0, 92, 28), (-44, -18, 44, 34), (18, -32, 54, 46), (66, -10, 38, 26))), scale=scale)


def plumes(x, y, scale, ramps):
    return move(x, y, *(plume(dx, 0, turn, size, ramp, spot) for dx, turn, size, ramp, spot in (
        (-14, -40, 0.72, ramps[0], GOLD), (14, 38, 0.76, ramps[1], ramps[0]), (0, -4, 1.05, ramps[2], ramps[1]))), scale=scale)


picture(
    "loading/BG_1.png", WIDTH, HEIGHT,
    rect(0, 0, WIDTH, HEIGHT, linear((0, "#54b8ea"), (0.3, "#a9e2f2"), (0.5, "#fdf3c8"))),
    circle(360, 700, 460, radial((0, "#fffbe0", 0.95), (0.4, "#fff3b8", 0.5), (1, "#fff3b8", 0))),
    group(cloud(110, 330, 0.9), cloud(640, 250, 0.8), cloud(590, 560, 0.6), cloud(70, 610, 0.7), opacity=0.85),
    hill(760, 26, ("#b5e0bd", "#9bd0ae"), 3),
    *(tree(x, y, size, FAR, i, 2.5) for i, (x, y, size) in enumerate(((40, 700, 84), (170, 745, 54), (560, 735, 62), (690, 690, 92)))),
    hill(880, 24, ("#a7da8c", "#74bd78"), 5),
    *(tree(x, y, size, MIDDLE, i + 9, 1) for i, (x, y, size) in enumerate(((16, 800, 118), (712, 812, 122), (130, 870, 62), (606, 868, 64)))),
    hill(1010, 18, ("#b4e66e", "#63b957", "#3f9a4c"), 8),
    flowers(1170, 1330, 50, 4),
    path("M300 1060C200 1130 420 1190 250 1300C150 1380 220 1500 160 1600L560 1600C600 1480 400 1400 500 1290C590 1180 420 1110 420 1040Z",
         linear("#fbeab8", "#e2bd7c")),
    plumes(128, 1060, 1.1, (PINK, PURPLE, ORANGE)), plumes(600, 1066, 1.15, (GOLD, PINK, PURPLE)),
    bush(128, 1064, 32, NEAR, 71), bush(600, 1070, 34, NEAR, 72),
    ellipse(360, 1098, 160, 34, radial((0.2, "#6a4a20", 0.5), (1, "#6a4a20", 0))),
    move(360 - 120 * 1.3, 1098 - 272 * 1.3, bird(beak_open, eyes), scale=1.3),
    *(bush(x, y, size, NEAR, i + 30) for i, (x, y, size) in enumerate(((-6, 1330, 120), (728, 1320, 130), (70, 1470, 130), (660, 1480, 130)))),
    hill(1500, 22, ("#7ccb4a", "#3f9a3f", "#2c7f3d"), 12),
    flowers(1510, 1600, 30, 6),
    leaves(-20, 250, 24, 9, 1, 220), leaves(-10, 150, 50, 7, 2), leaves(740, 230, 152, 9, 3, 210), leaves(735, 140, 128, 7, 4))


def name(text, y, size, ramp):
    """Fat letters with a body of their own."""
    return (word(text, 320, y + 14, size, WOOD.line, WOOD.line, size * 0.24) + word(text, 320, y + 8, size, ramp.line, ramp.line, size * 0.2) +
            word(text, 320, y, size, "#fff", "#fff", size * 0.17) + word(text, 320, y, size, linear(ramp.light, (0.5, ramp.main), ramp.dark), ramp.line, size * 0.055))


picture("loading/logo.png", 640, 330,
        plume(170, 200, -42, 0.98, PINK, GOLD), plume(470, 200, 42, 0.98, PURPLE, PINK), plume(318, 130, 0, 0.62, TEAL, GOLD),
        name("Plume", 176, 150, GOLD), name("Grove", 300, 140, GREEN))

picture("loading/loading_bg.png", 500, 58, rect(1, 1, 498, 56, WOOD.line, r=28), rect(5, 5, 490, 48, linear(WOOD.light, (0.3, WOOD.main), WOOD.dark), r=24),
        rect(12, 12, 476, 34, WOOD.line, r=17), rect(15, 15, 470, 28, linear("#e9c88e", "#fbe9c4"), r=14))
picture("loading/loading_bar.png", 470, 28, rect(0, 0, 470, 28, linear(GREEN.light, (0.45, GREEN.main), GREEN.dark), r=14),
        rect(10, 4, 450, 9, linear((0, "#fff", 0.8), (1, "#fff", 0.1)), r=4.5))
