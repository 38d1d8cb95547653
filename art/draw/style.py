"""The look of the game: one palette, and things drawn with light from above."""

from typing import NamedTuple

from svg import blur, clip, ellipse, group, linear, number, path


class Ramp(NamedTuple):
    """One hue: where light falls, its own colour, in shade, and its outline."""
    light: str
    main: str
    dark: str
    line: str


RED = Ramp("#ff8a70", "#f2303a", "#b80f36", "#7c0a2b")
ORANGE = Ramp("#ffc45c", "#ff8a12", "#dd5800", "#963300")
YELLOW = Ramp("#fffaa0", "#ffe02a", "#f7ad00", "#a86400")
GREEN = Ramp("#b9f25e", "#4cc42b", "#178a2c", "#0a5526")
BLUE = Ramp("#8fe6ff", "#2a9df4", "#1660cf", "#0d3587")
PURPLE = Ramp("#e7a2ff", "#a64be8", "#6d22ba", "#42117d")
LEAF = Ramp("#c3ee5a", "#63bd2f", "#2c8a2c", "#12562a")
WOOD = Ramp("#e0a468", "#b06d38", "#7f4520", "#4e2712")
GOLD = Ramp("#fff3a0", "#ffcb2e", "#e88a0a", "#8f4a05")
CREAM = Ramp("#ffffff", "#fff3d6", "#eccf9f", "#7d432f")  # panels and their text colour
PINK = Ramp("#ff9fc6", "#ff4f94", "#c81f6c", "#7a1247")
PEARL = Ramp("#ffffff", "#fdf1e4", "#d9b8c4", "#7a2350")
NIGHT = Ramp("#7d86d8", "#39418f", "#1c1f55", "#0d0f33")
STONE = Ramp("#e3e4ec", "#a7abbd", "#71768e", "#3d4159")
STEEL = Ramp("#ffffff", "#b9c7da", "#6d7f9c", "#33415c")
BISCUIT = Ramp("#ffdf9c", "#eeb057", "#bf7726", "#74410f")
COCOA = Ramp("#b87848", "#7a4426", "#4f2714", "#2e1409")
ICE = Ramp("#f6fdff", "#b5e8fb", "#66b9e6", "#2a73a8")
SKY = Ramp("#e4f8ff", "#a5ddf5", "#6fb3dc", "#31639a")

PIECES = {1: RED, 2: ORANGE, 3: YELLOW, 4: GREEN, 5: BLUE, 6: PURPLE}
NAMES = {1: "red", 2: "orange", 3: "yellow", 4: "green", 5: "blue", 6: "purple"}


def glossy(d, ramp, line=7, depth=9, rim=0.7, inside=""):
    """A rounded, shiny body: outline, light to shade, a dark lower edge and a bright upper one. `inside`
    is drawn on its surface."""
    def edge(colour, width, shift, opacity):
        return path(d, stroke=colour, stroke_width=width, opacity=opacity, stroke_linejoin="round",
                    filter=blur(depth / 3), transform=f"translate(0 {number(float(shift))})")

    return group(
        path(d, ramp.line, stroke=ramp.line, stroke_width=line * 2, stroke_linejoin="round"),
        group(path(d, linear(ramp.light, (0.45, ramp.main), ramp.dark)), inside,
              edge(ramp.dark, depth * 1.6, -depth * 0.45, 0.8), edge("#fff", depth * 0.7, depth * 0.6, rim),
              clip_path=clip(path(d))))


def gloss(x, y, rx, ry, turn=0, opacity=0.85):
    """The sky's reflection: bright above, fading below."""
    return ellipse(x, y, rx, ry, linear((0, "#fff", opacity), (1, "#fff", opacity * 0.15)), turn)
