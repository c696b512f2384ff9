#!/usr/bin/env python3
"""Cuts the wooden buttons to their lengths: writes art/gui/buttons/<name>.svg."""
import pathlib

BUTTONS = {  # width, height, colours of the board: at rest, lit, held
    "play": (258, 76, "#a5443a", "#d2694a", "#7f332f"),
    "plank": (230, 58, "#8f5d3f", "#b97b45", "#70452f"),
    "short": (166, 54, "#8f5d3f", "#b97b45", "#70452f"),
    "arrow": (96, 58, "#a5443a", "#d2694a", "#7f332f"),
    "back": (96, 58, "#a5443a", "#d2694a", "#7f332f"),
    "answer": (560, 50, "#8f5d3f", "#b97b45", "#70452f"),
    "small": (136, 42, "#7d5740", "#b97b45", "#664330"),
    "menu": (50, 48, "#8f5d3f", "#b97b45", "#70452f"),
    "campaign": (50, 48, "#8f5d3f", "#b97b45", "#70452f"),
    "restart": (50, 48, "#8f5d3f", "#b97b45", "#70452f"),
}

# Buttons without words say by themselves what they do.
SIGNS = {
    "back": "M56 17 L35 29 L56 41Z",
    "arrow": "M40 17 L61 29 L40 41Z",
    "menu": "M15 15.500 H35 V19.500 H15Z M15 22.500 H35 V26.500 H15Z M15 29.500 H35 V33.500 H15Z",
    "campaign": "M25 11.500 L37 22 H34 V34.500 H28 V27 H22 V34.500 H16 V22 H13Z",
    "restart": "M34.500 24 A10 10 0 1 1 28.500 14.600 L30 11 L36 18.500 L26.800 21 L28.200 17.500 A6.700 6.700 0 1 0 31.300 24Z",
}
MORE = {name: f'  <path fill="#ffe9a6" stroke="#4a1f1f" stroke-width="1.5" stroke-linejoin="round" d="{sign}"/>\n'
        for name, sign in SIGNS.items()}

DRAWING = """<svg xmlns="http://www.w3.org/2000/svg" width="{w}" height="{h}" data-states="normal active selected disabled">
<style>
  .glow, .lit {{ opacity: 0 }}
  .active .glow, .active .lit {{ opacity: 1 }}
  .selected .board {{ transform: translate(1px, 2px) }}
  .wood {{ fill: {rest} }}
  .active .wood {{ fill: {lit} }}
  .selected .wood {{ fill: {held} }}
  .disabled .wood {{ fill: #6b5a58 }}
  .disabled .brass {{ fill: #85756a }}
</style>
<g transform="translate(0 {up})">
<path class="glow" filter="url(#blur4)" fill="#ffc45c" d="M9 9 Q{m} 3 {r} 8 L{r} {b} Q{m} {b4} 8 {b}Z"/>
<path filter="url(#blur3)" fill="#1d1018" opacity="0.65" d="M11 13 Q{m} 9 {r} 12 L{r} {b2} Q{m} {b6} 12 {b4}Z"/>
<g class="board">
  <path class="wood" filter="url(#wood4)" d="M9 10 Q{q} 6 {m} 7 Q{p} 5 {r} 9 Q{r5} {c9} {r1} {c} Q{r6} {c11} {r1} {b} Q{p} {b2} {m} {b1} Q{q} {b3} 10 {b} Q6 {c9} 10 {c} Q5 {c9} 9 10Z"/>
  <path class="lit" fill="none" stroke="#ffe9a6" stroke-width="1.6" d="M11 11 Q{m} 6 {r} 10 Q{r4} {c9} {r} {c} Q{r5} {c11} {r} {b} Q{m} {b1} 11 {b} Q7 {c11} 11 {c} Q6 {c9} 11 11Z"/>
  <path fill="none" stroke="#fff1da" opacity="0.28" d="M{q} 13 Q{m} 9 {p} 12"/>
  <path fill="none" stroke="#2b1a22" stroke-width="1.2" opacity="0.5" d="M{r} {c11} q-11 -2 -19 1 M11 {c9} q9 2 13 0"/>
  <g class="brass" fill="#d59a45"><circle filter="url(#metal2)" cx="{n}" cy="{c}" r="{nail}"/><circle filter="url(#metal2)" cx="{rn}" cy="{c}" r="{nail}"/></g>
{more}</g>
</g>
</svg>
"""

for name, (w, h, rest, lit, held) in BUTTONS.items():
    right, bottom, middle = w - 11, h - 10, h // 2
    places = {f"r{n}": right + n for n in (1, 4, 5, 6)} | {f"b{n}": bottom + n for n in (1, 2, 3, 4, 6)}
    places |= {"r": right, "b": bottom, "c": middle, "c9": middle - 9, "c11": middle + 9}
    places |= {"m": w // 2, "q": w // 4, "p": w * 3 // 4, "nail": 0 if w < 60 else 4.6 if h > 50 else 3}
    places |= {"n": 20 if h > 50 else 16, "rn": w - (20 if h > 50 else 16), "up": -h // 25}
    drawing = pathlib.Path(__file__).resolve().parent / f"gui/buttons/{name}.svg"
    drawing.write_text(DRAWING.format(w=w, h=h, rest=rest, lit=lit, held=held, more=MORE.get(name, ""), **places))
