"""Things that splash and crumble, as a film: each function draws the moment `t`, from 0 to 1. Name the frames with
`glows.frames`: sheet("Item/pear/juice.plist", frames("pear_juice_{}.png", 9, 148, 148, lambda t: juice(148, t, YELLOW)))"""

import random

from glows import DROP
from shapes import bumpy
from style import BISCUIT, SKY, STONE, glossy
from svg import blur, circle, ellipse, group, number, placed, polar, smooth

def thrown(size, t, seed, count, weight):
    """Where pieces are that burst from the middle and fall: x, y, turn, size from 1 down."""
    dice = random.Random(seed)
    for i in range(count):
        turn, speed = i * 360 / count + dice.uniform(-15, 15), dice.uniform(0.55, 0.95) * size / 2
        x, y = polar(turn, speed * (1 - (1 - t) ** 2), size / 2, size / 2)
        yield x, min(y + weight * size * t * t, size * 1.1), turn, dice.uniform(0.7, 1.15) * (1 - t ** 3)


def juice(size, t, ramp, seed=1, count=8):
    """A blot that spreads and thins while drops fly off."""
    dice, c = random.Random(seed), size / 2
    spread = size * (0.14 + 0.24 * (1 - (1 - t) ** 3)) * (1 - 0.35 * t)
    edge = []
    for i in range(count):
        turn, reach = i * 360 / count, spread * dice.uniform(1.1, 1.5)
        edge += [polar(turn - 180 / count, spread * 0.8, c, c), polar(turn - 7, reach, c, c), polar(turn + 7, reach, c, c)]
    blot = group(glossy(smooth(edge, tension=0.55), ramp, line=size / 50, depth=size / 20), opacity=round(min(1, (1 - t) * 2), 2))
    drops = "".join(glossy(placed(DROP, x, y, turn, size / 160 * k), ramp, line=size / 70, depth=2)
                    for x, y, turn, k in thrown(size, t, seed, count, 0.12) if k > 0.05)
    return blot + group(drops, opacity=round(min(1, (1 - t) * 3), 2))


def crumbs(size, t, ramp=BISCUIT, seed=1, count=9):
    """Bits of something dry that bursts: biscuit, stone, wood."""
    dust = ellipse(size / 2, size / 2, size * (0.2 + 0.25 * t), size * (0.2 + 0.2 * t), ramp.light, opacity=round((1 - t) * 0.6, 2), filter=blur(size / 18))
    return dust + group(*(
        glossy(placed(bumpy(0, 0, 10, seed + i, 5, 0.25), x, y, turn + t * 200, size / 130 * k), ramp, line=size / 60, depth=3)
        for i, (x, y, turn, k) in enumerate(thrown(size, t, seed, count, 0.25)) if k > 0.05))


def water(size, t, ramp=SKY):
    """A ring on a pond, and a crown of drops."""
    c, r = size / 2, size * (0.1 + 0.34 * t)
    rings = "".join(ellipse(c, size * 0.66, r * k, r * k * 0.4, "none", stroke=colour, stroke_width=number(size / 22 * (1 - t * 0.7)))
                    for k, colour in ((1, ramp.main), (0.94, "#fff"), (0.55, "#fff")))
    high = size * 0.42 * 4 * t * (1 - t)
    drops = "".join(glossy(placed(DROP, c + side * r * 0.8, size * 0.62 - high * (1.2 - abs(side) * 0.5), side * 35, size / 170), ramp, line=size / 80, depth=2)
                    for side in (-1, -0.4, 0.4, 1)) if 0 < t < 1 else ""
    return group(rings, opacity=round(1 - t ** 2, 2)) + drops


def puff(size, t, ramp=STONE, seed=1, count=8):
    """A little cloud that opens and thins away."""
    dice, c = random.Random(seed), size / 2
    balls = [(*polar(i * 360 / count + dice.uniform(-12, 12), size * (0.1 + 0.22 * t), c, c), size * dice.uniform(0.12, 0.17) * (1.1 - t * 0.7)) for i in range(count)]
    return group(*(circle(x, y + r * 0.16, r, ramp.main) for x, y, r in balls), *(circle(x, y, r * 0.94, "#fff") for x, y, r in balls),
                 opacity=round(min(1, (1 - t) * 1.6), 2))
