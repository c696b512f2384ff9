"""The garden shed at night. It is painted in moonlight; how dark it is in the game is the darkening picture's affair."""
from brush import *
from furnishings import *

chance.seed(33)
EYE = (820, 330)

night = (
    '<circle cx="46" cy="-170" r="30" fill="#fff1d0"/><circle cx="36" cy="-176" r="6" fill="#e6d2a8"/><circle cx="54" cy="-160" r="4" fill="#e6d2a8"/>'
    + "".join(
        f'<circle cx="{x}" cy="{y}" r="1.7" fill="#fff"/>'
        for x, y in ((-120, -200), (-90, -150), (-40, -196), (-20, -120), (110, -200), (124, -130), (-128, -110))
    )
)
night += path("M-150 0V-70Q-120 -96 -92 -70Q-70 -110 -30 -72Q10 -98 40 -60Q90 -92 150 -62V0z", "#1f2a38", None) + path(
    "M-60 -60l8 -44 8 44zM84 -58l10 -56 10 56z", "#1f2a38", None
)
back = [
    planks([(-60, -40), (1660, -40), (1660, 520), (-60, 520)], 38, "#5a5a5e", "board2", 0.12),
    put(box(-60, 20, 1720, 30, "#6a6260", "wood5"), 0, 0, cast=(4, 12)),
    *[put(box(x, -40, 30, 560, "#65605f", "board5"), 0, 0, cast=(8, 4)) for x in (150, 560, 1080, 1520)],
    planks([(-500, 510), (2100, 510), (3900, 800), (-2300, 800)], 44, "#6a5c56", "board2", 0.09),
    soft(path("M-60 504H1660V540H-60z", INK, None), 9, 0.6),
    put(bay_window(290, 226, ("#22305a", "#6a6a9a"), night), 820, 330, cast=(6, 8)),
    f'<g transform="translate(640 60)">{leaves(120, 190, "#4f6a50", 46)}</g>',
]
far = [
    put(
        box(-180, 0, 360, 15, "#7a6a5e", "wood2")
        + "".join(path(f"M{x - 6} 14v30l-18 -30z", "#5d5048", "wood2") for x in (-120, 130)),
        360,
        178,
        cast=(5, 12),
    ),
    put(pots(4), 226, 180, cast=(5, 4)),
    put(pots(3, 36, "#8a6a5a"), 500, 180, cast=(5, 4)),
    put(jar(44, "#5d6a4a"), 280, 180, cast=(4, 3)),
    put(
        box(-180, 0, 360, 15, "#7a6a5e", "wood2")
        + "".join(path(f"M{x - 6} 14v30l-18 -30z", "#5d5048", "wood2") for x in (-120, 130)),
        360,
        330,
        cast=(5, 12),
    ),
    put(bottle(56, "#4f7358"), 216, 332, cast=(4, 3)),
    put(jar(46, "#a8843a"), 250, 332, cast=(4, 3)),
    put(books(2, 50), 496, 332, cast=(4, 3)),
    put(garden_tool(300, "spade"), 1140, 520, 1, 4, cast=(10, 4)),
    put(garden_tool(290, "fork"), 1206, 524, 1, -3, cast=(10, 4)),
    put(garden_tool(304, "rake"), 1276, 520, 1, 3, cast=(10, 4)),
    put(shelves(200, 330, 4, "#75655a"), 1410, 532, cast=(12, 6)),
    put(pots(5, 38), 1344, 274, cast=(4, 3)),
    put(sack(60, 56, "#8a7f6c"), 1476, 360, cast=(4, 3)),
    put(basket(70, 40), 1360, 440, cast=(4, 3)),
    put(pot(38), 1476, 440, cast=(4, 3)),
    put(
        f'<g transform="translate(-70 -66)">{leaves(150, 70, "#5f7a4e", 60)}</g>' + pot(50, "#8a5a44"),
        1410,
        194,
        cast=(6, 4),
    ),
]
bench = put(table(560, 150, "#84705e", 24, 30), 730, 596, cast=(14, 10)) + put(
    box(-250, 0, 500, 12, "#75655a", "wood2"), 730, 548, cast=(6, 8)
)
front = [
    bench,
    put(
        box(-34, -38, 68, 38, "#5b5f6a", "metal5")
        + box(-44, -50, 30, 22, "#6c7180", "metal2")
        + box(14, -50, 30, 22, "#6c7180", "metal2")
        + line("M48 -38h26M74 -52v28", "#8b939f", 6),
        492,
        442,
        cast=(6, 4),
    ),
    put(pots(3, 40), 950, 442, cast=(6, 4)),
    put(sack(86, 92, "#94866e"), 560, 594, cast=(6, 4)),
    put(crate(110, 70, "#84705e"), 880, 594, cast=(6, 4)),
    put(barrel(120, 146, "#75655a"), 270, 640, cast=(12, 6)),
    put(wheelbarrow(240), 1150, 700, cast=(12, 8)),
    put(f'<g transform="translate(-110 -50)">{leaves(200, 60, "#6a8450", 70, 13)}</g>', 1120, 604, cast=(4, 3)),
    put(hive(150), 1440, 720, cast=(12, 8)),
    put(sack(112, 112, "#a08f72"), 420, 758, cast=(10, 6)),
    put(sack(96, 84, "#8a7f6c"), 504, 764, cast=(10, 6)),
    put(rope(52, "#7f8a6a"), 700, 736, cast=(8, 6)),
    put(crate(160, 84, "#84705e"), 930, 764, cast=(10, 6)),
    put(pots(3, 46), 1280, 756, cast=(8, 5)),
    put(pot(56), 1336, 764, cast=(8, 5)),
    put(bucket(74), 260, 762, cast=(8, 6)),
    put(box(-70, -800, 140, 860, "#4a4444", "board5"), 16, 790, cast=(16, 4), light=0.75),
]
front.append(nails("shed"))
light = [
    soft('<path d="M690 330L950 330 1130 770 560 770z" fill="#9fb4e0"/>', 24, 0.2, "screen"),
    fade("M-30 -30H1630V800H-30z", "#5a6a9a/0.3", "#4a5580/0.3", 0, 0, 0, 768, "soft-light"),
    glow(820, 220, 460, 330, "#8fa6e0", 0.4),
    *dusk(1600, 768, top=200, strength=0.4),
]

if __name__ == "__main__":
    scene("shed", 1600, 768, *back, *far, *front, *light)
