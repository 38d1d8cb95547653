"""What the days bring: the run of wins, rewards for time played, and the week's calendar."""

from boosts import DRAWINGS, FOLDER, bomb, firefly, line_boost
from hud import sunk
from mapicons import crown
from out import picture
from style import BLUE, CREAM, GOLD, GREEN, ORANGE, PINK, PURPLE, RED, WOOD, glossy
from svg import box, circle, group, linear, move, oval, path, polar, rect
from widgets import GREY, button, coin, cross
from windows import perched, rays, ribbon, tick, window
from words import word

SAND = ("#ecca94", "#f6e0b4")


# The sign on whatever a video pays for.
def video(size):
    s = size / 64
    reels = "".join(circle(x * s, 16 * s, 12 * s, "#fff", stroke=BLUE.line, stroke_width=4 * s) + circle(x * s, 16 * s, 4 * s, BLUE.dark) for x in (18, 42))
    body = box(5 * s, 24 * s, 44 * s, 32 * s, 8 * s)
    lens = f"M{50 * s} {36 * s}L{61 * s} {28 * s}V{53 * s}L{50 * s} {45 * s}Z"
    return (path(lens, "#fff", stroke=BLUE.line, stroke_width=5 * s, stroke_linejoin="round") + reels +
            path(body, linear("#fff", "#dcecff"), stroke=BLUE.line, stroke_width=5 * s) +
            path(f"M{21 * s} {32 * s}L{35 * s} {40 * s}L{21 * s} {48 * s}Z", ORANGE.main, stroke=ORANGE.main, stroke_width=3 * s, stroke_linejoin="round"))


picture("window/common/icon_video.png", 64, 64, video(64))
picture("window/onlinereward/icon_video.png", 72, 72, video(72))


# The run of wins.
window("window/crown/window_board.png", -282, 415, -325, 440,
       perched(0, -338, 0.82) + move(0, -556, crown(), scale=0.62), sunk(-274, -222, 548, 466, 34, SAND), ramp=PURPLE, reach=620)


def combo_box(ramp, shade):
    return (rect(1, 2, 448, 124, ramp.line, r=30) + rect(5, 6, 440, 116, linear(*shade), r=26) +
            rect(18, 10, 414, 26, linear((0, "#fff", 0.75), (1, "#fff", 0.05)), r=13))


picture("window/crown/img_crownbox1.png", 450, 128, combo_box(WOOD._replace(line="#b9884a"), ("#fffaf0", "#fbe9c6")))
picture("window/crown/img_crownbox2.png", 450, 128, combo_box(GOLD, ("#fff6a8", "#ffc53a")))
picture("window/crown/jiantou.png", 66, 60, glossy("M8 20H30V8L58 30L30 52V40H8Z", GREEN, line=5, depth=6))
picture("window/crown/jiantou2.png", 40, 44, path("M8 8L30 22L8 36L14 22Z", ORANGE.main, stroke=ORANGE.line, stroke_width=4, stroke_linejoin="round"))

BAR = 34, 412
picture("window/crown/img_progress_crown.png", 46, 424, rect(0, 0, 46, 424, WOOD.line, r=23), rect(4, 4, 38, 416, linear("#b98a58", "#d9ae78", x2=1, y2=0), r=19))
picture("window/crown/img_progressbar_crown.png", *BAR,
        rect(0, 0, *BAR, linear(GREEN.light, GREEN.main, GREEN.dark, x2=1, y2=0), r=17), rect(7, 10, 7, BAR[1] - 20, "#fff", r=3.5, opacity=0.55))
for name, drawing in {"Icon/inspire_combo_power_line": line_boost(45), "Item/PaperPlane/swap_plane": firefly(45), "Item/SuperBomb/target": bomb(),
                      "Item/CrossFireworks/target": DRAWINGS[FOLDER + "boost_cross"]}.items():
    picture(name + ".png", 192, 192, group(*drawing, transform=f"scale({192 / 148})"))


# Rewards for time played.
window("window/onlinereward/window_board.png", -300, 415, -325, 440, perched(0, -338, 0.82),
       rays(0, -52, 270, 16, "#ffdc7a"), ramp=PINK, reach=600)
picture("window/onlinereward/dikuang.png", 500, 190, sunk(3, 3, 494, 184, 32, SAND))
picture("window/onlinereward/img_card.png", 200, 236, rect(1, 1, 198, 234, WOOD.line, r=30), rect(6, 6, 188, 224, linear(GOLD.light, GOLD.main), r=25),
        rect(16, 16, 168, 204, linear("#fffaf0", CREAM.main), r=18))
picture("window/onlinereward/btn_blue.png", 340, 116, button(340, 116, BLUE, 42))


def clock(x, y, r):
    ticks = "".join(path("M{:.1f} {:.1f}L{:.1f} {:.1f}".format(*polar(i * 90, r * 0.66, x, y), *polar(i * 90, r * 0.5, x, y)), stroke=WOOD.line, stroke_width=4, stroke_linecap="round") for i in range(4))
    return (glossy(oval(x, y, r), RED, line=5, depth=6) + circle(x, y, r * 0.76, linear("#fff", "#ffeccc")) + ticks +
            path(f"M{x} {y - r * 0.42}V{y}L{x + r * 0.3} {y + r * 0.16}", stroke=WOOD.line, stroke_width=5, stroke_linecap="round", stroke_linejoin="round"))


picture("window/onlinereward/shizhong.png", 230, 76, rect(22, 10, 204, 56, GREEN.line, r=28), rect(26, 14, 196, 48, linear(GREEN.main, "#7fd957"), r=24), clock(38, 38, 32))


# The week.
picture("window/checkin/title.png", 560, 130, move(280, 58, ribbon(0, 440, RED)), word("Daily Gifts", 280, 78, 58, CREAM.main, RED.line, 10))
picture("window/checkin/btn_close.png", 76, 76, cross(76))
picture("window/checkin/gou.png", 64, 64, tick(64))


def heap():
    return "".join(move(x, y, coin(size)) for x, y, size in ((8, 56, 78), (104, 56, 78), (56, 60, 82), (30, 14, 78), (84, 14, 78), (56, -6, 74)))


picture("window/checkin/big_gold.png", 162, 124, move(0, 5, heap(), scale=0.85))


def day_board(width, height, checked):
    frame, paper = (GREY, ("#f3ead8", "#e2d3b4")) if checked else (WOOD, ("#fffaf0", "#ffeec8"))
    head = (GREY if checked else ORANGE)
    return (rect(1, 1, width - 2, height - 2, frame.line, r=30) + rect(5, 5, width - 10, height - 10, linear(frame.light, frame.main), r=26) +
            rect(12, 12, width - 24, height - 24, linear(*paper), r=20) +
            path(f"M12 50V32A20 20 0 0 1 32 12H{width - 32}A20 20 0 0 1 {width - 12} 32V50Z", linear(head.light, head.main)))


for ending, checked in (("checked", True), ("nocheck", False)):
    picture(f"window/checkin/day_board_{ending}.png", 200, 190, day_board(200, 190, checked))
    picture(f"window/checkin/day7_board_{ending}.png", 624, 196, day_board(624, 196, checked))
