#!/usr/bin/env python3
"""Builds the dialogs' frames in their sizes: writes art/gui/dialogs/<name>.svg."""
import pathlib
import random

DIALOGS = {"question": (500, 320), "new-player": (460, 290), "select-player": (520, 480), "options": (560, 500)}


def rail(x0, y0, x1, y1, color="#99683f"):
    """A board from one corner to the other, not quite straight."""
    a, b, c, d = (draw.uniform(-2, 2) for _ in range(4))
    upright = y1 - y0 > x1 - x0
    turn = f'transform="translate({x0} {y1}) rotate(-90) translate({-x0} {-y0})"' if upright else ""
    if upright:
        x1, y1 = x0 + y1 - y0, y0 + x1 - x0
    return (f'<path filter="url(#wood4)" fill="{color}" {turn} d="M{x0} {y0 + a:.1f} Q{(x0 + x1) / 2} {y0 + b:.1f} {x1} {y0 - a:.1f} '
            f'L{x1 - 1} {y1 + c:.1f} Q{(x0 + x1) / 2} {y1 + d:.1f} {x0 + 1} {y1 - c:.1f}Z"/>')


def frame(w, h):
    left, top, right, bottom = 18, 36, w - 18, h - 18
    nails = [(x, y) for x in (left + 13, right - 13) for y in (top + 20, bottom - 13)]
    return f"""<path filter="url(#blur7)" fill="#160c14" opacity="0.75" d="M{left} {top + 6} H{right + 6} V{bottom + 8} H{left + 4}Z"/>
<path filter="url(#paper5)" fill="#f0dfb8" d="M{left + 8} {top + 8} H{right - 8} V{bottom - 8} H{left + 8}Z"/>
<path filter="url(#blur7)" fill="none" stroke="#5b3322" stroke-width="22" opacity="0.55" d="M{left + 24} {top + 26} H{right - 24} V{bottom - 24} H{left + 24}Z"/>
{rail(left, top, left + 27, bottom)}
{rail(right - 27, top, right, bottom)}
{rail(left - 5, bottom - 27, right + 5, bottom)}
{rail(left - 5, top, right + 5, top + 27)}
{"".join(f'<circle filter="url(#metal2)" fill="#d59a45" cx="{x}" cy="{y}" r="5"/>' for x, y in nails)}
<path filter="url(#blur4)" fill="#1d1018" opacity="0.6" d="M70 20 H{w - 66} V70 H72Z"/>
<path filter="url(#wood5)" fill="#a5443a" d="M66 12 Q{w / 2} 4 {w - 66} 11 Q{w - 60} 24 {w - 68} 36 Q{w - 58} 50 {w - 67} 62 Q{w / 2} 67 67 63 Q58 50 67 37 Q59 24 66 12Z"/>
<path fill="none" stroke="#fff1da" opacity="0.3" d="M90 15 Q{w / 2} 9 {w - 92} 15"/>
<circle filter="url(#metal2)" fill="#d59a45" cx="80" cy="38" r="4.6"/><circle filter="url(#metal2)" fill="#d59a45" cx="{w - 80}" cy="37" r="4.6"/>"""


for name, (w, h) in DIALOGS.items():
    draw = random.Random(name)
    drawing = pathlib.Path(__file__).resolve().parent / f"gui/dialogs/{name}.svg"
    drawing.write_text(f'<svg xmlns="http://www.w3.org/2000/svg" width="{w}" height="{h}">\n{frame(w, h)}\n</svg>\n')
