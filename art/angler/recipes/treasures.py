"""Helpers of the captain, from which a player learns."""
import math

import numpy as np

from heads import star
from kit.shapes import Shape, ball, box, hoop, lathe, loft, plate, smoothstep, tube
from tackle import GOLD
from toys import Toy, bends, leaning, sways


def sheet(corners, out, steps=6, **paint):
    """A flat triangle of paper that shows its face to `out`."""
    a, b, c = np.asarray(corners, float)
    if np.dot(np.cross(b - a, c - a), out) < 0:
        b, c = c, b
    index = {(i, j): k for k, (i, j) in enumerate((i, j) for i in range(steps + 1) for j in range(steps + 1 - i))}
    faces = [(index[i, j], index[i + 1, j], index[i, j + 1]) for i, j in index if i + j < steps]
    faces += [(index[i + 1, j], index[i + 1, j + 1], index[i, j + 1]) for i, j in index if i + j < steps - 1]
    return Shape([a + (b - a) * i / steps + (c - a) * j / steps for i, j in index], faces, **paint)


def captains_advice():
    """Good advice, folded into a boat."""
    white, ink, edge = "#fffaf0", "#4a62d8", "#8a5cf0"
    bow, keel, rim, sail, peak = np.array((.52, .13, 0)), np.array((.25, -.34, .055)), np.array(
        (0, -.05, .20)), np.array((.27, -.12, 0)), np.array((0, .48, 0))
    boat = 0
    for face in (1, -1):
        at = lambda point, side=1: point * (side, 1, face)
        out = (0, 0, face)
        bulge = lambda p: .06 * (1 - abs(p[:, 0]) / .27) * np.clip((.48 - p[:, 1]) / .60, 0, 1)
        boat += sheet([at(keel), at(keel, -1), at(rim)], out, color=white) + sheet(
            [at(sail), at(sail, -1), at(peak)], out, color=white).deform(lambda p: p + np.outer(bulge(p), out))
        for side in (1, -1):
            boat += sheet([at(bow, side), at(keel, side), at(rim)], (0, 0, face), color="#f6ead2")
            boat += sheet([at(bow, side), at(rim), (0, -.14, 0)], (0, 1, 0), color="#e3cfa8")
            boat += tube([at(bow, side), at(rim)], .0135, 6, smooth=1, color=edge, shine=.3)
        for row, (y, wide) in enumerate(((-.135, .080), (-.190, .120), (-.245, .150))):
            z = .055 + (.20 - .055) * (y + .34) / .29 + .004
            boat += loft([(-wide, y, face * z), (wide * (1 - .5 * (row == 2)), y, face * z)], [.0095] * 2, 6, color=ink)
        anchor = hoop((0, .235, 0), .030, .0125, "z", color=ink) + loft(
            [(0, .205, 0), (0, .02, 0)], [.0145] * 2, 8, color=ink) + loft([(-.055, .165, 0),
                                                                            (.055, .165, 0)], [.0125] * 2, 8, color=ink)
        anchor += tube([(-.105, .075, 0), (-.070, .030, 0), (0, .008, 0), (.070, .030, 0), (.105, .075, 0)], .0145, 8,
                       color=ink)
        boat += anchor.deform(lambda p: p + np.outer(.010 + bulge(p), out))
    boat += sheet([keel, keel * (-1, 1, 1), keel * (1, 1, -1)],
                  (0, -1, 0), color=white) + sheet([keel * (-1, 1, -1), keel * (-1, 1, 1), keel * (1, 1, -1)],
                                                   (0, -1, 0), color=white)
    for side in (1, -1):
        boat += sheet([bow * (side, 1, 1), keel * (side, 1, 1), keel * (side, 1, -1)], (side, -.3, 0), color="#f6ead2")
    return Toy(boat, Body=((0, -.34, 0), sways(x=2, z=5)))


