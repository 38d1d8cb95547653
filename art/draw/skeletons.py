"""Idle boosts, and the light that runs along a line. Pictures that exist already are used by name."""

from boosts import SIZE, firefly, scaled
from glows import flare
from out import skeleton
from style import NAMES

FOLDER = "Item/BoostItem/boostItem_Spine/"
LIGHTS = "Item/BoostItem/new_effect/"
GLINT = {"glint.png": (64, 64, flare(64, 4, 0.09))}


def seat(scale, x, y):
    """Where the still picture's middle lies for a skeleton that the game shows at that scale and offset."""
    unit = 74 / SIZE * scale
    return {"x": round(-x / unit, 1), "y": round((37 - y) / unit, 1)}


BREATHE = {"scale": [[0, 1, 1, "smooth"], [0.5, 1.07, 0.95, "smooth"], [1, 0.97, 1.04, "smooth"], [1.6, 1, 1]]}
STRETCH = {"scale": [[0, 1, 1, "smooth"], [0.5, 0.95, 1.07, "smooth"], [1, 1.04, 0.97, "smooth"], [1.6, 1, 1]]}
ROCK = {"rotate": [[0, 0, "smooth"], [0.4, -7, "smooth"], [1.2, 7, "smooth"], [1.6, 0]]}
TREMBLE = {"rotate": [[0, -7, "smooth"], [0.1, 7, "smooth"], [0.2, -7]], "scale": [[0, 1.06, 1.06, "smooth"], [0.1, 1.14, 1.14, "smooth"], [0.2, 1.06, 1.06]]}
TWINKLE = {"rotate": [[0.4, 0], [1.2, 120]], "scale": [[0.4, 0, 0, "out"], [0.8, 1, 1, "in"], [1.2, 0, 0]]}
UNSEEN = {"scale": [[0, 0, 0]]}


def moves(duration, **bones):
    return {"duration": duration, "bones": bones}


def still(name, place, glint, idle, storm):
    """The still picture as one bone, with a glint that comes and goes."""
    skeleton(
        FOLDER + name, GLINT,
        bones=[{"name": "seat", **place}, {"name": "body", "parent": "seat"},
               {"name": "glint", "parent": "body", "x": glint[0], "y": glint[1]}],
        slots=[{"name": "body", "bone": "body", "picture": f"{FOLDER}{name}-animation_0.png"},
               {"name": "glint", "bone": "glint", "picture": "glint.png", "blend": "additive"}],
        animations={"animation": moves(1.6, body=idle, glint=TWINKLE),
                    **({storm: moves(0.2, body=TREMBLE, glint=UNSEEN)} if storm else {})})


still("hengxiao", seat(1.05, -0.9, 3.1), (-58, 30), BREATHE, "animation_heng_1")
still("shuxiao", seat(1.2, -0.9, 4.3), (-26, 52), STRETCH, "animation_shu_1")
still("zhadan", seat(1.15 * 0.98, 2.5, 1.5), (30, 34), ROCK, "animation_zhadan_1")
still("caihongxiao", seat(1.12, 2.6, -5.6), (0, 0),
      {"rotate": [[0, 0, "smooth"], [1.6, 360]], "scale": [[0, 1, 1, "smooth"], [0.8, 1.1, 1.1, "smooth"], [1.6, 1, 1]]}, None)


# Fireflies stand on bones of their own, so that their wings can beat.

WINGS, *BODY = firefly(0, 74, 74, 0.92)
FIREFLY = {"firefly_wings.png": (SIZE, SIZE, scaled(WINGS)), "firefly_body.png": (SIZE, SIZE, scaled(*BODY))}
BEAT = {"scale": [[i * 0.1, 1 if i % 2 else 0.82, 1, "smooth"] for i in range(31)]}
HOVER = {"move": [[0, 0, 0, "smooth"], [0.75, 4, 9, "smooth"], [1.5, 0, 0, "smooth"], [2.25, -4, 9, "smooth"], [3, 0, 0]]}


def bugs(name, place, flies, **animations):
    """`flies`: x, y, rotation and scale of each."""
    bones, slots = [{"name": "seat", **place}], []
    for i, (x, y, turn, scale) in enumerate(flies):
        bones += [{"name": f"fly{i}", "parent": "seat", "x": x, "y": y, "rotation": turn, "scaleX": scale, "scaleY": scale},
                  {"name": f"wings{i}", "parent": f"fly{i}"}]
        slots += [{"name": f"wings{i}", "bone": f"wings{i}", "picture": "firefly_wings.png"},
                  {"name": f"body{i}", "bone": f"fly{i}", "picture": "firefly_body.png"}]
    skeleton(FOLDER + name, FIREFLY, bones=bones, slots=slots, animations=animations)


