"""What lies over the world map: the top bar's boards and icons, the cog and its menu, the features' buttons."""

from mapicons import map_icon
from out import picture
from style import BLUE, CREAM, GOLD, GREEN, ORANGE, PIECES, RED, WOOD, gloss, glossy
from svg import box, circle, group, linear, move, oval, path, placed, polar, rect
from widgets import GREY, button, coin, note, phone, sign, speaker
from words import word

HEART = "M0 42C-34 18 -46 0 -46 -18C-46 -34 -35 -43 -22 -43C-11 -43 -4 -37 0 -28C4 -37 11 -43 22 -43C35 -43 46 -34 46 -18C46 0 34 18 0 42Z"


def heart(size, ramp=RED):
    """Energy, everywhere in the game."""
    scale, c = size / 104, size / 2
    return (glossy(placed(HEART, c, c, 0, scale), ramp, line=size * 0.05, depth=size * 0.09) +
            gloss(c - 24 * scale, c - 25 * scale, 12 * scale, 7 * scale, -35))


def endless(x, y, scale, line):
    """The sign for "without end"."""
    eight = placed("M0 0C-9 -13 -30 -14 -30 0C-30 14 -9 13 0 0C9 -13 30 -14 30 0C30 14 9 13 0 0Z", x, y, 0, scale)
    return (path(eight, stroke=line, stroke_width=17 * scale, stroke_linejoin="round") +
            path(eight, stroke="#fff", stroke_width=9 * scale, stroke_linejoin="round"))


def bean(size):
    c = size / 2
    return (glossy(placed("M-30 -14C-34 -40 4 -48 24 -26C44 -4 38 34 14 38C-8 42 -6 18 -14 8C-20 0 -28 0 -30 -14Z", c, c, 0, size / 104), GREEN,
                   line=size * 0.05, depth=size * 0.08) + gloss(c - 6, c - size * 0.24, size * 0.1, size * 0.05, -10))


# The top bar.
BOARD = 222, 60
for name in ("energy", "gold"):
    width, height = BOARD
    picture(f"map/hud_{name}_board.png", width, height,
            rect(1, 1, width - 2, height - 2, WOOD.line, r=29), rect(5, 5, width - 10, height - 10, linear(WOOD.light, (0.4, WOOD.main), WOOD.dark), r=25),
            rect(10, 10, width - 20, height - 20, WOOD.line, r=20), rect(12, 12, width - 24, height - 24, linear("#f1d6a4", "#fff6e0"), r=18),
            rect(12, 12, width - 24, 9, linear((0, "#a9713a", 0.4), (1, "#a9713a", 0)), r=5),
            rect(40, 6, width - 80, 3, "#fff", r=1.5, opacity=0.45))
picture("map/hud_energy_icon.png", 80, 80, heart(80))
picture("map/hud_infinite_energy_icon.png", 80, 80, heart(80), endless(40, 37, 0.82, RED.line))
picture("map/hud_gold_icon.png", 72, 72, coin(72))
picture("map/hud_plus_button.png", 30, 30, glossy(oval(15, 15, 11), GREEN, line=3, depth=3),
        path("M15 9V21M9 15H21", stroke=GREEN.line, stroke_width=7, stroke_linecap="round"),
        path("M15 9V21M9 15H21", stroke="#fff", stroke_width=4, stroke_linecap="round"))
picture("UI/general_energy_icon.png", 72, 72, heart(72))
picture("UI/general_bean_icon.png", 72, 72, bean(72))


# The cog and the menu that grows out of it.
def cog(x, y, r, ramp):
    teeth = "".join(path("M{} {}L{} {}".format(*polar(i * 45, r * 0.7, x, y), *polar(i * 45, r * 1.12, x, y)), stroke=ramp, stroke_width=r * 0.42, stroke_linecap="round") for i in range(8))
    return teeth + circle(x, y, r * 0.66, "none", stroke=ramp, stroke_width=r * 0.46)


picture("map/map_setting.png", 105, 105, button(105, 105, BLUE, 36), group(cog(52.5, 54, 27, BLUE.line), opacity=0.5), cog(52.5, 50, 27, "#fff"))

PANEL = 113, 526  # its middle, 63 x 406, stretches
width, height = PANEL
picture("map/bg_map_setting.png", width, height, rect(1, 1, width - 2, height - 2, WOOD.line, r=38),
        rect(5, 5, width - 10, height - 10, linear(WOOD.light, (0.12, WOOD.main), (0.9, WOOD.main), WOOD.dark), r=34),
        rect(11, 11, width - 22, height - 22, WOOD.line, r=28),
        rect(13, 13, width - 26, height - 26, linear("#fffaf0", (0.1, CREAM.main), (0.9, CREAM.main), "#f8e2b8"), r=26))
for name, draw, ramp in (("music", note, ORANGE), ("sound", speaker, GREEN), ("vibrate", phone, BLUE)):
    picture(f"map/map_{name}1.png", 72, 72, move(0, 0, sign(128, draw, ramp), scale=72 / 128))
    picture(f"map/map_{name}2.png", 72, 72, move(0, 0, sign(128, draw, GREY, off=True), scale=72 / 128))


# Features' buttons.

def pack():
    """A full bag with a price tag."""
    tag = placed("M-24 -15L12 -15L28 0L12 15L-24 15Z", 106, 76, -14)
    return (glossy("M48 42C26 62 20 112 40 112H110C130 112 124 62 102 42Z", GREEN, line=5, depth=9),
            glossy("M46 20C58 28 66 16 75 24C84 16 92 28 104 20L98 42H52Z", GREEN, line=5, depth=5),
            rect(46, 36, 58, 12, linear(GOLD.light, GOLD.dark), r=6, stroke=GOLD.line, stroke_width=4), move(40, 56, coin(44)),
            glossy(tag, RED, line=4, depth=5), word("%", 101, 86, 26, "#fff", RED.line, 5))


def wheel():
    slices = "".join(path("M75 60L{} {}A44 44 0 0 1 {} {}Z".format(*polar(i * 60, 44, 75, 60), *polar(i * 60 + 60, 44, 75, 60)), ramp.main, stroke="#fff", stroke_width=2.5)
                     for i, ramp in enumerate(PIECES.values()))
    lights = "".join(circle(*polar(i * 30, 49, 75, 60), 3.4, "#fffbe0") for i in range(12))
    return (glossy(oval(75, 60, 53), GOLD, line=4, depth=7), circle(75, 60, 45, "#fff"), slices, lights,
            glossy(oval(75, 60, 12), GOLD, line=4, depth=4), glossy("M62 4H88L75 30Z", RED, line=4, depth=4))


def advert():
    strike = "M40 24L110 94"
    return (glossy(box(24, 24, 102, 78, 16), BLUE, line=5, depth=8), rect(36, 36, 78, 50, "#eaf7ff", r=8), word("AD", 75, 75, 40, BLUE.main, BLUE.line, 5),
            path(strike, stroke=RED.line, stroke_width=18, stroke_linecap="round"), path(strike, stroke=RED.main, stroke_width=10, stroke_linecap="round"))


for name, thing in (("salepack", pack()), ("spin", wheel()), ("removead", advert())):
    map_icon(f"icon_{name}", move(-84, -66, *thing, scale=1.1))
