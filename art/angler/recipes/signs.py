"""Signs: small toys that stand for a place, a tool or a piece of news, on buttons and in popups.

Only their pictures are kept. One must be recognised at 32 pixels and without its word: three or four large parts,
each in a colour of its own. They stand upright, about one unit high, and face +Z.
"""
import math

import numpy as np

from chests import rounded_ring
from heads import fish_badge, star
from kit.shapes import Shape, ball, box, hoop, join_rings, lathe, loft, smoothstep, spline, tube
from lures import eyes, fins, fish_body

# Deeper than they shall look: the light is strong, and small pictures pale.
WHITE, RED, ORANGE, GREEN, BLUE, PURPLE = "#ffffff", "#e8281f", "#ff7412", "#2ba52a", "#1370e8", "#6a35c9"
GOLD, AMBER, STEEL = "#ffb50c", "#ff8c0a", "#b9cbe0"
WOOD, PLANK, BARK, PAPER, ROPE, DARK = "#d08c4c", "#f0b36a", "#8c5226", "#fff6e0", "#f0b45a", "#33415f"


# --- shapes --------------------------------------------------------------------------
def card(wide, high, thick, corner=.10, soft=.04, **paint):
    """A plate with round corners and soft edges."""
    bend = np.radians(np.linspace(0, 90, 5))
    rows = [(soft * (1 - math.sin(a)), soft * (1 - math.cos(a)) - thick / 2) for a in bend]
    rows += [(inset, -level) for inset, level in rows[::-1]]
    rings = [rounded_ring(wide / 2 - i, high / 2 - i, max(corner - i, .002), level) for i, level in rows]
    return join_rings(rings, poles=((0, -thick / 2, 0), (0, thick / 2, 0)), **paint).turn(x=90)


def cast(outline, thick, soft=.05, dome=0, smooth=0, **paint):
    """Any outline as a plate with soft edges, whose face rises by `dome` towards its middle."""
    outline = np.asarray(outline, float)
    if smooth:
        outline = spline(np.vstack([outline, outline[:1]]), smooth)[:-1]
    x, y = outline.T
    if np.sum(x * np.roll(y, -1) - np.roll(x, -1) * y) < 0:
        outline = outline[::-1]
    ways = np.roll(outline, -1, 0) - outline
    left = np.stack([-ways[:, 1], ways[:, 0]], 1) / np.linalg.norm(ways, axis=1)[:, None]
    before = np.roll(left, 1, 0)
    inwards = (before + left) / np.maximum(1 + np.sum(before * left, 1), .6)[:, None]
    middle = outline.mean(0)

    def level(inset, z, share=1.0):
        flat = middle + (outline + inwards * inset - middle) * share
        return np.column_stack([flat, np.full(len(flat), z)])

    h, bend = thick / 2, np.radians(np.linspace(0, 90, 5))
    rings = [level(soft * (1 - math.sin(a)), soft * (1 - math.cos(a)) - h) for a in bend]
    rings += [level(soft * (1 - math.sin(a)), h - soft * (1 - math.cos(a))) for a in bend[::-1]]
    rings += [level(soft, h + dome * (1 - share**2), share) for share in (.8, .55, .3)] if dome else []
    return join_rings(rings, poles=((*middle, -h), (*middle, h + dome)), **paint)


def disc(radius, thick, soft=.03, **paint):
    """A coin."""
    h, edge = thick / 2, soft * .3
    rows = [(0, -h), (radius - soft, -h), (radius - edge, edge - h), (radius, soft - h)]
    return lathe(rows + [(r, -y) for r, y in rows[::-1]], 56, **paint).turn(x=90)


def gleam(size, **paint):
    """A star with four hollow sides."""
    return cast(star(size, size * .36, 4), size * .36, size * .06, size * .20, **paint)


def metal_fish(size, color):
    """The game's own fish, raised from whatever it lies on."""
    return fish_badge(size, color).scale(1, 1, 4)


def living_fish():
    """Its nose to the right."""
    body = fish_body("#0f83dd", "#fff2dc", height=.185, width=.125)
    return (body + fins("#ff9410") + eyes(.092, .050, .245, .055)).turn(y=90)


def bar(start, end, thick, **options):
    return loft([start, end], [thick] * 2, **{"sides": 16, **options})


