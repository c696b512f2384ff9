#!/usr/bin/env python3
"""Draws the game's name by hand, so to speak: every letter is a few strokes of a pen that presses harder here and
softer there. Writes art/parts/title.svg.
"""
import math
import pathlib

# A stroke is a row of points (x, y, width). y is 0 at the foot of the letters and -100 at the top of the large ones.
STEM = lambda x, top=-62: [(x, top, 17), (x, top / 2, 14), (x, -6, 17)]
SERIF = lambda x, y, half=13: [(x - half, y, 4), (x, y - 2, 8), (x + half, y, 4)]
ARCH = lambda x: [(x + 3, -38, 4), (x + 14, -58, 9), (x + 30, -60, 14), (x + 37, -44, 15), (x + 37, -22, 14), (x + 37, -6, 17)]
LETTERS = {  # width, strokes
    "L": (70, [[(24, -104, 21), (23, -55, 17), (20, -4, 20)], [(6, -100, 5), (24, -104, 9), (44, -101, 5)],
               [(4, 2, 4), (20, -4, 12), (44, -5, 13), (66, -2, 11), (80, -18, 5), (76, -30, 3)]]),
    "A": (94, [[(44, -106, 9), (30, -58, 9), (11, -5, 9)], [(40, -110, 15), (60, -58, 18), (79, -9, 19)],
               [(22, -34, 5), (42, -32, 8), (66, -35, 6)], SERIF(11, -2, 14), SERIF(81, -2, 17),
               [(42, -104, 13), (30, -118, 6), (18, -114, 3)]]),
    "T": (76, [[(40, -98, 15), (41, -50, 14), (39, -8, 18)], [(2, -80, 4), (8, -98, 11), (40, -96, 10), (68, -100, 12), (78, -84, 4)],
               SERIF(39, -2, 15)]),
    "a": (66, [[(50, -48, 7), (34, -62, 9), (12, -48, 14), (8, -24, 17), (20, -2, 13), (38, -8, 8), (50, -28, 5)],
               [(51, -64, 15), (50, -30, 15), (53, -5, 14), (68, -6, 4)]]),
    "c": (56, [[(48, -46, 15), (42, -60, 9), (24, -62, 9), (9, -45, 14), (8, -22, 17), (24, -1, 13), (42, -3, 9), (56, -18, 3)]]),
    "e": (60, [[(12, -27, 4), (34, -32, 7), (53, -39, 8), (45, -58, 11), (26, -63, 9), (9, -46, 14), (7, -22, 17), (22, -1, 14),
                (42, -2, 9), (58, -17, 3)]]),
    "h": (74, [STEM(16, -104), SERIF(15, -2), SERIF(53, -2), ARCH(16), [(2, -100, 4), (14, -105, 9)]]),
    "i": (33, [STEM(16), SERIF(17, -2), [(2, -58, 4), (14, -63, 9)]]),
    "n": (72, [STEM(16), SERIF(15, -2, 12), SERIF(54, -2, 12), ARCH(16), [(2, -58, 4), (14, -63, 9)]]),
    "r": (54, [STEM(16), SERIF(17, -2, 14), [(18, -38, 4), (30, -58, 9), (44, -58, 15), (47, -53, 15)], [(2, -58, 4), (14, -63, 9)]]),
    "t": (46, [[(22, -90, 4), (20, -70, 13), (19, -40, 15), (20, -14, 15), (31, -1, 11), (47, -12, 3)],
               [(1, -57, 4), (20, -61, 9), (43, -63, 4)]]),
}
LINES = [  # text, its middle, size, how far the ends hang below the middle, leaning of single letters
    ("The", (165, 62), 0.50, 0, (-5, 2, -3)),
    ("Lantern", (220, 164), 0.93, 0, (-3, 2, -1.5, 1.5, -2, 1, -1)),
    ("Attic", (570, 164), 0.93, 0, (1, -2, 2, -2, 2)),
]


