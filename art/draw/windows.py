"""The windows of a level: their boards, buttons, stars and small signs. A board's picture is centred on what
stands on it, so places here count from the middle, y down."""

from bird import HEIGHT as BIRD_HEIGHT, WIDTH as BIRD_WIDTH, beak_open, bird, blink, feather, laugh, worry
from hud import blossom, leaf, sunk
from out import picture
from style import BLUE, CREAM, GOLD, GREEN, NIGHT, ORANGE, PINK, PURPLE, RED, WOOD, gloss, glossy
from svg import blur, circle, clip, group, linear, move, path, polar, radial, rect, star
from widgets import TEAL, board, button, coin
from words import word

BOARD = 620


def ribbon(y, width, ramp=RED):
    """A title's band, with its ends folded back."""
    half, high = width / 2, 47
    tails = "".join(path(f"M{side * (half - 34)} {y - high + 20}H{side * (half + 34)}L{side * (half + 14)} {y + 14}L{side * (half + 34)} {y + high + 12}H{side * (half - 34)}Z",
                         linear(ramp.main, ramp.dark), stroke=ramp.line, stroke_width=6, stroke_linejoin="round") for side in (-1, 1))
    return (tails + rect(-half, y - high, width, high * 2, ramp.line, r=22) +
            rect(-half + 5, y - high + 5, width - 10, high * 2 - 10, linear(ramp.light, (0.35, ramp.main), (0.8, ramp.main), ramp.dark), r=18) +
            rect(-half + 18, y - high + 9, width - 36, 16, linear((0, "#fff", 0.6), (1, "#fff", 0.05)), r=8))


def flowers(x, y, side):
    return ("".join(leaf(x, y, 90 - side * turn, 0.9) for turn in (20, 65, 110, 150)) +
            blossom(x, y, 19) + blossom(x - side * 24, y + 12, 13, ORANGE))


def perched(x, bottom, scale, *look):
    """The bird, its lower edge at `bottom`."""
    return move(x - BIRD_WIDTH * scale / 2, bottom - BIRD_HEIGHT * scale, bird(*look), scale=scale)


def window(name, top, bottom, title, width, behind="", inside="", ramp=RED, reach=None, corners=True):
    """A cream panel in wood from `top` to `bottom`, its title's ribbon, and what looks out behind it."""
    reach = reach or max(-top, bottom, -title + 60)
    picture(name, 700, reach * 2, move(350, reach,
            behind, move(-BOARD / 2, top, board(BOARD, bottom - top)), inside, ribbon(title, width, ramp),
            (flowers(-BOARD / 2 + 26, bottom - 18, -1) + flowers(BOARD / 2 - 26, bottom - 18, 1)) if corners else ""))


def rays(x, y, radius, count, colour):
    beams = "".join("M{} {}L{} {}L{} {}Z".format(x, y, *polar(i * 360 / count, radius, x, y), *polar((i + 0.5) * 360 / count, radius, x, y)) for i in range(count))
    return path(beams, radial((0, colour, 0.9), (0.45, colour, 0.6), (1, colour, 0), x=x, y=y, r=radius, units="userSpaceOnUse"))


window("window/win/window_board.png", -232, 285, -270, 440, perched(0, -290, 0.86, beak_open, laugh),
       rays(0, -84, 250, 14, "#ffdc7a"), reach=540)
window("window/addfivestep/window_board.png", -236, 400, -280, 380, perched(0, -300, 0.8, None, worry), ramp=PURPLE, reach=530)


def meadow():
    """The bird takes a nap."""
    grass = path("M-290 450V300C-200 276 -120 290 -60 282C20 270 120 296 190 280C230 272 256 282 290 290V450Z", linear("#a6dc6a", "#55b04c"))
    letters = "".join(word("z", x, y, size, "#fff", NIGHT.main, 5) for x, y, size in ((86, 256, 26), (110, 236, 33), (140, 212, 41)))
    return (grass + perched(0, 334, 0.54, None, blink) + letters +
            path("M-290 460V330C-180 314 -90 332 0 322C100 312 190 330 290 320V460Z", linear("#7ccb4a", "#3f9a3f")) +
            "".join(blossom(x, y, r, ramp) for x, y, r, ramp in ((-222, 318, 13, PINK), (-164, 312, 10, GOLD), (176, 306, 12, ORANGE), (226, 314, 10, PINK))))


