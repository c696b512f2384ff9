"""The map of the campaign: the house from outside, at dusk and at night. Behind every window is a level; the level's
button is the lit window."""
from brush import *
from furnishings import *

WIDTH, HEIGHT = 190, 142  # of a lit window with its glow
# Where the buttons stand, and what is seen through their windows.
WINDOWS = {
    "attic": (417, 138),
    "cabinet": (417, 296),
    "kitchen": (292, 452),
    "hall": (546, 452),
    "shed": (812, 494),
    "tower": (30, 232),
}


def frame_around(w, h, wood="#b08457"):
    rim = f"M{-w / 2 - 9} 9V{-h - 9}H{w / 2 + 9}V9zM{-w / 2} 0H{w / 2}V{-h}H{-w / 2}z"
    return path(rim, wood, "wood2", 'fill-rule="evenodd"') + box(-w / 2 - 16, 5, w + 32, 11, shade(wood, 1.1), "wood2")


def pane(level, lit=True, bright=False):
    """A window of 130 x 88; its foot is at 0;0."""
    w, h = 130, 88
    bars = box(-3, -h, 6, h, "#8a6244", "wood2") + box(-w / 2, -h / 2 - 3, w, 6, "#8a6244", "wood2")
    if not lit:
        return (
            path(f"M{-w / 2} 0V{-h}H{w / 2}V0z", "#2b2a44", None)
            + path(f"M{-w * .4} -8L{w * .1} {-h + 6}h{w * .14}L{-w * .26} -8z", "#8a92c0", None, 'opacity=".2"')
            + bars
            + frame_around(w, h, "#8a6a54")
        )
    inside = picture(f"objects/{level}", w, h) + glow(
        0, -h * 0.5, w * 0.8, h, "#ffc860", 0.9 if bright else 0.62, "overlay"
    )
    halo = soft(path(f"M{-w / 2 - 6} 6V{-h - 6}H{w / 2 + 6}V6z", "#ffc860", None), 9, 0.95 if bright else 0.75)
    return halo + inside + frame_around(w, h, "#e0aa62" if bright else "#c08c54")


def leafy_tree(x, y, size, color):
    trunk = path(
        f"M{x - size * .07} {y}Q{x - size * .02} {y - size * .5} {x - size * .1} {y - size * .8}h{size * .2}Q{x + size * .03} {y - size * .5} {x + size * .09} {y}z",
        "#4a3a38",
        "wood5",
    )
    crowns = "".join(
        oval(x + dx * size, y - dy * size, r * size, r * size * 0.86, vary(color, 0.12), "leaf7")
        for dx, dy, r in ((-0.26, 0.86, 0.27), (0.27, 0.84, 0.28), (0, 1.12, 0.32), (-0.04, 0.8, 0.24))
    )
    return trunk + crowns