def curve(points, steps=8):
    """Points on a smooth line through the given ones."""
    row = [points[0], *points, points[-1]]
    for a, b, c, d in zip(row, row[1:], row[2:], row[3:]):
        for i in range(steps):
            t = i / steps
            yield [0.5 * (2 * q + (r - p) * t + (2 * p - 5 * q + 4 * r - s) * t**2 + (3 * q - p - 3 * r + s) * t**3)
                   for p, q, r, s in zip(a, b, c, d)]
    yield points[-1]


def outline(points):
    """The edge of a stroke, with a round end at both sides."""
    line = list(curve(points))
    left, right = [], []
    for i, (x, y, width) in enumerate(line):
        before, after = line[max(i - 1, 0)], line[min(i + 1, len(line) - 1)]
        angle = math.atan2(after[1] - before[1], after[0] - before[0])
        dx, dy = math.sin(angle) * width / 2, math.cos(angle) * width / 2
        left.append((x + dx, y - dy))
        right.append((x - dx, y + dy))
    start, end = line[0][2] / 2, line[-1][2] / 2
    text = lambda row: " ".join(f"{x:.1f} {y:.1f}" for x, y in row)
    return (f"M{text(left)}A{end:.1f} {end:.1f} 0 0 1 {text([right[-1]])}L{text(right[::-1])}"
            f"A{start:.1f} {start:.1f} 0 0 1 {text([left[0]])}Z")


def word(text, middle, size, hang, leaning):
    width = sum(LETTERS[letter][0] for letter in text)
    x, letters = -width / 2, []
    for letter, lean in zip(text, leaning):
        advance, strokes = LETTERS[letter]
        drop = hang * ((x + advance / 2) / (width / 2)) ** 2
        letters.append(f'<path transform="translate({middle[0] + x * size:.1f} {middle[1] + drop:.1f}) scale({size}) '
                       f'rotate({lean} {advance / 2} -40)" d="{"".join(map(outline, strokes))}"/>')
        x += advance
    return "\n".join(letters)


letters = "\n".join(word(*line) for line in LINES)
part = pathlib.Path(__file__).resolve().parent / "parts/title.svg"
part.write_text(f"""<svg xmlns="http://www.w3.org/2000/svg" width="720" height="200">
<defs>
<linearGradient id="gold" gradientUnits="userSpaceOnUse" x1="0" y1="-106" x2="0" y2="4">
<stop offset="0" stop-color="#ffe9a8"/><stop offset="0.45" stop-color="#fccb62"/><stop offset="0.75" stop-color="#ee9a3c"/><stop offset="1" stop-color="#cf6a2e"/>
</linearGradient>
<g id="name">
{letters}
</g>
<path id="flame" d="M0 -20 C4 -10 13 -5 10 6 C8 13 -8 13 -10 5 C-12 -4 -3 -8 0 -20Z"/>
</defs>
<use href="#name" filter="url(#blur6)" fill="#150b16" stroke="#150b16" stroke-width="12" opacity="0.75" transform="translate(3 6)"/>
<use href="#name" fill="#2b1526" stroke="#2b1526" stroke-width="13" stroke-linejoin="round"/>
<use href="#name" fill="#8f4a2a" stroke="#8f4a2a" stroke-width="4.5" stroke-linejoin="round" transform="translate(0.5 2)"/>
<path filter="url(#blur3)" fill="#ffb03a" d="M486 78 L472 134 L502 134Z"/>
<path fill="#ffe48c" d="M486 86 L476 132 L498 132Z"/><path stroke="#8f4a2a" stroke-width="2.4" d="M486 84 V132 M474 113 H498"/>
<use href="#name" filter="url(#paint3)" fill="url(#gold)"/>
<g transform="translate(626 82)"><use href="#flame" filter="url(#blur6)" fill="#ff9b2e" transform="scale(1.7)"/><use href="#flame" fill="#2b1526" stroke="#2b1526" stroke-width="7"/><use href="#flame" fill="#ffb640"/><use href="#flame" fill="#fff6cf" transform="translate(0 4) scale(0.55)"/></g>
</svg>
""")
