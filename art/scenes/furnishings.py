"""What the scenes are furnished with. Each piece is drawn around its foot, the middle of its lower edge, at 0;0."""
import math
import re

from brush import ART, INK, area, box, chance, fade, line, material, oval, path, planks, put, shade, vary

WOOD, DARK_WOOD, PALE_WOOD, BRASS, PAPER = "#8a6244", "#6b4a35", "#b08457", "#d7953c", "#efdfbd"
CLOTHS = ["#7d4038", "#3f6462", "#5a3a5c", "#8a6a3a", "#4a5a74", "#6b5040", "#59683c", "#86685c"]


def cloth():
    return vary(chance.choice(CLOTHS), 0.12)


def trunk(w=200, h=120, color="#6b4636", strap=BRASS):
    lid = h * 0.42
    body = box(-w / 2, -h + lid, w, h - lid, color, "wood5")
    top = path(
        f"M{-w / 2 - 4} {-h + lid + 4}Q{-w / 2 - 4} {-h - 6} {-w / 2 + 26} {-h - 8}L{w / 2 - 26} {-h - 8}Q{w / 2 + 4} {-h - 6} {w / 2 + 4} {-h + lid + 4}z",
        shade(color, 1.12),
        "wood5",
    )
    straps = "".join(
        path(f"M{x - 8} {-h - 8}h16L{x + 8} -3h-16z", "#4a3026", "cloth2")
        + "".join(
            f'<circle cx="{x}" cy="{y:.0f}" r="2.6" fill="{strap}"/>'
            for y in (-h * 0.9, -h * 0.72, -h * 0.4, -h * 0.15)
        )
        for x in (-w * 0.3, w * 0.3)
    )
    edge = box(-w / 2 - 5, -h + lid - 3, w + 10, 9, strap, "metal2")
    lock = (
        path(f"M-13 {-h + lid - 6}h26v24q-13 10 -26 0z", strap, "metal2")
        + f'<circle cx="0" cy="{-h + lid + 8}" r="4" fill="{INK}"/><path d="M-2 {-h + lid + 8}h4l2 9h-8z" fill="{INK}"/>'
    )
    return body + top + straps + edge + lock


def crate(w=110, h=80, color=WOOD):
    inside = box(-w / 2 + 3, -h + 3, w - 6, h - 6, shade(color, 0.4), None)
    count = max(3, round(h / 24))
    slats = "".join(box(-w / 2, -h + i * h / count + 1, w, h / count - 4, vary(color), "wood2") for i in range(count))
    posts = "".join(box(x, -h - 1, 12, h + 1, vary(shade(color, 1.1)), "board2") for x in (-w / 2, w / 2 - 12))
    nails = "".join(
        f'<circle cx="{x}" cy="{-h + (i + .5) * h / count:.0f}" r="1.5" fill="{INK}" opacity=".7"/>'
        for i in range(count)
        for x in (-w / 2 + 6, w / 2 - 6)
    )
    return inside + slats + posts + nails


def suitcase(w=120, h=74, color=None):
    color = color or cloth()
    handle = line(f"M-16 {-h}q0 -13 16 -13q16 0 16 13", "#3a2620", 6)
    shell = path(
        f"M{-w / 2} {-h + 10}q0 -10 10 -10h{w - 20}q10 0 10 10v{h - 16}q0 6 -8 6h{16 - w}q-8 0 -8 -6z", color, "cloth5"
    )
    corners = "".join(
        path(f"M{s * w / 2} {y}v{-18 * t}h{-18 * s}q{2 * s} {16 * t} {18 * s} {18 * t}z", shade(color, 0.65), "cloth2")
        for s in (-1, 1)
        for y, t in ((0, 1), (-h, -1))
    )
    straps = "".join(
        box(x - 5, -h, 10, h, shade(color, 0.55), "cloth2") + box(x - 7, -h * 0.6, 14, 12, BRASS, "metal2")
        for x in (-w * 0.27, w * 0.27)
    )
    return handle + shell + corners + straps


def books(count=4, width=70, color=None):
    """Lying on top of each other."""
    out, y = [], 0
    for _ in range(count):
        h, w, off = chance.randint(9, 17), width * chance.uniform(0.78, 1.05), chance.uniform(-6, 6)
        c = color or cloth()
        out.append(
            box(off - w / 2, y - h, w, h, c, "cloth2")
            + box(off + w / 2 - 9, y - h + 2.5, 9, h - 5, PAPER, None, jitter=0.4)
            + box(off - w / 2 + 7, y - h + 1.5, 3, h - 3, shade(BRASS, 0.9), None, jitter=0.2)
        )
        y -= h
    return "".join(out)


def book_row(width=120, height=58):
    """Standing, from the left end; the last one leans."""
    out, x = [], 0
    while x < width - 18:
        w, h = chance.randint(9, 19), height * chance.uniform(0.68, 1)
        c = cloth()
        out.append(
            box(x, -h, w, h, c, "board2", bow=0.004, jitter=0.8)
            + box(x + 1.5, -h * 0.82, w - 3, 3, shade(BRASS, 0.85), None, jitter=0.2)
            + box(x + 1.5, -h * 0.2, w - 3, 2.5, shade(BRASS, 0.85), None, jitter=0.2)
        )
        x += w + 0.5
    lean = height * 0.8
    return (
        "".join(out)
        + f'<g transform="translate({x + 15} 0) rotate(-13)">{box(-6, -lean, 12, lean, cloth(), "board2")}</g>'
    )


