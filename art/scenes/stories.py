"""What is told between the levels: the comic at the start, the scenes, the credits, and what grows before the map."""
from brush import *
from furnishings import *

chance.seed(12)
WIDE, HIGH = 640, 440  # of a picture in the comic


def at(x, y, content, scale=1.0, turn=0.0, more=""):
    return f'<g transform="translate({x} {y}) rotate({turn}) scale({scale})" {more}>{content}</g>'


def thing(name, x, y, scale=1.0, turn=0.0, light=1.0, cast=(4, 5)):
    """A thing to find, its upper left corner at x;y."""
    return put(at(0, 0, drawn(f"gui/objects/{name}"), scale, turn), x, y, light=light, cast=cast)


def talker(name, x, y, scale=1.0, light=1.0, tint=None, cast=(7, 7)):
    """Small ones are the finished picture: the cloth would be too coarse for them."""
    face = drawn(f"gui/quests/talkers/{name}") if scale > 1 else at(120, 290, picture(f"quests/talkers/{name}", 240, 290))
    return put(face, x, y, scale, light=light, tint=tint, cast=cast)


def veil(width, height, color, strength, mode="multiply"):
    return f'<path d="M-30 -30H{width + 30}V{height + 30}H-30z" fill="{color}" opacity="{strength}" style="mix-blend-mode:{mode}"/>'


def sparks(*places):
    return "".join(
        f'<circle cx="{x}" cy="{y}" r="{r}" fill="#fff1c8"/>' + glow(x, y, r * 6, r * 6, "#ffc860", 0.7)
        for x, y, r in places
    )


def strip(name, *content):
    """A picture of the comic, with its white edge."""
    rim = f"M-30 -30H{WIDE + 30}V{HIGH + 30}H-30zM12 11L{WIDE - 11} 13L{WIDE - 13} {HIGH - 12}L13 {HIGH - 11}z"
    scene(
        f"comics/start/{name}",
        WIDE,
        HIGH,
        *content,
        f'<path d="M12 11L{WIDE - 11} 13L{WIDE - 13} {HIGH - 12}L13 {HIGH - 11}z" fill="none" stroke="#2b1a22" stroke-width="5"/>',
        path(rim, "#f3e6c8", None, 'fill-rule="evenodd"'),
    )


def lantern_off():
    """The lantern without its flame."""
    light = drawn("parts/lantern")
    for bright, dull in (
        ("#ffe9a6", "#6d6a78"), ("#fbc860", "#5c5868"), ("#e08c35", "#4c4658"), ("#8d3f24", "#38304a"),
        ("#ffd766", "#4c4658"), ("#fff6cf", "#4c4658"), ("#ffc04d", "#4c4658"), ("#fff3bd", "#4c4658"),
    ):
        light = light.replace(bright, dull)
    return re.sub(r'<path fill="#fffdf0" d="M121.*?/>', "", light)


def snuffer(color=BRASS):
    """A bell on a long handle, to put lights out with; the bell's mouth is at 0;0."""
    return (
        line("M0 -44Q30 -66 150 -62", shade(color, 0.8), 8)
        + path("M6 -50Q60 -74 150 -68q8 6 0 12Q70 -60 8 -38z", color, "metal3")
        + path("M-8 -52q8 -8 16 0Q16 -24 24 -2Q0 8 -24 -2Q-16 -24 -8 -52z", color, "metal5")
        + oval(0, -1, 23, 5, shade(color, 0.45), None)
    )


def backdrop(name, x, y, width):
    """A part of a level's scene; the scene is made so wide, and its upper left corner stands at x;y."""
    return at(x + width / 2, y + width * 0.48, picture(f"objects/{name}", width, width * 0.48))


