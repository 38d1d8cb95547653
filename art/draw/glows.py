"""Soft lights, sparks and little films that effects are made of. Most are white and coloured by the game."""

import math
import random

from out import picture, sheet, tiles
from style import GOLD, LEAF, ORANGE, PIECES, PINK, RED, glossy
from svg import blur, circle, ellipse, group, linear, mask, move, path, placed, polar, radial, rect, star

NEW = "Item/BoostItem/new_effect/"
LINE = "Item/BoostItem/lineboostAnimation/"
JAM = "Item/BoostItem/jarboostAnimation/"
BOOST = "Item/BoostItem/"


# Shapes in a square of that size.

def spot(size, colour="#fff", core="#fff", power=1.0):
    return circle(size / 2, size / 2, size / 2, radial(
        (0, core, power), (0.18, core, power * 0.8), (0.45, colour, power * 0.32), (0.75, colour, power * 0.07), (1, colour, 0)))


def ring(size, width=0.16, colour="#fff", power=1.0, radius=0.75):
    return circle(size / 2, size / 2, size / 2, radial(
        (radius - width * 1.4, colour, 0), (radius - width * 0.3, colour, power * 0.5), (radius, "#fff", power),
        (radius + width * 0.3, colour, power * 0.35), (min(radius + width * 1.4, 1), colour, 0)))


def flare(size, points=4, thin=0.07, colour="#fff", turn=0, halo=0.5):
    c = size / 2
    return spot(size * 1.0, colour, power=halo) + path(star(points, c * 0.98, c * thin * 2, c, c, turn),
                                                       radial((0, "#fff"), (0.5, "#fff", 0.9), (1, colour, 0.1)))


def rays(size, count, seed, colour="#fff", inner=0.06, power=0.85):
    """A sunburst of uneven beams."""
    dice, c = random.Random(seed), size / 2
    light = radial((0, "#fff"), (0.3, "#fff", 0.8), (1, colour, 0), x=c, y=c, r=c, units="userSpaceOnUse")
    beams = ""
    for i in range(count):
        turn, wide, far = i * 360 / count + dice.uniform(-8, 8), dice.uniform(2.5, 7), c * dice.uniform(0.7, 1)
        points = [polar(turn - wide, far, c, c), polar(turn + wide, far, c, c), polar(turn, c * inner, c, c)]
        beams += path("M" + "L".join(f"{x:.1f} {y:.1f}" for x, y in points) + "Z", light, opacity=round(dice.uniform(0.4, 1), 2))
    return group(spot(size, colour, power=power * 0.7), group(beams, opacity=power, filter=blur(size / 90)))


def beam(width, height, colour="#fff"):
    """Light that leaves the left end and thins out."""
    return path(f"M0 {height / 2}C{width * .1} 0 {width * .3} {height * .2} {width} {height / 2}"
                f"C{width * .3} {height * .8} {width * .1} {height} 0 {height / 2}Z",
                linear((0, "#fff"), (0.35, colour, 0.8), (1, colour, 0), x2=1, y2=0), filter=blur(height / 20))


def burst(size, t, seed, colour="#fff", count=9, drop=None):
    """One moment of sparks that fly apart, `t` from 0 to 1."""
    dice, c = random.Random(seed), size / 2
    fade = max(0.0, 1 - t ** 2)
    text = circle(c, c, c * (0.25 + 0.6 * t), radial((0, "#fff", fade * (1 - t)), (0.6, colour, fade * 0.55 * (1 - t)), (1, colour, 0)))
    for i in range(count):
        turn, speed, r = i * 360 / count + dice.uniform(-14, 14), dice.uniform(0.5, 0.92), size * dice.uniform(0.035, 0.075)
        x, y = polar(turn, c * speed * (1 - (1 - t) ** 2) * 0.95, c, c)
        r *= 1.1 - t * 0.9
        text += drop(x, y, r, turn) if drop else circle(x, y, r * 1.8, radial((0, "#fff", fade), (0.4, colour, fade * 0.7), (1, colour, 0)))
    return text


def film(count, draw):
    """The frames of a film: `draw` gets the time from 0 to 1."""
    return [draw(i / (count - 1)) for i in range(count)]


def frames(name, count, width, height, draw, first=1, circles=False):
    """The same for a sheet, under numbered names like "juice_{}"; a film that `circles` doesn't show its start twice."""
    times = [i / (count if circles else count - 1) for i in range(count)]
    return {name.format(first + i): (width, height, draw(t)) for i, t in enumerate(times)}