def bottle(h=62, color="#4f7358", cork=True):
    w = h * 0.19
    glass = path(
        f"M{-w} 0q-3 0 -3 -6V{-h * .52:.0f}q0 -{h * .14:.0f} {w * .62:.0f} -{h * .2:.0f}V{-h * .92:.0f}h{w * 1.02:.0f}V{-h * .72:.0f}q{w * .8:.0f} {h * .06:.0f} {w * .8:.0f} {h * .2:.0f}V-6q0 6 -3 6z",
        color,
        "paint4",
        'fill-opacity=".9"',
    )
    top = box(-w * 0.46, -h, w * 0.95, h * 0.1, PALE_WOOD, "wood2") if cork else ""
    return (
        glass
        + line(f"M{-w + 2} {-h * .46:.0f}V{-h * .2:.0f}", "#fff", 2.4, 'opacity=".45"')
        + box(-w + 1, -h * 0.36, w * 2 - 2, h * 0.17, shade(PAPER, 0.9), None)
        + top
    )


def jar(h=48, inside="#9a5a34", lid=BRASS):
    w = h * 0.36
    return (
        path(
            f"M{-w} 0q-4 0 -4 -8V{-h * .7:.0f}q0 -8 8 -10H{w - 4}q8 2 8 10V-8q0 8 -4 8z",
            "#a9bdb4",
            "paint4",
            'fill-opacity=".75"',
        )
        + path(f"M{-w + 1} -3V{-h * .56:.0f}q{w - 1} 5 {2 * w - 2} 0V-3z", inside, "paint2", 'opacity=".9"')
        + box(-w * 0.82, -h, w * 1.64, h * 0.16, lid, "metal2")
        + line(f"M{-w + 1} {-h * .62:.0f}V{-h * .25:.0f}", "#fff", 2.4, 'opacity=".5"')
    )


def vase(h=80, color="#5f82ad", band=PAPER):
    w = h * 0.3
    return path(
        f"M{-w * .5} 0Q{-w * 1.5} {-h * .35} {-w} {-h * .58}Q{-w * .3} {-h * .74} {-w * .45} {-h * .9}L{-w * .7} {-h}H{w * .7}L{w * .45} {-h * .9}Q{w * .3} {-h * .74} {w} {-h * .58}Q{w * 1.5} {-h * .35} {w * .5} 0z",
        color,
        "paint7",
    ) + line(
        f"M{-w * 1.08} {-h * .5}q{w * 1.08} {h * .08} {w * 2.16} 0M{-w * 1.14} {-h * .32}q{w * 1.14} {h * .08} {w * 2.28} 0",
        band,
        2.6,
        'opacity=".85"',
    )


def pot(h=44, color="#b9653f"):
    w = h * 0.52
    return path(f"M{-w * .62} 0L{-w * .92} {-h * .76}H{w * .92}L{w * .62} 0z", color, "paint4") + box(
        -w, -h, 2 * w, h * 0.27, shade(color, 1.12), "paint2"
    )


def basket(w=96, h=58, color="#a57a48"):
    bowl = path(
        f"M{-w / 2} {-h}H{w / 2}Q{w * .46} -4 {w * .36} 0H{-w * .36}Q{-w * .46} -4 {-w / 2} {-h}z", color, "cloth5"
    )
    weave = "".join(
        line(f"M{-w * .48 + i * 2} {-h + 10 + i * 10}q{w * .48 - i * 2} 6 {w * .96 - i * 4} 0", shade(color, 0.6), 2.2)
        for i in range(int(h / 10) - 1)
    )
    ribs = "".join(
        line(f"M{x * w} {-h + 4}L{x * w * .8} -3", shade(color, 1.25), 2.4, 'opacity=".7"')
        for x in (-0.38, -0.23, -0.08, 0.08, 0.23, 0.38)
    )
    return bowl + weave + ribs + box(-w / 2 - 3, -h - 4, w + 6, 9, shade(color, 1.1), "cloth2")


def barrel(w=100, h=130, color=WOOD):
    staves = "".join(
        path(
            f"M{a * w * .42} 0Q{a * w * .56} {-h / 2} {a * w * .42} {-h}H{b * w * .42}Q{b * w * .56} {-h / 2} {b * w * .42} 0z",
            vary(color),
            "paint2",
        )
        for a, b in ((i / 3.5 - 1, (i + 1) / 3.5 - 1) for i in range(7))
    )
    hoops = "".join(
        path(f"M{-w * k} {y}q{w * k} 7 {w * k * 2} 0v10q{-w * k} 7 {-w * k * 2} 0z", "#6c6a70", "metal2")
        for y, k in ((-h * 0.93, 0.44), (-h * 0.64, 0.485), (-h * 0.34, 0.485), (-h * 0.1, 0.44))
    )
    return staves + hoops + oval(0, -h, w * 0.42, w * 0.09, shade(color, 0.75), "wood2")


