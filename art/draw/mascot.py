"""The mascot in motion: breathes and blinks, cheers, worries."""

import bird
from bird import HEIGHT, WIDTH
from out import skeleton
from svg import move

# What each part's picture covers of the canvas: left, top, width, height.
BOXES = {
    "crest_left": (30, 14, 96, 100), "crest_right": (116, 18, 94, 96), "crest_middle": (72, 0, 96, 112),
    "body": (24, 74, 192, 206), "cheeks": (44, 184, 152, 28),
    "eyes": (58, 126, 124, 76), "blink": (58, 126, 124, 76), "laugh": (58, 126, 124, 76), "worry": (58, 126, 124, 76),
    "beak": (92, 164, 56, 62), "beak_open": (92, 164, 56, 62),
    "wing_left": (0, 172, 74, 106), "wing_right": (166, 172, 74, 106),
}
PIVOTS = {"crest_left": (106, 106), "crest_right": (136, 106), "crest_middle": (121, 104), "wing_left": (40, 196), "wing_right": (200, 196)}
SLOTS = ("crest_left", "crest_right", "crest_middle", "body", "cheeks", "eyes", "beak", "wing_left", "wing_right")


def up(x, y):
    """From the canvas to the skeleton, whose root is under the bird."""
    return x - WIDTH / 2, HEIGHT - y


def slot(name):
    left, top, width, height = BOXES[name]
    x, y = up(left + width / 2, top + height / 2)
    px, py = up(*PIVOTS[name]) if name in PIVOTS else (0, 0)
    return {"name": name, "bone": name if name in PIVOTS else "body", "picture": name + ".png", "x": x - px, "y": y - py}


def turns(*keys):
    return {"rotate": [[time, degrees, "smooth"] for time, degrees in keys]}


def face(*keys):
    return {"picture": [[time, name + ".png"] for time, name in keys]}


def flap(high, times):
    """Both wings, up and down."""
    left = [(time, high if i % 2 else high * 0.45) for i, time in enumerate(times)]
    left = [(0, 0)] + left[1:-1] + [(times[-1], 0)]
    return {"wing_left": turns(*left), "wing_right": turns(*((time, -degrees) for time, degrees in left))}


def fan(*keys):
    return {"crest_left": turns(*((time, -degrees) for time, degrees in keys)), "crest_right": turns(*keys)}


BREATH = [[time, 1 + 0.012 * (i % 2), 1 - 0.02 * (i % 2), "smooth"] for i, time in enumerate((0, 1, 2, 3, 4, 5, 6))]

skeleton(
    "Character/plume", {name + ".png": (box[2], box[3], move(-box[0], -box[1], getattr(bird, name)())) for name, box in BOXES.items()},
    bones=[{"name": "body"}] + [dict(zip(("x", "y"), up(*place)), name=name, parent="body") for name, place in PIVOTS.items()],
    slots=[slot(name) for name in SLOTS],
    animations={
        "stand": {"duration": 6, "bones": {"body": {"scale": BREATH, **turns((0, 0), (1.5, 1.6), (3, 0), (4.5, -1.6), (6, 0))},
                                           **fan((0, 0), (1, 4), (2, 0), (3, 4), (4, 0), (5, 4), (6, 0)),
                                           "wing_left": turns((0, 0), (1, 4), (2, 0), (3, 4), (4, 0), (5, 4), (6, 0)),
                                           "wing_right": turns((0, 0), (1, -4), (2, 0), (3, -4), (4, 0), (5, -4), (6, 0))},
                  "slots": {"eyes": face((0, "eyes"), (1.9, "blink"), (2.03, "eyes"), (4.6, "blink"), (4.72, "eyes"), (4.84, "blink"), (4.96, "eyes"))}},
        "cheer": {"duration": 1, "bones": {
            "body": {"move": [[0, 0, 0, "out"], [0.2, 0, 22, "in"], [0.42, 0, 0, "out"], [0.62, 0, 16, "in"], [0.82, 0, 0]],
                     "scale": [[0, 1, 1, "smooth"], [0.2, 0.96, 1.05, "smooth"], [0.42, 1.05, 0.94, "smooth"], [0.62, 0.97, 1.04, "smooth"],
                               [0.82, 1.04, 0.95, "smooth"], [1, 1, 1]]},
            **flap(115, (0, 0.16, 0.32, 0.48, 0.64, 0.8, 1)), **fan((0, 0), (0.2, 14), (0.8, 10), (1, 0))},
            "slots": {"eyes": face((0, "laugh"), (0.95, "eyes")), "beak": face((0, "beak_open"), (0.95, "beak"))}},
        "worry": {"duration": 2, "bones": {"body": {"scale": [[0, 1.02, 0.95, "smooth"], [1, 1.03, 0.93, "smooth"], [2, 1.02, 0.95]]},
                                           **fan((0, 22), (1, 26), (2, 22))},
                  "slots": {"eyes": face((0, "worry"))}},
    })
