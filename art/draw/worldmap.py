"""The map: four pages of a grove that follow one another without a seam, again and again.

Everything stands in one tall picture, y down as in SVG, from which the pages are cut. What reaches over its upper or
lower end is drawn at the other end too. A blur ends at a picture's edge, so nothing that has one may lie across two
pages."""

import json
import math
import random

from bird import PLUMAGE
from board import bush, tree
from out import picture, text
from style import GOLD, GREEN, ORANGE, PINK, PURPLE, RED, STONE, YELLOW, glossy
from svg import blur, box, circle, ellipse, group, linear, move, number, path, placed, polar, radial, rect, smooth, star
from widgets import TEAL, button
from worldpath import PAGE_HEIGHT, PAGE_WIDTH, PAGES, PERIOD, path_x

WIDTH, HEIGHT = PAGE_WIDTH, PERIOD
dice = random.Random(7)

things = []   # (height of its foot, top, bottom, drawing): what stands further down hides the rest
ground = []   # (top, bottom, drawing), in order; without top and bottom it has both ends already
taken = []    # (x, y, radius)
alive = {"lantern": [], "glint": [], "flower": []}  # where the game lets something move, y up


def way(y):
    return path_x(HEIGHT - y)


def from_path(x, y):
    return min(math.hypot(x - way(y + d), d) for d in range(-160, 161, 16))


def free(x, y, r, apart=0.8, off_path=52, high=0):
    """`high`: its crown is as wide, so far above its foot, and must leave the path open."""
    def near(other):
        ox, oy, size = other
        dy = abs(y - oy)
        return math.hypot(x - ox, min(dy, HEIGHT - dy)) < (r + size) * apart
    return min(from_path(x, y), from_path(x, y - high) - high / 9) > r + off_path and not any(map(near, taken))


def on_one_page(y, high):
    return (y - high) // PAGE_HEIGHT == (y + 40) // PAGE_HEIGHT


def stand(x, y, reach, drawing):
    things.append((y, y - reach, y + reach, drawing))


def lie(y, reach, drawing):
    ground.append((y - reach, y + reach, drawing))


def scatter(count, r, put, sides=False, even=False, apart=0.8, off_path=52, high=0, whole=0):
    """Puts things of that radius where there is room. `sides`: rather near the edges of the screen, `even`: at even
    heights, `whole`: so high, and on one page."""
    for i in range(count):
        for _ in range(80):
            x = dice.uniform(50, WIDTH - 50) if even else dice.uniform(-20, WIDTH + 20)
            y = (i + dice.random()) * HEIGHT / count if even else dice.uniform(0, HEIGHT)
            if sides and 130 < x < WIDTH - 130 and dice.random() < 0.8:
                continue
            if (not whole or on_one_page(y, whole)) and free(x, y, r, apart, off_path, high):
                taken.append((x, y, r))
                put(x, y)
                break


# Ground.

def shade(x, y, rx, opacity=0.28):
    return ellipse(x + rx * 0.16, y, rx, rx * 0.34, radial((0.3, "#1d5b2e", opacity), (1, "#1d5b2e", 0)))


MEADOW = ((0, "#8fd35c"), (0.2, "#7acb62"), (0.45, "#5fbd6f"), (0.7, "#74c75c"), (0.88, "#9ad85a"), (1, "#8fd35c"))
GRASS = linear(*MEADOW, x1=0, y1=0, x2=0, y2=HEIGHT, units="userSpaceOnUse")

for i in range(40):  # glades and hollows
    x, y, r = dice.uniform(0, WIDTH), (i + dice.random()) * HEIGHT / 40, dice.uniform(120, 230)
    colour = dice.choice(("#c8f07a", "#b4ea74", "#3f9f5c", "#4aac5f"))
    lie(y, r, ellipse(x, y, r, r * 0.5, radial((0, colour, 0.5), (0.6, colour, 0.28), (1, colour, 0)), dice.uniform(-15, 15)))
for _ in range(520):  # tufts
    x, y, s = dice.uniform(0, WIDTH), dice.uniform(0, HEIGHT), dice.uniform(0.7, 1.3)
    dark = dice.random() < 0.6
    lie(y, 20, move(x, y, path("M-9 0Q-9 -8 -13 -12M-3 0Q-3 -10 -2 -16M3 0Q5 -8 10 -12", stroke="#3d9a4d" if dark else "#c9f284",
                               stroke_width=3.4, stroke_linecap="round", opacity=0.55), scale=round(s, 2)))


