"""What fills, ripens or holds something: baskets, the pear tree, cups."""

from boosts import bomb, firefly, line_boost, rainbow
from glows import frames
from goals import icon
from out import picture, sheet
from particles import ADD, FALL, burst, particles
from pieces import piece
from puppets import Part, act, puppet
from shapes import bloom, weave
from splashes import juice
from style import BISCUIT, ICE, LEAF, ORANGE, PIECES, PINK, WOOD, Ramp, gloss, glossy
from svg import blur, box, circle, clip, ellipse, group, linear, move, oval, path, placed, polar, radial, rect

SIZE, WIDE = 148, 296  # one cell, two


def leaf(x, y, turn, scale=1.0):
    put = dict(x=x, y=y, turn=turn, scale=scale)
    return (glossy(placed("M0 0C8 -16 30 -20 50 -6C40 12 16 16 0 0Z", **put), LEAF, line=4, depth=4) +
            path(placed("M6 -1C18 -5 28 -6 40 -5", **put), stroke=LEAF.line, stroke_width=2.5, stroke_linecap="round", opacity=0.6))


# The balloon basket. Each balloon wears the piece that bursts it.

BALLOON = "M48 8C72 8 88 26 88 50C88 74 68 96 52 101L57 111L39 111L44 101C28 96 8 74 8 50C8 26 24 8 48 8Z"


def balloon(code):
    badge = circle(48, 50, 31, "#fffaf0", opacity=0.95) + move(21.4, 23.4, *piece(code), scale=0.36)
    return 96, 116, glossy(BALLOON, PIECES[code], line=5, depth=9) + badge + gloss(27, 25, 9, 5, -38)


def scrap(ramp):
    return 36, 28, glossy("M4 8C12 2 26 4 32 12C28 22 14 26 6 20Z", ramp, line=3, depth=3)


def basket_tray():
    outer, hole = box(10, 12, 276, 272, 58), box(42, 42, 212, 204, 34)
    bow = "".join(glossy(placed("M0 0C10 -26 46 -28 50 -6C52 16 18 20 0 0Z", 148, 262, turn), PINK, line=4.5, depth=6) for turn in (0, 180))
    return (weave(outer, 10, 12, 276, 272, BISCUIT, 38) + path(hole, linear("#8a4f20", "#b87238"), stroke=BISCUIT.line, stroke_width=7) +
            path(box(46, 46, 204, 26, 24), "#3a1a06", opacity=0.35, filter=blur(5)) +
            path(box(28, 29, 240, 232, 46), stroke="#fff", stroke_width=4, opacity=0.35) +
            bow + glossy(oval(148, 262, 13), PINK, line=4.5, depth=4))


COLORS = {1: "hong", 2: "cheng", 3: "huang", 4: "lv", 5: "lan", 6: "zi"}
BASKET = "Item/BalloonBasketItem/"
puppet(BASKET + "qiqiu_diban", {"diban.png": (WIDE, WIDE, basket_tray()), "straw.png": (44, 20, glossy(box(4, 4, 36, 12, 5), BISCUIT, line=3, depth=3))},
       {"qiqiu_diban_2_zhuangji": act("shake", 0.6), "qiqiu_diban_3_baozha_diban": act("burst", 0.7, bits="straw.png")},
       parts={"basket": Part("diban.png"), "qiqiu_zhezhao": Part("straw.png", scale=0.01)}, at=(0, -89), scale=0.5, foot=130)

# One skeleton and six atlases each, of which the game takes that of the balloon's colour.
for kind, draw, moves in (
        ("qiqiu_qiqiu", lambda code: {"balloon.png": balloon(code), "scrap.png": scrap(PIECES[code])},
         {"qiqiu_qiqiu_1_jingzhen": act("still", 1), "qiqiu_qiqiu_2_zhuangji": act("shake", 0.7),
          "qiqiu_qiqiu_3_baozha": act("burst", 0.6, bits="scrap.png"), "qiqiu_qiqiu_4_dianji": act("pop", 0.5)}),
        ("qiqiu_shuiyin", lambda code: {"splash.png": (110, 110, group(juice(110, 0.45, PIECES[code], seed=code), opacity=0.9))},
         {"qiqiu_shuiyin_baozha": act("appear", 0.3)})):
    first = next(iter(draw(1)))
    puppet(BASKET + kind, draw(1), moves, parts={"body": Part(first, scale=1.16)}, at=(0, -106), scale=0.5, foot=52)
    for code, word in COLORS.items():
        sheet(f"{BASKET}{kind}_{word}.atlas", draw(code))


