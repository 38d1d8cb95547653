"""Bubble gum and what it blows, soap foam, chains."""

from bursts import BUBBLE
from glows import burst, frames, ring
from goals import icon
from out import picture, sheet, skeleton
from pieces import piece
from puppets import Part, act, puppet
from shapes import chain, metal_ring
from style import NAMES, PIECES, Ramp, gloss, glossy
from svg import box, circle, ellipse, group, linear, move, oval, path, polar, smooth

# Gum in a twisted wrapper, with the piece that it goes with on its label.
TWIST = "M0 -13C14 -24 22 -34 34 -36C30 -28 36 -24 42 -20C34 -16 32 -6 38 0C32 6 34 16 42 20C36 24 30 28 34 36C22 34 14 24 0 13Z"


def gum(code):
    ramp = PIECES[code]
    paper = ramp._replace(main=ramp.light, light="#fff")
    wings = "".join(move(*polar(turn, 50, 74, 75), glossy(TWIST, paper, line=6, depth=7, inside=path("M4 0L32 -16M4 0L33 15", stroke=ramp.dark, stroke_width=4, opacity=0.6)),
                         scale=0.68, turn=turn - 90) for turn in (48, 228))
    ball = glossy(oval(74, 75, 56, 56), ramp, line=6, depth=12)
    return (wings + ball + circle(74, 77, 39, "#fffdf6", stroke=ramp.line, stroke_width=4) +
            move(74 - 31, 77 - 31, piece(code), scale=62 / 148) + gloss(46, 39, 15, 7, -38))


def lump(ramp):
    return 34, 34, glossy(oval(17, 17, 12, 10), ramp, line=3, depth=4) + gloss(13, 12, 4, 2.5, -30)


for code, name in NAMES.items():
    picture(f"Item/Bubble/paopaotang_{name}_0.png", 148, 148, gum(code))
    picture(f"bubble_gum_{code}.png", 148, 148, gum(code))  # under ice
puppet("Item/Bubble/paopaotang", {"gum": gum(1), "lump": lump(PIECES[1])},
       {"PPT_jingzhi": act("still", 1), "dianji": act("pop", 0.5), "zhakai": act("burst", 0.7)},
       looks={f"_{name}": {"gum": (148, 148, gum(code)), "lump": lump(PIECES[code])} for code, name in NAMES.items()},
       bits="lump", at=(-3, -3), scale=0.53)

icon("icon_goal_bubble", move(0, 0, BUBBLE, scale=148 / 220))
sheet("Item/bubbleRes.plist", frames(
    "bubblegum_Burst_{:02}.png", 9, 148, 148, lambda t: group(ring(148, 0.1, "#ffc8f0", 1 - t, 0.45 + 0.4 * t), burst(148, t, 3, "#ffd6f4", 10), opacity=round(1 - t * 0.9, 2))))

# A chain from corner to corner with a padlock at its end; a second one lies across.
LOCK = Ramp("#fff0a8", "#f2b32c", "#b06c10", "#5f3506")


def padlock(x, y, scale=1.0):
    return move(x, y, metal_ring(0, -16, 15, 17, 9), glossy(box(-24, -14, 48, 40, 11), LOCK, line=5, depth=8),
                circle(0, 2, 6, LOCK.line), path("M-3 3L-5 16H5L3 3Z", LOCK.line), gloss(-12, -6, 7, 4, -20), scale=scale)


LINKS = chain(14, 14, 134, 134, 6, 19)
puppet("Item/ChainItem/chain", {"chain": chain(12, 12, 136, 136, 8, 13) + padlock(118, 118, 0.64), "link": (44, 44, metal_ring(22, 22, 14, 10, 6, turn=35)),
                                "flash": ring(148, 0.12, "#ffe9a0", 0.9, 0.55)},
       {"tielian_ingzhen": act("still", 1), "doudong": act("shake", 0.6),
        "baozha": act("burst", 1.1667, "flash", "flash"), "chain_break": act("burst", 1.1667, bits="link")},
       at=(0, -34), scale=1)
icon("icon_goal_lock", LINKS, move(148, 0, group(LINKS, transform="scale(-1 1)")), padlock(74, 74, 1.25))

