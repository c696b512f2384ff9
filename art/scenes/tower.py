"""The clock tower. The room is the nearest of three planes: through the glass of the clock's face one sees the town,
and behind it the sky."""
from brush import *
from furnishings import *

chance.seed(12)
EYE = (800, 380)
X, Y, R = 800, 300, 226  # the clock's face

digits = ["XII", "I", "II", "III", "IIII", "V", "VI", "VII", "VIII", "IX", "X", "XI"]


def face():
    """Seen from behind."""
    out = [
        path(
            f"M{X} {Y - R - 46}a{R + 46} {R + 46} 0 1 0 .1 0zM{X} {Y - R - 2}a{R + 2} {R + 2} 0 1 1 -.1 0z",
            "#7d6250",
            "stone7",
            'fill-rule="evenodd"',
        ),
        path(
            f"M{X} {Y - R - 14}a{R + 14} {R + 14} 0 1 0 .1 0zM{X} {Y - R + 3}a{R - 3} {R - 3} 0 1 1 -.1 0z",
            "#5d5a68",
            "metal5",
            'fill-rule="evenodd"',
        ),
        path(
            f"M{X} {Y - R * .62}a{R * .62} {R * .62} 0 1 0 .1 0zM{X} {Y - R * .62 + 8}a{R * .62 - 8} {R * .62 - 8} 0 1 1 -.1 0z",
            "#4d4a58",
            "metal2",
            'fill-rule="evenodd"',
        ),
    ]
    for i, digit in enumerate(digits):
        a = -i * math.pi / 6 - math.pi / 2  # the hours run backwards
        x, y = X + R * 0.81 * math.cos(a), Y + R * 0.81 * math.sin(a)
        out.append(
            f'<g transform="translate({x:.1f} {y:.1f}) rotate({-i * 30}) scale(-1 1)" {material("metal2")}><text y="16" text-anchor="middle" font-family="P052" font-weight="bold" font-size="46" fill="#3c3946">{digit}</text></g>'
        )
        out.append(
            line(
                f"M{X + R * .62 * math.cos(a):.1f} {Y + R * .62 * math.sin(a):.1f}L{X + 20 * math.cos(a):.1f} {Y + 20 * math.sin(a):.1f}",
                "#3f3c4a",
                3.4,
            )
        )
    hand = (
        lambda a, length, wide: f'<g transform="translate({X} {Y}) rotate({a})">{path(f"M{-wide} 20L{-wide * .6} {-length * .7}L0 {-length}L{wide * .6} {-length * .7}L{wide} 20z", "#3a3644", "metal2")}</g>'
    )
    return "".join(out) + hand(-62, R * 0.6, 11) + hand(28, R * 0.86, 8) + oval(X, Y, 20, 20, BRASS, "metal5")


# The wall around the face; the hole in it is the glass.
stones = []
for row in range(14):
    for column in range(-1, 18):
        x, y = column * 100 + (row % 2) * 50, -40 + row * 42
        if math.hypot(x + 50 - X, y + 20 - Y) > R + 70 and y < 520:
            stones.append(box(x + 1, y + 1, 98, 40, vary("#8a7466", 0.1), "stone5", jitter=1.6))
wall = path(f"M-60 -60H1660V560H-60zM{X} {Y - R}a{R} {R} 0 1 1 -.1 0z", "#5d4c48", "stone2", 'fill-rule="evenodd"')
glass = f'<circle cx="{X}" cy="{Y}" r="{R}" fill="#e8dcb8" opacity=".10"/><path d="M{X - 150} {Y + 60}L{X + 40} {Y - 190}h50L{X - 130} {Y + 110}z" fill="#fff" opacity=".09"/>'

back = [
    wall,
    "".join(stones),
    glass,
    put(face(), 0, 0, cast=(6, 8)),
    planks([(-500, 552), (2100, 552), (3900, 800), (-2300, 800)], 44, "#84614a", "board2", 0.08),
    soft(path("M-60 546H1660V580H-60z", INK, None), 9, 0.55),
]

