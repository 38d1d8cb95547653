"""Won goods: the light and sparks behind them, and the gift boxes that wait on the map."""

from glows import flare, rays
from hud import blossom
from maphud import bean, endless, heart
from out import picture
from particles import FALL, burst, particles
from puppets import Part, act, puppet
from style import CREAM, GOLD, LEAF, ORANGE, PINK, RED, WOOD, gloss, glossy
from svg import box, circle, ellipse, linear, oval, path, rect

# Both are coloured by the game, and turn while they fade.
picture("UI/light_background.png", 500, 500, rays(500, 18, 4, "#ffc46a"))
picture("UI/energy_full_light.png", 620, 620, rays(620, 26, 9, "#ffc46a", power=0.8))

# All of a burst comes at once; the game says how long it lives.
particles("Effect/rewardObtain1", count=20, duration=0.05, life=(1.2, 0.3), size=(44, 14), end=(6, 4), speed=(330, 190), gravity=(0, -260), spin=(0, 180), turned=(0, 360),
          texture="star.png", blend=FALL["blend"])
particles("Effect/rewardObtain2", count=34, duration=0.05, life=(1.2, 0.3), size=(30, 14), end=(4, 2), speed=(240, 170), gravity=(0, -120), texture="spark.png")
particles("Effect/magicSmoke", **burst(12, 0.06, 0.55), size=(46, 14), end=(96, 20), speed=(95, 40), spread=(10, 10), spin=(0, 180), turned=(0, 220),
          start=(1, 1, 1, 0.85), texture="puff.png", blend=FALL["blend"])

# Goods that have no picture elsewhere.
picture("Powers/prop_energy.png", 120, 120, heart(120))
picture("Powers/prop_infinite_energy.png", 120, 120, heart(120), endless(60, 56, 1.2, RED.line))
picture("Icon/softcurrency_bean_icon.png", 120, 120, bean(120))
picture("Powers/limited_property_icon.png", 64, 64, glossy(oval(32, 34, 24), ORANGE, line=5, depth=5), rect(26, 1, 12, 8, ORANGE.line, r=3),
        circle(32, 34, 16, "#fffbe8"), path("M32 23V34L40 39", stroke=ORANGE.line, stroke_width=5, stroke_linecap="round", stroke_linejoin="round"))


# A gift box stands on a cushion of leaves: the cushion is what can be tapped, the box moves.
def gift(ramp, band):
    bows = "".join(glossy(f"M74 44C{74 + side * 8} 12 {74 + side * 46} 4 {74 + side * 46} 26C{74 + side * 46} 44 {74 + side * 16} 48 74 44Z", band, line=5, depth=6)
                   for side in (1, -1))
    body = (glossy(box(26, 66, 96, 70, 12), ramp, line=6, depth=10), rect(62, 66, 24, 68, linear(band.light, band.main, band.dark)), gloss(40, 84, 5, 12, 0, 0.6))
    lid = (bows, glossy(box(16, 44, 116, 32, 11), ramp, line=6, depth=6), rect(61, 45, 26, 30, linear(band.light, band.main)),
           circle(74, 42, 11, band.main, stroke=band.line, stroke_width=5), gloss(34, 52, 12, 4, 0, 0.7))
    return "".join(body), "".join(lid)


BOX, LID = gift(PINK, GOLD)
puppet("UI/GiftBox/giftbox", {"giftbox.png": BOX, "lid.png": LID, "glint.png": (120, 120, flare(120, 4, 0.09, "#fff3b0"))},
       {"standby": act("hop", 1, glint=("twinkle", 0.45, 1), lid=("lid", 0.25, 0.95))},
       parts={"giftbox": Part("giftbox.png"), "lid": Part("lid.png", pivot=(-40, 10)), "glint": Part("glint.png", 44, 44, light=True)},
       at=(0, -18), scale=0.18, foot=62, skins={"giftbox_3": {"giftbox": "giftbox.png"}})
picture("UI/GiftBox/giftbox_3.png", 116, 74, ellipse(58, 44, 56, 28, "#123a1a", opacity=0.35),
        *(glossy(f"M{x} 44C{x - 16} 32 {x - 14} 18 {x} 12C{x + 14} 18 {x + 16} 32 {x} 44Z", LEAF, line=3, depth=4) for x in (18, 98)),
        glossy("M8 42C8 26 108 26 108 42C108 62 8 62 8 42Z", LEAF, line=4, depth=7), blossom(20, 48, 10), blossom(97, 48, 10))
picture("UI/GiftBox/time_bg.png", 130, 44, rect(1, 1, 128, 42, WOOD.line, r=20), rect(5, 5, 120, 34, linear("#fffaf0", CREAM.main, "#f1d6a4"), r=16))