# Water: a brook that comes from one side and leaves on the other, and ponds.

class Brook:
    def __init__(self, y, rise, swing, wide=78):
        self.y, self.rise, self.swing, self.wide = y, rise, swing, wide

    def at(self, x):
        return self.y + self.rise * x / WIDTH + self.swing * math.sin(x / WIDTH * math.tau * 1.1 + 0.6)

    def line(self):
        return smooth([(x, self.at(x)) for x in range(-120, WIDTH + 121, 60)], closed=False)

    def draw(self):
        d, reach = self.line(), abs(self.rise) + self.swing + 140
        bank = dict(stroke_linecap="round")
        lie(self.y + self.rise / 2, reach, group(
            path(d, stroke="#3d8f4c", stroke_width=self.wide + 44, opacity=0.35, filter=blur(9), **bank),
            path(d, stroke="#e7c98a", stroke_width=self.wide + 22, **bank),
            path(d, stroke="#b98f52", stroke_width=self.wide + 8, **bank),
            path(d, stroke="#2f8fc9", stroke_width=self.wide, **bank),
            path(d, stroke="#55bdea", stroke_width=self.wide - 12, transform="translate(0 5)", **bank),
            path(d, stroke="#8fe0f8", stroke_width=self.wide - 44, opacity=0.75, transform="translate(0 8)", filter=blur(5), **bank)))
        for x in range(-20, WIDTH + 40, 46):
            for side in (-1, 1):
                px, py = x + dice.uniform(-16, 16), self.at(x) + side * (self.wide / 2 + dice.uniform(0, 12))
                if dice.random() < 0.6 and from_path(px, py) > 58:
                    pebble(px, py, dice.uniform(8, 15))
            if dice.random() < 0.75:
                w = dice.uniform(16, 34)
                y = self.at(x) + dice.uniform(-14, 20)
                lie(y, 20, path(f"M{number(x - w)} {number(y)}q{number(w / 2)} -7 {number(w)} 0t{number(w)} 0", stroke="#fff",
                                stroke_width=3.5, stroke_linecap="round", opacity=0.75))
            if x % 3 == 0:
                alive["glint"].append((x, HEIGHT - self.at(x)))
            taken.append((x, self.at(x), self.wide * 0.72))

    def bridge(self):
        """Where the path crosses, along the path."""
        y = min(range(int(self.y + min(0, self.rise) - 100), int(self.y + max(0, self.rise) + 100)), key=lambda y: abs(self.at(way(y)) - y))
        turn = math.degrees(math.atan2(way(y + 8) - way(y - 8), 16))
        long, wide, body = self.wide + 74, 104, ""
        planks = int(long / 19)
        for i in range(planks):
            top = -long / 2 + i * long / planks
            body += rect(-wide / 2 + dice.uniform(-3, 3), top, wide, long / planks - 2.5, linear("#eec083", "#c98a4d"), r=4, stroke="#6d3f1d", stroke_width=2.5)
        for side in (-1, 1):
            x = side * (wide / 2 - 2)
            body += path(f"M{x} {-long / 2 - 4}V{long / 2 + 4}", stroke="#5c3316", stroke_width=15, stroke_linecap="round")
            body += path(f"M{x} {-long / 2 - 4}V{long / 2 + 4}", stroke="#d79c5c", stroke_width=9, stroke_linecap="round")
            for end in (-1, 0, 1):
                body += circle(x, end * long / 2, 12, "#5c3316") + circle(x, end * long / 2 - 2, 8.5, linear("#f6cf93", "#b87a40"))
        shadow = rect(-wide / 2, -long / 2 + 8, wide + 8, long, "#0e3c56", r=8, opacity=0.35, filter=blur(5))
        return y, move(way(y), y, shadow, body, turn=-turn)


def pebble(x, y, r):
    lie(y, 24, ellipse(x + 2, y + r * 0.35, r * 1.08, r * 0.7, "#2c6a3a", opacity=0.35) +
        ellipse(x, y, r, r * 0.72, linear("#f4f2ee", "#b9b4b6", "#8d8793"), stroke="#6f6a78", stroke_width=2))