# The fruit basket: peaches, so that none is taken for a piece.

PEACH = Ramp("#ffe6b0", "#ffa58a", "#ee5f72", "#9c2747")
STRAW = Ramp("#ffe9b4", "#e9b566", "#b5712c", "#6b3810")


def peach():
    d = "M74 28C92 12 134 24 134 72C134 110 104 136 74 136C44 136 14 110 14 72C14 24 56 12 74 28Z"
    cleft = path("M74 30C56 52 58 96 74 124", stroke=PEACH.dark, stroke_width=7, stroke_linecap="round", opacity=0.7)
    return glossy(d, PEACH, depth=12, inside=cleft) + gloss(38, 56, 11, 17, 28) + leaf(74, 28, -28, 1.05) + leaf(72, 28, 200, 0.75)


def fruit_basket(front):
    """Behind the fruit the inside, before it the wall."""
    if not front:
        return (glossy(oval(148, 194, 132, 56), STRAW, line=7, depth=8) + path(oval(148, 198, 112, 42), linear("#5d300f", "#94592a")))
    wall = "M16 200C40 248 256 248 280 200C282 236 258 272 228 284L68 284C38 272 14 236 16 200Z"
    rim = "M14 198C42 252 254 252 282 198"
    return (weave(wall, 10, 196, 276, 90, STRAW, 34) + path(rim, stroke=STRAW.line, stroke_width=27, stroke_linecap="round") +
            path(rim, stroke=linear(STRAW.light, STRAW.main), stroke_width=16, stroke_linecap="round") +
            path(rim, stroke=STRAW.dark, stroke_width=16, stroke_dasharray="4 14", opacity=0.6))


# Where the game lets each peach start, lowest first.
PILE = ((83, 105, 35), (-63, 109, -2), (8, 151, 20), (91, 172, 1), (-86, 173, 29), (-4, 216, 10), (76, 255, 0), (-72, 245, -28))
SCALE = 0.48
HOME = "Item/FruitBasket/HomeBoard/"
pile = {f"fruit{i}": Part("peach.png", x=(x * SCALE - 1.5) / 0.5, y=(y * SCALE - 78) / 0.5, turn=turn / 2, scale=0.72)
        for i, (x, y, turn) in reversed(list(enumerate(PILE)))}
moves = {}
for left in range(8, 0, -1):
    gone = {f"fruit{i}": "hidden" for i in range(left, 8)}
    moves[f"juzi{9 - left}"] = act("shake", 0.5, **gone)
    moves[f"juzi_jingtaitu{9 - left}"] = act("still", 0.1, **gone)
puppet(HOME + "chengzi", {"inside.png": (WIDE, WIDE, fruit_basket(False)), "peach.png": (SIZE, SIZE, peach()), "wall.png": (WIDE, WIDE, fruit_basket(True))},
       moves, parts={"inside": Part("inside.png"), **pile, "wall": Part("wall.png")}, at=(-1.5, -78), scale=SCALE, foot=130)
picture(HOME + "tuopan.png", 308, 308, move(6, 6, fruit_basket(False), fruit_basket(True)))
picture(HOME + "tuopanyinying.png", 240, 90, ellipse(120, 45, 110, 34, "#3a1a06", opacity=0.35, filter=blur(6)))
picture(HOME + "juziyinying.png", 148, 148, circle(74, 74, 54, "#3a1a06", opacity=0.3, filter=blur(5)))
icon("icon_goal_bigorange", peach())


