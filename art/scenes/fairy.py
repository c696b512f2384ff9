"""The fairy who brings light to the lantern: the pictures of her flight and the shine around her."""
import math

from brush import *

WIDTH, HEIGHT = 200, 208
COUNT = 12
SIZE = 104, 108  # on the screen
SKIN, HAIR = "#f3cfab", "#b5602e"


def wing(side, beat):
    """An upper and a lower one; beat: from -1, folded back, to 1, spread."""
    wide = 0.72 + 0.3 * beat
    turn = side * -12 * beat

    def leaf(d, color, edge):
        veins = '<path d="M0 0Q34 -26 66 -52M0 0Q40 -14 78 -26" stroke="#fffbe6" stroke-width="1.6" fill="none" opacity=".8"/>'
        return (
            f'<path d="{d}" fill="{color}" opacity=".72"/>'
            f'<path d="{d}" fill="none" stroke="{edge}" stroke-width="3" stroke-linejoin="round" opacity=".95"/>'
        ) + (veins if "-78" in d else "")

    upper = leaf("M0 0C6 -44 44 -84 76 -78C98 -72 92 -30 62 -10C40 2 16 6 0 0z", "#9fe0d6", "#f4fff0")
    lower = leaf("M0 4C30 4 62 20 64 42C64 62 38 62 22 42C10 28 2 16 0 4z", "#f6cf8a", "#fff6d8")
    return f'<g transform="translate({100 + side * 6} 104) rotate({turn:.1f}) scale({side * wide:.3f} 1)">{lower}{upper}</g>'


def limb(d, width, color, stuff="paint3"):
    return f'<g {material(stuff)}><path d="{d}" fill="none" stroke="{color}" stroke-width="{width}" stroke-linecap="round"/></g>'


def lantern(x, y, turn, shine):
    return (
        glow(x, y + 18, 34, 34, "#ffd877", 0.75 + 0.25 * shine, "normal")
        + f'<g transform="translate({x} {y}) rotate({turn:.1f})">'
        + line("M-6 8Q0 -6 6 8", "#a8672e", 3)
        + path("M-9 8H9L7 13H-7z", "#d59a45", "metal2")
        + f'<path d="M-8 13H8L10 28H-10z" fill="#fff3bd"/><path d="M0 15Q7 22 3 27H-3Q-7 22 0 15z" fill="#ff9f38"/>'
        + line("M-8 13L-10 28M8 13L10 28", "#a8672e", 2.4)
        + path("M-12 27H12L9 33H-9z", "#d59a45", "metal2")
        + "</g>"
    )


def star(x, y, r, strength):
    d = f"M0 {-r}Q{r * 0.12} {-r * 0.12} {r} 0Q{r * 0.12} {r * 0.12} 0 {r}Q{-r * 0.12} {r * 0.12} {-r} 0Q{-r * 0.12} {-r * 0.12} 0 {-r}z"
    return f'<path transform="translate({x} {y})" d="{d}" fill="#fff6c4" opacity="{strength:.2f}"/>'


def dust(t):
    """Falls from her and goes out, again and again."""
    out = ""
    for i, (x, y) in enumerate([(62, 150), (84, 172), (128, 160), (112, 186), (146, 138), (50, 126), (96, 152)]):
        age = (t + i * 0.37) % 1
        out += star(x + 5 * math.sin(i * 2 + age * 5), y + 20 * age, 9 * math.sin(math.pi * age) + 0.1, math.sin(math.pi * age))
    return out


def face(blink):
    eyes = "".join(
        line(f"M{x - 6} 66Q{x} 71 {x + 6} 66", INK, 2.6)
        if blink
        else f'<ellipse cx="{x}" cy="65" rx="6" ry="8.4" fill="#28473f"/><circle cx="{x + 1.8}" cy="62" r="2.4" fill="#fff"/>'
        + line(f"M{x + 4 * s} 60Q{x + 7 * s} 59 {x + 9.5 * s} 55", INK, 2.2)
        for x, s in ((89, -1), (111, 1))
    )
    cheeks = "".join(f'<circle cx="{x}" cy="75" r="5" fill="#e57f6a" opacity=".5"/>' for x in (81, 119))
    return eyes + cheeks + '<path d="M91 75Q100 90 109 75Q100 79 91 75z" fill="#a03a35"/>'


