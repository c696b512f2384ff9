#!/usr/bin/env python3
"""Builds the dialogs' frames in their sizes: writes art/gui/dialogs/<name>.svg."""
import pathlib
import random

# A field to write or choose in lies a little deeper than the paper around it.
FIELD = """<path filter="url(#blur2)" fill="#fffaf0" opacity="0.8" d="M{x} {y2} h{w} v{h} h-{w}Z"/>
<path filter="url(#wood2)" fill="#8f5d3f" d="M{x} {y} h{w} v{h} h-{w}Z"/><path fill="#fbf1d8" d="M{x4} {y4} h{w8} v{h8} h-{w8}Z"/>
<path filter="url(#blur1)" fill="none" stroke="#8a6250" stroke-width="3" opacity="0.6" d="M{x5} {y_end} V{y5} H{x_end}"/>"""

# A cogwheel and a note, for a sign without words.
EMBLEM = """<g transform="translate(280 38)" fill="#f6cf7a" stroke="#4a1f1f" stroke-width="1.6" stroke-linejoin="round">
<path fill-rule="evenodd" d="M-34 -16 l7 0 l1 5 l4 2 l5 -3 l5 5 l-3 5 l2 4 l5 1 l0 7 l-5 1 l-2 4 l3 5 l-5 5 l-5 -3 l-4 2 l-1 5 l-7 0 l-1 -5 l-4 -2 l-5 3 l-5 -5 l3 -5 l-2 -4 l-5 -1 l0 -7 l5 -1 l2 -4 l-3 -5 l5 -5 l5 3 l4 -2Z M-30.500 -1 a7.500 7.500 0 1 0 0.100 0Z" transform="translate(2 -6)"/>
<path d="M22 -18 L42 -22 L42 8 A6.500 5 -15 1 1 38 4 L38 -11 L26 -8.500 L26 12 A6.500 5 -15 1 1 22 8Z"/></g>"""

# A cup for the best.
CUP = """<g transform="translate(260 38)" fill="#f6cf7a" stroke="#4a1f1f" stroke-width="1.6" stroke-linejoin="round">
<path fill="none" stroke-width="5" d="M-13 -14 Q-27 -15 -24 -5 Q-21 3 -9 3 M13 -14 Q27 -15 24 -5 Q21 3 9 3"/>
<path fill="none" stroke="#f6cf7a" stroke-width="2.4" d="M-13 -14 Q-27 -15 -24 -5 Q-21 3 -9 3 M13 -14 Q27 -15 24 -5 Q21 3 9 3"/>
<path d="M-15 -19 H15 Q16 1 4 7 L5 12 Q12 13 12 18 H-12 Q-12 13 -5 12 L-4 7 Q-16 1 -15 -19Z"/>
<path fill="#b5483e" stroke="none" d="M0 -15 l2.300 4.800 l5.200 0.700 l-3.800 3.600 l0.900 5.200 l-4.600 -2.500 l-4.600 2.500 l0.900 -5.200 l-3.800 -3.600 l5.200 -0.700Z"/></g>"""


def field(x, y, w, h):
    return FIELD.format(x=x, y=y, w=w, h=h, y2=y + 2, x4=x + 4, y4=y + 4, w8=w - 8, h8=h - 8, x5=x + 5, y5=y + 5,
                        x_end=x + w - 6, y_end=y + h - 6)


DIALOGS = {  # width, height, what else is on it
    "question": (500, 320, ""),
    "choice": (500, 378, ""),
    "new-player": (460, 270, field(130, 96, 200, 46)),
    "select-player": (520, 500, field(56, 88, 408, 236)),
    "level-complete": (600, 560, ""),
    "options": (560, 500, EMBLEM),
    "results": (520, 560, CUP),
}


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


for name, (w, h, more) in DIALOGS.items():
    draw = random.Random(name)
    drawing = pathlib.Path(__file__).resolve().parent / f"gui/dialogs/{name}.svg"
    drawing.write_text(f'<svg xmlns="http://www.w3.org/2000/svg" width="{w}" height="{h}">\n{frame(w, h)}\n{more}\n</svg>\n')

# What somebody says: a sheet of paper on a board. Its tip points to the portrait at the left.
SHEET = "M{l} {t} Q500 {t3} {r} {t1} Q{r4} 200 {r1} {b} Q560 {b4} {l2} {b1} Q{l3} 260 {l1} 176 L{tip} 150 L{l1} 126 Q{l2} 90 {l} {t}Z"


def sheet(edge):
    l, t, r, b = 270 + edge, 14 + edge, 914 - edge, 432 - edge
    more = {f"{name}{n}": value + n for name, value in zip("ltrb", (l, t, r, b)) for n in (1, 2, 3, 4)}
    return SHEET.format(l=l, t=t, r=r, b=b, tip=236 + 2.2 * edge, **more)


(pathlib.Path(__file__).resolve().parent / "gui/dialogs/speech.svg").write_text(
    f"""<svg xmlns="http://www.w3.org/2000/svg" width="930" height="450">
<path filter="url(#blur7)" fill="#160c14" opacity="0.75" transform="translate(4 7)" d="{sheet(0)}"/>
<path filter="url(#wood4)" fill="#99683f" d="{sheet(0)}"/>
<path filter="url(#paper5)" fill="#f0dfb8" d="{sheet(13)}"/>
<path filter="url(#blur5)" fill="none" stroke="#5b3322" stroke-width="10" opacity="0.3" d="{sheet(19)}"/>
</svg>
""")
