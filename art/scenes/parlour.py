"""The player's own room: empty, and what he can buy for it. See levels.md."""
from brush import *
from furnishings import *
from treasures import *
import treasures as base

chance.seed(31)
EYE = (600, 290)
GREEN = "#3f625d"

moths = "".join(
    f'<g transform="translate({x} {y})" opacity=".34" fill="#c9a35c"><path d="M0 -3Q-9 -17 -20 -11Q-22 0 -6 3Q-14 12 -7 15Q-2 12 0 5Q2 12 7 15Q14 12 6 3Q22 0 20 -11Q9 -17 0 -3z"/><circle cx="0" cy="-22" r="2"/><circle cx="0" cy="26" r="2"/></g>'
    for i, y in enumerate(range(54, 380, 52))
    for x in range(10 + (i % 2) * 36, 1060, 72)
)
back = [
    area([(-60, -40), (1084, -40), (1084, 400), (-60, 400)], GREEN, "wall7"),
    moths,
    planks([(-60, 372), (1084, 372), (1084, 520), (-60, 520)], 26, "#7b563d", "board2", 0.06),
    *[put(box(x, 398, 122, 84, "#8a6245", "wood5"), 0, 0, cast=(2, 3)) for x in range(-20, 1060, 140)],
    put(box(-60, 364, 1144, 17, "#a1754f", "wood2"), 0, 0, cast=(2, 6)),
    put(box(-60, 494, 1144, 22, "#8a6244", "wood2"), 0, 0, cast=(2, 3)),
    put(box(-60, -30, 1144, 50, "#8a6244", "wood5") + box(-60, 18, 1144, 9, BRASS, "metal2"), 0, 0, cast=(2, 9)),
    planks([(-300, 512), (1500, 512), (2640, 800), (-1440, 800)], 36, "#8f6244", "board2", 0.07),
    soft(path("M-60 506H1084V536H-60z", INK, None), 9, 0.55),
]


def purse():
    """A frame of the one that pours coins in a level."""
    return re.search(r'<g transform="translate\(0 0\)">(.*?)\n</g></g>', drawn("gui/images/purse"), re.S).group(1) + "</g>"


def night_view():
    return (
        path("M-110 -54Q-50 -92 20 -64Q60 -84 110 -60V0H-110z", "#4c4470", None)
        + path("M-110 -30Q-10 -66 110 -26V0H-110z", "#38345c", None)
        + '<circle cx="52" cy="-148" r="15" fill="#ffe9c0"/>'
        + "".join(
            f'<circle cx="{x}" cy="{y}" r="{r}" fill="#fff1da"/>'
            for x, y, r in ((-70, -160, 1.6), (-34, -128, 1.2), (-52, -96, 1.4), (10, -168, 1.3), (80, -104, 1.2))
        )
    )


def fireplace():
    """Its foot at 0;0; the mantel is a surface at -206."""
    stones = "".join(
        box(x + (i % 2) * 20, -190 + i * 27, 42, 25, vary("#a4715a", 0.12), "stone2")
        for i in range(7)
        for x in range(-142, 120, 44)
    )
    hole = path("M-77 0V-66A77 75 0 0 1 77 -66V0z", "#1a1220", None)
    arch = "".join(
        path(
            f"M{math.cos(a) * 76:.1f} {-66 - math.sin(a) * 74:.1f}L{math.cos(a) * 98:.1f} {-66 - math.sin(a) * 94:.1f}L{math.cos(b) * 98:.1f} {-66 - math.sin(b) * 94:.1f}L{math.cos(b) * 76:.1f} {-66 - math.sin(b) * 74:.1f}z",
            vary("#c08a6a", 0.1),
            "stone2",
        )
        for a, b in ((i * math.pi / 9, (i + 0.94) * math.pi / 9) for i in range(9))
    ) + "".join(box(x, y, 22, 31, vary("#c08a6a", 0.1), "stone2") for x in (-98, 76) for y in (-66, -33))
    logs = (
        path("M-48 -4h96q8 -10 0 -20h-96q-8 10 0 20z", "#5a3826", "wood5")
        + path("M-30 -22h66q7 -9 0 -17h-66q-7 8 0 17z", "#6b4630", "wood5")
    )
    return (
        box(-146, -194, 292, 194, "#6a4438", "stone5")
        + f'<g clip-path="url(#breast)">{stones}</g>'
        + hole + arch + logs
        + box(-168, -206, 336, 20, "#a1754f", "wood5")
        + box(-156, -188, 312, 10, "#7b563d", "wood2")
        + box(-160, -4, 320, 14, "#8b7a78", "stone2")
    )