def swirl(size, t, colour="#fff", arms=3):
    c, text = size / 2, ""
    for arm in range(arms):
        for i in range(9):
            turn = arm * 360 / arms + t * 360 / arms + i * 15
            x, y = polar(turn, c * (0.32 + 0.5 * i / 9), c, c)
            r = size * 0.075 * (i + 2) / 10
            text += circle(x, y, r * 1.6, radial((0, "#fff", 0.12 + 0.07 * i), (0.5, colour, 0.08 * i), (1, colour, 0)))
    return text


def flame(width, height, t, seed=1, colours=("#fff6c0", "#ffb52e", "#ff5a1e")):
    """A tongue that licks upwards."""
    text = ""
    for i, colour in enumerate(reversed(colours)):
        k = 1 - i * 0.27
        sway = math.sin((t + i * 0.21 + seed * 0.37) * math.tau) * width * 0.14
        high = height * (0.62 + 0.3 * math.sin((t * 2 + i * 0.3) * math.tau) ** 2) * k
        w, x, y = width * 0.34 * k, width / 2, height * 0.9
        text += path(f"M{x:.1f} {y:.1f}C{x - w * 1.5:.1f} {y:.1f} {x - w:.1f} {y - high * .5:.1f} {x + sway:.1f} {y - high:.1f}"
                     f"C{x + w:.1f} {y - high * .5:.1f} {x + w * 1.5:.1f} {y:.1f} {x:.1f} {y:.1f}Z", colour, opacity=0.85)
    return group(text, filter=blur(width / 40))


# Still lights.

SPOTS = {
    NEW + "Spot_002": (64, spot(64)),
    NEW + "Spot_004": (64, spot(64, power=0.9)),
    NEW + "Spot_009": (96, flare(96, 6, 0.12)),
    NEW + "Spot_010": (96, ring(96)),
    NEW + "Spot_012": (64, spot(64, "#ff8c1a", "#fff0b0")),
    NEW + "Spot_013": (64, spot(64, "#8a2bff", "#f0d8ff")),
    NEW + "Spot_014": (64, spot(64, "#1f8bff", "#d6f0ff")),
    NEW + "Spot_015": (64, spot(64, "#5fc21a", "#efffc8")),
    NEW + "Spot_016": (128, spot(128, power=0.6) + flare(128, 5, 0.16, halo=0.2)),
    NEW + "Spot_017": (128, flare(128, 4, 0.08)),
    NEW + "Spot_025": (96, flare(96, 4, 0.12)),
    NEW + "Spot_028": (64, flare(64, 8, 0.09)),
    NEW + "Glow_002": (192, rays(192, 16, 2)),
    NEW + "Glow_003": (160, rays(160, 12, 3)),
    NEW + "Glow_012": (160, rays(160, 20, 12, "#c79bff")),
    NEW + "Glow_013": (160, rays(160, 14, 13, "#ffe7b0")),
    NEW + "FangSheGuang_002": (160, rays(160, 18, 4)),
    NEW + "XuLie_002_22": (96, swirl(96, 0)),
    BOOST + "PlaneBoostParticle": (64, spot(64, "#ffd98a")),
    BOOST + "lineBoostLight": (192, rays(192, 14, 8, "#ffd0ec")),
    BOOST + "StormBomb": (192, rays(192, 22, 21, "#ffe0a0") + ring(192, 0.1, "#ffd27a", 0.7)),
    BOOST + "LightingStorm": (192, swirl(192, 0, "#b98cff", 5) + spot(192, "#9d6bff", power=0.7)),
    BOOST + "Bigbang_1": (128, ring(128, 0.12, "#ffb43c")),
    BOOST + "Bigbang_2": (128, ring(128, 0.2, "#ff7a3c", 0.7)),
    LINE + "Spot_009": (192, flare(192, 4, 0.05, "#ffe0f2")),
    LINE + "Spot_012": (64, spot(64, "#ff7ab8", "#fff2d8")),
}
for name, (size, drawing) in SPOTS.items():
    picture(name + ".png", size, size, drawing)

