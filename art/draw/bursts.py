"""Ice that breaks, a bubble that is blown, a bag that swells, a cloud that thins away."""

import math

from out import picture, plist, skeleton
from particles import ADD, FALL, NORMAL, burst, particles
from style import SKY, gloss
from svg import circle, ellipse, linear, move, path, placed, radial, star

# Splinters of ice, in two tones so that they sparkle while they turn.
SHARDS = ("M0 -22L14 -4L6 20L-13 12Z", "M-18 -10L10 -18L19 6L-6 17Z", "M0 -20L17 10L-15 16Z",
          "M-14 -16L15 -12L11 14L-17 9Z", "M-6 -21L12 -13L15 13L-11 19L-17 -2Z", "M0 -17L18 0L0 17L-18 0Z")


def shard(d, size=56):
    tip = d.split("L")[0][1:]
    facet = f"M{tip}L" + d.split("L")[1] + "L2 3Z"
    c = size / 2
    return (path(placed(d, c, c), linear("#f4fdff", "#a9e2fb", "#62b4e6"), stroke="#3d86bd", stroke_width=2.5, stroke_linejoin="round") +
            path(placed(facet, c, c), "#fff", opacity=0.75))


picture("Item/Ice/IceItem1.png", 64, 64, circle(32, 32, 32, radial((0, "#fff", 0.75), (0.5, "#d9f3ff", 0.4), (1, "#bfe8ff", 0))))
picture("Item/Ice/IceItem2.png", 48, 48, circle(24, 24, 22, radial((0, "#fff", 0.9), (0.5, "#aee6ff", 0.4), (1, "#aee6ff", 0))),
        path(star(4, 22, 4, 24, 24), "#fff"))
for i, d in enumerate(SHARDS, 3):
    picture(f"Item/Ice/IceItem{i}.png", 56, 56, shard(d))

particles("Effect/IceFrog", **burst(7, 0.06, 0.5), size=(62, 18), end=(96, 20), speed=(34, 20), spread=(16, 16),
          start=(1, 1, 1, 0.75), blend=NORMAL, texture="puff.png")
particles("Effect/IceStar", **burst(9, 0.1, 0.5), size=(32, 10), speed=(120, 50), spread=(14, 14), blend=ADD, texture="star.png")
# Six sorts that differ in size, spin and way, so that a cell doesn't burst into twins.
for i in range(6):
    particles(f"Effect/IceItem{i + 1}", **{**burst(2 + i % 2, 0.05, 0.6 + 0.04 * i), **FALL, "gravity": (0, -1150)},
              size=(30 - i * 2, 6), end=(16 - i, 3), speed=(290 + i * 16, 80), angle=(90 + (i - 2.5) * 34, 26),
              spread=(12, 12), texture="shard.png")
picture("Effect/shard.png", 56, 56, shard(SHARDS[0]))
picture("Effect/puff.png", 64, 64, circle(32, 32, 32, radial((0, "#fff", 0.8), (0.55, "#fff", 0.45), (1, "#fff", 0))))

particles("Effect/cloudDieout", **burst(14, 0.08, 0.7), size=(60, 16), end=(20, 6), speed=(130, 40), blend=NORMAL, texture="puff.png")

# The bubble grows at the top of the piece that blows it, tears off and bursts. Shown at 0.4.
BUBBLE = (circle(110, 110, 107, "none", stroke="#6f7fd8", stroke_width=5, opacity=0.6) + circle(110, 110, 104, radial((0.55, "#fff", 0.06), (0.86, "#ffd0f2", 0.4), (1, "#fff", 0.85))) +
          circle(110, 110, 104, "none", stroke="#fff", stroke_width=4, opacity=0.9) +
          ellipse(110, 188, 52, 12, SKY.light, opacity=0.55) + gloss(68, 58, 34, 18, -42))
