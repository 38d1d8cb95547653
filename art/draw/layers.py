"""What stands on one cell and loses a layer with each hit, and what is freed or won by one."""

import random

from goals import icon
from out import picture
from puppets import act, puppet
from shapes import bumpy, cracks
from style import COCOA, CREAM, GOLD, ICE, PINK, STONE, Ramp, gloss, glossy
from svg import blur, box, circle, clip, group, linear, move, oval, path, placed, polar, radial, rect, smooth, star, tag

SIZE = 148


def dust(colour="#fff"):
    """A soft ring that opens as something breaks."""
    return (SIZE, SIZE, circle(74, 74, 60, radial((0.3, colour, 0), (0.8, colour, 0.75), (1, colour, 0))))


# A chestnut: a spiny coat, open, the nut.

HUSK = Ramp("#e6e07a", "#b5ad3a", "#7b7420", "#454008")
NUT = Ramp("#f0a868", "#a9541f", "#6b2f10", "#371405")
PALE = Ramp("#fff4d8", "#f0d3a0", "#cfa064", "#7a4a20")
KERNEL = "M74 14C82 24 92 27 104 36C124 51 130 76 124 98C118 122 96 134 74 134C52 134 30 122 24 98C18 76 24 51 44 36C56 27 66 24 74 14Z"


def spines(count, outer, inner, y=76):
    return star(count, outer, inner, 74, y)


def nut():
    base = "M20 104C40 92 108 92 128 104L128 140H20Z"
    shine = path("M44 54C36 66 33 78 34 90", stroke="#fff", stroke_width=9, stroke_linecap="round", opacity=0.75)
    return glossy(KERNEL, NUT, inside=path(base, PALE.main, stroke=PALE.dark, stroke_width=4)) + shine + gloss(60, 42, 8, 5, -32, 0.9)


