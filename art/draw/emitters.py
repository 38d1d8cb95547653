"""What throws pieces onto the board: generators, candy bags and vortices."""

from glows import frames, spot
from out import picture, sheet, tiles
from particles import ADD, FALL, NORMAL, burst, particles
from puppets import act, puppet
from shapes import bumpy, metal_ring
from splashes import juice
from style import CREAM, GOLD, NIGHT, ORANGE, PIECES, PINK, PURPLE, WOOD, Ramp, gloss, glossy
from svg import box, circle, clip, group, linear, oval, path, placed, polar, radial, smooth, star

SIZE = 148

# A press: a glass full of juice on a coloured foot, with a brass mouth. Each hit fills it by a third.

WORDS = {1: "hongse", 2: "chengse", 3: "huangse", 4: "lvse", 5: "lanse", 6: "zise"}
GLASS = "M42 34H106C126 50 128 88 108 104H40C20 88 22 50 42 34Z"


def press(ramp, level):
    surface = 98 - 20 * level
    wave = f"M10 {surface}C35 {surface - 9} 52 {surface + 8} 74 {surface}C96 {surface - 8} 112 {surface + 8} 138 {surface}V120H10Z"
    bubbles = "".join(circle(x, y, r, "#fff", opacity=0.55) for x, y, r in ((50, 92, 5), (88, 88, 4), (68, 74, 6), (98, 66, 4), (58, 56, 4)) if y > surface + 8)
    inside = path(wave, linear(ramp.light, ramp.main)) + path(wave, stroke="#fff", stroke_width=4, opacity=0.7) + bubbles
    glass = (path(GLASS, "#f4fbff") + group(inside, clip_path=clip(path(GLASS))) + path(GLASS, stroke=ramp.line, stroke_width=7, stroke_linejoin="round") +
             path("M38 50C32 62 32 76 38 88", stroke="#fff", stroke_width=8, stroke_linecap="round", opacity=0.95))
    foot = glossy("M34 100H114L132 136H16Z", ramp, line=5, depth=8) + "".join(
        path(oval(x, 119, 8, 8), GOLD.main if i < level else "#fff", stroke=ramp.line, stroke_width=4) for i, x in enumerate((48, 74, 100)))
    mouth = glossy("M46 34L36 10H112L102 34Z", GOLD, line=5, depth=6) + path(oval(74, 12, 32, 6), ramp.line)
    return glass + foot + mouth


def corked(ramp):
    return press(ramp, 0) + glossy(box(44, 0, 60, 20, 8), WOOD, line=5, depth=5)


for colour, word in WORDS.items():
    ramp = PIECES[colour]
    name = f"shengchengqi_{word}"
    full, shown = {f"press_{level}.png": press(ramp, level) for level in (1, 2, 3)}, "press_{}.png".format
    puppet(f"Item/CandyGeneratorItem/{name}", {"corked.png": corked(ramp), **full},
           {**{f"{name}_jingzhen_{level}": act("still" if level < 3 else "idle", 1.4, shown(level)) for level in (1, 2, 3)},
            f"{name}_zhenji_1": act("shake", 0.6, shown(1), shown(2)), f"{name}_zhenji_2": act("shake", 0.6, shown(2), shown(3)),
            f"{name}_zhenji_3": act("shake", 0.9, shown(3)), f"{name}_zhenji_4": act("hop", 1.2, shown(3), shown(3), shown(1))},
           at=(0, -37), scale=0.5, foot=62)

WORK = "Item/CandyGeneratorItem/effect/"
picture(WORK + "bubble.png", 32, 32, circle(16, 16, 13, "#fff", opacity=0.35), circle(16, 16, 13, "none", stroke="#fff", stroke_width=3), circle(11, 11, 3, "#fff"))
particles(WORK + "bubble", count=25, duration=0.35, life=(0.7, 0.1), size=(1, 0.5), end=(10, 1), speed=(5, 0.05), angle=(90, 0),
          spread=(25, 5), gravity=(0, -250), blend=ADD, texture="bubble.png")
particles(WORK + "water", **{**burst(14, 0.07, 0.6), **FALL}, size=(70, 20), end=(20, 6), speed=(420, 120), angle=(90, 50), texture="water_1.png")
for colour, ramp in PIECES.items():
    tiles(f"{WORK}water_{colour}.png", 2, 2, 48, 48, [glossy(bumpy(24, 24, r, seed, 7, 0.2), ramp, line=3, depth=4) + gloss(19, 17, 4, 3, -30)
                                                      for seed, r in enumerate((17, 13, 10, 15))])
