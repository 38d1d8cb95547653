"""The lotus pond, the pumpkin pot, and the flower that waits for four colours."""

from goals import icon
from out import picture, sheet
from particles import FALL, burst, particles
from puppets import act, puppet
from shapes import petal
from style import BISCUIT, GOLD, GREEN, LEAF, NAMES, PIECES, PINK, STONE, WOOD, YELLOW, Ramp, gloss, glossy
from svg import blur, box, circle, clip, ellipse, group, linear, move, oval, path, placed, polar, radial, smooth, star

SIZE, POND = 148, 296


# The lotus in its pond, over 2 x 2 cells: a sprout, a bud that swells, and from two hits on an open flower.

WATER = Ramp("#9af0ea", "#38b6d0", "#1b7fae", "#0d4a6e")
LOTUS = Ramp("#ffe3f1", "#ff9cc8", "#e8559b", "#8f1f5b")
HEART_PETAL = Ramp("#fff6fa", "#ffc4de", "#f27fb2", "#a03068")


def pond():
    bank = smooth([polar(i * 30 + 15, 136 if i % 3 else 131, 148, 152) for i in range(12)], tension=0.62)
    shore = smooth([polar(i * 30 + 15, 117 if i % 2 else 113, 148, 150) for i in range(12)], tension=0.62)
    stones = "".join(glossy(oval(*polar(turn, 127, 148, 152), rx, rx * 0.72), STONE, line=4, depth=5)
                     for turn, rx in ((20, 19), (52, 14), (98, 17), (128, 13), (158, 19), (205, 16), (238, 20), (282, 15), (318, 18), (345, 12)))
    ripples = "".join(ellipse(x, y, rx, rx * 0.36, "none", stroke="#d8fffb", stroke_width=4, opacity=0.55)
                      for x, y, rx in ((92, 102, 26), (212, 210, 30), (200, 92, 18), (92, 214, 22)))
    return (glossy(bank, LEAF, line=5, depth=12) + path(shore, WATER.line, stroke=WATER.line, stroke_width=9) +
            group(path(shore, radial("#7fe6e4", (0.6, "#38b6d0"), "#1b7fae")), ripples,
                  path(shore, stroke=WATER.line, stroke_width=16, opacity=0.35, filter=blur(5), transform="translate(0 5)"),
                  clip_path=clip(path(shore))) + stones)


def fan(turns, length, ramp, x=148, y=206):
    """Petals from one foot, the outer ones first."""
    return "".join(petal(x, y, turn, length / 62, ramp) for turn in sorted(turns, key=lambda turn: -abs(turn)))


def bud(length, x=148, y=206):
    cup = "".join(glossy(placed("M0 4C-20 -4 -24 -22 -14 -36C-4 -28 2 -14 0 4Z", x, y, turn, length / 72), LEAF, line=4, depth=5) for turn in (14, 38))
    left = "".join(glossy(placed("M0 4C20 -4 24 -22 14 -36C4 -28 -2 -14 0 4Z", x, y, turn, length / 72), LEAF, line=4, depth=5) for turn in (-14, -38))
    return fan((-16, 16, 0), length, LOTUS, x, y) + cup + left


def sprout():
    stem = "M96 214C96 190 92 170 100 150"
    return (path(stem, stroke=LEAF.line, stroke_width=17, stroke_linecap="round") + path(stem, stroke=LEAF.main, stroke_width=8, stroke_linecap="round") +
            glossy(placed("M0 0C-22 -12 -22 -40 0 -58C22 -40 22 -12 0 0Z", 100, 156, 8, 1), LEAF, line=5, depth=6) + gloss(94, 122, 5, 10, 10))


def seeds(scale, y):
    dots = "".join(ellipse(148 + x * scale, y + dy * scale, 4 * scale, 2.6 * scale, GOLD.line) for x, dy in ((-16, 0), (0, -5), (16, 0), (-7, 4), (8, 4)))
    return glossy(oval(148, y, 32 * scale, 14 * scale), GOLD, line=4, depth=4) + dots


