"""Skeletons of one to four parts that move by stock motions. One call makes a file with all its animations:

    puppet("Item/Box/box", {"box_2": crate(), "box_1": crate(damage=5), "chip": splinter},
           {"still_2": act("idle", 2), "hit_2": act("crack", 0.5, "box_2", "box_1"), "hit_1": act("burst", 0.6, "box_1")}, bits="chip")
"""

import math
from typing import NamedTuple

from out import skeleton
from svg import polar

# Keys are [part of the duration, values, ease]. Each motion starts at rest, and what is looped ends there.
MOTIONS = {
    "still": {},
    "idle": {"scale": [[0, 1, 1, "smooth"], [0.3, 1.035, 0.965, "smooth"], [0.65, 0.98, 1.025, "smooth"], [1, 1, 1]]},
    "float": {"move": [[0, 0, 0, "smooth"], [0.5, 0, 9, "smooth"], [1, 0, 0]]},
    "sway": {"rotate": [[0, 0, "smooth"], [0.25, 5, "smooth"], [0.75, -5, "smooth"], [1, 0]]},
    "spin": {"rotate": [[0, 0], [1, 360]]},
    "leap": {"move": [[0, 0, -30, "out"], [0.35, 0, 40, "smooth"], [1, 0, 0]], "rotate": [[0, 0], [0.35, 0, "smooth"], [1, 360]]},
    "swing": {"rotate": [[0, 0, "out"], [0.15, 16, "smooth"], [0.4, -11, "smooth"], [0.62, 7, "smooth"], [0.82, -3, "smooth"], [1, 0]]},
    "shake": {"rotate": [[0, 0, "out"], [0.12, -9, "smooth"], [0.3, 8, "smooth"], [0.48, -6, "smooth"], [0.66, 4, "smooth"], [0.84, -2, "smooth"], [1, 0]]},
    "tremble": {"rotate": [[0, 0, "smooth"], [0.25, -4, "smooth"], [0.75, 4, "smooth"], [1, 0]]},
    "pop": {"scale": [[0, 1, 1, "out"], [0.25, 1.2, 1.2, "smooth"], [0.55, 0.92, 0.92, "smooth"], [0.8, 1.04, 1.04, "smooth"], [1, 1, 1]]},
    "hop": {"move": [[0, 0, 0], [0.2, 0, 0, "out"], [0.45, 0, 34, "in"], [0.7, 0, 0], [1, 0, 0]],
            "scale": [[0, 1, 1, "out"], [0.2, 1.14, 0.84, "out"], [0.32, 0.92, 1.1, "smooth"], [0.62, 0.95, 1.06, "out"], [0.78, 1.14, 0.84, "smooth"], [1, 1, 1]]},
    "crack": {"scale": [[0, 1, 1, "out"], [0.12, 0.86, 0.86, "out"], [0.35, 1.12, 1.12, "smooth"], [0.65, 0.97, 0.97, "smooth"], [1, 1, 1]],
              "rotate": [[0, 0], [0.12, 0, "out"], [0.25, -6, "smooth"], [0.45, 5, "smooth"], [0.65, -2, "smooth"], [0.85, 0]]},
    "burst": {"scale": [[0, 1, 1, "out"], [0.12, 0.84, 0.84, "out"], [0.32, 1.4, 1.4]], "alpha": [[0, 1], [0.18, 1], [0.32, 0]]},
    "appear": {"scale": [[0, 0, 0, "out"], [0.5, 1.18, 1.18, "smooth"], [0.75, 0.94, 0.94, "smooth"], [1, 1, 1]], "alpha": [[0, 0], [0.2, 1]]},
    "vanish": {"scale": [[0, 1, 1, "out"], [0.3, 1.14, 1.14, "in"], [1, 0, 0]], "alpha": [[0, 1], [0.8, 1], [1, 0]]},
    "fade": {"alpha": [[0, 1], [1, 0]]},
    "rise": {"move": [[0, 0, -70, "out"], [0.7, 0, 8, "smooth"], [1, 0, 0]], "alpha": [[0, 0], [0.15, 1]]},  # out of a hat, a pond
    "sink": {"move": [[0, 0, 0, "out"], [0.25, 0, 8, "in"], [1, 0, -70]], "alpha": [[0, 1], [0.85, 1], [1, 0]]},
    "lid": {"rotate": [[0, 0, "out"], [0.25, -16, "smooth"], [0.5, 4, "in"], [0.65, 0]], "move": [[0, 0, 0, "out"], [0.25, 0, 12, "in"], [0.6, 0, 0]]},  # lifted for a peep
    "twinkle": {"scale": [[0, 0, 0, "out"], [0.5, 1, 1, "in"], [1, 0, 0]], "rotate": [[0, 0], [1, 120]]},
    "whack": {"rotate": [[0, 20, "smooth"], [0.35, 55, "in"], [0.5, -12, "out"], [0.65, 4, "smooth"], [0.8, 0]],  # lifted, and down at half its time
              "alpha": [[0, 0], [0.12, 1], [0.75, 1], [1, 0]]},
    "scoop": {"rotate": [[0, -45, "smooth"], [0.3, -55, "in"], [0.5, -8, "out"], [0.75, 24, "smooth"], [0.85, 20]],  # from below, and up again
              "move": [[0, 14, -40, "smooth"], [0.3, 20, -50, "in"], [0.5, 0, -6, "out"], [0.75, -6, 34, "smooth"], [0.85, -6, 30]],
              "alpha": [[0, 0], [0.12, 1], [0.75, 1], [1, 0]]},
    "hidden": {"alpha": [[0, 0]]},
}
STANDING = {"idle", "sway", "swing", "shake", "tremble", "hop"}  # from the foot, all others from the middle
BREAKS = {"crack": 0.12, "burst": 0.14}  # bits fly from then on
BITS = 7


