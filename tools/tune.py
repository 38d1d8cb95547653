#!/usr/bin/env python3
"""Sets a level's moves so that the player of tools/rate.cpp wins that share of its games, and its stars so that
about a quarter of the wins give three, and half of them at least two.

    tools/tune.py 60 art/Level/stone_1.json ...      (build/rate must be there)
"""
import json
import re
import subprocess
import sys
import tempfile
from pathlib import Path

GAMES, MANY_MOVES, POINTS_PER_MOVE_LEFT = 100, 100, 300
RATE = Path("build/rate")


def rate(text, moves):
    """How many moves each tenth of the games took, and each tenth of the wins' scores, None where too few were won;
    and what it says of cells that stay empty."""
    with tempfile.TemporaryDirectory() as folder:
        copy = Path(folder) / "level.json"
        copy.write_text(json.dumps(json.loads(text) | {"stepLimit": moves}))
        lines = subprocess.run([RATE, str(GAMES), copy], capture_output=True, text=True, check=True).stdout
    line = next(line for line in lines.splitlines() if " won " in line)
    tenths = [[None if word == "-" else int(word) for word in part.split()[1:10]] for part in line.split(",")[1:3]]
    return *tenths, "".join(line.partition(", EMPTY")[1:])


def at_share(tenths, percent):
    """The moves within which that share of the games is won."""
    index, part = divmod(min(percent, 90) / 10 - 1, 1)
    low, high = tenths[int(index)], tenths[min(int(index) + 1, 8)]
    if low is None or high is None:
        return None
    return round(low + (high - low) * part) + max(0, round((percent - 90) / 3))


def tune(path, percent):
    text = path.read_text()
    tenths, _, empty = rate(text, MANY_MOVES)
    moves = at_share(tenths, percent)
    if moves is None:
        return f"{path.stem}: is won too rarely, {tenths}"
    text = re.sub(r'"starScores(New)?": \[[^\]]*\]', '"starScoresNew": [100, 200, 300]', text, count=1)
    text = re.sub(r'"restStepScore(New)?": \d+', f'"restStepScoreNew": {POINTS_PER_MOVE_LEFT}', text, count=1)
    text = re.sub(r'"stepLimit": \d+', f'"stepLimit": {moves}', text, count=1)
    _, scores, _ = rate(text, moves)
    stars = [int(round(score, -2)) for score in (scores[0] * 0.7, scores[4], scores[7])]
    text = text.replace('"starScoresNew": [100, 200, 300]', f'"starScoresNew": {stars}')
    path.write_text(text)
    return f"{path.stem}: {moves} moves, stars {stars}, the games took {tenths}{empty}"


if __name__ == "__main__":
    if len(sys.argv) < 3:
        sys.exit(__doc__)
    for name in sys.argv[2:]:
        print(tune(Path(name), float(sys.argv[1])), flush=True)
