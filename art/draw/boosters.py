"""The level's booster bar: round trays, icons, and what comes flying when a booster is used."""

from boosts import bomb
from glows import flare
from out import picture
from puppets import Part, act, puppet
from style import BLUE, CREAM, GOLD, GREEN, ORANGE, PINK, PURPLE, RED, STEEL, STONE, WOOD, gloss, glossy
from svg import box, circle, clip, ellipse, group, linear, oval, path, placed, polar, radial

SIZE = 148


def tray(ramp):
    """A shallow bowl with a wooden rim."""
    return (ellipse(74, 78, 70, 69, "#3a1a08", opacity=0.3) + glossy(oval(74, 73, 66), WOOD, line=4, depth=7) +
            circle(74, 73, 57, ramp.line) + circle(74, 73, 54, radial(ramp.light, (0.6, ramp.main), ramp.dark)) +
            ellipse(74, 44, 38, 17, linear((0, "#fff", 0.55), (1, "#fff", 0))))


for name, ramp in {"blue": BLUE, "red": PINK, "purple": PURPLE, "orange": ORANGE, "lock": STONE}.items():
    picture(f"Powers/power_tray_{name}.png", SIZE, SIZE, tray(ramp))

BADGE = oval(32, 32, 26)
picture("Powers/power_num_board.png", 64, 64, glossy(BADGE, BLUE, line=5, depth=6))
picture("Powers/power_add.png", 64, 64, glossy(BADGE, GREEN, line=5, depth=6),
        path("M32 19V45M19 32H45", stroke=GREEN.line, stroke_width=13, stroke_linecap="round"),
        path("M32 19V45M19 32H45", stroke="#fff", stroke_width=7, stroke_linecap="round"))
picture("Powers/limited_property_time_bg.png", 92, 40, glossy(box(5, 5, 82, 30, 14), RED, line=4, depth=4))


# Icons, 148 x 148.

def spoon():
    """Wooden, its bowl at the upper left."""
    handle = placed("M-9 -8C-7 30 -10 60 -13 78C-12 92 12 92 13 78C10 60 7 30 9 -8Z", 70, 70, -45)
    bowl = placed(oval(0, 0, 29, 36), 48, 48, -45)
    hollow = placed(oval(0, 0, 18, 24), 47, 47, -45)
    return (glossy(handle, WOOD, line=6, depth=6), glossy(bowl, WOOD, line=6, depth=8),
            path(hollow, linear(WOOD.dark, WOOD.main), opacity=0.85), gloss(37, 33, 9, 4, -45, 0.7))


def lollipop():
    stick = placed(box(-7, 0, 14, 84, 7), 70, 66, -35)
    head = oval(58, 54, 42)
    turns = "".join(path(f"M58 54C{' '.join(f'{v:.1f}' for t, r in ((0, 18), (40, 34), (60, 46)) for v in polar(a + t, r, 58, 54))}",
                         stroke=colour, stroke_width=15) for a, colour in zip(range(0, 360, 60), ("#fff", PINK.main, "#fff", ORANGE.main, "#fff", PURPLE.main)))
    return (glossy(stick, CREAM, line=5, depth=4), glossy(head, PINK, line=6, depth=9, inside=turns), gloss(42, 30, 14, 7, -35))


def glove():
    """A white hand that points up to the left."""
    hand = ("M52 126C38 112 26 92 20 78C16 68 28 62 36 70L46 82L36 34C34 22 50 18 54 30L64 62L64 22C64 10 80 10 81 22"
            "L84 62L94 30C98 19 112 23 109 35L102 72L114 54C121 45 134 53 128 64C118 84 114 104 102 126Z")
    cuff = "M46 116H108C114 116 114 140 108 140H46C40 140 40 116 46 116Z"
    lines = path("M62 92V106M77 90V106M92 92V106", stroke=CREAM.dark, stroke_width=5, stroke_linecap="round")
    return (glossy(hand, CREAM._replace(line="#8a4a7a", dark="#e3c3dc", main="#fff8fc"), line=6, depth=8), lines,
            glossy(cuff, PINK, line=6, depth=6))


def lock():
    bow = "M48 70V50C48 16 100 16 100 50V70"
    return (path(bow, stroke=STEEL.line, stroke_width=24), path(bow, stroke=STEEL.main, stroke_width=13),
            glossy(box(34, 64, 80, 66, 16), GOLD, line=6, depth=9), path("M74 88V106", stroke=GOLD.line, stroke_width=13, stroke_linecap="round"))


def cup():
    glass = "M38 44H110L100 132H48Z"
    juice = path("M30 66C52 58 70 74 120 64V140H30Z", linear(ORANGE.light, ORANGE.main))
    straw = path("M82 60L98 12L116 14", stroke=PINK.line, stroke_width=16) + path("M82 60L98 12L116 14", stroke=PINK.main, stroke_width=9)
    return (straw, path(glass, "#f4fbff"), group(juice, clip_path=clip(path(glass))),
            path(glass, stroke=ORANGE.line, stroke_width=7, stroke_linejoin="round"), gloss(54, 86, 5, 20, 4))


def moves(count):
    text = f'<text x="74" y="102" font-family="Dosis" font-weight="800" font-size="84" text-anchor="middle" {{}}>+{count}</text>'
    return (glossy(oval(74, 74, 58), GREEN, line=6, depth=9),
            text.format(f'fill="none" stroke="{GREEN.line}" stroke-width="14" stroke-linejoin="round"'), text.format('fill="#fff"'))


ICONS = {"spoon": spoon(), "bomb": bomb(), "bangbang": lollipop(), "glove": glove(), "lock": lock(), "juice": cup(),
         **{f"add{count}": moves(count) for count in range(1, 6)}}
for name, drawing in ICONS.items():
    picture(f"Icon/power_{name}.png", SIZE, SIZE, *drawing)


# In use. The game counts 0.4 s from the start to the blow.

def hammer(path, drawing, grip, **more):
    """Comes down on the cell's middle from the right."""
    puppet(path, {"tool.png": "".join(drawing), "flash.png": (192, 192, flare(192, 8, 0.1))},
           {"hit": act("still", 0.8, flash=("twinkle", 0.36, 0.75), tool="whack"), **more},
           parts={"flash": Part("flash.png", light=True), "tool": Part("tool.png", 42, -42, grip, 1.6)}, at=(-2, 13), scale=0.5)


hammer("Powers/spoon", spoon(), (50, -50), dig=act("still", 0.8, flash=("twinkle", 0.36, 0.75), tool="scoop"))
hammer("Powers/bangbang_candy", lollipop(), (46, -62))

puppet("Powers/shoutao", {"hand.png": "".join(glove())},
       {"shoutao_1": act("appear", 0.4), "shoutao_2": act("tremble", 0.5), "shoutao_3": act("pop", 0.5)}, at=(30, -20), scale=1)
