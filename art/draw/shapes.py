"""What obstacles are made of. An outline (`svg`: `box`, `oval`, `smooth`, `star`) becomes a body of a material;
all have the house look, and stages differ by `cracks`, fewer layers or another ramp. Sizes suit 148 x 148."""

import math
import random

from style import BISCUIT, COCOA, GOLD, ICE, ORANGE, PINK, STEEL, STONE, WOOD, gloss, glossy
from svg import blur, box, circle, clip, ellipse, group, linear, number, oval, path, placed, polar, rect, smooth


def bumpy(x, y, r, seed, points=9, rough=0.1):
    """An uneven round outline: stones, crumbs, dough."""
    dice = random.Random(seed)
    return smooth([polar(i * 360 / points + dice.uniform(-7, 7), r * dice.uniform(1 - rough, 1 + rough), x, y) for i in range(points)],
                  tension=0.6)


def cracks(x, y, size, count, seed=1, colour=STONE.line):
    """Damage: jagged lines from a point, with a light edge below. `count` 0 is whole."""
    dice, lines = random.Random(seed), ""
    for i in range(count):
        turn, at = i * 360 / count + dice.uniform(-25, 25), [(x, y)]
        for step in (0.35, 0.65, 1):
            at.append(polar(turn + dice.uniform(-20, 20), size * step, x, y))
        lines += "M" + "L".join(f"{number(px)} {number(py)}" for px, py in at)
    return "" if not count else (
        path(lines, stroke="#fff", stroke_width=4, stroke_linejoin="round", stroke_linecap="round", opacity=0.5, transform="translate(1.5 2.5)") +
        path(lines, stroke=colour, stroke_width=4.5, stroke_linejoin="round", stroke_linecap="round"))


def sheen(d, opacity=0.5):
    """Slanting bands of light on something smooth."""
    return group(path("M-20 96L96 -20L128 -20L-20 128Z", "#fff", opacity=opacity), path("M-20 150L150 -20L162 -20L-20 162Z", "#fff", opacity=opacity * 0.8),
                 clip_path=clip(path(d)))


def ice(d, inside="", opacity=0.8):
    """A clear block; what was drawn before shows through. 1 is frozen hard."""
    return (group(path(d, linear(ICE.light, ICE.main, ICE.dark)), sheen(d), inside, opacity=opacity) +
            path(d, stroke=ICE.line, stroke_width=7, stroke_linejoin="round", opacity=0.9) +
            path(d, stroke="#fff", stroke_width=3, stroke_linejoin="round", opacity=0.95))


def glass(d, colour="#bfefff", opacity=0.3):
    """Thin and clear, like a bubble or a jar."""
    return (path(d, colour, opacity=opacity) + sheen(d, 0.3) +
            path(d, stroke="#fff", stroke_width=8, opacity=0.45, filter=blur(2)) + path(d, stroke="#fff", stroke_width=3.5, opacity=0.95))


def stone(d, ramp=STONE, damage=0, seed=1):
    dice = random.Random(seed)
    spots = "".join(ellipse(dice.uniform(24, 124), dice.uniform(30, 120), dice.uniform(3, 8), dice.uniform(2, 5), ramp.dark, opacity=0.4) for _ in range(9))
    return glossy(d, ramp, line=6, depth=11, inside=spots + cracks(74, 74, 54, damage, seed, ramp.line))


def crate(x=10, y=10, width=128, height=128, ramp=WOOD, planks=4, damage=0):
    """A wooden box: planks in a frame with nails."""
    step, inner = (width - 20) / planks, ""
    for i in range(planks):
        at = x + 10 + i * step
        inner += rect(at, y, step, height, linear(ramp.light, ramp.main), opacity=0.55 if i % 2 else 1)
        inner += path(f"M{at} {y}V{y + height}", stroke=ramp.line, stroke_width=4)
        inner += path(f"M{at + step * .5} {y + 30}q4 {height * .2} 0 {height * .42}", stroke=ramp.dark, stroke_width=3, opacity=0.7)
    whole, hole = box(x, y, width, height, 14), box(x + 21, y + 21, width - 42, height - 42, 5)
    frame = path(whole + hole, linear(ramp.light, ramp.main, ramp.dark), fill_rule="evenodd") + path(hole, stroke=ramp.line, stroke_width=4.5)
    corners = [(px, py) for px in (x + 12, x + width - 12) for py in (y + 12, y + height - 12)]
    return (glossy(whole, ramp, line=5, depth=7, inside=inner + frame + cracks(x + width / 2, y + height / 2, width * 0.44, damage, 3, ramp.line)) +
            "".join(circle(px, py, 4.5, ramp.line) + circle(px - 1, py - 1, 2, "#fff", opacity=0.6) for px, py in corners))


def cookie(d, ramp=BISCUIT, chips=7, seed=2, inside=""):
    """Baked dough with chocolate chips."""
    dice, bits = random.Random(seed), ""
    for i in range(chips):
        x, y = polar(i * 360 / max(chips, 1) + dice.uniform(-15, 15), dice.uniform(18, 46), 74, 74)
        bits += path(bumpy(x, y, dice.uniform(6, 9), seed + i, 6), COCOA.main, stroke=COCOA.line, stroke_width=2.5) + circle(x - 2, y - 3, 2, "#fff", opacity=0.6)
    crumbs = "".join(circle(*polar(dice.uniform(0, 360), dice.uniform(10, 58), 74, 74), dice.uniform(1.5, 3), ramp.dark, opacity=0.5) for _ in range(16))
    return glossy(d, ramp, depth=11, inside=crumbs + bits + inside)


