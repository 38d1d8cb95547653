"""What lies over pieces or changes them: prisons, jelly, magic mirrors, crystal balls, fuses and fudge."""

import random

from glows import burst, frames, ring, spot
from goals import icon
from out import picture, sheet
from particles import NORMAL, particles
from particles import burst as emits
from puppets import Part, act, puppet
from shapes import bumpy, fire, metal_ring
from splashes import crumbs, juice, puff
from style import BISCUIT, COCOA, CREAM, GOLD, ICE, LEAF, NIGHT, PIECES, PINK, PURPLE, RED, Ramp, gloss, glossy
from svg import blur, box, circle, clip, ellipse, group, linear, move, oval, path, placed, polar, radial, rect, star

SIZE = 148


# Cherries on a lattice of twigs: one layer lets the piece be seen, two hide it.

def twig(d, width=9):
    return (path(d, stroke=COCOA.line, stroke_width=width + 6, stroke_linecap="round") + path(d, stroke=COCOA.main, stroke_width=width, stroke_linecap="round") +
            path(d, stroke=COCOA.light, stroke_width=width * 0.3, stroke_linecap="round", transform="translate(-1.5 -2)"))


def cherries(x, y, scale=1.0):
    stalks = path("M0 -30C-4 -16 -12 -8 -15 0M0 -30C8 -18 12 -8 15 2", stroke=LEAF.line, stroke_width=6, stroke_linecap="round")
    leaf = glossy("M0 -30C8 -46 26 -44 34 -36C26 -24 10 -22 0 -30Z", LEAF, line=3.5, depth=4)
    balls = "".join(glossy(oval(side * 16, 12 + side * 2, 15.5), RED, line=4, depth=6) + gloss(side * 16 - 5, 6 + side * 2, 5, 4, -25) for side in (-1, 1))
    return move(x, y, stalks, leaf, balls, scale=scale)


def cherry_prison(levels):
    bars = ("M22 10C30 50 18 96 26 138", "M122 10C114 52 128 96 120 138", "M10 24C54 32 96 16 138 26", "M10 122C52 112 96 130 138 120")
    more = ("M12 12C50 60 96 96 136 136", "M136 12C96 54 54 96 12 136") if levels == 2 else ()
    fruit = [(74, 78, 1.6)] if levels == 2 else [(38, 42, 1.05), (110, 104, 1.05)]
    shade = path(box(14, 14, 120, 120, 22), LEAF.line, opacity=0.8 if levels == 2 else 0.18)
    return shade + "".join(twig(d) for d in more + bars) + "".join(cherries(*at) for at in fruit)


picture("Item/cherry/cherry_onelevel.png", SIZE, SIZE, cherry_prison(1))
picture("Item/cherry/cherry_twolevel.png", SIZE, SIZE, cherry_prison(2))


# Clouds with a temper: thin and sleepy, thick and cross.

GLOOM = Ramp("#d6cdf2", "#9a8ccb", "#6a5a9f", "#37285f")
STORM = Ramp("#8b7cc0", "#54458c", "#33275f", "#1a1138")
CLOUD = "M34 122C6 124 0 92 20 80C8 56 34 36 52 46C58 14 106 12 112 44C136 38 148 68 132 82C148 100 134 126 110 120C94 136 52 138 34 122Z"


def cloud(levels):
    ramp = STORM if levels == 2 else GLOOM
    curls = path("M30 98C36 108 50 108 54 98M96 104C104 112 118 106 118 96M58 52C66 44 78 46 82 54", stroke=ramp.light, stroke_width=5, stroke_linecap="round", opacity=0.7)
    body = group(glossy(CLOUD, ramp, depth=14, inside=curls), opacity=1 if levels == 2 else 0.9) + gloss(74, 32, 17, 7, -6, 0.6)
    if levels == 1:
        return body + path("M44 78q9 8 18 0M86 78q9 8 18 0M66 98q8 -5 16 0", stroke=ramp.line, stroke_width=6, stroke_linecap="round")
    eyes = "".join(ellipse(x, 80, 9, 10, "#fffbe0") + circle(x + turn, 82, 5, ramp.line) for x, turn in ((52, 2), (96, -2)))
    brows = path("M38 62L62 72M110 62L86 72", stroke=ramp.line, stroke_width=8, stroke_linecap="round")
    mouth = path("M60 106q14 -12 28 0", stroke=ramp.line, stroke_width=7, stroke_linecap="round")
    bolt = "M112 92L90 120H104L94 146L128 112H112L124 92Z"
    return body + eyes + brows + mouth + glossy(bolt, GOLD, line=4, depth=4)


