"""The shop: its front, the rows of goods, and the windows that sell boosters and offers."""

from hud import sunk
from out import picture
from particles import particles
from rewards import gift
from style import BLUE, GOLD, GREEN, ORANGE, PINK, PURPLE, RED, WOOD, glossy
from svg import blur, circle, clip, group, linear, move, path, placed, radial, rect
from treasures import bag, basket, gem, heap, open_chest, sparkles
from widgets import board, button
from windows import perched, rays, window
from words import word

HOME = "window/goldmall/"
SAND = ("#ecca94", "#f6e0b4")


# The shop's front: a beam with a striped awning, which throws its shadow on the goods.
def front(beam):
    foot, stripe = beam + 50, 60
    cloth = "".join(path(f"M{x} {beam - 6}H{x + stripe}V{foot - 26}A{stripe / 2} 26 0 0 1 {x} {foot - 26}Z",
                         linear(*((RED.light, (0.4, RED.main), RED.dark) if i % 2 else ("#ffffff", (0.4, "#fff6e2"), "#e6cfae"))),
                         stroke=WOOD.line, stroke_width=4) for i, x in enumerate(range(0, 720, stripe)))
    planks = "".join(rect(0, y, 720, 3, WOOD.dark, opacity=0.6) for y in range(beam - 40, 8, -42))
    return (group(cloth.replace(WOOD.line, "#000"), opacity=0.3, filter=blur(5), transform="translate(0 9)"), cloth,
            rect(-4, -10, 728, beam + 10, WOOD.line), rect(-4, -10, 728, beam + 3, linear(WOOD.dark, (0.5, WOOD.main), WOOD.light)), planks,
            rect(0, beam - 14, 720, 5, linear((0, "#fff", 0.5), (1, "#fff", 0))),
            move(264, beam - 80, button(216, 70, ORANGE, 30)))


for folder, beam in (("", 126), ("iPhoneX/", 166)):
    picture(f"{HOME}{folder}mall_top.png", 720, beam + 62, *front(beam))


# Rows.
def row(width, height, light, line=WOOD.line):
    return (rect(2, 5, width - 4, height - 6, "#1d0a04", r=36, opacity=0.45) + rect(1, 1, width - 2, height - 7, line, r=36) +
            rect(6, 6, width - 12, height - 17, linear(WOOD.light, (0.4, WOOD.main), WOOD.dark), r=31) +
            rect(13, 13, width - 26, height - 31, linear(*light), r=25))


BIG, SMALL = (700, 298), (700, 124)
width, height = BIG
picture(HOME + "big_cell.png", width, height, row(width, height, ("#ffe48c", "#ffc247", "#f59a2a")),
        group(rays(140, 112, 330, 18, "#fff4b8"), clip_path=clip(rect(13, 13, width - 26, height - 31, "#000", r=25))),
        rect(16, height - 84, 412, 62, RED.line, r=28), rect(20, height - 80, 404, 54, linear(RED.light, (0.4, RED.main), RED.dark), r=24),
        rect(36, height - 77, 372, 14, linear((0, "#fff", 0.55), (1, "#fff", 0.03)), r=7))
width, height = SMALL
picture(HOME + "small_cell.png", width, height, row(width, height, ("#fffaf0", "#ffeecb", "#f8ddab")))
picture(HOME + "gold_board2.png", 364, 84, sunk(3, 3, 358, 78, 36, SAND))
picture(HOME + "item_board.png", 200, 188, rect(0, 0, 200, 188, ORANGE.line, r=32, opacity=0.75), rect(4, 4, 192, 180, linear("#fff6dc", "#fffdf6"), r=28),
        rect(4, 4, 192, 12, linear((0, "#a9713a", 0.3), (1, "#a9713a", 0)), r=6))
picture(HOME + "anniu.png", 222, 84, button(222, 84, GREEN, 36))
picture(HOME + "board_more.png", 440, 106, button(440, 106, RED, 46))
picture(HOME + "button_more.png", 66, 58, path("M12 12L33 30L54 12M12 30L33 48L54 30", stroke=RED.line, stroke_width=17, stroke_linecap="round", stroke_linejoin="round"),
        path("M12 12L33 30L54 12M12 30L33 48L54 30", stroke="#fff3c0", stroke_width=9, stroke_linecap="round", stroke_linejoin="round"))

picture(HOME + "gold_big.png", 136, 108, heap(68, 98, 124, 66, 17, 3), sparkles((24, 26, 10), (112, 34, 8)))
picture(HOME + "gold_lv8.png", 84, 64, heap(42, 58, 76, 38, 11, 3))
picture(HOME + "gold_lv7.png", 84, 64, heap(42, 58, 72, 30, 11, 5))