def open_lotus(reach, heart=0.0):
    """Outer petals lie on the water, inner ones stand."""
    text = fan((-78, -52, -26, 0, 26, 52, 78), reach, LOTUS, y=200)
    if heart:
        text += seeds(heart, 200 - reach * 0.42)
    return text + fan((-64, -38, -13, 13, 38, 64), reach * 0.72, HEART_PETAL, y=208) + gloss(148 - reach * 0.2, 200 - reach * 0.42, 5, 10, 16, 0.7)


def shining(drawing, size):
    return circle(148, 150, size, radial("#fffbd0", (0.45, "#ffe680", 0.7), (1, "#ffd23a", 0))) + drawing


LOTUSES = {7: sprout(), 6: bud(66, 148, 212), 5: bud(96, 148, 218), 4: fan((-38, 38, -19, 19, 0), 112, LOTUS, y=216) + fan((-14, 14), 78, LOTUS, y=219),
           3: fan((-66, 66, -44, 44, -22, 22, 0), 122, LOTUS, y=214) + fan((-20, 20, 0), 84, HEART_PETAL, y=218),
           2: open_lotus(128), 1: shining(open_lotus(140, 1), 138), 0: shining(open_lotus(140, 1), 146)}


def pad(ramp=GREEN):
    d = "M74 78L122 42C138 62 138 96 112 112C88 126 52 124 32 108C8 90 10 56 34 40C56 26 88 26 106 32Z"
    veins = path("M74 78L26 58M74 78L24 92M74 78L62 120M74 78L104 112M74 78L66 32M74 78L132 84", stroke=ramp.light, stroke_width=5, stroke_linecap="round", opacity=0.7)
    return glossy(d, ramp, line=6, depth=8, inside=veins)


sheet("Item/LargeFlower/LargeFlower.plist", {
    "flower_pool.png": (POND, POND, pond()), "flower_leaf_small.png": (SIZE, SIZE, pad()),
    "flower_leaf_large.png": (SIZE, SIZE, move(148, 0, pad(LEAF), scale=(-1, 1))),
    **{f"largeflower_{level}.png": (POND, POND, drawing) for level, drawing in LOTUSES.items()}})
icon("icon_goal_lotus", move(0, -4, open_lotus(142), scale=0.5))
PIECE = "M24 44C8 34 6 14 24 4C42 14 40 34 24 44Z"
for name, ramp in (("leaf_piece", LEAF), ("flower_piece", LOTUS), ("flower_piece_light", HEART_PETAL)):
    picture(f"Item/LargeFlower/{name}.png", 48, 48, glossy(PIECE, ramp, line=3, depth=4), gloss(19, 18, 3, 7, 12))


def blades(*turns):
    return "".join(glossy(placed("M-9 0C-9 -40 -6 -76 4 -108C10 -76 12 -40 9 0Z", 74 + turn * 0.5, 140, turn, 1 - abs(turn) / 90), LEAF, line=5, depth=5) for turn in turns)


def reed():
    stem = "M74 140V60"
    return (blades(-24, 22) + path(stem, stroke=LEAF.line, stroke_width=13) + path(stem, stroke=LEAF.main, stroke_width=6) +
            glossy(box(62, 14, 24, 56, 12), WOOD, line=5, depth=5) + gloss(69, 30, 4, 10))


for name, drawing in (("caocong", blades(-34, 32, -14, 12)), ("caocong_1", reed())):
    puppet(f"Item/LargeFlower/{name}", {f"{name}.png": drawing}, {"move": act("sway", 3), "shock": act("swing", 0.8)}, scale=0.185, foot=66, armature=name)


def frog():
    eyes = "".join(glossy(oval(x, 40, 19), GREEN, line=5, depth=4) + circle(x, 39, 12, "#fff") + circle(x + 2, 41, 7, "#2a1a10") + circle(x - 1, 38, 2.6, "#fff") for x in (48, 100))
    feet = "".join(glossy(oval(x, 126, 21, 11), GREEN, line=5, depth=4) for x in (38, 110))
    body = "M74 38C112 38 130 62 128 90C126 116 104 130 74 130C44 130 22 116 20 90C18 62 36 38 74 38Z"
    belly = ellipse(74, 116, 36, 26, "#f2ffc4", opacity=0.9)
    smile = path("M46 78C60 94 88 94 102 78", stroke=GREEN.line, stroke_width=6, stroke_linecap="round")
    cheeks = circle(38, 82, 8, "#ff9a8a", opacity=0.6) + circle(110, 82, 8, "#ff9a8a", opacity=0.6)
    return feet + glossy(body, GREEN, line=6, depth=9, inside=belly) + eyes + smile + cheeks