IRON = "#6c6a78"
wheels = [
    put(gear(128, 22, "#b9803a", 6), 262, 216, cast=(14, 12)),
    put(gear(66, 12, IRON, 5, 0.2), 432, 136, cast=(10, 8)),
    put(gear(84, 15, "#a8743a", 5, 0.1), 410, 330, cast=(12, 10)),
    put(gear(148, 26, IRON, 6, 0.05), 1340, 180, cast=(14, 12)),
    put(gear(74, 13, "#c98f42", 5, 0.1), 1168, 98, cast=(10, 8)),
    put(gear(92, 16, "#b9803a", 5, 0.12), 1500, 372, cast=(12, 10)),
    put(gear(52, 10, "#8a6a8a", 4, 0.3), 1214, 330, cast=(8, 8)),
    put(box(-60, -14, 1720, 34, "#7a563d", "wood5"), 0, 10, cast=(6, 14)),
    put(
        line("M0 20V150", "#b59a6a", 7)
        + path("M-58 238Q-50 166 -26 152Q0 140 26 152Q50 166 58 238L72 254H-72z", "#b9803a", "metal7")
        + oval(0, 262, 15, 15, "#6b4a35", "metal5")
        + line("M-62 234Q0 246 62 234", "#7a5224", 4),
        560,
        0,
        0.72,
        cast=(12, 8),
    ),
    put(
        line("M0 0V420", "#b59a6a", 6) + path("M-13 400q13 -12 26 0l5 34h-36z", "#b5483e", "cloth5"),
        1070,
        24,
        cast=(8, 4),
    ),
]
furniture = [
    put(drawers(230, 132, 3, 3, "#84614a"), 330, 604, cast=(12, 6)),
    put(table(330, 128, "#94694a", 20), 1330, 640, cast=(14, 8)),
    put(shelves(170, 120, 2, "#7d5a42"), 590, 606, cast=(10, 6)),
    put(books(3, 60), 238, 470, cast=(5, 3)),
    put(jar(46, "#7d8a8a"), 420, 470, cast=(5, 3)),
    put(gear(24, 9, "#c98f42", 0, 0, "metal2"), 548, 582, cast=(3, 2)),
    put(bottle(44, "#7a4a3a"), 640, 540, cast=(3, 2)),
    put(
        frame(80, 62, "#8a6244", None)
        + path("M-30 -50H30V-12H-30z", "#3f5a7a", None)
        + line("M-20 -22L-4 -40L8 -28L20 -44", PAPER, 2),
        1450,
        508,
        1,
        4,
        cast=(5, 3),
    ),
    put(chair(170, "#6b4a35", "#7d4038"), 1140, 664, cast=(10, 6)),
    put(ladder(430, 70), 1560, 640, 1, 7, cast=(12, 4)),
    put(crate(150, 90), 470, 760, cast=(10, 6)),
    put(suitcase(130, 72, "#6f5a4a"), 690, 748, cast=(10, 6)),
    put(gear(58, 13, IRON, 5), 880, 728, cast=(6, 5)),
    put(barrel(112, 134), 1010, 764, cast=(10, 6)),
    put(carpet_roll(190, "#4d5a74"), 1250, 756, 1, -2, cast=(8, 6)),
    put(basket(110, 60), 290, 756, cast=(10, 6)),
    put(rope(46), 1440, 744, cast=(8, 6)),
    put(box(-70, -800, 140, 860, "#5d463c", "board5"), 16, 790, cast=(16, 4), light=0.75),
]
furniture.append(nails("tower"))
inside = f"M-30 -30H1630V800H-30zM{X} {Y - R}a{R} {R} 0 1 1 -.1 0z"  # light falls on the room, not on the glass
light = [
    soft(f'<path d="M{X - 190} 552L{X + 190} 552 {X + 330} 780 {X - 330} 780z" fill="#a9b8e8"/>', 20, 0.24, "screen"),
    glow(1330, 430, 330, 300, "#f0b050", 0.45),
    glow(330, 420, 330, 260, "#e2a447", 0.25),
    f'<clipPath id="room"><path d="{inside}" clip-rule="evenodd"/></clipPath><g clip-path="url(#room)">{"".join(dusk(1600, 768, top=260, strength=0.5))}</g>',
]


def town():
    """The middle plane."""
    out = []
    for depth, base, color, light_color in ((0, 470, "#3a4668", "#e2b46a"), (1, 560, "#2c3552", "#f3cf7a")):
        x = -20
        while x < 1340:
            w, h = chance.randint(54, 104), chance.randint(70, 190) - depth * 20
            roof = chance.choice(("peak", "peak", "flat", "tower"))
            top = base - h
            shape = {
                "peak": f"M{x} 800V{top}L{x + w / 2} {top - w * .55:.0f}L{x + w} {top}V800z",
                "flat": f"M{x} 800V{top}h{w * .2:.0f}v-16h{w * .16:.0f}v16H{x + w}V800z",
                "tower": f"M{x} 800V{top}L{x + w * .2:.0f} {top}L{x + w * .5:.0f} {top - w * 1.3:.0f}L{x + w * .8:.0f} {top}H{x + w}V800z",
            }[roof]
            out.append(path(shape, vary(color, 0.08), "paint2"))
            out += [
                f'<rect x="{x + w * c:.0f}" y="{top + 16 + r * 30}" width="9" height="13" rx="1.5" fill="{light_color}" opacity="{chance.uniform(.6, 1):.2f}"/>'
                for r in range(int(h / 34))
                for c in (0.2, 0.62)
                if chance.random() < 0.55
            ]
            x += w - 4
    return "".join(out)


def sky():
    """The farthest plane."""
    stars = "".join(
        f'<circle cx="{chance.uniform(0, 1150):.0f}" cy="{chance.uniform(0, 520):.0f}" r="{chance.uniform(.7, 2.2):.1f}" fill="#fff6dc" opacity="{chance.uniform(.4, 1):.2f}"/>'
        for _ in range(150)
    )
    moon = (
        glow(700, 180, 230, 230, "#cfd8ff", 0.6)
        + oval(700, 180, 62, 62, "#fbeec8", "paint7")
        + "".join(
            f'<circle cx="{x}" cy="{y}" r="{r}" fill="#e0cfa2" opacity=".7"/>'
            for x, y, r in ((680, 160, 12), (720, 190, 9), (696, 208, 6), (730, 158, 5))
        )
    )
    clouds = "".join(
        soft(f'<ellipse cx="{x}" cy="{y}" rx="{w}" ry="{w * .16}" fill="#8a92c0"/>', 14, 0.5)
        for x, y, w in ((300, 240, 150), (820, 236, 130), (560, 340, 190), (980, 320, 140), (120, 360, 150))
    )
    return fade("M-30 -30H1180V800H-30z", "#1d2550", "#7a6a9a", 0, 0, 0, 620) + stars + moon + clouds


if __name__ == "__main__":
    scene("tower_sky", 1150, 768, sky())
    scene("tower_town", 1300, 768, town(), opaque=False)
    scene("tower", 1600, 768, *back, *wheels, *furniture, *light, opaque=False)
