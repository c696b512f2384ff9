"""What the player can buy for his room. Each piece is drawn around its foot, or the point where it hangs, at 0;0."""
from brush import *
from furnishings import *


def at(content, scale=1.0, x=0, y=0, turn=0):
    return f'<g transform="translate({x} {y}) rotate({turn}) scale({scale})">{content}</g>'


shining = True


def halo(x, y, r, strength=0.7, color="#ffcf7a"):
    """The shine of a lamp, seen against whatever is behind it."""
    return glow(x, y, r, r, color, strength, "normal") if shining else ""


def flame(x, y, size=1.0):
    return (
        halo(x, y - 8 * size, 34 * size, 0.75)
        + f'<g transform="translate({x} {y}) scale({size})"><path d="M0 0q-8 -10 0 -24q8 14 0 24z" fill="#f6b04a"/><path d="M0 -1q-4 -6 0 -14q4 8 0 14z" fill="#fff6d8"/></g>'
    )


def candle(x, y, h=26, size=1.0):
    return box(x - 4 * size, y - h, 8 * size, h, "#f3e6c8", "paper2", jitter=0.4) + flame(x, y - h, size * 0.8)


# Lamps, hanging from 0;0


def paper_moon():
    ribs = "".join(
        line(f"M{-46 * k:.0f} {124 + d}Q0 {124 + d * 1.35:.0f} {46 * k:.0f} {124 + d}", "#c98f4a", 1.5, 'opacity=".6"')
        for d, k in ((-34, 0.66), (-18, 0.92), (0, 1), (18, 0.92), (34, 0.66))
    )
    face = (
        line("M-22 116q8 8 16 0M6 116q8 8 16 0", "#7b4a3a", 3)
        + line("M-12 136q12 11 24 0", "#7b4a3a", 3)
        + '<circle cx="-26" cy="130" r="7" fill="#e8875a" opacity=".55"/><circle cx="26" cy="130" r="7" fill="#e8875a" opacity=".55"/>'
    )
    return (
        halo(0, 124, 120, 0.6)
        + line("M0 -20V78", "#d8c8a4", 2.4)
        + oval(0, 124, 47, 46, "#ffe2a0", "paper7")
        + ribs
        + face
        + box(-14, 74, 28, 7, BRASS, "metal2")
        + path("M-10 168h20l-3 12h-14z", "#b5483e", "cloth2")
        + line("M-5 180v16M0 180v20M5 180v16", "#b5483e", 2.4)
    )


def ship_lamp():
    links = "".join(
        f'<ellipse cx="0" cy="{y}" rx="{3.4 if i % 2 else 1.6}" ry="7" fill="none" stroke="{BRASS}" stroke-width="2.4"/>'
        for i, y in enumerate(range(-12, 62, 11))
    )
    ribs = line("M-38 132V204M38 132V204M-15 134Q-24 168 -15 204M15 134Q24 168 15 204M-42 168Q0 178 42 168", BRASS, 4.4)
    return (
        halo(0, 168, 150, 0.62)
        + links
        + line("M-26 100Q-30 62 0 62Q30 62 26 100", BRASS, 5)
        + box(-13, 82, 26, 14, "#b5803a", "metal2")
        + path("M-46 132Q-40 96 0 92Q40 96 46 132Q0 142 -46 132z", "#d7953c", "metal7")
        + path("M-38 132Q0 140 38 132Q46 168 38 204Q0 212 -38 204Q-46 168 -38 132z", "#ffd98a", "glass5")
        + halo(0, 172, 34, 0.9, "#fffbe0")
        + path("M0 196q-13 -16 0 -40q13 24 0 40z", "#fff8dc", None)
        + ribs
        + path("M-46 202Q0 212 46 202L40 222Q0 232 -40 222z", "#c8873a", "metal5")
        + oval(0, 230, 9, 7, BRASS, "metal3")
        + at(f'<path d="M0 -8v15M-7 1q0 8 7 8q7 0 7 -8M-4 -4h8" fill="none" stroke="#7a4a20" stroke-width="2.2" stroke-linecap="round"/>', 0.9, 0, 115)
    )


