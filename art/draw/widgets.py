"""What windows are made of: buttons, boards, switches, the hint bubble. `button` and `board` serve any
other window too."""

import math

from out import picture
from style import BLUE, CREAM, GOLD, GREEN, NIGHT, ORANGE, RED, SKY, WOOD, YELLOW, Ramp, gloss, glossy
from svg import blur, circle, ellipse, group, linear, move, path, polar, rect, star

TEAL = Ramp("#9af0dc", "#2cc7a6", "#0f8f7c", "#075a52")
LIME = Ramp("#f0ff9e", "#b4e234", "#6fae17", "#3d6a0b")
GREY = Ramp("#e6e6ea", "#b4b6c0", "#83868f", "#53565f")


def button(width, height, ramp, r=None):
    """A pill with a lip below: it looks as if it could go down."""
    r = r or height * 0.42
    lip = height * 0.09
    return (rect(1, 1, width - 2, height - 2, ramp.line, r=r) +
            rect(5, 5, width - 10, height - 10, ramp.dark, r=r - 4) +
            rect(5, 5, width - 10, height - 10 - lip, linear(ramp.light, (0.42, ramp.main), (0.9, ramp.main), ramp.dark), r=r - 4) +
            rect(12, 9, width - 24, height * 0.3, linear((0, "#fff", 0.75), (1, "#fff", 0.08)), r=height * 0.15))


def board(width, height, header=0, frame=20):
    """A cream panel in a wooden frame; `header` is how much of its top a coloured title band takes."""
    sink = frame - 4
    title = (rect(frame, frame, width - 2 * frame, header, linear("#ffe08a", "#ffc043"), r=26) +
             rect(frame, frame + header / 2, width - 2 * frame, header / 2, linear("#ffd067", "#ffc043")) +
             rect(frame, frame + header, width - 2 * frame, 5, "#e2912a", opacity=0.8) +
             rect(frame + 14, frame + 6, width - 2 * frame - 28, header * 0.32, linear((0, "#fff", 0.6), (1, "#fff", 0.05)), r=12)) if header else ""
    return (rect(1, 1, width - 2, height - 2, WOOD.line, r=46) +
            rect(6, 6, width - 12, height - 12, linear(WOOD.light, (0.3, WOOD.main), WOOD.dark), r=41) +
            rect(42, 8, width - 84, 7, linear((0, "#fff", 0.5), (1, "#fff", 0)), r=3.5) +
            rect(sink, sink, width - 2 * sink, height - 2 * sink, WOOD.line, r=31) +
            rect(frame, frame, width - 2 * frame, height - 2 * frame, linear("#fffaf0", CREAM.main, "#f8e2b8"), r=27) + title)


def cross(size, ramp=RED):
    c, arm = size / 2, size * 0.17
    bars = f"M{c - arm} {c - arm}L{c + arm} {c + arm}M{c + arm} {c - arm}L{c - arm} {c + arm}"
    return (button(size, size, ramp, size / 2) +
            path(bars, stroke=ramp.line, stroke_width=size * 0.2, stroke_linecap="round") +
            path(bars, stroke="#fff", stroke_width=size * 0.125, stroke_linecap="round"))


def coin(size):
    c, r = size / 2, size * 0.46
    rim = f"M{c - r} {c}A{r} {r} 0 1 1 {c + r} {c}A{r} {r} 0 1 1 {c - r} {c}Z"
    return (glossy(rim, GOLD, line=size * 0.03, depth=size * 0.09) +
            circle(c, c, r * 0.7, linear("#f7a81c", "#ffd95a")) +
            path(star(5, r * 0.52, r * 0.26, c, c + 1), "#fff6bf", stroke="#d27a08", stroke_width=size * 0.03, stroke_linejoin="round") +
            gloss(c - r * 0.5, c - r * 0.56, r * 0.24, r * 0.13, -40))


# A skin's ends and middle are cut from one long button.
HEIGHT, END, MIDDLE = 96, 56, 16
SKINS = {"red": RED, "green": GREEN, "blue": BLUE, "yellow": YELLOW._replace(main="#ffc81e", dark="#ee8d00"), "grey": GREY, "less_green": LIME}
for name, ramp in SKINS.items():
    whole = button(END * 2 + 160, HEIGHT, ramp)
    centre = "center" if name == "less_green" else "centre"
    for part, x, width in (("left", 0, END), (centre, END + 72, MIDDLE), ("right", END + 160, END)):
        picture(f"UI/Button/{name}_{part}_btn.png", width, HEIGHT, move(-x, 0, whole))

picture("window/common/btn_close.png", 76, 76, cross(76))
picture("window/msgbox/msg_board.png", 640, 470, board(640, 424, 80))  # what stands on it lies above the middle
picture("window/msgbox/btn_confirm.png", 232, 88, button(232, 88, TEAL))
picture("window/msgbox/btn_yes.png", 232, 88, button(232, 88, GREEN))
picture("window/goldmall/gold.png", 66, 66, coin(66))
picture("window/goldmall/jinbikuang.png", 214, 64,
        rect(1, 3, 212, 58, WOOD.line, r=29), rect(5, 7, 204, 50, linear("#f3d9a6", "#fff6e0"), r=25),
        rect(5, 7, 204, 10, linear((0, "#a9713a", 0.45), (1, "#a9713a", 0)), r=5))
