"""Flying stars, flashes of cells, and the way a cleared piece bends."""

from out import picture, plist
from style import GOLD, PINK, gloss, glossy
from svg import blur, ellipse, linear, path, radial, rect, star

# The head points up and is shown at a fifth; the tail's picture lies across the way.
for number, ramp in ((1, PINK), (2, GOLD)):
    picture(f"Effect/streakContent{number}.png", 200, 200, glossy(star(5, 88, 48, 100, 108), ramp, line=9, depth=14), gloss(82, 64, 9, 16, 25))
for number, colour in ((1, "#ff7ac0"), (2, "#ffc23a"), (4, "#ff9ad6"), (5, "#ffd25a")):
    picture(f"Effect/streakTail{number}.png", 32, 16, rect(0, 0, 32, 16, linear(
        (0, colour, 0), (0.25, colour, 0.5), (0.5, "#fff", 0.95), (0.75, colour, 0.5), (1, colour, 0), x2=1, y2=0)))

picture("Effect/effectLightenTile.png", 74, 74, rect(3, 3, 68, 68, radial((0, "#fff", 0.3), (1, "#b4ecff", 0.62)), r=10, filter=blur(1.5)))
picture("UI/board_star.png", 48, 48, ellipse(24, 24, 24, 24, radial((0, "#fff", 0.5), (1, "#fff", 0))),
        path(star(4, 22, 4.5, 24, 24), "#fff"))


def warp(step):
    """Corners of a 7 x 7 grid: the picture swells, then sinks in on itself."""
    swell, sink = (1, 1.16, 0.35)[step], (0, 0.06, -0.12)[step]
    return ",".join(f"{0.5 + (x / 6 - 0.5) * (swell + sink * (1 - abs(y / 3 - 1))):.3f},{0.5 + (y / 6 - 0.5) * (swell - sink):.3f}"
                    for x in range(7) for y in range(7))


for name in ("Red", "Orange", "Yellow", "Green", "Blue", "Purple"):
    plist(f"Effect/{name}Drop.plist", {str(step): {"width": 7, "height": 7, "data": warp(step)} for step in range(3)})