def hat_box(w=96, h=56, color="#86685c"):
    stripes = "".join(
        path(f"M{-w / 2 + i * w / 8 + 3} {-h * .7}h{w / 16}v{h * .68}h{-w / 16}z", PAPER, None, 'opacity=".35"')
        for i in range(8)
    )
    return (
        path(f"M{-w / 2} {-h * .74}H{w / 2}V-4q{-w / 2} 9 {-w} 0z", color, "paint4")
        + stripes
        + path(
            f"M{-w / 2 - 4} {-h}q{w / 2 + 4} -10 {w + 8} 0v{h * .3}q{-w / 2 - 4} 9 {-w - 8} 0z",
            shade(color, 1.15),
            "paint4",
        )
        + line(f"M0 {-h - 4}V4", "#7d4038", 6)
    )


def frame(w=90, h=110, color=BRASS, view="hills"):
    """A picture, or what holds one; its foot is the lower edge, so it can lean or hang."""
    rim = f"M{-w / 2} 0V{-h}H{w / 2}V0z M{-w / 2 + 11} -11H{w / 2 - 11}V{-h + 11}H{-w / 2 + 11}z"
    x0, x1, y0, y1 = -w / 2 + 9, w / 2 - 9, -h + 9, -9
    sky = (
        path(f"M{x0} {y0}H{x1}V{y1}H{x0}z", {"hills": "#8f9c94", "sea": "#7f95a0", "night": "#33415c"}[view], None)
        if view
        else ""
    )
    if view == "hills":
        sky += (
            path(f"M{x0} {y0 + h * .42}Q{-w * .1} {y0 + h * .2} {x1} {y0 + h * .46}V{y1}H{x0}z", "#6b7a54", None)
            + path(f"M{x0} {y0 + h * .62}Q{w * .1} {y0 + h * .42} {x1} {y0 + h * .6}V{y1}H{x0}z", "#4f5f40", None)
            + f'<circle cx="{w * .16}" cy="{y0 + h * .18}" r="{w * .07}" fill="#efdfbd"/>'
        )
    elif view == "sea":
        sky += (
            path(f"M{x0} {y0 + h * .5}H{x1}V{y1}H{x0}z", "#3f6a78", None)
            + path(f"M{-w * .14} {y0 + h * .52}L0 {y0 + h * .22}L{w * .05} {y0 + h * .52}z", PAPER, None)
            + path(f"M{-w * .2} {y0 + h * .54}h{w * .4}l{-w * .06} {h * .06}h{-w * .26}z", "#5a3a2c", None)
        )
    elif view == "night":
        sky += f'<circle cx="{w * .12}" cy="{y0 + h * .24}" r="{w * .1}" fill="#f3cf7a"/>' + path(
            f"M{x0} {y1}V{y0 + h * .6}l{w * .16} {-h * .1}l{w * .14} {h * .12}l{w * .2} {-h * .16}l{w * .3} {h * .12}V{y1}z",
            "#1f2638",
            None,
        )
    return sky + path(rim, color, "metal2" if color == BRASS else "wood2", 'fill-rule="evenodd"')


def carpet_roll(length=190, color="#7d4038"):
    bands = "".join(
        path(f"M{x - 5} -29h10v29h-10z", PAPER, None, 'opacity=".5"')
        + path(f"M{x + 8} -29h5v29h-5z", "#3f6462", None, 'opacity=".8"')
        for x in range(int(-length / 2 + 24), int(length / 2 - 20), 38)
    )
    return (
        path(f"M{-length / 2} -29H{length / 2}q10 14 0 29H{-length / 2}q-9 -14 0 -29z", color, "cloth5")
        + bands
        + oval(-length / 2 + 1, -14.5, 8, 14, shade(color, 0.7), "cloth2")
        + line(f"M{-length / 2 + 1} -21q5 7 0 12q-4 -5 0 -8", PAPER, 2)
    )


def drawers(w=180, h=150, rows=3, cols=1, color=WOOD, knob=BRASS):
    """A chest of drawers; its top is a surface at -h."""
    out = [
        box(-w / 2 + 4, -h + 6, w - 8, h - 10, shade(color, 0.72), "wood5"),
        box(-w / 2 + 6, -9, 16, 12, shade(color, 0.6), "wood2"),
        box(w / 2 - 22, -9, 16, 12, shade(color, 0.6), "wood2"),
    ]
    dh, dw = (h - 24) / rows, (w - 20) / cols
    for r in range(rows):
        for c in range(cols):
            x, y = -w / 2 + 10 + c * dw, -h + 13 + r * dh
            out.append(
                box(x + 2, y + 2, dw - 4, dh - 4, vary(color, 0.05), "wood2")
                + box(x + 9, y + 8, dw - 18, dh - 16, shade(color, 1.1), "wood2")
            )
            out += [oval(x + dw * k, y + dh / 2, 5, 5, knob, "metal2") for k in ((0.25, 0.75) if dw > 90 else (0.5,))]
    return "".join(out) + box(-w / 2 - 5, -h - 4, w + 10, 13, shade(color, 1.18), "wood2")


