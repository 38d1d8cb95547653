"""Small blocks that give SVG text. Gradients, blurs and clips are named by their content, so a snippet
can be used anywhere, any number of times: `document` adds the definitions that the text refers to."""

import math
import re
import zlib

_definitions = {}


def _define(text):
    name = f"d{zlib.crc32(text.encode()):08x}"
    _definitions[name] = text.replace("@", name, 1)
    return f"url(#{name})"


def number(value):
    return f"{value:.2f}".rstrip("0").rstrip(".") if isinstance(value, float) else str(value)


def tag(kind, content=None, **attributes):
    """An element; `stroke_width=3` becomes `stroke-width="3"`, None is left out."""
    text = "".join(f' {key.rstrip("_").replace("_", "-")}="{number(value)}"'
                   for key, value in attributes.items() if value is not None)
    return f"<{kind}{text}/>" if content is None else f"<{kind}{text}>{content}</{kind}>"


def path(d, fill="none", **attributes):
    return tag("path", d=d, fill=fill, **attributes)


def circle(x, y, r, fill, **attributes):
    return tag("circle", cx=x, cy=y, r=r, fill=fill, **attributes)


def ellipse(x, y, rx, ry, fill, turn=0, **attributes):
    transform = f"rotate({number(turn)} {number(x)} {number(y)})" if turn else None
    return tag("ellipse", cx=x, cy=y, rx=rx, ry=ry, fill=fill, transform=transform, **attributes)


def rect(x, y, width, height, fill, r=0, **attributes):
    return tag("rect", x=x, y=y, width=width, height=height, rx=r or None, fill=fill, **attributes)


def group(*parts, **attributes):
    return tag("g", "".join(parts), **attributes)


def move(x, y, *parts, turn=0, scale=1):
    transform = f"translate({number(x)} {number(y)})"
    if turn:
        transform += f" rotate({number(turn)})"
    if scale != 1:
        transform += f" scale({number(scale)})" if not isinstance(scale, tuple) else f" scale({scale[0]} {scale[1]})"
    return group(*parts, transform=transform)


def _stops(colours):
    """Colours, or (place, colour) or (place, colour, opacity), spread evenly where no place is given."""
    last = max(len(colours) - 1, 1)
    text = ""
    for i, stop in enumerate(colours):
        place, colour, *opacity = (i / last, stop) if isinstance(stop, str) else stop
        text += tag("stop", offset=round(place, 4), stop_color=colour, stop_opacity=opacity[0] if opacity else None)
    return text


def linear(*colours, x1=0, y1=0, x2=0, y2=1, units=None):
    """A gradient, from top to bottom unless told otherwise."""
    return _define(tag("linearGradient", _stops(colours), id="@", x1=x1, y1=y1, x2=x2, y2=y2, gradientUnits=units))


def radial(*colours, x=0.5, y=0.5, r=0.5, units=None):
    return _define(tag("radialGradient", _stops(colours), id="@", cx=x, cy=y, r=r, gradientUnits=units))


def blur(size):
    return _define(tag("filter", tag("feGaussianBlur", stdDeviation=size), id="@",
                       x=-0.5, y=-0.5, width=2, height=2))


def clip(*shapes):
    return _define(tag("clipPath", "".join(shapes), id="@"))


def mask(*shapes):
    """Shows what lies under white."""
    return _define(tag("mask", "".join(shapes), id="@"))


def document(width, height, body):
    """A whole SVG file with what `body` refers to."""
    found, wanted = {}, re.findall(r"url\(#(\w+)\)", body)
    while wanted:
        name = wanted.pop()
        if name not in found:
            found[name] = _definitions[name]
            wanted += re.findall(r"url\(#(\w+)\)", found[name])
    return (f'<svg xmlns="http://www.w3.org/2000/svg" width="{width}" height="{height}">'
            f'<defs>{"".join(found.values())}</defs>{body}</svg>')


# Outlines as path texts.

def polar(angle, radius, x=0, y=0):
    """The point at that angle, clockwise from the top."""
    a = math.radians(angle)
    return x + radius * math.sin(a), y - radius * math.cos(a)


def smooth(points, closed=True, tension=0.5):
    """A soft curve through points."""
    count = len(points)
    at = (lambda i: points[i % count]) if closed else (lambda i: points[min(max(i, 0), count - 1)])
    text = f"M{number(float(points[0][0]))} {number(float(points[0][1]))}"
    for i in range(count if closed else count - 1):
        (ax, ay), (bx, by), (cx, cy), (dx, dy) = at(i - 1), at(i), at(i + 1), at(i + 2)
        k = tension / 3 * 2
        text += "C" + " ".join(number(float(v)) for v in (
            bx + (cx - ax) * k / 2, by + (cy - ay) * k / 2, cx - (dx - bx) * k / 2, cy - (dy - by) * k / 2, cx, cy))
    return text + ("Z" if closed else "")


def box(x, y, width, height, r=0.0):
    """A rectangle with round corners."""
    right, low, k = x + width, y + height, r * 0.45
    return (f"M{x + r} {y}L{right - r} {y}C{right - k} {y} {right} {y + k} {right} {y + r}L{right} {low - r}"
            f"C{right} {low - k} {right - k} {low} {right - r} {low}L{x + r} {low}C{x + k} {low} {x} {low - k} {x} {low - r}"
            f"L{x} {y + r}C{x} {y + k} {x + k} {y} {x + r} {y}Z")


def oval(x, y, rx, ry=None):
    ry = ry or rx
    a, b = rx * 0.552, ry * 0.552
    return (f"M{x} {y - ry}C{x + a} {y - ry} {x + rx} {y - b} {x + rx} {y}C{x + rx} {y + b} {x + a} {y + ry} {x} {y + ry}"
            f"C{x - a} {y + ry} {x - rx} {y + b} {x - rx} {y}C{x - rx} {y - b} {x - a} {y - ry} {x} {y - ry}Z")


def star(points, outer, inner, x=0, y=0, turn=0):
    """A star with sharp tips; draw it with round joins."""
    return "M" + "L".join(f"{number(px)} {number(py)}" for px, py in (
        polar(turn + i * 180 / points, inner if i % 2 else outer, x, y) for i in range(points * 2))) + "Z"


def placed(d, x=0, y=0, turn=0, scale=1):
    """An outline of absolute M, L, C and Z, turned clockwise and moved."""
    cos, sin = (f(math.radians(turn)) * scale for f in (math.cos, math.sin))

    def point(match):
        px, py = map(float, match.groups())
        return f"{number(x + px * cos - py * sin)} {number(y + px * sin + py * cos)}"
    return re.sub(r"(-?[\d.]+)[ ,]+(-?[\d.]+)", point, d)