def fire():
    """In front of the light that it gives."""
    return "".join(
        path(f"M{x} -30q-{w} -{h * .4:.0f} 0 -{h}q{w} {h * .5:.0f} 3 {h}z", c, None)
        for x, w, h, c in (
            (-30, 18, 44, "#e0702a"), (0, 24, 78, "#e0702a"), (28, 18, 52, "#e0702a"),
            (-20, 12, 40, "#f3a83c"), (4, 17, 58, "#f3a83c"), (24, 11, 36, "#f3a83c"),
            (2, 10, 36, "#ffe9a6"), (-14, 6, 20, "#ffe9a6"), (20, 6, 20, "#ffe9a6"),
        )
    ) + soft(path("M-60 -10H60V-30H-60z", "#ff9a40", None), 8, 0.5, "screen")


material("stone2")
breast = '<clipPath id="breast"><path d="M-146 -194H146V0H-146z"/></clipPath>'
far = [
    put(bay_window(196, 190, view=night_view()), 362, 296, cast=(8, 8)),
    f'<g transform="translate(238 54)">{put(curtain(58, 262, "#a4503f", 3), 0, 0, cast=(6, 4))}</g>',
    f'<g transform="translate(430 54)">{put(curtain(58, 262, "#a4503f", 3), 0, 0, cast=(6, 4))}</g>',
    put(box(222, 48, 282, 11, BRASS, "metal2"), 0, 0, cast=(3, 5)),
    put(shelves(176, 446, 5, "#8a6244"), 92, 532, cast=(12, 6), light=0.95),
    put(fireplace(), 640, 524, cast=(12, 6)),
    put(at(drawn("parts/cat"), 0.6), 574, 476, mirror=True, cast=(6, 5)),
]
heights = [532 + y for y in shelf_heights(446, 5)]
far += [
    put(book_row(132, 56), 26, heights[0], light=0.9, cast=(3, 2)),
    put(books(4, 58), 58, heights[1], light=0.9, cast=(3, 2)),
    put(vase(56, "#5f82ad"), 132, heights[1], light=0.9, cast=(3, 2)),
    put(book_row(96, 58), 26, heights[2], light=0.9, cast=(3, 2)),
    put(jar(44, "#7b4a78"), 146, heights[2], light=0.9, cast=(3, 2)),
    put(frame(54, 46, BRASS, "sea"), 60, heights[3], light=0.9, cast=(3, 2)),
    put(books(3, 54), 130, heights[3], light=0.9, cast=(3, 2)),
    put(basket(96, 42), 92, heights[4], light=0.85, cast=(3, 2)),
]
front = [
    # the sill of the stage, with the purse
    put(box(-40, 706, 1104, 90, "#5d4033", "wood7") + box(-40, 702, 1104, 9, "#a1754f", "wood2"), 0, 0, cast=(0, -6)),
    put(at(purse(), 0.64), 440, 709, cast=(6, 5)),
]
light = [
    glow(640, 430, 380, 260, "#f09a48", 0.3),
    glow(640, 560, 420, 130, "#f0a050", 0.42),
    glow(362, 220, 220, 200, "#8f96d8", 0.22),
    glow(840, 260, 330, 330, "#e2a447", 0.3),
    *dusk(1024, 768, top=200, left=170, right=150, strength=0.5),
    put(fire(), 640, 524, cast=None),
]