def table(w=240, h=120, color=WOOD, leg=16, apron=22):
    """Its top is a surface at -h."""
    legs = "".join(
        area(
            [(x - leg / 2, -h + 8), (x + leg / 2, -h + 8), (x + leg / 3, 0), (x - leg / 3, 0)],
            shade(color, 0.85),
            "board2",
        )
        for x in (-w / 2 + 18, w / 2 - 18)
    )
    return (
        legs
        + box(-w / 2 + 10, -h + 6, w - 20, apron, shade(color, 0.8), "wood2")
        + box(-w / 2, -h - 5, w, 14, shade(color, 1.15), "wood2")
    )


def shelves(w=200, h=300, rows=4, color=WOOD, back=True):
    """An open cupboard; its boards are surfaces at shelf_heights(h, rows)."""
    out = (
        [
            planks(
                [(-w / 2 + 6, -h + 4), (w / 2 - 6, -h + 4), (w / 2 - 6, -4), (-w / 2 + 6, -4)],
                max(4, round(w / 34)),
                shade(color, 0.5),
                "board2",
                0.07,
            )
        ]
        if back
        else []
    )
    out += [
        box(-w / 2 + 6, y + 9, w - 12, 15, INK, None, 'opacity=".35"')
        + box(-w / 2 + 4, y, w - 8, 10, vary(shade(color, 1.1), 0.04), "wood2")
        for y in shelf_heights(h, rows)
    ]
    out += [box(x, -h, 13, h, shade(color, 0.95), "board2") for x in (-w / 2, w / 2 - 13)]
    return "".join(out) + box(-w / 2 - 7, -h - 9, w + 14, 14, shade(color, 1.2), "wood2")


def shelf_heights(h, rows):
    return [round(-h + (i + 1) * (h - 12) / rows) for i in range(rows)]


def chair(h=150, color=DARK_WOOD, seat="#7d4038"):
    w, s = h * 0.5, h * 0.48
    back = "".join(
        area([(x - 4, -h), (x + 5, -h), (x + 5, 0), (x - 4, 0)], color, "board2") for x in (-w / 2 + 6, w / 2 - 6)
    )
    bars = "".join(box(-w / 2 + 4, y, w - 8, 11, shade(color, 1.15), "wood2") for y in (-h + 4, -h + 26))
    front = "".join(
        area([(x - 5, -s), (x + 5, -s), (x + 4, 6), (x - 4, 6)], shade(color, 1.1), "board2")
        for x in (-w / 2 - 2, w / 2 + 2)
    )
    return (
        back
        + bars
        + front
        + path(
            f"M{-w / 2 - 8} {-s + 8}Q{-w / 2} {-s - 14} {-w / 2 + 4} {-s - 12}H{w / 2 - 4}Q{w / 2} {-s - 14} {w / 2 + 8} {-s + 8}Q0 {-s + 16} {-w / 2 - 8} {-s + 8}z",
            seat,
            "cloth5",
        )
    )


def armchair(w=190, h=170, color="#7d4038"):
    return (
        box(-w * 0.36, -8, 14, 12, "#4a3026", "wood2")
        + box(w * 0.3, -8, 14, 12, "#4a3026", "wood2")
        + path(
            f"M{-w * .38} -30V{-h * .8}Q{-w * .36} {-h} 0 {-h}Q{w * .36} {-h} {w * .38} {-h * .8}V-30z", color, "cloth5"
        )
        + "".join(
            f'<circle cx="{x * w}" cy="{y * h}" r="3" fill="{shade(color, .6)}"/>'
            for x, y in ((-0.18, -0.8), (0, -0.84), (0.18, -0.8), (-0.09, -0.68), (0.09, -0.68))
        )
        + path(f"M{-w * .32} {-h * .42}Q0 {-h * .52} {w * .32} {-h * .42}V-26H{-w * .32}z", shade(color, 1.2), "cloth5")
        + "".join(
            path(
                f"M{s * w * .5} -6Q{s * w * .54} {-h * .5} {s * w * .44} {-h * .56}Q{s * w * .3} {-h * .6} {s * w * .3} {-h * .44}V-6z",
                shade(color, 1.08),
                "cloth5",
            )
            for s in (-1, 1)
        )
    )


def curtain(w=120, h=420, color="#5a3a5c", folds=5):
    """Hangs from 0;0 down."""
    out = []
    for i in range(folds):
        x0, x1 = i * w / folds, (i + 1) * w / folds
        out.append(
            path(
                f"M{x0:.0f} 0H{x1 + 4:.0f}Q{x1 + chance.uniform(-7, 9):.0f} {h * .5} {x1 + chance.uniform(-3, 7):.0f} {h}Q{(x0 + x1) / 2:.0f} {h + 9} {x0:.0f} {h - 2}Q{x0 + chance.uniform(-7, 7):.0f} {h * .5} {x0:.0f} 0z",
                vary(color, 0.08),
                "cloth5",
            )
        )
    return "".join(out)


