#!/usr/bin/env python3
"""Builds what a level is framed with: the panel at its left, the slip for the bonus task and the frame around two pictures."""
import pathlib
import random

draw = random.Random(4)


def wobble(size=1.5):
    return draw.uniform(-size, size)


def board(x0, y0, x1, y1, color, wood="wood4"):
    """Upright when it is higher than wide."""
    turn = ""
    if y1 - y0 > x1 - x0:
        turn = f' transform="translate({x0} {y1}) rotate(-90) translate({-x0} {-y0})"'
        x1, y1 = x0 + y1 - y0, y0 + x1 - x0
    middle = (x0 + x1) / 2
    return (f'<path filter="url(#{wood})" fill="{color}"{turn} d="M{x0} {y0 + wobble():.1f} Q{middle} {y0 + wobble():.1f} {x1} {y0 + wobble():.1f} '
            f'L{x1} {y1 + wobble():.1f} Q{middle} {y1 + wobble():.1f} {x0} {y1 + wobble():.1f}Z"/>')


def nail(x, y, r=3.2):
    return f'<circle filter="url(#metal1)" fill="#d59a45" cx="{x}" cy="{y}" r="{r}"/>'


def paper(x0, y0, x1, y1, color="#f0dfb8"):
    """A sheet with worn edges and its shadow."""
    right = "".join(f" L{x1 + wobble():.1f} {y:.0f}" for y in range(y0 + 30, y1 - 20, 34))
    bottom = "".join(f" L{x:.0f} {y1 + wobble(2):.1f}" for x in range(x1 - 12, x0 + 8, -17))
    left = "".join(f" L{x0 + wobble():.1f} {y:.0f}" for y in range(y1 - 30, y0 + 20, -34))
    shape = f"M{x0 + 2} {y0} L{x1 - 1} {y0 + 1}{right} L{x1} {y1 - 3}{bottom} L{x0 + 1} {y1}{left}Z"
    return (f'<path filter="url(#blur4)" fill="#160c14" opacity="0.7" transform="translate(3 4)" d="{shape}"/>'
            f'<path filter="url(#paper3)" fill="{color}" d="{shape}"/>')


def svg(name, width, height, parts):
    drawing = pathlib.Path(__file__).resolve().parent / f"gui/{name}.svg"
    drawing.parent.mkdir(parents=True, exist_ok=True)
    drawing.write_text(f'<svg xmlns="http://www.w3.org/2000/svg" width="{width}" height="{height}">\n' + "\n".join(parts) + "\n</svg>\n")


# The panel: the score's sign with the clock below it, the list, the window of the ghosts, the lantern's place.

WINDOW = "M14 620 V566 Q14 545 42 543 Q97 536 152 543 Q180 545 180 566 V620Z"
STARS = [(34, 562, 1.2), (58, 588, 0.9), (76, 556, 1), (97, 604, 0.8), (118, 560, 1.3), (167, 600, 1), (28, 600, 0.9), (140, 610, 0.8)]