window("window/pause/window_board.png", -232, 474, -270, 400, inside=group(sunk(-272, -124, 544, 184, 30, ("#ecca94", "#f6e0b4")), meadow(),
       clip_path=clip(rect(-290, -212, 580, 666, "#000", r=27))), ramp=BLUE, corners=False)


window("window/pause/window_setting_board.png", -166, 122, -180, 350, ramp=ORANGE)


def bunting(y, width, sag):
    """Little flags on a string."""
    flags = ""
    for i, ramp in enumerate((PINK, GOLD, TEAL, PURPLE, ORANGE, GREEN, PINK, GOLD, TEAL)):
        x = (i - 4) * width / 9.4
        top = y + sag * (1 - (2 * x / width) ** 2)
        flags += path(f"M{x - 22:.1f} {top:.1f}H{x + 22:.1f}L{x:.1f} {top + 42:.1f}Z", linear(ramp.light, ramp.main), stroke=ramp.line,
                      stroke_width=3.5, stroke_linejoin="round")
    return path(f"M{-width / 2} {y}Q0 {y + sag * 2} {width / 2} {y}", stroke=WOOD.line, stroke_width=5) + flags


# The panel at the level's start.
picture("game/target_display_board.png", 720, 1000, move(360, 500,
        rect(-308, -176, 616, 342, "#0a1a2a", r=50, opacity=0.6, filter=blur(14)),
        "".join(feather(x, -216, turn, 1.15, ramp, spot) for x, turn, ramp, spot in (
            (-96, -58, PURPLE, GOLD), (96, 58, GREEN, GOLD), (-56, -34, PINK, GOLD), (56, 34, BLUE, GOLD), (0, 2, GOLD, PINK))),
        move(-311, -186, board(622, 338, frame=28)), bunting(-150, 556, 22), sunk(-252, -70, 504, 176, 26, ("#ecca94", "#f6e0b4")),
        ribbon(-210, 400, ORANGE), flowers(-281, 132, -1), flowers(281, 132, 1)))

picture("window/win/goal_board.png", 460, 148, sunk(3, 3, 454, 142, 28, ("#ecca94", "#f6e0b4")))
picture("window/addfivestep/target_board.png", 500, 176, sunk(3, 3, 494, 170, 28, ("#ecca94", "#f6e0b4")))


# Buttons and what stands on them.
for name, width, ramp in (("btn_green", 268, GREEN), ("btn_blue", 268, BLUE), ("btn_green_l", 360, GREEN)):
    picture(f"window/common/{name}.png", width, 108, button(width, 108, ramp, 40))
picture("window/common/gold_bg.png", 96, 46, rect(0, 0, 96, 46, GREEN.line, r=23, opacity=0.55))
picture("window/common/icon_gold.png", 46, 46, coin(46))
picture("UI/general_gold_icon.png", 120, 120, coin(120))

bars = "".join(rect(x, 32, 13, 38, "#fff", r=6) for x in (31, 56))
picture("game/game_setting.png", 100, 100, button(100, 100, BLUE, 34), move(0, 3, group(bars.replace("#fff", BLUE.line), opacity=0.5)), bars)
# Below the board, though the game places the picture's middle on its last row.
picture("game/tap_to_continue.png", 220, 216, rect(2, 168, 216, 46, CREAM.main, r=23, opacity=0.85),
        word("Tap to skip", 110, 201, 29, CREAM.line, "none", 0))


