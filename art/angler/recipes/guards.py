"""Helpers that guard the lure."""
import math

import numpy as np

from heads import star
from kit.shapes import ball, box, hoop, join_rings, loft, plate, smoothstep, spline, tube
from tackle import GOLD, STEEL
from toys import Toy, bends, stare, swells, sways


def heater(wide=.40, high=.50):
    """The outline of a knight's shield."""
    half = [(0, .86), (.52, .90), (.96, 1), (1, .34), (.90, -.16), (.60, -.62), (0, -1.06)]
    return [(x * wide, y * high) for x, y in half + [(-x, y) for x, y in half[-2:0:-1]]]


def around(outline, smooth=6):
    """The outline as a closed way."""
    rows = spline(np.vstack([outline, outline[:1]]), smooth)
    return np.column_stack([rows, np.zeros(len(rows))])


def slate(outline, thick, smooth=5, rings=7, **paint):
    """A flat plate with so many rings that it can be bent and painted."""
    edge = around(outline, smooth)[:-1]
    edge = edge if np.cross(edge[0], edge[1])[2] > 0 else edge[::-1]
    middle, shares = edge.mean(0), np.linspace(0, 1, rings + 1)[1:]
    level = lambda share, z: middle + (edge - middle) * share + (0, 0, z)
    rows = [level(s, -thick / 2) for s in shares[:-1]
            ] + [level(.985, -thick / 2),
                 level(1, -thick * .3),
                 level(1, thick * .3),
                 level(.985, thick / 2)]
    rows += [level(s, thick / 2) for s in shares[-2::-1]]
    return join_rings(rows, poles=(middle - (0, 0, thick / 2), middle + (0, 0, thick / 2)), **paint)


def domed(shape, across=.75, along=.30, out=.14):
    """Bends what lies flat into the belly of a shield."""
    return shape.deform(
        lambda p: p + np.column_stack([0 * p[:, 0], 0 * p[:, 0], out - across * p[:, 0]**2 - along * p[:, 1]**2]))


def rope(way, thick, count, colors, lean=38):
    """Laid strands along a closed way in X and Y: each shows as a leaning bead."""
    way = np.asarray(way, float)
    far = np.concatenate([[0], np.cumsum(np.linalg.norm(np.diff(way, axis=0), axis=1))])
    at = lambda share: np.array([np.interp(share % 1 * far[-1], far, column) for column in way.T])
    beads = 0
    for i in range(count):
        ahead = at((i + .5) / count) - at((i - .5) / count)
        bead = ball((0, 0, 0), (thick * 1.35, thick * .74, thick), 12, 8, color=colors[i % len(colors)], shine=.2)
        beads += bead.turn(z=math.degrees(math.atan2(ahead[1], ahead[0])) + lean).move(*at(i / count))
    return beads


def arm(path, thick, color, tip, suckers="#ffd9ec", inside=(0, 0, 1), smooth=5):
    """A tentacle that grows thin, with suckers on one side."""
    sizes = [thick * (1 - .80 * t**1.3) for t in np.linspace(0, 1, len(path))]
    rows = spline(np.column_stack([path, sizes]), smooth)
    shape = loft(rows[:, :3], rows[:, 3], 14, ends=(.5, .9), color=color, shine=.5)
    along = np.linspace(0, 1, len(rows))
    nearest = lambda p: along[np.argmin(np.linalg.norm(p[:, None] - rows[None, :, :3], axis=2), axis=1)]
    shape.tint(tip, lambda p: .9 * nearest(p)**1.5)
    for i in range(3, len(rows) - 1, 3):
        x, y, z, size = rows[i]
        shape += ball(np.array([x, y, z]) + np.asarray(inside) * size * .80, size * .42, 10, 6, color=suckers, shine=.4)
    return shape


# --- the four ------------------------------------------------------------------------------
def cork_guard():
    """A shield cut from cork, with a rope for a rim and a fish painted on it."""
    outline = heater(.42, .48)
    cork = slate(outline, .11, color="#e0a05e", shine=.1).tint("#b06a35", lambda p: .6 * smoothstep(.1, -.5, p[:, 1]))
    spots = np.random.default_rng(4)
    for _ in range(60):
        x, y, size = spots.uniform(-.36, .36), spots.uniform(-.42, .38), spots.uniform(.009, .021)
        color = "#8c5226" if spots.random() < .7 else "#f7cf9c"
        if abs(x) < .36 * min(1, (y + .54) / .40):
            cork += sum(ball((x, y, z), (size * 1.5, size, .004), 8, 4, color=color) for z in (.055, -.055))
    fish = plate([(.235, 0), (.13, .105), (-.01, .125), (-.12, .045), (-.225, .125), (-.185, 0), (-.225, -.125),
                  (-.12, -.045), (-.01, -.125), (.13, -.105)], .026, smooth=4, bevel=.6, color="#2f9be8", shine=.3)
    fish += ball((.125, .030, .014), (.026, .026, .010), 14, 6, color="#ffffff") + ball(
        (.130, .030, .020), (.013, .013, .008), 10, 5, color="#161a2c")
    shape = cork + fish.scale(1.12).move(0, .035, .060) + rope(around(outline), .050, 50, ("#f6dcae", "#d6a868"))
    shape += loft([(-.22, .10, -.06), (-.13, .10, -.15), (.13, .10, -.15), (.22, .10, -.06)], [(.05, .012)] * 4, 10,
                  smooth=4, side=(0, 1, 0), color="#8c5226")
    return Toy(domed(shape))