def pond(x, y, rx):
    ry, rim = rx * 0.52, []
    for i in range(12):
        px, py = polar(i * 30, dice.uniform(0.92, 1.08))
        rim.append((x + px * rx, y + py * ry))
    d = smooth(rim)
    lilies = ""
    for lx, ly, s in ((-0.45, 0.15, 1), (-0.2, 0.42, 0.75), (0.4, -0.2, 0.85)):
        px, py = x + lx * rx, y + ly * ry
        lilies += path(f"M{number(px)} {number(py)}L{number(px + 24 * s)} {number(py - 7 * s)}A{25 * s} {14 * s} 0 1 1 {number(px + 22 * s)} {number(py + 8 * s)}Z",
                       linear("#8fe06a", "#3f9f4c"), stroke="#2a7a3c", stroke_width=2.5, stroke_linejoin="round")
    px, py = x - 0.45 * rx, y + 0.1 * ry
    lilies += "".join(ellipse(px + dx, py - 6, 6, 11, "#ffd3ea", turn, stroke="#e072a8", stroke_width=1.5) for dx, turn in ((-9, -45), (9, 45), (-4, -18), (4, 18)))
    lie(y, ry + 50, group(
        path(d, stroke="#3d8f4c", stroke_width=46, opacity=0.35, filter=blur(9)), path(d, "#e7c98a", stroke="#e7c98a", stroke_width=24),
        path(d, linear("#2f8fc9", "#4fb8e6", "#8fe0f8"), stroke="#b98f52", stroke_width=7),
        *(path(f"M{number(x + a * rx)} {number(y + b * ry)}q16 -7 32 0t32 0", stroke="#fff", stroke_width=3.5, stroke_linecap="round", opacity=0.7)
          for a, b in ((-0.1, -0.45), (0.1, 0.2), (-0.7, -0.1))), lilies))
    alive["glint"] += [(x - rx * 0.3, HEIGHT - y + ry * 0.3), (x + rx * 0.45, HEIGHT - y - ry * 0.3)]
    taken.extend(((x, y, rx * 1.05), (x, y + 90, rx * 1.05)))  # no crown hides it


BROOKS = (Brook(3150, 190, 38), Brook(900, -170, 44))
for brook in BROOKS:
    brook.draw()
for y, rx in ((4330, 92), (2080, 100)):  # on the side where the path leaves room
    x = 118 if way(y) > WIDTH / 2 else WIDTH - 118
    pond(x, y, rx)


# The path, worn into the grass, and its pebbles.

line = smooth([(way(y), y) for y in range(-400, HEIGHT + 401, 40)], closed=False)
TRODDEN = (*(("#2f7f45", 122 - i * 5, 0.07) for i in range(6)), ("#b07a40", 92, 1), ("#dcb06e", 85, 1),
           *(("#f2d79c", 78 - i * 3, 0.3) for i in range(6)), *(("#fff2cc", 56 - i * 7, 0.22) for i in range(6)))
ground.append((None, None, group(*(path(line, stroke=colour, stroke_width=wide, opacity=opacity) for colour, wide, opacity in TRODDEN))))
for y in range(0, HEIGHT, 9):
    x, side = way(y), dice.choice((-1, 1))
    if dice.random() < 0.35:
        lie(y, 14, ellipse(x + dice.uniform(-34, 34), y, dice.uniform(3, 7), dice.uniform(2, 4), "#d0a263", opacity=0.6))
    if dice.random() < 0.3:
        px = x + side * dice.uniform(44, 52)
        if all(abs(brook.at(px) - y) > 70 for brook in BROOKS):
            pebble(px, y, dice.uniform(6, 11))
for brook in BROOKS:
    y, drawing = brook.bridge()
    lie(y, 150, drawing)


# What stands in the grove.

OAKS = (("#b8ea6a", "#4fae47", "#2c7f3d", "#7a4d26"), ("#8fe08a", "#35a06a", "#1f7353", "#6d4526"), ("#d8f07a", "#7cbf3a", "#4a8a2c", "#7a4d26"))
BLOSSOM = (("#ffe0ee", "#ff9cc6", "#d8609a", "#7a4338"), ("#fff2c0", "#ffc95a", "#dd8f2e", "#7a4d26"))


def oak(x, y, ramps=OAKS, low=52, high=76):
    size = dice.uniform(low, high)
    stand(x, y, size * 3.4, shade(x, y, size * 1.25) + tree(x, y - size * 1.8, size, dice.choice(ramps), dice.randrange(999)))


