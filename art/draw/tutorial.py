"""What teaches: the bubble with the mascot's portrait, the hand that points, and shapes cut out of the darkness."""

from bird import WIDTH as BIRD_WIDTH, bird
from hud import RING, leaf
from out import picture, skeleton
from style import CREAM, GOLD, GREEN, WOOD
from svg import blur, box, circle, clip, group, linear, move, path, placed, radial, rect
from widgets import board, button

# The bubble.
picture("game/tutoralInfo.png", 680, 200, board(680, 200, frame=14),
        *(leaf(x, y, turn, 0.7) for x, y, turn in ((652, 180, 200), (652, 180, 250), (652, 180, 300), (28, 20, 20), (28, 20, 70), (28, 20, 120))))
picture("game/btn_confirm.png", 170, 84, button(170, 84, GREEN))
picture("GameUI/skipBonus/text_bg.png", 170, 60,
        rect(1, 1, 168, 58, "#fff", r=29, opacity=0.75), rect(4, 4, 162, 52, linear("#3d6f8f", "#1f4566"), r=26), rect(14, 8, 142, 16, linear((0, "#fff", 0.5), (1, "#fff", 0.05)), r=8))

PORTRAIT = 150
picture("Tutorial/guide_avatar_board.png", PORTRAIT + 24, PORTRAIT + 28,
        rect(1, 1, 172, 176, WOOD.line, r=40), rect(6, 6, 162, 166, linear(WOOD.light, WOOD.main, WOOD.dark), r=35),
        rect(14, 14, 146, 150, radial("#fffbe0", "#ffe08a", "#ffc45c"), r=28))
picture("Character/icon_girl.png", PORTRAIT, PORTRAIT,
        group(move(75 - BIRD_WIDTH * 0.3, 12, bird(), scale=0.6), clip_path=clip(rect(2, 0, 146, 148, "#000", r=28))))


# The small board on which a booster shows itself.
picture("UI/Window/guide_bg.png", 379, 305,
        rect(0, 0, 379, 305, WOOD.line, r=34), rect(2, 2, 375, 301, linear(GOLD.light, GOLD.main, GOLD.dark), r=32), rect(8, 8, 363, 289, WOOD.line, r=28))
picture("UI/Window/guide_mask.png", 370, 296, rect(0, 0, 370, 296, "#fff", r=28))
picture("UI/help/help_play_button.png", 96, 96, button(96, 96, GREEN, r=46), path("M38 26L70 48L38 70Z", CREAM.light, stroke=CREAM.light, stroke_width=6, stroke_linejoin="round"))


# The hand: a glove in a leafy cuff, upright, its fingertip at (70, 10).
SHAPES = [box(50, 10, 38, 120, 19), box(82, 74, 34, 70, 17), box(110, 82, 32, 64, 16), box(134, 94, 28, 54, 14),
          placed("M-16 0C-16 -22 16 -22 16 0L16 62C16 84 -16 84 -16 62Z", 26, 92, -28), box(40, 104, 120, 96, 34)]


def hand():
    line = "#45306b"
    return (group(*(path(d, line, stroke=line, stroke_width=12, stroke_linejoin="round") for d in SHAPES)) +
            group(*(path(d, linear("#ffffff", (0.6, "#f3eefc"), "#cfc2e6", y1=0, y2=220, x1=0, x2=0, units="userSpaceOnUse")) for d in SHAPES)) +
            "".join(path(f"M{x} {top}V146", stroke="#b3a3d2", stroke_width=5, stroke_linecap="round") for x, top in ((85, 112), (113, 112), (138, 116))) +
            rect(44, 190, 114, 40, GREEN.line, r=18) + rect(50, 196, 102, 28, linear(GREEN.light, GREEN.main, GREEN.dark), r=13))


def press(*times):
    """Down at each time, and up again."""
    keys = [[0, 1.1, 1.1, "smooth"]]
    for time in times:
        keys += [[time, 0.94, 0.94, "smooth"], [time + 0.16, 1.1, 1.1, "smooth"]]
    return keys


def ring(*times):
    """Spreads from the fingertip at each touch."""
    grow, fade = [[0, 0, 0, "step"]], [[0, "ffffff00", "step"]]
    for time in times:
        grow += [[time, 0.3, 0.3, "out"], [time + 0.34, 1.3, 1.3, "step"]]
        fade += [[time, "ffffffff"], [time + 0.34, "ffffff00", "step"]]
    return {"bones": {"ring": {"scale": grow}}, "slots": {"ring": {"color": fade}}}


def touch(seconds, *times, scale=None):
    made = ring(*times)
    made["bones"]["hand"] = {"scale": scale or press(*times)}
    return {"duration": seconds, **made}


TIP = (-193, 22)  # where the game expects the fingertip
skeleton("Tutorial/hand", {"tutorial_hand.png": (180, 236, move(8, 2, hand())),
                           "tutorial_ring.png": (140, 140, circle(70, 70, 56, "none", stroke="#fff", stroke_width=14, opacity=0.5, filter=blur(3)) +
                                                 circle(70, 70, 56, "none", stroke="#fff", stroke_width=8))},
         bones=[{"name": "ring", "x": TIP[0], "y": TIP[1]}, {"name": "hand", "x": TIP[0], "y": TIP[1], "rotation": -32}],
         slots=[{"name": "ring", "bone": "ring", "picture": "tutorial_ring.png", "color": "ffffff00"},
                {"name": "hand", "bone": "hand", "picture": "tutorial_hand.png", "x": 12, "y": -106}],
         animations={"tuozhuai": touch(1.6, 0.35, scale=[[0, 1.12, 1.12, "smooth"], [0.35, 0.96, 0.96], [1.2, 0.96, 0.96, "smooth"], [1.5, 1.1, 1.1]]),
                     "dianji": touch(1.1, 0.4), "shuangji": touch(1.4, 0.35, 0.75)})


# Cut out of the darkness: what is opaque here clears it.

def hole(path_name, width, height, r):
    picture(path_name, width, height, rect(4, 4, width - 8, height - 8, "#fff", r=r, filter=blur(2)))


hole("GameUI/stepboard_mask.png", 150, 212, 30)
hole("GameUI/classpot_mask.png", 296, 212, 30)
hole("Tutorial/role_mask.png", RING[0], RING[1], 100)
hole("Tutorial/round_mask.png", 160, 160, 76)
for shape, width, height, r in (("jelly_bean", 150, 116, 50), ("button", 200, 92, 30), ("rectangle", 240, 150, 24), ("tab_rect", 180, 84, 20),
                                ("large_rect", 660, 900, 40), ("unLock", 540, 160, 34), ("friendMagicDoor", 300, 340, 60), ("crystalBall", 520, 520, 250)):
    hole(f"Tutorial/{shape}_mask.png", width, height, r)
picture("Tutorial/arrow.png", 60, 90, path("M30 6L54 38H40V84H20V38H6Z", linear("#fff3a0", "#ffcb2e", "#e88a0a"), stroke="#8f4a05", stroke_width=5, stroke_linejoin="round"))