def chandelier():
    drops = lambda x, y, n=3: "".join(
        path(f"M{x} {y + i * 13}l5 7l-5 9l-5 -9z", ("#dff1ee", "#f4e3c4", "#cfe4ea")[i % 3], "glass2") for i in range(n)
    )
    arms = "".join(
        line(f"M0 138Q{x * .6:.0f} {176 - abs(x) * .08:.0f} {x} {y + 8}", BRASS, 6) for x, y in RING
    )
    cups = "".join(
        path(f"M{x - 12} {y}h24l-6 11h-12z", BRASS, "metal2") + candle(x, y, 25) + drops(x, y + 14)
        for x, y in RING
    )
    beads = "".join(
        line(f"M{x0} {y0 + 12}Q{(x0 + x1) / 2:.0f} {(y0 + y1) / 2 + 38:.0f} {x1} {y1 + 12}", "#e8f4f0", 3.4, 'stroke-dasharray="0.1 6.5"')
        for (x0, y0), (x1, y1) in zip(RING, RING[1:])
    )
    return (
        halo(0, 120, 200, 0.6)
        + line("M0 -20V60", BRASS, 4)
        + path("M-9 54Q-20 74 -7 88Q-26 106 -10 128Q0 140 10 128Q26 106 7 88Q20 74 9 54z", BRASS, "metal5")
        + arms
        + path("M-16 130Q0 118 16 130Q20 152 0 166Q-20 152 -16 130z", BRASS, "metal5")
        + beads
        + cups
        + drops(0, 166, 4)
        + oval(0, 224, 8, 8, "#e6f3f0", "glass3")
    )


RING = [(-112, 118), (-72, 142), (-26, 154), (26, 154), (72, 142), (112, 118)]

# Pictures, their lower edge at 0;0


def pips_drawing():
    sheet = path("M-62 -92L60 -97L64 -2Q0 4 -60 0z", "#f3e6c8", "paper3")
    crayon = lambda d, c, w=4: line(d, c, w, 'opacity=".88"')
    return (
        sheet
        + crayon("M-44 -18V-48L-26 -64L-8 -48V-18z", "#b5483e")
        + crayon("M-32 -18v-14h12v14", "#8a6244", 3)
        + crayon("M12 -20h24M14 -24q-6 -16 4 -28h12q10 12 4 28M18 -54q6 -14 12 0", "#d7853c")
        + '<path d="M24 -28q-7 -8 0 -17q7 9 0 17z" fill="#f3b73c"/>'
        + crayon("M0 -72l-7 -6M48 -66l8 -5M24 -78v-9", "#e2a447", 3)
        + crayon("M-54 -12q12 -6 24 0t24 0t24 0t24 0", "#6d7f45")
        + path("M-16 -104l32 -2l1 14l-32 2z", "#d8b45c", None, 'opacity=".75"')
    )


def sea_painting():
    w, h = 186, 132
    inside = (
        path("M-84 -122H84V-12H-84z", "#7f9fb0", None)
        + path("M-84 -122H84V-84Q20 -100 -84 -78z", "#d99a78", None, 'opacity=".75"')
        + '<circle cx="44" cy="-84" r="12" fill="#ffe2a8"/>'
        + path("M-84 -66H84V-12H-84z", "#35616e", None)
        + "".join(line(f"M{x} {y}q8 -5 16 0t16 0", "#9cc4c2", 2, 'opacity=".7"') for x, y in ((-76, -50), (-20, -28), (36, -50), (44, -24), (-70, -22)))
        + path("M-40 -48H20L10 -34H-30z", "#6b3a2c", None)
        + line("M-10 -48V-102", "#4a2c28", 3)
        + path("M-7 -100Q22 -80 12 -54H-7z", PAPER, None)
        + path("M-14 -94Q-34 -72 -32 -54H-14z", "#e8cfa0", None)
        + path("M-10 -104l14 4l-14 5z", "#b5483e", None)
    )
    rim = f"M{-w / 2} 0V{-h}H{w / 2}V0zM{-w / 2 + 13} -13H{w / 2 - 13}V{-h + 13}H{-w / 2 + 13}z"
    return inside + path(rim, "#9a6a44", "wood5", 'fill-rule="evenodd"') + "".join(
        oval(sx * (w / 2 - 7), y, 5, 5, BRASS, "metal2") for sx in (-1, 1) for y in (-7, -h + 7)
    )