def fairy(t, blink=False):
    """t: the time, from 0 to 1, in which she flaps twice and swings once."""
    beat = math.sin(4 * math.pi * t)
    swing = math.sin(2 * math.pi * t)
    rise = 3 * math.cos(4 * math.pi * t)
    foot = 6 * swing
    legs = "".join(
        limb(f"M{x} 142Q{x + foot * 0.3:.1f} 156 {x + side * 3 - foot:.1f} 172", 8, SKIN)
        + f'<g transform="translate({x + side * 3 - foot:.1f} 174) rotate({20 * side - foot})">{path("M-6 -5Q0 -8 6 -4L8 7Q0 13 -6 6z", "#b5483e", "paint2")}</g>'
        for side, x in ((-1, 93), (1, 107))
    )
    petals = "".join(
        f'<g transform="rotate({a + 3 * swing:.1f} 100 108)">{path("M92 106Q84 130 91 146Q99 154 107 146Q115 130 108 106z", color, "cloth3")}</g>'
        for a, color in ((30, "#6f8f45"), (-30, "#6f8f45"), (16, "#8fae55"), (-16, "#8fae55"), (0, "#a9c567"))
    )
    hair_back = path(f"M72 62C70 34 86 26 100 26C116 26 130 36 128 62Q{132 + 3 * swing:.0f} 84 122 92Q100 96 78 92Q{68 + 3 * swing:.0f} 84 72 62z", HAIR, "paint4")
    bun = oval(100, 22, 13, 12, HAIR, "paint4") + path("M108 18q12 -12 20 -6q-3 12 -18 11z", "#8fae55", "paint2")
    fringe = path("M74 62C74 38 90 32 102 33C118 33 126 46 126 62Q116 56 110 43Q98 57 74 62z", "#c97238", "paint3")
    hand = 150 + 2 * swing, 98 + 3 * swing
    body = (
        wing(-1, beat)
        + wing(1, beat)
        + legs
        + hair_back
        + limb(f"M88 102Q72 104 {60 - 2 * swing:.1f} {88 - 8 * swing:.1f}", 8, SKIN)
        + petals
        + path("M89 98Q100 91 111 98L110 114Q100 119 90 114z", "#a9c567", "cloth3")
        + limb(f"M111 102Q130 110 {hand[0]:.1f} {hand[1]:.1f}", 8, SKIN)
        + oval(100, 63, 25, 25, "#fbdcbb", "paint4")
        + face(blink)
        + fringe
        + bun
        + lantern(hand[0], hand[1], -8 * swing, beat)
    )
    return dust(t) + f'<g transform="translate(0 {rise:.1f})">{body}</g>'


def cell(i):
    size = SIZE[1] / HEIGHT
    return f'<g transform="translate(0 {i * SIZE[1]}) scale({size:.4f})">{fairy(i / COUNT, i in (8, 9))}</g>'


def halo():
    """Soft rays and rings of warm light, added to whatever lies below."""
    rays = "".join(
        f'<path transform="translate(120 120) rotate({a})" d="M0 0L-7 {-r}Q0 {-r - 8} 7 {-r}z" fill="#ffd98a" opacity=".35"/>'
        for a, r in zip(range(0, 360, 24), [96, 74, 88, 66, 100, 78, 90, 70] * 2)
    )
    return (
        '<rect x="0" y="0" width="240" height="240" fill="none"/>'
        + soft(rays, 7, 0.8)
        + glow(120, 120, 118, 118, "#ffc25e", 0.42, "normal")
        + glow(120, 120, 70, 70, "#fff0c0", 0.34, "normal")
    )


if __name__ == "__main__":
    scene("images/fairy_hint", SIZE[0], SIZE[1] * COUNT, *(cell(i) for i in range(COUNT)), opaque=False)
    scene("images/fairy_hint_light", 240, 240, halo(), opaque=False)
