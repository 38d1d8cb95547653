"""Boosts that belong to a cell and wait under its pieces, and the films that show them coming."""

from glows import burst, film, ring
from out import sheet
from style import GOLD, PIECES, PINK, glossy
from svg import circle, group, linear, path, placed, polar, radial, rect

SIZE = 148
ARROW = "M26 0L2 -20L2 -9L-20 -9L-20 9L2 9L2 20Z"


def plate(*marks):
    return (rect(8, 8, 132, 132, radial((0.3, "#ffe9a8", 0.25), (1, "#ffb93c", 0.8)), r=22) +
            rect(8, 8, 132, 132, "none", r=22, stroke="#fff3c8", stroke_width=6) + "".join(marks))


def bar(turn):
    return rect(12, 54, 124, 40, linear((0, "#fff", 0), (0.5, "#fff", 0.85), (1, "#fff", 0)), transform=f"rotate({turn} 74 74)")


def arrow(turn):
    """Seen over a piece of any colour."""
    shape = placed(ARROW, 34, 34, turn, 0.92)
    return path(shape, "#fff", stroke="#fff", stroke_width=12, stroke_linejoin="round") + glossy(shape, PINK, line=3, depth=4)


def frame():
    """In all colours, as the pieces hide the rainbow inside."""
    colours = [(i / 5, ramp.main) for i, ramp in enumerate(PIECES.values())]
    return "".join(rect(11, 11, 126, 126, "none", r=17, stroke=colour, stroke_width=width) for colour, width in
                   (("#fff", 22), (GOLD.line, 18), (linear(*colours, x2=1, y2=1), 13)))


def sector(i):
    (x1, y1), (x2, y2) = polar(i * 60, 116, 100, 100), polar(i * 60 + 60, 116, 100, 100)
    ramp = PIECES[i + 1]
    return path(f"M100 100L{x1:.1f} {y1:.1f}L{x2:.1f} {y2:.1f}Z", linear(ramp.light, ramp.main))


sheet("Item/Base/BaseItems.plist", {
    "boost_horizontal.png": (SIZE, SIZE, plate(bar(0))),
    "boost_upright.png": (SIZE, SIZE, plate(bar(90))),
    "boost_cross.png": (SIZE, SIZE, plate(bar(0), bar(90))),
    "boost_rainbow_frame.png": (SIZE, SIZE, frame()),
    "boost_rainbow_colour.png": (200, 200, "".join(map(sector, range(6))) + circle(100, 100, 100, radial((0, "#fff", 0.8), (0.7, "#fff", 0)))),
    "arrow_horizontal.png": (68, 68, arrow(0)),
    "arrow_upright.png": (68, 68, arrow(90)),
})

sheet("Effect/BonusCreateEffect.plist", {
    f"boost{i:03}.png": (128, 128, frame)
    for i, frame in enumerate(film(7, lambda t: ring(128, 0.14, "#ffc23a", 1 - t * 0.8, 0.2 + t * 0.62) + burst(128, t, 31, "#ffc23a")), 1)})

COLOURS = [ramp.main for ramp in PIECES.values()]
sheet("Effect/Rainbow.plist", {
    f"rainbow{i:02}.png": (64, 64, frame)
    for i, frame in enumerate(film(21, lambda t: group(*(
        circle(*polar(k * 60 + t * 200, 24 * t + 2, 32, 32), 7 - 3 * t, colour, opacity=round(1 - t * 0.8, 2)) for k, colour in enumerate(COLOURS)))), 2)})