def shrub(x, y):
    size = dice.uniform(26, 40)
    body = bush(x, y - size * 0.7, size, dice.choice(OAKS), dice.randrange(999))
    berries = "".join(circle(*polar(dice.uniform(0, 360), size * dice.uniform(0.2, 0.8), x, y - size * 0.7), 4.5, dice.choice(("#ff6a8a", "#ffd94a")),
                             stroke="#a8324e", stroke_width=1.2) for _ in range(dice.choice((0, 6))))
    stand(x, y, size * 2.2, shade(x, y, size * 1.2) + body + berries)


PLUME = ("M0 4C-8 -22 -40 -40 -43 -84L-30 -78C-48 -104 -46 -142 -32 -166L-24 -156C-24 -182 -6 -202 12 -202C34 -200 44 -172 40 -146L31 -150"
         "C42 -124 38 -92 28 -74L19 -82C26 -54 12 -24 0 4Z")


def plume(x, y, turn, scale, ramp, spot):
    put = dict(x=x, y=y, turn=turn, scale=scale)
    barbs = "".join(f"M{dx} {dy}L{dx - 22} {dy - 20}M{dx} {dy}L{dx + 20} {dy - 22}" for dx, dy in ((-2, -42), (-4, -66), (-4, -90), (-3, -114)))
    return (glossy(placed(PLUME, **put), ramp, line=4.5, depth=10) +
            path(placed(barbs, **put), stroke=ramp.dark, stroke_width=4, stroke_linecap="round", opacity=0.45) +
            path(placed("M0 0C-8 -40 -6 -100 2 -140", **put), stroke=ramp.light, stroke_width=6, stroke_linecap="round") +
            path(placed("M4 -188C22 -188 26 -164 20 -150C14 -138 -4 -136 -10 -148C-16 -164 -8 -186 4 -188Z", **put), spot.main, stroke=ramp.light, stroke_width=5) +
            path(placed("M5 -174C13 -174 14 -163 11 -157C7 -151 -1 -153 -2 -159C-3 -166 0 -173 5 -174Z", **put), "#fff", opacity=0.85))


def plumes(x, y):
    """Giant feathers that grow like palms: the grove is named after them."""
    ramps = dice.sample((PINK, GOLD, PURPLE, TEAL, ORANGE), 3)
    body = "".join(plume(x + dx, y, turn + dice.uniform(-5, 5), scale, ramp, spot)
                   for dx, turn, scale, ramp, spot in ((-10, -36, 0.6, ramps[0], YELLOW), (10, 34, 0.64, ramps[1], ramps[0]), (0, -3, 0.86, ramps[2], ramps[1])))
    stand(x, y, 190, shade(x, y + 4, 62) + body + bush(x, y - 2, 20, OAKS[0], dice.randrange(99)))


def lantern(x, y):
    side = 1 if way(y) > x else -1
    top = y - 128
    post = path(f"M{x} {y}V{top + 22}Q{x} {top} {x + side * 20} {top}H{x + side * 34}", stroke="#4e2712", stroke_width=14, stroke_linecap="round")
    post += path(f"M{x} {y}V{top + 22}Q{x} {top} {x + side * 20} {top}H{x + side * 34}", stroke="#b9763e", stroke_width=8, stroke_linecap="round")
    lx, ly = x + side * 34, top + 34
    lamp = (path(f"M{lx} {top}V{ly - 20}", stroke="#4e2712", stroke_width=4) +
            glossy(box(lx - 17, ly - 18, 34, 40, 12), YELLOW._replace(light="#fffbe0", main="#ffe27a", dark="#ffb43c"), line=4, depth=6) +
            path(f"M{lx - 20} {ly - 16}Q{lx} {ly - 36} {lx + 20} {ly - 16}Z", linear(RED.light, RED.main, RED.dark), stroke=RED.line, stroke_width=4, stroke_linejoin="round") +
            rect(lx - 13, ly + 20, 26, 7, RED.main, r=3, stroke=RED.line, stroke_width=3))
    stand(x, y, 190, shade(x, y, 30) + circle(lx, ly, 88, radial((0, "#fff3b0", 0.55), (0.5, "#ffe27a", 0.2), (1, "#ffe27a", 0))) + post + lamp)
    alive["lantern"].append((lx, HEIGHT - ly))


