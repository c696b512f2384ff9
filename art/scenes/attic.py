"""The attic at dusk: everything begins here."""
from brush import *
from furnishings import *

chance.seed(4)
EYE = (800, 330)  # where all lines that lead away from us meet


def nearer(point, k):
    return EYE[0] + (point[0] - EYE[0]) * k, EYE[1] + (point[1] - EYE[1]) * k


RIDGE, EAVE = (800, -130), (205, 468)
WALL = "#5d4438"


def roof(side):
    flip = lambda p: (EYE[0] + side * (p[0] - EYE[0]), p[1])
    ridge, eave = flip(RIDGE), flip(EAVE)
    out = [
        planks(
            [ridge, eave, nearer(eave, 2.8), nearer(ridge, 2.8)],
            13,
            "#4f3a33" if side > 0 else "#6a4c3c",
            "board2",
            0.08,
        )
    ]
    for k in (1.0, 1.24, 1.56, 2.0):
        a, b = nearer(ridge, k), nearer(eave, k)
        t = 15 * k
        out.append(
            put(
                area(
                    [(a[0] - t, a[1]), (a[0] + t, a[1] + 6), (b[0] + t * 1.2, b[1]), (b[0] - t * 1.2, b[1])],
                    shade("#8a6244", 1.08 if side < 0 else 0.85),
                    "wood5",
                ),
                0,
                0,
                cast=(9, 9),
            )
        )
    return "".join(out)


def window(x, y, r):
    sky = fade(f"M{x - r} {y - r}h{2 * r}v{2 * r}h{-2 * r}z", "#4a4a78", "#f0a060", x, y - r, x, y + r * 0.75)
    stars = "".join(
        f'<circle cx="{x + dx}" cy="{y + dy}" r="{s}" fill="#fff6dc"/>'
        for dx, dy, s in (
            (-50, -52, 1.8),
            (-18, -74, 1.4),
            (30, -62, 2),
            (62, -30, 1.4),
            (-76, -16, 1.4),
            (8, -40, 1.2),
        )
    )
    town = path(
        f"M{x - r} {y + r}V{y + 52}l20 -4 0 -14 16 -12 16 12 0 10 22 0 0 -26 10 -20 10 20 0 22 26 2 0 -12 18 -14 18 14 0 16 40 -2V{y + r}z",
        "#3c2f4a",
        None,
    )
    lit = "".join(
        f'<rect x="{x + dx}" y="{y + dy}" width="4" height="6" fill="#f3cf7a"/>'
        for dx, dy in ((-64, 48), (-52, 58), (-22, 40), (22, 58), (48, 62), (62, 52))
    )
    clip = f'<clipPath id="pane"><circle cx="{x}" cy="{y}" r="{r}"/></clipPath>'
    bars = box(x - 4, y - r, 9, 2 * r, "#7a563d", "board2") + box(x - r, y - 4, 2 * r, 9, "#7a563d", "wood2")
    ring = path(
        f"M{x} {y - r - 22}a{r + 22} {r + 22} 0 1 0 .1 0zM{x} {y - r + 2}a{r - 2} {r - 2} 0 1 1 -.1 0z",
        "#8a6244",
        "wood5",
        'fill-rule="evenodd"',
    )
    return clip + f'<g clip-path="url(#pane)">{sky}{stars}{town}{lit}</g>' + bars + ring


back = [
    planks([(180, -30), (1420, -30), (1420, 475), (180, 475)], 27, WALL, "board2", 0.08),
    window(800, 214, 108),
    roof(1),
    roof(-1),
    planks([EAVE, (1395, 468), nearer((1395, 468), 3.42), nearer(EAVE, 3.42)], 19, "#8a674c", "board2", 0.07),
    soft(path("M180 462H1420V500H180z", INK, None), 9, 0.55),
    put(box(-40, 40, 1680, 28, "#8a6244", "wood5"), 0, 0, cast=(6, 14)),
    put(bunting(300, 30, 8), 330, 66, light=0.85, cast=(4, 6)),
    put(bunting(260, 26, 7), 985, 66, light=0.85, cast=(4, 6)),
]

far = [
    put(shelves(196, 290, 4, "#7d5a42"), 505, 496, 1, cast=(12, 6), light=0.9),
    put(book_row(84, 50), 420, 270, light=0.85, cast=(3, 2)),
    put(books(3, 54), 566, 339, light=0.85, cast=(3, 2)),
    put(jar(40, "#7d4038"), 438, 408, light=0.85, cast=(3, 2)),
    put(bottle(52), 464, 408, light=0.85, cast=(3, 2)),
    put(hat_box(74, 42), 550, 480, light=0.85, cast=(3, 2)),
    put(suitcase(104, 50, "#6f5a6a"), 474, 196, light=0.85, cast=(5, 3)),
    put(vase(52, "#8a5a4a"), 564, 197, light=0.85, cast=(5, 3)),
    put(frame(76, 92), 655, 330, 1, -2, light=0.85),
    put(frame(74, 60, "#8a6244", "sea"), 986, 226, 1, 3, light=0.88),
    put(frame(60, 74, BRASS, "night"), 948, 322, 1, -3, light=0.85),
    put(drawers(216, 122, 3, 2, "#94694a"), 800, 498, cast=(10, 6)),
    put(books(2, 60, "#5a4a6a"), 732, 374, light=0.95, cast=(4, 3)),
    put(mirror(92, 226), 1042, 506, 1, 2, light=0.92, cast=(12, 6)),
    put(dress_form(236), 1132, 514, light=0.92, cast=(14, 6)),
    put(broom(230), 1206, 506, 1, 8, light=0.85),
    put(ladder(372, 62), 1290, 548, 1, 6, light=0.88, cast=(14, 4)),
    put(frame(110, 84, "#8a6244"), 382, 498, 1, -8, light=0.8),
]