class Part(NamedTuple):
    """A picture on a bone of its own. It turns and grows about `pivot`, counted from the picture's middle, y up."""
    picture: str
    x: float = 0
    y: float = 0
    pivot: tuple = (0, 0)
    scale: float = 1
    turn: float = 0
    light: bool = False  # added to what lies below


class Act(NamedTuple):
    motion: str
    seconds: float
    shows: tuple
    bits: str | None
    parts: dict


def act(motion, seconds, *shows, bits=None, **parts):
    """The whole puppet's motion. `shows`: the first part's picture, and what it becomes in the middle of the blow; many are a film.
    Other parts by name: a motion, or (motion, from, to) in seconds. `bits`: what flies off, if not the usual."""
    return Act(motion, seconds, shows, bits, parts)


def _keys(line, start, length):
    return [[round(start + key[0] * length, 3), *key[1:]] for key in line]


def _colour(line):
    return [[time, f"ffffff{round(alpha * 255):02x}"] for time, alpha in line]


def _bits(start, seconds):
    """They fly apart, turn and fall."""
    bones = {}
    for i in range(BITS):
        x, y = polar(i * 360 / BITS + 14, 78 + i % 3 * 20, 0, 0)
        left = seconds - start
        bones[f"bit{i}"] = {"move": _keys([[0, 0, 0, "out"], [0.45, round(x), round(24 - y), "in"], [1, round(x * 1.35), round(-y - 110)]], start, left),
                            "rotate": _keys([[0, i * 50], [1, i * 50 + (260 if i % 2 else -260)]], start, left),
                            "scale": _keys([[0, 0.7, 0.7], [0.5, 1, 1, "in"], [1, 0.25, 0.25]], start, left)}
    return bones