bugs("cuangtianhou", seat(1.13, -2.2, -2.2), [(-3.9, 2.6, -60, 1)],
     animation=moves(3, fly0=HOVER, wings0=BEAT), animation_baozhu_1=moves(0.2, fly0=TREMBLE, wings0={"scale": BEAT["scale"][:3]}))
# The second one comes out from behind the first.
bugs("fenlie", seat(1.11, -1, -15.5), [(-28.5, -23.4, -50, 0.717), (23.4, 25.9, -50, 0.717)],
     animation=moves(3, fly0=HOVER, fly1=HOVER, wings0=BEAT, wings1=BEAT),
     zhanshi=moves(0.9, wings0={"scale": BEAT["scale"][:10]}, wings1={"scale": BEAT["scale"][:10]},
                   fly0={"move": [[0, 26, 24, "smooth"], [0.25, 26, 24, "out"], [0.6, -6, -5, "smooth"], [0.9, 0, 0]],
                         "scale": [[0, 1.35, 1.35], [0.25, 1.5, 1.5, "out"], [0.6, 0.94, 0.94], [0.9, 1, 1]]},
                   fly1={"move": [[0, -26, -25, "smooth"], [0.25, -26, -25, "out"], [0.6, 6, 5, "smooth"], [0.9, 0, 0]],
                         "scale": [[0, 0, 0], [0.24, 0, 0, "step"], [0.25, 1.5, 1.5, "out"], [0.6, 0.94, 0.94], [0.9, 1, 1]]}))


# Light along a line. It runs to the left from the middle of the cell; the game turns it.

def run(cells, cell):
    """The head flies over the cells at the pace at which they flash, its beam follows and thins."""
    far, time = -cells * cell, 0.05 * cells + 0.05
    return {
        "duration": time + 0.3,
        "bones": {"head": {"move": [[0, 0, 0], [time, far, 0]], "scale": [[0, 0.6, 0.6], [time, 0.8, 0.8, "in"], [time + 0.2, 0, 0]]},
                  "beam": {"move": [[0, 0, 0], [time, far / 2, 0], [time + 0.3, far * 0.8, 0]],
                           "scale": [[0, 0, 1], [time, -far / 128, 2.4, "out"], [time + 0.3, -far / 320, 0.2]]}},
        "slots": {"beam": {"color": [[0, "ffffffff"], [time, "ffffffff"], [time + 0.3, "ffffff00"]]}},
    }


def lines(name, cell, animations, head, skins=False):
    skeleton(
        "Effect/" + name, GLINT,
        bones=[{"name": "beam"}, {"name": "head"}],
        slots=[{"name": "beam", "bone": "beam", "picture": LIGHTS + "Ray_031.png", "blend": "additive"},
               {"name": "head", "bone": "head", "picture": head}],
        skins={colour: {"head": f"{LIGHTS}qizi_20_32/qizi_20_32_{code}.png"} for code, colour in NAMES.items()} if skins else {},
        animations={animation: run(cells, cell) for animation, cells in animations.items()})


STEPS = {f"animation{n}": n for n in range(1, 9)}
lines("effect_star", 74 / 0.65, STEPS, "Effect/streakContent2.png")
lines("effect", 74 / 0.65, STEPS, "Effect/streakContent2.png")
lines("effect_nopoint", 74 / 0.7, STEPS, LIGHTS + "qizi_20_32/qizi_20_32_0.png", skins=True)
lines("effect_juice", 74 / 0.7, {"juice": 8}, LIGHTS + "qizi_20_32/qizi_20_32_0.png", skins=True)


def flash(x, y):
    return {"duration": 0.8,
            "bones": {"light": {"scale": [[0, 0, 0, "out"], [0.15, 1 + 5 * x, 1 + 5 * y, "in"], [0.45, 0.2 + 7 * x, 0.2 + 7 * y]]},
                      "ring": {"scale": [[0, 0, 0, "out"], [0.6, 2.4, 2.4]]}, "star": {"rotate": [[0, 0], [0.8, 180]],
                      "scale": [[0, 0, 0, "out"], [0.2, 1.8, 1.8, "in"], [0.8, 0, 0]]}},
            "slots": {"light": {"color": [[0, "ffd0eeff"], [0.2, "ffd0eeff"], [0.45, "ffd0ee00"]]},
                      "ring": {"color": [[0, "ffd27aff"], [0.6, "ffd27a00"]]}}}


# A boost lands on a piece at the end of a level.
skeleton("Effect/mix", GLINT, bones=[{"name": name} for name in ("light", "ring", "star")],
         slots=[{"name": name, "bone": name, "picture": f"{LIGHTS}Spot_0{number}.png", "blend": "additive"}
                for name, number in (("light", "02"), ("ring", "10"), ("star", "17"))],
         animations={"hengxiang2": flash(1, 0), "shuxiang2": flash(0, 1)})
