"""What the recipes make: every call enters one or two files for the Resources folder."""

import json
from xml.sax.saxutils import escape

import svg

files = {}     # path in Resources -> text, or an SVG document for a .png
_frames = set()  # names of all frames in sheets
_needs = []      # (file, picture that it names)


def needs(path, picture_name):
    """A file names a picture of another recipe."""
    _needs.append((path, picture_name))


def finished():
    """All files, after a look that every named picture is there."""
    missing = [f"{path} names {name}" for path, name in _needs if name not in files and name not in _frames]
    if missing:
        raise SystemExit("Missing pictures:\n" + "\n".join(missing))
    return files


def text(path, content):
    assert path not in files, f"two recipes make {path}"
    files[path] = content


def picture(path, width, height, *body):
    text(path, svg.document(width, height, "".join(body)))


def _plist(value):
    if isinstance(value, dict):
        return "<dict>" + "".join(f"<key>{escape(key)}</key>{_plist(item)}" for key, item in value.items()) + "</dict>"
    if isinstance(value, bool):
        return "<true/>" if value else "<false/>"
    if isinstance(value, int):
        return f"<integer>{value}</integer>"
    if isinstance(value, float):
        return f"<real>{value:g}</real>"
    return f"<string>{escape(value)}</string>"


def plist(path, value):
    text(path, f'<?xml version="1.0" encoding="UTF-8"?>\n<plist version="1.0">{_plist(value)}</plist>\n')


def _cell(x, y, width, height, body):
    return svg.tag("svg", body, x=x, y=y, width=width, height=height)


def tiles(path, columns, rows, width, height, frames):
    """One picture of equal cells, row by row, as particles show them."""
    frames = list(frames)
    assert len(frames) == columns * rows, path
    picture(path, columns * width, rows * height, *(
        _cell(i % columns * width, i // columns * height, width, height, frame) for i, frame in enumerate(frames)))


def sheet(path, frames, gap=2):
    """A sprite sheet of {name: (width, height, body)}; the PNG has the sheet's name."""
    stem = path.rsplit(".", 1)[0]
    limit = max(max(width for width, _, _ in frames.values()) + gap,
                int(sum((w + gap) * (h + gap) for w, h, _ in frames.values()) ** 0.5 * 1.1))
    x = y = row = right = 0
    places, body = {}, []
    for name, (width, height, drawing) in sorted(frames.items(), key=lambda frame: -frame[1][1]):
        if x + width > limit:
            x, y, row = 0, y + row + gap, 0
        places[name] = {"x": x, "y": y, "width": width, "height": height}
        body.append(_cell(x, y, width, height, drawing))
        x, row, right = x + width + gap, max(row, height), max(right, x + width)
    picture(stem + ".png", right, y + row, *body)
    _frames.update(frames)
    plist(path, {"texture": stem.rsplit("/", 1)[-1] + ".png", "frames": {name: places[name] for name in frames}})


def skeleton(path, pictures, looks=None, **content):
    """`path`.json, or .ExportJson with an `armature` name, and its atlas of {name: (width, height, body)}; or an atlas
    for each of several `looks`, {ending: {name: ...}}, with the pictures that differ."""
    file = path + (".ExportJson" if "armature" in content else ".json")
    for ending, own in (looks or {"": {}}).items():
        sheet(path + ending + ".atlas", {**pictures, **own})
    for slot in content["slots"]:
        needs(file, slot["picture"])
    for name in (name for skin in content.get("skins", {}).values() for name in skin.values()):
        needs(file, name)
    text(file, json.dumps(content, separators=(",", ":")) + "\n")
