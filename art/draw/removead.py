"""The window that sells the end of advertising."""

from hud import blossom, leaf, sunk
from out import picture
from style import BLUE, GOLD, GREEN, ORANGE, PINK, RED, gloss, glossy
from svg import box, circle, clip, group, linear, path, polar, rect, star
from widgets import button
from windows import perched, rays, window
from words import word

window("window/removead/window_board.png", -290, 312, -330, 440, perched(0, -346, 0.78), ramp=BLUE, reach=600)

# A sunny meadow for the emblem, and a ribbon for the small print.
WIDTH, HEIGHT, BAND = 544, 384, 78
hills = (path(f"M0 {HEIGHT}V196C90 150 190 178 280 200C380 222 450 170 {WIDTH} 190V{HEIGHT}Z", linear("#c6ee8c", "#8ad35c")) +
         path(f"M0 {HEIGHT}V236C120 214 210 236 300 232C400 226 470 240 {WIDTH} 226V{HEIGHT}Z", linear("#f3ffd0", "#dff5a8")))
picture("window/removead/board.png", WIDTH, HEIGHT, sunk(3, 3, WIDTH - 6, HEIGHT - 6, 32, ("#8fd6ff", "#dff6ff")),
        group(hills, rays(272, 128, 210, 14, "#ffffff"), rect(0, HEIGHT - BAND, WIDTH, BAND, linear(ORANGE.light, (0.3, ORANGE.main), ORANGE.dark)),
              rect(0, HEIGHT - BAND, WIDTH, 5, "#fff", opacity=0.5), clip_path=clip(rect(11, 11, WIDTH - 22, HEIGHT - 22, "#000", r=25))),
        *(leaf(x, 214, turn, 0.8) for x, turn in ((62, -50), (62, 10), (482, -10), (482, 50))),
        blossom(62, 212, 17, PINK), blossom(482, 212, 17, GOLD))

# A screen that shouts, struck out for good.
SIZE = 232
C = SIZE / 2
screen = (glossy(box(C - 82, C - 52, 164, 112, 22), BLUE, line=6, depth=10) + rect(C - 67, C - 38, 134, 76, "#f2fbff", r=12) +
          word("AD", C, C + 27, 80, ORANGE.main, RED.line, 8))


def bar(width, colour):
    (ax, ay), (bx, by) = polar(-45, 88, C, C), polar(135, 88, C, C)
    return path(f"M{ax:.1f} {ay:.1f}L{bx:.1f} {by:.1f}", stroke=colour, stroke_width=width)


ring = (circle(C, C, 96, "none", stroke=RED.line, stroke_width=30) + bar(22, RED.line) +
        circle(C, C, 96, "none", stroke=linear(RED.light, (0.4, RED.main), RED.dark), stroke_width=19) + bar(11, RED.main) +
        gloss(C - 58, C - 76, 30, 6, -38))
sparkles = "".join(path(star(4, r, r * 0.32, x, y), "#fff", stroke=GOLD.dark, stroke_width=3, stroke_linejoin="round")
                   for x, y, r in ((20, 36, 16), (212, 60, 13), (206, 196, 17)))
picture("window/removead/remove_ad.png", SIZE, SIZE, circle(C, C, 96, "#fff", opacity=0.85), screen, ring, sparkles)

picture("window/removead/btn_green.png", 360, 112, button(360, 112, GREEN, 42))
picture("window/removead/btn_blue.png", 300, 108, button(300, 108, BLUE, 40))