picture("Item/darkclouds/darkclouds_onelevel.png", SIZE, SIZE, cloud(1))
picture("Item/darkclouds/darkclouds_twolevel.png", SIZE, SIZE, cloud(2))


def breaking(prefix, wet, dry):
    """The films of a prison's last level, and of the one before."""
    return {**frames(prefix + "level_1_top_{}.png", 11, SIZE, SIZE, wet), **frames(prefix + "level_1_bottom_{}.png", 6, SIZE, SIZE, dry, first=3),
            **frames(prefix + "level_2_top_{}.png", 8, SIZE, SIZE, wet), **frames(prefix + "level_2_mid_{}.png", 10, SIZE, SIZE, dry),
            **frames(prefix + "level_2_bottom_{}.png", 5, SIZE, SIZE, wet, first=3)}


sheet("Item/cherry/cherryitem.plist", breaking("cherry_", lambda t: juice(SIZE, t, RED, 4), lambda t: crumbs(SIZE, t, COCOA, 5)))
sheet("Item/darkclouds/darkcloudsitem.plist", breaking("darkclouds_", lambda t: puff(SIZE, t, GLOOM), lambda t: puff(SIZE, t, STORM, 3, 6)))

PUFF = 112  # room for a cloud of 74 that swells


def swollen(levels, across, t):
    """It takes a breath and leans to where it grows."""
    k = 0.5 * (1 + 0.16 * t * (1 - t) * 4)
    return group(cloud(levels), transform=f"translate({PUFF / 2} {PUFF / 2}) scale({k if across else 1 / k / 4} {1 / k / 4 if across else k}) translate(-74 -74)")


def settling(levels, t):
    return move(PUFF / 2, PUFF / 2, move(-74, -74, cloud(levels)), scale=round(0.5 * (0.3 + 0.7 * t), 3))


def wisp(t):
    return group(move(32, 32, move(-74, -74, glossy(CLOUD, GLOOM, depth=14)), scale=round(0.2 + 0.14 * t, 3)), opacity=0.85)


spread = {}
for levels, name in ((1, "onelevel"), (2, "twolevel")):
    for axis in ("ud", "lr"):
        spread |= frames(f"dark_sp_{name}_{axis}_{{}}.png", 12, PUFF, PUFF, lambda t, n=levels, a=axis: swollen(n, a == "lr", t))
    spread |= frames(f"dark_sp_{name}_target_{{}}.png", 7, PUFF, PUFF, lambda t, n=levels: settling(n, t), first=6)
for axis in ("ud", "lr"):
    spread |= frames(f"dark_sp_spread_{axis}_{{}}.png", 4, 64, 64, wisp, first=2)
sheet("Item/darkclouds/dark_clouds_dispose.plist", spread)


# A magic mirror: silver glass in a gold frame on a foot.

GLASS = oval(74, 64, 42, 48)


def mirror_frame():
    foot = glossy("M62 116H86L92 130C112 130 114 142 110 143H38C34 142 36 130 56 130Z", PURPLE, line=5, depth=6)
    curls = "".join(glossy(placed("M0 0C10 -16 24 -14 24 -2C24 10 12 14 4 10Z", 74 + side * 40, 108, 0 if side > 0 else 90), GOLD, line=4, depth=4) for side in (-1, 1))
    rim = metal_ring(74, 64, 47, 53, 13, GOLD)
    gems = "".join(glossy(oval(*polar(turn, 50 if turn % 180 else 53, 74, 64), 6), PURPLE if turn % 120 else PINK, line=3, depth=3) for turn in range(60, 360, 60))
    top = glossy(star(5, 17, 9, 74, 15), PINK, line=4, depth=4)
    return foot + curls + rim + gems + top