picture(NEW + "Spot_001.png", 24, 110, ellipse(12, 55, 12, 55, radial((0, "#fff"), (0.35, "#fff", 0.6), (1, "#fff", 0))))
picture(NEW + "Ray_028.png", 128, 32, beam(128, 32))
picture(NEW + "Ray_031.png", 128, 24, beam(128, 24))
picture(BOOST + "line_boost_beam.png", 128, 64, group(  # of a sweep; its left end meets the opposite beam
    rect(0, 0, 128, 64, linear((0, "#ff4fa0", 0), (0.3, "#ff5aa8", 0.55), (0.42, "#ffd0ea"), (0.5, "#fff"), (0.58, "#ffd0ea"),
                               (0.7, "#ff5aa8", 0.55), (1, "#ff4fa0", 0))),
    mask=mask(rect(0, 0, 128, 64, linear((0.88, "#fff"), (1, "#000"), x2=1, y2=0)))))

PUFF = "".join(circle(*polar(i * 51 + 10, 30, 64, 64), 32, radial((0, "#fff", 0.8), (0.6, "#fff", 0.4), (1, "#fff", 0))) for i in range(7))
picture(NEW + "smoke.png", 128, 128, PUFF)

picture(BOOST + "bomb_boost_shock_wave.png", 256, 256, ring(256, 0.09, "#ffb14a"), ring(256, 0.06, "#ff7a4a", 0.5, 0.9))
picture(BOOST + "Plane_shockwave.png", 128, 64, path(
    "M8 60C24 20 50 6 64 6C78 6 104 20 120 60C100 36 80 26 64 26C48 26 28 36 8 60Z",
    linear((0, "#fff"), (1, "#ffb8e0", 0.1)), filter=blur(2.5)))
picture(BOOST + "Other_009.png", 160, 160, *(
    path("M80 8L98 34L80 26L62 34Z", "#fff", transform=f"rotate({turn} 80 80)", stroke="#fff", stroke_width=5, stroke_linejoin="round")
    for turn in (0, 90, 180, 270)), circle(80, 80, 46, "none", stroke="#fff", stroke_width=7, opacity=0.9))


# The head of a sweep: it flies down, its light trails above.

for name, colour in (("top", "#ff62b0"), ("bottom", "#ff9a3c")):
    picture(f"{BOOST}line_boost_{name}.png", 128, 160,
            path("M64 154C30 150 18 112 34 70C42 46 54 24 64 4C74 24 86 46 94 70C110 112 98 150 64 154Z",
                 linear((0, colour, 0), (0.55, colour, 0.75), (1, colour, 0.95)), filter=blur(5)),
            ellipse(64, 122, 24, 28, radial((0, "#fff"), (0.55, "#fff6d8", 0.9), (1, "#ffd98a", 0))),
            move(64, 122, path(star(4, 40, 7), "#fff", opacity=0.9)))


# Jam that a line boost carries: a splash, and the drops of its trail.
JAM_SPLASH = "M14 62C6 40 26 20 46 30C54 8 92 8 98 30C122 22 136 44 122 62C136 82 118 104 98 94C90 118 54 116 46 94C24 102 6 82 14 62Z"
picture(JAM + "WenLi_005.png", 136, 124, glossy(JAM_SPLASH, RED, line=4, depth=12))
picture(JAM + "WenLi_001.png", 64, 64, glossy("M32 8C46 8 56 18 56 32C56 46 46 56 32 56C18 56 8 46 8 32C8 18 18 8 32 8Z", RED, line=3, depth=7))


# Small things in tiles of one texture; a particle shows one of them, or all in turn.

def sparks(size, ramp, seed):
    dice = random.Random(seed)
    return [move(size / 2, size / 2, path(star(4, size * 0.46, size * dice.uniform(0.07, 0.12)), ramp.light, opacity=0.95),
                 circle(0, 0, size * 0.11, "#fff"), turn=dice.uniform(0, 45)) for _ in range(4)]


def bits(size, shapes, ramps, line=1.5):
    return [group(path(placed(shape, size / 2, size / 2, i * 47, size / 40), linear(ramp.light, ramp.main, ramp.dark),
                       stroke=ramp.line, stroke_width=line, stroke_linejoin="round")) for i, (shape, ramp) in enumerate(zip(shapes, ramps))]


PETAL = "M0 15C-10 8 -12 -6 0 -15C12 -6 10 8 0 15Z"
SHARD = "M-12 8L-4 -13L11 -5L7 12Z"
CURL = "M-13 6C-9 -9 6 -14 14 -6C6 -5 0 2 -2 12Z"
DROP = "M0 -14C6 -5 11 0 11 6C11 12 6 15 0 15C-6 15 -11 12 -11 6C-11 0 -6 -5 0 -14Z"

