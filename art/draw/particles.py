"""Particle files. One row is one effect; what a row leaves out comes from DEFAULTS."""

from out import needs, picture, plist
from style import PIECES, gloss, glossy
from svg import circle, path, placed, radial, star

NEW = "Item/BoostItem/new_effect/"
ADD, NORMAL = (770, 1), (770, 771)
WHITE, GONE = (1, 1, 1, 1), (1, 1, 1, 0)

DEFAULTS = dict(
    count=30, duration=-1, life=(0.5, 0.1), size=(30, 8), end=(0, 0), speed=(60, 20), angle=(0, 180), gravity=(0, 0),
    spread=(0, 0), spin=(0, 0), turned=(0, 0), start=WHITE, finish=GONE, vary=0, blend=ADD, texture="", pull=(0, 0), round=(0, 0))


def burst(count, duration, life):
    """So many particles in that time: the game spreads a file's count over one life."""
    return dict(count=round(count * life / duration), duration=duration, life=(life, life * 0.2))


def particles(name, **row):
    row = {**DEFAULTS, **row}
    values = {"maxParticles": row["count"], "duration": float(row["duration"]), "emitterType": 0,
              "blendFuncSource": row["blend"][0], "blendFuncDestination": row["blend"][1], "textureFileName": row["texture"],
              "gravityx": float(row["gravity"][0]), "gravityy": float(row["gravity"][1]),
              "sourcePositionx": 0.0, "sourcePositiony": 0.0,
              "sourcePositionVariancex": float(row["spread"][0]), "sourcePositionVariancey": float(row["spread"][1])}
    for key, variance, field in (
            ("particleLifespan", "particleLifespanVariance", "life"), ("startParticleSize", "startParticleSizeVariance", "size"),
            ("finishParticleSize", "finishParticleSizeVariance", "end"), ("speed", "speedVariance", "speed"),
            ("angle", "angleVariance", "angle"), ("rotationStart", "rotationStartVariance", "spin"),
            ("rotationEnd", "rotationEndVariance", "turned"), ("radialAcceleration", "radialAccelVariance", "pull"),
            ("tangentialAcceleration", "tangentialAccelVariance", "round")):
        values[key], values[variance] = map(float, row[field])
    for key, field in (("startColor", "start"), ("finishColor", "finish")):
        for part, value in zip(("Red", "Green", "Blue", "Alpha"), row[field]):
            values[key + part] = float(value)
            values[f"{key}Variance{part}"] = 0.0 if part == "Alpha" else float(row["vary"])
    plist(name + ".plist", values)
    if row["texture"]:
        needs(name + ".plist", name.rsplit("/", 1)[0] + "/" + row["texture"])  # always beside the file


FALL = dict(gravity=(0, -900), spin=(0, 180), turned=(0, 360), finish=WHITE, blend=NORMAL)
LOCAL = dict(spin=(0, 180), turned=(0, 180))  # for emitters that the game scales down, so in larger units

