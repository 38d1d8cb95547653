"""What lies under the pieces. A piece hides the middle of its cell, so a floor is told by colour, rim and corners."""

import math
import random

from glows import film, frames
from out import picture, sheet, skeleton
from splashes import juice
from style import CREAM, GOLD, NAMES, PIECES, WOOD, Ramp, gloss, glossy
from svg import blur, circle, clip, ellipse, group, linear, move, path, placed, polar, radial, rect, smooth

CELL = 148
CRUST = Ramp("#ffe0a0", "#efb765", "#c9823a", "#8a4d1e")
ICING = Ramp("#ffffff", "#fff0f4", "#f3c3d3", "#b8607f")
MINT = Ramp("#e2ffe9", "#9be8b4", "#54bb82", "#1f6e4d")
HONEY = Ramp("#fff07a", "#ffc61a", "#f08a00", "#9a4a00")
CHOCOLATE = Ramp("#c98350", "#8a4a25", "#5c2b13", "#2e1409")


# Wafers: 162 wide for 81 units, so that neighbours join to one slab.

WAFER = 162
SLAB = f"M14 3H{WAFER - 14}C{WAFER - 6} 3 {WAFER - 3} 6 {WAFER - 3} 14V{WAFER - 14}C{WAFER - 3} {WAFER - 6} {WAFER - 6} {WAFER - 3} {WAFER - 14} {WAFER - 3}H14C6 {WAFER - 3} 3 {WAFER - 6} 3 {WAFER - 14}V14C3 6 6 3 14 3Z"


def waffle(ramp=CRUST):
    """A grid of hollows, each in shade at its top."""
    step, hollow = 38, 27
    holes = "".join(
        rect(x, y, hollow, hollow, linear(ramp.dark, ramp.main), r=6) + rect(x, y + hollow - 3, hollow, 4, ramp.light, r=2, opacity=0.8)
        for x in range(11, WAFER - 20, step) for y in range(11, WAFER - 20, step))
    return (path(SLAB, ramp.line) + path(placed(SLAB, 5, 4, 0, 0.945), linear(ramp.light, ramp.main)) + holes)


def icing():
    """Thick, with a wavy edge that leaves the crust in sight, and sprinkles where no piece hides them."""
    dice = random.Random(5)
    edge = []
    for side in range(4):
        for i in range(4):
            far = 66 if i % 2 else 59
            along = -54 + i * 36
            x, y = ((along, -far), (far, along), (-along, far), (-far, -along))[side]
            edge.append((81 + x, 81 + y))
    d = smooth(edge, tension=0.8)
    colours = ("#ff5f8f", "#ffc93a", "#56c7f2", "#7ed957")
    bits = ""
    for i, (x, y) in enumerate(((34, 30), (58, 24), (104, 24), (130, 34), (28, 56), (136, 60), (26, 104), (135, 108),
                                (34, 132), (60, 138), (102, 139), (129, 133), (81, 30), (81, 134))):
        bits += move(x, y, rect(-7, -2.8, 14, 5.6, colours[i % 4], r=2.8), turn=dice.randrange(180))
    return glossy(d, ICING, line=3.5, depth=7, inside=bits)


picture("Item/HomeClay/clay2.png", WAFER, WAFER, waffle(), icing())
picture("Item/HomeClay/clay1_2.png", WAFER, WAFER, waffle())
picture("Item/HomeClay/clay1.png", WAFER, WAFER, waffle(MINT))  # something lies below
picture("Item/HomeClay/clay0.png", WAFER, WAFER, "".join(
    circle(x, y, r, CRUST.main, opacity=0.8) for x, y, r in ((22, 24, 5), (38, 18, 3), (138, 30, 4), (26, 136, 4), (132, 134, 6), (118, 142, 3))))
picture("Item/HomeClay/wafer_target.png", 100, 100, move(2, 2, waffle(), move(0, 0, icing()), scale=96 / WAFER))


# A wafer breaks: bits fly off, and cracked halves stay for a moment. The seats undo where the game puts each part.