def mushrooms(x, y):
    def one(px, py, s, ramp):
        cap = f"M{-26 * s} 0C{-28 * s} {-34 * s} {28 * s} {-34 * s} {26 * s} 0C{16 * s} {8 * s} {-16 * s} {8 * s} {-26 * s} 0Z"
        dots = "".join(ellipse(dx * s, dy * s, 5 * s, 4 * s, "#fff") for dx, dy in ((-12, -10), (4, -17), (15, -6)))
        return move(px, py, rect(-8 * s, -4 * s, 16 * s, 26 * s, linear("#fffaf0", "#e0c9a8"), r=6 * s, stroke="#8a6a48", stroke_width=2.5),
                    move(0, -2 * s, path(cap, linear(ramp.light, ramp.main, ramp.dark), stroke=ramp.line, stroke_width=3), dots))
    ramp = dice.choice((RED, PURPLE, ORANGE))
    stand(x, y, 60, shade(x, y + 4, 34) + one(x + 20, y - 16, 0.7, ramp) + one(x - 6, y - 22, 1.05, ramp))


def rocks(x, y):
    def one(px, py, r, seed):
        roll = random.Random(seed)
        d = smooth([polar(i * 45, r * roll.uniform(0.84, 1.1) * (0.75 if i in (3, 4, 5) else 1), px, py) for i in range(8)], tension=0.5)
        return path(d, linear("#eceaf2", STONE.main, "#83809a"), stroke="#5d5a74", stroke_width=3) + \
            ellipse(px - r * 0.25, py - r * 0.4, r * 0.4, r * 0.2, "#fff", -20, opacity=0.6)
    stand(x, y, 60, shade(x, y, 44) + one(x + 24, y - 12, 16, dice.randrange(99)) + one(x - 6, y - 18, 26, dice.randrange(99)))


def flowers(x, y):
    colour, heart = dice.choice((("#ffffff", "#ffc22e"), ("#ffb3d4", "#fff0a0"), ("#ffe25a", "#f08a1e"), ("#cfa8ff", "#fff0a0"), ("#9fd8ff", "#fff6c0")))
    body = ""
    for py, px in sorted((dice.uniform(-26, 26), dice.uniform(-44, 44)) for _ in range(9)):
        r = dice.uniform(4.6, 7.4)
        body += path(f"M{number(x + px)} {number(y + py)}v{number(r * 1.9)}", stroke="#2f8a43", stroke_width=2.6)
        body += "".join(circle(*polar(i * 72, r, x + px, y + py), r * 0.72, colour) for i in range(5)) + circle(x + px, y + py, r * 0.6, heart)
    stand(x, y, 50, ellipse(x, y + 8, 52, 26, radial((0, "#2f8a43", 0.3), (1, "#2f8a43", 0))) + body)
    alive["flower"].append((x, HEIGHT - y))


def birdhouse(x, y):
    ramp = dice.choice((TEAL, RED, PURPLE))
    wall, roof = linear("#ffe6b8", "#e9b873"), linear(ramp.light, ramp.main, ramp.dark)
    body = (path(f"M{x} {y}V{y - 90}", stroke="#4e2712", stroke_width=17, stroke_linecap="round") + path(f"M{x} {y}V{y - 90}", stroke="#b9763e", stroke_width=10, stroke_linecap="round") +
            rect(x - 40, y - 166, 80, 84, wall, r=9, stroke="#7f4520", stroke_width=4.5) + circle(x, y - 130, 17, "#5c3316") + circle(x, y - 127, 13, "#2e1409") +
            rect(x - 5, y - 104, 10, 16, "#b9763e", r=4, stroke="#7f4520", stroke_width=3) +
            path(f"M{x - 58} {y - 158}L{x} {y - 214}L{x + 58} {y - 158}Q{x} {y - 178} {x - 58} {y - 158}Z", roof, stroke=ramp.line, stroke_width=5, stroke_linejoin="round"))
    stand(x, y, 225, shade(x, y, 46) + body)


# Lanterns light the path's outer bends.
for i in range(12):
    y = (i + 0.5) * HEIGHT / 12
    if not on_one_page(y, 150):
        y += 150
    side = 1 if way(y) > WIDTH / 2 else -1
    for x in (way(y) + side * 116, way(y) - side * 116):
        if 20 < x < WIDTH - 20 and free(x, y, 30, off_path=60):
            taken.append((x, y, 34))
            lantern(x, y)
            break