def mirror_glass():
    shine = path("M36 84L84 14L100 18L48 104Z", "#fff", opacity=0.75) + path("M66 116L118 40L122 52L78 114Z", "#fff", opacity=0.6)
    return glossy(GLASS, ICE, line=3, depth=10, inside=shine) + path(placed("M0 -14L4 -4L14 0L4 4L0 14L-4 4L-14 0L-4 -4Z", 92, 82), "#fff")


CHANGE = dict(glass=("fade", 0.08, 0.33), frame=("fade", 0.5, 0.7))
puppet("Item/Mirror/mojing", {"glass": mirror_glass(), "frame": mirror_frame(), "chip": (30, 30, path(placed("M-9 -6L8 -9L5 10Z", 15, 15), "#f6fdff", stroke=ICE.line, stroke_width=2))},
       {"jingzhi": act("idle", 2.4), "bian_shang": act("hop", 0.7, **CHANGE), "bian_xia": act("pop", 0.7, **CHANGE),
        "bian_you": act("swing", 0.7, **CHANGE), "bian_zuo": act("shake", 0.7, **CHANGE)},
       parts={"glass": Part("glass"), "frame": Part("frame")}, at=(-9, -37), scale=0.456, foot=62)
puppet("Item/Mirror/Light/mojing", {"light": (200, 200, ring(200, 0.12, "#ffe27a"))}, {"dianji": act("pop", 0.5, body="fade")}, at=(-9, -37), scale=0.456)
icon("icon_goal_mirror", mirror_glass(), mirror_frame())


# A crystal ball. The game colours what is inside the glass.

BALL = oval(74, 64, 54)
picture("Item/Crystal/crystal_ball_base.png", SIZE, SIZE,
        glossy("M34 106H114L126 134C127 142 120 144 114 144H34C28 144 21 142 22 134Z", GOLD, line=6, depth=8), path("M34 128H114", stroke=GOLD.line, stroke_width=4, opacity=0.6))
picture("Item/Crystal/crystal_ball_BG.png", SIZE, SIZE, path(BALL, radial((0, "#fff"), (0.6, "#f4f4f4"), (1, "#b4b4b4"))))
picture("Item/Crystal/crystal_ball.png", SIZE, SIZE,
        path("M40 82C46 60 70 92 82 68C90 50 64 44 62 58", stroke="#fff", stroke_width=8, stroke_linecap="round", opacity=0.5),
        path("M30 88C46 116 102 116 118 88C108 104 42 104 30 88Z", "#fff", opacity=0.45), path(BALL, stroke=NIGHT.line, stroke_width=7),
        path(BALL, stroke="#fff", stroke_width=3, opacity=0.85), gloss(50, 36, 19, 11, -35, 0.95), circle(103, 84, 5, "#fff", opacity=0.9),
        *(glossy(placed("M0 18C-9 10 -8 -12 0 -20C8 -12 9 10 0 18Z", x, 108, turn), GOLD, line=4, depth=4) for x, turn in ((36, 32), (74, 0), (112, -32))))
particles("Effect/crystalInside", count=5, life=(1.4, 0.4), size=(11, 4), speed=(9, 5), angle=(90, 180), spread=(17, 15), texture="star.png", blend=NORMAL)
particles("Effect/crystalChangeColor", **emits(26, 0.1, 0.6), size=(26, 9), speed=(130, 50), texture="crystalSpark.png")
picture("Effect/crystalSpark.png", 48, 48, spot(48))


def bolt(t):
    """Runs from the ball on the left to the piece on the right."""
    dice, text = random.Random(int(t * 70)), ""
    for width in (1, 0.6):
        points = [(8, 48)] + [(i * 515 / 11, 48 + dice.uniform(-26, 26) * width) for i in range(1, 11)] + [(507, 48)]
        line = "M" + "L".join(f"{x:.0f} {y:.0f}" for x, y in points)
        text += path(line, stroke="#a98cff", stroke_width=16 * width, stroke_linejoin="round", opacity=0.6, filter=blur(4))
        text += path(line, stroke="#fff", stroke_width=6 * width, stroke_linejoin="round", stroke_linecap="round")
    return group(text, opacity=round(min(1, (1 - t) * 3 + 0.15), 2))


