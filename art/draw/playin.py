"""How a level begins: the boosters' stage, the cake full of rewards, two fireflies, and the landing on a cell."""

import math

from boosts import firefly, scaled
from glows import beam, flare, rays, ring, spot
from out import skeleton
from shapes import icing
from style import BISCUIT, BLUE, CREAM, GOLD, GREEN, ORANGE, PINK, PURPLE, glossy
from svg import box, ellipse, linear, move, path, rect

CLEAR, FULL = "ffffff00", "ffffffff"


def lights(*slots):
    return [{"name": name, "bone": name, "picture": f"{name}.png", "blend": "additive", "color": CLEAR} for name in slots]


# The stage is shown at a quarter: a ribbon of evening sky across the screen, somewhat above the skeleton's place.
BAND = rect(0, 6, 512, 116, linear((0, "#6d74dc", 0.92), (0.5, "#3f44a6", 0.88), (1, "#2c2f82", 0.92))) + "".join(rect(0, y, 512, 4, "#ffe08a") for y in (4, 120))
GLOW = {"color": [[0, CLEAR], [0.25, "ffffff70"], [1.4, "ffffff70"], [1.8, CLEAR]]}
skeleton("Powers/texiao", {"band.png": (512, 128, BAND), "rays.png": (384, 384, rays(384, 18, 5, "#ffe3a0"))},
         bones=[{"name": "band", "y": 340}, {"name": "rays", "y": 340}],
         slots=[{"name": "band", "bone": "band", "picture": "band.png", "color": CLEAR}, *lights("rays")],
         animations={"play6": {"duration": 1.8, "bones": {
             "band": {"scale": [[0, 1, 5, "out"], [0.35, 6.6, 5.6, "smooth"], [0.5, 6.2, 5.2], [1.4, 6.2, 5.2, "in"], [1.8, 7, 0.2]]},
             "rays": {"rotate": [[0, 0], [1.8, 50]], "scale": [[0, 1, 1, "out"], [0.4, 5, 5], [1.4, 5, 5, "in"], [1.8, 3, 3]]}},
             "slots": {"band": {"color": [[0, CLEAR], [0.15, FULL], [1.4, FULL], [1.8, CLEAR]]}, "rays": GLOW}}})


def cake():
    plate = ellipse(220, 344, 206, 34, CREAM.line) + ellipse(220, 338, 200, 30, linear("#ffffff", "#d9e6f2"))
    dots = "".join(ellipse(x, y, 9, 9, colour) for x, y, colour in (
        (84, 300, "#fff"), (140, 316, GOLD.main), (196, 306, "#fff"), (252, 318, GOLD.main), (308, 304, "#fff"), (356, 314, GOLD.main)))
    return (plate + glossy(box(50, 206, 340, 132, 34), BISCUIT, line=8, depth=14, inside=dots) + icing(44, 196, 352, 66, PINK, 3, 7) +
            glossy(box(114, 96, 212, 112, 30), BISCUIT, line=8, depth=12) + icing(108, 84, 224, 58, CREAM._replace(line=PINK.line), 5, 5))


def candle(ramp):
    return (glossy(box(14, 46, 24, 76, 9), ramp, line=5, depth=5) +
            path("M26 4C40 22 40 40 26 42C12 40 12 22 26 4Z", linear("#fff7b0", GOLD.main, ORANGE.main), stroke=ORANGE.dark, stroke_width=3))


CANDLES = [BLUE, PURPLE, GREEN, PINK, ORANGE]
PLACES = {1: (0,), 2: (-36, 36), 3: (-62, 0, 62), 4: (-75, -25, 25, 75), 5: (-80, -40, 0, 40, 80)}


def cake_play(count):
    """One candle for each reward. It squats as they jump out."""
    away = {"scale": [[0, 0, 0, "out"], [0.25, 2.2, 2.2, "smooth"], [0.38, 2, 2, "smooth"], [0.5, 2.2, 1.7, "out"], [0.64, 1.85, 2.25, "smooth"], [0.82, 2, 2],
                      [1.7, 2, 2, "smooth"], [1.82, 2.15, 2.15, "in"], [2.05, 0, 0]]}
    places = PLACES[count]
    return {"duration": 2.1,
            "bones": {"cake": away, **{f"candle{i}": {"move": [[0, x, 0]]} for i, x in enumerate(places)}},
            "slots": {f"candle{i}": {"color": [[0, FULL if i < count else CLEAR]]} for i in range(5)}}


skeleton("UI/Inspire/Combo/cake", {"cake.png": (440, 400, cake()), **{f"candle{i}.png": (52, 128, candle(ramp)) for i, ramp in enumerate(CANDLES)}},
         bones=[{"name": "cake", "y": -330}, *({"name": f"candle{i}", "parent": "cake", "y": 318} for i in range(5))],
         slots=[*({"name": f"candle{i}", "bone": f"candle{i}", "picture": f"candle{i}.png", "y": 30} for i in range(5)),
                {"name": "cake", "bone": "cake", "picture": "cake.png", "y": 150}],
         animations={f"play{count}": cake_play(count) for count in PLACES})

skeleton("UI/Inspire/Combo/cake_texiao", {"rays.png": (256, 256, rays(256, 16, 9, "#ffd0ea")), "ring.png": (192, 192, ring(192, 0.1, "#ffe9a8"))},
         bones=[{"name": "rays"}, {"name": "ring"}], slots=lights("rays", "ring"),
         animations={"texiao": {"duration": 0.9, "bones": {
             "rays": {"rotate": [[0, 0], [0.9, 50]], "scale": [[0, 1, 1, "out"], [0.3, 6, 6], [0.9, 7, 7]]},
             "ring": {"scale": [[0, 0.5, 0.5, "out"], [0.5, 8, 8]]}},
             "slots": {"rays": {"color": [[0, CLEAR], [0.12, FULL], [0.45, FULL], [0.9, CLEAR]]},
                       "ring": {"color": [[0, FULL], [0.5, CLEAR]]}}}})