def house(night):
    chance.seed(17)
    day = 0.46 if night else 1.0
    tone = lambda c: shade(c, day)
    top, low = ("#141a3c", "#55507e") if night else ("#46487c", "#f2a468")
    out = [fade("M-30 -30H1060V800H-30z", top, low, 0, 0, 0, 560)]
    out += [
        f'<circle cx="{chance.uniform(0, 1024):.0f}" cy="{chance.uniform(0, 300):.0f}" r="{chance.uniform(.6, 2):.1f}" fill="#fff6dc" opacity="{chance.uniform(.3, 1) * (1 if night else .5):.2f}"/>'
        for _ in range(90)
    ]
    if night:
        out += [glow(880, 120, 190, 190, "#cfd8ff", 0.6), oval(880, 120, 46, 46, "#fbeec8", "paint7")]
    out += [
        soft(
            f'<ellipse cx="{x}" cy="{y}" rx="{w}" ry="{w * .13}" fill="{"#7a80b0" if night else "#ffd0a0"}"/>', 12, 0.5
        )
        for x, y, w in ((180, 130, 150), (690, 80, 120), (930, 270, 130), (60, 330, 110))
    ]
    out += [
        path("M-30 560Q160 440 380 520T760 480T1060 520V800H-30z", tone("#5a5a78"), "paint7"),
        path("M-30 620Q200 520 480 590T1060 560V800H-30z", tone("#5f7054"), "leaf7"),
    ]
    # the clock tower
    tower = [planks([(52, 214), (198, 214), (206, 640), (44, 640)], 1, tone("#9a8478"), "stone5", 0)]
    tower += [
        box(50 + (i % 2) * 18 + c * 38 - 18, 222 + i * 26, 36, 24, vary(tone("#a58e80"), 0.08), "stone2")
        for i in range(16)
        for c in range(4)
        if i < 1 or i > 5
    ]
    tower += [
        path("M34 216L125 62L216 216z", tone("#8a4a44"), "paint7"),
        box(30, 206, 190, 16, tone("#a06a50"), "wood2"),
        line("M125 62V30", tone("#d7953c"), 5),
        path("M125 30l26 8l-26 9z", tone("#e2a447"), "metal2"),
    ]
    out.append(put("".join(tower), 0, 0, cast=(12, 6)))
    # the house
    wall = tone("#c9a27c")
    parts = [
        planks([(262, 262), (772, 262), (772, 640), (262, 640)], 19, wall, "board2", 0.05),
        planks([(300, 262), (517, 62), (734, 262), (734, 262)], 1, wall, "board2", 0),
        area([(262, 264), (517, 50), (772, 264), (772, 264)], wall, "board5"),
        box(262, 270, 510, 14, tone("#8a5f43"), "wood2"),
        box(262, 430, 510, 12, tone("#8a5f43"), "wood2"),
        box(256, 262, 16, 380, tone("#8a5f43"), "board2"),
        box(762, 262, 16, 380, tone("#8a5f43"), "board2"),
    ]
    roof = "".join(
        area([(517, 20), (517 + s * 300, 282), (517 + s * 272, 296), (517, 58)], tone("#8f4a42"), "paint5")
        for s in (-1, 1)
    )
    chimney = (
        box(640, 66, 44, 96, tone("#a06050"), "stone2")
        + box(632, 58, 60, 14, tone("#8a5f50"), "stone2")
        + "".join(
            soft(f'<circle cx="{662 + dx}" cy="{dy}" r="{r}" fill="#d8d0dc"/>', 7, 0.35)
            for dx, dy, r in ((4, 40, 12), (16, 18, 16), (36, -6, 20))
        )
    )
    door = (
        box(494, 534, 46, 108, tone("#3f6462"), "board2")
        + box(500, 542, 34, 40, tone("#5d8480"), "board2")
        + oval(532, 596, 3.6, 3.6, BRASS, "metal2")
        + box(482, 638, 70, 12, tone("#9a8478"), "stone2")
        + glow(517, 520, 70, 60, "#ffc860", 0.6)
    )
    out.append(put(chimney + "".join(parts) + roof + door, 0, 0, cast=(16, 8)))
    # the shed
    shed = planks([(814, 476), (1000, 476), (1000, 648), (814, 648)], 9, tone("#7d7f78"), "board2", 0.08) + area(
        [(796, 482), (834, 416), (982, 416), (1018, 482)], tone("#5f6a70"), "wood5"
    )
    out.append(put(shed, 0, 0, cast=(10, 6)))
    for x, y in WINDOWS.values():
        out.append(put(pane("", lit=False), x + WIDTH / 2, y + 112, cast=(3, 4), light=0.9 if night else 1))
    out += [
        path("M-30 640Q300 618 520 642T1060 636V800H-30z", tone("#71824e"), "leaf7"),
        path("M496 648Q500 700 420 800H640Q560 700 546 648z", tone("#c0a078"), "stone7"),
    ]
    out += [
        put(leafy_tree(x, y, s, tone(c)), 0, 0, cast=(10, 6))
        for x, y, s, c in (
            (238, 690, 130, "#7f8a4a"),
            (782, 700, 120, "#8a7a42"),
            (1016, 770, 150, "#6d7f45"),
            (20, 740, 170, "#7a6a3c"),
        )
    ]
    out += [
        put(
            line("M0 0V-64", "#4a4452", 6)
            + f'<g transform="translate(-18 -112) scale(.15)">{drawn("parts/lantern")}</g>',
            596,
            716,
            cast=(6, 4),
        ),
        glow(596, 636, 120, 100, "#ffc860", 0.6),
    ]
    return out + dusk(1024, 768, top=160, left=120, right=120, strength=0.45)


if __name__ == "__main__":
    scene("backgrounds/house-dusk", 1024, 768, *house(False))
    scene("backgrounds/house-night", 1024, 768, *house(True))
    for level in [*WINDOWS, "attic_lit"]:
        for state, bright in (("normal", False), ("normal-active", True)):
            scene(
                f"buttons/levels/{level}-{state}",
                WIDTH,
                HEIGHT,
                f'<g transform="translate({WIDTH / 2} 112)">{pane(level, True, bright)}</g>',
                opaque=False,
            )