puppet("Item/LargeFlower/frog", {"frog.png": frog()}, {"move": act("idle", 1.6)}, scale=0.21, foot=60, armature="frog")


# The pumpkin pot: its belly is glass, so that one sees how full it is.

PUMPKIN = Ramp("#ffc068", "#ee7a1c", "#b8480c", "#6b2503")
GLASS = "M74 44C104 44 118 62 118 86C118 112 100 126 74 126C48 126 30 112 30 86C30 62 44 44 74 44Z"
RAINBOW = ("#ff5a6e", "#ff9a3a", "#ffe04a", "#6fe06a", "#4ab8ff", "#b07aff")


def shell():
    ribs = "".join(ellipse(x, 84, rx, 60, "none", stroke=PUMPKIN.dark, stroke_width=5, opacity=0.7) for x, rx in ((26, 20), (122, 20)))
    body = "M74 24C92 14 112 18 124 34C140 50 142 72 140 92C138 122 116 142 74 142C32 142 10 122 8 92C6 72 8 50 24 34C36 18 56 14 74 24Z"
    rim = glossy(oval(74, 22, 42, 15), GREEN, line=5, depth=5) + path(oval(74, 22, 30, 9), "#3a1428", stroke=GREEN.line, stroke_width=4)
    curl = "".join(glossy(placed("M0 0C-14 -2 -22 8 -18 20C-6 20 2 12 0 0Z", x, 26, turn), GREEN, line=4, depth=4) for x, turn in ((46, 10), (70, -20), (92, -40), (110, -60)))
    return glossy(body, PUMPKIN, line=6, depth=12, inside=ribs) + curl + rim


def belly(inside):
    return (path(GLASS, PUMPKIN.line, stroke=PUMPKIN.line, stroke_width=10) + path(GLASS, GOLD.main, stroke=GOLD.main, stroke_width=5) + path(GLASS, inside))


SHINE = gloss(50, 66, 8, 17, 32) + gloss(96, 112, 13, 4, -24, 0.5)
POT = shell() + belly(linear("#5b2a4a", "#7c3d55", "#95505a"))
SYRUP = "".join(path(f"M20 {126 - i * 14}C46 {118 - i * 14} 60 {134 - i * 14} 78 {126 - i * 14}C96 {118 - i * 14} 112 {132 - i * 14} 128 {124 - i * 14}V150H20Z", colour)
                for i, colour in reversed(list(enumerate(RAINBOW))))
JUICE = group(SYRUP, path("M20 44H128V60H20Z", RAINBOW[5]), clip_path=clip(path(GLASS))) + SHINE


def cork():
    return glossy("M42 20H106L98 58H50Z", BISCUIT, line=5, depth=7, inside="".join(circle(x, y, 3, BISCUIT.dark) for x, y in ((62, 32), (84, 40), (74, 50), (94, 28)))) + glossy(star(5, 17, 8, 74, 20), GOLD, line=4, depth=3)


picture("Item/Pumpkin/PumpkinPotEmpty.png", SIZE, SIZE, POT, SHINE)
picture("Item/Pumpkin/PumpkinPotRainbow.png", SIZE, SIZE, JUICE)
picture("Item/Pumpkin/PumpkinPotPlug1.png", SIZE, 76, cork())
FULL = POT + JUICE + move(0, -8, cork(), scale=(1, 0.8))
picture("Item/Pumpkin/PumpkinPotFull.png", SIZE, SIZE, FULL)
icon("icon_goal_pumpkin", FULL)


def bubbles(t):
    return group(*(circle(x, 122 - (t * 70 + lift) % 74, r, "#fff", opacity=0.75) + circle(x - r / 3, 122 - (t * 70 + lift) % 74 - r / 3, r / 3, "#fff")
                   for x, lift, r in ((50, 0, 6), (70, 30, 8), (92, 12, 5), (104, 44, 6), (60, 56, 5))), clip_path=clip(path(GLASS)))