svg("backgrounds/interface", 200, 768, [
    '<path filter="url(#blur2)" fill="#160c14" opacity="0.8" d="M180 0 H197.500 V768 H180Z"/>',
    *(board(x, -6, x + 48, 774, color) for x, color in ((-2, "#5a4033"), (46, "#644838"), (94, "#5c4235"), (142, "#624637"))),
    '<path filter="url(#blur7)" fill="#1d1018" opacity="0.55" d="M-9 -9 H200 V777 H-9Z M16 20 V748 H178 V20Z" fill-rule="evenodd"/>',
    board(187, -8, 196, 776, "#a2714a", "wood2"),
    # the sign
    '<path fill="none" stroke="#c9974c" stroke-width="2" d="M42 -2 V12 M150 -2 V12 M58 54 V68 M134 54 V68"/>',
    '<path filter="url(#blur4)" fill="#160c14" opacity="0.7" d="M12 14 H184 V62 H14Z"/>',
    '<path filter="url(#wood4)" fill="#a5443a" d="M11 11 Q97 5 182 10 Q187 22 181 33 Q187 45 181 57 Q97 61 12 58 Q6 46 12 34 Q7 22 11 11Z"/>',
    '<path fill="none" stroke="#fff1da" opacity="0.3" d="M24 13.500 Q97 8.500 170 13"/>',
    nail(19, 34, 3.4), nail(175, 34, 3.4),
    '<g transform="translate(43 34)"><circle filter="url(#blur2)" fill="#160c14" opacity="0.5" cx="1.500" cy="2" r="14"/>'
    '<circle filter="url(#metal3)" fill="#e7ad44" r="14"/><circle fill="none" stroke="#8a5a24" stroke-width="1.200" r="10.200"/>'
    '<path fill="#fff0b8" stroke="#8a5a24" stroke-width="0.900" d="M0 -8 l2.400 5.300 5.700 .7 -4.300 3.900 1.300 5.600 -5.100 -2.900 -5.100 2.900 1.300 -5.600 -4.300 -3.900 5.700 -.7Z"/></g>',
    # the clock's plate
    '<path filter="url(#blur3)" fill="#160c14" opacity="0.7" d="M44 69 H152 V89 H44Z"/>',
    '<path filter="url(#wood3)" fill="#4a332b" d="M41 66 Q97 63 151 66 Q154 76 151 87 Q97 89 41 87 Q38 76 41 66Z"/>',
    # the list
    paper(6, 97, 184, 532),
    *(f'<circle filter="url(#blur1)" fill="#4a2a20" opacity="0.5" cx="{x + 1.5}" cy="107" r="5"/><circle filter="url(#metal2)" fill="#b5483e" cx="{x}" cy="104" r="5"/>' for x in (17, 173)),
    # the window
    '<linearGradient id="night" x1="0" y1="0" x2="0" y2="1"><stop offset="0" stop-color="#1d1f38"/><stop offset="1" stop-color="#4b4a72"/></linearGradient>',
    f'<path fill="url(#night)" d="{WINDOW}"/>',
    '<circle filter="url(#blur4)" fill="#fff1c0" opacity="0.5" cx="152" cy="566" r="13"/><path fill="#fbe9b0" d="M155 555 A12 12 0 1 0 163 573 A14 14 0 0 1 155 555Z"/>',
    *(f'<circle fill="#fff6d8" opacity="0.8" cx="{x}" cy="{y}" r="{r}"/>' for x, y, r in STARS),
    '<path fill="#191a2e" d="M14 620 V608 L30 598 L44 608 V603 H52 V598 L66 590 L80 600 V610 H98 L110 602 L124 611 H142 L150 604 L164 596 L180 606 V620Z"/>',
    '<path fill="#f3c560" d="M63 601 h5 v6 h-5Z M161 605 h5 v6 h-5Z M32 606 h4 v5 h-4Z"/>',
    # a glow and a shelf for the lantern
    '<ellipse filter="url(#blur20)" fill="#e2a447" opacity="0.22" cx="96" cy="694" rx="58" ry="50"/>',
    '<path filter="url(#blur4)" fill="#160c14" opacity="0.7" d="M42 762 H152 V768 H42Z"/>',
    board(36, 757, 156, 768, "#8f5d3f", "wood3"),
    # Pip
    '<g transform="translate(165 672) rotate(12) scale(0.5)"><path filter="url(#blur4)" fill="#160c14" opacity="0.55" d="M-50 -30 H54 V36 H-50Z"/>'
    '<g filter="url(#cloth4)" fill="#d9b98a"><path d="M-4 6 C-20 -32 -52 -38 -62 -22 C-64 0 -48 14 -34 14 C-44 22 -40 36 -28 36 C-14 34 -6 22 -4 6Z"/><path d="M4 6 C20 -32 52 -38 62 -22 C64 0 48 14 34 14 C44 22 40 36 28 36 C14 34 6 22 4 6Z"/></g>'
    '<g fill="#b5483e"><circle cx="-41" cy="-12" r="8"/><circle cx="41" cy="-12" r="8"/></g><g fill="#f3cf7a"><circle cx="-41" cy="-12" r="4"/><circle cx="41" cy="-12" r="4"/></g>'
    '<path filter="url(#cloth3)" fill="#b08457" d="M-11 0 Q0 -6 11 0 Q14 26 0 40 Q-14 26 -11 0Z"/>'
    '<path fill="none" stroke="#7d5a3c" stroke-width="3.500" stroke-linecap="round" d="M-7 -26 Q-12 -42 -24 -46 M7 -26 Q12 -42 24 -46"/>'
    '<circle filter="url(#cloth5)" fill="#d9b98a" cy="-14" r="19"/><path filter="url(#cloth2)" fill="#b5483e" d="M-16 2 Q0 12 16 2 L17 9 Q0 19 -17 9Z"/>'
    '<circle fill="#fff6e0" cx="-8" cy="-16" r="8"/><circle fill="#fff6e0" cx="8" cy="-16" r="8"/><circle fill="#4a3226" cx="-8" cy="-14" r="4.800"/><circle fill="#4a3226" cx="7" cy="-14" r="4.800"/><circle fill="#fff" cx="-10" cy="-17" r="2"/><circle fill="#fff" cx="5" cy="-17" r="2"/></g>',
])