# Ticks and crosses.
def tick(size):
    line = f"M{size * .2} {size * .54}L{size * .42} {size * .76}L{size * .82} {size * .26}"
    return (path(line, stroke=GREEN.line, stroke_width=size * 0.34, stroke_linecap="round", stroke_linejoin="round") +
            path(line, stroke=linear("#c8ff7a", "#45c02a"), stroke_width=size * 0.2, stroke_linecap="round", stroke_linejoin="round"))


def miss(size):
    a, b = size * 0.24, size * 0.76
    line = f"M{a} {a}L{b} {b}M{b} {a}L{a} {b}"
    return (path(line, stroke=RED.line, stroke_width=size * 0.34, stroke_linecap="round") +
            path(line, stroke=linear("#ff9d84", "#f2303a", x1=0, y1=0, x2=0, y2=size, units="userSpaceOnUse"), stroke_width=size * 0.2, stroke_linecap="round"))


picture("UI/general_yes_flag.png", 48, 48, tick(48))
picture("window/win/gou.png", 52, 52, tick(52))
picture("window/addfivestep/img_x.png", 48, 48, miss(48))


# Five more moves. The upper part stays free for the text above.
sparkles = "".join(path(star(4, r, r * 0.32, x, y), "#fff", stroke=GOLD.dark, stroke_width=3, stroke_linejoin="round")
                   for x, y, r in ((58, 150, 16), (302, 140, 19), (330, 216, 12), (32, 226, 11)))
picture("window/addfivestep/img_5moves.png", 360, 280,
        rays(180, 190, 150, 12, "#ffdc7a"), *(feather(180 + dx, 212, turn, 1.25, ramp, spot) for dx, turn, ramp, spot in
                                             ((-62, -62, PINK, GOLD), (62, 62, PURPLE, PINK), (-48, -34, GOLD, PINK), (48, 34, BLUE, GOLD))),
        rect(104, 134, 152, 124, GREEN.line, r=34), rect(110, 140, 140, 112, linear("#8be261", "#2f9f36"), r=29),
        rect(118, 145, 124, 32, linear((0, "#fff", 0.65), (1, "#fff", 0.05)), r=16),
        word("+5", 180, 228, 92, "#fff", CREAM.line, 16), sparkles)


# Stars: three slots, and what lands in them.
def big_star(size, turn, ramp):
    c = size / 2
    d = star(5, c * 0.86, c * 0.5, c, c * 1.04, turn)
    return glossy(d, ramp, line=size * 0.06, depth=size * 0.07)


SLOT = WOOD._replace(light="#c99a63", main="#d9ae78", dark="#e6c493", line="#9a6a3a")
for number, (size, turn) in enumerate(((158, -14), (186, 0), (158, 14)), 1):
    picture(f"window/maplevel/star_bg{number}.png", size, size, big_star(size, turn, SLOT))
    picture(f"window/maplevel/star{number}.png", size, size, big_star(size, turn, GOLD),
            gloss(size * 0.4, size * 0.36, size * 0.07, size * 0.12, 24 + turn))


# A run of wins is at stake.
picture("window/addfivestep/kuang1.png", 552, 226, rect(1, 1, 550, 224, ORANGE.line, r=36),
        rect(6, 6, 540, 214, linear("#ffb54a", "#f2860f"), r=31), rect(26, 106, 500, 100, "#fff3d6", r=24, opacity=0.92))
picture("window/addfivestep/jiantou.png", 64, 48, path("M6 18H32V6L58 24L32 42V30H6Z", ORANGE.main, stroke=ORANGE.line, stroke_width=5, stroke_linejoin="round"))
CROWN = "M12 78L6 30L30 48L48 12L66 48L90 30L84 78Z"
for number, ramp in enumerate((ORANGE, GREEN, BLUE, PURPLE, GOLD), 1):
    picture(f"window/crown/crown{number}.png", 96, 92, glossy(CROWN, ramp, line=5, depth=7),
            *(circle(x, y, 6, "#fff", stroke=ramp.line, stroke_width=3) for x, y in ((6, 28), (48, 10), (90, 28))), word(str(number), 48, 72, 30, "#fff", ramp.line, 6))