def captain_ottilie():
    w, h = 178, 196
    inside = (
        path(f"M-76 -10V{-h + 22}H76V-10z", "#41546a", None)
        + glow(0, -110, 90, 90, "#d9a878", 0.5, "normal")
        + at(picture("quests/talkers/ottilie", 134, 162), 1, 0, -10)
    )
    hat = (
        path("M-60 -146Q-50 -166 -34 -168Q0 -196 34 -168Q50 -166 60 -146Q0 -164 -60 -146z", "#2f3a4c", "cloth5")
        + line("M-57 -147Q0 -164 57 -147", BRASS, 3)
        + at('<path d="M0 -7L2 -2L7 -2L3 1L5 6L0 3L-5 6L-3 1L-7 -2L-2 -2z" fill="#f3cf7a"/>', 1.1, 0, -169)
    )
    rim = f"M{-w / 2} 0V{-h}H{w / 2}V0zM{-w / 2 + 17} -17H{w / 2 - 17}V{-h + 17}H{-w / 2 + 17}z"
    curls = "".join(
        oval(x, y, 15, 15, "#e0a840", "metal5") + oval(x, y, 6, 6, "#3f7a78", "glass3")
        for x in (-w / 2 + 7, w / 2 - 7)
        for y in (-h + 7, -7)
    )
    crest = path(f"M-30 {-h + 6}Q-26 {-h - 14} 0 {-h - 20}Q26 {-h - 14} 30 {-h + 6}z", BRASS, "metal5") + oval(0, -h - 5, 8, 8, "#b5483e", "glass3")
    return inside + hat + path(rim, "#d9a03c", "metal5", 'fill-rule="evenodd"') + line(
        f"M{-w / 2 + 10} -10V{-h + 10}H{w / 2 - 10}V-10z", "#8d5a24", 2, 'stroke-dasharray="2 5"'
    ) + curls + crest


# Music, the foot at 0;0


def music_box():
    return (
        table(116, 84, "#8f6244", 13, 16)
        + path("M-44 -88V-120H44V-88z", "#7b4a78", "wood5")
        + path("M-44 -120L-36 -156H52L44 -120z", "#8f5a8a", "wood5")
        + path("M-36 -124L-30 -150H42L36 -124z", "#e8c7b8", "cloth2")
        + path("M-40 -122h80v5h-80z", BRASS, "metal2")
        + oval(0, -104, 9, 9, BRASS, "metal2")
        + line("M0 -122V-140", BRASS, 2.4)
        + path("M0 -142Q-12 -160 -22 -152Q-22 -142 -6 -140Q-12 -132 -6 -130Q0 -132 0 -138Q0 -132 6 -130Q12 -132 6 -140Q22 -142 22 -152Q12 -160 0 -142z", "#f3e6c8", "cloth2")
        + line("M44 -102h12v10h8", "#8b8792", 4)
        + line("M70 -140q4 -12 -2 -20l10 -4q4 8 0 18", "#f3cf7a", 2.6)
        + '<ellipse cx="66" cy="-139" rx="5" ry="4" fill="#f3cf7a"/><ellipse cx="74" cy="-145" rx="5" ry="4" fill="#f3cf7a"/>'
    )


def gramophone():
    return (
        drawers(140, 98, 2, 1, "#7d4a36")
        + path("M-62 -102H62L56 -94H-56z", PAPER, "cloth2")
        + at(drawn("gui/objects/gramophone"), 1.12, -78, -274)
    )


