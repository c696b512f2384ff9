"""The ghosts in their nightcaps: the big one that comes over the scene, and the small one in the pictures of its
animation. The bar that shows how much of the big one is left."""
import math

from brush import *

WIDTH, HEIGHT = 240, 280
MIST, SHADE = "#e4f1ef", "#33415c"


def hand(x, y, side, turn):
    """Spread beside the ear."""
    fingers = "".join(
        f'<path d="M0 0 L{18 * math.sin(a):.1f} {-18 * math.cos(a):.1f}" stroke="{MIST}" stroke-width="10" stroke-linecap="round"/>'
        for a in (-0.75, 0, 0.75)
    )
    return f'<g transform="translate({x} {y}) rotate({side * (24 + turn)})" {material("paint4")}><circle r="12" fill="{MIST}"/>{fingers}</g>'


def arm(side, turn):
    """From the body up to the ear."""
    x, lift = 120 + side * 84, turn * 0.25
    d = f"M{120 + side * 50} 160Q{120 + side * 88} 160 {x} {118 - lift:.1f}"
    sleeve = f'<path d="{d}" fill="none" stroke="{MIST}" stroke-width="19" stroke-linecap="round"/>'
    return f"<g {material('paint5')}>{sleeve}</g>" + hand(x, 108 - lift, side, turn)


def hem(phase):
    """The lower edge from right to left: four folds that swing."""
    d, x = "", 186
    for fold in range(4):
        y = 252 + 7 * math.sin(phase + fold * 1.9)
        d += f"Q{x - 17:.1f} {y + 20:.1f} {x - 33:.1f} {y - 10:.1f}"
        x -= 33
    return d


def eye(x, y, open_, look):
    if open_ < 0.3:
        return line(f"M{x - 11} {y + 2}Q{x} {y - 9} {x + 11} {y + 2}", SHADE, 4.5)
    return (
        f'<ellipse cx="{x}" cy="{y}" rx="11" ry="{15 * open_:.1f}" fill="{SHADE}"/>'
        f'<circle cx="{x + 3 + look}" cy="{y - 5 * open_:.1f}" r="4.4" fill="#fff"/>'
        f'<circle cx="{x - 4 + look}" cy="{y + 5 * open_:.1f}" r="2" fill="#a9d8e8"/>'
    )


def mouth(tongue):
    grin = "M88 147Q120 160 154 144Q151 182 121 182Q94 181 88 147z"
    long = 176 + 24 * tongue
    return (
        f'<path d="{grin}" fill="{SHADE}"/>'
        + (
            path(f"M107 168Q121 160 137 167L136 {long:.1f}Q132 {long + 14:.1f} 121 {long + 14:.1f}Q109 {long + 13:.1f} 108 {long:.1f}z", "#dc7468", "paint3")
            + line(f"M122 172V{long + 2:.1f}", "#a8483f", 2.4)
            if tongue > 0.1
            else path("M102 172Q121 160 142 171Q134 181 121 181Q109 181 102 172z", "#dc7468", None)
        )
        + path("M106 153.5l13 1.5 -1 10q-6 2 -10 -1z", "#fffaf0", None)
    )


def cap(sway):
    """Striped, its tip hanging to the right with a tassel."""
    x, y = 206 + sway * 5, 56 + sway * 6
    d = f"M66 84C70 32 112 6 150 14C182 18 {x - 2:.1f} 34 {x:.1f} {y:.1f}C{x - 14:.1f} 42 186 46 174 58C176 70 177 78 176 84Q120 58 66 84z"
    stripes = "".join(
        line(stripe, "#f3cf7a", 7, 'opacity=".9"')
        for stripe in ("M92 72Q94 40 116 17", "M130 65Q130 36 143 16", "M164 70Q160 40 176 23")
    )
    return (
        path(d, "#b5483e", "cloth6")
        + stripes
        + f'<circle cx="{x:.1f}" cy="{y + 8:.1f}" r="12" fill="#fff1da" {material("cloth4")}/>'
        + path("M60 88Q118 54 180 86Q183 98 176 103Q120 74 64 105Q57 98 60 88z", "#fff1da", "cloth4")
    )


def ghost(phase=0.0, eyes=(1.0, 1.0), tongue=1.0, look=0.0):
    """phase: of everything that swings; eyes: how far each is open; tongue: how far it hangs out."""
    body = f"M63 126C60 76 84 52 120 52C158 52 180 78 178 126C178 168 176 208 186 242{hem(phase)}C64 214 65 170 63 126z"
    turn = 14 * math.sin(phase * 2)
    brows = line("M82 101Q92 91 104 97", SHADE, 4.5) + line("M138 93Q150 84 160 92", SHADE, 4.5)
    cheeks = "".join(oval(x, 146, 11, 7, "#e39a8c", None, 'opacity=".55"') for x in (78, 164))
    return (
        soft(path(body, "#8fd0e0", None), 9, 0.38)
        + arm(-1, turn)
        + arm(1, -turn)
        + thinning(
            path(body, MIST, "paint9") + fade(body, "#6fa9c0/0", "#6fa9c0/0.6", 0, 170, 0, 262), 150, 268, 0.5
        )
        + cheeks
        + eye(95, 123, eyes[0], look)
        + eye(147, 121, eyes[1], look)
        + brows
        + mouth(tongue)
        + cap(math.sin(phase))
    )


# He wags his fingers, blinks, puts out his tongue and winks.
COUNT = 16
SMALL = 50, 58


def small(i):
    eyes, tongue = (1, 1), 0
    if i in (3, 4):
        eyes = (0, 0)
    if 7 <= i <= 12:
        tongue = (0.4, 1, 0.85, 1, 0.85, 0.4)[i - 7]
    if 9 <= i <= 11:
        eyes = (1, 0)
    size = SMALL[1] / HEIGHT
    return f'<g transform="translate(0 {i * SMALL[1]}) scale({size:.4f})">{ghost(2 * math.pi * i / COUNT, eyes, tongue)}</g>'


def life_bar(full):
    """Of glass between two brass knobs; what is in it glows."""
    width, height = 300, 32
    tube = f"M14 8H{width - 14}Q{width - 6} 16 {width - 14} 24H14Q6 16 14 8z"
    if full:
        return (
            path(f"M14 10H{width - 14}Q{width - 8} 16 {width - 14} 22H14Q8 16 14 10z", "#8fdbe2", "glass3")
            + line(f"M18 13H{width - 18}", "#f4ffff", 2, 'opacity=".8"')
            + "".join(f'<circle cx="{x}" cy="{16 + (x * 7) % 5 - 2}" r="{1 + x % 3 * 0.6}" fill="#fff" opacity=".75"/>' for x in range(24, width - 20, 13))
        )
    return (
        soft(path(f"M8 8H{width - 4}V30H8z", "#160c14", None), 3, 0.6)
        + path(f"M8 3H{width - 8}V29H8z", "#6b4a35", "wood4")
        + path(tube, "#20222f", None)
        + "".join(oval(x, 16, 7, 12, "#d59a45", "metal3") for x in (8, width - 8))
    )


if __name__ == "__main__":
    scene("images/ghost_big", WIDTH, HEIGHT, ghost(0.6, (1, 1), 1), opaque=False)
    scene("images/ghost", SMALL[0], SMALL[1] * COUNT, *(small(i) for i in range(COUNT)), opaque=False)
    scene("images/ghost_life", 300, 32, life_bar(True), opaque=False)
    scene("images/ghost_life_background", 300, 32, life_bar(False), opaque=False)
