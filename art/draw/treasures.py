"""Gold as one wants to have it: coins, heaps of them, and what is full of them."""

import random

from shapes import weave
from style import BISCUIT, GOLD, RED, WOOD, gloss, glossy
from svg import box, ellipse, linear, move, path, placed, rect, star
from widgets import coin


def lying(x, y, r, turn=0):
    """A coin seen from the side, its rim towards us."""
    flat, thick = r * 0.52, r * 0.3
    edge = f"M{-r} 0V{thick}A{r} {flat} 0 0 0 {r} {thick}V0Z"
    return move(x, y, path(edge, linear(GOLD.dark, "#ffb52a", GOLD.dark, x2=1, y2=0), stroke=GOLD.line, stroke_width=r * 0.13, stroke_linejoin="round"),
                ellipse(0, 0, r, flat, linear("#fff6b4", GOLD.main), stroke=GOLD.line, stroke_width=r * 0.13),
                ellipse(0, 0, r * 0.66, flat * 0.62, "#f9ad1e"), ellipse(0, flat * 0.1, r * 0.6, flat * 0.52, "#ffdd62"), turn=turn)


def heap(x, foot, width, height, r=15, seed=1):
    """A mound of coins, its foot at `foot`; one here and there stands up and shows its face."""
    dice = random.Random(seed)
    ground = path(f"M{x - width / 2} {foot}Q{x - width * 0.3} {foot - height * 0.9} {x} {foot - height}Q{x + width * 0.3} {foot - height * 0.9} {x + width / 2} {foot}Z",
                  linear("#ffc63a", "#d97f0a"))
    rows = max(2, round(height / (r * 0.62)))
    coins = ""
    for row in range(rows):
        part = (row + 1) / rows  # from the top down
        reach = (width / 2 - r) * part ** 0.75
        count = max(1, round(reach * 2 / (r * 1.25)))
        for i in range(count + 1 if count > 1 else 1):
            cx = x + (reach * (2 * i / count - 1) if count > 1 else 0) + dice.uniform(-3, 3)
            cy = foot - height * (1 - part) - r * 0.55 + dice.uniform(-2, 2)
            if dice.random() < 0.16:
                size = r * 2.1
                coins += move(cx, cy, move(-size / 2, -size / 2, coin(size)), turn=dice.uniform(-25, 25))
            else:
                coins += lying(cx, cy, r, dice.uniform(-16, 16))
    return ground + coins


def gem(x, y, r, ramp, turn=0):
    return glossy(placed(f"M{-r} {-r * .3}L{-r * .5} {-r * .8}L{r * .5} {-r * .8}L{r} {-r * .3}L0 {r}Z", x, y, turn), ramp, line=3, depth=4) + gloss(x - r * .35, y - r * .45, r * .3, r * .13, turn)


def sparkles(*places):
    return "".join(path(star(4, r, r * 0.3, x, y), "#fff", stroke=GOLD.dark, stroke_width=2.5, stroke_linejoin="round") for x, y, r in places)


def bag(x, foot, s):
    """A sack tied with a ribbon, gold at its mouth."""
    body = f"M{-46 * s} {-78 * s}C{-84 * s} {-40 * s} {-74 * s} 0 {-40 * s} 0H{40 * s}C{74 * s} 0 {84 * s} {-40 * s} {46 * s} {-78 * s}Z"
    neck = f"M{-50 * s} {-112 * s}L{-30 * s} {-104 * s}L0 {-112 * s}L{30 * s} {-104 * s}L{50 * s} {-112 * s}L{36 * s} {-74 * s}H{-36 * s}Z"
    return move(x, foot, heap(0, -96 * s, 84 * s, 34 * s, 12 * s, 4), glossy(body, RED, line=5 * s, depth=9 * s), glossy(neck, RED, line=5 * s, depth=5 * s),
                rect(-42 * s, -84 * s, 84 * s, 14 * s, linear(GOLD.light, GOLD.dark), r=7 * s, stroke=GOLD.line, stroke_width=4 * s),
                move(-25 * s, -62 * s, coin(50 * s)))


def basket(x, foot, s, height):
    """Wickerwork, heaped with gold."""
    handle = path(f"M{-74 * s} {-60 * s}C{-70 * s} {-166 * s} {70 * s} {-166 * s} {74 * s} {-60 * s}", stroke=BISCUIT.line, stroke_width=17 * s)
    inner = path(f"M{-74 * s} {-60 * s}C{-70 * s} {-166 * s} {70 * s} {-166 * s} {74 * s} {-60 * s}", stroke=BISCUIT.main, stroke_width=8 * s)
    bowl = f"M{-88 * s} {-64 * s}H{88 * s}L{68 * s} {-6 * s}C{66 * s} 0 {62 * s} 0 {58 * s} 0H{-58 * s}C{-62 * s} 0 {-66 * s} 0 {-68 * s} {-6 * s}Z"
    return move(x, foot, handle, inner, heap(0, -58 * s, 160 * s, height * s, 14 * s, 2), weave(bowl, -90 * s, -66 * s, 180 * s, 68 * s, BISCUIT, 26 * s),
                rect(-94 * s, -76 * s, 188 * s, 20 * s, linear(BISCUIT.light, BISCUIT.main), r=10 * s, stroke=BISCUIT.line, stroke_width=5 * s))


def open_chest(x, foot, s, height, ramp=WOOD):
    """Its lid is thrown back, and it runs over."""
    lid = f"M{-98 * s} {-84 * s}C{-104 * s} {-168 * s} {104 * s} {-168 * s} {98 * s} {-84 * s}Z"
    lining = f"M{-82 * s} {-84 * s}C{-86 * s} {-148 * s} {86 * s} {-148 * s} {82 * s} {-84 * s}Z"
    bands = "".join(rect((side * 62 - 11) * s, -84 * s, 22 * s, 84 * s, linear(GOLD.light, GOLD.main, GOLD.dark), stroke=GOLD.line, stroke_width=4 * s) for side in (-1, 1))
    lock = (glossy(box(-20 * s, -74 * s, 40 * s, 44 * s, 9 * s), GOLD, line=4 * s, depth=5 * s) +
            path(f"M0 {-60 * s}V{-46 * s}", stroke=GOLD.line, stroke_width=9 * s, stroke_linecap="round"))
    return move(x, foot, glossy(lid, ramp, line=5 * s, depth=9 * s), path(lining, "#5a1020"),
                heap(0, -70 * s, 178 * s, height * s, 15 * s, 6), glossy(box(-100 * s, -80 * s, 200 * s, 80 * s, 12 * s), ramp, line=5 * s, depth=10 * s, inside=bands), lock)