def piano():
    wood = "#6b3a30"
    keys = box(-99, -92, 198, 13, "#f6ecd6", None, jitter=0) + "".join(
        f'<path d="M{-99 + i * 11} -92v13" stroke="#8a7a68" stroke-width="1"/>' for i in range(1, 18)
    ) + "".join(
        f'<path d="M{-99 + i * 11 - 3} -92h6v8h-6z" fill="{INK}"/>' for i in range(1, 18) if i % 7 not in (3, 0)
    )
    leg = lambda x: path(f"M{x - 9} -78h18l-4 40q6 20 -1 38h-8q-7 -18 -1 -38z", shade(wood, 1.15), "wood3")
    sheet = path("M-44 -106L-40 -152L0 -148L40 -152L44 -106L0 -102z", PAPER, "paper2") + line("M0 -148V-103", "#b99b70", 1.6) + "".join(
        line(f"M{x} {y}h28", "#6b5040", 1.1) + f'<circle cx="{x + 6 + (y % 5) * 3}" cy="{y - 2}" r="2.4" fill="{INK}"/><circle cx="{x + 20 - (y % 3) * 2}" cy="{y + 1}" r="2.4" fill="{INK}"/>'
        for x in (-36, 9) for y in (-140, -129, -118)
    )
    holder = lambda x: line(f"M{x} -126q0 12 {'-12' if x < 0 else '12'} 12", BRASS, 4) + path(f"M{x - 8} -130h16l-4 8h-8z", BRASS, "metal2") + candle(x, -130, 24, 1.1)
    return (
        box(-108, -196, 216, 196, wood, "wood7")
        + box(-94, -182, 188, 78, shade(wood, 1.2), "wood5")
        + path("M-84 -172h44v52h-44zM40 -172h44v52h-44z", "none", None, f'stroke="{BRASS}" stroke-width="2" opacity=".8"')
        + box(-94, -66, 188, 52, shade(wood, 1.15), "wood5")
        + box(-118, -206, 236, 15, shade(wood, 1.4), "wood5")
        + box(-114, -82, 228, 14, shade(wood, 1.35), "wood5")
        + leg(-100) + leg(100)
        + keys
        + box(-113, -98, 12, 20, shade(wood, 1.3), "wood2") + box(101, -98, 12, 20, shade(wood, 1.3), "wood2")
        + sheet + holder(-76) + holder(76)
        + path("M-14 -6h10q2 5 -5 6t-5 -6zM4 -6h10q2 5 -5 6t-5 -6z", BRASS, "metal2")
        + at(vase(44, "#4d7a74"), 1, 74, -206)
        + "".join(at(path("M0 0q-9 -9 0 -18q9 9 0 18z", c, "paint2"), 1, x, y, a) for x, y, a, c in ((74, -250, 0, "#d98a6f"), (70, -246, -50, "#e2b04a"), (78, -246, 50, "#b5483e")))
        + at(books(3, 56), 1, -70, -206)
    )


# Plants, the foot at 0;0


def cactus():
    return stool(62, 58) + at(drawn("gui/objects/cactus"), 1.15, -40, -166)


def fern():
    leaf = lambda a, l, c: at(
        line(f"M0 0Q{l * .5:.0f} {-l * .34:.0f} {l} {l * .12:.0f}", shade(c, 0.7), 2.4)
        + "".join(
            f'<path d="M{l * t:.0f} {-l * .68 * t * (1 - t) + l * .12 * t * t:.0f}q4 {-13 * (1.15 - t):.0f} 10 {-14 * (1.15 - t):.0f}q2 10 -10 {14 * (1.15 - t):.0f}q6 6 6 {14 * (1.15 - t):.0f}q-8 0 -6 {-14 * (1.15 - t):.0f}z" fill="{vary(c, .16)}"/>'
            for t in (i / 12 for i in range(1, 13))
        ),
        1, 0, 0, a,
    )
    fronds = "".join(
        f'<g transform="translate(0 -146) scale({m} 1)">{leaf(a, l, c)}</g>'
        for m, a, l, c in (
            (1, -74, 88, "#5f7a48"), (-1, -70, 92, "#55703f"), (1, -48, 94, "#6d8a50"), (-1, -44, 92, "#688548"),
            (1, -20, 92, "#7b9658"), (-1, -16, 90, "#769052"), (1, 8, 76, "#64804a"), (-1, 12, 74, "#5f7a48"),
            (1, -88, 76, "#7b9658"),
        )
    )
    return (
        line("M-22 -92L-34 0M22 -92L34 0M0 -92V-6", "#5a3a2c", 7)
        + box(-36, -98, 72, 10, "#8a6244", "wood3")
        + box(-28, -40, 56, 6, "#6b4a35", "wood2")
        + f'<g {material("paint2")}>{fronds}</g>'
        + path("M-34 -146H34L25 -100Q0 -94 -25 -100z", BRASS, "metal5")
        + box(-38, -150, 76, 10, shade(BRASS, 1.15), "metal2")
    )