def coat():
    rows = "".join(path("M{} {}L{} {}L{} {}".format(*polar(turn - 9, r, 74, 76), *polar(turn, r + 15, 74, 76), *polar(turn + 9, r, 74, 76)),
                        HUSK.light, stroke=HUSK.line, stroke_width=3.5, stroke_linejoin="round")
                   for r, count, lean in ((36, 9, 0), (16, 5, 20)) for turn in range(lean, 360 + lean, 360 // count))
    return glossy(spines(18, 70, 52), HUSK, line=5, depth=10, inside=rows)


def opened():
    gap = "M74 22C98 42 104 104 74 132C44 104 50 42 74 22Z"
    kernel = group(move(74, 80, move(-74, -74, nut()), scale=0.86), clip_path=clip(path(gap)))
    return coat() + path(gap, PALE.main, stroke=HUSK.line, stroke_width=13) + kernel + path(gap, stroke=PALE.light, stroke_width=4.5)


CHESTNUT = {3: coat(), 2: opened(), 1: nut()}
for step, drawing in CHESTNUT.items():
    picture(f"Item/Lemon/chestnut_{4 - step}.png", SIZE, SIZE, drawing)
icon("icon_goal_chestnut", nut())
LOW = dict(at=(0, -52), scale=0.48)
puppet("Item/Lemon/lizidizi", {f"nut_{step}.png": drawing for step, drawing in CHESTNUT.items()},
       {"dingzhen1": act("still", 2, "nut_3.png"), "dingzhen2": act("idle", 2.4, "nut_2.png"), "dingzhen3": act("idle", 2, "nut_1.png"),
        "lizidianji1": act("shake", 0.6, "nut_3.png"), "lizidianji2": act("shake", 0.6, "nut_2.png"), "lizidianji3": act("hop", 0.6, "nut_1.png"),
        "baozha1": act("crack", 0.5, "nut_3.png", "nut_2.png"), "baozha2": act("crack", 0.5, "nut_2.png", "nut_1.png"),
        "baozha3": act("burst", 0.6, "nut_1.png")}, foot=56, **LOW)
SPINE = (30, 44, glossy("M15 4L26 36C20 42 10 42 4 36Z", HUSK, line=3.5, depth=4))
SHELL = (44, 40, glossy("M6 10C18 2 34 6 39 20C34 34 16 38 6 30C12 24 12 16 6 10Z", NUT, line=3.5, depth=4) + gloss(24, 13, 6, 3, 10))
puppet("Item/Lemon/lizitexiao", {"dust.png": dust(HUSK.light), "spine.png": SPINE, "shell.png": SHELL},
       {"baozha1": act("burst", 0.7, bits="spine.png"), "baozha2": act("burst", 0.7, bits="spine.png"),
        "baozha3": act("burst", 0.7, bits="shell.png")}, **LOW)


# A donut: cream on chocolate on dough.

DOUGH = Ramp("#ffe2a6", "#f0b25a", "#c47a2a", "#74410f")
WHIP = Ramp("#ffffff", "#fff0f4", "#f3b7cb", "#a8436f")


def dough():
    d = oval(74, 76, 63, 60)
    band = path(oval(74, 79, 58, 54), stroke="#fff3cf", stroke_width=9, opacity=0.75)
    return glossy(d, DOUGH, depth=12, inside=band) + gloss(42, 40, 15, 7, -38, 0.8)


def glaze(ramp, seed, reach=56, drop=8):
    dice = random.Random(seed)
    edge = [polar(i * 22.5 + dice.uniform(-3, 3), reach + (drop if i % 2 else -2) * dice.uniform(0.6, 1), 74, 72) for i in range(16)]
    return glossy(smooth(edge, tension=0.6), ramp, line=4, depth=8)


def sprinkles(colours, seed):
    dice = random.Random(seed)
    return "".join(path(placed("M-6 0L6 0", *polar(i * 40 + dice.uniform(-8, 8), 38 + i % 3 * 5, 74, 72), dice.uniform(0, 180)),
                        stroke=colours[i % len(colours)], stroke_width=7, stroke_linecap="round") for i in range(9))


def hole():
    """Its inner wall, and the shade in it."""
    return (path(oval(74, 73, 20, 18), DOUGH.dark, stroke=DOUGH.line, stroke_width=5) + path(oval(74, 77, 15, 12), "#5a2f0c") +
            path("M58 66C66 58 82 58 90 66", stroke=DOUGH.light, stroke_width=4, stroke_linecap="round", opacity=0.8))


def cream():
    blobs = "".join(glossy(oval(*polar(i * 45, 41, 74, 72), 20, 19), WHIP, line=4, depth=6) for i in range(8))
    swirls = "".join(path(placed("M-9 3C-8 -9 9 -8 7 3C5 9 -3 7 -2 1", *polar(i * 45, 41, 74, 72), i * 45), stroke=WHIP.dark,
                          stroke_width=3.5, stroke_linecap="round") for i in range(8))
    return blobs + swirls


DONUT = {3: dough() + glaze(COCOA, 4) + cream() + hole(),
         2: dough() + glaze(COCOA, 4) + sprinkles(["#fff", PINK.light, GOLD.light], 5) + gloss(42, 42, 13, 6, -38) + hole(),
         1: dough() + hole()}
for step, drawing in DONUT.items():
    picture(f"Item/HardCookie/hard_cookie_{step}.png", SIZE, SIZE, drawing)
icon("icon_goal_donut", DONUT[2])
LAYERS = {3: "1_cream", 2: "2_chocolate", 1: "3_bread"}
stay = {}
for step, name in LAYERS.items():
    now, below = f"donut_{step}.png", f"donut_{step - 1}.png"
    stay |= {f"donut_{name}_1": act("idle", 2.2, now), f"donut_{name}_3": act("hop", 0.6, now),
             f"donut_{name}_2_base": act("crack", 0.5, now, below) if step > 1 else act("burst", 0.6, now)}
puppet("Item/HardCookie/donut_stay", {f"donut_{step}.png": drawing for step, drawing in DONUT.items()}, stay, foot=56, **LOW)


def blob(ramp):
    return (40, 40, glossy(bumpy(20, 20, 14, 4, 7), ramp, line=3.5, depth=5) + gloss(15, 13, 5, 3, -30))


puppet("Item/HardCookie/donut_po", {"dust.png": dust(), "cream.png": blob(WHIP), "cocoa.png": blob(COCOA), "dough.png": blob(DOUGH)},
       {f"donut_{name}_2_po": act("burst", 0.7, bits=bit) for name, bit in
        (("1_cream", "cream.png"), ("2_chocolate", "cocoa.png"), ("3_bread", "dough.png"))}, **LOW)


# A pile of spell books; a hit blows the top one away.

LEATHER = [Ramp("#b58cf0", "#7a4cc9", "#4d2a92", "#281250"), Ramp("#7fd8cf", "#2b9d96", "#176a6a", "#083a3e"),
           Ramp("#f59ab0", "#cf4468", "#932347", "#4f0d25"), Ramp("#9fb8f2", "#4a6bc4", "#2a4390", "#14224f"),
           Ramp("#f4c47c", "#c98530", "#8f5516", "#4b2a07"), Ramp("#a6d49a", "#5a9a55", "#356b36", "#173a1b")]


def book(which, y, thick, top):
    """Its back at that height, and its cover if nothing lies on it."""
    ramp, x = LEATHER[which], 12 + (0, 5, -4, 4, -5, 3)[which]
    cover = ""
    if top:
        d = f"M{x + 2} {y + 4}L{x + 17} {y - 40}H{x + 107}L{x + 122} {y + 4}Z"
        frame = path(f"M{x + 15} {y - 2}L{x + 26} {y - 33}H{x + 98}L{x + 109} {y - 2}Z", stroke=GOLD.main, stroke_width=4)
        emblem = path(star(5, 18, 8), GOLD.main, stroke=GOLD.line, stroke_width=4, stroke_linejoin="round")
        cover = glossy(d, ramp, line=5, depth=7, rim=0.5, inside=frame) + move(x + 62, y - 18, emblem, scale=(1, 0.66))
    bands = "".join(rect(x + at, y - 2, 8, thick + 8, GOLD.main, stroke=GOLD.line, stroke_width=2) for at in (16, 100))
    label = rect(x + 34, y + thick * 0.3, 56, thick * 0.42, "#fff6df", r=3, stroke=ramp.line, stroke_width=2)
    return cover + glossy(box(x, y, 124, thick + 4, 7), ramp, line=5, depth=5, rim=0.6, inside=bands) + label


def pile(count):
    """The fewer, the thicker: each fills its cell."""
    thick = 15.5 + (6 - count) * 2.2
    low = 136 - thick - (6 - count) * 3
    return "".join(book(i, low - i * thick, thick, i == count - 1) for i in range(count))


BOOKS = {count: pile(count) for count in range(1, 7)}
icon("icon_goal_magcibook", BOOKS[3])
shut = {}
for count in BOOKS:
    n, now, below = 7 - count, f"books_{count}.png", f"books_{count - 1}.png"
    shut |= {f"mofashu_{n}": act("still", 1, now),
             f"mofashu_{n}_bao": act("crack", 0.6, now, below) if count > 1 else act("burst", 0.9, now)}
puppet("Item/magicBook/shubaozha", {f"books_{count}.png": drawing for count, drawing in BOOKS.items()}, shut, at=(0, -22), scale=0.25, foot=60)


def leaf_of_book(ramp):
    return (46, 50, glossy("M6 10L36 4L42 40L12 46Z", CREAM, line=3, depth=4) + path("M14 18L32 14M16 26L34 22M17 34L30 31", stroke=ramp.main, stroke_width=3.5))


puppet("Item/magicBook/shubaozhatexiao", {"dust.png": dust(GOLD.light), **{f"page_{i}.png": leaf_of_book(ramp) for i, ramp in enumerate(LEATHER)}},
       {f"mofashu_{n}_bao_texiao": act("burst", 0.9, bits=f"page_{6 - n}.png") for n in range(1, 7)}, at=(0, -17), scale=0.27)


# A magic stone; only magic breaks it, and shows in its cracks.

MAGIC = Ramp("#8f86d8", "#4c4494", "#2a2560", "#130f38")
GLOW = "#7dfcff"
BOULDER = "M40 18L100 12L130 44L138 98L112 134H40L12 104L16 50Z"
CHIPPED = "M52 30L66 24L80 34L102 28L112 42L128 56L122 78L134 98L112 134H84L74 124L62 134H40L12 104L26 88L16 64L36 52Z"
CRYSTAL = "M74 18L106 58L98 112L74 134L50 112L42 58Z"


def glowing(d, width=7):
    return (path(d, stroke="#1fc8e8", stroke_width=width * 2.4, stroke_linecap="round", stroke_linejoin="round", opacity=0.65, filter=blur(3)) +
            path(d, stroke=GLOW, stroke_width=width, stroke_linecap="round", stroke_linejoin="round") +
            path(d, stroke="#fff", stroke_width=width * 0.35, stroke_linecap="round", stroke_linejoin="round"))


RUNE = "M74 42V108M74 58L98 44M74 58L50 44M74 86L96 104M74 86L52 104"
FACETS = path("M40 18L50 46L16 50M50 46L104 42L100 12M104 42L130 44M104 42L112 134M50 46L40 134", stroke=MAGIC.light, stroke_width=4, stroke_linejoin="round", opacity=0.5)


def magic_stone(layers):
    if layers == 1:
        ramp = Ramp("#e6ffff", "#5fe0f2", "#2a8fd0", "#123f78")
        facets = path("M42 58L74 70L106 58M74 70V134", stroke="#fff", stroke_width=4, opacity=0.8)
        rubble = "".join(glossy(bumpy(x, y, r, i + 3, 7), MAGIC, line=5, depth=6) for i, (x, y, r) in enumerate(((34, 116, 19), (114, 116, 19), (74, 126, 17))))
        return glossy(CRYSTAL, ramp, line=6, depth=8, inside=facets) + gloss(60, 52, 5, 13, 20) + rubble
    broken = "" if layers == 3 else glowing("M74 58L98 44L110 44M74 86L52 104L24 104M50 44L34 64L22 64M96 104L112 92L122 78M74 108V122", 5)
    return glossy(BOULDER if layers == 3 else CHIPPED, MAGIC, line=6, depth=10, inside=FACETS + broken) + glowing(RUNE) + gloss(50, 28, 12, 5, -8, 0.7)


MAGIC_STONES = {layers: magic_stone(layers) for layers in (3, 2, 1)}
icon("icon_goal_magicstone", MAGIC_STONES[3])
puppet("Item/MagicStone/shitoudizi", {f"magic_{layers}.png": drawing for layers, drawing in MAGIC_STONES.items()},
       {"shitoujingzhen1": act("still", 1, "magic_3.png"), "shitoujingzhen2": act("still", 1, "magic_2.png"), "shitou3": act("idle", 2.2, "magic_1.png"),
        "shitou1": act("crack", 0.6, "magic_3.png", "magic_2.png"), "shitou2": act("crack", 0.6, "magic_2.png", "magic_1.png"),
        "shitou4": act("burst", 0.6, "magic_1.png"), "shitou5": act("burst", 0.6, "magic_1.png")}, at=(-0.5, -44), scale=0.49, foot=60)
ROCK = (44, 44, glossy("M8 14L26 5L39 20L32 38L12 36Z", MAGIC, line=3.5, depth=5))
SHARD = (36, 50, glossy("M18 4L31 20L22 45L8 30Z", Ramp("#e6ffff", "#5fe0f2", "#2a8fd0", "#123f78"), line=3, depth=4))
puppet("Item/MagicStone/shitoutexiao", {"dust.png": dust(GLOW), "rock.png": ROCK, "shard.png": SHARD},
       {f"shitoutwxiao{i}": act("burst", 0.9, bits="rock.png" if i < 4 else "shard.png") for i in (1, 2, 4, 5)}, at=(0, -17), scale=0.49)


# A stone with a golden heart.

ROUGH = smooth([(30, 22), (74, 12), (118, 24), (136, 66), (130, 116), (90, 136), (42, 134), (14, 108), (14, 60)], tension=0.5)
HEART = bumpy(74, 70, 50, 12, 8, 0.07)


def boulder(layers):
    sides = path("M30 22L52 58L14 72M52 58L98 50L118 24M98 50L134 78M52 58L58 134M98 50L104 134", stroke=STONE.dark, stroke_width=5, stroke_linejoin="round", opacity=0.55)
    if layers == 3:
        return glossy(ROUGH, STONE, line=6, depth=12, inside=sides) + gloss(52, 30, 16, 6, -10)
    if layers == 2:
        gap = "M62 30L92 44L84 62L112 78L92 94L98 118L66 104L42 116L46 88L28 72L54 60Z"
        return (glossy(ROUGH, STONE, line=6, depth=12, inside=sides) +
                path(gap, linear(GOLD.light, GOLD.main, GOLD.dark), stroke=STONE.line, stroke_width=6, stroke_linejoin="round") +
                gloss(66, 56, 9, 5, -20))
    shell = "M12 84L34 74L48 90L70 78L90 92L108 76L136 82L128 118L92 138L42 136L16 112Z"
    return (glossy(HEART, GOLD, line=6, depth=9, inside=path("M44 58L72 70L106 52M72 70L70 118", stroke=GOLD.dark, stroke_width=5, opacity=0.7)) +
            gloss(56, 42, 13, 6, -30) + glossy(shell, STONE, line=6, depth=9))


for layers in (3, 2, 1):
    picture(f"Item/item_{20 + layers}.png", SIZE, SIZE, boulder(layers))
picture("Item/item_20.png", SIZE, SIZE, boulder(2))
for i in range(1, 7):
    picture(f"Item/StoneItem/stone_piece_{i}.png", 48, 48, glossy(bumpy(24, 24, 17, i, 6, 0.2), STONE, line=3.5, depth=6))
for i in range(1, 6):
    picture(f"Item/StoneItem/core_piece_{i}.png", 40, 40, glossy(bumpy(20, 20, 13, i + 20, 5, 0.2), GOLD, line=3.5, depth=5))


# Chocolate, whole and breaking.

BAR = box(12, 12, 124, 124, 22)


def squares(broken=False):
    text = glossy(BAR, COCOA, line=6, depth=9)
    for x in (26, 77):
        for y in (24, 74):
            text += glossy(box(x, y, 45, 43, 9), Ramp("#c98a58", "#8a5030", "#653419", COCOA.line), line=2.5, depth=6) + gloss(x + 15, y + 9, 9, 4, -12, 0.6)
    return text + (cracks(74, 74, 62, 6, 5, "#1c0b04") if broken else "")


picture("Item/Chocolate/full.png", SIZE, SIZE, squares())
picture("Item/Chocolate/block.png", SIZE, SIZE, squares(True))
for i in range(1, 13):
    picture(f"Item/Chocolate/fragments/{i:02}.png", 44, 44, glossy(bumpy(22, 22, 11 + i % 4 * 2, i, 5, 0.22), COCOA, line=3, depth=5))


# Ice over a piece: clear in the middle, frosted at the rim.

BLOCK = box(7, 7, 134, 134, 24)
FROST = "M7 58C22 52 26 34 44 30C50 16 58 10 64 7H7ZM141 92C126 96 124 112 106 118C100 132 92 138 86 141H141Z"
picture("Item/item_ice.png", SIZE, SIZE,
        path(BLOCK, linear((0, "#d6f5ff", 0.38), (0.5, "#7fd0ff", 0.2), (1, "#3b9be0", 0.5))),
        group(path(FROST, "#fff", opacity=0.75), path("M-10 112L112 -10L132 -10L-10 132Z", "#fff", opacity=0.2), clip_path=clip(path(BLOCK))),
        path(BLOCK, stroke=ICE.line, stroke_width=8), path(BLOCK, stroke="#f2fcff", stroke_width=3.5))
picture("Item/item_40.png", SIZE, SIZE, path(BLOCK, linear(ICE.light, ICE.main, ICE.dark)),
        group(path(FROST, "#fff", opacity=0.85), path("M20 120L116 24M48 128L128 48", stroke="#fff", stroke_width=9, stroke_linecap="round", opacity=0.6), clip_path=clip(path(BLOCK))),
        path(BLOCK, stroke=ICE.line, stroke_width=9), path(BLOCK, stroke="#fff", stroke_width=4))


# More moves: a winged badge with their number.

def badge(moves):
    wing = "M0 0C-14 -30 -40 -42 -62 -38C-58 -30 -58 -26 -60 -20C-54 -16 -54 -12 -56 -4C-46 2 -40 6 -40 12C-26 16 -10 14 0 0Z"
    left = glossy(placed(wing, 52, 66, 8, 0.78), CREAM, line=5, depth=6)
    wings = left + group(left, transform="translate(148 0) scale(-1 1)")
    face = (glossy(oval(74, 78, 48), GOLD, line=6, depth=7) + glossy(oval(74, 78, 37), PINK, line=4, depth=7) + gloss(58, 52, 10, 5, -32))
    text = dict(x=72, y=97, text_anchor="middle", font_family="Dosis", font_weight=800, font_size=56)
    return wings + face + tag("text", f"+{moves}", **text, fill="none", stroke=PINK.line, stroke_width=11, stroke_linejoin="round") + tag("text", f"+{moves}", **text, fill="#fff")


moves = {}
for n in range(1, 6):
    shown = f"moves_{n}.png"
    moves |= {f"jiawubu_{n}": act("float", 2, shown), f"jiawubu_{n}_dianji": act("hop", 0.6, shown), f"jiawubu_daiji_{n}": act("float", 1, shown)}
puppet("Item/AddStepItem/jiawubu1", {f"moves_{n}.png": badge(n) for n in range(1, 6)}, moves, at=(0, -37), scale=0.48)