svg("backgrounds/interface1", 200, 768, [
    '<path fill="#dceaf2" opacity="0.13" d="M34 618 L66 544 H92 L60 618Z M72 618 L104 544 H112 L80 618Z"/>',
    f'<path filter="url(#blur3)" fill="none" stroke="#0e0a16" stroke-width="7" opacity="0.65" transform="translate(1 2)" d="{WINDOW}"/>',
    f'<path filter="url(#wood3)" fill="none" stroke="#a2714a" stroke-width="8" stroke-linejoin="round" d="{WINDOW}"/>',
    '<path filter="url(#blur3)" fill="#160c14" opacity="0.7" d="M8 622 H188 V632 H8Z"/>', board(5, 616, 189, 627, "#b08457", "wood3"),
])

svg("images/bonus_task", 190, 194, [
    paper(4, 8, 182, 186, "#f3d68a"),
    '<path fill="none" stroke="#b5483e" stroke-width="1.400" opacity="0.5" d="M14 18 Q93 15 172 18 M14 177 Q93 180 172 177"/>',
    '<circle filter="url(#blur1)" fill="#4a2a20" opacity="0.5" cx="94.500" cy="11" r="5"/><circle filter="url(#metal2)" fill="#3f7a78" cx="93" cy="8" r="5.500"/>',
])

svg("images/bonus_task_item_cross", 176, 20, [
    '<path fill="#b5483e" opacity="0.9" d="M1 9.500 C30 6 52 12 84 9 S146 12 175 7.500 L175 9.500 C148 14.500 118 10.500 86 12 S30 9.500 2 12Z"/>',
])

# Two pictures side by side, and the wall between and around them.

LEFT, RIGHT, TOP, BOTTOM = (204, 604), (614, 1014), 44, 724
holes = " ".join(f"M{a} {TOP} V{BOTTOM} H{b} V{TOP}Z" for a, b in (LEFT, RIGHT))
around = " ".join(f"M{a - 1} {TOP - 1} H{b + 1} V{BOTTOM + 1} H{a - 1}Z" for a, b in (LEFT, RIGHT))
lilies = "".join(f'<path transform="translate({x} {y})" d="M0 9 V-3 M0 -3 C-6 -5 -6 -11 -3 -13 M0 -3 C6 -5 6 -11 3 -13 M0 -3 V-14 M-5 6 Q0 2 5 6"/>'
                 for y in (22, 750) for x in range(226, 1020, 44))
svg("backgrounds/frame", 1024, 768, [
    f'<path fill="#42303f" fill-rule="evenodd" d="M196 0 H1024 V768 H196Z {holes}"/>',
    f'<g fill="none" stroke="#6f5266" stroke-width="1.600" stroke-linecap="round" opacity="0.55">{lilies}</g>',
    '<path filter="url(#blur20)" fill="#1a1020" opacity="0.6" d="M190 0 H1024 V6 H190Z M190 762 H1024 V768 H190Z"/>',
    f'<path filter="url(#blur4)" fill="none" stroke="#160c14" stroke-width="8" opacity="0.65" d="{around}"/>',
    f'<path filter="url(#wood3)" fill="none" stroke="#a2714a" stroke-width="9" stroke-linejoin="round" d="{around}"/>',
    f'<path fill="none" stroke="#f0c46a" stroke-width="1.200" opacity="0.8" d="{around}"/>',
    *(f'<path filter="url(#metal2)" fill="#d59a45" d="M{x - 26} {TOP - 4} Q{x - 12} {TOP - 8} {x} {TOP - 20} Q{x + 12} {TOP - 8} {x + 26} {TOP - 4} Q{x} {TOP + 5} {x - 26} {TOP - 4}Z"/>'
      for x in (404, 814)),
])