def orange_tree():
    crown = "".join(
        f'<path transform="translate({x:.0f} {y:.0f}) rotate({a})" d="M-13 0q13 -11 26 0q-13 11 -26 0z" fill="{vary(c, .18)}"/>'
        for x, y, a, c in (
            (r * math.cos(t) * 74, -228 + r * math.sin(t) * 66, chance.randint(0, 180), chance.choice(("#4f7040", "#5f8246", "#71924e", "#456338")))
            for r, t in ((math.sqrt((i + 0.5) / 230), i * 2.39996) for i in range(230))
        )
    )
    fruit = "".join(
        oval(x, y, 11, 11, "#e88a34", "paint4") + f'<path d="M{x} {y - 10}l6 -6l2 6z" fill="#5f8246"/>'
        for x, y in ((-44, -214), (-14, -258), (34, -250), (52, -206), (8, -212), (-26, -180), (30, -178), (-52, -246))
    )
    lights = "".join(
        halo(x, y, 17, 0.8) + f'<circle cx="{x}" cy="{y}" r="3.2" fill="#fff3cc"/>'
        for x, y in ((-62, -230), (-34, -238), (-2, -234), (22, -222), (54, -232), (-44, -192), (0, -186), (46, -184), (14, -276), (-28, -276))
    )
    return (
        path("M-7 -60Q-3 -110 -8 -176H8Q3 -110 7 -60z", "#7b563d", "wood3")
        + oval(0, -228, 78, 70, "#3d5a36", "leaf7")
        + f'<g {material("paint2")}>{crown}</g>'
        + fruit + lights
        + path("M-46 -76H46L38 -8Q0 4 -38 -8z", "#4d6a90", "paint7")
        + box(-52, -84, 104, 16, "#5f82ad", "paint4")
        + line("M-43 -50Q0 -40 43 -50", PAPER, 3) + "".join(f'<path d="M{x} -40l6 8l-6 8l-6 -8z" fill="{PAPER}" opacity=".85"/>' for x in (-26, 0, 26))
        + path("M-4 -100q-22 -14 -26 2q8 12 26 2q18 10 26 -2q-4 -16 -26 -2z", "#b5483e", "cloth3")
    )


# Seats, the foot at 0;0


def stool(w=84, h=62, color="#9a6a44"):
    leg = lambda x, d: area([(x - 5, -h + 8), (x + 5, -h + 8), (x + d + 4, 0), (x + d - 4, 0)], shade(color, 0.8), "board2")
    return (
        leg(0, 0) + leg(-w * 0.3, -w * 0.12) + leg(w * 0.3, w * 0.12)
        + path(f"M{-w / 2} {-h + 4}Q0 {-h + 18} {w / 2} {-h + 4}v8Q0 {-h + 28} {-w / 2} {-h + 12}z", shade(color, 0.85), "wood3")
        + oval(0, -h + 3, w / 2, w * 0.14, color, "wood3")
    )


