"""The kitchen, the stove still warm."""
from brush import *
from furnishings import *

chance.seed(8)
EYE = (800, 300)

back = [
    area([(-60, -40), (1660, -40), (1660, 330), (-60, 330)], "#c9a97e", "wall7"),
    planks([(-60, 300), (1660, 300), (1660, 506), (-60, 506)], 46, "#5d7d76", "board2", 0.06),
    put(box(-60, 290, 1720, 16, "#8fa79a", "wood2"), 0, 0, cast=(2, 5)),
    tiles(EYE, 500, 800, -400, 2000, 32, ["#bd966e", "#94624c"], 8),
    soft(path("M-60 494H1660V530H-60z", INK, None), 9, 0.6),
]
# The chimney breast with its hood
back += [
    put(planks([(905, -40), (1185, -40), (1185, 505), (905, 505)], 1, "#a9745a", "stone7", 0), 0, 0, cast=(14, 4)),
    *[
        put(
            box(908 + (i % 2) * 28 + c * 56 - 28, 40 + i * 26, 54, 24, vary("#a86a50", 0.13), "stone2"), 0, 0, cast=None
        )
        for i in range(9)
        for c in range(5)
        if 900 < 908 + (i % 2) * 28 + c * 56 - 10 < 1150
    ],
    put(
        area([(950, 190), (1140, 190), (1200, 276), (890, 276)], "#6b5048", "wood5")
        + box(880, 270, 330, 18, "#8a6244", "wood2"),
        0,
        0,
        cast=(10, 12),
    ),
]

view = (
    path("M-130 -70Q-60 -120 20 -84Q70 -112 130 -80V0H-130z", "#5a4468", None)
    + path("M-130 -40Q-20 -84 130 -36V0H-130z", "#44365a", None)
    + '<circle cx="60" cy="-190" r="14" fill="#ffe9c0"/>'
)
far = [
    put(bay_window(250, 220, view=view), 640, 292, cast=(8, 8)),
    f'<g transform="translate(486 52)">{put(curtain(74, 236, "#b5604e", 3), 0, 0, cast=(6, 4))}</g>',
    f'<g transform="translate(722 52)">{put(curtain(74, 236, "#b5604e", 3), 0, 0, cast=(6, 4))}</g>',
    put(box(470, 44, 344, 12, BRASS, "metal2"), 0, 0, cast=(3, 5)),
    put(counter(400, 132, 4, "#567a72"), 660, 528, cast=(12, 6)),
    put(shelves(232, 430, 5, "#8a6244"), 340, 532, cast=(12, 6), light=0.95),
    *[put(plate(27, PAPER, band), x, 262, light=0.9, cast=(4, 3)) for x, band in ((262, "#3f6462"), (318, "#b5483e"))],
    put(plate(24, "#cfdcd4", "#4d6a90"), 412, 345, light=0.9, cast=(4, 3)),
    put(jar(46, "#a86a34"), 262, 346, light=0.9, cast=(3, 2)),
    put(jar(42, "#7d4038"), 292, 346, light=0.9, cast=(3, 2)),
    put(bottle(58, "#7a4a3a"), 420, 262, light=0.9, cast=(3, 2)),
    put(jar(50, "#6d7f45"), 258, 430, light=0.88, cast=(3, 2)),
    put(books(3, 56), 408, 430, light=0.88, cast=(3, 2)),
    put(basket(82, 46), 400, 512, light=0.85, cast=(3, 2)),
    put(vase(62, "#b9653f"), 260, 102, light=0.9, cast=(4, 3)),
    put(hat_box(84, 42, "#8a9a86"), 400, 103, light=0.9, cast=(4, 3)),
    put(stove(262, 184), 1046, 548, cast=(14, 6)),
    # the wall on the right
    put(
        box(-150, 0, 300, 14, "#8a6244", "wood2") + path("M-120 12v26l-16 -26zM120 12v26l16 -26z", "#6b4a35", "wood2"),
        1375,
        196,
        cast=(5, 12),
    ),
    put(jar(48, "#c98a3a"), 1252, 197, cast=(3, 2)),
    put(jar(42, "#8a3f3a"), 1284, 197, cast=(3, 2)),
    put(bottle(56, "#5d7358"), 1484, 197, cast=(3, 2)),
    put(books(2, 60, "#7d4038"), 1436, 197, cast=(3, 2)),
    put(herbs(80), 1262, 214, cast=(6, 4)),
    put(garlic(5), 1312, 214, cast=(6, 4)),
    put(herbs(72, "#8a7a9a"), 1484, 214, cast=(6, 4)),
    put(counter(330, 136, 3, "#567a72"), 1400, 540, cast=(10, 6)),
    put(bottle(66, "#8a9a5a"), 1252, 404, cast=(4, 3)),
    put(jar(50, "#d9b070"), 1540, 404, cast=(4, 3)),
    put(herbs(76, "#6d7f45"), 852, 70, cast=(6, 4)),
]

cloth = (
    path(
        "M-250 -136H250L262 -92q-14 14 -30 0q-18 16 -36 0q-18 16 -36 0q-18 16 -36 0q-18 16 -36 0q-18 16 -36 0q-18 16 -36 0q-18 16 -36 0q-18 16 -36 0q-18 16 -36 0q-18 16 -36 0q-18 16 -36 0q-18 16 -36 0q-18 16 -36 0q-8 10 -20 0z",
        "#d9c9a4",
        "cloth2",
    )
    + line("M-238 -112H238", "#b5483e", 4)
    + line("M-240 -103H240", "#b5483e", 1.8)
)
front = [
    put(frame(74, 90, "#8a6244", "hills"), 1370, 160, 0.8, 2, cast=(4, 4)),
    put(chair(186, "#8a6244", "#4d6562"), 470, 700, cast=(12, 6)),
    put(table(480, 134, "#9a6e4c", 20), 770, 744, cast=(14, 10)),
    put(cloth, 770, 744, cast=(4, 6)),
    put(sack(104, 108), 1160, 712, cast=(10, 6)),
    put(sack(92, 88, "#a8947a"), 1236, 738, cast=(10, 6)),
    put(churn(138), 1376, 730, cast=(10, 6)),
    put(crate(150, 92), 1500, 762, cast=(10, 6)),
    put(basket(120, 66), 300, 752, cast=(10, 6)),
    put(bucket(70), 1036, 756, cast=(8, 5)),
    put(broom(300), 168, 700, 1, -6, cast=(10, 4)),
    put(box(-70, -800, 140, 860, "#5d4438", "board5"), 16, 790, cast=(16, 4), light=0.75),
]

front.append(nails("kitchen"))
light = [
    glow(640, 190, 420, 330, "#f0a070", 0.4),
    glow(990, 508, 110, 60, "#ff9a40", 0.7),
    glow(1010, 590, 420, 130, "#f08a40", 0.42),
    glow(1046, 330, 620, 380, "#e2a447", 0.22),
    glow(330, 250, 380, 330, "#e2a447", 0.2),
    *dusk(1600, 768, top=200, left=240, right=200),
]

if __name__ == "__main__":
    scene("kitchen", 1600, 768, *back, *far, *front, *light)
