"""Portals are bellflowers: pieces fall into an open one and out of its hanging twin. Those of belts are blue."""

from glows import flare
from out import picture, skeleton
from style import LEAF, Ramp, gloss, glossy
from svg import ellipse, group, path, radial

VIOLET = Ramp("#e3b8ff", "#a163f0", "#6a2fc4", "#3a1478")
TEAL = Ramp("#b8fff0", "#3cc9b8", "#178a94", "#0a4a5c")
WIDTH, HEIGHT, RIM = 196, 128, 44  # the opening's middle lies RIM below the picture's top

# Three petals curl over in front of the opening, and leaves hold the cup.
FRONT = ("M12 40C20 58 30 76 52 92C66 102 80 106 98 106C116 106 130 102 144 92C166 76 176 58 184 40"
         "C176 34 162 44 152 58C142 48 132 50 124 64C112 52 84 52 72 64C64 50 54 48 44 58C34 44 20 34 12 40Z")
BACK = "M14 42C18 22 36 18 50 28C58 8 84 4 98 20C112 4 138 8 146 28C160 18 178 22 182 42C170 66 26 66 14 42Z"
LEAVES = "M98 124C84 122 66 112 58 96C74 94 88 98 98 104C108 98 122 94 138 96C130 112 112 122 98 124Z"


def front(ramp):
    veins = path("M98 100V66M78 98C70 86 62 76 56 66M118 98C126 86 134 76 140 66", stroke=ramp.line, stroke_width=4,
                 stroke_linecap="round", opacity=0.35)
    return (glossy(LEAVES, LEAF, line=5, depth=6) + glossy(FRONT, ramp, line=5, depth=9, inside=veins) +
            gloss(40, 60, 12, 5, 40, 0.7))


def back(ramp):
    return (glossy(BACK, ramp, line=5, depth=7) + ellipse(98, RIM + 4, 74, 19, ramp.line) +
            ellipse(98, RIM + 7, 62, 14, radial((0, "#fff8c8"), (0.35, ramp.light), (1, ramp.dark, 0.2))))


def hanging(drawing):
    return group(drawing, transform=f"translate(0 {HEIGHT}) scale(1 -1)")


def mote(start, begin, end):
    """A spark that drifts from one height to the other, once in each round of two seconds."""
    return {"move": [[0, 0, begin], [start, 0, begin], [start + 0.9, 0, end]]}, {
        "color": [[0, "ffffff00"], [start, "ffffff00"], [start + 0.3, "ffffffff"], [start + 0.9, "ffffff00"]]}


def portal(stem, base, ramp, opening, base_opening, is_exit):
    """Both openings are heights over the middle of what the game places."""
    way, twin = (-1, hanging) if is_exit else (1, lambda drawing: drawing)
    shift = HEIGHT / 2 - RIM  # of the opening from the picture's middle
    extra = 2 * abs(shift - base_opening)
    picture(f"Item/Portal/{base}.png", WIDTH, HEIGHT + extra, group(
        twin(back(ramp)), transform=f"translate(0 {extra if (shift > base_opening) != is_exit else 0})"))

    motes = {f"mote{i}": (x, mote(i * 0.36, *((-10, -95) if is_exit else (85, 5)))) for i, x in enumerate((-38, 24, -8, 46))}
    skeleton(f"Item/Portal/{stem}/{stem}", {"cup.png": (WIDTH, HEIGHT, twin(front(ramp))), "mote.png": (44, 44, flare(44, 4, 0.12))},
             bones=[{"name": "cup", "y": way * (opening - shift)}, *({"name": name, "x": x} for name, (x, _) in motes.items())],
             slots=[{"name": "cup", "bone": "cup", "picture": "cup.png"},
                    *({"name": name, "bone": name, "picture": "mote.png", "blend": "additive"} for name in motes)],
             animations={"animation": {
                 "duration": 2,
                 "bones": {"cup": {"scale": [[0, 1, 1, "smooth"], [1, 1.03, 0.95, "smooth"], [2, 1, 1]]},
                           **{name: moves for name, (_, (moves, _)) in motes.items()}},
                 "slots": {name: colour for name, (_, (_, colour)) in motes.items()}}})


portal("chuansongmenxindaxia", "daxia", VIOLET, 20, 16, False)
portal("chuansongmenxindashang", "dashang", VIOLET, 20, 20, True)
portal("chuansongmenxinxiaoxia", "xiaoxia", TEAL, 12, 9, False)
portal("chuansongmenxinxiaoshang", "xiaoshang", TEAL, 12, 9, True)
