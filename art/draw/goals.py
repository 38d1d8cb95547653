"""Goal icons: 120 x 120, the pieces and boosts again. The top bar shows four of them side by side at 0.6."""

from boosts import bomb, firefly, line_boost, rainbow
from out import picture
from pieces import piece
from style import NAMES
from svg import move

SIZE = 120


def icon(name, *parts):
    picture(f"Item/Target/{name}.png", SIZE, SIZE, move(0, 0, *parts, scale=SIZE / 148))


def small(x, y, drawing, scale=0.62):
    return move(x, y, *drawing, scale=scale)


for code in NAMES:
    icon(f"item_{code}", piece(code))

icon("icon_goal_effect1", small(52, 4, rainbow()), small(4, 22, bomb()), small(46, 62, line_boost(0), 0.66))
icon("icon_goal_effect2", small(2, 0, line_boost(90), 0.74), small(38, 40, line_boost(0), 0.74))
icon("icon_goal_effect3", *firefly(-60, 71, 72, 0.92))
icon("icon_goal_effect4", *bomb())
icon("icon_goal_effect5", *rainbow())