BITS = ("M-22 -14L8 -20L22 2L4 18L-18 12Z", "M-16 -18L18 -10L14 16L-12 14Z", "M-20 2L-2 -18L20 -4L10 16Z")


def crumb(d, ramp):
    return 60, 60, group(path(placed(d, 30, 30), linear(ramp.light, ramp.main, ramp.dark), stroke=ramp.line, stroke_width=4, stroke_linejoin="round"),
                         path(placed("M-9 -6L7 -8M-8 5L8 3", 30, 30), stroke=ramp.dark, stroke_width=4, stroke_linecap="round", opacity=0.7))


LAYERS = {"white_2break": ICING, "green_normal_2break": CRUST, "green_ticket_2break": MINT}
FADE = [[0, "ffffffff"], [0.3, "ffffffff"], [0.55, "ffffff00"]]


def fly(turn, far, drop, spin, size):
    """Thrown up and out, then down."""
    x, y = polar(turn, far)
    return {"move": [[0, x * 0.15, -y * 0.15, "out"], [0.22, x, -y + 30, "in"], [0.55, x * 1.5, -y - drop]],
            "rotate": [[0, 0], [0.55, spin]], "scale": [[0, size, size], [0.3, size, size], [0.55, size * 0.6, size * 0.6]]}


def flying_bits():
    dice, count = random.Random(3), 9
    names = [f"bit{i}" for i in range(count)]
    throws = {name: fly(i * 360 / count + dice.uniform(-12, 12), dice.uniform(75, 120), dice.uniform(60, 130),
                        dice.choice((-1, 1)) * dice.uniform(120, 300), dice.uniform(0.75, 1.25)) for i, name in enumerate(names)}
    skeleton("Item/HomeClay/animation/floor_sui",
             {f"{layer}{i}.png": crumb(d, ramp) for layer, ramp in LAYERS.items() for i, d in enumerate(BITS)},
             bones=[{"name": "seat", "x": 10.6, "y": 175.5}] + [{"name": name, "parent": "seat"} for name in names],
             slots=[{"name": name, "bone": name, "picture": f"white_2break{i % 3}.png"} for i, name in enumerate(names)],
             animations={f"floor_{layer}_suikuai": {
                 "duration": 0.55, "bones": throws,
                 "slots": {name: {"picture": [[0, f"{layer}{i % 3}.png"]], "color": FADE} for i, name in enumerate(names)}}
                 for layer in LAYERS})


def cracked():
    """The layer itself, in four pieces that slip apart under a flash."""
    size = 176
    cuts = (("M0 0H96L84 54L104 82L0 96Z", (-1, 1)), ("M96 0H176V70L104 82L84 54Z", (1, 1)),
            ("M0 96L104 82L92 128L108 176H0Z", (-1, -1)), ("M176 70V176H108L92 128L104 82Z", (1, -1)))

    def whole(ramp):
        return move(7, 7, group(path(SLAB, ramp.line), path(placed(SLAB, 5, 4, 0, 0.945), linear(ramp.light, ramp.main, ramp.dark))))

    parts = {f"{layer}{i}.png": (size, size, group(whole(ramp), clip_path=clip(path(d))))
              for layer, ramp in LAYERS.items() for i, (d, _) in enumerate(cuts)}
    parts["flash.png"] = (size, size, rect(8, 8, size - 16, size - 16, "#fffbe6", r=18, filter=blur(4)))
    slip = {f"part{i}": {"move": [[0, 0, 0, "out"], [0.35, x * 16, y * 10 - 8]], "rotate": [[0, 0, "out"], [0.35, x * y * 7]],
                         "scale": [[0, 1, 1, "in"], [0.35, 0.72, 0.72]]} for i, (_, (x, y)) in enumerate(cuts)}
    fade = [[0, "ffffffd0"], [0.1, "ffffffd0"], [0.35, "ffffff00"]]
    skeleton("Item/HomeClay/animation/floor_stay", parts,
             bones=[{"name": "seat", "x": 15.9, "y": 170.9}] + [{"name": f"part{i}", "parent": "seat"} for i in range(4)],
             slots=[{"name": f"part{i}", "bone": f"part{i}", "picture": f"white_2break{i}.png"} for i in range(4)] +
                   [{"name": "flash", "bone": "seat", "picture": "flash.png", "blend": "additive"}],
             animations={f"floor_{layer}_benti": {
                 "duration": 0.35, "bones": slip,
                 "slots": {**{f"part{i}": {"picture": [[0, f"{layer}{i}.png"]], "color": fade} for i in range(4)},
                           "flash": {"color": [[0, "ffffff48"], [0.12, "ffffff00"]]}}} for layer in LAYERS})


