"""The four mini games: the tower's wheels, pipes for honey, the torn portrait and a tray of buttons."""
from brush import *
from furnishings import *

chance.seed(2)


def cut_out(name, width, height, *content):
    scene(f"minigames/{name}", width, height, *content, opaque=False)


def at(x, y, content, turn=0.0, scale=1.0):
    return f'<g transform="translate({x} {y}) rotate({turn}) scale({scale})">{content}</g>'


# The wheels. A tooth is 14 wide at its foot and 9 at its top, 12 high; the gaps are 14 wide. These numbers stand in
# mini_games.xml, too: the game turns the wheels so that these very teeth mesh.
FOOT, TOP, HIGH, GAP = 14, 9, 12, 14


def wheel(teeth, color, spokes):
    r = teeth * (FOOT + GAP) / (2 * math.pi)
    point = lambda k, a: f"{k * math.cos(a):.2f} {k * math.sin(a):.2f}"
    outline = []
    for i in range(teeth):
        start = i * (FOOT + GAP) / r  # the first tooth begins at the right and runs clockwise
        middle = start + FOOT / (2 * r)
        outline += [
            point(r, start),
            point(r + HIGH, middle - TOP / (2 * (r + HIGH))),
            point(r + HIGH, middle + TOP / (2 * (r + HIGH))),
            point(r, start + FOOT / r),
        ]
    holes = ""
    for i in range(spokes):
        a, half, inner, outer = 2 * math.pi * i / spokes, math.pi / spokes, r * 0.36, r * 0.78
        holes += f"M{point(outer, a - half * .72)}A{outer:.1f} {outer:.1f} 0 0 1 {point(outer, a + half * .72)}L{point(inner, a + half * .5)}A{inner:.1f} {inner:.1f} 0 0 0 {point(inner, a - half * .5)}z"
    size = 2 * math.ceil(r + HIGH + 4)
    body = (
        path(f"M{'L'.join(outline)}z{holes}", color, "metal5", 'fill-rule="evenodd"')
        + oval(0, 0, 15, 15, shade(color, 1.2), "metal2")
        + oval(0, 0, 6, 6, INK, None)
    )
    return size, at(size / 2, size / 2, body)


def wheels():
    for teeth, color, spokes in ((8, "#c3663c", 0), (12, BRASS, 4), (18, "#8f94a2", 6)):
        size, drawing = wheel(teeth, color, spokes)
        cut_out(f"gears/wheel{teeth}", size, size, drawing)
    axis = oval(20, 20, 14, 14, "#5b5f6a", "metal5") + oval(20, 20, 6, 6, "#a4acb8", "metal2")
    cut_out("gears/axis", 40, 40, axis)
    cut_out("gears/axis_busy", 40, 40, oval(20, 20, 18, 18, "#ffd27a", None, 'opacity=".55"') + axis)


# Pipes, which are drawn in each of their turns so that the light stays where it is.
CELL = 84
PIPES = {"end": ["M42 42H84"], "line": ["M0 42H84"], "corner": ["M42 0Q42 42 84 42"]}


def pipe(kind, honey=False):
    route = PIPES[kind][0]
    collars = {"end": [(80, 42, 0)], "line": [(4, 42, 0), (80, 42, 0)], "corner": [(42, 4, 90), (80, 42, 0)]}[kind]
    whole = (
        f'<path d="M0 0H{CELL}V{CELL}H0z" fill="none"/>'  # or a straight line would have no height to be filtered in
    )
    tube = f'<g {material("metal5")}>{whole}{line(route, "#c3763c", 30).replace("round", "butt", 1)}</g>'
    glass = line(route, "#f5b840" if honey else "#5a4038", 13).replace("round", "butt", 1) + line(
        route, "#fff2b8" if honey else "#8a6a58", 3, 'opacity=".7" transform="translate(-2 -3)"'
    )
    rings = "".join(at(x, y, box(-5, -20, 10, 40, "#e0a050", "metal2", jitter=0.2), turn) for x, y, turn in collars)
    cap = (
        oval(42, 42, 25, 25, "#d7953c", "metal7") + (oval(42, 42, 13, 13, "#f5b840" if honey else "#5a4038", "paint2"))
        if kind == "end"
        else ""
    )
    return tube + glass + rings + cap


