"""Helpers that bring the fish nearer."""
import math

import numpy as np

from heads import fish_badge, star
from kit.shapes import ball, hoop, join_rings, lathe, loft, plate, smoothstep, tube
from lures import fins, fish_body
from tackle import GOLD, STEEL, eye
from toys import Toy, bends, floats, leaning, stare, swells, sways


def shrimp_snack():
    """A curled shrimp on a stick."""
    t = np.linspace(0, 1, 34)
    angle = np.radians(35 + 255 * t)
    path = np.column_stack([0 * t, .27 * np.sin(angle), .27 * np.cos(angle)])
    size = (.075 + .070 * np.sin(np.pi * np.clip(t * .95 + .12, 0, 1))**.8) * (1 + .055 * np.cos(t * 7 * math.tau))
    body = loft(path, [(s * .92, s) for s in size], 22, side=(1, 0, 0), ends=(.8, .5), color="#ff6a35", shine=.6)
    where = lambda p: (np.degrees(np.arctan2(p[:, 1], p[:, 2])) - 35) % 360 / 255
    body.tint("#ffb48c", lambda p: .9 * smoothstep(.30, -.1, np.cos(where(p) * 7 * math.tau)) * (where(p) > .12))
    body.tint("#ffdcc2", lambda p: .7 * smoothstep(.21, .15, np.hypot(p[:, 1], p[:, 2])))
    end, fan = path[-1], 0
    for a in (-42, -14, 14, 42):
        leaf = loft([(0, 0, 0), (0, 0, .11), (0, 0, .20)], [(.030, .016), (.058, .013), (.038, .006)], 12, smooth=4,
                    side=(0, 1, 0), ends=(.5, .8), color="#f0452f", shine=.5)
        fan += leaf.turn(y=a * .5).turn(x=-a)
    body += fan.turn(x=-22).move(*end)
    nose = path[0]
    body += loft([nose + (0, .05, -.02), nose + (0, .06, .14), nose + (0, .09, .24)], [.050, .026, .003], 10, smooth=3,
                 color="#f0452f", shine=.5)
    side = eye(nose + (.082, .020, .035), .055)
    side += bends(
        tube([nose + (.03, .02, .08), nose + (.09, .20, .18), nose + (.14, .34, .05), nose + (.17, .36, -.16)], .0115,
             6, color="#d9362a"), "Feelers", nose, nose + (.14, .34, .05))
    side += tube([nose + (.03, -.02, .08), nose + (.08, .02, .24), nose + (.12, -.08, .34)], .0105, 6, color="#d9362a")
    for i, a in enumerate(np.radians(np.linspace(70, 215, 6))):
        foot = np.array((.05, .16 * math.sin(a), .16 * math.cos(a)))
        side += loft([foot, foot * (1.2, .62, .62), foot * (1, .42, .42) + (0, -.03, 0)], [.020, .016, .006], 8,
                     smooth=3, color="#ff9a72")
    shape = (body + side.both()).turn(y=-90)
    stick = loft([(-.40, -.52, 0), (.42, .46, 0)], [.017, .017], 10, ends=(2, .5), color="#e8bd7c", shine=.2)
    return Toy(shape + stick + ball((.44, .485, 0), .052, 16, 10, color="#35b8e8", shine=.6),
               Feelers=((-nose[2], nose[1], 0), sways(z=9, times=2)))


def minnow(size, back="#3fb4f0", belly="#f4fbff", fin="#1f86d8"):
    """Stands on its tail and shows its side."""
    fish = fish_body(back, belly, height=.150, width=.105) + fins(fin) + eye((.080, .035, .235), .066).both()
    fish += tube([(.035, -.045, .365), (.0, -.050, .395)], .010, 6, color="#1b5a94").both()
    return fish.scale(size).turn(x=-90)


