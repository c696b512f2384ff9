"""The four mini games: the tower's wheels, pipes for honey, the torn portrait and a tray of buttons."""
from xml.etree import ElementTree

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
    shape = f"M{'L'.join(outline)}z{holes}"
    shadow = soft(f'<path d="{shape}" fill="{INK}" fill-rule="evenodd"/>', 3, 0.75)
    body = (
        path(shape, color, "metal5", 'fill-rule="evenodd"')
        + oval(0, 0, 15, 15, shade(color, 1.2), "metal2")
        + oval(0, 0, 6, 6, INK, None)
    )
    return size, at(size / 2, size / 2, body), at(size / 2 + 8, size / 2 + 8, shadow)


def wheels():
    for teeth, color, spokes in (
        (8, "#c3663c", 0),
        (10, "#4f8f88", 3),
        (12, BRASS, 4),
        (14, "#8a5a86", 5),
        (18, "#8f94a2", 6),
    ):
        size, drawing, shadow = wheel(teeth, color, spokes)
        cut_out(f"gears/wheel{teeth}", size, size, drawing)
        cut_out(f"gears/wheel{teeth}_shadow", size + 16, size + 16, shadow)
    axis = oval(20, 20, 14, 14, "#5b5f6a", "metal5") + oval(20, 20, 6, 6, "#a4acb8", "metal2")
    cut_out("gears/axis", 40, 40, axis)
    cut_out("gears/axis_busy", 40, 40, oval(20, 20, 18, 18, "#ffd27a", None, 'opacity=".55"') + axis)


# Pipes. A piece is turned as a picture, too, so its light must be the same from all sides: it shines in the middle.
CELL = 84
PIPES = {
    "line": ["M0 42H84"],
    "corner": ["M42 0Q42 42 84 42"],
    "tee": ["M0 42H84", "M42 42V84"],
    "source": ["M0 42H84"],
    "lamp": ["M0 42H84"],
}
COPPER = (("#4a2620", 33), ("#8a4b2c", 30), ("#b86a38", 26), ("#dc9a5c", 21), ("#a85c34", 18))
HONEY = (("#7a4a1c", 14), ("#e09a2c", 12), ("#f5b840", 9), ("#ffe08a", 4))
EMPTY = (("#2f1f22", 14), ("#4a3532", 12), ("#5d4640", 7), ("#80665a", 2.5))


def tube(routes, honey):
    """Copper with a window of glass all along."""
    return "".join(
        line(route, color, width).replace("round", "butt", 1)
        for color, width in (*COPPER, *(HONEY if honey else EMPTY))
        for route in routes
    )


def collar(x, y, turn):
    """The ring at a pipe's end, reaching inwards from the edge of its cell."""
    bands = ((42, "#4a2620", 0, 11), (40, "#a8682c", 1, 9), (38, "#d9983f", 1.8, 7), (36, "#f6cf7a", 3.6, 3))
    return at(
        x,
        y,
        "".join(
            f'<rect x="{start}" y="{-tall / 2}" width="{wide}" height="{tall}" rx="3" fill="{color}"/>'
            for tall, color, start, wide in bands
        ),
        turn,
    )


COLLARS = {"l": (0, 42, 0), "u": (42, 0, 90), "r": (84, 42, 180), "d": (42, 84, 270)}
ENDS = {"line": "lr", "corner": "ur", "tee": "lrd", "source": "lr", "lamp": "lr"}


def pipe(kind, honey=False):
    return tube(PIPES[kind], honey or kind == "source") + "".join(collar(*COLLARS[end]) for end in ENDS[kind])


def turned(kind, turns, size=CELL, scale=1.0, honey=False):
    """A piece that is lifted is larger, and darkens what is under it."""
    shade_below = "".join(line(route, INK, 44).replace("round", "butt", 1) for route in PIPES[kind])
    below = soft(f'<path d="M-10 -10H94V94H-10z" fill="none"/>{shade_below}', 5, 0.7) if scale > 1 else ""
    return f'<g transform="translate({size / 2} {size / 2}) rotate({turns * 90}) scale({scale}) translate(-42 -42)">{below}{pipe(kind, honey)}</g>'