def turned(kind, turns, size=CELL, scale=1.0, honey=False):
    return f'<g transform="translate({size / 2} {size / 2}) rotate({turns * 90}) scale({scale}) translate(-42 -42)">{pipe(kind, honey)}</g>'


def pipes():
    frames, lifted, room = 8, 96, 136  # in between, its corners reach out
    larger = lifted / CELL
    for kind in PIPES:
        cut_out(f"pipe/{kind}_down", CELL, CELL, turned(kind, 0))
        cut_out(f"pipe/{kind}_activation", CELL, CELL, turned(kind, 0, honey=True))
        if kind == "end":
            continue
        cut_out(f"pipe/{kind}_up", lifted, lifted, turned(kind, 0, lifted, larger))
        for i in range(4):
            turns = (turned(kind, i + (f + 1) / frames, room, larger) for f in range(frames))
            cut_out(f"pipe/{kind}_{i}", room, room * frames, *(at(0, room * f, turn) for f, turn in enumerate(turns)))


# Buttons of five kinds.
STAR = "M0 -25L7 -9 25 -8 11 4 16 22 0 12 -16 22 -11 4 -25 -8 -7 -9z"
HEART = "M0 23C-34 0 -25 -24 -10 -22Q-2 -21 0 -12Q2 -21 10 -22C25 -24 34 0 0 23z"
BUTTONS = {
    "plum": (oval(0, 0, 24, 24, "#7b4a78", "paint5") + oval(0, 0, 16, 16, "#8f5a8c", "paint2"), "#f3cf7a"),
    "star": (path(STAR, "#e2a447", "paint4"), "#b5483e"),
    "heart": (path(HEART, "#b5483e", "paint4"), "#efdfbd"),
    "leaf": (
        path("M-21 16Q-26 -20 22 -22Q26 22 -21 16z", "#6d8f45", "paint4") + line("M-18 14Q0 0 16 -16", "#4a6a30", 2),
        "#f3cf7a",
    ),
    "pearl": (
        path("M0 -24L21 -12V12L0 24L-21 12V-12z", "#5f93a8", "paint4")
        + path("M0 -14L12 -7V7L0 14L-12 7V-7z", "#8fbccb", "paint2"),
        "#fff1da",
    ),
}


def button(kind):
    face, thread = BUTTONS[kind]
    holes = "".join(f'<circle cx="{x}" cy="{y}" r="2.6" fill="{INK}"/>' for x in (-5, 5) for y in (-5, 5))
    return face + holes + line("M-5 -5L5 5M5 -5L-5 5", thread, 2.2)


def strip(name, frames, size=64):
    cut_out(
        name, size, size * len(frames), *(at(size / 2, size * i + size / 2, frame) for i, frame in enumerate(frames))
    )


def buttons():
    spark = lambda s: path(
        f"M0 {-s}L{s * .16:.1f} {-s * .16:.1f} {s} 0 {s * .16:.1f} {s * .16:.1f} 0 {s} {-s * .16:.1f} {s * .16:.1f} {-s} 0 {-s * .16:.1f} {-s * .16:.1f}z",
        "#fff6dc",
        None,
    )
    for kind in BUTTONS:
        one = button(kind)
        strip(f"rotamo/{kind}_normal0", [one])
        strip(f"rotamo/{kind}_normal1", [at(9, -10, spark(s), s * 4) for s in (4, 11, 15, 6)])
        strip(f"rotamo/{kind}_active", [at(0, 0, one, a, 1.06) for a in (-9, 0, 9, 0)])
        strip(f"rotamo/{kind}_disappear", [at(0, 0, one, 30 * i, 1.05 - i * 0.18) for i in range(6)])
        strip(
            f"rotamo/{kind}_hint",
            [
                soft(f'<circle r="{r}" fill="none" stroke="#ffd27a" stroke-width="7"/>', 3, o)
                for r, o in ((20, 0.4), (22, 0.8), (23, 1), (22, 0.6))
            ],
        )


# The portrait and its pieces.
WIDTH, HEIGHT = 400, 480


