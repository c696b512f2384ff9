"""The cabinet of curiosities, which the looking-glass shows a second time."""
from brush import *
from furnishings import *

chance.seed(5)
W, H = 400, 680
ROWS = [(136, 1), (258, 2), (380, 3), (502, 4), (630, 5)]  # the boards' upper edges

back = [
    area([(-60, -60), (460, -60), (460, 740), (-60, 740)], "#4d5f5c", "wall7"),
    put(box(-14, 40, 428, 620, "#7a4f36", "wood5"), 0, 0, cast=(6, 6)),
    planks([(20, 52), (380, 52), (380, 636), (20, 636)], 9, "#4f3a3c", "board2", 0.07),
]
for y, _ in ROWS:
    back += [
        soft(box(20, y + 12, 360, 16, INK, None), 5, 0.6),
        put(box(16, y, 368, 13, "#a06c45", "wood2"), 0, 0, cast=(2, 4)),
    ]
crown = (
    path("M-20 54Q30 20 110 26Q150 -14 200 -18Q250 -14 290 26Q370 20 420 54z", "#8f5d3d", "wood5")
    + path("M160 26Q200 -8 240 26Q200 46 160 26z", BRASS, "metal5")
    + line("M60 40Q110 30 140 40M260 40Q300 30 340 40", BRASS, 4)
)
sides = "".join(box(x, 44, 22, 620, "#8f5d3d", "board5") + oval(x + 11, 60, 13, 13, BRASS, "metal2") for x in (-4, 382))
front = [put(sides + crown + box(-16, 650, 432, 40, "#8f5d3d", "wood5"), 0, 0, cast=(4, 8))]
small = [
    put(book_row(70, 62), 28, 258, light=0.9, cast=(3, 2)),
    put(jar(48, "#6d7f45"), 356, 380, light=0.9, cast=(3, 2)),
    put(vase(66, "#7b4a78"), 352, 136, light=0.9, cast=(3, 2)),
    put(bottle(60, "#4d6a90"), 40, 502, light=0.9, cast=(3, 2)),
    put(books(4, 64), 330, 630, light=0.9, cast=(3, 2)),
]
front.append(nails("cabinet"))
light = [glow(200, 240, 320, 380, "#f0b060", 0.4), *dusk(W, H, top=90, left=60, right=60, strength=0.45)]

if __name__ == "__main__":
    scene("cabinet", W, H, *back, *small, *front, *light)