def drape(w=160, h=130, color="#b8a88c"):
    """Something under a dust sheet."""
    folds = "".join(
        line(f"M{x * w} {-h * .82}Q{x * w * 1.2} {-h * .4} {x * w * 1.25} -6", shade(color, 0.72), 3.4, 'opacity=".6"')
        for x in (-0.3, -0.16, 0.02, 0.2, 0.33)
    )
    return (
        path(
            f"M{-w * .5} 0Q{-w * .44} {-h * .5} {-w * .36} {-h * .86}Q{-w * .2} {-h * 1.06} {w * .02} {-h * .95}Q{w * .26} {-h * 1.05} {w * .36} {-h * .8}Q{w * .42} {-h * .4} {w * .52} 0q{-w * .08} -8 {-w * .16} 0q{-w * .1} -9 {-w * .2} 0q{-w * .1} -8 {-w * .2} 0q{-w * .12} -8 {-w * .22} 0q{-w * .1} -9 {-w * .24} 0z",
            color,
            "cloth5",
        )
        + folds
    )


def ladder(h=330, w=64, color=PALE_WOOD):
    rungs = "".join(box(-w / 2 + 4, -h + 22 + i * 42, w - 8, 9, vary(color), "wood2") for i in range(int(h / 42)))
    return rungs + "".join(box(x, -h, 11, h, shade(color, 0.95), "board2") for x in (-w / 2, w / 2 - 11))


def broom(h=240):
    return (
        box(-4, -h, 8, h - 50, PALE_WOOD, "board2")
        + path(f"M-12 -62H12L28 -2Q0 6 -28 -2z", "#b98f4a", "cloth5")
        + line("M-13 -54H13M-15 -46H15", "#7d4038", 3.4)
        + line("M-14 -38L-20 -4M-5 -38L-7 -2M5 -38L7 -2M14 -38L20 -4", "#7d5a2c", 1.6)
    )


def rope(radius=34, color="#b59a6a"):
    return (
        "".join(oval(0, -8 - i * 9, radius - i * 1.5, 9, vary(color, 0.06), "cloth2") for i in range(3))
        + oval(0, -27, radius * 0.55, 4, shade(color, 0.4), None)
        + line(f"M{radius - 4} -8q16 4 22 10", color, 7)
    )


def bucket(h=56, color="#7c8390"):
    w = h * 0.48
    return (
        line(f"M{-w} {-h + 5}Q0 {-h * 1.7} {w} {-h + 5}", "#5b5f6a", 3.4)
        + path(f"M{-w * .74} 0L{-w} {-h}H{w}L{w * .74} 0Q0 6 {-w * .74} 0z", color, "metal5")
        + line(f"M{-w * .9} {-h * .66}Q0 {-h * .58} {w * .9} {-h * .66}", shade(color, 0.7), 3)
        + oval(0, -h, w, w * 0.2, shade(color, 0.55), "metal2")
    )


def plate(r=26, color=PAPER, band="#3f6462"):
    return (
        oval(0, -r, r, r, color, "paint4")
        + f'<circle cx="0" cy="{-r}" r="{r * .66:.0f}" fill="none" stroke="{band}" stroke-width="2.6"/><circle cx="0" cy="{-r}" r="{r * .86:.0f}" fill="none" stroke="{band}" stroke-width="1.4" stroke-dasharray="2 3"/>'
    )


def cushion(w=80, h=44, color=None):
    color = color or cloth()
    return path(
        f"M{-w / 2} -3Q{-w * .42} {-h * .5} {-w / 2 - 2} {-h}Q0 {-h * .86 - 8} {w / 2 + 2} {-h}Q{w * .42} {-h * .5} {w / 2} -3Q0 6 {-w / 2} -3z",
        color,
        "cloth5",
    )


def cobweb(size=90):
    """In the upper left corner of something."""
    rays = [(math.cos(a) * size, math.sin(a) * size) for a in (0.02, 0.4, 0.78, 1.17, 1.55)]
    rings = "".join(
        f"M{x0 * t:.0f} {y0 * t:.0f}Q{(x0 + x1) * t * .44:.0f} {(y0 + y1) * t * .44:.0f} {x1 * t:.0f} {y1 * t:.0f}"
        for t in (0.3, 0.5, 0.7, 0.9)
        for (x0, y0), (x1, y1) in zip(rays, rays[1:])
    )
    return line("".join(f"M0 0L{x:.0f} {y:.0f}" for x, y in rays) + rings, "#d8cfc0", 1.2, 'opacity=".34"')


def floor_lamp(h=250, shade_color="#e9b45c"):
    """Lit; the glow is the scene's affair."""
    return (
        box(-3, -h + 40, 7, h - 44, BRASS, "metal2")
        + path("M-26 0Q-24 -10 0 -12Q24 -10 26 0z", BRASS, "metal5")
        + path(f"M-22 {-h}H22L46 {-h + 62}Q0 {-h + 74} -46 {-h + 62}z", shade_color, "cloth2")
        + path(f"M-46 {-h + 62}" + "".join("q5 10 9.2 0" for _ in range(10)) + "z", shade(shade_color, 0.8), None)
        + line(f"M30 {-h + 68}v22", BRASS, 1.8)
        + f'<circle cx="30" cy="{-h + 92}" r="3" fill="{BRASS}"/>'
    )


