"""The boost pieces, drawn like the pieces on 148 x 148 and made larger: effects count on it."""

from out import picture
from pieces import feather
from style import GOLD, NIGHT, ORANGE, PEARL, PIECES, PINK, PURPLE, SKY, WOOD, YELLOW, gloss, glossy
from svg import blur, circle, group, move, path, placed, star

SIZE = 192
BLUEBERRY = NIGHT._replace(light="#8f9bf2", main="#4752b8", dark="#262c7c")
FOLDER = "Item/BoostItem/"
STILLS = FOLDER + "boostItem_Spine/"


def scaled(*parts):
    return group(*parts, transform=f"scale({SIZE / 148})")


def line_boost(turn):
    """A seed shuttle with a feathered arrow at each end; `turn` 90 makes it stand."""
    body = "M34 44C52 34 96 34 114 44C121 54 121 94 114 104C96 114 52 114 34 104C27 94 27 54 34 44Z"
    tip = "M8 74C16 60 30 44 46 32C52 44 52 104 46 116C30 104 16 88 8 74Z"
    put = dict(x=74, y=74, turn=turn)

    def shape(d):
        return placed(placed(d, -74, -74), **put)
    stripes = "".join(path(shape(f"M{x} 30C{x + 7} 60 {x + 7} 88 {x} 118"), stroke=colour, stroke_width=11)
                      for x, colour in ((54, PINK.main), (71, "#ffc23a"), (88, "#35c3d8")))
    chevrons = path(shape("M35 56C30 62 25 68 22 74C25 80 30 86 35 92") + shape("M113 56C118 62 123 68 126 74C123 80 118 86 113 92"),
                    stroke="#fff", stroke_width=6, stroke_linecap="round", stroke_linejoin="round")
    return (glossy(shape(body), PEARL, inside=stripes), glossy(shape(tip), PINK, line=6),
            glossy(shape(placed(tip, 148, 148, 180)), PINK, line=6), chevrons,
            gloss(60, 56, 15, 5, -3) if not turn else gloss(56, 62, 4, 14, 3))


def bomb():
    ball = "M80 30C112 30 136 54 136 85C136 116 112 138 80 138C48 138 24 116 24 85C24 54 48 30 80 30Z"
    fuse = "M50 44C44 34 38 30 29 38"
    stars = "".join(path(star(5, r, r * 0.5, x, y, turn), YELLOW.main, stroke=YELLOW.main, stroke_width=3, stroke_linejoin="round")
                    for x, y, r, turn in ((84, 92, 19, 0), (116, 72, 7, 20), (52, 112, 7, -15), (112, 114, 6, 8)))
    cap = placed("M-17 -9C-10 -13 10 -13 17 -9L17 9C10 13 -10 13 -17 9Z", 52, 48, -42)
    return (path(fuse, stroke=WOOD.line, stroke_width=14, stroke_linecap="round"),
            path(fuse, stroke="#f6d9a2", stroke_width=6, stroke_linecap="round"),
            path(ball, NIGHT.line, stroke=NIGHT.line, stroke_width=14, stroke_linejoin="round"),
            path(ball, stroke="#dfe4ff", stroke_width=7),  # it is dark, and so is the board
            glossy(ball, BLUEBERRY, line=0.5, inside=stars), glossy(cap, GOLD, line=5, depth=5), gloss(92, 48, 17, 8, 14, 0.7))