# --- the main menu ---------------------------------------------------------------------
def calendar():
    shape = card(.86, .90, .10, color="#c3d3e6").move(.02, -.04, -.09) + card(.86, .90, .12, color=WHITE)
    shape += card(.92, .28, .18, color=RED, shine=.45).move(0, .34, .02)
    for x in (-.22, .22):
        shape += hoop((x, .47, .03), .085, .030, "x", color=STEEL, shine=.9)
    for i in range(5):
        shape += card(.19, .17, .06, .05, .02, color="#8fb6e8").move(i % 3 * .25 - .25, -.02 - i // 3 * .23, .07)
    return shape + cast(star(.17, .10), .06, .02, .03, color=GOLD, shine=.5).move(.25, -.25, .10)


def book(color, back):
    """It stands, its back to the left."""
    shape = box((.01, 0, 0), (.66, .88, .17), .2, color=PAPER)
    for z in np.linspace(-.055, .055, 4):
        shape += box((.02, 0, z), (.662, .884, .012), .3, color="#e0cfa8")
    for z in (-.115, .115):
        shape += card(.74, .98, .06, .07, .025, color=color, shine=.4).move(.01, 0, z)
    return shape + bar((-.35, -.465, 0), (-.35, .465, 0),
                       (.06, .145), sides=24, ends=(.1, .1), side=(1, 0, 0), color=back, shine=.4)


def journal():
    shape = book(GREEN, "#14701f") + box((.20, -.46, 0), (.11, .26, .02), .3, color=RED)
    return shape + disc(.24, .05, color=GOLD, shine=.75).move(.04, .08, .15) + metal_fish(.17, "#14701f").move(
        .04, .08, .18)


def logbook():
    shape = book(PURPLE, "#43208a") + box((.29, 0, 0), (.05, .99, .315), .4, color=GOLD, shine=.4)
    shape += card(.40, .24, .03, .04, .01, color=PAPER).move(.03, .20, .15)
    for y, wide in ((.23, .28), (.16, .18)):
        shape += box((.03, y, .17), (wide, .03, .012), .4, color="#9a86c8")
    return shape


def gear_wheel():
    inner, outer, depth, teeth, h, soft = .20, .52, .13, 8, .11, .035
    rings = []
    for turn in np.arange(teeth * 24) / (teeth * 24) * math.tau:
        r = outer - depth * (1 - smoothstep(-.30, .30, math.cos(turn * teeth)))
        half = [(inner, h - soft), (inner + soft, h), (r - soft, h), (r, h - soft)]
        rings.append([(math.cos(turn) * a, math.sin(turn) * a, z) for a, z in half + [(a, -z) for a, z in half[::-1]]])
    wheel = join_rings(rings, closed=True, color="#b4c6de", shine=.55)
    return wheel + hoop((0, 0, .10), .265, (.055, .045), "z", color=BLUE, shine=.5)


def stall():
    shape = card(.92, .34, .44, .04, color=WOOD).move(0, -.30, 0)
    shape += card(1.02, .09, .54, .04, color=PLANK).move(0, -.13, .01)
    for x in (-.41, .41):
        for z, high in ((-.17, .56), (.19, .38)):
            shape += box((x, high / 2 - .20, z), (.06, high, .06), .4, color=BARK)
    shape += box((0, .08, -.20), (.84, .40, .03), .3, color="#7a4522")
    for i, x in enumerate(np.linspace(-.44, .44, 5)):
        cloth = dict(color=WHITE if i % 2 else RED, shine=.35)
        shape += box((0, 0, 0), (.222, .07, .60), .6, **cloth).turn(x=32).move(x, .37, .06)
        shape += card(.222, .20, .07, .095, .03, **cloth).move(x, .17, .32)
    return shape + sum(
        ball((x, -.03, .12), .10, color=c, shine=.5) for x, c in ((-.28, ORANGE), (0, GOLD), (.28, "#3fb8e8")))


def treasure_map():
    """Land and water in three folds, and the place to go to."""
    lands = ((-.34, .14, .26, .22), (-.20, .02, .16, .16), (.30, -.18, .30, .18), (.18, -.06, .15, .12),
             (.36, .26, .15, .12))  # middle and size
    columns, rows = 170, 120
    x, y = (v.ravel() for v in np.meshgrid(np.linspace(-.56, .56, columns), np.linspace(-.40, .40, rows)))
    faces = [(i, i + 1, i + columns + 1, i + columns) for i in range(columns * (rows - 1)) if (i + 1) % columns]
    coast = np.max([1 - np.hypot((x - a) / w, (y - b) / h) for a, b, w, h in lands], 0)
    coast += .08 * np.sin(x * 19 + 1) * np.cos(y * 17)
    sheet = Shape(np.column_stack([x, y, .17 * abs((x / .3733 + .5) % 2 - 1)]), faces, color="#1c9cf0", shine=.2)
    for color, amount in (("#ffe9a8", smoothstep(-.16, -.11, coast)), ("#3fb022", smoothstep(.04, .09, coast)),
                          ("#fff4d6", smoothstep(.055, .045, np.minimum(.56 - abs(x), .40 - abs(y))))):
        sheet.tint(color, lambda p: amount)
    back = Shape(sheet.points - (0, .025, .03), faces, color="#e0c890")
    drop = [(0, 0), (.05, .11), (.14, .27), (.17, .38), (.15, .48), (.09, .545), (0, .565)]
    pin = lathe(drop, 32, smooth=5, color=RED, shine=.55) + ball((0, .377, .14), (.07, .07, .05), color=WHITE)
    return sheet + back + pin.move(-.03, .12, .16)


def angling():
    """A bent rod with a fish on its line."""
    bend = [(.40, -.56, 0), (.44, -.20, 0), (.41, .16, 0), (.26, .43, 0), (-.02, .52, 0), (-.27, .46, 0)]
    shape = loft(bend, [.062, .062, .058, .052, .044, .034], 16, smooth=6, color="#2c4a9e", shine=.5)
    shape += bar((.39, -.62, 0), (.43, -.30, 0), .090, sides=20, color=PLANK) + ball((.388, -.64, 0), .100, color=DARK)
    shape += sum(bar(*spline(bend, 6)[[i, i + 1]], .072, color=GOLD, shine=.8) for i in (14, 20, 26))
    shape += disc(.165, .19, color=STEEL, shine=.6).move(.42, -.12, .12)
    shape += disc(.095, .22, color=RED, shine=.5).move(.42, -.12, .13)
    shape += tube([(-.27, .46, 0), (-.27, .16, 0)], .020, color=WHITE)
    return shape + living_fish().scale(.98).scale(1, 1.2, 1).turn(z=80).move(-.25, -.24, .02)


def jetty():
    """Any water at which one can fish: a green shore, a fir, a jetty."""
    shape = lathe([(0, -.18), (.40, -.16), (.56, -.05), (.57, .01), (.52, .05), (0, .05)], 48, smooth=3,
                  color="#53b02f")
    shape.tint("#c98f52", lambda p: smoothstep(-.01, -.05, p[:, 1]))
    shape += lathe([(0, .03), (.40, .03), (.43, .055), (.40, .075), (0, .085)], 40, color="#189df0",
                   shine=.6).move(.08, 0, .08)
    for i in range(5):
        shape += box((i * .105 - .03, .19, .12), (.092, .045, .34), .4, color=PLANK if i % 2 else WOOD)
    for x in (0, .39):
        shape += sum(bar((x, .02, z), (x, .29, z), .036, sides=12, color=BARK) for z in (-.04, .28))
    fir = bar((0, 0, 0), (0, .30, 0), .05, color=BARK)
    for y, r in ((.22, .26), (.38, .21), (.54, .15)):
        skirt = [(0, y - .02), (r * .9, y - .03), (r, y), (r * .86, y + .05), (.02, y + .25), (0, y + .26)]
        fir += lathe(skirt, 28, smooth=2, color="#17853a")
    return shape + fir.tint("#63cf3c", lambda p: .5 * smoothstep(.2, .8, p[:, 1])).move(-.30, .03, -.12)


# --- the sky -------------------------------------------------------------------------
def sun(color="#ffb914", size=.30, rays=range(0, 360, 36)):
    shape = ball((0, 0, 0), (size, size, size * .72), 36, 18, color=color, shine=.35, glow=.06)
    for a in np.radians(rays):
        way = np.array([math.cos(a), math.sin(a), 0]) * size
        shape += loft([way * 1.27, way * 1.68], [size * .24, size * .10], 16, color=AMBER, shine=.3, glow=.06)
    return shape


def half_sun(color):
    """What the horizon leaves of it."""
    whole = sun(color, .38, np.linspace(12, 168, 7))
    return whole.only([max(whole.points[i][1] for i in face) > -.08 for face in whole.faces])


def sunrise():
    """Out of the water."""
    shape = half_sun("#ffbe1c").move(0, 0, -.3)
    for row, (color, wide) in enumerate((("#38b2ff", 1.0), (BLUE, .80))):
        x = np.linspace(-wide / 2, wide / 2, 33)
        path = np.column_stack([x, .028 * np.cos(x * 25) - .10 - row * .15, 0 * x + .12 + row * .05])
        shape += loft(path, [(.075, .09)] * 33, 16, side=(0, 1, 0), color=color, shine=.5)
    return shape


def sunset():
    """Behind the hills, which are blue by then."""
    shape = half_sun("#ff5f1a").move(0, 0, -.1)
    for x, r, top, color, z in ((-.25, .33, .20, "#4a3bb4", .16), (.20, .42, .08, "#7558e0", .30)):
        slope = [(0, -.34), (r * .97, -.34), (r, -.30), (r * .72, -.18), (r * .30, top - .06), (0, top)]
        shape += lathe(slope, 40, smooth=4, color=color).scale(1, 1, .35).move(x, 0, z)
    return shape


def cloud():
    puffs = ((-.30, -.08, .20), (-.08, .08, .27), (.17, .03, .22), (.35, -.10, .17), (.02, -.12, .20))
    shape = sum(ball((x, y, i * .03), (r, r, r * .9), 32, 18, color="#dbe9fb") for i, (x, y, r) in enumerate(puffs))
    shape.deform(lambda p: np.column_stack([p[:, 0], np.maximum(p[:, 1], .12 * p[:, 1] - .19), p[:, 2]]))
    return shape.tint("#5f94dc", lambda p: .85 * smoothstep(.12, -.26, p[:, 1]))


def moon():
    wide = 1 - abs(np.linspace(-1, 1, 25))**2.2
    path = [(.33 * math.cos(a) + .05, .33 * math.sin(a), 0) for a in np.radians(np.linspace(62, 328, 25))]
    shape = loft(path, [(.13 * w + .012, .175 * w + .012) for w in wide], 24, side=(0, 0, 1), smooth=2, color="#ffc83a",
                 shine=.35, glow=.06)
    blue = dict(color="#62b6ff", glow=.2)
    return shape.turn(z=-12) + gleam(.17, **blue).move(.20, .10, 0) + gleam(.12, **blue).move(.36, -.12, 0)


def clear_sky():
    shine = dict(color="#ffb914", shine=.4, glow=.06)
    return gleam(.46, **shine) + gleam(.22, **shine).move(-.33, .30, 0) + gleam(.17, **shine).move(-.31, -.31, 0)


# --- what is won ---------------------------------------------------------------------
def gold_star():
    return cast(star(.56, .34), .20, .07, .14, color="#ffb914", shine=.5)


def score():
    shape = cast(star(.49, .29), .18, .06, .13, color="#ffb914", shine=.5, glow=.05)
    for a in np.radians(np.arange(5) * 72 - 90):
        way = np.array([math.cos(a), math.sin(a), 0])
        shape += loft([way * .41, way * .57], [.036, .076], 14, color=AMBER, shine=.4, glow=.1)
    return shape


def coin():
    shape = disc(.50, .16, .05, color=AMBER, shine=.72) + disc(.38, .02, .008, color=GOLD, shine=.6).move(0, 0, .085)
    shape += hoop((0, 0, .075), .425, (.055, .05), "z", sides=56, color="#ffc62e", shine=.75)
    return shape + fish_badge(.30, "#b04d08").scale(1, 1, 7).move(0, 0, .10)


def ingot():
    """A bar of platinum as it comes out of its mould, the game's fish on its upper side."""
    wide, deep, high, lean = .475, .41, .41, .105
    low = [np.array([x * wide, 0, z * deep]) for x, z in ((-1, 1), (1, 1), (1, -1), (-1, -1))]
    top = [corner + (-math.copysign(lean, corner[0]), high, -math.copysign(lean, corner[2])) for corner in low]
    shape = Shape(top, [(0, 1, 2, 3)], color="#aecbe2", shine=.6)

    # Front, right, back and left, each with the edge above it and the one on its left. Edges are bright where two sides
    # meet before the eye, and dark around: it must stand out from white, too.
    pale, deep_blue = "#7fa2c8", "#3a629c"
    sides = ("#88abd0", WHITE, pale), ("#34578c", WHITE, WHITE), (DARK, pale, deep_blue), (DARK, pale, DARK)
    for i, (side, edge, corner) in enumerate(sides):
        j = (i + 1) % 4
        shape += Shape([low[i], low[j], top[j], top[i]], [(0, 1, 2, 3)], color=side, shine=.6)
        shape += bar(low[i], top[i], .026, color=corner, shine=.7)
        for ends, thick, color in ((top, .026, edge), (low, .030, deep_blue)):
            shape += bar(ends[i], ends[j], thick, color=color, shine=.7) + ball(ends[i], thick, 12, 8, color=color, shine=.7)

    # Polished: the light of a window lies across the front.
    for start, end in ((.14, .30), (.36, .42)):
        below, above = ([ends[0] + (ends[1] - ends[0]) * at for at in places]
                        for ends, places in ((low, (start, end)), (top, (end + .16, start + .16))))
        shape += Shape(below + above, [(0, 1, 2, 3)], color="#d3e6f6", shine=.6, glow=.05).move(0, .002, .006)
    return shape + fish_badge(.31, "#0d2e74").scale(1, 1.2, 3).turn(x=-90).move(0, high, 0)


def ticket():
    """With a notch at each end, and an anchor as its stamp."""
    end = [(.46, -.31), (.52, -.25), (.52, -.10)]
    end += [(.52 - .10 * math.cos(a), .10 * math.sin(a)) for a in np.linspace(-1.2, 1.2, 7)]
    end += [(x, -y) for x, y in end[2::-1]]
    shape = cast(end + [(-x, -y) for x, y in end], .07, .02, color=RED, shine=.3)
    for x in (-.27, .27):
        shape += sum(ball((x, y, .035), (.020, .028, .012), 10, 6, color="#ffd9d2") for y in np.linspace(-.21, .21, 5))
    return (shape + plain_anchor(WHITE, WHITE, .3).scale(.46).move(0, -.01, .055)).turn(z=14)


DIGITS = {
    1: [(-.07, .09, 0), (.015, .17, 0), (.015, -.17, 0)],
    2: [(-.10, .09, 0), (-.05, .16, 0), (.04, .165, 0), (.095, .10, 0), (.06, .01, 0), (-.10, -.16, 0), (.11, -.16, 0)],
    3: [(-.09, .14, 0), (.04, .165, 0), (.08, .075, 0), (-.01, .005, 0), (.10, -.07, 0), (.04, -.17, 0),
        (-.10, -.13, 0)]
}


def medal(number, metal, light, ink="#6b3a12"):
    shape = disc(.36, .13, .04, color=metal, shine=.7)
    shape += hoop((0, 0, .06), .30, (.045, .04), "z", sides=48, color=light, shine=.75)
    shape += tube(DIGITS[number], .042, 12, smooth=4 if number == 3 else 1, color=ink).move(0, 0, .08)
    for side, color in ((-1, "#0c52b8"), (1, BLUE)):
        ribbon = box((0, 0, 0), (.19, .42, .04), .5, color=color, shine=.3)
        shape += ribbon.turn(z=side * -27).move(side * .155, .44, -.06 - side * .012)
    return shape


def flame():

    def tongue(size, low, high, sway):
        rise = np.linspace(0, 1, 11)
        path = np.column_stack([sway * size * np.sin(rise * 4.4), rise * size, 0 * rise])
        radii = [size * r for r in (.16, .27, .325, .335, .315, .275, .220, .165, .110, .055, .010)]
        return loft(path, [(r, r * .62) for r in radii], 28, side=(1, 0, 0), smooth=3, ends=(.8, .5), shine=.35,
                    glow=.12).fade(low, high)

    hot = "#f5260c", "#ff8a12"
    shape = tongue(1.0, *hot, .07) + tongue(.62, *hot, -.10).move(-.20, 0, -.04)
    shape += tongue(.50, *hot, .10).move(.22, .04, -.04)
    return shape + tongue(.56, "#ffe14a", "#ffa514", .07).move(.01, -.02, .17)


def compass():
    case = [(0, -.09), (.44, -.09), (.50, -.04), (.50, .06), (.47, .10), (.41, .10), (.39, .05), (0, .05)]
    shape = lathe(case, 56, color=GOLD, shine=.75).turn(x=90) + disc(.395, .02, .005, color="#fffaf0").move(0, 0, .055)
    for turn in range(0, 360, 90):
        shape += box((0, .33, .07), (.045, .08, .02), .4, color=DARK).turn(z=turn)
    for turn, color in ((-35, RED), (145, BLUE)):
        shape += cast([(-.085, 0), (.085, 0), (0, .30)], .05, .015, color=color, shine=.45).turn(z=turn).move(0, 0, .10)
    shape += hoop((0, .56, 0), .075, .028, "z", color=GOLD, shine=.8)
    return shape + ball((0, 0, .12), .045, color=GOLD, shine=.85)


# --- popups ---------------------------------------------------------------------------
def boat():
    t = np.linspace(-.95, 1, 13)
    hull = loft([(.48 * v + .02, .046 * v * v - .28, 0) for v in t],
                [(.145 * (1 - .25 * abs(v)**3), .20 * max(1 - abs(v)**2.6, .04)) for v in t], 28, side=(0, 1, 0),
                smooth=2, square=2.6, color=ORANGE, shine=.45)
    level = lambda p: p[:, 1] - .2 * p[:, 0]**2
    hull.tint(WHITE, lambda p: smoothstep(-.235, -.225, level(p)))
    hull.tint("#b83412", lambda p: smoothstep(-.335, -.345, level(p)))
    shape = hull + loft([(-.02, -.2, 0), (-.02, .60, 0)], [.026, .018], 12, color=WOOD)
    shape += cast([(-.06, -.10), (-.06, .56), (-.20, .28), (-.42, -.10)], .05, .02, .07, color="#ffbe1c", shine=.2)
    shape += cast([(.03, -.10), (.03, .44), (.20, .18), (.38, -.10)], .05, .02, .07, color=WHITE, shine=.2)
    shape += cast([(-.02, .52), (-.02, .64), (.15, .58)], .03, .01, color=RED)
    x = np.linspace(-.56, .56, 41)
    for z, color, y in ((.17, "#2aaaf8", -.43), (-.14, BLUE, -.40)):
        wave = np.column_stack([x, y + .026 * np.cos(x * 22 + z * 9), 0 * x + z])
        shape += loft(wave, [(.07, .13)] * 41, 14, side=(0, 1, 0), color=color, shine=.55)
    return shape


def plain_anchor(color, ring, shine):
    paint = dict(color=color, shine=shine)
    shape = bar((0, -.40, 0), (0, .34, 0), .055, **paint) + bar((-.20, .20, 0), (.20, .20, 0), .050, **paint)
    arc = [(.40 * math.sin(a), -.06 - .36 * math.cos(a), 0) for a in np.radians(np.linspace(-78, 78, 21))]
    shape += loft(arc, .035 + .035 * np.cos(np.linspace(-1.5, 1.5, 21)), 16, side=(0, 0, 1), **paint)
    for side in (-1, 1):
        fluke = cast([(-.11, -.05), (.11, -.05), (0, .16)], .09, .03, **paint)
        shape += fluke.turn(z=side * 14).move(side * .385, -.08, 0)
    return shape + hoop((0, .44, 0), .095, .036, "z", color=ring, shine=shine)


def anchor():
    rope = [(.10, .44, .02), (.24, .30, .10), (.12, .06, .12), (-.10, -.04, .09), (-.12, -.16, -.02), (.06, -.22, -.10),
            (.14, -.32, .03), (.04, -.42, .12), (-.14, -.46, .12)]
    return plain_anchor("#a9bdd6", GOLD, .72) + tube(rope, .036, 12, smooth=6, color=ROPE)


def knot():
    """Three strands, twisted and tied, their ends bound in red."""
    t = np.linspace(-2.2, 2.2, 120)
    tie = np.column_stack([np.sin(t) + 2 * np.sin(2 * t), np.cos(t) - 2 * np.cos(2 * t), np.sin(3 * t)]) * .19
    leg = np.linspace(1, 0, 30, endpoint=False)[:, None]
    path = np.vstack([tie[0] + leg * (.26, -.40, 0), tie, tie[-1] + leg[::-1] * (-.26, -.40, 0)])
    unit = lambda rows: rows / np.linalg.norm(rows, axis=1)[:, None]
    steps = np.gradient(path, axis=0)
    along = unit(steps)
    across = unit(np.cross(along, (0, 0, 1)))
    turn = 16 * np.cumsum(np.linalg.norm(steps, axis=1))[:, None]
    shape = 0
    for i, color in enumerate(("#f7c873", "#e8a54e", "#f7c873")):
        a = turn + i * math.tau / 3
        strand = path + .052 * (np.cos(a) * across + np.sin(a) * np.cross(across, along))
        shape += tube(strand, .056, 12, smooth=1, color=color)
    for end, way in ((path[0], -along[0]), (path[-1], along[-1])):
        shape += bar(end - way * .03, end + way * .10, .118, sides=18, color=RED, shine=.4)
    return shape


def key():
    metal = dict(color=GOLD, shine=.75)
    shape = hoop((0, .30, 0), .185, (.070, .060), "z", sides=44, section=14, **metal)
    shape += bar((0, .10, 0), (0, -.54, 0), .058, **metal) + bar((0, .06, 0), (0, .02, 0), .095, color=ORANGE, shine=.7)
    for y, wide in ((-.46, .21), (-.30, .15)):
        shape += box((wide / 2, y, 0), (wide + .04, .095, .085), .5, **metal)
    return shape.turn(z=-40)


def shield():
    half = [(0, .50), (.22, .42), (.43, .40), (.43, .12), (.38, -.18), (.22, -.42), (0, -.56)]
    outline = np.array(half + [(-x, y) for x, y in half[-2:0:-1]])
    face = cast(outline * .80, .10, .03, .09, smooth=8, color=BLUE, shine=.45).move(0, 0, .075)
    face.tint("#5cbcff", lambda p: smoothstep(-.004, .004, p[:, 0]))
    tick = tube([(-.17, .01, .22), (-.045, -.13, .22), (.20, .17, .22)], .052, 14, smooth=1, color=WHITE, shine=.3)
    return cast(outline, .16, .05, smooth=4, color=GOLD, shine=.72) + face + tick


def parcel():
    ink = "#8c5322"
    shape = box((0, 0, 0), (.86, .70, .74), .10, 3, color="#d38f48")
    shape += box((0, 0, 0), (.17, .712, .752), .12, color="#f7e3b8")
    return shape + box((0, .352, 0), (.872, .012, .012), .3, color=ink) + metal_fish(.12, ink).move(.27, -.16, .36)


def warning():
    way = lambda degrees: np.array([math.cos(math.radians(degrees)), math.sin(math.radians(degrees))])
    outline = [way(a) * .50 + way(a + b) * .12 for a in (90, 210, 330) for b in (-50, -25, 0, 25, 50)]
    ink = dict(color=DARK, shine=.3)
    shape = cast(outline, .22, .08, .03, color="#ffa40a", shine=.45) + ball((0, -.19, .14), (.064, .064, .045), **ink)
    return shape + loft([(0, .26, .13), (0, -.06, .14)], [(.076, .05), (.046, .04)], 18, side=(1, 0, 0), **ink)


def tools():
    steel = dict(color="#b4c6de", shine=.72)
    hammer = loft([(0, -.56, 0), (0, .34, 0)], [(.062, .05), (.048, .045)], 16, side=(1, 0, 0), color=WOOD)
    hammer += bar((-.20, .38, 0), (.16, .38, 0), .105, sides=20, square=3.2, ends=(.2, .2), **steel)
    hammer += bar((.16, .38, 0), (.25, .38, 0), .088, sides=20, ends=(.2, .2), color=RED, shine=.5)
    jaw = [(.17 * math.cos(a), .17 * math.sin(a) + .42, 0) for a in np.radians(np.linspace(130, 410, 21))]
    wrench = bar((0, -.46, 0), (0, .30, 0), (.070, .045), side=(1, 0, 0), square=3, **steel)
    wrench += loft(jaw, [.062] * 21, 14, side=(0, 0, 1), **steel)
    wrench += hoop((0, -.50, 0), .090, .050, "z", **steel)
    return wrench.turn(z=38).move(0, 0, -.08) + hammer.turn(z=-38).move(0, 0, .06)


def hourglass():
    shape = lathe([(.23, -.44), (.27, -.32), (.21, -.17), (.055, 0), (.21, .17), (.27, .32), (.23, .44)], 40, smooth=5,
                  color="#bfe8ff", shine=.6)
    shape.alpha[:] = .30
    for y in (-.48, .48):
        shape += lathe([(0, -.06), (.35, -.06), (.38, -.02), (.38, .02), (.35, .06), (0, .06)], 40, color=WOOD,
                       shine=.35).move(0, y, 0)
    for a in np.radians((30, 150, 270)):
        x, z = .31 * math.cos(a), .31 * math.sin(a)
        shape += bar((x, -.46, z), (x, .46, z), .036, color="#b8652a")
    sand = dict(color="#ffb914", glow=.08)
    shape += lathe([(0, -.43), (.23, -.43), (.245, -.32), (.16, -.22), (0, -.12)], 32, **sand)
    shape += bar((0, -.2, 0), (0, .05, 0), .018, **sand)
    return shape + lathe([(0, .02), (.04, .05), (.18, .19), (.17, .23), (0, .20)], 32, **sand)


def shirt():
    half = [(0, -.48), (.31, -.48), (.33, .06), (.43, -.04), (.61, .14), (.42, .40), (.20, .46), (.12, .40), (0, .36)]
    shape = cast(half + [(-x, y) for x, y in half[-2:0:-1]], .24, .09, .07, color=GREEN, shine=.15)
    shape.tint("#17801f", lambda p: .6 * smoothstep(.05, -.10, p[:, 2]))
    for side in (-1, 1):
        shape += bar((side * .415, -.035, 0), (side * .60, .145, 0), (.035, .115), side=(side * .7, -.7, 0),
                     color=WHITE)
    shape += tube([(-.17, .455, .08), (-.09, .36, .13), (0, .33, .14), (.09, .36, .13), (.17, .455, .08)], .038,
                  color=WHITE)
    return shape + metal_fish(.17, WHITE).move(0, 0, .19)


def cap():
    dome = ball((0, 0, 0), (.40, .42, .44), 120, 40, color=BLUE, shine=.2)
    dome.deform(lambda p: np.column_stack([p[:, 0], np.maximum(p[:, 1], -.03), p[:, 2]]))
    dome.tint(WHITE, lambda p: smoothstep(.10, .12, p[:, 2]) * smoothstep(.25, .235, abs(p[:, 0])))
    peak = lathe([(0, -.02), (.38, -.02), (.40, 0), (.38, .02), (0, .03)], 44, color=RED, shine=.25)
    peak.deform(lambda p: np.column_stack([p[:, 0], p[:, 1] - .5 * p[:, 0]**2 - .06, p[:, 2] * .95 + .36]))
    badge = metal_fish(.14, RED).turn(x=-24).move(0, .16, .415)
    return dome + peak + badge + ball((0, .42, 0), (.05, .03, .05), color=RED)


def glove():
    """It points up, as seen by whoever wears it."""
    cloth = dict(color="#dde3ee", shine=.2)
    shape = box((.04, -.20, 0), (.46, .42, .26), .9, 5, **cloth)
    shape += loft([(-.12, -.16, 0), (-.125, .20, 0), (-.13, .44, 0)], [.098, .095, .082], 24, ends=(.8, 1), **cloth)
    for x, top in ((.045, .07), (.165, .045), (.265, .0)):
        shape += loft([(x, -.20, .02), (x, top - .06, .05), (x, top - .05, -.06)], [.085, .082, .06], 20, smooth=3,
                      ends=(.8, .8), **cloth)
    shape += loft([(-.10, -.34, .02), (-.25, -.20, .05), (-.285, -.02, .06)], [.10, .082, .070], 20, smooth=3,
                  ends=(.8, 1), **cloth)
    for x in (-.06, .05, .16):
        shape += bar((x, -.26, .125), (x, -.14, .125), (.011, .012), color="#8d9bb5")
    cuff = dict(sides=32, side=(1, 0, 0))
    shape += bar((.03, -.42, 0), (.03, -.45, 0), (.235, .165), color=GOLD, shine=.5, **cuff)
    return shape + bar((.03, -.45, 0), (.03, -.60, 0), (.215, .15), ends=(.15, .15), color=BLUE, shine=.3, **cuff)


def fishing_float():
    """It stands in the water up to its white belly."""
    pear = [(0, -.52), (.13, -.49), (.225, -.38), (.245, -.25), (.215, -.10), (.145, .04), (.075, .13), (.045, .17),
            (0, .18)]
    shape = lathe(pear, 48, smooth=14, color=WHITE, shine=.55)
    shape.tint("#ff5212", lambda p: smoothstep(-.225, -.215, p[:, 1]))
    shape.tint(GOLD, lambda p: smoothstep(.045, .04, abs(p[:, 1] + .02)))
    return shape + bar((0, .14, 0), (0, .44, 0), .030, color=BARK) + ball((0, .47, 0), .072, color=GOLD, shine=.5)


FRONT = .12, .10, 1

# The icon's name: how it is made, from where it is seen, and how far it leans.
SIGNS = {
    "tear-off-calendar": (calendar, (.38, .22, 1), 0),
    "green-book": (journal, (.55, .30, 1), -8),
    "gear": (gear_wheel, (.35, .25, 1), 0),
    "stall": (stall, (.40, .28, 1), 0),
    "world-map": (treasure_map, (.20, .35, 1), 0),
    "fishing-pole": (angling, FRONT, 0),
    "jetty": (jetty, (.40, .55, 1), 0),
    "sunrise": (sunrise, FRONT, 0),
    "sun": (sun, FRONT, 0),
    "sunrise-over-mountains": (sunset, FRONT, 0),
    "crescent-moon": (moon, FRONT, 0),
    "cloud": (cloud, FRONT, 0),
    "sparkles": (clear_sky, FRONT, 0),
    "star": (gold_star, (0, .05, 1), 0),
    "glowing-star": (score, FRONT, 0),
    "coin": (coin, (.22, .14, 1), 0),
    "platinum": (ingot, (.38, 1.0, 1), -7),
    "admission-tickets": (ticket, (.22, .20, 1), 0),
    "1st-place-medal": (lambda: medal(1, GOLD, "#ffcb3a"), FRONT, 0),
    "2nd-place-medal": (lambda: medal(2, "#a3b6d0", "#dbe6f4", "#3d4c66"), FRONT, 0),
    "3rd-place-medal": (lambda: medal(3, "#bd6227", "#e38d4a"), FRONT, 0),
    "fire": (flame, FRONT, 0),
    "compass": (compass, (.30, .25, 1), 0),
    "sailboat": (boat, (.35, .20, 1), 0),
    "anchor": (anchor, (.30, .12, 1), -8),
    "knot": (knot, FRONT, 0),
    "key": (key, (.25, .20, 1), 0),
    "shield": (shield, (.32, .10, 1), 0),
    "notebook": (logbook, (.55, .30, 1), -8),
    "package": (parcel, (.55, .48, 1), 0),
    "warning": (warning, (.25, .12, 1), 0),
    "hammer-and-wrench": (tools, FRONT, 0),
    "hourglass-done": (hourglass, (.20, .16, 1), -8),
    "t-shirt": (shirt, (.25, .12, 1), 0),
    "billed-cap": (cap, (.55, .30, 1), 0),
    "backhand-index-pointing-up": (glove, FRONT, 0),
    "float": (fishing_float, (.12, .16, 1), 0),
}
