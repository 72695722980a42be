"""What helpers are made of, and how they move while somebody looks at them."""
import math

import numpy as np

from kit.shapes import Shape, rest_follows, smoothstep
from motion import turned
from tackle import eye

SECONDS = 4  # after which all begins anew


class Toy:
    """A finished helper: its shape, the glass around it, and for each joint its place and how it moves."""

    def __init__(self, shape, glass=None, **moves):
        self.shape, self.glass = rest_follows(shape, "Body"), glass and rest_follows(glass, "Body")
        self.moves = {"Body": ((0, 0, 0), floats(y=.012)), **moves}


# Moves: a row of move, turn and scale for a moment (0 to 1) of the clip.
def floats(x=0, y=0, z=0, times=1, late=0):
    return lambda t: [*np.array((x, y, z)) * wave(t, times, late), 1, 0, 0, 0, 1, 1, 1]


def sways(x=0, y=0, z=0, times=1, late=0):
    """Degrees to both sides."""
    return lambda t: [0, 0, 0, *turned(*np.array((x, y, z)) * wave(t, times, late)), 1, 1, 1]


def swells(x=0, y=0, z=0, times=1, late=0):
    return lambda t: [0, 0, 0, 1, 0, 0, 0, *(1 + np.array((x, y, z)) * wave(t, times, late))]


def wave(t, times, late):
    return math.sin((t * times + late) * math.tau)


def bends(shape, joint, start, end):
    """What is far from `start` follows the joint, what is near stays."""
    way = np.subtract(end, start)
    share = lambda p: smoothstep(0, 1, (p - start) @ way / (way @ way))
    return shape.rig(lambda p: {joint: share(p), "Body": 1 - share(p)})


def leaning(place, degrees):
    """Where a place is after the whole thing has been turned about Z."""
    return tuple(Shape([place], []).turn(z=degrees).points[0])


def stare(place, size, outwards=0, white="#fff8e0"):
    """An eye that looks ahead."""
    return eye((0, 0, 0), size, white).turn(y=outwards - 90).move(*place)