sheet("Item/Pumpkin/Syrup.plist", {f"Syrup_00{i}.png": (SIZE, SIZE, bubbles(i / 5)) for i in range(1, 6)})
LADLE = "M116 18C128 14 134 26 126 34L84 84C90 108 74 126 52 124C28 122 16 104 22 84L66 74Z"
picture("Item/Pumpkin/PumpkinSlogan.png", SIZE, SIZE, circle(74, 74, 72, radial("#fff6c0", (1, "#ffd23a", 0))), glossy(LADLE, GOLD, line=6, depth=8),
        glossy(oval(53, 82, 30, 12), PINK, line=4, depth=4), *(glossy(star(5, r, r / 2, x, y), YELLOW, line=4, depth=3) for x, y, r in ((112, 92, 15), (30, 40, 13), (96, 122, 11))))


# Four white petals, each with a drop of the colour that it waits for.

LOBE = "M74 78C58 68 24 52 26 28C28 8 56 2 74 10C92 2 120 8 122 28C124 52 90 68 74 78Z"
DROP = "M74 56C56 46 44 38 46 27C48 16 64 15 74 22C84 15 100 16 102 27C104 38 92 46 74 56Z"
WHITE = Ramp("#ffffff", "#fbf6ff", "#cfc3e6", "#6a5590")


def lobe(ramp):
    return glossy(LOBE, ramp, line=5, depth=8, inside=path("M74 70V52", stroke=ramp.dark, stroke_width=5, stroke_linecap="round", opacity=0.5))


petals = {"siyehua_Petal_white_big.png": (SIZE, SIZE, lobe(WHITE)),
          "siyehua_Petal_white_small.png": (SIZE, SIZE, path(placed(DROP, 37, 12, 0, 0.5), "#fff", opacity=0.75)),
          "siyehua_Stamen.png": (SIZE, SIZE, glossy(oval(74, 74, 17), GOLD, line=5, depth=5) + "".join(circle(*polar(i * 72, 8, 74, 74), 2.5, GOLD.line) for i in range(5)) + gloss(69, 68, 5, 4, -25))}
for code, ramp in PIECES.items():
    petals[f"siyehua_Petal_{NAMES[code]}_big.png"] = (SIZE, SIZE, lobe(ramp))
    petals[f"siyehua_Petal_{NAMES[code]}_small.png"] = (SIZE, SIZE, glossy(DROP, ramp, line=3.5, depth=5))
sheet("Item/FlowerItems.plist", petals)


particles("Effect/mapStarEffect", count=7, life=(0.9, 0.3), size=(24, 10), speed=(14, 8), gravity=(0, 20), texture="star.png", blend=FALL["blend"])
picture("Effect/ripple.png", 64, 64, ellipse(32, 32, 28, 12, "none", stroke="#fff", stroke_width=4))
particles("Effect/waterWaveParticle", count=3, duration=0.5, life=(0.7, 0.1), size=(24, 4), end=(150, 10), speed=(0, 0), texture="ripple.png", blend=FALL["blend"])
picture("Effect/petal.png", 48, 48, glossy(PIECE, HEART_PETAL, line=3, depth=4))
particles("Effect/largeFlowerPetals", **{**FALL, "gravity": (0, -60)}, count=40, duration=1, life=(0.6, 0.2), size=(26, 8), end=(6, 2), speed=(40, 25), spread=(8, 8), texture="petal.png")
particles("Effect/largeFlowerPetals2", count=60, duration=1, life=(0.5, 0.15), size=(34, 12), speed=(20, 15), spread=(8, 8), texture="star.png", blend=FALL["blend"])
particles("Effect/largeFlowerExplode", **{**FALL, "gravity": (0, -260)}, count=14, duration=0.1, life=(0.7, 0.2), size=(26, 8), end=(8, 3), speed=(150, 60), texture="petal.png")
particles("Effect/blowUpFlower", **{**burst(16, 0.08, 0.8), **FALL, "gravity": (0, -200)}, size=(26, 8), end=(6, 2), speed=(150, 60), texture="petal.png")
