"""Plume, the mascot: a round bird with a crest of feathers. Its parts are drawn on one canvas, 240 x 280,
and serve whole pictures and the skeleton alike."""

import math

from style import GOLD, ORANGE, PINK, PURPLE, Ramp, gloss, glossy
from svg import circle, clip, ellipse, group, move, path, placed, radial, smooth

WIDTH, HEIGHT = 240, 280
PLUMAGE = Ramp("#8ff0e4", "#22bfc2", "#0d8397", "#07485a")
DOWN = "#fff6df"

FEATHER = "M0 8C-7 -6 -15 -24 -22 -42C-30 -64 -22 -86 -2 -88C20 -90 28 -70 20 -50C12 -30 6 -12 0 8Z"
SPOT = "M-3 -78C7 -78 12 -70 10 -61C8 -53 2 -49 -3 -50C-10 -51 -14 -58 -13 -65C-12 -73 -8 -78 -3 -78Z"


def feather(x, y, turn, scale, ramp, spot):
    """A plume with an eye near its tip."""
    put = dict(x=x, y=y, turn=turn, scale=scale)
    quill = placed("M0 6C-1 -10 -2 -26 -3 -48", **put)
    return (glossy(placed(FEATHER, **put), ramp, line=5, depth=7) +
            path(quill, stroke=ramp.light, stroke_width=4.5, stroke_linecap="round", opacity=0.9) +
            path(placed(SPOT, **put), spot.main, stroke=ramp.light, stroke_width=4) +
            circle(*_point(-4, -68, **put), 4.5 * scale, "#fff", opacity=0.9))


def _point(px, py, x, y, turn, scale):
    angle = math.radians(turn)
    return (x + scale * (px * math.cos(angle) - py * math.sin(angle)), y + scale * (px * math.sin(angle) + py * math.cos(angle)))


def crest_left():
    return feather(106, 104, -38, 0.84, PINK, GOLD)


def crest_right():
    return feather(136, 104, 42, 0.8, PURPLE, PINK)


def crest_middle():
    return feather(121, 100, 3, 0.98, GOLD, PINK)


BODY = smooth([(120, 86), (172, 102), (203, 152), (206, 210), (176, 258), (120, 271), (64, 258), (34, 210), (37, 152), (68, 102)],
              tension=0.62)


def body():
    belly = ellipse(120, 262, 58, 50, DOWN)
    tufts = "".join(path(f"M{x} {y}q7 9 14 0", stroke="#e8cf9c", stroke_width=4, stroke_linecap="round")
                    for x, y in ((92, 236), (113, 228), (134, 236), (102, 250), (124, 250)))
    # The pale face: two cheeks that meet above the beak.
    face = path(smooth([(120, 140), (147, 122), (182, 138), (189, 176), (160, 210), (120, 212), (80, 210), (51, 176), (58, 138), (93, 122)],
                       tension=0.6), DOWN)
    return glossy(BODY, PLUMAGE, line=6, depth=12, inside=belly + tufts + face) + gloss(86, 106, 20, 9, -24)


def cheeks():
    return "".join(ellipse(x, 197, 16, 11, radial((0.2, "#ff8f9d", 0.95), (1, "#ff8f9d", 0))) for x in (65, 175))


def eye(x):
    look = clip(ellipse(x, 170, 19, 23, "#000"))
    return (ellipse(x, 170, 19, 23, "#2c1630") +
            group(ellipse(x, 186, 17, 14, radial((0, "#b06be0"), (1, "#5b2b86", 0))), clip_path=look) +
            circle(x - 5, 160, 8, "#fff") + circle(x + 7, 179, 4, "#fff", opacity=0.9))


def eyes():
    return eye(86) + eye(154)


def shut(bend):
    """Eyes as two bows: down for a blink, up for a laugh."""
    return "".join(path(f"M{x - 17} {172 - bend * 0.3}Q{x} {172 + bend} {x + 17} {172 - bend * 0.3}", stroke="#2c1630", stroke_width=7, stroke_linecap="round")
                   for x in (86, 154))


def blink():
    return shut(16)


def laugh():
    return shut(-24)


def worry():
    brows = "M66 146L100 134M174 146L140 134"
    return eyes() + path(brows, stroke="#2c1630", stroke_width=6, stroke_linecap="round")


def beak():
    return glossy("M120 176C130 176 139 182 139 188C139 196 128 205 120 207C112 205 101 196 101 188C101 182 110 176 120 176Z", ORANGE, line=4, depth=5) + \
        gloss(113, 183, 6, 3, -14)


def beak_open():
    jaw = "M105 192C112 198 128 198 135 192C135 210 129 221 120 221C111 221 105 210 105 192Z"
    return (glossy(jaw, ORANGE, line=4, depth=4) + path("M110 196C116 200 124 200 130 196C129 209 126 215 120 215C114 215 111 209 110 196Z", "#a3273a") +
            ellipse(120, 212, 6, 4, "#ff8f9d") +
            glossy("M120 174C131 174 140 181 140 187C140 194 130 198 120 198C110 198 100 194 100 187C100 181 109 174 120 174Z", ORANGE, line=4, depth=5) +
            gloss(113, 181, 6, 3, -14))


WING = "M4 -6C20 -16 34 0 32 24C30 48 18 68 0 78C-3 72 -4 68 -3 62C-9 63 -13 60 -13 54C-17 54 -20 48 -18 42C-20 20 -14 2 4 -6Z"


def wing(side):
    """Hangs from the shoulder; the same on both sides."""
    d = placed(WING, 0, 0, 14)
    folds = path(placed("M2 18C4 34 2 48 -4 60M14 14C17 32 14 46 7 62", 0, 0, 14), stroke=PLUMAGE.line, stroke_width=4,
                 stroke_linecap="round", opacity=0.45)
    ramp = PLUMAGE._replace(light="#6be0dc", main="#17a9b4", dark="#0b7389")
    return move(120 + side * 86, 190, glossy(d, ramp, line=5, depth=7, inside=folds), scale=(-side * 0.86, 0.86))


def wing_left():
    return wing(-1)


def wing_right():
    return wing(1)


def bird(mouth=None, look=eyes):
    mouth = mouth or beak
    return "".join(part() for part in (crest_left, crest_right, crest_middle, body, cheeks, look, mouth, wing_left, wing_right))