def sale_panel():
    """A stall with six shelves; its awning hangs over the uppermost."""
    w, first, apart = 200, 36, 120
    shelves_ = "".join(
        box(8, first + i * apart + 84, w - 16, 10, INK, None, 'opacity=".4"')
        + box(4, first + i * apart + 74, w - 8, 12, vary("#b08457", 0.05), "wood2")
        + put(
            path(f"M54 {first + i * apart + 88}L146 {first + i * apart + 87}L{147 if i % 2 else 145} {first + i * apart + 112}L53 {first + i * apart + 113}z", "#f0e0bb", "paper2")
            + "".join(f'<circle cx="{x}" cy="{first + i * apart + 92}" r="2" fill="#8b5a2c"/>' for x in (59, 141)),
            0, 0, cast=(2, 3),
        )
        for i in range(6)
    )
    stripes = "".join(
        path(f"M{x} -10H{x + 25}V26q-12 15 -25 0z", "#b5483e" if i % 2 else "#f0e0bb", "cloth3")
        for i, x in enumerate(range(0, 200, 25))
    )
    lit = "".join(glow(w / 2, first + i * apart + 40, 96, 44, "#ffc870", 0.42) for i in range(6))
    return (
        planks([(0, -20), (w, -20), (w, 790), (0, 790)], 6, "#46303a", "board2", 0.07)
        + lit
        + shelves_
        + box(-6, -20, 14, 820, "#8f6244", "board2")
        + put(box(w - 12, -20, 12, 820, "#a1754f", "board2"), 0, 0, cast=(-5, 2))
        + put(box(0, 758, w, 40, "#8f6244", "wood3"), 0, 0, cast=(0, -4))
        + put(stripes, 0, 0, cast=(3, 7))
    )


# Where the treasures stand. Those of a row replace each other.
TREASURES = [
    (paper_moon, ship_lamp, chandelier),
    (pips_drawing, sea_painting, captain_ottilie),
    (music_box, gramophone, piano),
    (cactus, fern, orange_tree),
    (stool, rocking_chair, wing_chair),
    (rag_rug, striped_rug, flying_carpet),
]
PLACES = [
    (860, 20, "north"),
    (640, 306, "center"),
    (362, 548, "south"),
    (938, 548, "south"),
    (866, 664, "south"),
    (600, 614, "south"),
]


def cut_out(name, content, *how):
    """Makes the picture as large as what is on it; where that was on the screen."""
    scene(f"trophy/{name}", 1024, 768, content, opaque=False)
    picture = f"/tmp/{name.split('/')[-1]}.png" if "quick" in sys.argv else ART.parent / f"data/gui/trophy/{name}.png"
    x, y = subprocess.run(["convert", picture, "-format", "%@", "info:"], capture_output=True, check=True, text=True).stdout.split("+")[1:]
    subprocess.run(["convert", picture, "-trim", "+repage", *how, "-strip", picture], check=True)
    return f"{x};{y}"


def treasures():
    """Paints them and tells the skin where they are."""
    skin = ART.parent / "data/common_skin.xml"
    for row, (x, y, how) in zip(TREASURES, PLACES):
        for piece in row:
            name = piece.__name__
            chance.seed(name)
            pos = cut_out(name, put(piece(), x, y, cast=(9, 5)))
            print(name, pos)
            skin.write_text(re.sub(rf'(fname="{name}" .*?pos=")[^"]*', rf"\g<1>{pos}", skin.read_text()))
            if "quick" not in sys.argv:
                chance.seed(name)
                base.shining = False
                # For the shelf, above its price. Lamps come without most of what they hang from.
                shown = put(piece(), x, y - 68 * (how == "north"), cast=(5, 4))
                shelf = ["-background", "none", "-gravity", how, "-extent", "104x78", "-gravity", "north", "-extent", "104x118"]
                cut_out(f"icons/{name}", shown, "-resize", "104x78", *shelf)
                base.shining = True


if __name__ == "__main__":
    if "treasures" not in sys.argv:
        scene("backgrounds/trophy-room", 1024, 768, f"<defs>{breast}</defs>", *back, *far, *front, *light)
    if "room" not in sys.argv:
        treasures()
    chance.seed(5)
    scene("trophy/buy_interface", 200, 768, sale_panel(), opaque=False)