def minnow_snack():
    """Minnows to go: a striped bag, filled to the brim."""
    foot, brim, low, high = np.array((.20, .105)), np.array((.30, .165)), -.50, .06
    size_at = lambda y: foot + (brim - foot) * (y - low) / (high - low)
    bag = loft([(0, low, 0), (0, high, 0)], [tuple(foot), tuple(brim)], 40, side=(1, 0, 0), square=5, ends=(0, 0),
               color="#fff8ec", shine=.35)
    for x in (-.66, 0, .66):
        for face in (-1, 1):
            rows = [(size_at(y), y) for y in (low + .004, high - .004)]
            bag += loft([(s[0] * x, y, -face * (s[1] + .001)) for s, y in rows], [(s[0] * .165, .008) for s, y in rows],
                        8, side=(1, 0, 0), square=6, ends=(0, 0), color="#f03a3e", shine=.4)
    rim = np.radians(np.linspace(0, 360, 41))
    corner = lambda v: np.sign(v) * abs(v)**(2 / 5)
    bag += tube(np.column_stack([brim[0] * corner(np.cos(rim)),
                                 np.full(41, high), -brim[1] * corner(np.sin(rim))]), .022, 8, smooth=1,
                color="#f03a3e", shine=.5)
    bag += hoop((0, -.24, size_at(-.24)[1] + .006), .112, .020, "z", color=STEEL, shine=.78) + ball(
        (0, -.24, size_at(-.24)[1] + .004), (.112, .112, .026), 28, 8, color="#2f8df0", shine=.5)
    bag += fish_badge(.080, "#ffffff").move(0, -.24, size_at(-.24)[1] + .032)
    fish, moves = 0, {}
    for i, (x, y, z, size, turn, lean) in enumerate(((-.17, .13, .03, .80, 62, 16), (.130, .13, .02, .74, -70, -13),
                                                     (.01, .24, -.03, .90, 74, -2), (-.01, .12, .07, .50, -60, 4))):
        fish += minnow(size).turn(y=turn).turn(z=lean).move(x, y, z).follow(f"Fish{i}")
        moves[f"Fish{i}"] = (x, y, z), floats(y=.030, times=2, late=i * .5)
    return Toy(bag + fish, **moves)


def coral(foot, height, color, tip, turn=0, thick=.032):
    branches = [[(0, 0, 0), (.02, .45, 0), (-.01, 1, 0)], [(.01, .35, 0), (.24, .55, .04), (.30, .90, .02)],
                [(0, .50, 0), (-.22, .66, -.04), (-.27, .98, -.02)], [(.26, .60, .03), (.42, .68, .0)]]
    shape = sum(
        loft(
            np.array(way) * height, np.linspace(thick, thick *
                                                .62, len(way)), 10, smooth=4, ends=(.5, 1), color=color, shine=.4)
        for way in branches)
    return shape.fade(color, tip).turn(y=turn).move(*foot)


def reef_snack():
    """A cake with a whole reef on it."""
    turn = np.arange(64) / 64 * -math.tau
    level = lambda r, y, fold: np.stack([
        r * (1 + fold * np.cos(turn * 16)) * np.cos(turn),
        np.full(64, y), r * (1 + fold * np.cos(turn * 16)) * np.sin(turn)
    ], 1)
    cup = join_rings([
        level(.235, -.50, .02),
        level(.255, -.49, .04),
        level(.345, -.13, .055),
        level(.350, -.115, .055),
        level(.30, -.115, .0)
    ], poles=((0, -.50, 0), (0, -.115, 0)), color=GOLD, shine=.78)
    cup.tint("#ff8a2e", lambda p: .75 * smoothstep(-.1, -.5, p[:, 1]))
    t = np.linspace(0, .90, 90)
    a = t * 3.1 * math.tau
    r = .262 * (1 - t)**.72
    cream = loft(np.column_stack([r * np.cos(a), -.085 + .36 * t**.92, r * np.sin(a)]),
                 [.112 * (1 - t)**.42 + .012 for t in t], 16, side=(0, 1, 0), ends=(.8, 1), color="#35d6d0", shine=.5)
    cream.tint("#e6fffb",
               lambda p: .9 * smoothstep(.02, .34, p[:, 1])).tint("#1899c9",
                                                                  lambda p: .5 * smoothstep(.02, -.16, p[:, 1]))
    shape = cup + cream + ball((0, -.05, 0), (.27, .10, .27), 24, 10, color="#35d6d0", shine=.5) + ball(
        (0, .24, 0), (.085, .080, .085), 18, 12, color="#e6fffb", shine=.5)
    shape += coral((-.19, .02, -.02), .52, "#ff3f86", "#ffa8cc", 12, .040).turn(z=10) + coral(
        (.21, .0, -.06), .46, "#8a4ff0", "#d7b8ff", -30, .036).turn(z=-12) + coral(
            (.0, .10, -.20), .40, "#ff8a2e", "#ffd84a", 80, .034)
    fish = fish_body("#ff8a1f", "#ffb03a", height=.185,
                     width=.10).tint("#ffffff", lambda p: smoothstep(.060, .045, abs(p[:, 2] - .10))).tint(
                         "#ffffff", lambda p: smoothstep(.050, .035, abs(p[:, 2] + .17)))
    fish += fins("#ff6a1f") + eye((.078, .045, .245), .062).both()
    shape += fish.scale(.58).turn(y=-72).turn(z=-14).move(.03, .385, .04).follow("Fish")
    sea_star = plate(star(.125, .062), .045, bevel=.9, smooth=3, color="#ffd23f", shine=.4)
    shape += sea_star.turn(x=-30).turn(y=-8).move(-.05, -.005, .345)
    for x, y, z, size in ((.17, .0, .300, .036), (.235, .06, .17, .028), (.08, .12, .225, .026),
                          (-.12, .13, .185, .024), (.30, -.045, .16, .026)):
        shape += ball((x, y, z), size, 14, 8, color="#fff6ff", shine=.6, glow=.15)
    return Toy(shape, Fish=((.03, .385, .04), sways(y=13, z=4, times=2)))