flying_bits()
cracked()


# Honey: comb under a thick, shining pool. Shown at 0.49.

POOL = 160


def honey_pool():
    dice, c = random.Random(8), POOL / 2
    outline = []
    for i in range(20):  # a soft square with a wavy rim
        a = i * 18
        k = 1 / max(abs(math.sin(math.radians(a))), abs(math.cos(math.radians(a)))) ** 0.93
        outline.append(polar(a, 71 * k * dice.uniform(0.99, 1.02), c, c))
    d = smooth(outline)
    comb = ""
    for row in range(6):
        for column in range(5):
            x, y = 8 + column * 37 + row % 2 * 18.5, 2 + row * 32
            comb += path("M" + "L".join("{:.1f} {:.1f}".format(*polar(i * 60, 17, x, y)) for i in range(6)) + "Z",
                         radial((0, HONEY.light, 0.75), (1, HONEY.main, 0.2)), stroke=HONEY.dark, stroke_width=4, stroke_linejoin="round")
    return (glossy(d, HONEY, line=4, depth=9, inside=group(comb, opacity=0.75)),
            gloss(30, 27, 15, 7, -38), gloss(52, 17, 6, 4, -20, 0.7), ellipse(132, 134, 13, 6, "#fff2a8", -42, opacity=0.6))


def honey():
    drop = (44, 56, glossy("M22 4C30 18 38 26 38 37C38 48 31 52 22 52C13 52 6 48 6 37C6 26 14 18 22 4Z", HONEY, line=3, depth=4) + gloss(16, 33, 4, 7, 18))
    drops = [f"drop{i}" for i in range(7)]
    unseen = {name: {"color": [[0, "ffffff00"]]} for name in drops}
    ways = ((-1, -0.1), (-0.72, 0.6), (-0.28, 1), (0.2, 0.92), (0.66, 0.7), (1, 0), (0.1, -0.7))
    burst = {name: {"move": [[0, x * 25, y * 25, "out"], [0.24, x * 88, y * 82 + 12, "in"], [0.43, x * 108, y * 82 - 48]],
                    "rotate": [[0, x * 50], [0.43, x * 130]], "scale": [[0, 0.5, 0.5, "out"], [0.16, 1.15, 1.15, "in"], [0.43, 0.4, 0.4]]}
             for name, (x, y) in zip(drops, ways)}

    def grow(x, y):
        """Flows in from the neighbour that it grew out of."""
        thin = (0.15, 0.75) if x else (0.75, 0.15)
        return {"duration": 0.5, "slots": unseen, "bones": {"pool": {
            "move": [[0, x * 72, y * 72, "out"], [0.3, -x * 5, -y * 5, "smooth"], [0.5, 0, 0]],
            "scale": [[0, *thin, "out"], [0.3, 1.07 if x else 0.95, 0.95 if x else 1.07, "smooth"], [0.5, 1, 1]]}}}

    skeleton("Item/OilBottomElement/honey", {"pool.png": (POOL, POOL, "".join(honey_pool())), "drop.png": drop},
             bones=[{"name": "seat", "x": 2, "y": 73.5}, {"name": "pool", "parent": "seat"}] + [{"name": name, "parent": "seat"} for name in drops],
             slots=[{"name": "pool", "bone": "pool", "picture": "pool.png"}] + [{"name": name, "bone": name, "picture": "drop.png"} for name in drops],
             animations={
                 "honey": {"duration": 2.4, "slots": unseen, "bones": {"pool": {"scale": [
                     [0, 1, 1, "smooth"], [0.8, 1.02, 0.985, "smooth"], [1.6, 0.985, 1.02, "smooth"], [2.4, 1, 1]]}}},
                 "honey_out": {"duration": 0.433, "bones": {**burst, "pool": {"scale": [[0, 1, 1, "out"], [0.08, 1.14, 1.14, "in"], [0.3, 0.3, 0.3]]}},
                               "slots": {"pool": {"color": [[0, "ffffffff"], [0.12, "ffffffff"], [0.28, "ffffff00"]]},
                                         **{name: {"color": [[0, "ffffffff"], [0.33, "ffffffff"], [0.43, "ffffff00"]]} for name in drops}}},
                 "honey_in_left": grow(1, 0), "honey_in_right": grow(-1, 0), "honey_in_up": grow(0, -1), "honey_in_down": grow(0, 1)})