def dress_form(h=230, color="#9a7a62"):
    return (
        box(-4, -h * 0.42, 8, h * 0.36, DARK_WOOD, "board2")
        + line("M0 -16L-28 0M0 -16L28 0M0 -16V-2", DARK_WOOD, 7)
        + path(
            f"M-9 {-h}Q0 {-h - 8} 9 {-h}L10 {-h * .9}Q40 {-h * .87} 42 {-h * .76}Q30 {-h * .66} 22 {-h * .6}Q36 {-h * .5} 40 {-h * .36}Q0 {-h * .3} -40 {-h * .36}Q-36 {-h * .5} -22 {-h * .6}Q-30 {-h * .66} -42 {-h * .76}Q-40 {-h * .87} -10 {-h * .9}z",
            color,
            "cloth5",
        )
        + line(
            f"M0 {-h * .88}V{-h * .33}M-22 {-h * .6}Q0 {-h * .57} 22 {-h * .6}",
            shade(color, 0.6),
            1.8,
            'stroke-dasharray="5 3"',
        )
    )


def mirror(w=96, h=220, color=BRASS):
    glass = path(
        f"M{-w * .4} -26V{-h * .66}Q{-w * .4} {-h + 9} 0 {-h + 9}Q{w * .4} {-h + 9} {w * .4} {-h * .66}V-26z",
        "#7f9299",
        None,
    )
    gleam = path(
        f"M{-w * .3} {-h * .3}L{w * .2} {-h * .78}h{w * .12}L{-w * .3} {-h * .16}z", "#fff", None, 'opacity=".22"'
    ) + path(
        f"M{-w * .06} {-h * .2}L{w * .34} {-h * .58}v{h * .05}L{w * .02} {-h * .2}z", "#fff", None, 'opacity=".16"'
    )
    rim = f"M{-w / 2} -16V{-h * .66}Q{-w / 2} {-h} 0 {-h}Q{w / 2} {-h} {w / 2} {-h * .66}V-16zM{-w * .38} -28H{w * .38}V{-h * .66}Q{w * .38} {-h + 11} 0 {-h + 11}Q{-w * .38} {-h + 11} {-w * .38} {-h * .66}z"
    return (
        glass
        + gleam
        + path(rim, color, "metal2", 'fill-rule="evenodd"')
        + path(f"M{-w / 2} -18L{-w / 2 - 10} 0h12l8 -18zM{w / 2} -18L{w / 2 + 10} 0h-12l-8 -18z", color, "metal2")
        + oval(0, -h - 2, 9, 9, color, "metal2")
    )


def bunting(w=300, drop=36, flags=9, colors=("#b5483e", "#e2a447", "#3f7a78", "#7b4a78", "#efdfbd")):
    """Hangs between 0;0 and w;0."""
    y = lambda t: 4 * drop * t * (1 - t)
    out = line(f"M0 0Q{w / 2} {2 * drop} {w} 0", PAPER, 2)
    for i in range(flags):
        s, t = (i + 0.12) / flags, (i + 0.88) / flags
        x0, x1 = s * w, t * w
        out += path(
            f"M{x0:.0f} {y(s):.0f}L{x1:.0f} {y(t):.0f}L{(x0 + x1) / 2:.0f} {(y(s) + y(t)) / 2 + w / flags * .95:.0f}z",
            colors[i % len(colors)],
            "cloth2",
        )
    return out


def tiles(eye, y0, y1, x0, x1, columns, colors, rows=7):
    """A floor of tiles that runs away to the eye's point; x0 and x1 are its ends at its far edge, y0."""
    ease = lambda r: (y0 - eye[1]) / (1 - r / rows * (1 - (y0 - eye[1]) / (y1 - eye[1])))
    out = []
    for r in range(rows):
        near, far = ease(r + 1) / (y0 - eye[1]), ease(r) / (y0 - eye[1])
        at = lambda c, k: (eye[0] + (x0 + (x1 - x0) * c / columns - eye[0]) * k, eye[1] + (y0 - eye[1]) * k)
        for c in range(columns):
            corners = [at(c, far), at(c + 1, far), at(c + 1, near), at(c, near)]
            if corners[0][0] < 1660 and corners[1][0] > -60:
                out.append(area(corners, vary(colors[(r + c) % len(colors)], 0.05), "paint2", jitter=0.5, bow=0.003))
    return "".join(out)


def stove(w=250, h=190):
    """Iron, its fire burning; the top is a surface at -h."""
    iron = "#3d3c48"
    fire = path(f"M{-w * .3} {-h * .3}h{w * .34}v{h * .2}h{-w * .34}z", "#f0a040", None)
    flames = "".join(
        path(f"M{x} {-h * .11}q-9 -12 0 {-s}q10 14 2 {s}z", c, None)
        for x, s, c in (
            (-w * 0.24, 20, "#f6d27a"),
            (-w * 0.16, 28, "#fff0b0"),
            (-w * 0.08, 20, "#f6d27a"),
            (-w * 0.02, 14, "#f3c060"),
        )
    )
    grate = "".join(box(-w * 0.29 + i * w * 0.055, -h * 0.31, 4, h * 0.22, iron, None) for i in range(7))
    doors = "".join(
        box(x, y, ww, hh, shade(iron, 1.2), "metal2") + oval(x + ww - 10, y + hh / 2, 4, 4, BRASS, "metal2")
        for x, y, ww, hh in (
            (-w * 0.36, -h * 0.8, w * 0.46, h * 0.4),
            (w * 0.15, -h * 0.8, w * 0.24, h * 0.3),
            (w * 0.15, -h * 0.44, w * 0.24, h * 0.34),
        )
    )
    feet = "".join(path(f"M{x - 8} -8h16l4 8h-24z", iron, "metal2") for x in (-w * 0.38, w * 0.38))
    return (
        feet
        + box(-w / 2 + 10, -h + 10, w - 20, h - 16, iron, "metal5")
        + doors
        + fire
        + flames
        + grate
        + box(-w / 2, -h, w, 14, shade(iron, 1.35), "metal2")
        + line(f"M{-w * .42} {-h + 26}H{w * .42}", BRASS, 4)
    )