# The pear tree.

PEAR = Ramp("#f6ffa0", "#c8dc34", "#7fa416", "#43600a")
CROWN = Ramp("#7df0b0", "#22b584", "#0c7a66", "#064a42")


def pear():
    d = "M74 22C90 22 96 36 98 52C102 72 124 80 124 106C124 130 100 140 74 140C48 140 24 130 24 106C24 80 46 72 50 52C52 36 58 22 74 22Z"
    spots = "".join(circle(x, y, 2.4, PEAR.dark, opacity=0.7) for x, y in ((88, 92), (100, 108), (76, 118), (92, 122), (62, 106), (108, 96)))
    blush = circle(104, 112, 28, radial((0, "#ff8a4a", 0.6), (1, "#ff8a4a", 0)))
    stem = path("M74 26C74 16 78 10 84 5", stroke=WOOD.line, stroke_width=11, stroke_linecap="round") + path("M74 26C74 16 78 10 84 5", stroke=WOOD.main, stroke_width=5, stroke_linecap="round")
    return glossy(d, PEAR, depth=11, inside=blush + spots) + gloss(46, 94, 9, 17, 20) + stem + leaf(78, 22, 8, 0.8)


def tree():
    """Planted in a mound, so that it is no clover."""
    trunk = "M64 84C66 106 62 116 50 126L98 126C86 116 82 106 84 84Z"
    mound = "M18 132C26 110 122 110 130 132C124 142 24 142 18 132Z"
    tuft = "".join(oval(x, y, r) for x, y, r in ((74, 56, 40), (32, 66, 24), (116, 66, 24), (44, 36, 25), (104, 36, 25), (74, 26, 24), (56, 84, 20), (92, 84, 20)))
    light = "".join(ellipse(x, y, 13, 7, CROWN.light, opacity=0.7) for x, y in ((74, 12), (42, 22), (104, 22), (28, 54), (114, 54), (74, 46)))
    return (glossy(mound, WOOD, line=5, depth=6) + glossy(trunk, BISCUIT, line=5, depth=6) + path(tuft, CROWN.line, stroke=CROWN.line, stroke_width=12) + path(tuft, linear(CROWN.light, (0.4, CROWN.main), CROWN.dark)) + light +
            gloss(46, 28, 12, 6, -35, 0.7))


sheet("Item/pearTree/PearTreeItems.plist", {
    "pear_tree.png": (SIZE, SIZE, tree()),
    "flower_1.png": (SIZE, SIZE, bloom(74, 74, 5, 1.0, Ramp("#ffffff", "#fff4fa", "#ffb3d2", "#b34a7e"))),
    "pear.png": (SIZE, SIZE, pear())})
sheet("Item/pearTree/PearJuice.plist", frames("pear_juice_{}.png", 9, 72, 72, lambda t: juice(72, t, PEAR)))
picture("Item/pearTree/falling_leaves.png", 48, 40, move(2, 22, leaf(0, 0, 0, 0.85)))
for number, row in enumerate((dict(speed=(170, 60)), dict(speed=(110, 50), angle=(60, 50)), dict(speed=(110, 50), angle=(120, 50))), 1):
    particles(f"Effect/fallingLeaves{number}", **{**burst(4, 0.15, 0.9), **FALL, "gravity": (0, -320)}, size=(26, 8), end=(16, 4), spread=(26, 20), **row)
particles("Effect/fallingLeaves4", count=9, duration=0.35, life=(0.5, 0.1), size=(18, 6), end=(6, 2), speed=(40, 20), spin=(0, 180), turned=(0, 360))
particles("Effect/vortexHitShine", **burst(12, 0.1, 0.45), size=(34, 10), speed=(150, 50), blend=ADD, texture="star.png")


# Smoothie cups: each layer another colour; what it holds looks out.

CUP = "M22 30L126 30L112 134C110 142 38 142 36 134Z"
LAYERS = (("#fff2c4", "#ffb02e"), ("#ffd2e4", "#ff6fa5"), ("#e7d4ff", "#a576ec"))
FROST = (("#ffffff", "#bfe6f7"), ("#e6f8ff", "#8ccdec"), ("#ffffff", "#a7daf2"))


