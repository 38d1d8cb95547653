"""What hides below the pieces or walks among them: gingerbread men, magic hats, tickets and jam."""

from goals import icon
from out import picture, skeleton
from puppets import Part, act, puppet
from shapes import cookie
from style import BISCUIT, CREAM, GOLD, PINK, PURPLE, RED, Ramp, gloss, glossy
from svg import blur, box, circle, clip, ellipse, group, linear, oval, path, rect, smooth, star

SIZE = 148

# A gingerbread man: his arms are wide open, so that he is told from every round piece.

MAN = smooth([(74, 10), (96, 18), (103, 38), (96, 56), (116, 60), (136, 56), (142, 72), (130, 84), (106, 86), (104, 100), (118, 124), (112, 140), (94, 138),
              (80, 116), (68, 116), (54, 138), (36, 140), (30, 124), (44, 100), (42, 86), (18, 84), (6, 72), (12, 56), (32, 60), (52, 56), (45, 38), (52, 18)], tension=0.85)


def frosting(d):
    return path(d, stroke=CREAM.line, stroke_width=9, stroke_linecap="round", opacity=0.35) + path(d, stroke="#fff", stroke_width=6, stroke_linecap="round")


def man(mouth="M60 44Q74 56 88 44", eyes=5.5):
    trim = frosting("M18 66l8 10M130 66l-8 10M42 126l12 4M106 126l-12 4")
    buttons = "".join(circle(74, y, 6, ramp.main, stroke=ramp.line, stroke_width=3) + circle(72, y - 2, 2, "#fff") for y, ramp in ((76, RED), (96, PINK)))
    face = circle(62, 32, eyes, BISCUIT.line) + circle(86, 32, eyes, BISCUIT.line) + circle(60.5, 30, 2, "#fff") + circle(84.5, 30, 2, "#fff")
    cheeks = ellipse(54, 43, 6, 4, "#ff8f70", opacity=0.7) + ellipse(94, 43, 6, 4, "#ff8f70", opacity=0.7)
    return cookie(MAN, BISCUIT, chips=0) + trim + buttons + face + cheeks + path(mouth, stroke=BISCUIT.line, stroke_width=5, stroke_linecap="round") + gloss(58, 20, 9, 5, -30)


SMILE, SAD, HAPPY = man(), man("M62 50Q74 40 86 50"), man("M58 42Q74 64 90 42Z")
picture("Item/Ginger/gingerbread_smile.png", SIZE, SIZE, SMILE)
icon("icon_goal_gingerman", SMILE)
puppet("Item/Ginger/jiangbingren", {"smile.png": SMILE, "sad.png": SAD, "happy.png": HAPPY}, {
    "jiangbinren_jingzhen": act("still", 0.5), "jiangbinren_jingzhen_2": act("idle", 1.6), "jiangbinren_dianji": act("hop", 0.6, "happy.png", "smile.png"),
    "jiangbinren_stand": act("shake", 1.4, "sad.png", "smile.png"), "jiangbinren_happy": act("hop", 0.8, "happy.png")}, at=(0, -35), scale=0.58, foot=62)

# A magic hat, and the rabbit in it.

BRIM, SILK = oval(74, 72, 64, 15), "M28 74C34 96 36 112 38 128C58 140 90 140 110 128C112 112 114 96 120 74Z"
FUR = Ramp("#ffffff", "#fff4ee", "#e6c3c4", "#7a4358")
EARS = ("M52 62C34 44 34 6 48 6C62 6 66 36 66 58Z", "M96 62C114 44 114 6 100 6C86 6 82 36 82 58Z")


def rabbit():
    inner = "".join(path(d, "#ffa9c0") for d in ("M52 50C42 36 42 16 48 16C56 16 59 34 60 48Z", "M96 50C106 36 106 16 100 16C92 16 89 34 88 48Z"))
    face = (circle(58, 82, 6.5, FUR.line) + circle(90, 82, 6.5, FUR.line) + circle(56, 80, 2.4, "#fff") + circle(88, 80, 2.4, "#fff") +
            path("M68 90H80L74 97Z", PINK.main, stroke=PINK.line, stroke_width=2.5, stroke_linejoin="round") +
            path("M74 97Q70 105 63 102M74 97Q78 105 85 102", stroke=FUR.line, stroke_width=3.5, stroke_linecap="round") +
            ellipse(46, 94, 7, 5, "#ffb3c4", opacity=0.8) + ellipse(102, 94, 7, 5, "#ffb3c4", opacity=0.8))
    return "".join(glossy(d, FUR, line=5, depth=6) for d in EARS) + inner + glossy(oval(74, 88, 42, 36), FUR, line=5, depth=9) + face + gloss(58, 66, 11, 6, -24)


def hat():
    band = path("M32 92C58 104 90 104 116 92L113 110C90 121 58 121 35 110Z", linear(GOLD.light, GOLD.main, GOLD.dark), stroke=GOLD.line, stroke_width=3)
    return (glossy(SILK, PURPLE, depth=10, inside=band) + glossy(BRIM, PURPLE, depth=5) + path(oval(74, 70, 46, 8), PURPLE.line) +
            path(star(5, 12, 5, 74, 107), "#fff", stroke=GOLD.line, stroke_width=3, stroke_linejoin="round") + gloss(40, 68, 12, 4, -8))