def comic():
    strip(
        "image0",
        backdrop("attic", -260, -70, 1150),
        put(trunk(290, 150), 430, 452),
        put(drawn("parts/lantern"), 348, 60, 0.68, cast=(6, 6)),
        glow(430, 190, 330, 300, "#ffb347", 0.75),
        glow(430, 190, 120, 120, "#ffe9a6", 0.6),
        talker("ottilie", 46, 168, 0.98),
        talker("pip", 500, 60, 0.52),
        sparks((300, 90, 2), (560, 40, 2), (330, 250, 1.6), (610, 250, 2), (290, 170, 1.4)),
    )
    flying = [("sock", 50, 300, 0.8, -24), ("golden_key", 130, 190, 0.8, 30), ("umbrella", 470, 290, 0.8, 24),
              ("teapot", 510, 170, 0.6, -16), ("sock_red", 240, 350, 0.62, 16)]
    strip(
        "image1",
        at(320, 594, picture("backgrounds/house-night", 819, 614)),
        soft(path("M250 110L-60 330L120 480H520L700 330L390 110z", "#ffc860", None), 22, 0.4, "screen"),
        at(320, 216, picture("buttons/levels/attic_lit-normal-active", 152, 114)),
        glow(320, 150, 230, 170, "#ffb347", 0.7),
        *(soft(line(f"M{x + 36} {y + 36}Q{(x + 320) / 2 + 40} {(y + 100) / 2} 320 170", "#ffe9a6", 5), 3, 0.55, "screen") for _, x, y, _, _ in flying),
        *(thing(name, x, y, s, t) for name, x, y, s, t in flying),
        sparks((110, 240, 2.4), (200, 130, 2), (420, 180, 2.2), (500, 80, 2), (250, 250, 2), (380, 300, 2)),
    )
    strip(
        "image2",
        backdrop("attic", -260, -70, 1150),
        veil(WIDE, HIGH, "#28305e", 0.86),
        put(trunk(290, 150), 300, 452, light=0.5, tint=(0.36, 0.4, 0.66)),
        put(lantern_off(), 224, 96, 0.62, tint=(0.42, 0.46, 0.72), cast=(6, 6)),
        soft(line("M300 92Q276 66 300 44T292 -10", "#c8cbe4", 9), 4, 0.6),
        put(
            path("M196 -100Q236 -128 420 -120V-8Q260 -2 204 -36z", "#3f7a78", "cloth7")
            + path("M186 -96Q198 -112 214 -104L224 -34Q206 -26 194 -36z", "#efdfbd", "cloth3")
            + path("M134 -88Q160 -104 192 -92L198 -44Q164 -34 140 -46Q124 -62 134 -88z", "#ecc0a0", "paint7")
            + snuffer()
            + path("M138 -78q18 -8 30 2M136 -64q20 -8 32 2M140 -52q16 -6 28 2", "none", None, 'stroke="#a87458" stroke-width="3" stroke-linecap="round"'),
            312, 128, tint=(0.5, 0.52, 0.78), cast=(6, 8),
        ),
        talker("pip", 40, 230, 0.6, tint=(0.5, 0.54, 0.82)),
        glow(112, 296, 70, 50, "#fff6e0", 0.3),
    )
    strip(
        "image3",
        at(320, 452, picture("backgrounds/house-dusk", 660, 495)),
        veil(WIDE, HIGH, "#ffb98a", 0.3, "soft-light"),
        planks([(-30, 300), (WIDE + 30, 296), (WIDE + 30, HIGH + 30), (-30, HIGH + 30)], 1, "#9a7050", "wood7", 0),
        *(line(f"M-20 {y}Q320 {y - 4} 660 {y}", "#4a2c28", 2.4, 'opacity=".6"') for y in (340, 390)),
        thing("envelope", 168, 196, 3.1, -5, cast=(10, 12)),
        thing("golden_key", 466, 300, 1.35, 34, cast=(7, 9)),
        thing("snail", 40, 318, 0.9),
        glow(300, 250, 330, 240, "#ffd9a0", 0.3),
    )


def sheet(width=660, height=128):
    """The paper under a scene's text; its middle is at 0;0."""
    w, h = width / 2, height / 2
    return put(path(f"M{-w} {-h + 5}Q0 {-h - 8} {w} {-h}Q{w - 6} 0 {w + 3} {h}Q0 {h - 8} {-w - 2} {h - 2}Q{-w + 8} 0 {-w} {-h + 5}z", "#efdfbd", "paper5"), 0, 0, cast=(6, 8))


