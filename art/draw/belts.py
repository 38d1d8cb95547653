"""Conveyor belts: pieces of a cell that the game turns, so their light can't come from one side. Each goes on
where no rail closes it. Pieces lie on the belt, so its arrows run along the edges."""

from out import picture
from svg import circle, path, placed, radial, rect

SIZE, RAIL = 148, 7  # the middle of the rail lies so far inside
END, BEND = 36, 72   # radius of a belt's end, and of a turn
FAR = SIZE - RAIL
RUBBER, PLATE = "#2b2044", "#332751"
RAILS = ((14, "#2b1838"), (9, "#d9902f"), (4, "#ffd47a"))  # width, colour


def rails(line):
    return "".join(path(line, stroke=colour, stroke_width=width) for width, colour in RAILS)


def piece(name, surface, line):
    """`surface` is the outline of the belt, `line` its closed sides."""
    picture(f"Item/ConveyerBand/{name}.png", SIZE, SIZE, path(surface, RUBBER), rect(26, 26, 96, 96, PLATE, r=26),
            rails(line) if line else "")


def around(radius):
    """The closed end on the left, from the upper to the lower rail."""
    return f"M{SIZE} {RAIL}H{RAIL + radius}A{radius} {radius} 0 0 0 {RAIL} {RAIL + radius}V{FAR - radius}A{radius} {radius} 0 0 0 {RAIL + radius} {FAR}H{SIZE}"


WHOLE = f"M0 0H{SIZE}V{SIZE}H0Z"
TURN = f"M{RAIL} 0V{FAR - BEND}A{BEND} {BEND} 0 0 0 {RAIL + BEND} {FAR}H{SIZE}"
LONE = f"M{FAR - END} {RAIL}H{RAIL + END}A{END} {END} 0 0 0 {RAIL} {RAIL + END}V{FAR - END}A{END} {END} 0 0 0 {RAIL + END} {FAR}H{FAR - END}A{END} {END} 0 0 0 {FAR} {FAR - END}V{RAIL + END}A{END} {END} 0 0 0 {FAR - END} {RAIL}Z"

piece("one", LONE, LONE)
piece("end", around(END) + "Z", around(END))
piece("straight", WHOLE, f"M0 {RAIL}H{SIZE}M0 {FAR}H{SIZE}")
piece("corner_outside", TURN + "V0Z", TURN)
piece("straight_side", WHOLE, f"M0 {FAR}H{SIZE}")
piece("center", WHOLE, "")

# Joins two rails round the cell at the upper right.
MIDDLE = SIZE // 2
picture("Item/ConveyerBand/corner_inside.png", SIZE, SIZE,
        rails(f"M{MIDDLE - RAIL} {MIDDLE - 1}V{MIDDLE}A{RAIL} {RAIL} 0 0 0 {MIDDLE} {MIDDLE + RAIL}H{MIDDLE + 1}"))

# Heads where the belt's edge shows between the pieces: whatever lies on it, some of them point the way.
HEAD = "M-11 -10L12 0L-11 10Z"
picture("Item/ConveyerBand/arrow.png", 74, SIZE, *(
    path(placed(HEAD, 37, y), "#ffeb96", stroke=colour, stroke_width=width, stroke_linejoin="round")
    for colour, width in ((RAILS[0][1], 14), ("#ffeb96", 6)) for y in (17, SIZE - 17)))
picture("Item/ConveyerBand/light_effect.png", 100, 100,
        circle(50, 50, 50, radial((0, "#fff", 1), (0.4, "#fff", 0.45), (1, "#fff", 0))))