def portrait():
    chance.seed(2)  # no piece has splinters
    scene(
        "minigames/puzzle/picture",
        WIDTH,
        HEIGHT,
        fade("M-30 -30H430V510H-30z", "#6f8068", "#3f5048", 0, 0, 0, 480),
        path("M-30 330Q120 250 240 300T430 270V520H-30z", "#56684e", "paint7"),
        glow(200, 210, 260, 260, "#ffd98a", 0.5),
        at(200, 486, picture("quests/talkers/ottilie", 330, 399)),
        *dusk(WIDTH, HEIGHT, top=120, left=80, right=80),
    )
    scene(
        "minigames/puzzle/back",
        WIDTH,
        HEIGHT,
        planks([(-30, -30), (430, -30), (430, 510), (-30, 510)], 7, "#5d4438", "board5"),
        *dusk(WIDTH, HEIGHT, top=100, left=80, right=80),
    )
    # Each pixel belongs to the nearest of some points; the waves tear the edges. One colour is one piece.
    if "quick" in sys.argv:
        return
    seeds = [
        (70 + 130 * c + chance.uniform(-30, 30), 60 + 120 * r + chance.uniform(-28, 28))
        for r in range(4)
        for c in range(3)
    ]
    colors = [bytes((40 + 17 * i, 230 - 15 * i, 60 + (i * 67) % 180)) for i in range(len(seeds))]
    pixels = bytearray()
    for y in range(HEIGHT):
        for x in range(WIDTH):
            wx = x + 9 * math.sin(y / 17) + 2 * math.sin(y / 7 + x / 23)
            wy = y + 9 * math.sin(x / 15) + 2 * math.sin(x / 8 + y / 19)
            pixels += colors[min(range(len(seeds)), key=lambda i: (wx - seeds[i][0]) ** 2 + (wy - seeds[i][1]) ** 2)]
    subprocess.run(
        [
            "convert",
            "-size",
            f"{WIDTH}x{HEIGHT}",
            "-depth",
            "8",
            "rgb:-",
            "-strip",
            str(ART.parent / "data/gui/minigames/puzzle/mask.png"),
        ],
        input=bytes(pixels),
        check=True,
    )


def boards():
    """What lies behind the games."""
    everywhere = [(-30, -30), (1054, -30), (1054, 798), (-30, 798)]
    inset = (
        lambda x, y, w, h, color, stuff: put(box(x - 16, y - 16, w + 32, h + 32, "#8a6244", "wood5"), 0, 0, cast=(8, 8))
        + box(x, y, w, h, color, stuff)
        + soft(path(f"M{x} {y}h{w}v18h{-w}z", INK, None), 7, 0.6)
    )
    case = (
        area(everywhere, "#4a4652", "metal7")
        + inset(60, 90, 690, 590, "#2f2c3a", "stone5")
        + inset(800, 90, 164, 590, "#5d4438", "wood5")
    )
    scene(
        "backgrounds/mini_gears",
        1024,
        768,
        case,
        "".join(oval(x, y, 11, 11, BRASS, "metal5") for x in (26, 998) for y in (26, 742)),
        *dusk(1024, 768, 160, 140, 140),
    )
    jar_and_lamp = put(jar(150, "#e09a30"), 170, 300, cast=(8, 6)) + put(
        f'<g transform="translate(-66 -198) scale(.55)">{drawn("parts/lantern")}</g>', 868, 600, cast=(8, 6), light=0.75
    )
    scene(
        "backgrounds/mini_pipe",
        1024,
        768,
        planks(everywhere, 15, "#5d7d76", "board2", 0.06),
        inset(260, 216, 504, 336, "#3c2f2c", "wood5"),
        jar_and_lamp,
        *dusk(1024, 768, 160, 140, 140),
    )
    scene(
        "backgrounds/mini_puzzle",
        1024,
        768,
        planks(everywhere, 9, "#7d5a42", "board5", 0.08),
        put(frame(WIDTH + 60, HEIGHT + 60, BRASS, None), 512, 654, cast=(10, 8)),
        *dusk(1024, 768, 160, 140, 140),
    )
    scene(
        "backgrounds/mini_rotamo",
        1024,
        768,
        area(everywhere, "#5a3a4c", "cloth7"),
        inset(256, 128, 512, 512, "#3a2c34", "cloth5"),
        *dusk(1024, 768, 160, 140, 140),
    )
    scene("minigames/progress", 420, 22, box(2, 3, 416, 16, "#e2a447", "paint4", jitter=0), opaque=False)
    scene(
        "minigames/progress_patch",
        440,
        34,
        path("M0 0H440V34H0zM10 6H430V28H10z", "#8a6244", "wood2", 'fill-rule="evenodd"'),
        opaque=False,
    )


if __name__ == "__main__":
    for paint in (wheels, pipes, buttons, portrait, boards):
        paint()