def icing(x, y, width, depth, ramp=PINK, seed=1, drops=4):
    """Cream or sauce that runs down from an upper edge."""
    dice, step = random.Random(seed), width / drops
    d = f"M{x} {y + depth * .4}C{x} {y - depth * .1} {x + width * .1} {y} {x + width * .2} {y}L{x + width * .8} {y}C{x + width * .9} {y} {x + width} {y - depth * .1} {x + width} {y + depth * .4}"
    for i in range(drops):
        right, low = x + width - i * step, y + depth * dice.uniform(0.75, 1.1)
        d += (f"C{right} {low} {right - step * .7} {low} {right - step * .7} {y + depth * .5}"
              f"C{right - step * .75} {y + depth * .35} {right - step * .95} {y + depth * .35} {right - step} {y + depth * .45}")
    return glossy(d + "Z", ramp, line=4.5, depth=5) + gloss(x + width * .28, y + depth * .22, width * .1, depth * .09, -4)


def cloth(d, ramp=PINK, folds=(), stitches=""):
    """Soft stuff; `folds` are outlines in shade, `stitches` one along the seam."""
    lines = "".join(path(fold, stroke=ramp.dark, stroke_width=6, stroke_linecap="round", opacity=0.6) +
                    path(fold, stroke=ramp.light, stroke_width=3, stroke_linecap="round", opacity=0.6, transform="translate(5 0)") for fold in folds)
    return glossy(d, ramp, depth=10, rim=0.45, inside=lines) + path(stitches, stroke="#fff", stroke_width=3.5, stroke_dasharray="8 6", stroke_linecap="round", opacity=0.85)


def weave(d, x, y, width, height, ramp=BISCUIT, size=30):
    """Basketwork."""
    strands = "".join(rect(x + column * size + (row % 2) * size / 2 - size / 2 + 1, y + row * size * .62 + 1, size - 2, size * .62 - 2,
                           linear(ramp.light, ramp.main), r=4, stroke=ramp.dark, stroke_width=2.5)
                      for row in range(int(height / size / 0.62) + 1) for column in range(int(width / size) + 2))
    return glossy(d, ramp, depth=9, rim=0.4, inside=rect(x, y, width, height, ramp.dark) + strands)


def metal_ring(x, y, rx, ry=None, width=12, ramp=STEEL, turn=0):
    """A ring, or with two radii a link of a chain."""
    d = placed(oval(0, 0, rx, ry), x, y, turn)
    return (path(d, stroke=ramp.line, stroke_width=width + 8) + path(d, stroke=linear(ramp.light, ramp.main, ramp.dark), stroke_width=width) +
            path(d, stroke=linear((0, "#fff"), (0.5, "#fff", 0.1), (1, "#fff", 0.6)), stroke_width=width * 0.28))


def chain(x1, y1, x2, y2, links=5, size=15, ramp=STEEL):
    """Links from point to point, seen in turn from the front and from the side."""
    turn, text = math.degrees(math.atan2(y2 - y1, x2 - x1)), ""
    long = math.hypot(x2 - x1, y2 - y1) / links * 0.66
    for i in sorted(range(links), key=lambda i: i % 2):
        t = (i + 0.5) / links
        text += metal_ring(x1 + (x2 - x1) * t, y1 + (y2 - y1) * t, long, size * (0.3 if i % 2 else 0.62), size * 0.36, ramp, turn)
    return text


PETAL = "M0 0C-26 -14 -30 -46 0 -62C30 -46 26 -14 0 0Z"


def petal(x, y, turn, scale=1.0, ramp=PINK):
    """It grows from the point, upwards at 0."""
    put = dict(x=x, y=y, turn=turn, scale=scale)
    return (glossy(placed(PETAL, **put), ramp, line=4, depth=6) +
            path(placed("M0 -8C-2 -20 -2 -30 0 -42", **put), stroke=ramp.dark, stroke_width=3, stroke_linecap="round", opacity=0.5))


def bloom(x, y, count, scale=1.0, ramp=PINK, heart=GOLD):
    """An open flower."""
    return ("".join(petal(x, y, i * 360 / count, scale, ramp) for i in range(count)) +
            glossy(oval(x, y, 17 * scale), heart, line=4, depth=5) + gloss(x - 4 * scale, y - 6 * scale, 6 * scale, 4 * scale, -25))


FIRE = "M0 0C-34 0 -44 -30 -30 -54C-26 -44 -20 -42 -16 -46C-24 -70 -4 -88 6 -104C6 -84 24 -74 26 -56C30 -60 32 -64 32 -70C46 -44 38 0 0 0Z"


def fire(x, y, scale=1.0, ramp=ORANGE):
    """A flame with an outline, standing on the point; `glows.flame` is one of light."""
    return (glossy(placed(FIRE, x, y, 0, scale), ramp, line=5, depth=7) +
            path(placed(FIRE, x, y - 4 * scale, 0, scale * 0.62), linear(GOLD.light, GOLD.main)) +
            path(placed(FIRE, x, y - 5 * scale, 0, scale * 0.32), "#fffbe0"))