LANTERN = (78, -172)  # from the middle of the lamp's cell to the lantern's upper left corner


def lantern(lit):
    """The lantern with its feed pipe, seen from the middle of the cell beside it."""
    drawing = drawn("parts/lantern")
    if not lit:
        drawing = re.sub(r'<path (filter="url\(#blur5\)" fill="#fff3bd"|fill="url\(#flame\)"|fill="#fffdf0" d="M121)[^>]*>', "", drawing)
        drawing = drawing.replace("url(#inside)", "#5c5560")
    x, y = LANTERN
    feed = tube([f"M42 0H{x + 26}"], lit)
    light = glow(x + 66, y + 106, 130, 130, "#ffc45c", 0.75, "normal") if lit else ""
    return light + feed + f'<g transform="translate({x} {y}) scale(.55)">{drawing}</g>'


def pipes():
    frames, lifted, room = 8, 96, 136  # in between, its corners reach out
    larger = lifted / CELL
    for kind in PIPES:
        cut_out(f"pipe/{kind}_down", CELL, CELL, turned(kind, 0))
        if kind == "lamp":  # the honey has arrived
            cut_out("pipe/lamp_activation", 440, 460, at(220, 230, lantern(True) + at(-42, -42, pipe(kind, True))))
            continue
        cut_out(f"pipe/{kind}_activation", CELL, CELL, turned(kind, 0, honey=True))
        if kind == "source":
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
    "ivory": (
        path("M-25 -6Q-26 -15 -12 -13H12Q26 -15 25 -4V6Q26 15 12 13H-12Q-26 15 -25 6z", "#e9dcc0", "paint4")
        + line("M-19 -6Q0 -9 19 -6", "#fffaf0", 2, 'opacity=".8"'),
        "#5a3a5c",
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


# The torn pictures and their pieces.


def torn_picture(folder, width, height, columns, rows, *content):
    """The picture, what is seen where it is missing, and the mask that tears it."""
    scene(f"minigames/{folder}/picture", width, height, *content)
    everywhere = [(-30, -30), (width + 30, -30), (width + 30, height + 30), (-30, height + 30)]
    scene(
        f"minigames/{folder}/back",
        width,
        height,
        planks(everywhere, 7, "#5d4438", "board5"),
        *dusk(width, height, top=100, left=80, right=80),
    )
    # Each pixel belongs to the nearest of some points; the waves tear the edges. One colour is one piece.
    if "quick" in sys.argv:
        return
    wide, high = width / columns, height / rows
    seeds = [
        (wide * (c + 0.5 + chance.uniform(-0.22, 0.22)), high * (r + 0.5 + chance.uniform(-0.22, 0.22)))
        for r in range(rows)
        for c in range(columns)
    ]
    colors = [bytes((40 + 9 * i, 230 - 8 * i, 60 + (i * 67) % 180)) for i in range(len(seeds))]
    pixels = bytearray()
    for y in range(height):
        for x in range(width):
            wx = x + 9 * math.sin(y / 17) + 2 * math.sin(y / 7 + x / 23)
            wy = y + 9 * math.sin(x / 15) + 2 * math.sin(x / 8 + y / 19)
            pixels += colors[min(range(len(seeds)), key=lambda i: (wx - seeds[i][0]) ** 2 + (wy - seeds[i][1]) ** 2)]
    mask = ART.parent / f"data/gui/minigames/{folder}/mask.png"
    subprocess.run(
        ["convert", "-size", f"{width}x{height}", "-depth", "8", "rgb:-", "-strip", str(mask)],
        input=bytes(pixels),
        check=True,
    )


PORTRAIT = 400, 480
POSTCARD = 480, 360


def portrait():
    chance.seed(2)  # no piece has splinters
    width, height = PORTRAIT
    torn_picture(
        "puzzle",
        width,
        height,
        3,
        4,
        fade("M-30 -30H430V510H-30z", "#6f8068", "#3f5048", 0, 0, 0, 480),
        path("M-30 330Q120 250 240 300T430 270V520H-30z", "#56684e", "paint7"),
        glow(200, 210, 260, 260, "#ffd98a", 0.5),
        at(200, 486, picture("quests/talkers/ottilie", 330, 399)),
        *dusk(width, height, top=120, left=80, right=80),
    )


def postcard():
    """Greetings from the sea."""
    chance.seed(5)
    width, height = POSTCARD
    wave = lambda y, color, dip: path(
        f"M-30 {y}" + "".join(f"q30 {dip} 60 0t60 0" for _ in range(5)) + f"V400H-30z", color, "paint4"
    )
    gull = lambda x, y, s: at(x, y, line("M-14 -5Q-7 -10 0 0Q7 -10 14 -5", "#fff6e4", 3), 0, s)
    lighthouse = (
        path("M-17 0L-11 -118H11L17 0z", "#efdfbd", "paint4")
        + "".join(path(f"M{-16 + k * 2} {-14 - 40 * k}L{-14 + k * 2} {-34 - 40 * k}H{14 - k * 2}L{16 - k * 2} {-14 - 40 * k}z", "#b5483e", "paint2") for k in range(3))
        + box(-15, -126, 30, 9, "#5a3a3c", "metal2")
        + box(-8, -146, 16, 21, "#ffe08a", "paint2")
        + path("M-13 -145L0 -162L13 -145z", "#b5483e", "paint2")
    )
    torn_picture(
        "postcard",
        width,
        height,
        6,
        4,
        fade("M-30 -30H510V230H-30z", "#5a6a9a", "#f6b878", 0, 0, 0, 210),
        *(soft(oval(x, y, rx, 9, "#ffdcb0", None), 5, 0.7) for x, y, rx in ((90, 60, 70), (170, 74, 50), (330, 44, 60))),
        '<circle cx="250" cy="176" r="42" fill="#ffe6a8"/>',
        glow(250, 176, 190, 150, "#ffd07a", 0.8),
        wave(190, "#3f7a88", 6),
        path("M350 210Q380 160 430 164T520 196V240H340z", "#5d6a4a", "paint5"),
        at(428, 172, lighthouse),
        glow(428, 36, 90, 60, "#ffe9a6", 0.8),
        at(150, 236, picture("objects/sailboat", 105, 105)),
        wave(226, "#4f8f94", 7),
        line("M215 214H290M226 224H276M236 234H268", "#ffe9b0", 3, 'opacity=".8"'),
        wave(262, "#7fb3a6", 8),
        path("M-30 304Q90 274 220 296T510 284V400H-30z", "#e2c08a", "paint7"),
        at(92, 352, picture("objects/umbrella", 130, 130), -8),
        at(312, 346, picture("objects/shell", 46, 46), 12),
        at(214, 340, picture("objects/top_hat", 70, 70), -6),
        at(398, 352, picture("objects/watering_can", 74, 74)),
        gull(318, 92, 1),
        gull(352, 74, 0.7),
        gull(66, 120, 0.8),
        *dusk(width, height, top=60, left=50, right=50, strength=0.35),
    )


# What lies behind the games.
EVERYWHERE = [(-30, -30), (1054, -30), (1054, 798), (-30, 798)]
GAMES = ElementTree.parse(ART.parent / "data/logic/levels/mini_games.xml")


def pair(text):
    """What the games read as "x;y"."""
    return [float(number) for number in text.split(";")]


def board(name, *content):
    if WANTED and name not in WANTED and "boards" not in WANTED:
        return
    scene(f"backgrounds/{name}", 1024, 768, *content, *dusk(1024, 768, 160, 140, 140))


def inset(x, y, w, h, color, stuff, rail="#8a6244"):
    return (
        put(box(x - 16, y - 16, w + 32, h + 32, rail, "wood5"), 0, 0, cast=(8, 8))
        + box(x, y, w, h, color, stuff)
        + soft(path(f"M{x} {y}h{w}v18h{-w}z", INK, None), 7, 0.6)
    )


def pipe_board(name, game, jar_scale):
    cells = GAMES.find(f"{game}/board")
    x, y = pair(cells.get("pos"))
    rows, columns = map(int, pair(cells.get("rows_cols")))
    outside = ""
    for cell in cells:
        kind = cell.get("element_id")
        if kind not in ("source", "lamp"):
            continue
        row, column = map(int, cell.tag.split("_")[1:])
        cx, cy = x + CELL * (column + 0.5), y + CELL * (row + 0.5)
        if kind == "lamp":
            outside += put(at(cx, cy, lantern(False)), 0, 0, cast=(8, 6))
        else:
            jar = f'<g transform="scale({jar_scale}) translate(-33 -60)">{drawn("gui/objects/honey_jar")}</g>'
            feed = put(tube([f"M{x - 92} {cy}H{x + 4}"], True) + f'<path d="M{x} {cy - 20}v40" fill="none"/>', 0, 0, cast=(6, 6))
            outside += feed + put(at(x - 96, cy, jar), 0, 0, cast=(8, 6))
    sockets = "".join(
        f'<rect x="{x + CELL * c + 5}" y="{y + CELL * r + 5}" width="{CELL - 10}" height="{CELL - 10}" rx="9" fill="#1d1216" opacity=".32"/>'
        f'<path d="M{x + CELL * c + 14} {y + CELL * (r + 1) - 5}h{CELL - 28}" stroke="#a07a64" stroke-width="1.5" opacity=".35"/>'
        for r in range(rows)
        for c in range(columns)
    )
    board(
        name,
        planks(EVERYWHERE, 15, "#5d7d76", "board2", 0.06),
        inset(x, y, columns * CELL, rows * CELL, "#463530", "wood5"),
        sockets,
        outside,
    )


def button_board(name, game):
    tray = GAMES.find(f"{game}/board")
    (x, y), (rows, columns) = pair(tray.get("pos")), pair(tray.get("rows_cols"))
    right, bottom = SLOT
    board(
        name,
        area(EVERYWHERE, "#5a3a4c", "cloth7"),
        inset(x, y, columns * 64, rows * 64, "#3a2c34", "cloth5"),
        put(box(right - 430, bottom - 32, 440, 42, "#8a6244", "wood5"), 0, 0, cast=(5, 5)),
        f'<rect x="{right - 420}" y="{bottom - 22}" width="420" height="22" rx="3" fill="#2b1a22"/>',
    )


SLOT = 722, 722  # the lower right corner of what fills as buttons are taken


def progress():
    """The bar, and what covers it while it is still outside of its slot: the board itself."""
    right, bottom = SLOT
    gloss = path("M6 5H414V9H6z", "#fff1c0", None, 'opacity=".5"')
    scene("minigames/progress", 420, 22, box(1, 1, 418, 20, "#e2a447", "paint4", jitter=0) + gloss, opaque=False)
    folder = ART.parent / "data/gui"
    cover = ["-crop", f"{right - 420}x{bottom}+0+0", "+repage", "-alpha", "set", "-channel", "A"]
    hole = ["-region", f"{right - 420}x{bottom - 30}+0+0", "-evaluate", "set", "0", "+region"]
    subprocess.run(
        ["convert", folder / "backgrounds/mini_rotamo.jpg", *cover, *hole, "-strip", folder / "minigames/progress_patch.png"],
        check=True,
    )


def dial(radius):
    """The face of a clock around the last wheel."""
    marks = "".join(
        f'<path d="M0 {-radius + 5}v{13 if i % 3 else 19}" stroke="#4a2f2a" stroke-width="{3 if i % 3 else 6}" transform="rotate({30 * i})"/>'
        for i in range(12)
    )
    return oval(0, 0, radius + 9, radius + 9, BRASS, "metal5") + oval(0, 0, radius, radius, "#e9dcc0", "paper4") + marks


def winder(radius):
    """Here it is wound up: an arrow tells which way the first wheel turns."""
    r = radius - 11
    return (
        oval(0, 0, radius, radius, "#7b3f38", "paint5")
        + line(f"M{-r * .77:.0f} {-r * .64:.0f}A{r} {r} 0 0 1 {r * .77:.0f} {-r * .64:.0f}", "#f3cf7a", 5)
        + path(f"M{r * .77 + 12:.0f} {-r * .64 + 13:.0f}l-19 -5l13 -14z", "#f3cf7a", None)
    )


def gear_board(name, game):
    clockwork = GAMES.find(game)

    def end(which):
        """Where the wheel is, and how large."""
        wheel_there = clockwork.find(f"ends/{which}")
        teeth = int(clockwork.find(f"gears/gear{wheel_there.get('gear')}").get("n"))
        x, y = pair(clockwork.find("points").get(f"point{wheel_there.get('point')}"))
        return x, y, teeth * (FOOT + GAP) / (2 * math.pi) + HIGH

    x0, y0, radius0 = end("start")
    x1, y1, radius1 = end("finish")
    board(
        name,
        area(EVERYWHERE, "#4a4652", "metal7"),
        inset(44, 84, 712, 600, "#2f2c3a", "stone5"),
        inset(804, 84, 164, 600, "#5d4438", "wood5"),
        put(at(x0, y0, winder(radius0 + 24)), 0, 0, cast=(4, 4)),
        put(at(x1, y1, dial(radius1 + 26)), 0, 0, cast=(4, 4)),
    )


def boards():
    pipe_board("mini_pipe", "pipe_honey", 1.8)
    pipe_board("mini_pipe_lamps", "pipe_lamps", 2)
    gear_board("mini_gears", "gears_clock")
    gear_board("mini_gears_gate", "gears_gate")
    for name, (width, height), color in (("mini_puzzle", PORTRAIT, "#7d5a42"), ("mini_postcard", POSTCARD, "#6b5a4a")):
        board(
            name,
            planks(EVERYWHERE, 9, color, "board5", 0.08),
            put(box(482 - width / 2, 354 - height / 2, width + 60, height + 60, "#7b4434", "wood7"), 0, 0, cast=(10, 8)),
            at(512, 395 + height / 2, frame(width + 22, height + 22, BRASS, None)),
        )
    button_board("mini_rotamo", "rotamo_buttons")
    button_board("mini_rotamo_basket", "rotamo_basket")
    progress()


def edge():
    """The frame around every mini game and around what is seen from near; its corners are cut to size."""
    wide, high, rail = 1024, 768, 24
    rails = [
        (0, 0, rail, high),
        (wide - rail, 0, rail, high),
        (0, 0, wide, rail),
        (0, high - rail, wide, rail),
    ]
    shadow = f"M0 0H{wide}V{high}H0zM{rail} {rail}V{high - rail}H{wide - rail}V{rail}z"
    corners = "".join(
        at(x, y, path("M-4 -4H54Q58 12 46 22Q26 26 22 46Q12 58 -4 54z", BRASS, "metal5") + oval(14, 14, 5, 5, "#8a5a2c", "metal2"), turn)
        for x, y, turn in ((0, 0, 0), (wide, 0, 90), (wide, high, 180), (0, high, 270))
    )
    scene(
        "backgrounds/dyn_obj_frame",
        wide,
        high,
        soft(f'<path d="{shadow}" fill="{INK}" fill-rule="evenodd"/>', 7, 0.75),
        *(box(x, y, w, h, "#8a5a3c", "wood5" if w > h else "board5", jitter=0.3, bow=0) for x, y, w, h in rails),
        corners,
        opaque=False,
    )


WANTED = [word for word in sys.argv[1:] if word != "quick"]  # the names of boards or of these functions
if __name__ == "__main__":
    for paint in (wheels, pipes, buttons, portrait, postcard, boards, edge):
        if not WANTED or paint.__name__ in WANTED or paint is boards:
            paint()