# What a pack looks like, as its name says: from a basket to a treasure.
WIDTH, HEIGHT, FOOT = 262, 204, 196
C = WIDTH / 2
PACKS = (
    (heap(C, FOOT, 190, 24, 13, 3), basket(C, FOOT - 5, 0.9, 34)),
    (heap(C, FOOT, 240, 30, 13, 3), basket(C, FOOT - 6, 1.14, 56), heap(C - 94, FOOT + 2, 62, 22, 12, 4), heap(C + 90, FOOT + 2, 70, 28, 12, 5)),
    (heap(C, FOOT, 230, 30, 13, 7), open_chest(C, FOOT - 8, 0.95, 40), heap(C - 86, FOOT + 3, 74, 22, 13, 4), heap(C + 84, FOOT + 3, 80, 26, 13, 5)),
    (heap(C, FOOT, 254, 44, 13, 7), open_chest(C, FOOT - 10, 1.06, 56, RED), heap(C - 88, FOOT + 3, 84, 36, 13, 4), heap(C + 86, FOOT + 3, 88, 40, 13, 5),
     gem(C - 98, FOOT - 24, 13, BLUE, -12)),
    (heap(C, FOOT, 258, 56, 14, 7), open_chest(C, FOOT - 12, 1.14, 66, PURPLE), heap(C - 84, FOOT + 4, 92, 44, 14, 4), heap(C + 84, FOOT + 4, 92, 48, 14, 5),
     gem(C - 96, FOOT - 30, 15, PINK, -12), gem(C + 62, FOOT - 38, 14, BLUE, 14), gem(C + 104, FOOT - 18, 13, GREEN, 8)),
    (heap(C, FOOT, 256, 44, 14, 3), bag(C, FOOT - 4, 1.22), heap(C - 84, FOOT + 3, 84, 34, 13, 4), heap(C + 84, FOOT + 3, 84, 38, 13, 5)),
)
for number, things in enumerate(PACKS, 1):
    glow = circle(C, 104, 100, radial((0, "#fffbe0", 0.9), (1, "#fff3b0", 0)))
    picture(f"{HOME}pack{number}.png", WIDTH, HEIGHT, glow, *things, sparkles((26, 40, 13), (236, 58, 11), (206, 18, 8)))


# Boosters for gold or for a video.
window("window/buy/window_board.png", -250, 396, -305, 420, perched(0, -322, 0.8),
       sunk(-190, -180, 380, 246, 40, SAND) + group(rays(0, -57, 190, 16, "#fff6cf"), clip_path=clip(rect(-182, -172, 364, 230, "#000", r=33))),
       ramp=ORANGE, reach=600)


# The offer with an end.
window("window/promotion/window_board.png", -275, 400, -310, 460, perched(0, -327, 0.8),
       sunk(-272, -190, 544, 276, 40, ("#ffd9a0", "#fff0cf")) + group(rays(0, -70, 290, 20, "#ffcf5e"), clip_path=clip(rect(-264, -182, 528, 260, "#000", r=33))),
       ramp=PURPLE, reach=620)
picture("window/promotion/zhaikuang.png", 544, 128, rect(1, 1, 542, 126, PURPLE.line, r=36), rect(6, 6, 532, 116, linear("#c98bf2", "#9a58d8"), r=31),
        rect(20, 10, 504, 24, linear((0, "#fff", 0.5), (1, "#fff", 0.03)), r=12))
TAG = 18.5  # degrees, as the game turns the prices
tag = placed("M-58 -44L48 -44C54 -44 56 -40 56 -36L56 36C56 40 54 44 48 44L-58 44L-80 0Z", 383, 138, TAG)
picture("window/promotion/baoxiang.png", 470, 330, heap(206, 314, 330, 46, 16, 7), open_chest(206, 304, 1.42, 58, RED),
        heap(96, 320, 130, 40, 16, 4), heap(316, 320, 130, 44, 16, 5), gem(70, 284, 18, BLUE, -10), gem(338, 280, 18, GREEN, 12),
        path("M286 128C300 92 318 96 322 116", stroke=WOOD.line, stroke_width=6), glossy(tag, GOLD, line=5, depth=7),
        circle(322, 117, 6, "#fff3d6", stroke=GOLD.line, stroke_width=4), sparkles((36, 60, 18), (120, 24, 12), (420, 250, 15)))
picture("window/promotion/xian.png", 76, 34, path("M4 7L72 27", stroke=RED.main, stroke_width=4, stroke_linecap="round"))


# The plain table of goods.
picture(HOME + "coinBuyButton.png", 690, 126, row(690, 126, ("#fffaf0", "#ffeecb")))
picture(HOME + "packBackground1.png", 690, 350, row(690, 350, ("#ffe9a8", "#ffc95e")), rect(20, 12, 650, 48, PINK.dark, r=22))
picture(HOME + "packBackground.png", 128, 51, rect(0, 0, 128, 51, WOOD.line, r=24), rect(4, 4, 120, 43, linear(*SAND), r=20))
picture(HOME + "20001.png", 250, 256, open_chest(125, 146, 0.9, 44))  # above the button
picture(HOME + "remove_ads.png", 110, 40, button(110, 40, BLUE, 18), word("No ads", 55, 28, 25, "#fff", BLUE.line, 4))


# A pack across the screen.
picture("UI/promotion/promotion_bg.png", 720, 150, rect(-8, 4, 736, 142, PURPLE.line), rect(-8, 10, 736, 130, linear(PURPLE.light, (0.4, PURPLE.main), PURPLE.dark)),
        rect(0, 14, 720, 20, linear((0, "#fff", 0.5), (1, "#fff", 0.02))))
picture("UI/promotion/btn_buy.png", 180, 90, button(180, 90, ORANGE, 38))


# A gift over the board, opened by a video.
BOX, LID = gift(PURPLE, GOLD)
AD = "UI/VideoAdvertisement/"
picture(AD + "ad_box5.png", 260, 260, circle(130, 130, 126, radial((0, "#fff7c8", 0.95), (0.6, "#ffe27a", 0.4), (1, "#ffe27a", 0))))
picture(AD + "ad_box4.png", 222, 222, move(0, 0, BOX, LID, scale=1.5))
picture(AD + "glitter.png", 40, 40, sparkles((20, 20, 16)))
particles(AD + "ads_gift_particle", count=18, duration=0.9, life=(0.8, 0.2), size=(40, 14), end=(6, 4), speed=(170, 70), texture="glitter.png")