def firefly(turn, x=74, y=74, scale=1.0):
    """Seen from above, head forward; `turn` 0 flies up."""
    def at(d):
        return placed(d, x, y, turn, scale)
    wing = "M6 -12C26 -40 58 -44 66 -24C72 -4 44 14 8 8Z"
    mirror = "M-6 -12C-26 -40 -58 -44 -66 -24C-72 -4 -44 14 -8 8Z"
    tail = "M0 62C-18 58 -24 34 -20 10C-10 4 10 4 20 10C24 34 18 58 0 62Z"
    chest = "M0 18C-20 16 -24 -8 -16 -20C-8 -28 8 -28 16 -20C24 -8 20 16 0 18Z"
    head = "M0 -18C-20 -20 -26 -36 -20 -48C-12 -60 12 -60 20 -48C26 -36 20 -20 0 -18Z"
    horns = at("M-10 -50C-14 -62 -22 -66 -28 -64") + at("M10 -50C14 -62 22 -66 28 -64")
    bands = path(at("M-26 26C-8 34 8 34 26 26") + at("M-26 42C-8 50 8 50 26 42"), stroke=ORANGE.dark, stroke_width=4 * scale, opacity=0.6)

    def spot(px, py, r, colour):
        return circle(*map(float, at(f"{px} {py}").split()), r * scale, colour)
    eyes = "".join(spot(side * 11, -42, 8.5, "#fff") + spot(side * 11, -45, 5, "#2a1230") + spot(side * 11 - 1.5, -47, 1.8, "#fff")
                   for side in (-1, 1))
    line = 6 * scale
    wings = group(glossy(at(wing), SKY, line=line, depth=7), glossy(at(mirror), SKY, line=line, depth=7))
    return (wings, path(horns, stroke=PURPLE.line, stroke_width=5 * scale, stroke_linecap="round"),
            glossy(at(tail), YELLOW, line=line, depth=8 * scale, inside=bands), glossy(at(chest), PINK, line=line, depth=7 * scale),
            glossy(at(head), PINK, line=line, depth=7 * scale), eyes)


def rainbow():
    """A pinwheel of all six colours."""
    petal = "M0 0C-30 -14 -34 -48 -8 -66C6 -60 24 -48 26 -26C26 -14 14 -4 0 0Z"
    petals = [(placed(petal, 74, 74, i * 60), PIECES[code]) for i, code in enumerate((1, 2, 3, 4, 5, 6))]
    return (path("".join(d for d, _ in petals), "#fff", stroke="#5b2a6b", stroke_width=15, stroke_linejoin="round"),
            path("".join(d for d, _ in petals), "#fff", stroke="#fff", stroke_width=8, stroke_linejoin="round"),
            *(glossy(d, ramp, line=0.5, depth=8) for d, ramp in petals),
            glossy(star(5, 19, 11, 74, 74), GOLD, line=5, depth=5), gloss(70, 66, 4, 3, -20))


DRAWINGS = {
    STILLS + "hengxiao-animation_0": line_boost(0),
    STILLS + "shuxiao-animation_0": (move(9.25, 9.25, *line_boost(90), scale=0.875),),  # the game shows it larger
    STILLS + "zhadan-animation_0": (move(0, 2, *bomb(), scale=0.96),),
    STILLS + "cuangtianhou-animation_0": firefly(-60, 71, 72, 0.92),
    STILLS + "caihongxiao-animation_0": rainbow(),
    FOLDER + "boost_row": line_boost(0),
    FOLDER + "boost_column": line_boost(90),
    FOLDER + "boost_cross": (move(20, 2, *line_boost(90), scale=(0.73, 0.97)), move(2, 20, *line_boost(0), scale=(0.97, 0.73))),
    FOLDER + "boost_double_plane": (*firefly(-50, 52, 92, 0.66), *firefly(-50, 92, 54, 0.66)),
    FOLDER + "flyingplane": firefly(-28, 74, 74, 0.92),  # nose where the flight takes it
}

for name, drawing in DRAWINGS.items():
    picture(name + ".png", SIZE, SIZE, scaled(*drawing))


# What a storm sends to each piece: a feather of its colour that flies to the left, with light behind it.
LIGHT = "M22 40C34 16 74 6 122 24C136 32 136 48 122 56C74 74 34 64 22 40Z"
for code, ramp in {0: PEARL, **PIECES, 8: GOLD}.items():
    picture(f"{FOLDER}new_effect/qizi_20_32/qizi_20_32_{code}.png", 160, 80,
            path(LIGHT, ramp.light, stroke="#fff", stroke_width=6, opacity=0.6, filter=blur(5)), *feather(ramp, 82, 40, -90, 0.72))

# The storm itself; the game turns it.
picture(f"{FOLDER}new_effect/qizi_21_44/qizi_21_44_1.png", 160, 160, move(0, 0, *rainbow(), scale=160 / 148))