def rocket_snack():
    """Sugar, gold and a lit fuse, with a minnow at the window."""
    body = lathe([(0, -.30), (.11, -.30), (.165, -.20), (.195, .0), (.178, .19), (.115, .36), (.0, .50)], 56, smooth=8,
                 color="#fffaf0", shine=.55)
    body.tint("#f0303e", lambda p: smoothstep(.226, .236, p[:, 1]))
    body.tint("#2f7df0", lambda p: smoothstep(-.105, -.112, p[:, 1]))
    shape = body + hoop((0, .232, 0), .160, .022, color=GOLD, shine=.78, sides=40) + hoop(
        (0, -.108, 0), .186, .020, color=GOLD, shine=.78, sides=40)
    shape += ball((0, .500, 0), .034, 14, 10, color=GOLD, shine=.78) + plate(star(
        .095, .045), .040, bevel=.7, color=GOLD, shine=.78, glow=.15).move(0, .575, 0)
    window = hoop((0, 0, 0), .104, .027, "z", color=GOLD, shine=.78, sides=34) + ball(
        (0, 0, -.015), (.100, .100, .030), 26, 10, color="#1b4fb8", shine=.6)
    window += ball((0, -.022, .008), (.066, .056, .030), 20, 10, color="#49c8ff", shine=.5) + (stare(
        (.036, .020, .032), .036) + ball((0, -.045, .036), (.018, .010, .008), 10, 6, color="#14406f")).both()
    shape += window.turn(x=-3).move(0, .062, .192)
    for a in (45, 135, 225, 315):
        wing = plate([(.12, .0), (.22, -.06), (.35, -.25), (.375, -.46), (.27, -.385), (.12, -.28)], .055, smooth=4,
                     bevel=.8, color="#f0303e", shine=.55)
        wing += tube([(.20, -.040, 0), (.29, -.125, 0), (.362, -.26, 0), (.385, -.465, 0)], .021, 8, color=GOLD,
                     shine=.78)
        shape += wing.turn(y=a)
    shape += lathe([(0, -.33), (.110, -.370), (.135, -.365), (.09, -.285)], 28, color=GOLD, shine=.78)
    flame = lathe([(0, -.76), (.110, -.60), (.150, -.47), (.100, -.37), (0, -.33)], 28, smooth=4, color="#ff8a1f",
                  glow=.95).fade("#ff4a2e", "#ffc22e")
    flame += lathe([(0, -.67), (.062, -.56), (.092, -.46), (.060, -.38), (0, -.34)], 20, smooth=4, color="#fff6b0",
                   glow=1).move(0, 0, .075)
    fat = (shape + flame.follow("Flame")).scale(1.15, 1, 1.15)
    return Toy(fat.turn(z=-26), Flame=(leaning((0, -.36, 0), -26), swells(.13, .13, .13, times=9)),
               Body=((0, 0, 0), floats(x=.010, y=.020, times=2)))