# Foam: a heap of small bubbles that looks out for a place to grow.
SOAP = Ramp("#ffffff", "#d9f1ff", "#8fb8ee", "#4a6fb4")
HEAP = [(*polar(i * 45 + 12, 40 + i % 2 * 5, 74, 76), 23 - i % 3 * 3) for i in range(8)]


def foam(eyes=True):
    back = "".join(circle(x, y, r + 6, SOAP.line) for x, y, r in HEAP)
    balls = "".join(circle(x, y, r, linear(SOAP.light, SOAP.main, SOAP.dark)) + gloss(x - r * 0.3, y - r * 0.4, r * 0.34, r * 0.22, -30) for x, y, r in HEAP)
    balls += "".join(circle(x, y, r, linear((0, "#fff", 0.85), (0.6, "#ffd9f3", 0.55), (1, "#9fd4ff", 0.8)), stroke="#fff", stroke_width=3.5) +
                     gloss(x - r * 0.3, y - r * 0.35, r * 0.3, r * 0.2, -30) for x, y, r in ((27, 47, 14), (118, 38, 11), (124, 103, 15), (40, 120, 12), (86, 127, 9)))
    middle = circle(74, 78, 40, linear(SOAP.light, SOAP.main)) + gloss(58, 52, 13, 7, -30)
    face = "".join(ellipse(74 + side * 15, 76, 6, 9, "#2c3f74") + circle(74 + side * 15 - 2, 72, 2.6, "#fff") +
                   ellipse(74 + side * 29, 91, 7, 4.5, "#ff9fc6", opacity=0.7) for side in (-1, 1))
    smile = path("M66 92Q74 100 82 92", stroke="#2c3f74", stroke_width=4, stroke_linecap="round")
    return back + balls + middle + (face + smile if eyes else "")


drop = (40, 40, circle(20, 20, 16, linear((0, "#fff", 0.9), (1, "#a8d8ff", 0.6)), stroke="#fff", stroke_width=3) + gloss(14, 13, 5, 3, -30))
ARM = "".join(circle(20 + i * 22, 74 + (i % 2 * 2 - 1) * 8, 26 - abs(i - 2) * 2, linear(SOAP.light, SOAP.main, SOAP.dark), stroke=SOAP.line, stroke_width=5) for i in range(6))
SOAP_FILE = "Item/SoapBubbleItem/"
puppet(SOAP_FILE + "mianhuatang/mianhuatang", {"foam": foam(), "arm": ARM, "drop": drop},
       {"mianhuatang_jingzhen": act("still", 1, arm="hidden"), "mianhuatang_stand": act("shake", 0.6, arm="hidden"),
        "mianhuatang_zhuan": act("appear", 0.58, arm="hidden"), "mianhuatang_sui": act("burst", 0.5, arm="hidden"),
        "mianhuatang_si": act("still", 0.73333, foam="hidden", arm="twinkle")},
       parts={"foam": Part("foam"), "arm": Part("arm", 106, 35)}, bits="drop", scale=1.075)
icon("icon_goal_suger", foam())

# The foam next to a new one gives way for a moment.
WAYS = {"shang": (0, -1), "xia": (0, 1), "you": (-1, 0), "youshang": (-1, -1), "youxia": (-1, 1), "zuo": (1, 0), "zuoshang": (1, -1), "zuoxia": (1, 1)}
skeleton(SOAP_FILE + "spreadShake/mianhuatang", {"foam": (148, 148, foam())},
         bones=[{"name": "foam", "scaleX": 0.5 / 1.075, "scaleY": 0.5 / 1.075}], slots=[{"name": "foam", "bone": "foam", "picture": "foam"}],
         animations={f"mianhuatang_qizi_{name}": {"duration": 0.73333, "bones": {"foam": {"move": [
             [0, 0, 0, "out"], [0.2, x * 9, y * 9, "smooth"], [0.4, -x * 4, -y * 4, "smooth"], [0.55, x * 2, y * 2, "smooth"], [0.73333, 0, 0]]}}}
             for name, (x, y) in WAYS.items()})