def cup(fill, lid):
    """`fill`: what is seen through it, from the bottom up."""
    back = path(CUP, "#eefaff", opacity=0.75)
    rim = path("M18 30L130 30", stroke=ICE.line, stroke_width=17, stroke_linecap="round") + path("M18 30L130 30", stroke="#fff", stroke_width=9, stroke_linecap="round")
    shine = path("M40 46L48 122", stroke="#fff", stroke_width=8, stroke_linecap="round", opacity=0.75)
    return path(CUP, ICE.line, stroke=ICE.line, stroke_width=12, stroke_linejoin="round") + back + group(fill, clip_path=clip(path(CUP))) + lid + rim + shine


def layers(count, colours):
    text = ""
    for i in range(count):
        top = 102 - i * 29
        wave = f"M10 {top + 4}C40 {top - 8} 60 {top + 14} 84 {top + 2}C104 {top - 6} 120 {top + 8} 140 {top}L140 {top + 46}L10 {top + 46}Z"
        text = text + path(wave, linear(*colours[i]), stroke="#fff", stroke_width=3)
    return text


def slice_of_orange(x, y, r):
    cuts = "".join(path("M{} {}L{} {}".format(x, y, *polar(turn, r * 0.76, x, y)), stroke="#fff3cf", stroke_width=r * 0.09) for turn in range(0, 360, 45))
    return (glossy(oval(x, y, r), ORANGE, line=r * 0.11, depth=r * 0.1) + circle(x, y, r * 0.84, "#fff3cf") +
            circle(x, y, r * 0.76, radial("#ffd062", "#ff9416")) + cuts + gloss(x - r * 0.3, y - r * 0.45, r * 0.25, r * 0.12, -30))


CUPS = 130
for count in (1, 2, 3):
    for name, colours, lid in (("fruit", LAYERS, slice_of_orange(104, 30, 27)),
                               ("no_fruit", FROST, path("M62 28L72 -4", stroke=ICE.line, stroke_width=13) + path("M62 28L72 -4", stroke=ICE.main, stroke_width=6))):
        picture(f"Item/SmoothieItem/{name}_{count}.png", CUPS, CUPS, move(0, 0, cup(layers(count, colours), lid), scale=CUPS / SIZE))
for number, drawing in enumerate((line_boost(0), line_boost(90), bomb(), firefly(-60, 71, 72, 0.92), rainbow()), 1):
    inside = rect(10, 30, 128, 112, linear("#fff6d8", "#ffe08a")) + move(18, 30, *drawing, scale=0.76)
    picture(f"Item/SmoothieItem/item_{number}.png", CUPS, CUPS, move(0, 0, cup(inside, ""), scale=CUPS / SIZE))
icon("icon_goal_halforange", slice_of_orange(74, 74, 62))


def spill(colours):
    return 100, 100, juice(100, 0.3, Ramp(colours[0], colours[1], colours[1], ICE.line))


SHINE = (SIZE, SIZE, circle(74, 74, 66, radial((0, "#fff", 0.9), (0.6, "#fff", 0.3), (1, "#fff", 0))))
puppet("Item/SmoothieItem/shabing", {**{f"spill{i}.png": spill(colours) for i, colours in enumerate(LAYERS, 1)}, "frost.png": spill(FROST[1]), "shine.png": SHINE,
                                      "ice.png": (34, 34, glossy("M6 10L20 4L30 16L22 30L8 26Z", ICE, line=3, depth=3))},
       {"1": act("burst", 0.7, "spill1.png"), "2": act("burst", 0.7, "spill2.png"), "3": act("burst", 0.7, "spill3.png"), "1_1": act("burst", 0.9, "frost.png"),
        **{f"{i}_shanguang": act("vanish", 0.5, "shine.png") for i in range(3)}}, bits="ice.png", scale=0.57)
