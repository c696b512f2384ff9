#!/usr/bin/env python3
"""Lays the boards of the attic and writes them as art/parts/room.svg: a gabled room seen straight from its front."""
import math
import pathlib
import random

EYE = (512, 372)  # where everything that runs away from us would meet
FLOOR, KNEE, RIDGE, HALF = 176, 52, -262, 285  # heights and half the width of the back wall, seen from the eye
draw = random.Random(5)


def at(x, y, near):
    return EYE[0] + x * near, EYE[1] + y * near


def board(corners, colors, roundness=2):
    """A board that runs from its first to its second corner, its grain along it."""
    (x, y), end = corners[:2]
    angle = math.atan2(end[1] - y, end[0] - x)
    c, s = math.cos(-angle), math.sin(-angle)
    shift = draw.randrange(0, 4000)  # every board has its own grain
    local = [((px - x) * c - (py - y) * s - shift, (px - x) * s + (py - y) * c) for px, py in corners]
    middle = [sum(p[i] for p in local) / len(local) for i in (0, 1)]
    gap = [(px + (0.7 if px < middle[0] else -0.7), py + (0.7 if py < middle[1] else -0.7)) for px, py in local]
    path = " ".join(f"{px:.1f},{py:.1f}" for px, py in gap)
    return (f'<polygon transform="translate({x:.1f} {y:.1f}) rotate({math.degrees(angle):.2f}) translate({shift})" '
            f'filter="url(#wood{roundness})" fill="{draw.choice(colors)}" points="{path}"/>')


def strip(a, b, colors, joints=()):
    """A row of boards from the back wall to where it leaves the picture, between two of the wall's points."""
    leaves = max(min(512 / (abs(x) + 1), 396 / (abs(y) + 1)) for x, y in (a, b))
    ends = [1, *joints, leaves * 1.15]
    return [board([at(*a, k), at(*a, n), at(*b, n), at(*b, k)], colors) for k, n in zip(ends, ends[1:])]


def along(a, b, part):
    return a[0] + (b[0] - a[0]) * part, a[1] + (b[1] - a[1]) * part


def room():
    shapes = []
    count = 15
    for i in range(count):  # the floor
        x0, x1 = (HALF * (2 * j / count - 1) for j in (i, i + 1))
        shapes += strip((x0, FLOOR), (x1, FLOOR), ["#94694a", "#8a6244", "#9c7350"], joints=[draw.uniform(1.25, 2.2)])
    for side in (-1, 1):
        foot, knee, ridge = (side * HALF, FLOOR), (side * HALF, KNEE), (0, RIDGE)
        for i in range(4):
            shapes += strip(along(foot, knee, i / 4), along(foot, knee, (i + 1) / 4), ["#6f5145", "#775646"])
        for i in range(11):
            shapes += strip(along(knee, ridge, i / 11), along(knee, ridge, (i + 1) / 11), ["#6b4d45", "#73523f", "#644840"])
    count = 18
    slope = (KNEE - RIDGE) / HALF
    for i in range(count):  # the back wall
        x0, x1 = (HALF * (2 * j / count - 1) for j in (i, i + 1))
        top = [RIDGE + slope * abs(x) for x in (x0, x1)]
        shapes.append(board([at(x0, FLOOR, 1), at(x0, top[0], 1), at(x1, top[1], 1), at(x1, FLOOR, 1)],
                            ["#8d6a55", "#84624f", "#96725a"]))
    for near in (1.02, 1.32, 1.75, 2.4, 3.3):  # the rafters, each with its tie beam's stub
        for side in (-1, 1):
            thick = 15
            a, b = (side * HALF, KNEE + 4), (0, RIDGE)
            shapes.append(board([at(*a, near), at(*b, near), at(b[0], b[1] + thick * 1.3, near),
                                 at(a[0] - side * thick, a[1] + 2, near)], ["#8a6244", "#80593f"], 3))
            shapes.append(board([at(side * HALF, FLOOR, near), at(side * HALF, KNEE - 8, near),
                                 at(side * (HALF - thick), KNEE - 2, near), at(side * (HALF - thick), FLOOR, near)],
                                ["#80593f", "#8a6244"], 3))
    return "\n".join(shapes)


part = pathlib.Path(__file__).resolve().parent / "parts/room.svg"
part.write_text(f'<svg xmlns="http://www.w3.org/2000/svg" width="1024" height="768">\n{room()}\n</svg>\n')
