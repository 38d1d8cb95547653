"""Energy is a heart: its goods, and the window that sells them."""

from hud import sunk
from maphud import endless, heart
from out import picture
from style import BLUE, CREAM, GREEN, PINK, RED, glossy
from svg import circle, linear, move, path, rect
from widgets import button, coin
from windows import perched, window
from words import word

window("window/energy/window_board.png", -318, 348, -350, 440, perched(0, -366, 0.78), sunk(-270, -262, 540, 186, 34, ("#ffd9cf", "#fff1e4")), ramp=RED, reach=620)
picture("window/energy/juxing1.png", 500, 62, rect(1, 1, 498, 60, BLUE.line, r=30), rect(5, 5, 490, 52, linear("#bfe9ff", "#6fc3f5"), r=26),
        rect(20, 9, 460, 14, linear((0, "#fff", 0.75), (1, "#fff", 0.1)), r=7))
picture("window/energy/juxing2.png", 536, 100, rect(1, 1, 534, 98, "#b9884a", r=28), rect(4, 4, 528, 92, linear("#fffaf0", "#ffe9bf"), r=25))
picture("window/energy/anniu.png", 186, 76, button(186, 76, GREEN, 32))
picture("window/energy/gold.png", 46, 46, coin(46))


def badge(x, y, text, ramp=GREEN):
    return circle(x, y, 17, ramp.main, stroke=ramp.line, stroke_width=4) + word(text, x, y + 9, 27, "#fff", ramp.line, 4)


def bottle(size):
    """A potion of energy."""
    s = size / 100
    body = "M38 30V42C18 50 12 70 20 84C26 94 74 94 80 84C88 70 82 50 62 42V30Z"
    juice = path("M10 62C30 54 56 72 92 60V100H10Z", linear(PINK.light, PINK.main, PINK.dark))
    return move(0, 0, glossy(body, CREAM._replace(main="#f4fbff", dark="#cfe6f4", line=PINK.line), line=5, depth=6, inside=juice),
                rect(34, 16, 32, 16, "#b06d38", r=6, stroke="#4e2712", stroke_width=5), move(32, 52, heart(36)), scale=s)


picture("window/energy/aixin.png", 88, 88, heart(84), badge(68, 66, "+"))
picture("window/energy/aixin2.png", 88, 88, heart(84), endless(42, 38, 0.85, RED.line))
picture("window/energy/aixin3.png", 88, 88, bottle(88))
picture("window/energy/aixin4.png", 176, 176, heart(176))

