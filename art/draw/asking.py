"""Windows that ask: for a rating, for a video that opens a chest."""

from hud import sunk
from missions import chest
from out import picture
from style import CREAM, GOLD, GREEN, ORANGE, PINK, gloss
from svg import linear, move, path, rect, star
from windows import big_star, perched, rays, window

SAND = ("#ecca94", "#f6e0b4")

window("window/apprater/window_board.png", -288, 306, -298, 340, perched(0, -316, 0.82), rays(0, -130, 240, 16, "#ffdc7a"), ramp=PINK, reach=580)
picture("window/apprater/five_star.png", 500, 130, *(
    move(x - size / 2, y - size / 2, big_star(size, turn, GOLD), gloss(size * 0.4, size * 0.36, size * 0.07, size * 0.12, 24 + turn))
    for x, y, size, turn in ((58, 78, 88, -16), (442, 78, 88, 16), (146, 66, 100, -8), (354, 66, 100, 8), (250, 62, 118, 0))))
picture("window/apprater/star.png", 420, 30,
        *(rect(x, 13, 150, 4, linear((0, ORANGE.main, near), (1, ORANGE.main, 1 - near), x2=1, y2=0), r=2) for x, near in ((20, 0), (250, 1))),
        path(star(5, 13, 7, 210, 16), GOLD.main, stroke=GOLD.line, stroke_width=4, stroke_linejoin="round"))
# The words lie below the picture's middle.
picture("window/apprater/message_board.png", 536, 236, rect(1, 79, 534, 156, ORANGE.line, r=32), rect(6, 84, 524, 146, linear("#ffb54a", "#f2860f"), r=27),
        rect(20, 89, 496, 20, linear((0, "#fff", 0.5), (1, "#fff", 0)), r=10))

window("window/freegift/window_board.png", -326, 346, -328, 320, perched(0, -346, 0.76), ramp=GREEN, reach=600)
picture("window/freegift/baoxiang_kuang.png", 536, 410, sunk(3, 3, 530, 300, 34, SAND), rays(268, 152, 142, 16, "#fff6cf"),
        rect(4, 318, 528, 84, "#b9884a", r=28), rect(7, 321, 522, 78, CREAM.main, r=25))
picture("window/freegift/baoxiang.png", 240, 220, move(15, 6, chest(), scale=2.1))
