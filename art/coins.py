#!/usr/bin/env python3
"""Draws what prizes are paid with, the frames below one another: a coin that spins, art/gui/images/coin.svg, and a purse
that gets empty, purse.svg.
"""
import math
import pathlib

IMAGES = pathlib.Path(__file__).resolve().parent / "gui/images"
SPIN, COIN = 12, 36
EMPTYING, PURSE = 12, 88


def star(radius):
    corner = lambda i: f"{radius * (1 if i % 2 == 0 else 0.45) * math.sin(i * math.pi / 5):.2f} {-radius * (1 if i % 2 == 0 else 0.45) * math.cos(i * math.pi / 5):.2f}"
    return "M" + "L".join(corner(i) for i in range(10)) + "Z"


def coin(x, y, radius, turn):
    """Half a turn shows both faces, which are the same."""
    across, edge = radius * abs(math.cos(turn)), 2.2 * abs(math.sin(turn))
    side = math.copysign(1, math.cos(turn))
    wide = max(across, 0.8)
    hull = f"M{-edge:.2f} {-radius} A{wide:.2f} {radius} 0 0 0 {-edge:.2f} {radius} H{edge:.2f} A{wide:.2f} {radius} 0 0 0 {edge:.2f} {-radius}Z"
    face = ""
    if across > 3:
        face = (f'<g transform="translate({side * edge:.2f} 0) scale({across / radius:.3f} 1)">'
                f'<circle r="{radius * 0.97:.2f}" fill="#f6cf6a"/><circle r="{radius * 0.76:.2f}" fill="#e2a03c" stroke="#9a5a22" stroke-width="1.1"/>'
                f'<path d="M{-radius * 0.66:.2f} {radius * 0.1:.2f} A{radius * 0.68:.2f} {radius * 0.68:.2f} 0 0 1 {radius * 0.3:.2f} {-radius * 0.6:.2f}" fill="none" stroke="#fff3c4" stroke-width="1.5" stroke-linecap="round" opacity="0.9"/>'
                f'<path d="{star(radius * 0.52)}" fill="#fff0b8" stroke="#9a5a22" stroke-width="0.9" stroke-linejoin="round"/></g>')
    return f'<g transform="translate({x:.2f} {y:.2f})"><path d="{hull}" filter="url(#metal2)" fill="#c9822c"/>{face}</g>'


def purse(time):
    """Full at 0; empty it sinks together and fades."""
    left = max(0.0, 1 - time / 0.82)
    gone = max(0.0, (time - 0.8) / 0.2)
    hop = math.sin(time * 19) * (1 - gone)
    heap = ""
    places = [(-13, 3), (12, 3), (0, 1), (-7, -4), (8, -4), (0, -9)]
    for i, (x, y) in enumerate(places[: math.ceil(left * len(places))]):
        heap += coin(x, y + 3 * (1 - left), 8.5, (0.3, 0.5, 0.15, 0.45, 0.25, 0.35)[i])
    slack = 1 - left
    body = (f"M-21 1 Q0 10 21 1 Q{22 - 2 * slack:.1f} 7 {19 - slack:.1f} 11 Q{34 - 3 * slack:.1f} 24 {28 - 2 * slack:.1f} 39 "
            f"Q0 {50 - 2 * slack:.1f} {-28 + 2 * slack:.1f} 39 Q{-34 + 3 * slack:.1f} 24 {-19 + slack:.1f} 11 Q{-22 + 2 * slack:.1f} 7 -21 1Z")
    return f"""<g transform="translate(44 {29 + hop + 5 * gone:.2f}) scale({1 + 0.03 * hop - 0.1 * gone:.3f} {1 - 0.03 * hop - 0.1 * gone:.3f})" opacity="{1 - 0.8 * gone:.2f}">
<ellipse cx="3" cy="44" rx="27" ry="6" fill="#2b1a22" opacity="0.4" filter="url(#blur3)"/>
<ellipse cy="1" rx="21" ry="8" filter="url(#cloth2)" fill="#7d2f2c"/><ellipse cy="2" rx="17" ry="5" fill="#3a151c"/>
{heap}
<path filter="url(#cloth5)" fill="#b8493d" d="{body}"/>
<path fill="none" stroke="#6d2626" stroke-width="1.3" stroke-linecap="round" opacity="0.7" d="M-12 14 Q-15 22 -14 30 M-4 16 Q-5 21 -5 25 M6 16 Q8 22 7 28 M14 14 Q18 20 18 26"/>
<path filter="url(#metal2)" fill="none" stroke="#e8b44f" stroke-width="3" stroke-linecap="round" d="M-19 10.500 Q0 18 19 10.500"/>
<path fill="none" stroke="#e8b44f" stroke-width="2.2" stroke-linecap="round" d="M4 15 Q11 19 9 26 M2 15 Q-1 22 4 27"/>
<circle cx="9" cy="27" r="2.600" fill="#7fb3a6" stroke="#2b1a22" stroke-width="0.8"/><circle cx="4" cy="29" r="2.600" fill="#7fb3a6" stroke="#2b1a22" stroke-width="0.8"/>
<path filter="url(#cloth1)" fill="#3f7a78" d="M-20 27 L-10 25 L-8.500 35 L-18.500 37Z"/><path fill="none" stroke="#efdfbd" stroke-width="1" stroke-dasharray="2 1.600" d="M-18.500 28.500 L-11.300 27 L-10 33.800 L-17.300 35.300Z"/>
</g>"""


def write(name, size, frames):
    strip = "\n".join(f'<g transform="translate(0 {i * size})">{frame}</g>' for i, frame in enumerate(frames))
    (IMAGES / f"{name}.svg").write_text(f'<svg xmlns="http://www.w3.org/2000/svg" width="{size}" height="{size * len(frames)}">\n{strip}\n</svg>\n')


write("coin", COIN, [coin(COIN / 2, COIN / 2, 14.5, (i + 0.5) * math.pi / SPIN) for i in range(SPIN)])
write("purse", PURSE, [purse(i / (EMPTYING - 1)) for i in range(EMPTYING)])