def clue():
    """What lay behind the looking-glass."""
    scene(
        "story/snuffer",
        1024,
        768,
        soft(backdrop("hall", -300, -60, 1640), 3),
        veil(1024, 768, "#3a2450", 0.6),
        planks([(-30, 470), (1054, 462), (1054, 800), (-30, 800)], 1, "#7a5038", "wood7", 0),
        *(line(f"M-20 {y}Q512 {y - 8} 1044 {y}", "#2b1a22", 3, 'opacity=".5"') for y in (540, 624, 720)),
        put(cushion(400, 120, "#7b2f3a"), 470, 560, cast=(16, 14)),
        put(at(0, 0, snuffer(), 2.5) + '<text x="166" y="-146" font-family="URW Bookman" font-weight="bold" font-size="26" fill="#6b3a1e" transform="rotate(-3 166 -146)">O.</text>', 350, 500, cast=(10, 12)),
        talker("pip", 730, 250, 1.15),
        thing("magnifier", 620, 330, 1.5, 10, cast=(8, 10)),
        put(candle_stump(), 130, 560, 1.7, cast=(12, 8)),
        glow(130, 390, 420, 360, "#ffb347", 0.7),
        glow(470, 440, 380, 220, "#ffd9a0", 0.35),
        *dusk(1024, 768, top=200, left=60, right=240, strength=0.7),
        at(512, 690, sheet()),
    )


def candle_stump():
    return (
        oval(0, -5, 34, 9, BRASS, "metal3")
        + box(-11, -62, 22, 58, "#f3e6c8", "paint5")
        + path("M0 -100C6 -86 13 -82 8 -70Q0 -62 -8 -70C-13 -82 -2 -86 0 -100z", "#ffd766", None)
        + path("M0 -86C3 -80 6 -78 3 -71Q0 -68 -3 -71C-6 -78 -1 -80 0 -86z", "#fffdf0", None)
    )


def shore():
    """Ottilie by the sea."""
    waves = "".join(
        line(f"M{x} {y}q{w / 2} {-5} {w} 0", "#cfe0f0", 2.4, f'opacity="{chance.uniform(.12, .4):.2f}"')
        for x, y, w in ((chance.uniform(-40, 1000), chance.uniform(392, 560), chance.uniform(40, 130)) for _ in range(60))
    )
    house = (
        path("M-30 0V-40L0 -66L30 -40V0z", "#4a3a5c", "paint2")
        + path("M-58 0V-62L-46 -88L-34 -62V0z", "#43345a", "paint2")
        + box(-9, -46, 18, 16, "#ffe9a6", None)
    )
    scene(
        "story/shore",
        1024,
        768,
        fade("M-30 -30H1060V420H-30z", "#1c2450", "#c98a94", 0, 0, 0, 400),
        *(
            f'<circle cx="{chance.uniform(0, 1024):.0f}" cy="{chance.uniform(0, 260):.0f}" r="{chance.uniform(.7, 2.2):.1f}" fill="#fff6dc" opacity="{chance.uniform(.3, 1):.2f}"/>'
            for _ in range(110)
        ),
        *(soft(f'<ellipse cx="{x}" cy="{y}" rx="{w}" ry="{w * .1}" fill="#e8b0b0"/>', 12, 0.35) for x, y, w in ((220, 250, 170), (640, 300, 150), (900, 210, 120))),
        path("M520 390Q640 330 730 318Q830 290 930 330T1060 352V400H520z", "#4e456e", "paint5"),
        put(house, 800, 312, 1.0, cast=None),
        fade("M-30 384H1060V640H-30z", "#6a6a9a", "#27386a", 0, 384, 0, 600),
        waves,
        soft("".join(f'<ellipse cx="{800 + dx}" cy="{y}" rx="{w}" ry="4" fill="#ffd98a"/>' for dx, y, w in ((0, 396, 16), (4, 412, 24), (-5, 430, 20), (3, 452, 34), (-4, 478, 28), (5, 506, 44), (0, 536, 36))), 3, 0.75),
        glow(800, 274, 260, 190, "#ffb347", 0.85),
        glow(800, 274, 60, 50, "#fff3bd", 0.9),
        thing("sailboat", 600, 344, 0.5, light=0.7),
        path("M-30 610Q240 540 520 590T1060 570V800H-30z", "#b99a78", "stone7"),
        put(suitcase(170, 110, "#7d4038"), 470, 640, cast=(14, 8), light=0.85),
        talker("ottilie", 96, 300, 1.3, tint=(0.84, 0.8, 0.92)),
        path("M-30 672Q300 620 560 664T1060 640V800H-30z", "#c0a080", "stone7"),
        thing("spyglass", 410, 474, 1.1, 6, light=0.85),
        thing("shell", 720, 590, 0.9, light=0.8),
        thing("sock", 900, 560, 0.8, 40, light=0.8),
        *dusk(1024, 768, top=200, left=80, right=80, strength=0.5),
        at(512, 690, sheet()),
    )


