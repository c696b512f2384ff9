#!/usr/bin/env python3
"""Strings little lamps on a cord, dark and lit: the bar of the loading screen."""
import math
import pathlib

WIDTH, COUNT = 520, 13
COLORS = ["#f3b64f", "#d9604a", "#5fa79c", "#e58f3a", "#9a6aa5"]


def hang(x):
    return 14 + 22 * (1 - ((x - WIDTH / 2) / (WIDTH / 2)) ** 2) + 3 * math.sin(x / 19)


def lamp(i, lit):
    x, color = 20 + i * (WIDTH - 40) / (COUNT - 1), COLORS[i % len(COLORS)]
    glow = f'<circle filter="url(#blur7)" r="14" cy="15" fill="{color}"/>' if lit else ""
    light = '<ellipse filter="url(#blur2)" cx="0" cy="16" rx="3.6" ry="5.6" fill="#fff8d8"/>' if lit else ""
    shade = "" if lit else '<path fill="#20182c" opacity="0.74" d="M-8 7 Q0 3 8 7 Q11 16 7 25 Q0 28 -7 25 Q-11 16 -8 7Z"/>'
    return (f'<g transform="translate({x:.0f} {hang(x):.0f}) rotate({8 * math.sin(i * 2.1):.0f})">{glow}'
            f'<path filter="url(#paint3)" fill="{color}" d="M-8 7 Q0 3 8 7 Q11 16 7 25 Q0 28 -7 25 Q-11 16 -8 7Z"/>{light}{shade}'
            f'<path filter="url(#metal1)" fill="#b98a45" d="M-4 0 H4 V6 H-4Z"/></g>')


for layer, lit in ((2, False), (3, True)):
    cord = " ".join(f"{x} {hang(x):.1f}" for x in range(0, WIDTH + 1, 10))
    cord = f'<path fill="none" stroke="#2b1a22" stroke-width="2.5" d="M{cord}"/>'
    lamps = "".join(lamp(i, lit) for i in range(COUNT))
    drawing = pathlib.Path(__file__).resolve().parent / f"gui/screens/loading/animation{layer}.svg"
    drawing.write_text(f'<svg xmlns="http://www.w3.org/2000/svg" width="{WIDTH}" height="78">\n{cord}{lamps}\n</svg>\n')