def rocking_chair():
    wood = "#8f5a3c"
    spindles = "".join(line(f"M{x * .8:.0f} -84L{x * 1.06:.0f} -182", shade(wood, 1.1), 5) for x in (-34, -17, 0, 17, 34))
    turned = lambda d, light, width: f'<g {material("wood3")}>{line(d, shade(wood, light), width)}</g>'
    return (
        turned("M-84 -18Q0 24 84 -18", 0.85, 10)
        + turned("M-52 -84L-62 0M52 -84L62 0M-44 -34H44", 1, 9)
        + f'<g {material("wood2")}>{spindles}</g>'
        + turned("M-44 -84L-56 -186M44 -84L56 -186", 1, 10)
        + path("M-64 -184Q-60 -214 0 -216Q60 -214 64 -184Q0 -196 -64 -184z", shade(wood, 1.2), "wood5")
        + '<path d="M0 -210l3 6l7 1l-5 5l1 7l-6 -3l-6 3l1 -7l-5 -5l7 -1z" fill="#e2b46a"/>'
        + cushion(96, 30, "#3f7a78").replace("<g", '<g transform="translate(0 -76)"', 1)
        + path("M-66 -90Q0 -74 66 -90L60 -72Q0 -60 -60 -72z", shade(wood, 1.1), "wood3")
        + turned("M-56 -124Q-74 -126 -76 -112M-74 -112L-66 -84M56 -124Q74 -126 76 -112M74 -112L66 -84", 1.15, 9)
        + path("M18 -206Q52 -212 60 -190L66 -116Q44 -106 26 -116z", "#b5604e", "cloth4")
        + line("M24 -180Q44 -186 62 -178M25 -154Q45 -160 64 -152M26 -130Q46 -136 66 -128", PAPER, 3.4, 'opacity=".8"')
        + line("M28 -114v9M36 -112v9M44 -112v9M52 -112v9M60 -115v9", "#b5604e", 2.6)
    )


def wing_chair():
    red, gold = "#93373a", BRASS
    buttons = "".join(
        f'<circle cx="{x}" cy="{y}" r="3.4" fill="{gold}"/>' for x, y in ((-30, -186), (0, -192), (30, -186), (-15, -162), (15, -162), (-30, -138), (0, -138), (30, -138))
    )
    quilt = line("M-30 -186L-15 -162L-30 -138M0 -192L-15 -162L0 -138M0 -192L15 -162L0 -138M30 -186L15 -162L30 -138", shade(red, 0.55), 1.8, 'opacity=".7"')
    foot = lambda x: path(f"M{x - 9} -16h18q2 10 -5 16h-9q-6 -8 -4 -16z", gold, "metal3")
    return (
        foot(-70) + foot(70)
        + path("M-66 -40V-186Q-62 -226 -30 -222Q0 -242 30 -222Q62 -226 66 -186V-40z", red, "cloth7")
        + line("M-60 -150V-186Q-56 -218 -28 -215Q0 -234 28 -215Q56 -218 60 -186V-150", gold, 3.4)
        + quilt + buttons
        + "".join(
            f'<g transform="scale({s} 1)">' + path("M54 -96Q50 -150 60 -196Q82 -208 88 -182Q92 -140 78 -96z", shade(red, 1.1), "cloth5") + "</g>"
            for s in (-1, 1)
        )
        + path("M-62 -88Q0 -104 62 -88V-34H-62z", shade(red, 1.25), "cloth7")
        + path("M-78 -44H78V-14H-78z", shade(red, 0.9), "cloth4")
        + line("M-76 -16H76", gold, 5, 'stroke-dasharray="1 7"')
        + "".join(
            f'<g transform="scale({s} 1)">' + path("M60 -14Q58 -80 62 -100Q74 -118 92 -106Q100 -90 94 -14z", shade(red, 1.12), "cloth7") + oval(79, -98, 11, 11, shade(red, 1.3), "cloth3") + f'<circle cx="79" cy="-98" r="3.4" fill="{gold}"/></g>'
            for s in (-1, 1)
        )
        + at(cushion(62, 44, "#d9a54e"), 1, -8, -88, -6)
        + '<path transform="translate(-6 -110) scale(1.3)" d="M0 -8l2.6 5.4l6 .8l-4.400 4.100l1.100 5.900l-5.300 -2.800l-5.300 2.800l1.100 -5.900l-4.400 -4.100l6 -.800z" fill="#fff1c8"/>'
    )


# Carpets, their middle at 0;0: lying, so half as high as wide