# The game turns the hue of these films.
for film, count in (("XuLie_066_43", 12), ("XuLie_040_22", 4)):
    for name, (width, height, drawing) in frames(film + "_{:02}.png", count, 256, 256, lambda t: juice(256, 0.15 + t * 0.8, ORANGE, 3)).items():
        picture(WORK + name, width, height, drawing)
picture(WORK + "effect_light.png", 128, 128, spot(128))


# A tied bag; the number of its candies stands on the patch.

SACK = "M56 38C22 58 8 92 18 118C24 136 46 140 74 140C102 140 124 136 130 118C140 92 126 58 92 38Z"
RUFF = "M52 34L38 10L56 16L66 4L76 15L90 5L96 17L112 10L96 34Z"
RAINBOW = [PIECES[i] for i in (1, 3, 4, 5, 6)]


def sweet(x, y, ramp, turn=0, scale=1.0):
    wings = "".join(path(placed(f"M{side * 10} 0L{side * 24} -11L{side * 21} 0L{side * 24} 11Z", x, y, turn, scale), ramp.light, stroke=ramp.line,
                         stroke_width=3, stroke_linejoin="round") for side in (-1, 1))
    return wings + glossy(oval(x, y, 12 * scale), ramp, line=3, depth=4) + gloss(x - 4 * scale, y - 5 * scale, 4 * scale, 3 * scale, -30)


def bag(ramp, stripes=(), patch=True, badge=""):
    bands = "".join(path(f"M{10 + i * 26} 144C{-2 + i * 30} 100 {20 + i * 24} 60 {50 + i * 12} 34", stroke=band.main, stroke_width=22) for i, band in enumerate(stripes))
    folds = path("M58 46C48 58 42 70 40 82M90 46C100 58 106 70 108 82", stroke=ramp.dark, stroke_width=5, stroke_linecap="round", opacity=0.6)
    tie = glossy(box(46, 30, 56, 13, 6), GOLD, line=4, depth=4)
    label = path(oval(74, 73, 32, 26), CREAM.main, stroke=ramp.line, stroke_width=5)
    return (glossy(RUFF, ramp, line=5, depth=6) + glossy(SACK, ramp, line=6, depth=11, inside=bands + folds) + (label if patch else "") + badge + tie +
            gloss(36, 76, 6, 14, 20, 0.7))


for colour, ramp in PIECES.items():
    picture(f"Item/CandyBag/bag_{colour}.png", SIZE, SIZE, bag(ramp))
MIXED = sweet(54, 92, PIECES[1], -20, 1.05) + sweet(94, 88, PIECES[4], 25, 1.05) + sweet(75, 112, PIECES[5], 5, 1.05)
picture("Item/CandyBag/bag_7.png", SIZE, SIZE, bag(PINK, RAINBOW, False, MIXED))
picture("Item/CandyBag/bag_8.png", SIZE, SIZE, bag(NIGHT, (PURPLE, NIGHT, PIECES[5], NIGHT, PINK)))

BAG = "Item/CandyBag/"
PALE = Ramp("#ffffff", "#f4f4f4", "#cfcfcf", "#8a8a8a")
scraps = {f"particle_strip_{i}.png": (40, 40, path(placed(f"M-15 {i - 3}C-6 {-12 + i} 4 {12 - i} 15 {3 - i}", 20, 20, i * 25), stroke=PIECES[i].main,
                                                   stroke_width=6, stroke_linecap="round")) for i in range(1, 7)}
for i in range(1, 14):
    shape = (star(5, 17, 9, 20, 20), oval(20, 20, 12), box(9, 13, 22, 14, 5), bumpy(20, 20, 13, i, 6, 0.2))[i % 4]
    scraps[f"particle_bag_{i}.png"] = (40, 40, glossy(shape, PALE, line=2.5, depth=4))