PLACE = dict(at=(0, -76), scale=0.48)
puppet("Item/PiggyBankItem/rabbit/tuzi_qita", {"hat.png": hat(), "rabbit.png": rabbit()}, {
    "hat_1_jingzhen": act("idle", 2, rabbit="float"), "hat_2_dianji": act("swing", 0.7, rabbit="hop"), "hat_3_zhuangji": act("hop", 0.6, rabbit=("fade", 0, 0.12)),
    "hat_4_xintuzi": act("pop", 0.7, rabbit="rise"), "hat_5_wutuzi": act("still", 1, rabbit="hidden"), "hat_6_maoxiaoshi": act("vanish", 0.567, rabbit="hidden"),
    "jump": act("hop", 0.8, rabbit="hop"), "move": act("idle", 2, rabbit="float")}, parts={"rabbit": Part("rabbit.png", 0, 26, scale=0.78), "hat": Part("hat.png", 0, -10)},
    foot=66, **PLACE)
puppet("Item/PiggyBankItem/rabbit/tuzi_huitan", {"rabbit.png": rabbit()}, {"hat_3_huitan": act("leap", 1.5)}, at=(0, -93), scale=0.48)  # starts in the hat
icon("icon_goal_rabbit", rabbit())

# Golden tickets, by their cells: the long side first.

for long, short in ((1, 1), (2, 1), (2, 2), (3, 1), (3, 2), (3, 3), (4, 2)):
    width, height = long * SIZE, short * SIZE
    x, y, w, h, bite = 16, 18, width - 32, height - 36, 15
    edge = (f"M{x + bite} {y}H{x + w - bite}A{bite} {bite} 0 0 0 {x + w} {y + bite}V{y + h - bite}A{bite} {bite} 0 0 0 {x + w - bite} {y + h}"
            f"H{x + bite}A{bite} {bite} 0 0 0 {x} {y + h - bite}V{y + bite}A{bite} {bite} 0 0 0 {x + bite} {y}Z")
    middle, size = (width / 2, height / 2), min(w, h) * 0.32
    lines = (path(box(x + 14, y + 14, w - 28, h - 28, 10), stroke=GOLD.line, stroke_width=3, stroke_dasharray="9 6", opacity=0.7) +
             path(star(5, size, size * 0.46, *middle), linear("#fff", "#fff0b0"), stroke=GOLD.line, stroke_width=5, stroke_linejoin="round"))
    drawing = glossy(edge, GOLD, depth=9, inside=lines) + gloss(x + w * 0.2, y + 16, w * 0.1, 6)
    name = f"Item/Treasure/home_treasure/{long}{short}"
    picture(f"{name}.png", width, height, drawing)
    picture(f"{name}_light.png", width, height, path(edge, "#fff8d0", filter=blur(6)))
    if (long, short) == (1, 1):
        icon("icon_goal_ticket", drawing)

# Jam: neighbours flow into each other, so it fills its cell to the edge.

JAM = Ramp("#b183ff", "#7440d8", "#4a1fa6", "#2b0f6b")
berries = "".join(circle(px, py, r, linear(JAM.main, JAM.dark), opacity=0.9) + circle(px - r * 0.3, py - r * 0.35, r * 0.28, "#fff", opacity=0.8)
                  for px, py, r in ((38, 44, 13), (104, 34, 9), (112, 104, 14), (50, 112, 10), (76, 74, 8)))
TILE = rect(0, 0, SIZE, SIZE, linear(JAM.main, "#6633c8")) + berries + ellipse(48, 22, 24, 6, "#fff", -8, opacity=0.35) + ellipse(100, 66, 14, 4, "#fff", -8, opacity=0.25)
picture("Item/Jam/blueberryjam_tile.png", SIZE, SIZE, TILE)
DROP = oval(74, 74, 70)
BLOB = glossy(DROP, JAM, line=0, depth=8, inside=group(TILE, clip_path=clip(path(DROP)))) + gloss(50, 36, 18, 9, -28)
icon("icon_goal_jam", glossy(smooth([(74, 14), (120, 34), (134, 80), (112, 128), (70, 134), (24, 118), (14, 70), (36, 30)]), JAM, inside=berries) + gloss(48, 40, 16, 8, -28))


def flows(x, y, wide=1, high=1):
    """From the neighbour's cell into its own; flat ones rise out of the middle."""
    return {"duration": 1.0, "bones": {"blob": {"move": [[0, 0, 0, "out"], [0.4, x, y]], "scale": [[0, 0.5 * wide, 0.5 * high, "out"], [0.4, 1.1, 1.1, "smooth"], [0.6, 1, 1]]}},
            "slots": {"blob": {"color": [[0, "ffffffff"], [0.5, "ffffffff"], [1, "ffffff00"]]}}}


skeleton("Item/Jam/blueberryjam", {"blob.png": (SIZE, SIZE, BLOB)}, bones=[{"name": "blob"}], slots=[{"name": "blob", "bone": "blob", "picture": "blob.png"}],
         animations={"shang": flows(0, SIZE), "xia": flows(0, -SIZE), "you": flows(SIZE, 0), "zuo": flows(-SIZE, 0), "heng": flows(0, 0, 1.6, 0.4), "shu": flows(0, 0, 0.4, 1.6)})
