"""The six pieces: 148 x 148, each with a shape of its own."""

from out import picture
from style import BLUE, GREEN, LEAF, NAMES, ORANGE, PEARL, PIECES, PURPLE, RED, YELLOW, gloss, glossy
from svg import circle, ellipse, group, path, placed, polar, smooth, star

SIZE = 148


def strawberry():
    d = "M74 139C50 133 14 92 14 58C14 36 32 25 50 27C60 28 68 31 74 34C80 31 88 28 98 27C116 25 134 36 134 58C134 92 98 133 74 139Z"
    seeds = "".join(
        group(ellipse(x, y + 1.5, 3.6, 5.2, RED.line, opacity=0.55), ellipse(x, y, 3, 4.6, "#ffe27a"))
        for x, y in ((44, 72), (74, 66), (104, 72), (58, 93), (90, 93), (74, 115), (32, 56), (116, 56)))
    crown = "M74 47C66 50 60 56 57 61C53 53 48 48 34 47C40 41 43 36 42 24C52 22 60 22 66 25C66 17 68 12 74 8C80 12 82 17 82 25C88 22 96 22 106 24C105 36 108 41 114 47C100 48 95 53 91 61C88 56 82 50 74 47Z"
    return glossy(d, RED, inside=seeds), gloss(38, 54, 9, 15, 28), glossy(crown, LEAF, line=5, depth=5)


def orange():
    d = "M74 20C108 20 134 45 134 79C134 113 108 138 74 138C40 138 14 113 14 79C14 45 40 20 74 20Z"
    pores = "".join(circle(*polar(a, r, 74, 79), 2.2, ORANGE.dark, opacity=0.45)
                    for a, r in ((95, 44), (120, 30), (140, 47), (170, 36), (185, 50), (210, 28), (230, 45), (75, 26), (255, 34)))
    leaf = "M74 32C74 16 92 4 118 10C116 32 94 42 74 32Z"
    vein = path("M78 30C88 26 100 19 110 14", stroke=LEAF.line, stroke_width=3, stroke_linecap="round", opacity=0.6)
    stem = path("M73 34C72 26 68 20 62 15", stroke=LEAF.line, stroke_width=11, stroke_linecap="round") + \
        path("M73 34C72 26 68 20 62 15", stroke=LEAF.main, stroke_width=4, stroke_linecap="round")
    return glossy(d, ORANGE, inside=pores), gloss(46, 52, 17, 11, -38), stem, glossy(leaf, LEAF, line=5, depth=5, inside=vein)


def flower():
    tips = []
    for i in range(5):
        for turn, r in ((-20, 54), (0, 64), (20, 54), (36, 33)):
            tips.append(polar(i * 72 + turn, r, 74, 79))
    d = smooth(tips, tension=0.75)
    folds = "".join(path("M{} {}L{} {}".format(*polar(i * 72, 20, 74, 79), *polar(i * 72, 46, 74, 79)),
                         stroke=YELLOW.dark, stroke_width=5, stroke_linecap="round", opacity=0.5) for i in range(5))
    heart = "M74 61C84 61 92 69 92 79C92 89 84 97 74 97C64 97 56 89 56 79C56 69 64 61 74 61Z"
    return glossy(d, YELLOW, inside=folds), gloss(60, 34, 5, 11, 15), glossy(heart, ORANGE, line=4, depth=5), gloss(69, 71, 6, 4, -25)