for code, ramp in {**PIECES, 8: GOLD}.items():
    tiles(f"{NEW}suipian/TuAn_{code}.png", 2, 2, 48, 48, bits(48, (PETAL, SHARD, CURL, DROP), [ramp] * 4))

GARDEN = (LEAF, GOLD, PINK, LEAF, ORANGE, GOLD, LEAF, PINK, ORANGE)
tiles(NEW + "TuAn_019.png", 3, 3, 40, 40, bits(40, (PETAL, CURL, SHARD) * 3, GARDEN))
tiles(NEW + "Plane/TuAn_019_33.png", 3, 3, 40, 40, bits(40, (PETAL, CURL, DROP) * 3, GARDEN))
tiles(NEW + "Spot_007_22.png", 2, 2, 32, 32, sparks(32, GOLD, 7))
tiles(LINE + "Spot_021_22.png", 2, 2, 32, 32, sparks(32, PINK, 21))

# Films for particles: (columns, rows, size of a tile, frames).
FILMS = {
    NEW + "XuLie_025_44": (4, 4, 64, lambda t: burst(64, t, 25, "#ffa23a", 11)),
    NEW + "XuLie_043_42": (4, 2, 64, lambda t: ring(64, 0.2, "#ffcf7a", 1 - t * 0.8, 0.35 + t * 0.45) + burst(64, t, 43, "#ffcf7a", 7)),
    NEW + "XuLie_050_33": (3, 3, 64, lambda t: burst(64, t, 50, "#ff7a2a", 10)),
    JAM + "XuLie_063_44": (4, 4, 48, lambda t: swirl(48, t * 15 / 16, "#ff5a8c")),
}
for name, (columns, rows, size, draw) in FILMS.items():
    tiles(name + ".png", columns, rows, size, size, film(columns * rows, draw))


# Films as loose pictures and as sheets.

for i, frame in enumerate(film(9, lambda t: burst(96, t, 5, "#ff8a3a", 12)), 1):
    picture(f"{NEW}Plane/XuLie_050_33_{i:02}.png", 96, 96, frame)
for i, frame in enumerate(film(4, lambda t: rays(128, 10, 27, "#ffc27a", power=1 - t * 0.6)), 1):
    picture(f"{NEW}XuLie_027_14/XuLie_027_14_0{i}.png", 128, 128, frame)
for i, frame in enumerate(film(4, lambda t: swirl(128, t * 0.75, "#ffa04a", 4)), 1):
    picture(f"{NEW}XuLie_002_22/XuLie_002_22_0{i}.png", 128, 128, frame)


def lightning(t, size=96):
    """Sparks that run round a piece that is about to burst."""
    dice, text = random.Random(int(t * 12.5)), ""
    for _ in range(3):
        turn, points = dice.uniform(0, 360), []
        for i in range(7):
            x, y = polar(turn + i * 13, 38 + dice.uniform(-7, 7), size / 2, size / 2)
            points.append(f"{x:.1f} {y:.1f}")
        bolt = "M" + "L".join(points)
        text += path(bolt, stroke="#ffd23a", stroke_width=7, opacity=0.45, stroke_linejoin="round", filter=blur(2))
        text += path(bolt, stroke="#fffbe0", stroke_width=2.4, stroke_linejoin="round", stroke_linecap="round")
    return text


sheet(BOOST + "LineBoostCircleBubble.plist", frames(
    "T_beer_06_B_{:02}.png", 9, 96, 96,
    lambda t: ring(96, 0.14, "#ff9ad6", 1 - t, 0.2 + t * 0.6) + burst(96, t, 6, "#ffd27a", 10)))
sheet(BOOST + "PlaneBoostFire.plist", frames(
    "garrison_fire_bot_2_sheet_15_{:02}.png", 16, 56, 80,
    lambda t: group(flame(56, 80, t), opacity=round(min(1, (1 - t) * 2.5), 2))))
sheet(BOOST + "ScreenStormLight.plist", frames(
    "T_fire_034_2-{}.png", 16, 96, 96,
    lambda t: flare(96, 8, 0.1, "#ffe0a0", t * 45, 0.8) + ring(96, 0.12, "#ffc04a", 1 - t, 0.2 + t * 0.6), first=0))
sheet("Effect/lightning_hands2.plist", frames("lightning_{:02}.png", 25, 96, 96, lightning, first=26, circles=True))
