"""Letters and digits that are pictures."""

from out import picture, sheet
from style import GOLD, PINK
from svg import linear, tag


def word(text, x, y, size, fill, line, width, **more):
    """Fat letters with an outline, as labels in the game have them."""
    return tag("text", text, x=x, y=y, font_family="Dosis", font_weight=800, font_size=size, text_anchor="middle", fill=fill,
               stroke=line, stroke_width=width, stroke_linejoin="round", paint_order="stroke", **more)


def slogan(text, width, height, size):
    middle, base = width / 2, height * 0.7
    return (word(text, middle, base + 5, size, PINK.line, PINK.line, size * 0.3) +
            word(text, middle, base, size, PINK.main, "#fff", size * 0.2) +
            word(text, middle, base, size, linear("#fffbd0", GOLD.main, GOLD.dark), PINK.dark, size * 0.07))


sheet("GameUI/en_slogan.plist", {"slogan_win.png": (640, 190, slogan("Wonderful!", 640, 190, 122))})

picture("UI/general_number_atlas_small.png", 250, 33, *(
    word(digit, 12.5 + place * 25, 27, 31, "#fff", "#5b3320", 5) for place, digit in enumerate("O123456789")))