scatter(4, 74, birdhouse, even=True, off_path=16, high=130, whole=220)
scatter(13, 62, plumes, even=True, off_path=26, high=100, whole=190)
scatter(70, 62, oak, sides=True, off_path=40, high=115)
scatter(24, 54, lambda x, y: oak(x, y, BLOSSOM, 44, 60), off_path=36, high=90)
scatter(70, 34, shrub, off_path=46)
scatter(18, 34, mushrooms, off_path=44)
scatter(18, 36, rocks, off_path=44)
scatter(80, 40, flowers, off_path=42)


def page(index):
    """Pages are counted from the bottom."""
    top = HEIGHT - (index + 1) * PAGE_HEIGHT

    def cut(low, high, drawing):
        if low is None:
            return drawing
        return "".join(move(0, shift, drawing) for shift in (-HEIGHT, 0, HEIGHT) if low + shift < top + PAGE_HEIGHT and high + shift > top)

    standing = sorted((foot + shift, low + shift, high + shift, move(0, shift, drawing) if shift else drawing)
                      for foot, low, high, drawing in things for shift in (-HEIGHT, 0, HEIGHT))
    return move(0, -top, rect(0, 0, WIDTH, HEIGHT, GRASS), *(
        cut(*part) for part in ground), *(drawing for _, low, high, drawing in standing if low < top + PAGE_HEIGHT and high > top))


for index in range(PAGES):
    picture(f"map/map{index + 1}.png", WIDTH, PAGE_HEIGHT, page(index))
text("data/map_life.json", json.dumps({kind: [{"x": round(x), "y": round(y % HEIGHT)} for x, y in spots] for kind, spots in alive.items()}) + "\n")


# What moves there. Butterflies and the bird are seen from above and flap by being squeezed.

picture("map/life/light.png", 190, 190, circle(95, 95, 95, radial((0, "#fff3b0", 0.55), (0.35, "#ffd76a", 0.28), (1, "#ffb83a", 0))))
picture("map/life/glint.png", 40, 40, circle(20, 20, 12, radial((0, "#fff", 0.9), (1, "#fff", 0))), path(star(4, 19, 3.4, 20, 20), "#fff"))
picture("map/life/cloud.png", 380, 210, *(ellipse(x, y, rx, ry, radial((0.2, "#0f4a3a", 0.16), (1, "#0f4a3a", 0)))
                                          for x, y, rx, ry in ((150, 110, 150, 80), (250, 90, 130, 80), (220, 140, 120, 66))))
for number, ramp in enumerate((PINK, GOLD, PURPLE), 1):
    wings = "M0 -2C-6 -20 -24 -20 -23 -7C-23 0 -16 3 -10 3C-18 5 -18 16 -10 16C-4 16 0 9 0 4C0 9 4 16 10 16C18 16 18 5 10 3C16 3 23 0 23 -7C24 -20 6 -20 0 -2Z"
    picture(f"map/life/butterfly{number}.png", 56, 46, path(placed(wings, 28, 23), linear(ramp.light, ramp.main, ramp.dark), stroke=ramp.line, stroke_width=2.6, stroke_linejoin="round"),
            *(circle(28 + side * 14, 15, 3.2, "#fff", opacity=0.85) for side in (-1, 1)), path("M28 14V38", stroke=ramp.line, stroke_width=4, stroke_linecap="round"))
picture("map/life/bird.png", 92, 84, ellipse(46, 66, 30, 8, radial((0, "#1d5b2e", 0.3), (1, "#1d5b2e", 0))),
        path("M40 34C30 16 14 6 4 6C12 18 18 34 32 42ZM44 40C40 56 28 70 18 74C34 74 50 62 56 44Z", linear(PLUMAGE.light, PLUMAGE.main), stroke=PLUMAGE.line, stroke_width=3.5, stroke_linejoin="round"),
        path("M8 46C22 34 50 26 68 32C76 34 78 42 72 46C56 54 28 52 8 46Z", linear(PLUMAGE.light, PLUMAGE.main, PLUMAGE.dark), stroke=PLUMAGE.line, stroke_width=3.5, stroke_linejoin="round"),
        path("M74 37L86 40L74 43Z", ORANGE.main, stroke=ORANGE.line, stroke_width=2.5, stroke_linejoin="round"), circle(67, 38, 2.6, "#2c1630"))


# The single-screen map: one page's meadow, and its button.

picture("map/map_bg1.png", WIDTH, PAGE_HEIGHT, page(1))
picture("map/level_btn.png", 290, 112, button(290, 112, GREEN))