def shell_guard():
    """A scallop shell, rimmed with silver, and the pearl that it would not give away."""
    foot, spread, count = np.array((0, -.42, 0)), 60, 7
    long_at = lambda a: .88 - .13 * math.sin(a)**2
    shape, step = 0, 2 * spread / (count - 1)
    for i, degrees in enumerate(np.linspace(-spread, spread, count)):
        a = math.radians(degrees)
        way = np.array([math.sin(a), math.cos(a), 0])
        steps = np.linspace(.04, 1, 9)
        path = [foot + way * t * long_at(a) + (0, 0, .19 * math.sin(math.pi * min(t * .80 + .10, 1))) for t in steps]
        rib = loft(path, [(.020 + .148 * t * long_at(a), .030 + .058 * t) for t in steps], 18,
                   side=(math.cos(a), -math.sin(a), 0), smooth=3, ends=(.5, .45), color="#ff7f86", shine=.55)
        along = lambda p: np.linalg.norm((p - foot)[:, :2], axis=1) / long_at(a)
        rib.tint("#fff1e4", lambda p: smoothstep(.50, .06, along(p)))
        for band in (.56, .84):
            rib.tint("#fff1e4", lambda p: .9 * smoothstep(.060, .035, abs(along(p) - band)))
        shape += rib
        if i:
            b = math.radians(degrees - step / 2)
            gap = np.array([math.sin(b), math.cos(b), 0])
            path = [
                foot + gap * t * long_at(b) + (0, 0, .19 * math.sin(math.pi * min(t * .80 + .10, 1)) - .004)
                for t in steps[::2]
            ]
            shape += loft(path, [(.014 + .070 * t, .022 + .030 * t) for t in steps[::2]], 10,
                          side=(math.cos(b), -math.sin(b), 0), smooth=4, ends=(.5, .2), color="#d9485c", shine=.4)
    rim = []
    for degrees in np.arange(-spread - step * .5, spread + step * .51, step / 8):
        a = math.radians(degrees)
        scallop = abs(math.cos(math.pi * (degrees + spread) / step))
        rim.append(foot + np.array((math.sin(a), math.cos(a), 0)) * (long_at(a) + .008 + .038 * scallop) + (0, 0, .045))
    shape += tube(rim, .026, 10, smooth=1, color=STEEL, shine=.78)
    shape += box((0, -.42, .03), (.40, .13, .12), .8, color="#fff1e4", shine=.5)
    shape += tube([(-.21, -.42, .05), (-.10, -.485, .07), (.10, -.485, .07), (.21, -.42, .05)], .024, 10, color=STEEL,
                  shine=.78)
    pearl = hoop((0, 0, 0), .112, .030, "z", color=STEEL, shine=.78, sides=34) + ball(
        (0, 0, .018), .100, 26, 16, color="#f7f2ff", shine=.62, glow=.12)
    shape += ball((-.032, .036, .108), (.024, .018, .010), 10, 6, color="#ffffff", glow=.8).move(0, -.335, .150)
    return Toy(shape + pearl.move(0, -.335, .150), Body=((0, -.40, 0), swells(x=.025, z=.05)))