RING = circle(110, 110, 96, "none", stroke="#fff", stroke_width=12, stroke_dasharray="26 40", stroke_linecap="round")
skeleton("Item/Bubble/Blowing", {"bubble.png": (220, 220, BUBBLE), "pop.png": (220, 220, RING)},
         bones=[{"name": "bubble", "y": -60}, {"name": "pop"}],
         slots=[{"name": "bubble", "bone": "bubble", "picture": "bubble.png"}, {"name": "pop", "bone": "pop", "picture": "pop.png"}],
         animations={"Blowing": {
             "duration": 0.8,
             "bones": {"bubble": {"scale": [[0, 0, 0, "out"], [0.4, 0.95, 0.85, "smooth"], [0.52, 0.86, 1, "smooth"], [0.66, 1.1, 1.1]],
                                  "move": [[0, 0, -40, "out"], [0.4, 0, 40, "smooth"], [0.66, 0, 60]]},
                       "pop": {"scale": [[0, 0, 0, "step"], [0.66, 0.9, 0.9, "out"], [0.8, 1.45, 1.45]]}},
             "slots": {"bubble": {"color": [[0, "ffffffff"], [0.64, "ffffffff"], [0.68, "ffffff00"]]},
                       "pop": {"color": [[0, "ffffffff"], [0.68, "ffffffff"], [0.8, "ffffff00"]]}}}})


REST = 74 / 105  # the game gives a bag that swells more room than its cell


def warp(swell, lean=0.0):
    """Corners of a 7 x 7 grid; the bottom row stands still, like a bag on the floor."""
    return ",".join(f"{0.5 + REST * ((x / 6 - 0.5) * (1 + swell * math.sin(y / 6 * math.pi * 0.8 + 0.3)) + lean * y / 6):.3f},{REST * y / 6 * (1 + swell * 0.6):.3f}"
                    for x in range(7) for y in range(7))


def film(path_, frames):
    plist(path_, {str(i): {"width": 7, "height": 7, "data": warp(*frame)} for i, frame in enumerate(frames)})


film("Item/CandyBag/enlargeEffect1.plist", [(0.07 * math.sin(i / 24 * math.tau), 0.02 * math.sin(i / 12 * math.tau)) for i in range(25)])
film("Item/CandyBag/enlargeEffect2.plist", [(0,), (-0.1,), (-0.16,), (0.05,), (0.22,), (0.34,), (0.4,), (0.3,), (0.42,), (0.5,)])

# Round a wrapped piece, and as a goal's picture, which swallows what it catches. Shown at 0.5.
skeleton("Item/Bubble/qipao_01", {"bubble.png": (160, 160, move(6, 6, BUBBLE, scale=148 / 220)), "pop.png": (160, 160, move(0, 0, RING, scale=160 / 220))},
         bones=[{"name": "bubble"}], slots=[{"name": "bubble", "bone": "bubble", "picture": "bubble.png"}],
         animations={"chupaopao": {"duration": 0.4, "bones": {"bubble": {"scale": [[0, 0.3, 0.3, "out"], [0.18, 1.12, 1.12, "smooth"], [0.3, 0.96, 0.96, "smooth"], [0.4, 1, 1]]}},
                                   "slots": {"bubble": {"color": [[0, "ffffff00"], [0.1, "ffffffff"]]}}},
                     "dianji": {"duration": 0.5, "bones": {"bubble": {"scale": [[0, 1, 1, "out"], [0.1, 1.12, 0.9, "smooth"], [0.25, 0.92, 1.09, "smooth"], [0.38, 1.04, 0.97, "smooth"], [0.5, 1, 1]]}}},
                     "zha_01": {"duration": 0.35, "bones": {"bubble": {"scale": [[0, 1, 1, "out"], [0.1, 1.15, 1.15, "out"], [0.35, 1.55, 1.55]]}},
                                "slots": {"bubble": {"picture": [[0, "bubble.png"], [0.1, "pop.png"]], "color": [[0, "ffffffff"], [0.15, "ffffffff"], [0.35, "ffffff00"]]}}},
                     "jingzhi": {"duration": 2, "bones": {"bubble": {"scale": [[0, 1, 1, "smooth"], [0.5, 1.04, 0.97, "smooth"], [1, 1, 1, "smooth"],
                                                                               [1.5, 0.97, 1.04, "smooth"], [2, 1, 1]]}}},
                     "shouji": {"duration": 0.43, "bones": {"bubble": {"scale": [[0, 1, 1, "out"], [0.1, 1.3, 1.3, "smooth"], [0.25, 0.9, 0.9, "smooth"], [0.43, 1, 1]]}}}})