def herbs(length=70, color="#7f8a4a"):
    """A bunch that hangs from 0;0."""
    stems = "".join(
        line(f"M0 4Q{dx * .2} {length * .4} {dx} {length * .7}", shade(color, 0.7), 2) for dx in (-18, -9, 0, 9, 18)
    )
    leaves = "".join(
        path(f"M{x:.0f} {y:.0f}q{s * 9} -3 {s * 11} 9q{-s * 9} 3 {-s * 11} -9z", vary(color, 0.2), "paint2")
        for x, y, s in (
            (chance.uniform(-20, 20), length * chance.uniform(0.35, 0.95), chance.choice((-1, 1))) for _ in range(17)
        )
    )
    return line("M0 -6V6", "#c9b28a", 3) + stems + leaves + path("M-6 3h12v9h-12z", "#b5483e", "cloth2")


def garlic(count=5):
    """A braid that hangs from 0;0."""
    return line(f"M0 0V{count * 20}", "#c9b28a", 6) + "".join(
        path(f"M{x - 2} {y}q-13 9 -8 20q10 8 20 0q5 -11 -8 -20q-2 -5 -4 0z", "#efe4d0", "paint2")
        for i in range(count)
        for x, y in (((i % 2) * 16 - 8, 8 + i * 19),)
    )


def sack(w=100, h=104, color="#b59a72", label="#8a6a44"):
    return (
        path(
            f"M{-w * .46} 0Q{-w * .62} {-h * .4} {-w * .36} {-h * .78}Q{-w * .5} {-h * .98} {-w * .3} {-h}Q0 {-h * .9} {w * .3} {-h}Q{w * .5} {-h * .98} {w * .36} {-h * .78}Q{w * .62} {-h * .4} {w * .46} 0Q0 8 {-w * .46} 0z",
            color,
            "cloth5",
        )
        + line(f"M{-w * .35} {-h * .8}Q0 {-h * .7} {w * .35} {-h * .8}", "#7a5a3a", 5)
        + path(f"M{-w * .2} {-h * .5}h{w * .4}v{h * .28}h{-w * .4}z", label, None, 'opacity=".4"')
    )


def churn(h=120, color="#a4acb8"):
    w = h * 0.32
    return (
        path(
            f"M{-w} 0V{-h * .58}Q{-w} {-h * .74} {-w * .55} {-h * .78}V{-h * .94}H{w * .55}V{-h * .78}Q{w} {-h * .74} {w} {-h * .58}V0Q0 6 {-w} 0z",
            color,
            "metal5",
        )
        + box(-w * 0.72, -h, w * 1.44, h * 0.09, shade(color, 1.1), "metal2")
        + "".join(
            line(f"M{s * w * .6} {-h * .84}q{s * w * .7} 2 {s * w * .42} {h * .2}", shade(color, 0.7), 5)
            for s in (-1, 1)
        )
        + line(f"M{-w} {-h * .2}Q0 {-h * .16} {w} {-h * .2}", shade(color, 0.65), 3)
    )


def bay_window(w=260, h=240, sky=("#4a4a78", "#f0a060"), view=""):
    """Its foot is the sill."""
    x, y = -w / 2, -h
    pane = fade(f"M{x} {y}h{w}v{h}h{-w}z", *sky, 0, y, 0, -20)
    bars = box(-5, -h, 10, h, "#8a6a50", "board2") + box(x, -h * 0.56, w, 9, "#8a6a50", "wood2")
    rim = "".join(
        box(*r, "#9a7656", s)
        for r, s in (
            ((x - 16, y - 16, w + 32, 18), "wood2"),
            ((x - 16, y, 18, h), "board2"),
            ((-x - 2, y, 18, h), "board2"),
        )
    )
    return pane + view + bars + rim + box(x - 28, -4, w + 56, 18, "#a9825e", "wood2")


def counter(w=300, h=130, doors=3, color="#5f7f78", top="#a9825e"):
    """A kitchen cupboard; its top is a surface at -h."""
    dw = (w - 16) / doors
    fronts = "".join(
        box(-w / 2 + 8 + i * dw + 3, -h + 20, dw - 6, h - 34, vary(color, 0.04), "wood2")
        + box(-w / 2 + 8 + i * dw + 14, -h + 32, dw - 28, h - 58, shade(color, 1.12), "wood2")
        + oval(-w / 2 + 8 + (i + (0.82 if i % 2 == 0 else 0.18)) * dw, -h * 0.55, 4.5, 4.5, BRASS, "metal2")
        for i in range(doors)
    )
    return (
        box(-w / 2 + 4, -h + 10, w - 8, h - 10, shade(color, 0.6), "wood2")
        + fronts
        + box(-w / 2 - 6, -h - 4, w + 12, 15, top, "wood2")
    )