middle = [
    put(floor_lamp(300), 1240, 604, cast=(12, 6)),
    put(table(236, 112, "#94694a"), 318, 618, cast=(10, 8)),
    put(crate(92, 62), 282, 620, light=0.8, cast=(5, 4)),
    put(basket(84, 50), 372, 622, light=0.85, cast=(5, 4)),
    put(bottle(46, "#7a4a3a"), 224, 503, cast=(4, 3)),
    put(armchair(190, 176, "#8a4a40"), 1396, 650, cast=(14, 8)),
    put(cushion(76, 42, "#c9a06a"), 1410, 588, 1, -8, cast=(4, 3)),
    put(suitcase(140, 80, "#7a5236"), 600, 630, cast=(9, 6)),
    put(suitcase(116, 62, "#4d6562"), 594, 550, 1, -2, cast=(7, 5)),
    put(
        area([(-190, -14), (190, -14), (240, 52), (-240, 52)], "#7d4038", "cloth5")
        + area([(-168, -5), (168, -5), (208, 42), (-208, 42)], "#c9a06a", "cloth2")
        + area([(-152, 1), (152, 1), (188, 35), (-188, 35)], "#8f4a3e", "cloth2"),
        870,
        616,
        cast=(2, 3),
    ),
]

front = [
    put(barrel(116, 142), 1540, 764, cast=(8, 6), light=0.92),
    put(carpet_roll(220, "#5a4a6a"), 1330, 756, 1, -3, cast=(8, 8)),
    put(crate(156, 98, "#8f6a48"), 432, 762, cast=(10, 7)),
    put(books(5, 84), 700, 756, cast=(7, 6)),
    put(books(3, 76), 612, 764, 1, 0, cast=(7, 6)),
    put(hat_box(112, 66, "#6f7d72"), 262, 768, cast=(8, 6)),
    put(hat_box(84, 48, "#7d4a50"), 258, 704, cast=(6, 5)),
    put(rope(42), 1130, 752, cast=(6, 5)),
    put(
        box(-70, -800, 140, 860, "#6f4f3a", "board5") + box(-84, -610, 170, 30, "#7d5a42", "wood5"),
        40,
        790,
        cast=(16, 4),
        light=0.8,
    ),
    f'<g transform="translate(112 210)">{cobweb(110)}</g>',
]

front.append(nails("attic"))
light = [
    soft('<path d="M700 260L900 260 1130 760 570 760z" fill="#f3b070"/>', 26, 0.2, "screen"),
    glow(800, 214, 430, 330, "#f0a060", 0.5),
    glow(1240, 370, 470, 400, "#f0b050", 0.62),
    glow(1240, 350, 110, 90, "#ffe0a0", 0.8),
    glow(320, 430, 400, 330, "#e2a447", 0.3),
    *dusk(1600, 768, left=260, right=200),
]

# The lantern burns again: it hangs from the beam, and no corner is dark any more.
lantern = [
    put(
        line("M0 0V64", "#b59a6a", 5) + f'<g transform="translate(-66 58) scale(.55)">{drawn("parts/lantern")}</g>',
        800,
        60,
        cast=(10, 8),
    ),
    glow(800, 300, 1100, 760, "#ffc860", 0.55, "overlay"),
    glow(800, 300, 1000, 700, "#ffa850", 0.35, "soft-light"),
    glow(800, 240, 260, 230, "#ffc060", 0.5),
    soft(
        "".join(
            path(
                f"M800 240L{800 + 900 * math.cos(a):.0f} {240 + 900 * math.sin(a):.0f}L{800 + 900 * math.cos(a + .12):.0f} {240 + 900 * math.sin(a + .12):.0f}z",
                "#ffe0a0",
                None,
            )
            for a in (0.2, 0.62, 1.05, 1.5, 1.95, 2.4, 2.85)
        ),
        12,
        0.3,
        "soft-light",
    ),
    *dusk(1600, 768, top=120, left=180, right=120, strength=0.35),
]

if __name__ == "__main__":
    scene("attic", 1600, 768, *back, *far, *middle, *front, *light)
    scene("attic_lit", 1600, 768, *back, *far, *middle, *front, light[2], *lantern)
