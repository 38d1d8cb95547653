"""The window before a level, and the boosters to take along."""

from boosters import SIZE, moves
from boosts import bomb, firefly, line_boost, rainbow
from days import SAND
from energy import bottle
from hud import sunk
from maphud import endless
from out import picture
from style import BLUE, CREAM, GREEN, RED
from svg import circle, linear, move, rect
from widgets import button
from windows import perched, tick, window

window("window/maplevel/window_board.png", -277, 404, -315, 440, perched(0, -334, 0.8), sunk(-270, 164, 540, 160, 38, SAND), ramp=GREEN, reach=600)
picture("window/maplevel/goal_board.png", 500, 116, sunk(3, 3, 494, 110, 28, SAND))

# On a booster's tray.
picture("window/maplevel/booster_selected.png", 104, 104, circle(52, 52, 50, GREEN.line), circle(52, 52, 44, linear("#ffffff", "#e4ffd0")),
        move(14, 14, tick(76)))
picture("window/maplevel/limited_property_board.png", 124, 44, button(124, 44, RED, 21))
picture("Powers/infinite_symbol_red.png", 52, 32, endless(26, 16, 0.62, RED.line))

# What a video brings, below its button.
picture("window/maplevel/playlose_watch_board.png", 168, 92, rect(1, 1, 166, 90, BLUE.line, r=26), rect(6, 6, 156, 80, linear("#cfe9ff", CREAM.light), r=21))


def pair(back, front):
    """Two at once: the first looks out behind the second."""
    return move(0, 0, *back, scale=0.68) + move(46, 46, *front, scale=0.68)


ICONS = {
    "map_power_row": line_boost(0),
    "map_power_column": line_boost(90),
    "map_power_bomb": bomb(),
    "map_power_line_and_bomb": (pair(line_boost(45), bomb()),),
    "map_power_storm_item": rainbow(),
    "map_power_plane": firefly(-28, 74, 74, 0.92),
    "map_power_double_plane": (*firefly(-50, 52, 92, 0.66), *firefly(-50, 92, 54, 0.66)),
    "boost_horizontal": line_boost(0),
    "boost_upright": line_boost(90),
    "boost_cross": (move(20, 2, *line_boost(90), scale=(0.73, 0.97)), move(2, 20, *line_boost(0), scale=(0.97, 0.73))),
    "rainbow_big": rainbow(),
    "add3_big": moves(3),
    "middle_potion": (bottle(SIZE),),
}
ICONS["boost_cross_small"], ICONS["rainbow_small"] = ICONS["boost_cross"], ICONS["rainbow_big"]
for name, drawing in ICONS.items():
    picture(f"Icon/{name}.png", SIZE, SIZE, *drawing)