EFFECTS = {
    # A piece is cleared: bits of its colour and a few stars.
    "Effect/NormalDisposeRed": dict(**burst(26, 0.12, 0.5), **{**FALL, "gravity": (0, -500)}, size=(34, 14), end=(8, 4),
                                    speed=(230, 90), spread=(14, 14), texture="NormalDispose_1.png"),
    "Effect/NormalDisposeStar": dict(**burst(10, 0.12, 0.55), size=(26, 10), end=(2, 0), speed=(150, 60), spread=(16, 16),
                                     spin=(0, 90), turned=(0, 90), texture="star.png", blend=NORMAL),
    # A flying star's trail, and what it bursts into.
    "Effect/StarParticle": dict(count=22, life=(0.5, 0.15), size=(20, 8), speed=(30, 20), spread=(5, 5), texture="star.png", blend=NORMAL),
    "Effect/stormStarParticle": dict(**burst(16, 0.06, 0.5), size=(30, 10), speed=(210, 80), texture="star.png", blend=NORMAL),
    "Effect/starProgress": dict(count=14, duration=0.05, life=(0.6, 0.15), size=(26, 8), speed=(130, 50), gravity=(0, -160), texture="star.png", blend=NORMAL),
    # A dye pool colours a piece: the game gives the drops, and shows them 2.8 times as large.
    "Effect/splitCandyTail": dict(**burst(16, 0.1, 0.5), **{**FALL, "gravity": (0, -260)}, size=(13, 5), end=(3, 1), speed=(95, 40), spread=(6, 6)),
    # A star lands in the win window.
    "Effect/stat2": dict(**burst(30, 0.06, 0.7), size=(38, 12), speed=(330, 120), gravity=(0, -420), spin=(0, 180), turned=(0, 180), texture="star.png", blend=NORMAL),
    # Moves that are added wind into the counter.
    "Effect/AddStepSpiral": dict(count=46, life=(0.45, 0.1), size=(44, 10), end=(4, 0), speed=(20, 10), spread=(4, 4), texture="spark.png"),
    "Effect/AddStepBomb": dict(**burst(26, 0.06, 0.6), size=(44, 14), speed=(300, 110), texture="star.png", blend=NORMAL),
    # One side of a cell in a hint: dots march along its 74 units in a second, and meet those of the next side. The game
    # lets them come at even distances, for which there must be room to spare.
    "Effect/prompt_effect": dict(count=8, duration=6.2, life=(1, 0), size=(15, 0), end=(15, 0), speed=(74, 0), angle=(180, 0),
                                 finish=WHITE, blend=NORMAL, texture="dot.png"),
    "UI/CheckIn/checkin_2": dict(count=8, duration=0.1, life=(0.6, 0.1), size=(50, 12), speed=(150, 50), **FALL),

    # Boosts. The game gives most of these their pictures, sizes and times.
    "Item/BoostItem/LineBoostBubble2": dict(count=20, life=(0.8, 0.1), size=(70, 10), end=(60, 10), angle=(90, 20)),
    "Item/BoostItem/planeBoostParticle": dict(count=24, life=(0.4, 0.1), size=(130, 20), speed=(40, 10)),
    NEW + "emit_normal_item": dict(count=60, duration=0.35, life=(0.6, 0.2), size=(40, 14), speed=(420, 180), texture="Spot_025.png"),
    NEW + "emit_ray": dict(**burst(22, 0.1, 0.5), size=(120, 40), end=(20, 0), speed=(700, 250), texture="Spot_017.png"),
    NEW + "storm_fire": dict(**burst(40, 0.02, 0.6), size=(90, 30), end=(10, 0), speed=(480, 260), texture="Spot_012.png"),
    NEW + "emit_color_spot": dict(**burst(10, 0.1, 0.6), size=(150, 30), speed=(620, 260), angle=(45, 45)),
    NEW + "particle_texture": dict(count=14, duration=0.08, life=(0.75, 0.15), size=(240, 40), end=(80, 20), speed=(1500, 600),
                                   **{**FALL, "gravity": (0, -2600)}),
    NEW + "particle_texture2": dict(count=24, duration=0.08, life=(0.5, 0.15), size=(230, 70), end=(60, 0), speed=(1900, 800), **LOCAL),
    NEW + "particle_texture3": dict(count=2, duration=0.08, life=(0.54, 0), size=(400, 150), end=(1600, 100), speed=(250, 150), **LOCAL),
    NEW + "particle_texture4": dict(count=2, duration=0.08, life=(0.7, 0), size=(720, 60), end=(640, 60), speed=(60, 40), **LOCAL),
    NEW + "particle_texture_storm1": dict(count=12, duration=0.06, life=(0.55, 0.11), size=(430, 130), end=(120, 40), speed=(3600, 1400),
                                          **{**FALL, "gravity": (0, -6000)}),
    NEW + "particle_texture_storm2": dict(count=2, duration=0.06, life=(0.48, 0), size=(120, 20), end=(190, 20), speed=(12, 8), finish=WHITE),
    NEW + "particle_texture_storm4": dict(count=40, life=(0.75, 0.2), size=(200, 40), speed=(170, 60), angle=(90, 35), spread=(18, 8)),
    NEW + "Circle1": dict(count=6, duration=0.2, life=(0.45, 0.05), size=(20, 4), end=(84, 8), speed=(0, 0), turned=(200, 40)),
    NEW + "Circle2": dict(count=6, duration=0.2, life=(0.45, 0.05), size=(84, 8), end=(24, 4), speed=(0, 0), turned=(-200, 40)),
    NEW + "diffuse_star": dict(**burst(14, 0.06, 0.55), size=(30, 12), speed=(170, 70), texture="Spot_025.png"),
    NEW + "Spot2_orange": dict(**burst(14, 0.16, 0.35), size=(34, 10), speed=(160, 60), start=(1, 0.62, 0.2, 1), finish=(1, 0.3, 0, 0),
                               texture="Spot_002.png"),
}

for name, row in EFFECTS.items():
    particles(name, **row)

picture("Effect/star.png", 48, 48, circle(24, 24, 24, radial((0, "#ffd95a", 0.6), (1, "#ffb52e", 0))),
        path(star(5, 17, 8.5, 24, 25), "#fff6c4", stroke="#ffc83a", stroke_width=4, stroke_linejoin="round"))
picture("Effect/spark.png", 32, 32, circle(16, 16, 16, radial((0, "#fff"), (0.25, "#fff3b0", 0.9), (0.6, "#ffc83a", 0.35), (1, "#ff9a1e", 0))))
picture("Effect/dot.png", 32, 32, circle(16, 16, 15.5, "#a85a00", opacity=0.85), circle(16, 16, 12, "#fffbd0"), circle(16, 16, 9, "#fff"))

# What flies off a cleared piece: a drop of its colour.
BIT = "M0 -22C14 -10 20 2 18 11C15 22 -15 22 -18 11C-20 2 -14 -10 0 -22Z"
for code, ramp in PIECES.items():
    picture(f"Effect/NormalDispose_{code}.png", 56, 56, glossy(placed(BIT, 28, 29), ramp, line=3, depth=4), gloss(23, 28, 3.5, 6, 20))
