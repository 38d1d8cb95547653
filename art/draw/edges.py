"""Walls between cells: 160 x 36, lying; the game turns them upright."""

from out import picture, skeleton
from style import WOOD, Ramp, gloss, glossy
from svg import linear, path, placed

WIDTH, HEIGHT = 160, 36
STONE = Ramp("#dfe6ee", "#a3b0c0", "#69788c", "#333e50")
COOKIE = Ramp("#f7c98a", "#d98f45", "#a85c25", "#5c2b10")
BAR = "M14 7C40 4 120 4 146 7C155 9 155 27 146 29C120 32 40 32 14 29C5 27 5 9 14 7Z"
GRAIN = path("M24 15C60 12 90 17 138 14M30 22C70 25 100 19 132 23", stroke=WOOD.dark, stroke_width=2.5, stroke_linecap="round", opacity=0.7)
CRACK = path("M52 2L60 13L54 20L63 34M97 2L91 12L101 21L94 34M116 12L124 20", stroke=WOOD.line, stroke_width=4, stroke_linejoin="round")
CUT = path("M40 2L36 34M80 2L76 34M120 2L116 34", stroke=STONE.line, stroke_width=3, opacity=0.7)


def wall(name, ramp, marks):
    picture(f"Item/gird_edge/grid_edge_{name}.png", WIDTH, HEIGHT, glossy(BAR, ramp, line=4, depth=6, inside=marks), gloss(44, 11, 22, 2.5, 0, 0.6))


wall("normal", WOOD, GRAIN)
wall("break", WOOD, GRAIN + CRACK)
wall("stone", STONE, CUT)
for name in ("normal", "break"):  # the flash when it is hit
    picture(f"Item/gird_edge/grid_edge_{name}_mask.png", WIDTH, HEIGHT, path(BAR, "#fffbe0", stroke="#fffbe0", stroke_width=8, opacity=0.85))


# A biscuit stick breaks in two. The seats undo where the game puts lying and upright ones.

def half(side):
    d = "M80 7C50 4 30 5 14 7C5 9 5 27 14 29C30 31 50 32 74 29L82 22L74 15Z"
    d = d if side < 0 else placed(d, 160, 36, 180)
    return WIDTH, HEIGHT, glossy(d, COOKIE, line=4, depth=6)


def snap(seat):
    def fall(side):
        return {"move": [[0, 0, 0, "out"], [0.15, side * 8, 10, "in"], [0.4, side * 22, -70]], "rotate": [[0, 0], [0.4, side * 70]]}
    fade = {"color": [[0, "ffffffff"], [0.2, "ffffffff"], [0.4, "ffffff00"]]}
    return {"duration": 0.4, "bones": {f"{seat}0": fall(-1), f"{seat}1": fall(1)}, "slots": {f"{seat}0": fade, f"{seat}1": fade}}


HIDE = {"picture": [[0, ""]]}
SEATS = {"heng": {"x": 0, "y": 62}, "shu": {"x": 4, "y": 87, "rotation": 90}}
ANIMATIONS = {}
for seat, other in (("heng", "shu"), ("shu", "heng")):
    hidden = {f"{other}0": HIDE, f"{other}1": HIDE}
    breaking = snap(seat)
    ANIMATIONS[f"pocky_break_{seat}_1"] = {"duration": 0.1, "slots": hidden}
    ANIMATIONS[f"pocky_break_{seat}_2"] = {**breaking, "slots": {**breaking["slots"], **hidden}}

skeleton("Item/gird_edge/pokey_small", {"stick_half0.png": half(-1), "stick_half1.png": half(1)},
         bones=[bone for seat, place in SEATS.items() for bone in
                ({"name": seat, **place}, {"name": f"{seat}0", "parent": seat}, {"name": f"{seat}1", "parent": seat})],
         slots=[{"name": f"{seat}{i}", "bone": f"{seat}{i}", "picture": f"stick_half{i}.png"} for seat in SEATS for i in (0, 1)],
         animations=ANIMATIONS)

# Points down and is stretched while it shows how pieces fall.
picture("Board/drop_direction_arrow.png", 36, 28, path("M4 4L18 17L32 4L32 12L18 25L4 12Z", linear("#fff", "#ffe9a0"),
                                                      stroke="#ffb52e", stroke_width=2, stroke_linejoin="round"))