honey()
picture("Item/Target/icon_goal_honey.png", 100, 100, move(2, 2, *honey_pool(), scale=96 / POOL))


# Melted chocolate.

PUDDLE = ("M20 9C38 2 58 9 78 6C98 3 122 1 137 13C149 28 141 52 143 74C145 96 150 122 135 136C118 149 94 141 74 143"
          "C52 145 26 149 12 135C0 120 8 96 6 74C4 52 -1 26 20 9Z")


def puddle():
    swirl = path("M40 48C62 24 112 34 112 70C112 104 62 112 50 84C42 62 78 50 88 70", stroke=CHOCOLATE.light, stroke_width=7,
                 stroke_linecap="round", opacity=0.55)
    return glossy(PUDDLE, CHOCOLATE, line=3, depth=9, rim=0.6, inside=swirl) + gloss(27, 25, 15, 6, -42) + \
        gloss(14, 58, 3.5, 11, 3, 0.6) + gloss(126, 22, 8, 4, 36, 0.7) + ellipse(127, 127, 10, 4, "#e0a878", -42, opacity=0.8)


sheet("Item/nutella/nutella_item.plist", {
    "melted_chocolate_item.png": (CELL, CELL, puddle()),
    **frames("action_nutella_blast_{}.png", 7, 120, 120, lambda t: juice(120, 0.12 + t * 0.88, CHOCOLATE, 6, 10), first=6)})
picture("Item/Target/icon_goal_chocolate.png", 100, 100, move(2, 2, puddle(), scale=96 / CELL))


# Grass, 1.1 cells wide: a lawn that neighbours join, with flowers in its corners.

def lawn(seed, flowers):
    dice, size = random.Random(seed), 164
    text = rect(4, 4, size - 8, size - 8, linear("#8fd655", "#79c548"), r=18)
    for _ in range(46):
        x, y = dice.uniform(12, size - 12), dice.uniform(20, size - 8)
        lean = dice.uniform(-6, 6)
        text += path(f"M{x - 3:.1f} {y:.1f}Q{x:.1f} {y - 9:.1f} {x + lean:.1f} {y - dice.uniform(13, 20):.1f}Q{x + 3:.1f} {y - 8:.1f} {x + 3:.1f} {y:.1f}Z",
                     dice.choice(("#a3e168", "#8bd455", "#66b53f", "#60ae3c")))
    for x, y, colour in flowers:
        text += "".join(circle(*polar(i * 72, 6.5, x, y), 5, colour) for i in range(5)) + circle(x, y, 4, GOLD.main)
    return text


picture("Item/susliks/grass_0.png", 164, 164, lawn(1, ()))
picture("Item/susliks/grass_1.png", 164, 164, lawn(2, ((24, 26, "#fff"), (141, 138, "#fff"))))


# Dye pools: a thin stone rim round as much colour as fits. A piece leaves the corners in sight, so they tell the colour; light
# and bubbles there say that the pool is open.