def rag_rug():
    bands = ["#7d4038", "#c9a35c", "#3f6462", "#e0cda0", "#8a4a6a", "#c98a5a", "#4a5a74", "#e0cda0"]
    return oval(0, 0, 190, 56, "#5a3a34", "cloth5") + "".join(
        oval(0, 0, 186 - i * 23, 54 - i * 6.8, c, "cloth2") for i, c in enumerate(bands)
    )


def on_floor(w, h, x, y):
    """Where a point of a carpet, -1 to 1 both ways, is seen."""
    half = w / 2 - h * 0.42 * (1 - y) / 2
    return half * x, y * h / 2


def striped_rug():
    w, h = 430, 116
    out, colors = "", ["#3f6f6c", "#e6d3a4", "#c0644c", "#e6d3a4", "#3f6f6c", "#d9a54e", "#5a3a5c", "#d9a54e"]
    count = 17
    fringe = "".join(
        line("M{:.0f} {:.0f}l{} 3".format(*on_floor(w, h, s, -0.96 + i * 0.128), 12 * s), "#e6d3a4", 2.6) for s in (-1, 1) for i in range(16)
    )
    for i in range(count):
        x0, x1 = -1 + 2 * i / count, -1 + 2 * (i + 1) / count
        out += area([on_floor(w, h, x0, -1), on_floor(w, h, x1, -1), on_floor(w, h, x1, 1), on_floor(w, h, x0, 1)], colors[i % len(colors)], None, jitter=0)
    return fringe + f'<g {material("cloth3")}>{out}</g>'


def flying_carpet():
    w, h = 470, 128
    at_ = lambda x, y: on_floor(w, h, x, y)
    wave = lambda x, y: (at_(x, y)[0], at_(x, y)[1] + 7 * math.sin(x * 3.4 + 0.6))

    def band(k, color, stuff):
        top = [wave(-k + 2 * k * i / 14, -k) for i in range(15)]
        low = [wave(k - 2 * k * i / 14, k) for i in range(15)]
        return path("M" + "L".join(f"{x:.1f} {y:.1f}" for x, y in top + low) + "z", color, stuff)

    star = lambda x, y, s: f'<path transform="translate({wave(x, y)[0]:.0f} {wave(x, y)[1]:.0f}) scale({s} {s * .5})" d="M0 -10L2.600 -3L10 -3L4 2L6.500 9L0 5L-6.500 9L-4 2L-10 -3L-2.600 -3z" fill="#ffe2a0"/>'
    moon = '<path transform="translate({:.0f} {:.0f}) scale(1 .5)" d="M14 -34A36 36 0 1 0 14 34A28 28 0 1 1 14 -34z" fill="#ffd98a"/>'.format(*wave(0, 0))
    tassels = "".join(
        at(path("M-4 0h8l4 20q-8 4 -16 0z", "#e2a447", "cloth2") + oval(0, 0, 6, 5, "#b5483e", "cloth2"), 1, *wave(x * 1.01, y), a)
        for x, y, a in ((-1, -1, 60), (1, -1, -60), (-1, 1, 30), (1, 1, -30))
    )
    dots = "".join('<circle cx="{:.0f}" cy="{:.0f}" r="2.6" fill="#f3cf7a"/>'.format(*wave(-0.9 + i * 0.12, y)) for i in range(16) for y in (-0.86, 0.86))
    return (
        soft(f'<ellipse cx="10" cy="34" rx="215" ry="44" fill="{INK}"/>', 9, 0.5)
        + tassels
        + band(1, "#8f3038", "cloth5") + band(0.93, "#e0b050", "cloth2") + band(0.9, "#7d2a3a", "cloth2") + dots
        + band(0.78, "#e0b050", None) + band(0.755, "#2f3a66", "cloth3")
        + moon
        + "".join(star(*s) for s in ((-0.55, -0.3, 1.3), (-0.42, 0.42, 1), (0.4, -0.42, 1), (0.56, 0.2, 1.4), (-0.26, -0.5, 0.8), (0.3, 0.46, 0.8), (-0.62, 0.2, 0.7)))
    )
