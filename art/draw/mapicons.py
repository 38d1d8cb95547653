"""The features' buttons at the map's edges: a thing to want above a small sign, on which the game writes."""

from out import picture
from style import BLUE, CREAM, GOLD, GREEN, PINK, RED, WOOD, gloss, glossy
from svg import box, circle, ellipse, group, linear, move, path, placed, rect, star

SIZE = 150


def map_icon(name, *body):
    """`body` has its middle at (0, 0), 130 wide and 120 high; its foot may stand behind the sign."""
    sign = (rect(4, 102, 142, 42, WOOD.line, r=20) + rect(8, 105, 134, 35, linear(WOOD.light, WOOD.main), r=17) +
            rect(11, 108, 128, 29, linear("#fffaf0", CREAM.main), r=14))
    picture(f"map/icon/{name}.png", SIZE, SIZE, ellipse(75, 100, 58, 14, "#3a1a08", opacity=0.25), move(75, 60, *body, scale=0.88), sign)


def present(ramp=PINK, band=GOLD):
    """A gift with a bow."""
    loops = "".join(glossy(placed("M0 0C-18 -10 -18 -40 0 -42C18 -40 18 -10 0 0Z", 0, -28, turn), band, line=4, depth=5) for turn in (-58, 58))
    return (glossy(box(-44, -14, 88, 66, 10), ramp, line=5, depth=8, inside=rect(-10, -14, 20, 66, linear(band.light, band.main, band.dark))) +
            glossy(box(-52, -30, 104, 26, 9), ramp, line=5, depth=6, inside=rect(-11, -30, 22, 26, linear(band.light, band.main))) +
            loops + circle(0, -29, 9, band.main, stroke=band.line, stroke_width=4))


def crown(ramp=GOLD):
    gems = "".join(circle(x, 28, r, stone.main, stroke=stone.line, stroke_width=3) + circle(x - 2, 26, r * 0.3, "#fff")
                   for x, r, stone in ((-28, 6, BLUE), (0, 8, RED), (28, 6, GREEN)))
    return (glossy("M-48 42L-58 -22L-28 2L0 -44L28 2L58 -22L48 42Z", ramp, line=6, depth=9, inside=rect(-60, 14, 120, 4, ramp.dark, opacity=0.5)) + gems +
            "".join(circle(x, y, 9, linear(PINK.light, PINK.main), stroke=PINK.line, stroke_width=4) for x, y in ((-58, -24), (0, -46), (58, -24))) +
            gloss(-38, 2, 5, 12, 12))


def calendar(*leaf):
    rings = "".join(path(f"M{x} -54V-34", stroke=WOOD.line, stroke_width=13, stroke_linecap="round") +
                    path(f"M{x} -54V-34", stroke="#fff", stroke_width=6, stroke_linecap="round") for x in (-26, 26))
    return (glossy(box(-50, -44, 100, 100, 16), CREAM, line=5, depth=7, inside=rect(-52, -46, 104, 34, linear(RED.light, RED.main, RED.dark))) +
            rings + group(*leaf))


map_icon("icon_freereward", present())
map_icon("icon_crown", crown())
map_icon("icon_day7", calendar(path(star(5, 28, 15, 0, 16), linear(GOLD.light, GOLD.main, GOLD.dark), stroke=GOLD.line, stroke_width=5, stroke_linejoin="round")))