CORNERS = ((22, 22, 0), (126, 22, 90), (126, 126, 180), (22, 126, 270))
BASIN = (rect(1, 1, CELL - 2, CELL - 2, CREAM.line, r=22) + rect(5, 4, CELL - 10, CELL - 10, linear(CREAM.light, CREAM.main, CREAM.dark), r=19) +
         rect(11, 11, CELL - 22, CELL - 22, "#3b342c", r=15))
BLOSSOMS = (move(x, y, *(circle(*polar(i * 72, 6, 0, 0), 5, "#ffd1e6", stroke=PIECES[6].line, stroke_width=1) for i in range(5)), circle(0, 0, 4, GOLD.main))
            for x, y in ((74, 8), (140, 74), (74, 140), (8, 74)))
picture("Item/dyeItem/cover_base.png", CELL, CELL, BASIN)
picture("Item/dyeItem/cover_open_base.png", CELL, CELL, BASIN, *BLOSSOMS)  # it never closes: flowers grow on its rim

for code, colour in NAMES.items():
    ramp = PIECES[code]
    picture(f"Item/dyeItem/water_{colour}.png", CELL, CELL,
            rect(12, 12, CELL - 24, CELL - 24, radial((0, ramp.light), (0.75, ramp.main), (1, ramp.dark), r=0.75), r=15),
            path("M40 52Q50 44 60 52T80 52M72 102Q82 94 92 102T112 102M34 90Q42 84 50 90", stroke="#fff", stroke_width=4, stroke_linecap="round", opacity=0.5))
    picture(f"Item/ButterFly/{colour}_particle.png", 48, 48,
            glossy("M24 6C32 17 38 24 38 31C38 39 32 43 24 43C16 43 10 39 10 31C10 24 16 17 24 6Z", ramp, line=2.5, depth=4), gloss(18, 28, 3, 6, 18))
    for i, frame in enumerate(film(6, lambda t: juice(120, 0.12 + t * 0.88, ramp, code, 9)), 1):
        picture(f"Item/dyeItem/splash/{colour}_{i}.png", 120, 120, frame)


def lid(t):
    """From shut (0) to open (1): two halves of a round cover slide under the rim, and light comes up."""
    wings = ""
    for side in (-1, 1):
        half = f"M74 24A50 50 0 0 {1 if side > 0 else 0} 74 124Z"
        body = path(half, linear(WOOD.light, WOOD.main, WOOD.dark), stroke=WOOD.line, stroke_width=5, stroke_linejoin="round")
        grain = path(f"M{74 + side * 16} 32V116M{74 + side * 32} 42V106", stroke=WOOD.line, stroke_width=3, opacity=0.5)
        wings += move(side * 58 * t, 0, body, grain, circle(74 + side * 9, 74, 5.5, GOLD.main, stroke=GOLD.line, stroke_width=3))
    shine = "".join(
        move(x, y, path("M-9 13V-1C-9 -6 -6 -9 -1 -9H13", stroke="#fff", stroke_width=6, stroke_linecap="round", opacity=0.95),
             circle(8, 8, 5, "#fff", opacity=0.85), circle(17, 1, 2.8, "#fff", opacity=0.85), turn=turn) for x, y, turn in CORNERS)
    inside = clip(rect(12, 12, CELL - 24, CELL - 24, "#fff", r=15))
    return (group(wings, clip_path=inside, opacity=None if t < 1 else 0) + group(shine, opacity=round(t, 2)))


# Twice as large as the frames between them: the game halves what stands still.
picture("Item/dyeItem/cover_close.png", CELL * 2, CELL * 2, move(0, 0, lid(0), scale=2))
picture("Item/dyeItem/cover_open.png", CELL * 2, CELL * 2, move(0, 0, lid(1), scale=2))
for i in range(1, 10):
    picture(f"Item/dyeItem/cover_{i}.png", CELL, CELL, lid((i - 1) / 8))
