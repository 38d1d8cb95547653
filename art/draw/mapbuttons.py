"""What stands on the map's path: level buttons, their stars and light, the player's bubble."""

from bird import WIDTH as BIRD_WIDTH, beak, beak_open, bird, eyes, laugh
from mapicons import crown
from out import picture
from particles import NORMAL, burst, particles
from style import BLUE, CREAM, GOLD, WOOD, YELLOW, Ramp, gloss, glossy
from svg import circle, clip, ellipse, group, linear, move, oval, path, polar, radial, rect, star

BUTTON = (82, 92)
CORAL = Ramp("#ffc08a", "#ff7d4d", "#e04a32", "#8a2418")
SLATE = Ramp("#dfe6e4", "#a9b9b8", "#7c8f92", "#46585e")


def pebble(ramp, rim=CREAM, face=""):
    """A round button that lies on the path: seen a little from the front, so its side shows below."""
    x, y, r = 41, 43, 38
    scallops = "".join(circle(*polar(i * 30 + 15, r - 6.5, x, y), 3, ramp.light, opacity=0.9) for i in range(12))
    return (ellipse(x, 84, 36, 8, "#3d2a12", opacity=0.3) +
            path(oval(x, y + 7, r + 1), ramp.line) + path(oval(x, y + 5.5, r - 2.5), ramp.dark) +
            path(oval(x, y, r + 1), ramp.line) + path(oval(x, y, r - 2.5), linear("#ffffff", rim.main, rim.dark)) +
            circle(x, y, r - 8, ramp.line) + circle(x, y, r - 10.5, linear(ramp.light, (0.45, ramp.main), ramp.dark)) +
            path(f"M{x - 22} {y - 4}A23 23 0 0 1 {x + 22} {y - 4}Q{x} {y - 16} {x - 22} {y - 4}Z", linear((0, "#fff", 0.85), (1, "#fff", 0.1))) + face)


def padlock():
    return (path("M33 40V33C33 22 49 22 49 33V40", stroke=SLATE.line, stroke_width=9) + path("M33 40V33C33 22 49 22 49 33V40", stroke="#f3f7f6", stroke_width=4.5) +
            rect(27, 37, 28, 22, SLATE.line, r=7) + rect(29.5, 39.5, 23, 17, linear("#ffffff", "#c9d4d3"), r=5) +
            circle(41, 46.5, 3.4, SLATE.line) + path("M41 47V52", stroke=SLATE.line, stroke_width=3, stroke_linecap="round"))


picture("map/level_normal.png", *BUTTON, pebble(CORAL))
picture("map/level_blue.png", *BUTTON, pebble(BLUE, GOLD))
picture("map/level_Unlock.png", *BUTTON, pebble(SLATE, SLATE, padlock()))

# The road's end, for who has won all levels: a crown on the button and a sign below it.
picture("map/end_crown.png", 54, 48, move(27, 25, *crown(), scale=0.4))
picture("map/end_sign.png", 136, 40, ellipse(68, 35, 60, 5, "#3d2a12", opacity=0.3), rect(1, 1, 134, 35, WOOD.line, r=17),
        rect(4, 4, 128, 29, linear(WOOD.light, WOOD.main), r=14), rect(7, 7, 122, 23, linear("#fffaf0", CREAM.main), r=11))


# Stars below a button, turned as they stand in a bow.
for number, turn in ((1, -14), (2, 0), (3, 14)):
    size = 40
    picture(f"map/img_star_map{number}.png", size, size,
            glossy(star(5, 13.5, 6.8, size / 2, size / 2 + 1, turn), YELLOW, line=4, depth=3), gloss(size / 2 - 3, size / 2 - 4, 3.5, 2, -25))


# The bubble stands on its tip; the head's middle is at 0.6 of its height.
WIDE, HIGH = 104, 122
BUBBLE = "M52 118C46 108 38 101 30 96C14 88 5 72 5 52C5 25 26 4 52 4C78 4 99 25 99 52C99 72 90 88 74 96C66 101 58 108 52 118Z"
picture("map/bubble.png", WIDE, HIGH, path(BUBBLE, WOOD.line, stroke=WOOD.line, stroke_width=5, stroke_linejoin="round"),
        path(BUBBLE, linear("#ffffff", "#fff3d6", "#ffd98a")), circle(52, 49, 40, linear("#7f4520", "#e0a468")), circle(52, 50, 37, linear("#bdeaf7", "#e9fbd0")))


def avatar(back, look):
    return group(circle(38, 38, 37, linear(*back)), move(38 - BIRD_WIDTH * 0.17, -7, bird(*look), scale=0.34), clip_path=clip(circle(38, 38, 37, "#000")))


LOOKS = ((("#bdeaf7", "#e9fbd0"), (beak, eyes)), (("#ffd9ec", "#fff0c8"), (beak_open, laugh)), (("#e4d4ff", "#bfe4ff"), (beak_open, eyes)),
         (("#fff0b0", "#ffc98a"), (beak, laugh)))
for number, (back, look) in enumerate(LOOKS, 1):
    picture(f"Icon/avatar_icon_{number}.png", 76, 76, avatar(back, look))


# The light of the level that comes next, and the burst when one opens. Units are the map's.
particles("Effect/MapButtonFocus", count=3, life=(2.1, 0), size=(88, 0), end=(170, 0), speed=(0, 0), start=(1, 1, 1, 1), finish=(1, 1, 1, 0),
          texture="focusRing.png", blend=NORMAL)
picture("Effect/focusRing.png", 160, 160, circle(80, 80, 80, radial((0.55, "#8fe6ff", 0), (0.7, "#2a9df4", 0.85), (0.78, "#fff"), (0.84, "#fff"), (0.92, "#1f8bf0", 0.9), (1, "#1f8bf0", 0))))
particles("Effect/MapButtonOpen", **burst(30, 0.08, 0.8), size=(38, 12), end=(8, 4), speed=(230, 80), gravity=(0, -180), turned=(0, 180), texture="star.png", blend=NORMAL)
picture("Character/head.png", 76, 76, avatar(*LOOKS[0]))  # for a player whose own is missing
