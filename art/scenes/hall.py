"""The staircase hall: carpet, clock and coats."""
from brush import *
from furnishings import *

chance.seed(21)
EYE = (720, 300)
PAPER_WALL = "#6f4a56"

pattern = "".join(
    f'<path d="M{x} {y}q-9 -12 0 -22q9 10 0 22zm0 2v12m0 -4q-8 0 -9 -7m9 7q8 0 9 -7" stroke="#a9788a" stroke-width="2" fill="#8d5f70" opacity=".55"/>'
    for i, x in enumerate(range(20, 1600, 46))
    for y in range(44 + (i % 2) * 34, 340, 68)
)
back = [
    area([(-60, -40), (1660, -40), (1660, 360), (-60, 360)], PAPER_WALL, "wall7"),
    pattern,
    planks([(-60, 340), (1660, 340), (1660, 520), (-60, 520)], 40, "#7d5a42", "board2", 0.06),
    *[put(box(x, 366, 150, 130, "#8a6549", "wood5"), 0, 0, cast=(2, 3)) for x in range(150, 1600, 176)],
    put(box(-60, 334, 1720, 18, "#9a7052", "wood2"), 0, 0, cast=(2, 6)),
    put(box(-60, 502, 1720, 20, "#8a6244", "wood2"), 0, 0, cast=(2, 3)),
    planks([(-400, 518), (1900, 518), (3426, 800), (-1848, 800)], 46, "#8a5f43", "board2", 0.07),
    soft(path("M-60 514H1660V546H-60z", INK, None), 9, 0.55),
]


def spindle(x, y, h=94):
    return path(
        f"M{x - 5} {y}q-5 {-h * .3} 0 {-h * .45}q-6 {-h * .25} 1 {-h * .55}h8q7 {h * .3} 1 {h * .55}q5 {h * .15} 0 {h * .45}z",
        "#b5845a",
        "paint2",
    )


def stairs(x, y, steps=12, run=43, rise=38):
    """From the foot of the first step up to the right, where the landing begins."""
    x1, y1 = x + steps * run, y - steps * rise
    out = [area([(x + 30, y), (x1, y1 + 40), (x1, y + 6), (x + 20, y + 6)], "#6b4a38", "wood5")]
    out += [
        put(
            area(
                [
                    (x + i * run + 18, y - i * rise + 34),
                    (x + (i + 3) * run - 2, y - (i + 3) * rise + 72),
                    (x + (i + 3) * run - 2, y - 10),
                    (x + i * run + 18, y - 10),
                ],
                "#8a6549",
                "wood5",
            ),
            0,
            0,
            cast=(3, 3),
        )
        for i in range(2, steps - 2, 3)
    ]
    for i in range(steps):
        sx, sy = x + i * run, y - i * rise
        out += [
            box(sx + 4, sy - rise + 4, run + 2, rise + 3, vary("#8a5f43", 0.05), "wood2"),
            box(sx - 5, sy - rise - 6, run + 13, 13, vary("#b5845a", 0.05), "wood2"),
            box(sx + 1, sy - rise - 8, run + 2, 6, "#b5483e", "cloth2"),
        ]
    out += [spindle(x + i * run + 24, y - (i + 1) * rise - 6, 88) for i in range(steps)]
    hand = area(
        [(x + 8, y - rise - 84), (x1 + 10, y1 - 92), (x1 + 10, y1 - 74), (x + 8, y - rise - 66)], "#8a5a3c", "wood5"
    )
    post = (
        lambda px, py: box(px - 14, py - 148, 28, 150, "#8a5a3c", "board5")
        + box(px - 20, py - 156, 40, 14, "#a5764f", "wood2")
        + oval(px, py - 170, 17, 17, "#a5764f", "wood5")
    )
    landing = (
        box(x1 - 4, y1 - 6, 500, 34, "#8a6244", "wood5")
        + box(x1 - 4, y1 - 12, 500, 12, "#b5845a", "wood2")
        + "".join(spindle(px, y1 - 10, 84) for px in range(x1 + 44, 1660, 40))
        + box(x1, y1 - 106, 500, 18, "#8a5a3c", "wood5")
    )
    return (
        put(landing, 0, 0, cast=(8, 16))
        + put("".join(out) + hand, 0, 0, cast=(10, 6))
        + put(post(x, y + 4) + post(x1 + 6, y1), 0, 0, cast=(8, 4))
    )


def sconce():
    """A lamp on the wall, its flame at 0;0."""
    return (
        line("M0 54q-2 -14 0 -22", BRASS, 6)
        + path("M-14 30h28l-6 14h-16z", BRASS, "metal2")
        + path("M-13 30Q-20 2 0 -22Q20 2 13 30z", "#ffe6a8", "paint4", 'fill-opacity=".85"')
        + path("M0 18q-8 -12 0 -24q9 12 0 24z", "#fff6d8", None)
    )