# Two fireflies cross the whole screen in a loop. The game puts the skeleton below its lower edge, at six tenths.
PLANES = 2.4
WAY = [(-140, -60), (-120, 20), (330, 420), (470, 900), (160, 1250), (-190, 1050), (-60, 700), (330, 820), (560, 1500), (720, 2300), (900, 3050), (1000, 3600)]


def along(way, t):
    """A point of the smooth line through `way`, t from 0 to 1."""
    at = min(t, 0.9999) * (len(way) - 3)
    i, u = int(at) + 1, at % 1
    a, b, c, d = (way[i + k] for k in (-1, 0, 1, 2))
    return [0.5 * (2 * b[k] + (c[k] - a[k]) * u + (2 * a[k] - 5 * b[k] + 4 * c[k] - d[k]) * u * u + (3 * b[k] - a[k] - 3 * c[k] + d[k]) * u ** 3) for k in (0, 1)]


def flight(lag, shift, turns=True, steps=48):
    move_keys, turn_keys, last = [], [], None
    for step in range(steps + 1):
        time = step * PLANES / steps
        t = max(0.0, (time - lag) / (PLANES - 0.35))
        at = min(t, 0.995)
        (x, y), (nx, ny) = along(WAY, at), along(WAY, at + 0.004)
        heading = math.degrees(math.atan2(ny - y, nx - x)) - 90
        if last is not None:
            heading = last + (heading - last + 180) % 360 - 180
        last = heading
        side = math.radians(heading)
        move_keys.append([round(time, 3), round(x + shift * math.cos(side)), round(y + shift * math.sin(side))])
        turn_keys.append([round(time, 3), round(heading, 1)])
    return {"move": move_keys, **({"rotate": turn_keys} if turns else {})}


def fireflies():
    wings, *body = firefly(0, 74, 74, 0.92)
    beat = {"scale": [[round(i * 0.05, 2), 1 if i % 2 else 0.74, 1] for i in range(int(PLANES / 0.05) + 1)]}
    bones, slots, motions = [], [], {}
    for fly, (lag, shift) in enumerate(((0, 70), (0.16, -70))):
        for i in range(6, 0, -1):  # light that stays behind
            name, size = f"trail{fly}{i}", 1.5 - i * 0.18
            bones.append({"name": name, "scaleX": size, "scaleY": size})
            slots.append({"name": name, "bone": name, "picture": "spot.png", "blend": "additive", "color": f"ffffff{230 - i * 30:02x}"})
            motions[name] = flight(lag + i * 0.03, shift, turns=False)
        bones += [{"name": f"fly{fly}", "scaleX": 1.15, "scaleY": 1.15}, {"name": f"wings{fly}", "parent": f"fly{fly}"}]
        slots += [{"name": f"wings{fly}", "bone": f"wings{fly}", "picture": "plane_wings.png"}, {"name": f"body{fly}", "bone": f"fly{fly}", "picture": "plane_body.png"}]
        motions[f"fly{fly}"], motions[f"wings{fly}"] = flight(lag, shift), beat
    skeleton("Powers/guojiandonghua", {"plane_wings.png": (192, 192, scaled(wings)), "plane_body.png": (192, 192, scaled(*body)),
                                       "spot.png": (96, 96, spot(96, "#ffd45a"))},
             bones=bones, slots=slots, animations={"animation": {"duration": PLANES, "bones": motions}})


fireflies()

# Something falls onto a cell: its middle lies 41 above the skeleton's place.
FALL = {"ray.png": (48, 256, move(2, 232, beam(220, 44, "#ffd45a"), turn=-90) + move(0, 208, spot(48, "#ffd45a"))),
        "flash.png": (160, 160, flare(160, 8, 0.09, "#ffe08a")), "ring.png": (160, 160, ring(160, 0.11, "#ffd25a"))}
skeleton("Effect/throw", FALL, bones=[{"name": name, "y": 41} for name in ("ray", "ring", "flash")], slots=lights("ray", "ring", "flash"),
         animations={"fall": {"duration": 0.9, "bones": {
             "ray": {"move": [[0, 0, 330, "in"], [0.26, 0, 70]], "scale": [[0, 0.7, 0.5], [0.26, 1, 1, "out"], [0.4, 1.6, 0.2]]},
             "ring": {"scale": [[0, 0.1, 0.1], [0.26, 0.2, 0.2, "out"], [0.7, 1.35, 1.35]]},
             "flash": {"rotate": [[0.26, 0], [0.9, 90]], "scale": [[0, 0, 0], [0.26, 0.2, 0.2, "out"], [0.5, 1.25, 1.25, "smooth"], [0.9, 0, 0]]}},
             "slots": {"ray": {"color": [[0, CLEAR], [0.12, FULL], [0.3, FULL], [0.4, CLEAR]]},
                       "ring": {"color": [[0, CLEAR], [0.25, CLEAR, "step"], [0.26, FULL], [0.7, CLEAR]]},
                       "flash": {"color": [[0, CLEAR], [0.25, CLEAR, "step"], [0.26, FULL], [0.75, FULL], [0.9, CLEAR]]}}}})
