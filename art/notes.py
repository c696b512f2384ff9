#!/usr/bin/env python3
"""Draws the notes on which the tutor writes: writes art/gui/tutor/<name>.svg. The game stretches them between their
corners, so edges run straight there.
"""
import pathlib

BODY = "M20 11 H338 Q349 12 349 23 V{right} {tail} H22 Q11 188 11 178 V22 Q12 11 20 11Z"
TAIL = "C380 158 428 178 460 206 C420 199 380 192 340 189"

NOTES = {  # width, height, how far down the right edge goes, what follows it
    "note": (360, 200, 178, "Q348 189 338 189"),
    "note-pointer": (480, 208, 144, TAIL),
}

DRAWING = """<svg xmlns="http://www.w3.org/2000/svg" width="{w}" height="{h}">
<path filter="url(#blur4)" fill="#160c14" opacity="0.8" d="{shape}"/>
<path filter="url(#paper4)" fill="#f3e0b6" d="{shape}"/>
<path fill="none" stroke="#b5483e" stroke-width="1.400" opacity="0.55" d="M34 20 H326 M34 180 H326 M20 34 V166 M340 34 V{line}"/>
<g fill="none" stroke="#b5483e" stroke-width="1.400" stroke-linecap="round" opacity="0.7">{corners}</g>
</svg>
"""

CURL = '<path transform="translate({x} {y}) scale({sx} {sy})" d="M14 0 C5 0 0 5 0 14 M14 0 C14 8 8 14 0 14 M4 4 L9 9"/>'


def curls(w):
    return "".join(CURL.format(x=x, y=y, sx=sx, sy=sy) for x, y, sx, sy in
                   ((20, 20, 1, 1), (340, 20, -1, 1), (20, 180, 1, -1), (340, 180, -1, -1)))


for name, (w, h, right, tail) in NOTES.items():
    drawing = pathlib.Path(__file__).resolve().parent / f"gui/tutor/{name}.svg"
    drawing.parent.mkdir(exist_ok=True)
    drawing.write_text(DRAWING.format(w=w, h=h, shape=BODY.format(right=right, tail=tail), line=166, corners=curls(w)))