def clock(h=400):
    w = 110
    return (
        box(-w / 2 + 10, -h + 100, w - 20, h - 130, "#6f4632", "board5")
        + box(-w / 2, -60, w, 60, "#7d5038", "wood5")
        + box(-w / 2 - 6, -10, w + 12, 12, "#8a6244", "wood2")
        + box(-w / 2 - 2, -h + 6, w + 4, 112, "#7d5038", "wood5")
        + path(
            f"M{-w / 2 - 10} {-h + 10}Q{-w * .3} {-h - 8} -8 {-h - 30}Q0 {-h - 44} 8 {-h - 30}Q{w * .3} {-h - 8} {w / 2 + 10} {-h + 10}z",
            "#8a6244",
            "wood5",
        )
        + oval(0, -h + 62, 42, 42, BRASS, "metal2")
        + oval(0, -h + 62, 36, 36, "#efe2c4", "paint2")
        + line(f"M0 {-h + 62}V{-h + 38}M0 {-h + 62}L14 {-h + 70}", INK, 4)
        + "".join(
            f'<circle cx="{30 * math.cos(a):.1f}" cy="{-h + 62 + 30 * math.sin(a):.1f}" r="2" fill="{INK}"/>'
            for a in (i * math.pi / 6 for i in range(12))
        )
        + path(f"M{-w * .27} {-h + 134}h{w * .54}v{h - 220}h{-w * .54}z", "#2f2530", None)
        + line(f"M0 {-h + 134}L8 {-128}", BRASS, 3)
        + oval(9, -118, 16, 16, BRASS, "metal5")
        + path(f"M{-w * .27} {-h + 134}h{w * .54}v{h - 220}h{-w * .54}z", "#fff", None, 'opacity=".07"')
    )


def coats():
    rail = box(-130, 0, 260, 18, "#8a6244", "wood2") + "".join(
        path(f"M{x} 10v14q0 10 10 6", "none", None, f'stroke="{BRASS}" stroke-width="5" stroke-linecap="round"')
        for x in (-104, -52, 0, 52, 104)
    )
    coat = (
        lambda x, c, h: path(
            f"M{x - 14} 24q14 -8 28 0l22 20q8 {h * .4} 4 {h * .5}l-10 2l-2 -{h * .28}l8 {h * .74}q-36 12 -72 0l8 -{h * .74}l-2 {h * .28}l-10 -2q-4 -{h * .1} 4 -{h * .5}z",
            c,
            "cloth5",
        )
        + line(f"M{x} 32V{h * .94}", shade(c, 0.6), 2.6)
        + "".join(f'<circle cx="{x + 6}" cy="{y}" r="3" fill="{BRASS}"/>' for y in range(58, int(h * 0.8), 30))
    )
    return rail + coat(-78, "#4d5a6a", 190) + coat(26, "#7d5a3c", 170)


far = [
    put(
        box(-52, -124, 104, 124, "#5a6a58", None)
        + f'<g transform="translate(0 -9)">{picture("quests/talkers/ottilie", 96, 116)}</g>'
        + frame(120, 136, BRASS, None),
        428,
        246,
        cast=(6, 7),
    ),
    put(frame(70, 56, "#8a6244", "sea"), 340, 150, 1, -3, cast=(5, 5)),
    put(frame(58, 70, BRASS, "night"), 528, 148, 1, 3, cast=(5, 5)),
    put(frame(54, 54, "#8a6244"), 342, 250, 1, 2, cast=(5, 5)),
    put(clock(410), 664, 532, cast=(14, 6)),
    put(coats(), 1466, 214, cast=(8, 8)),
    put(drawers(210, 120, 2, 2, "#8a5f43"), 430, 540, cast=(12, 6)),
    put(mirror(70, 110), 500, 430, 0.9, cast=(6, 4)),
    put(vase(74, "#4d7a74"), 344, 416, cast=(6, 4)),
    put(sconce(), 580, 200, cast=(4, 6)),
    put(sconce(), 884, 150, cast=(4, 6)),
    stairs(792, 600),
]
front = [
    put(shelves(190, 150, 2, "#8a6244"), 1450, 586, cast=(10, 6)),
    put(
        area([(-250, -30), (230, -30), (330, 66), (-330, 66)], "#7d3f3c", "cloth5")
        + area([(-224, -20), (206, -20), (290, 53), (-292, 53)], "#3f6462", "cloth2")
        + area([(-196, -11), (180, -11), (250, 41), (-252, 41)], "#a9574a", "cloth2")
        + path("M-8 -4Q40 14 -8 34Q-56 14 -8 -4z", "#e2b46a", None),
        560,
        660,
        cast=(2, 3),
    ),
    put(
        path("M-34 -110H34L26 0Q0 7 -26 0z", "#4d6a90", "paint7")
        + line("M-33 -90Q0 -82 33 -90M-28 -20Q0 -13 28 -20", PAPER, 4)
        + oval(0, -110, 34, 7, "#2f3f58", None),
        250,
        690,
        cast=(10, 6),
    ),
    put(suitcase(150, 86, "#8a5a3c"), 1010, 742, cast=(10, 6)),
    put(suitcase(120, 66, "#5a4a6a"), 1018, 654, 1, 2, cast=(8, 5)),
    put(crate(140, 86), 1240, 752, cast=(10, 6)),
    put(hat_box(110, 64, "#86685c"), 330, 762, cast=(8, 6)),
    put(armchair(190, 170, "#5d6f4a"), 1510, 752, cast=(12, 6)),
    put(carpet_roll(200, "#3f6462"), 760, 758, 1, 2, cast=(8, 6)),
    put(box(-70, -800, 140, 860, "#5a3f34", "board5"), 22, 790, cast=(16, 4), light=0.75),
]
front.append(nails("hall"))
light = [
    glow(580, 196, 430, 380, "#f0b060", 0.5),
    glow(884, 146, 400, 360, "#f0b060", 0.5),
    glow(580, 194, 60, 60, "#ffe0a0", 0.7),
    glow(884, 144, 60, 60, "#ffe0a0", 0.7),
    glow(430, 380, 360, 280, "#e2a447", 0.25),
    glow(1340, 300, 420, 360, "#e2a447", 0.26),
    *dusk(1600, 768, top=220, left=240, right=180),
]

if __name__ == "__main__":
    scene("hall", 1600, 768, *back, *far, *front, *light)