sheet("Item/Crystal/Lightning/crystal_lightning.plist", frames("lightning_0{}.png", 8, 515, 96, bolt))
glow = {f"piece_glow_0{code}.png": (220, 220, spot(220, ramp.main, ramp.light)) for code, ramp in PIECES.items()}
flashes = {f"lightning_bg_0{code}.png": (260, 260, burst(260, 0.4, code, ramp.light, 12)) for code, ramp in PIECES.items()}
sheet("Item/Crystal/crystalLightningBg.plist", glow | flashes)


# A fuse: knots with as many sparks as hits are missing, and ribbon between them.

def ribbon():
    return (rect(58, 0, 32, 150, RED.line, r=4) + rect(63, 0, 22, 150, RED.main) +
            "".join(path(f"M63 {y}L85 {y + 12}V{y + 22}L63 {y + 10}Z", "#ffe9d0") for y in range(2, 128, 25)))


def knot(left):
    """Two loops and a bead; the bead's lights are the hits that it still takes, and the last lets it burn."""
    loops = "".join(glossy(placed("M0 0C-16 -34 -54 -36 -58 -12C-60 10 -58 34 -46 34C-26 34 -12 16 0 0Z", 74, 74) if side < 0 else
                           placed("M0 0C16 -34 54 -36 58 -12C60 10 58 34 46 34C26 34 12 16 0 0Z", 74, 74), RED, line=6, depth=9) for side in (-1, 1))
    folds = path("M62 70C50 60 40 58 30 62M86 70C98 60 108 58 118 62", stroke=RED.line, stroke_width=5, stroke_linecap="round", opacity=0.6)
    bead = glossy(oval(74, 76, 33), GOLD, line=6, depth=9)
    if left == 0:
        return loops + folds + bead + fire(74, 100, 0.95)
    spots = [(74, 76)] if left == 1 else [polar(i * 360 / left, 17, 74, 76) for i in range(left)]
    return loops + folds + bead + "".join(circle(x, y, 8.5 if left < 5 else 7.5, RED.line) + circle(x - 1, y - 1.5, 3, "#ffb0a0") for x, y in spots)


knots = {f"knot{left}": knot(left) for left in range(6)}
puppet("Item/MagicRope/export_bow/ballonbow", knots | {"shred": (34, 34, glossy(placed("M-12 -5L10 -9L12 5L-9 9Z", 17, 17), RED, line=2, depth=3))},
       {**{f"daiji{6 - left}": act("tremble" if left == 0 else "idle", 0.4 if left == 0 else 2.2, f"knot{left}") for left in range(6)},
        **{str(5 - left): act("crack", 0.4, f"knot{left + 1}", f"knot{left}") for left in range(1, 5)},
        "5": act("burst", 1, "knot0", bits="shred"), **{f"blast{6 - left}": act("burst", 1, f"knot{left}", "knot0", bits="shred") for left in range(2, 6)}}, scale=1)
puppet("Item/MagicRope/export_niudai/ballonbow", {"ribbon": (148, 150, ribbon())},
       {"daiji": act("still", 1), "niudai": act("tremble", 0.3), "niudai2": act("vanish", 0.3)}, parts={"body": Part("ribbon", y=-74, pivot=(0, 74))}, scale=1)
puppet("Item/MagicRope/export_texiao/ballonbow", {"flash": (180, 180, burst(180, 0.35, 3, "#ffd23a", 10))},
       {f"{i}_texiao": act("pop", 0.5, body="fade") for i in range(1, 6)}, at=(0, -37), scale=1)


# A cube of fudge that doubles.

def times_two(size=1.0, x=74, y=80):
    cross, two = "M-46 -12L-36 -22L-24 -10L-12 -22L-2 -12L-14 0L-2 12L-12 22L-24 10L-36 22L-46 12L-34 0Z", \
        "M4 -16C6 -34 42 -36 42 -13C42 2 26 6 22 12L43 12L43 25L3 25L3 13C8 -2 27 -4 27 -13C27 -20 18 -19 17 -11Z"
    return glossy(placed(cross + two, x, y, 0, size), CREAM._replace(line=COCOA.line), line=5, depth=4)