def _animation(row, first, parts, bits):
    motion = dict(MOTIONS[row.motion])
    bones, slots = {}, {name: {} for name in parts}
    if alpha := motion.pop("alpha", None):
        for slot in slots.values():
            slot["color"] = _colour(_keys(alpha, 0, row.seconds))
    if motion:
        bones["foot" if row.motion in STANDING else "whole"] = {kind: _keys(line, 0, row.seconds) for kind, line in motion.items()}
    if row.shows:
        change = round(row.seconds * min(BREAKS.get(row.motion, 0.3), 1 / len(row.shows)), 3)
        slots[first]["picture"] = [[change * i, picture] for i, picture in enumerate(row.shows)]
    for name, own in row.parts.items():
        kind, start, end = (own, 0, row.seconds) if isinstance(own, str) else own
        lines = {line: _keys(keys, start, end - start) for line, keys in MOTIONS[kind].items()}
        if alpha := lines.pop("alpha", None):
            slots[name]["color"] = _colour(alpha)
        bones[name] = lines
    flying = row.bits or bits
    if flying and row.motion in BREAKS:
        start = round(row.seconds * BREAKS[row.motion], 3)
        bones.update(_bits(start, row.seconds))
        for i in range(BITS):
            slots[f"bit{i}"] = {"picture": [[0, flying]],
                                "color": [[0, "ffffff00", "step"], [start, "ffffffff"], [round(row.seconds * 0.8, 3), "ffffffff"], [row.seconds, "ffffff00"]]}
    return {"duration": row.seconds, "bones": bones, "slots": {name: slot for name, slot in slots.items() if slot}}


def puppet(path, pictures, animations, parts=None, bits=None, at=(0, 0), scale=0.5, foot=0, **more):
    """`pictures`: name -> drawing of 148 x 148, or (width, height, drawing). `parts`: name -> Part, back to front;
    without it one part, "body", shows the first picture. `at` and `scale` are where and how large the game puts the
    skeleton, counted from the cell's middle: the pictures then cover the cell as 148 pixels should.
    `foot`: how far below its middle the puppet stands, or hangs if negative. `more` goes into the file: `skins`, `armature`."""
    pictures = {name: drawing if isinstance(drawing, tuple) else (148, 148, drawing) for name, drawing in pictures.items()}
    parts = parts or {"body": Part(next(iter(pictures)))}
    size = 0.5 / scale
    bones = [{"name": "seat", "x": round(-at[0] / scale, 1), "y": round(-at[1] / scale, 1), "scaleX": size, "scaleY": size},
             {"name": "foot", "parent": "seat", "y": -foot}, {"name": "whole", "parent": "foot", "y": foot}]
    slots = []
    for name, part in parts.items():
        angle = math.radians(part.turn)
        px, py = (value * part.scale for value in part.pivot)
        bones.append({"name": name, "parent": "whole", "x": round(part.x + px * math.cos(angle) + py * math.sin(angle), 1),
                      "y": round(part.y + py * math.cos(angle) - px * math.sin(angle), 1),
                      "rotation": part.turn, "scaleX": part.scale, "scaleY": part.scale})
        slots.append({"name": name, "bone": name, "picture": part.picture, "x": -part.pivot[0], "y": -part.pivot[1],
                      **({"blend": "additive"} if part.light else {})})
    if bits or any(row.bits for row in animations.values()):
        picture = bits or next(row.bits for row in animations.values() if row.bits)
        bones += [{"name": f"bit{i}", "parent": "seat"} for i in range(BITS)]
        slots += [{"name": f"bit{i}", "bone": f"bit{i}", "picture": picture, "color": "ffffff00"} for i in range(BITS)]
    first = next(iter(parts))
    for name, row in animations.items():
        unknown = {*row.shows, *([row.bits] if row.bits else [])} - pictures.keys()
        assert not {shown for shown in unknown if "/" not in shown}, f"{path}: {name} shows {unknown}"
        assert row.parts.keys() <= parts.keys(), f"{path}: {name} moves {row.parts.keys() - parts.keys()}"
    skeleton(path, pictures, bones=bones, slots=slots, **more,
             animations={name: _animation(row, first, parts, bits) for name, row in animations.items()})