def captains_story():
    """A map with a monster and a cross, between knobs of brass."""
    paper, dark = "#ffe2a6", "#d08f45"
    curl = lambda y: .035 * np.sin(np.asarray(y) * 6.5)
    rows = np.linspace(-.34, .34, 15)
    shape = loft([(0, y, curl(y)) for y in rows], [(.29, .012)] * 15, 48, side=(1, 0, 0), square=9, ends=(0, 0),
                 color=paper, shine=.1)
    shape.tint(dark, lambda p: .55 * smoothstep(.22, .30, abs(p[:, 0])))
    on = lambda x, y: np.array((x, y, float(curl(y)) + .016))
    flat = lambda x, y, size, color: ball(on(x, y), (*size, .010), 18, 4, color=color)
    shape += flat(-.105, .185,
                  (.120, .075), "#8fd06a") + flat(-.060, .215,
                                                  (.070, .055), "#8fd06a") + flat(.13, -.175, (.115, .080), "#ffc65c")
    for x, y in ((-.03, .100), (.03, .050), (.055, -.010), (.050, -.070)):
        shape += ball(on(x, y), (.022, .016, .010), 10, 4, color="#8c5226")
    for s in (1, -1):
        shape += loft(
            [on(.13 - .062, -.175 - s * .056) + (0, 0, .010),
             on(.13 + .062, -.175 + s * .056) + (0, 0, .010)], [.020] * 2, 8, color="#ee2f3a", shine=.3)
    for x, size in ((-.215, .034), (-.135, .050), (-.045, .042)):
        shape += tube([
            on(x - size, -.150),
            on(x - size * .6, -.150 + size * 1.5),
            on(x + size * .6, -.150 + size * 1.5),
            on(x + size, -.150)
        ], .0165, 8, color="#2f8df0", shine=.4)
    shape += ball(on(-.275, -.120), (.040, .034, .016), 14, 8, color="#2f8df0", shine=.4) + ball(
        on(-.268, -.108) + (0, 0, .014), (.012, .012, .006), 8, 5, color="#ffffff")
    for s in (1, -1):
        y, z = s * .385, float(curl(s * .34)) + .030
        roll = loft([(-.315, y, z), (.315, y, z)], [.078] * 2, 26, ends=(.05, .05), color=paper, shine=.15)
        shape += roll.tint(dark, lambda p: .7 * smoothstep(.30, .316, abs(p[:, 0])))
        knob = loft([(.31, y, z), (.36, y, z)], [.036] * 2, 16, color="#8c5226", shine=.4) + ball(
            (.395, y, z), .052, 18, 12, color="#ffc046", shine=.78) + hoop(
                (.345, y, z), .040, .014, "x", color="#ffc046", shine=.78)
        shape += knob.both()
    band = loft([(.175, -.385, .03), (.215, -.385, .03)], [.088] * 2, 26, ends=(0, 0), color="#8a4ff0", shine=.4)
    tails = sum(
        loft([(.195, -.43, .08), (.195 + x, -.52, .115), (.195 + x * 1.8, -.62, .10)], [(.030, .007)] *
             3, 10, side=(1, 0, 0), square=5, smooth=4, ends=(0, 0), color="#8a4ff0", shine=.4) for x in (-.04, .045))
    seal = ball((.195, -.395, .120), (.072, .072, .026), 22, 8, color="#e0294a", shine=.55) + plate(
        star(.042, .019), .014, color="#ff8a97", shine=.5).move(.195, -.395, .145)
    tails = bends(tails, "Ribbon", (.195, -.43, .1), (.195, -.62, .1))
    return Toy((shape + band + tails + seal).turn(z=8), Ribbon=(leaning((.195, -.43, .1), 8), sways(x=8, z=10,
                                                                                                    times=2)))


def captains_secret():
    """A letter that shines through its bottle; the key hangs outside, but nobody has tried it."""
    glass = lathe([(0, -.47), (.13, -.475), (.205, -.44), (.225, -.36), (.225, -.02), (.205, .09), (.115, .19),
                   (.078, .26), (.076, .37)], 40, smooth=4, color="#8ff5e6", shine=.72, glow=.12)
    glass.alpha = .14 + .40 * smoothstep(.10, .30, glass.points[:, 1]) + .35 * smoothstep(
        -.38, -.47, glass.points[:, 1])
    wax = lathe([(0, .350), (.085, .350), (.112, .365), (.110, .42), (.092, .485), (.055, .520), (0, .525)], 30,
                smooth=4, color="#e8304a", shine=.6)
    shape = wax + sum(
        loft([(.084 * math.cos(a), .37, .084 * math.sin(a)), (.086 * math.cos(a), .36 - long, .086 * math.sin(a))],
             [.034, .024], 12, ends=(.5, 1), color="#e8304a", shine=.6)
        for a, long in ((.2, .03), (1.2, .06), (2.2, .03), (3.3, .055), (4.4, .03), (5.4, .05)))
    letter = loft([(0, -.33, 0), (0, .13, 0)], [.092] * 2, 26, ends=(.05, .05), color="#ffdf8f",
                  glow=.2).tint("#ff9d2e", lambda p: .6 * smoothstep(.06, .12, p[:, 1]))
    letter += loft([(0, -.13, 0), (0, -.07, 0)], [.098] * 2, 26, ends=(0, 0), color="#f0303e", shine=.4) + ball(
        (0, -.10, .100), (.050, .050, .022), 18, 8, color="#ff6a74", shine=.5)
    shape += letter.turn(z=-13)
    sand = lathe([(0, -.445), (.13, -.45), (.185, -.42), (.200, -.35), (.17, -.325), (0, -.30)], 28, smooth=3,
                 color="#ffb52e", shine=.5, glow=.15)
    for x, y, z, size in ((.12, -.29, .11, .042), (-.13, -.30, .09, .034), (.02, -.30, .155, .030)):
        sand += ball((x, y, z), size, 14, 10, color="#fff2ff", shine=.6, glow=.4)
    for x, y, z, size in ((.14, .02, .08, .036), (-.135, -.08, .10, .030), (.135, -.16, .11, .026), (-.11, .08, .06,
                                                                                                     .024)):
        sand += plate(star(size, size * .42, 4), .012, color="#fffbd0", glow=1).move(x, y, z)
    shape += sand + hoop((0, .255, 0), .088, .020, color="#e8c48a", shine=.2) + hoop(
        (0, .290, 0), .084, .018, color="#e8c48a", shine=.2)
    key = hoop((0, 0, 0), .048, .017, "z", color=GOLD, shine=.78) + loft([(0, -.045, 0), (0, -.215, 0)], [.0175] * 2,
                                                                         10, color=GOLD, shine=.78)
    key += box((.036, -.195, 0), (.060, .028, .026), .4, color=GOLD, shine=.78) + box(
        (.030, -.150, 0), (.048, .026, .026), .4, color=GOLD, shine=.78)
    shape += tube([(.06, .27, .07),
                   (.11, .22, .16), (.125, .155, .215)], .0095, 6, color="#e8c48a") + key.turn(x=-6).turn(z=10).move(
                       .130, .11, .235).follow("Key")
    return Toy(
        shape.scale(1.12, 1, 1.12).turn(z=-16),
        glass.scale(1.12, 1, 1.12).turn(z=-16), Key=(leaning((.14, .17, .24), -16), sways(z=8, times=2)))


