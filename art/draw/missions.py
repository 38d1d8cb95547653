"""Missions and level chests: the bars on the map, and their windows."""

from days import SAND, clock, heap
from hud import sunk
from out import picture
from style import BLUE, CREAM, GOLD, GREEN, ORANGE, RED, WOOD, glossy
from svg import box, circle, linear, move, path, rect
from widgets import button
from windows import window


def groove(width, height):
    """What a bar fills."""
    return rect(0, 0, width, height, WOOD.line, r=height / 2) + rect(4, 4, width - 8, height - 8, linear("#a87845", "#d9ae78"), r=height / 2 - 4)


def filling(width, height, ramp=GREEN):
    return (rect(0, 0, width, height, linear(ramp.light, ramp.main, ramp.dark), r=height / 2) +
            rect(height * .4, height * .16, width - height * .8, height * .2, "#fff", r=height * .1, opacity=0.6))


# The mission on the map: what to collect stands at the left, the reward at the right.
WIDTH, HEIGHT = 630, 96


def nest(x, ramp):
    return circle(x, HEIGHT / 2, 45, WOOD.line) + circle(x, HEIGHT / 2, 40, linear(ramp.light, ramp.main)) + circle(x, HEIGHT / 2, 33, linear("#fffaf0", CREAM.main))


picture("window/mission/mission_bar.png", WIDTH, HEIGHT, rect(60, 12, WIDTH - 120, 72, WOOD.line, r=30),
        rect(65, 17, WIDTH - 130, 62, linear(WOOD.light, (0.35, WOOD.main), WOOD.dark), r=26), rect(120, 20, WIDTH - 240, 5, "#fff", r=2.5, opacity=0.4),
        nest(80, BLUE), nest(WIDTH / 2 + 240, ORANGE))
picture("window/mission/progress_bar_bg.png", 356, 40, groove(356, 40))
picture("window/mission/progress_bar.png", 346, 30, filling(346, 30))
picture("window/mission/clock_board.png", 280, 70, rect(20, 8, 256, 54, GREEN.line, r=27), rect(24, 12, 248, 46, linear("#7fd957", "#35a838"), r=23),
        rect(44, 15, 210, 12, linear((0, "#fff", 0.5), (1, "#fff", 0.05)), r=6), clock(36, 35, 31))
picture("window/mission/daizi.png", 84, 32, rect(0, 0, 84, 32, GREEN.line, r=16), rect(4, 4, 76, 24, linear(GREEN.light, GREEN.main), r=12))

# Its window.
picture("window/mission/daily_frame2.png", 530, 300, sunk(3, 3, 524, 294, 34, SAND))
picture("window/mission/daily_frame.png", 150, 74, path("M6 37L24 8H126L144 37L126 66H24Z", linear(RED.light, RED.main, RED.dark), stroke=RED.line, stroke_width=6, stroke_linejoin="round"),
        rect(30, 13, 90, 12, linear((0, "#fff", 0.6), (1, "#fff", 0.05)), r=6))
picture("window/mission/daily_gift_gold.png", 200, 160, move(5, 12, heap()))
picture("window/mission/daily_progressbar.png", 380, 42, groove(380, 42))
picture("window/mission/daily_progressbar2.png", 370, 32, filling(370, 32))
picture("window/mission/img_clock_rewards.png", 250, 52, rect(12, 6, 234, 40, WOOD.line, r=20), rect(15, 9, 228, 34, linear(WOOD.main, WOOD.dark), r=17),
        move(0, 0, clock(38, 38, 32), scale=0.68))


# The chest on the map.
def chest():
    """A treasure chest with a golden lock, 100 wide."""
    lid, body = "M8 44C8 18 26 8 50 8C74 8 92 18 92 44Z", box(8, 42, 84, 46, 9)
    bands = "".join(rect(x, 0, 11, 100, linear(GOLD.light, GOLD.main, GOLD.dark), stroke=GOLD.line, stroke_width=3) for x in (20, 69))
    return (glossy(body, WOOD, line=5, depth=7, inside=bands) + glossy(lid, WOOD._replace(main="#c8803f"), line=5, depth=7, inside=bands) +
            rect(5, 40, 90, 9, linear(GOLD.light, GOLD.dark), r=4, stroke=GOLD.line, stroke_width=3.5) +
            glossy(box(39, 36, 22, 27, 6), GOLD, line=4, depth=4) + circle(50, 47, 3.6, GOLD.line) + rect(48.4, 48, 3.2, 8, GOLD.line, r=1.5))


picture("map/level_chest_btn.png", 280, 112, button(280, 112, ORANGE, 40))
picture("map/level_chest_icon.png", 100, 96, chest())
picture("map/level_chest_progress_bg.png", 140, 30, groove(140, 30))
picture("map/level_chest_progress_bar.png", 132, 22, filling(132, 22))