sheet(BAG + "particle_tex_bag.plist", scraps)
particles(BAG + "disposeEffect", **burst(18, 0.08, 0.6), size=(70, 20), end=(110, 20), speed=(90, 40), spread=(18, 18), start=(1, 1, 1, 0.8), blend=NORMAL, texture="puff.png")
picture(BAG + "puff.png", 64, 64, circle(32, 32, 32, radial((0, "#fff", 0.9), (0.55, "#fff", 0.45), (1, "#fff", 0))))
picture(BAG + "star.png", 48, 48, path(star(5, 21, 11, 24, 25), linear(GOLD.light, GOLD.main), stroke=GOLD.line, stroke_width=3, stroke_linejoin="round"))
SCRAP = {**FALL, "size": (34, 10), "end": (20, 6), "speed": (330, 130), "angle": (90, 80), "texture": ""}
particles(BAG + "stripEffect", **burst(2, 0.06, 0.9), **SCRAP)
for name, tint in {"red": 1, "orange": 2, "yellow": 3, "green": 4, "blue": 5, "purple": 6}.items():
    red, green, blue = (int(PIECES[tint].main[i:i + 2], 16) / 255 for i in (1, 3, 5))
    particles(f"{BAG}{name}BagEffect", **burst(2, 0.06, 0.8), **{**SCRAP, "start": (red, green, blue, 1), "finish": (red, green, blue, 1)})
particles(BAG + "colorfulBagEffect", **burst(2, 0.06, 0.8), **{**SCRAP, "start": (0.65, 0.65, 0.65, 1), "finish": (0.65, 0.65, 0.65, 1)}, vary=0.35)
particles(BAG + "starEffect", count=24, duration=0.8, life=(0.4, 0.1), size=(24, 8), end=(4, 2), speed=(30, 15), spread=(5, 5), blend=NORMAL, texture="star.png")


# A whirlpool in a basin of stone. It grows with each hit.

def spiral(ramps, reach, arms):
    text = circle(74, 74, reach + 4, radial((0, ramps[0].dark), (0.7, ramps[0].main), (1, ramps[0].main, 0.85)))
    for arm in range(arms):
        outer = [polar(arm * 360 / arms + i * 26, reach * (i / 9) ** 0.8, 74, 74) for i in range(10)]
        inner = [polar(arm * 360 / arms + i * 26 - 30, reach * (i / 9) ** 0.8, 74, 74) for i in range(9, 0, -1)]
        ramp = ramps[arm % len(ramps)]
        text += path(smooth(outer + inner, tension=0.5), linear(ramp.light, "#fff"), opacity=0.9)
    return text + circle(74, 74, reach * 0.16, "#fff")


def shore(ramps):
    """Stays still above the water: a ring of gems, and the sky in the pool."""
    gems = "".join(glossy(oval(*polar(45 + i * 90, 62, 74, 74), 9), ramps[i % len(ramps)], line=3.5, depth=3) +
                   circle(*(v - 3 for v in polar(45 + i * 90, 62, 74, 74)), 2.5, "#fff") for i in range(4))
    return gems + path("M36 56C42 44 52 36 64 33", stroke="#fff", stroke_width=6, stroke_linecap="round", opacity=0.75)


BASIN = Ramp("#f7ead2", "#cbb490", "#937a58", "#54402a")
whirl = {"whirl_board.png": (SIZE, SIZE, glossy(oval(74, 74, 68), BASIN, line=5, depth=9) + path(oval(74, 74, 54), "#1d3550", stroke=BASIN.line, stroke_width=5)),
         "whirl_frame.png": (SIZE, SIZE, metal_ring(74, 74, 62, width=8))}
NAMED = {"red": [PIECES[1]], "orange": [PIECES[2]], "yellow": [PIECES[3]], "green": [PIECES[4]], "blue": [PIECES[5]], "purple": [PIECES[6]],
         "super": [PIECES[5], PIECES[1], PIECES[3], PIECES[4]]}
for name, ramps in NAMED.items():
    for letter, reach, arms in (("s", 24, 2), ("m", 37, 3), ("l", 50, 4)):
        whirl[f"whirl_{name}_{letter}.png"] = (SIZE, SIZE, spiral(ramps, reach, arms))
    whirl[f"whirl_{name}_cover.png"] = (SIZE, SIZE, shore(ramps))
sheet("Item/whirl.plist", whirl)


# Where bags come in, and where gingerbread men go.
picture("Item/Ginger/gingerarrow.png", 72, 80, glossy("M26 10H46V36H64L36 70L8 36H26Z", GOLD, line=5, depth=6) + gloss(32, 20, 4, 8, 0, 0.7))