def gear(r=80, teeth=14, color=BRASS, spokes=5, turn=0.0, stuff="metal5"):
    """Its middle is at 0;0."""
    at = lambda a, k: f"{k * math.cos(a):.1f} {k * math.sin(a):.1f}"
    step = 2 * math.pi / teeth
    depth = min(r * 0.2, r * 2.2 / teeth + 3)
    outline = "L".join(
        at(turn + step * (i + d), k)
        for i in range(teeth)
        for d, k in ((-0.3, r - depth), (-0.18, r), (0.18, r), (0.3, r - depth))
    )
    holes = ""
    if spokes:
        inner, outer, half = r * 0.3, r - depth * 1.9, math.pi / spokes
        for i in range(spokes):
            a = turn + 2 * half * i
            holes += f"M{at(a - half * .7, outer)}A{outer:.1f} {outer:.1f} 0 0 1 {at(a + half * .7, outer)}L{at(a + half * .5, inner)}A{inner:.1f} {inner:.1f} 0 0 0 {at(a - half * .5, inner)}z"
    return (
        path(f"M{outline}z{holes}", color, stuff, 'fill-rule="evenodd"')
        + oval(0, 0, r * 0.17, r * 0.17, shade(color, 1.2), "metal2")
        + oval(0, 0, r * 0.07, r * 0.07, INK, None)
    )


def garden_tool(h=250, kind="spade"):
    head = {
        "spade": path("M-22 -66Q0 -72 22 -66V-24Q16 0 0 4Q-16 0 -22 -24z", "#7c8390", "metal5"),
        "rake": box(-38, -16, 76, 10, "#7c8390", "metal2")
        + "".join(box(-36 + i * 13, -10, 5, 24, "#7c8390", "metal2") for i in range(6)),
        "fork": path("M-22 -52H22V-44H-22z", "#7c8390", "metal2")
        + "".join(path(f"M{x - 3} -46h7l-2 50h-3z", "#7c8390", "metal2") for x in (-19, -6, 6, 18)),
    }[kind]
    return box(-5, -h, 10, h - 44, PALE_WOOD, "board2") + box(-17, -h - 6, 34, 11, PALE_WOOD, "wood2") + head


def pots(count=4, h=40, color="#b9653f"):
    """Put into each other, lying on one another's rims."""
    return "".join(
        f'<g transform="translate({chance.uniform(-2, 2):.1f} {-i * h * .34:.1f})">{pot(h, vary(color))}</g>'
        for i in range(count)
    )


def leaves(width, height, color="#5f7442", count=60, size=11):
    """Foliage that fills a lens from 0;0 to the right and down."""
    out = []
    for _ in range(count):
        x, y, a = chance.random(), chance.random(), chance.uniform(0, 360)
        out.append(
            f'<path transform="translate({x * width:.0f} {y * height * (1 - (2 * x - 1) ** 2 * .6):.0f}) rotate({a:.0f})" d="M0 0q{size * .7} -{size * .7} {size * 1.7} 0q-{size} {size * .7} -{size * 1.7} 0z" fill="{vary(color, 0.28)}"/>'
        )
    return f'<g {material("paint2")}>{"".join(out)}</g>'


def wheelbarrow(w=210, color="#5d7d76"):
    return (
        line(f"M{w * .3} -44L{w * .56} -62M{w * .24} -30L{w * .2} 0", WOOD, 9)
        + oval(-w * 0.36, -24, 24, 24, "#4a3a38", "metal5")
        + oval(-w * 0.36, -24, 12, 12, "#8a6244", "wood2")
        + line(f"M-{w * .36} -24L{w * .3} -46", WOOD, 9)
        + path(f"M{-w * .46} -102H{w * .38}L{w * .24} -42Q{-w * .06} -34 {-w * .26} -46z", color, "metal5")
        + line(f"M{-w * .45} -100H{w * .37}", shade(color, 1.35), 6)
    )


def hive(h=120, color="#d0a04e"):
    rings = [(0.36, 0.2), (0.46, 0.36), (0.5, 0.53), (0.47, 0.7), (0.36, 0.86)]
    return "".join(
        path(
            f"M{-h * k} {-h * y}q{h * k} -{h * .07} {h * k * 2} 0q{h * .08} {h * .1} 0 {h * .2}q{-h * k} {h * .06} {-h * k * 2} 0q-{h * .08} -{h * .1} 0 -{h * .2}z",
            vary(color, 0.05),
            "cloth2",
        )
        for k, y in reversed(rings)
    ) + oval(0, -h * 0.16, h * 0.1, h * 0.09, INK, None)


def nails(level):
    """Wherever the level's list of places lets something hang."""
    places = (ART.parent / f"data/logic/levels/{level}.places").read_text()
    heads = re.findall(r"^\* +at (\d+) (\d+) .*keys (?:hang|wall)", places, re.M)
    return "".join(put(oval(0, 0, 3.6, 3.6, "#8b8792", "metal2"), x, y, cast=(2, 3)) for x, y in heads)