def clover():
    heart = "M0 4C-6 -6 -33 -16 -35 -38C-37 -58 -12 -66 0 -50C12 -66 37 -58 35 -38C33 -16 6 -6 0 4Z"
    lobes = [placed(heart, 74, 71, turn) for turn in (135, 225, 45, 315)]
    folds = "".join(path("M{} {}L{} {}".format(*polar(turn, 14, 74, 71), *polar(turn, 38, 74, 71)), stroke=GREEN.light,
                         stroke_width=6, stroke_linecap="round", opacity=0.8) for turn in (45, 135, 225, 315))
    stem = "M74 78C74 102 76 118 84 133"
    return (path(stem, stroke=GREEN.line, stroke_width=22, stroke_linecap="round"),
            path(stem, stroke=GREEN.dark, stroke_width=9, stroke_linecap="round"),
            path("".join(lobes), GREEN.line, stroke=GREEN.line, stroke_width=13, stroke_linejoin="round"),
            *(glossy(lobe, GREEN, line=2.5, depth=7) for lobe in lobes), folds,
            gloss(54, 23, 9, 5, -14), gloss(92, 23, 9, 5, 6), gloss(28, 45, 5, 7, 24, 0.6))


def feather(ramp=BLUE, x=73, y=73, turn=36, scale=1):
    vane = ("M14 -84C36 -66 50 -38 48 -12C47 -2 44 6 40 13L27 12C34 18 36 24 33 32C27 44 16 54 4 60"
            "C-12 54 -26 46 -34 34L-22 28C-34 28 -40 22 -43 12L-29 5C-38 4 -44 -2 -45 -12C-44 -44 -22 -72 14 -84Z")
    quill = "M10 -58C-3 -24 -3 20 3 74"
    barbs = "".join(f"M{x} {y}C{x + side * 10} {y - 4} {x + side * 24} {y - 12} {x + side * 34} {y - 26}"
                    for side, x in ((1, 1), (-1, -1)) for y in (-30, -10, 10, 30))
    put = dict(x=x, y=y, turn=turn, scale=scale)
    shaft = placed(quill, **put)
    return (path(shaft, stroke=ramp.line, stroke_width=20 * scale, stroke_linecap="round"),
            glossy(placed(vane, **put), ramp, line=7 * scale, depth=9 * scale,
                   inside=path(placed(barbs, **put), stroke=ramp.dark, stroke_width=4 * scale, stroke_linecap="round", opacity=0.5)),
            path(shaft, stroke="#f2fdff", stroke_width=7 * scale, stroke_linecap="round"))


def tulip():
    sides = ("M74 138C38 138 16 114 16 74C16 52 20 32 26 16C40 20 50 30 56 42C60 28 66 18 74 10C82 18 88 28 92 42"
             "C98 30 108 20 122 16C128 32 132 52 132 74C132 114 110 138 74 138Z")
    middle = "M74 16C94 36 106 62 102 92C99 114 88 131 74 138C60 131 49 114 46 92C42 62 54 36 74 16Z"
    back = PURPLE._replace(light="#c079f2", main="#8a35d0", dark="#571a9c")
    veins = path("M74 52V112M61 66C60 84 63 98 67 108M87 66C88 84 85 98 81 108", stroke=PURPLE.dark, stroke_width=4,
                 stroke_linecap="round", opacity=0.4)
    return glossy(sides, back), glossy(middle, PURPLE, line=4, inside=veins), gloss(33, 50, 6, 15, -2), gloss(68, 46, 5, 11, 22)


def blue_feather():
    return (*feather(), gloss(64, 33, 15, 7, -48))


DRAWINGS = {1: strawberry, 2: orange, 3: flower, 4: clover, 5: blue_feather, 6: tulip}


def piece(code):
    return "".join(DRAWINGS[code]())


for code in NAMES:
    for folder in ("", "Item/Base/"):
        picture(f"{folder}item_{code}.png", SIZE, SIZE, piece(code))

# Of every colour at once: a star with a bead for each.
STAR = star(5, 66, 40, 74, 80)
BEADS = "".join(circle(*polar(i * 60, 21, 74, 80), 8.5, ramp.main, stroke=ramp.line, stroke_width=3) for i, ramp in enumerate(PIECES.values()))
picture("Item/item_8.png", SIZE, SIZE, glossy(STAR, PEARL), BEADS, gloss(60, 46, 9, 5, -30))