picture("Item/Fudge.png", SIZE, SIZE, glossy(box(13, 14, 122, 122, 24), BISCUIT, depth=13),
        path(box(27, 26, 94, 90, 16), COCOA.main, stroke=COCOA.line, stroke_width=5), gloss(48, 24, 22, 5, 0), times_two(1, 74, 72))
picture("Item/Fudge_X2.png", SIZE, SIZE, glossy(star(12, 70, 56, 74, 74), PINK, line=4, depth=8), times_two(1.02, 76, 74))
picture("Effect/Fudge_ray.png", 220, 220, burst(220, 0.25, 9, "#ffe27a", 14), ring(220, 0.1, "#ffd23a", 0.7, 0.6))
particles("Effect/FudgeSandSpray", **emits(30, 0.12, 0.7), size=(13, 5), end=(5, 2), speed=(210, 80), angle=(90, 60), gravity=(0, -620), blend=NORMAL,
          finish=(1, 1, 1, 1), texture="fudgeSand.png")
picture("Effect/fudgeSand.png", 32, 32, glossy(bumpy(16, 16, 11, 3, 6), BISCUIT, line=2, depth=3))


# Jelly in a glass: each hit takes the uppermost layer.

JAR = box(9, 9, 130, 130, 30)


def jelly(layers):
    """Up to six of them, each 20 high."""
    body = ""
    for i in reversed(range(layers)):
        y, ramp = 136 - (i + 1) * 21, PINK if i % 2 else RED  # the lower ones lie in front
        body += path(f"M0 {y + 5}C40 {y - 4} 100 {y + 12} 148 {y + 3}V148H0Z", linear(ramp.light, ramp.main), opacity=0.85)
        body += path(f"M0 {y + 5}C40 {y - 4} 100 {y + 12} 148 {y + 3}", stroke="#fff", stroke_width=5, opacity=0.8)
    return (path(JAR, "#ffd6e6", opacity=0.3) + group(body, clip_path=clip(path(JAR))) + path(JAR, stroke=RED.line, stroke_width=7) +
            path(JAR, stroke="#fff", stroke_width=2.5, opacity=0.9) + gloss(34, 40, 8, 19, 8, 0.9) + gloss(112, 24, 12, 4, 12, 0.7))


JELLY = dict(at=(-2.5, -37.5), scale=0.47)
puppet("Item/CherryCoverItem/strawberry_jelly_benti", {f"jelly{n}": jelly(n) for n in range(1, 7)},
       {**{f"strawberry{n}": act("idle", 2, f"jelly{n}") for n in range(1, 7)}, "strawberry0": act("hidden", 1),
        **{f"strawberry{n + 1}_{n}": act("crack", 0.45, f"jelly{n + 1}", f"jelly{n}") for n in range(1, 6)}, "strawberry1_0": act("burst", 0.6, "jelly1")}, foot=65, **JELLY)
puppet("Item/CherryCoverItem/strawberry_jelly_texiao", {f"splash{i}": (200, 200, juice(200, (i + 0.6) / 5.6, PINK, 8)) for i in range(6)},
       {f"strawberry{n + 1}_{n}": act("still", 0.45, *(f"splash{i}" for i in range(6))) for n in range(6)}, **JELLY)
BERRY = "M0 46C-20 42 -42 14 -40 -10C-38 -30 -14 -30 0 -22C14 -30 38 -30 40 -10C42 14 20 42 0 46Z"
berry = glossy(placed(BERRY, 50, 56, 0, 0.9), RED, line=4, depth=6) + glossy(placed("M0 -12L-22 -20L-8 -28L0 -38L8 -28L22 -20Z", 50, 50, 0, 0.9), LEAF, line=3, depth=3)
picture("Item/CherryCoverItem/strawberry_single.png", 100, 110, berry)
picture("Item/CherryCoverItem/strawberry_half.png", 100, 110, move(0, 0, berry), path(placed(BERRY, 50, 58, 0, 0.6), "#ffd9cf", opacity=0.85))
icon("icon_goal_strawberry", jelly(5))