picture("UI/Window/popup_msg_board.png", 720, 112,
        rect(0, 8, 720, 96, linear((0, "#495fa8", 0), (0.2, "#495fa8", 0.96), (0.8, "#495fa8", 0.96), (1, "#495fa8", 0), x2=1, y2=0)),
        *(rect(0, y, 720, 3, linear((0, "#cfe4ff", 0), (0.5, "#e8f3ff", 0.95), (1, "#cfe4ff", 0), x2=1, y2=0)) for y in (8, 101)))


# Switches: a round button with a sign; off it is grey and struck through.

def note(colour):
    return (path("M-14 22V-24L22 -32V14", stroke=colour, stroke_width=7.5, stroke_linejoin="round", stroke_linecap="round") +
            path("M-14 -19L22 -27", stroke=colour, stroke_width=10) +
            ellipse(-22, 23, 11, 8.5, colour, -18) + ellipse(14, 15, 11, 8.5, colour, -18))


def speaker(colour):
    waves = "".join(path(f"M{10 + i * 9} {-9 - i * 7}C{18 + i * 12} {-4 - i * 3} {18 + i * 12} {4 + i * 3} {10 + i * 9} {9 + i * 7}",
                         stroke=colour, stroke_width=6.5, stroke_linecap="round") for i in range(3))
    return path("M-34 -10H-20L-3 -25V25L-20 10H-34Z", colour, stroke=colour, stroke_width=5, stroke_linejoin="round") + waves


def phone(colour):
    shakes = "".join(path(f"M{side * x} -{high}Q{side * (x + 5)} 0 {side * x} {high}", stroke=colour, stroke_width=6, stroke_linecap="round")
                     for side in (1, -1) for x, high in ((25, 15), (36, 9)))
    return (rect(-16, -28, 32, 56, colour, r=7) + rect(-11, -20, 22, 36, "#5b8fd0", opacity=0.85) + circle(0, 22, 2.8, "#5b8fd0") + shakes)


def bell(colour):
    return (path("M0 -30C17 -30 22 -16 22 0C22 10 26 14 30 18H-30C-26 14 -22 10 -22 0C-22 -16 -17 -30 0 -30Z", colour,
                 stroke=colour, stroke_width=4, stroke_linejoin="round") + circle(0, 25, 7, colour) + circle(0, -32, 5, colour))


def sign(size, draw, ramp, off=False):
    c = size / 2
    strike = path(f"M{c - 30} {c - 34}L{c + 30} {c + 26}", stroke="#d84a4a", stroke_width=11, stroke_linecap="round") if off else ""
    return (button(size, size, ramp, size * 0.3) +
            move(c, c - 1, group(draw(ramp.line), opacity=0.55)) + move(c, c - 5, draw("#f4f4f6" if off else "#fff")) + strike)


SIGN = 128
for name, draw, ramp in (("game_music", note, ORANGE), ("game_soud", speaker, GREEN), ("game_vibrate", phone, BLUE)):
    picture(f"window/pause/{name}1.png", SIGN, SIGN, sign(SIGN, draw, ramp))
    picture(f"window/pause/{name}2.png", SIGN, SIGN, sign(SIGN, draw, GREY, off=True))
for name, draw in (("music", note), ("sound_effect", speaker), ("notification", bell)):
    picture(f"UI/setting_{name}.png", 104, 104, sign(104, draw, BLUE))
picture("UI/setting_close_flag.png", 44, 44, cross(44))


# The hint bubble: puffs that burst apart, their common shadow, and what points at the piece.
def puff(size, seed):
    c = size / 2
    lumps = [polar(seed * 37 + i * 360 / 6, c * 0.42, c, c) for i in range(6)]
    return (group(*(circle(x, y + 3, c * 0.55, SKY.dark) for x, y in lumps), opacity=0.5) +
            "".join(circle(x, y, c * 0.52, "#fff") for x, y in lumps) + circle(c, c, c * 0.6, "#fff") +
            ellipse(c, c * 1.35, c * 0.6, c * 0.3, SKY.light, opacity=0.8))


CLOUD = "UI/CloudBackground/cloud_bg_"
for i, size in enumerate((104, 104, 116, 116, 124), 1):
    picture(f"{CLOUD}{i}.png", size, size, puff(size, i))
for ending, colour in (("", NIGHT.main), ("1", "#8a4a1e")):
    picture(f"{CLOUD}shadow{ending}.png", 240, 150, ellipse(120, 75, 108, 62, colour, opacity=0.3, filter=blur(5)))
    picture(f"{CLOUD}arrow{ending}.png", 60, 48, path("M6 6H54L30 42Z", "#fff", stroke="#fff", stroke_width=8, stroke_linejoin="round"))