def captains_logbook():
    """Forty years on the water, bound in leather and gold."""
    leather, deep = "#5b2fc4", "#3a1a8c"
    shape = box((.015, 0, 0), (.60, .78, .165), .25, color="#fff0cf", shine=.1)
    for z in np.linspace(-.065, .065, 6):
        shape += box((.015, 0, z), (.606, .786, .006), .5, color="#dcb97c")
    for face in (1, -1):
        cover = plate([(-.31, -.43), (.32, -.43), (.345, -.405), (.345, .405), (.32, .43), (-.31, .43)], .050, bevel=.5,
                      color=leather, shine=.4)
        shape += cover.move(0, 0, face * .105)
        line = [(-.225, -.355), (.27, -.355), (.27, .355), (-.225, .355)]
        shape += tube([(x, y, face * .132) for x, y in line + line[:1]], .0090, 6, smooth=1, color=GOLD, shine=.78)
        for y in (-1, 1):
            outline = [(.365, .45), (.365, .25), (.30, .235), (.165, .37), (.15, .45)]
            corner = plate([(a, b * y) for a, b in outline], .072, bevel=.5, color=GOLD, shine=.78)
            shape += corner.move(0, 0, face * .105)
            shape += ball((.305, y * .385, face * .142), (.022, .022, .012), 12, 6, color="#fff0b8", shine=.9)
    spine = loft([(-.31, -.43, 0), (-.31, .43, 0)], [(.075, .132)] * 2, 30, side=(1, 0, 0), square=2.6, ends=(.05, .05),
                 color=deep, shine=.4)
    for y in (-.30, -.10, .10, .30):
        spine += loft([(-.31, y - .022, 0), (-.31, y + .022, 0)], [(.090, .146)] * 2, 30, side=(1, 0, 0), square=2.6,
                      ends=(.2, .2), color=GOLD, shine=.78)
    shape += spine
    wheel = hoop((0, 0, 0), .140, .024, "z", color=GOLD, shine=.78, sides=36) + hoop(
        (0, 0, 0), .055, .020, "z", color=GOLD, shine=.78)
    for a in np.radians(np.arange(0, 360, 45)):
        way = np.array((math.cos(a), math.sin(a), 0))
        wheel += loft([way * .05, way * .17, way * .205, way * .235], [.0115, .0125, .022, .014], 10, ends=(.5, 1),
                      color=GOLD, shine=.78)
    wheel += ball((0, 0, .010), (.052, .052, .036), 20, 10, color="#49e6ff", shine=.7, glow=.6)
    shape += wheel.move(.025, .02, .150)
    shape += box((.33, .02, 0), (.060, .115, .285), .4, color=deep, shine=.4) + box(
        (.318, .02, .140), (.100, .115, .030), .5, color=deep, shine=.4) + box(
            (.300, .02, .160), (.072, .080, .022), .5, color=GOLD, shine=.78)
    ribbon = loft([(-.10, -.40, .0), (-.10, -.50, .02), (-.08, -.585, .03)], [(.036, .008)] * 3, 10, side=(1, 0, 0),
                  square=5, smooth=4, ends=(0, 0), color="#f0303e", shine=.4)
    quill = loft([(.0, -.16, 0), (.02, .05, 0), (.075, .26, 0), (.17, .44, 0), (.28, .56, 0)], [(.008, .008),
                                                                                                (.052, .010),
                                                                                                (.092, .012),
                                                                                                (.080, .010),
                                                                                                (.012, .005)], 20,
                 side=(1, -.4, 0), smooth=5, ends=(.5, 1), color="#ffffff", shine=.3)
    quill.tint("#49c8ff", lambda p: smoothstep(.20, .54, p[:, 1]))
    quill += tube([(-.01, -.24, .0), (.02, .05, .008), (.075, .26, .010), (.17, .44, .008), (.26, .54, .004)], .0105, 8,
                  color=GOLD, shine=.78)
    quill = bends(quill.move(.13, .32, -.02), "Quill", (.13, .40, 0), (.36, .85, 0))
    return Toy((shape + ribbon + quill).turn(z=-7), Quill=(leaning((.14, .40, 0), -7), sways(x=3, z=5)))
