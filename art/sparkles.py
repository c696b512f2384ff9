#!/usr/bin/env python3
"""Draws the stars that sparkle in a level, the frames of each below one another: art/gui/effects/stars/<name>.svg. They
are added to what they lie on, so they are all light and have no shadow.
"""
import math
import pathlib

FOLDER = pathlib.Path(__file__).resolve().parent / "gui/effects/stars"

GLOWS = {"gold": ("#ffd98a", "#f0a63c", "#a8521c"), "rose": ("#ffc9a0", "#f2a07a", "#a34a40")}


def points(count, radius, waist, turn=0.0):
    """A star whose sides bend inwards."""
    corner = lambda i, r: f"{r * math.sin(turn + i * math.pi / count):.2f} {-r * math.cos(turn + i * math.pi / count):.2f}"
    return "M" + corner(0, radius) + "".join(f"Q{corner(2 * i + 1, radius * waist)} {corner(2 * i + 2, radius)}" for i in range(count)) + "Z"


def light(x, y, radius, strength, count=4, waist=0.13, color="gold", turn=0.0):
    """A glow, a star in it, and its white heart."""
    if strength <= 0.02:
        return ""
    size = radius * (0.45 + 0.55 * strength)
    return (f'<g transform="translate({x:.2f} {y:.2f})" opacity="{min(1, 0.25 + strength):.2f}">'
            f'<circle r="{size:.2f}" fill="url(#{color})" opacity="{0.75 * strength:.2f}"/>'
            f'<path d="{points(count, size, waist, turn)}" fill="{GLOWS[color][0]}"/>'
            f'<circle r="{size * 0.2:.2f}" fill="#fffdf4"/></g>')


def flash(time, peak, width):
    """Quickly there, slowly gone."""
    away = (time - peak) / (width * (0.45 if time < peak else 1))
    return max(0.0, 1 - away * away)


def taken(time):
    """Turned every way along an outline, these make a cloud of dust that flies off it: far and near, at once and later."""
    away = 1 - (1 - time) ** 2
    return (light(17, 17 - 13 * away, 4.2 - 1.5 * time, flash(time, 0.1, 0.85))
            + light(17, 17 - 4 * away, 3.2, flash(time, 0.5, 0.42), color="rose", turn=0.4))


def flying(time):
    return light(7, 7, 6.5 - 2 * time, flash(time, 0.1, 0.9) * (0.8 + 0.2 * math.cos(time * 28)), turn=time)


def inside(time):
    """A mote that drifts through the light."""
    strength = flash(time, 0.4, 0.58)
    size = 2 + 1.6 * strength
    return (f'<g transform="translate({8 + 3 * time:.2f} {9 - 4 * time:.2f})" opacity="{strength:.2f}">'
            f'<circle r="{size * 1.6:.2f}" fill="url(#gold)" opacity="0.5"/><path d="{points(4, size, 0.3, time)}" fill="#e9a94e"/></g>')


def tip(time):
    """They stand so close that they make one wave of light."""
    strength = flash(time, 0.12, 0.88)
    return f'<circle cx="11" cy="11" r="{7 + 3.5 * time:.2f}" fill="url(#gold)" opacity="{0.2 * strength:.3f}"/>' \
           f'<circle cx="11" cy="11" r="{1.8 - 0.8 * time:.2f}" fill="#fff1da" opacity="{0.3 * strength:.3f}"/>'


def burst(time):
    """Cut from gold paper."""
    return light(12, 12, 10, flash(time, 0.15, 0.85) * (0.85 + 0.15 * math.cos(time * 25)), 5, 0.42)


def spark(time):
    return light(8, 8, 7 - 2.5 * time, flash(time, 0.05, 0.95))


STARS = {"taken": (34, taken), "flying": (14, flying), "inside": (16, inside), "tip": (22, tip), "burst": (24, burst),
         "spark": (16, spark)}
FRAMES = 15

GRADIENT = ('<radialGradient id="{}"><stop offset="0" stop-color="{}" stop-opacity="0.9"/><stop offset="0.35" stop-color="{}" '
            'stop-opacity="0.45"/><stop offset="1" stop-color="{}" stop-opacity="0"/></radialGradient>')

for name, (size, frame) in STARS.items():
    gradients = "".join(GRADIENT.format(color, *stops) for color, stops in GLOWS.items())
    frames = "\n".join(f'<g transform="translate(0 {i * size})">{frame((i + 0.5) / FRAMES)}</g>' for i in range(FRAMES))
    FOLDER.mkdir(parents=True, exist_ok=True)
    (FOLDER / f"{name}.svg").write_text(
        f'<svg xmlns="http://www.w3.org/2000/svg" width="{size}" height="{size * FRAMES}">\n<defs>{gradients}</defs>\n{frames}\n</svg>\n')
