"""The path over the map and the levels on it. `levels.txt` names their files, a line each, in the order of play."""

import json
import math
import pathlib

from out import text

PAGE_WIDTH, PAGE_HEIGHT, PAGES = 720, 1280, 4  # the pages repeat from the bottom up, and so does the path
PERIOD = PAGE_HEIGHT * PAGES
STEP = 158                # from level to level, along the path
FIRST, ABOVE = 330, 460   # room for the screen's lower buttons and for the top bar

HERE = pathlib.Path(__file__).parent


def path_x(y):
    """Where the path is at that height; `y` runs up."""
    turn = y / PERIOD * math.tau
    return 352 + 138 * math.sin(6 * turn - 0.5) + 42 * math.sin(2 * turn + 2.1) + 22 * math.sin(9 * turn)


def places():
    """Points in equal steps along the path."""
    y, far = float(FIRST), 0.0
    while True:
        yield {"x": round(path_x(y)), "y": round(y)}
        while far < STEP:
            far += math.hypot(2, path_x(y + 2) - path_x(y))
            y += 2
        far -= STEP


def write_world(name, levels):
    at = places()
    buttons = [{**next(at), "type": 0, "filename": level + ".json"} for level in levels]
    end = next(at)
    pages = math.ceil((end["y"] + ABOVE) / PAGE_HEIGHT)
    text(f"data/{name}.json", json.dumps({"mapBgNum": pages, "mapHeight": pages * PAGE_HEIGHT, "maxLevelNum": len(buttons),
                                          "levels": buttons, "destination": end}, indent=1) + "\n")


levels = (HERE / "levels.txt").read_text().split()
files = {path.stem for path in (HERE.parent / "Level").glob("*.json")}
assert sorted(levels) == sorted(files), f"levels.txt and art/Level differ: {sorted(files ^ set(levels))}"

write_world("world_5.1.0", levels)
write_world("world_transcript_4.0.0", levels[-10:])  # a small one beside it, of the hardest