def blowfish_guard():
    """Puffed up, and not amused."""
    r = np.array((.36, .34, .34))
    shape = ball((0, 0, 0), r, 40, 26, color="#ffb52e",
                 shine=.55).tint("#fff6dc", lambda p: smoothstep(-.02, -.13, p[:, 1] - .25 * np.maximum(p[:, 2], 0)**2))
    shape.tint("#ff7a2e", lambda p: .85 * smoothstep(.17, .33, p[:, 1]))
    for i in range(74):
        up = 1 - 2 * (i + .5) / 74
        a = i * math.pi * (1 + 5**.5)
        way = np.array([math.cos(a) * math.sqrt(1 - up * up), up, math.sin(a) * math.sqrt(1 - up * up)])
        if way[2] > .60 and -.55 < way[1] < .62 or way[2] < -.93 or (abs(way[0]) > .92 and abs(way[1]) < .3):
            continue
        foot = way * r
        shape += loft([foot * .97, foot + way * .050, foot + way * .125], [.034, .020, .002], 8, smooth=2,
                      color="#fff0c0" if up < .0 else "#12a9c9", shine=.5)
    shape += (stare((.150, .090, .285), .092, 20) + ball((.235, -.035, .262),
                                                         (.045, .030, .018), 14, 6, color="#ff8a8a")).both()
    shape += tube([(.052, .165, .338), (.135, .215, .325), (.235, .228, .268)], .020, 8, color="#a33a1a").both()
    shape += hoop((0, -.060, .338), .044, .024, "z", color="#ff6d6d", shine=.6) + ball(
        (0, -.060, .335), (.040, .040, .016), 14, 6, color="#7c1d2b")
    fin = plate([(0, .05), (.09, .13), (.20, .15), (.185, .05), (.215, -.03), (.16, -.09), (.08, -.09), (0, -.05)],
                .034, smooth=4, bevel=.8, color="#12a9c9", shine=.5)
    shape += fin.fade("#ff9a2e", "#12a9c9", 0).turn(y=24).move(.325, -.02, .02).follow("Fin.L").both()
    tail = plate([(.0, .05), (-.12, .17), (-.22, .15), (-.17, 0), (-.22, -.15), (-.12, -.17), (0, -.05)], .030,
                 smooth=4, color="#12a9c9", shine=.5)
    shape += tail.turn(y=-90).move(0, 0, -.32).follow("Tail")
    return Toy(
        shape, Body=((0, 0, 0), swells(.045, .045, .045)), Tail=((0, 0, -.32), sways(y=22, times=4)), **{
            f"Fin.{side}": ((x, -.02, .02), sways(y=turn, times=4))
            for side, x, turn in (("L", .33, 20), ("R", -.33, -20))
        })


def kraken_guard():
    """It holds on to a golden shield, and whoever wants the lure has to ask it first."""
    skin, deep, tip = "#b02fe0", "#5a22b8", "#ff6fc4"
    outline = [(x, y * .90 - .235) for x, y in heater(.335, .39)]
    front = slate(outline, .070, color="#1f7fe8", shine=.6).tint("#123a9e",
                                                                 lambda p: .9 * smoothstep(.15, -.55, p[:, 1]))
    front += tube(around(outline), .036, 10, smooth=1, color=GOLD, shine=.78)
    front += plate(star(.150, .070), .030, bevel=.5, color=GOLD, shine=.78).move(0, -.225, .045)
    front += ball((0, -.225, .065), (.052, .052, .030), 16, 8, color="#7ff6ff", shine=.6, glow=.65)
    shape = domed(front, .8, .0, .26)
    head = loft([(0, -.25, -.02), (0, -.02, -.01), (0, .20, .0), (0, .38, -.03), (0, .52, -.09)],
                [.20, .215, .255, .215, .075], 34, smooth=5, side=(1, 0, 0), ends=(.4, .9), color=skin, shine=.55)
    head.tint(deep, lambda p: .9 * smoothstep(.25, .56, p[:, 1]))
    for x, y, size in ((.10, .46, .040), (-.06, .50, .030), (-.13, .42, .034), (.02, .41, .024)):
        head += ball((x, y, -.05 + math.sqrt(max(.20**2 - x * x - (y - .36)**2, .0004))), (size, size, size * .35), 12,
                     6, color=tip, shine=.5)
    shape += head + (stare(
        (.122, .220, .205), .102, 16, "#fff27a") + tube([(.028, .290, .272), (.12, .338, .262),
                                                         (.220, .340, .190)], .022, 8, color=deep)).both()
    hug = [(.17, -.05, .0), (.36, .02, .02), (.44, -.05, .14), (.34, -.07, .27), (.20, -.03, .30)]
    low = [(.14, -.22, -.03), (.30, -.36, .02), (.40, -.48, .10), (.30, -.52, .22), (.18, -.46, .24)]
    high = [(.16, .02, -.08), (.38, .06, -.10), (.50, .22, -.06), (.46, .40, -.02), (.34, .40, .0), (.34, .30, .01)]
    foot = [(.08, -.24, -.08), (.20, -.50, -.12), (.40, -.60, -.08), (.54, -.50, -.04), (.50, -.40, -.02)]
    shape += (arm(hug, .070, skin, tip, inside=(0, -.7, -.3)) + arm(low, .066, skin, tip, inside=(0, -.8, -.2)) +
              bends(arm(high, .068, skin, tip, inside=(0, .1, 1)), "Arm.L", high[1], high[3]) +
              arm(foot, .062, skin, tip, inside=(0, .3, 1))).both()
    return Toy(
        shape, **{
            f"Arm.{side}": ((x, .06, -.10), sways(z=turn, times=2))
            for side, x, turn in (("L", .38, 9), ("R", -.38, 9))
        })
