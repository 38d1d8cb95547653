"""The little machine over a cell that special things come out of, and what it shows of them."""

from bursts import BUBBLE
from glows import rays
from out import picture
from style import CREAM, GOLD, GREEN, PIECES, PINK, WOOD, Ramp, gloss, glossy
from svg import circle, linear, move, path, polar, rect

# A lantern of glass on a wooden spout, with leaves that whirl when something drops.
GLASS = "M100 8C160 8 184 56 184 104C184 150 164 176 150 186H50C36 176 16 150 16 104C16 56 40 8 100 8Z"
SPOUT = "M40 172H160C172 172 172 190 162 192L140 212H60L38 192C28 190 28 172 40 172Z"
CAP = "M62 26C62 6 80 2 100 2C120 2 138 6 138 26C126 34 74 34 62 26Z"
picture("Item/SpecialDrop/candy_machine.png", 200, 220,
        path(GLASS, linear("#fffdf0", "#ffe9b8"), stroke=WOOD.line, stroke_width=12),
        path(GLASS, linear((0, "#bfe8ff", 0.75), (0.5, "#fff", 0), (1, "#ffb84a", 0.5))),
        glossy(CAP, PINK, line=5, depth=6), glossy(SPOUT, WOOD, line=6, depth=8), gloss(48, 74, 9, 30, 16, 0.8))
LIP = "M10 7C50 2 90 2 130 7C138 10 138 23 130 26C90 31 50 31 10 26C2 23 2 10 10 7Z"
picture("Item/SpecialDrop/machine_middle.png", 140, 33, glossy(LIP, WOOD, line=4, depth=6),
        *(circle(*polar(turn, 7.5, 70, 16.5), 6, PINK.light, stroke=PINK.line, stroke_width=2.5) for turn in range(0, 360, 72)),
        circle(70, 16.5, 5, GOLD.main, stroke=GOLD.line, stroke_width=2.5))
picture("Item/SpecialDrop/machine_left.png", 92, 44, glossy("M88 22C66 2 26 0 6 20C26 42 66 42 88 22Z", GREEN, line=4, depth=6),
        path("M84 22H22", stroke=GREEN.line, stroke_width=4, stroke_linecap="round", opacity=0.5))
picture("Item/SpecialDrop/rotateeffect.png", 256, 256, rays(256, 12, 5, "#ffe27a"))


def icon(name, *body):
    picture(f"Item/{name}.png", 148, 148, *body)


icon("Bubble/qipao", move(0, 0, BUBBLE, scale=148 / 220))
icon("Bubble/bubble_random", move(0, 0, BUBBLE, scale=148 / 220),
     *(circle(*polar(i * 60, 30, 74, 74), 13, linear(ramp.light, ramp.main), stroke=ramp.line, stroke_width=4)
       for i, ramp in enumerate(PIECES.values())))

ICE = Ramp("#ffffff", "#bfeaff", "#6db8ea", "#2b6ba8")
icon("IceCoverItem/ice2", glossy("M30 12H118C130 12 136 18 136 30V118C136 130 130 136 118 136H30C18 136 12 130 12 118V30C12 18 18 12 30 12Z",
                                 ICE, inside=path("M12 60L58 12M50 136L136 52M84 136L136 88", stroke="#fff", stroke_width=9, opacity=0.8)),
     gloss(44, 34, 18, 7, -30))

# A pot of honey that fills with the colours of the rainbow.
POT = "M26 48H122C140 78 134 126 108 134H40C14 126 8 78 26 48Z"


def pot(step):
    stripes = "".join(rect(0, 124 - i * 13, 148, 13, ramp.main) for i, ramp in enumerate(list(PIECES.values())[:step * 2]))
    return glossy(POT, CREAM, inside=stripes) + glossy("M20 30H128C138 30 138 54 128 54H20C10 54 10 30 20 30Z", GOLD, line=6, depth=7) + gloss(38, 78, 7, 18, 8, 0.7)


for step in (1, 2, 3):
    icon(f"RainbowCandy/rainbow_candy_pot_{step}", pot(step))
