"""Fills the Resources folder from art/, making only what changed.

    resources.py FOLDER                        builds
    resources.py --contact FOLDER PICTURE.png  shows all pictures of a folder on one sheet
"""

import base64
import concurrent.futures
import hashlib
import importlib
import json
import math
import os
import pathlib
import struct
import subprocess
import sys

if sys.prefix != "/usr":  # another python3 comes first in the path, and lacks Debian's numpy
    os.execv("/usr/bin/python3", ["/usr/bin/python3", *sys.argv])

import font
import sound

ROOT = pathlib.Path(__file__).resolve().parent.parent
ART = ROOT / "art"
RECIPES = ART / "draw"
SOUNDS = ART / "sound"
FONTS = {"fonts/Vo-Loyola.otf": "/usr/share/fonts/opentype/dosis/Dosis-ExtraBold.otf"}


def sources():
    """Every file that the result depends on, with its size and time."""
    found = [path for folder in (ART, ROOT / "tools") for path in folder.rglob("*")
             if path.is_file() and "__pycache__" not in path.parts]
    found += map(pathlib.Path, FONTS.values())
    return {str(path): [path.stat().st_size, path.stat().st_mtime_ns] for path in found}


def wanted():
    """All files of Resources: path -> bytes, or the text that a picture or sound is made from."""
    files = {}
    for path in ART.rglob("*"):
        if path.is_file() and not {RECIPES, SOUNDS} & {*path.parents} and "__pycache__" not in path.parts:
            files[str(path.relative_to(ART))] = path.read_bytes()
    for name, source in FONTS.items():
        # Its zero has a dot inside, which reads as an 8 at small sizes, and the game sets most texts tight.
        files[name] = font.redrawn(pathlib.Path(source).read_bytes(), {"0": "O"}, gap=22, space=75)

    sys.path.insert(0, str(RECIPES))
    sys.dont_write_bytecode = True
    for recipe in sorted(RECIPES.glob("*.py")):
        importlib.import_module(recipe.stem)
    files.update(importlib.import_module("out").finished())
    files.update(sound.recipes(SOUNDS))
    return files


def write(target, content):
    target.parent.mkdir(parents=True, exist_ok=True)
    if isinstance(content, bytes):
        target.write_bytes(content)
    elif target.suffix == ".png":
        draw(content, target)
    elif target.suffix == ".ogg":
        sound.make(content, target)
    else:
        target.write_text(content, encoding="utf-8")


def draw(svg, target):
    subprocess.run(["rsvg-convert", "--unlimited", "-o", target], input=svg.encode(), check=True)


def build(folder):
    stamp = folder.with_name(folder.name + ".json")
    try:
        old = json.loads(stamp.read_text())
    except (OSError, ValueError):
        old = {"sources": None, "files": {}}
    state = sources()
    if state == old["sources"] and folder.is_dir():
        return

    files = wanted()
    hashes = {name: hashlib.sha1(data if isinstance(data, bytes) else data.encode()).hexdigest()
              for name, data in files.items()}
    for name in old["files"].keys() - hashes.keys():
        (folder / name).unlink(missing_ok=True)
    changed = [name for name in files if hashes[name] != old["files"].get(name) or not (folder / name).exists()]
    # A build that breaks off must not take half-written files for finished ones.
    done = {name: value for name, value in old["files"].items() if name in hashes and name not in changed}
    stamp.parent.mkdir(parents=True, exist_ok=True)
    stamp.write_text(json.dumps({"sources": None, "files": done}))
    with concurrent.futures.ThreadPoolExecutor(os.cpu_count()) as pool:
        list(pool.map(lambda name: write(folder / name, files[name]), changed))
    stamp.write_text(json.dumps({"sources": state, "files": hashes}))
    print(f"Resources: {len(changed)} of {len(files)} files made")


def contact(folder, target, cell=160, columns=8):
    """All pictures below a folder with their names, on the colour of a board."""
    pictures = sorted(folder.rglob("*.png")) if folder.is_dir() else [folder]
    rows = math.ceil(len(pictures) / columns)
    body = f'<rect width="100%" height="100%" fill="#5b7f9d"/>'
    for i, path in enumerate(pictures):
        data = path.read_bytes()
        width, height = struct.unpack(">II", data[16:24])
        scale = min(1, (cell - 8) / max(width, height))
        x, y = i % columns * cell, i // columns * (cell + 14)
        body += (f'<image x="{x + 4}" y="{y + 4}" width="{width * scale}" height="{height * scale}" '
                 f'href="data:image/png;base64,{base64.b64encode(data).decode()}"/>'
                 f'<text x="{x + 4}" y="{y + cell + 6}" font-size="10" font-family="Dosis" fill="#fff">'
                 f'{path.stem[-18:]} {width}x{height}</text>')
    draw(f'<svg xmlns="http://www.w3.org/2000/svg" width="{columns * cell}" height="{rows * (cell + 14)}">{body}</svg>',
         target)


if __name__ == "__main__":
    if sys.argv[1:2] == ["--contact"] and len(sys.argv) == 4:
        contact(pathlib.Path(sys.argv[2]), pathlib.Path(sys.argv[3]))
    elif len(sys.argv) == 2:
        build(pathlib.Path(sys.argv[1]).resolve())
    else:
        sys.exit(__doc__)