def credits():
    rails = "".join(
        [box(*rail, "#99683f", "wood5") for rail in ((280, 82, 464, 28), (280, 510, 464, 28))]
        + [box(*rail, "#99683f", "board5") for rail in ((284, 108, 28, 404), (712, 108, 28, 404))]
    )
    scene(
        "backgrounds/credits-background",
        1024,
        768,
        soft(backdrop("attic_lit", -260, -10, 1640), 4),
        veil(1024, 768, "#4a2c4a", 0.62),
        glow(512, 300, 620, 460, "#ffb347", 0.35),
        line("M512 18L330 92M512 18L694 92", "#8a6244", 5),
        oval(512, 18, 9, 9, BRASS, "metal3"),
        put(rails, 0, 0, cast=(12, 14)),
        f'<path d="M312 110H712V510H312z" fill="#3a2a44"/>',
        *(oval(x, y, 7, 7, BRASS, "metal3") for x in (298, 726) for y in (96, 524)),
        at(512, 606, sheet(660, 108)),
        *dusk(1024, 768, top=160, left=200, right=200, strength=0.7),
    )

    def slide(number, color0, color1, *content):
        scene(f"credits/slide{number}", 400, 400, fade("M-30 -30H430V430H-30z", color0, color1, 0, 0, 0, 400), *content, *dusk(400, 400, 60, 60, 60, 0.4))

    slide(0, "#5a3a5c", "#d98a6f", glow(200, 190, 260, 240, "#ffc860", 0.7), talker("pip", 64, 50, 1.14), sparks((50, 60, 2), (350, 90, 2.4), (330, 330, 2), (60, 320, 2)))
    slide(1, "#3f7a78", "#e8c48a", glow(200, 160, 240, 220, "#fff1da", 0.5), talker("ottilie", 36, 40, 1.28), thing("button", 320, 60, 0.9), thing("spool", 26, 64, 0.9))
    slide(2, "#33415c", "#8a6a8a", glow(200, 240, 260, 190, "#ffb347", 0.6), put(cushion(320, 96, "#3f6462"), 200, 360, cast=(10, 8)), put(drawn("parts/cat"), 40, 116, 1.5, cast=(8, 8)))
    slide(3, "#20222f", "#5a3a3c", put(drawn("parts/mouse"), -76, 44, cast=(6, 6)), glow(300, 130, 260, 240, "#ffb347", 0.6))
    slide(4, "#8a5a5c", "#f3cf7a", glow(200, 200, 280, 260, "#fff1da", 0.6), thing("envelope", 58, 110, 3.3, -4, cast=(10, 12)), thing("sunflower", 280, 220, 1.1, 10))


def first_plane():
    """Grass, a fence to hang the button on, and a ribbon for the words."""
    blades = ""
    for _ in range(230):
        x, h = chance.uniform(-20, 1044), chance.uniform(14, 44)
        lean = chance.uniform(-12, 12)
        blades += f'<path d="M{x - 4:.0f} 140Q{x + lean * .3:.0f} {130 - h * .6:.0f} {x + lean:.0f} {128 - h:.0f}Q{x + 3 + lean * .4:.0f} {130 - h * .5:.0f} {x + 5:.0f} 140z" fill="{vary("#4d5a3c", .25)}"/>'
    scene(
        "backgrounds/campaign-first-plane",
        1024,
        120,
        f'<g {material("leaf2")}>{blades}</g>',
        *(thing(name, x, y, s, light=0.85) for name, x, y, s in (("mushroom", 222, 62, 0.5), ("snail", 800, 76, 0.5), ("mushroom", 926, 70, 0.42))),
        at(312, 50, drawn("parts/banner")),
        opaque=False,
    )


if __name__ == "__main__":
    wanted = [name for name in sys.argv[1:] if name != "quick"] or ["comic", "clue", "shore", "credits", "first_plane"]
    for name in wanted:
        globals()[name]()
