"""The jack-in-the-box: shut, on his way out and out."""
from brush import *

chance.seed(6)
WIDTH, HEIGHT, FOOT = 120, 206, (54, 198)


def jack(rise, sway=0.0, lid=1.0):
    """rise: from 0, hidden, to 1, all out; sway: how far he leans; lid: from 0, shut, to 1, thrown back."""
    box_front = (
        path("M-40 -66H40V0H-40z", "#3f7a78", "wood2")
        + path("M-32 -58H32V-8H-32z", "#e2a447", "paint2")
        + path("M0 -52l6 13 14 1 -11 9 4 14 -13 -8 -13 8 4 -14 -11 -9 14 -1z", "#b5483e", "paint2")
    )
    crank = line("M42 -34h12v-14", "#8b939f", 5) + oval(54, -52, 6, 6, "#b5483e", "paint2")
    if rise == 0:
        return crank + box_front + box(-44, -78, 88, 14, "#5d9a94", "wood2") + oval(0, -80, 6, 5, "#e2a447", "metal2")
    tall = 66 * rise
    x = sway * 26
    coils = "".join(
        line(f"M{-15 + x * t:.0f} {-60 - tall * t:.0f}q{15} 9 30 0", "#c9c2d0" if i % 2 else "#a49cb0", 5)
        for i, t in enumerate(k / 7 for k in range(7))
    )
    y = -62 - tall
    head = (
        path(f"M{x - 25} {y + 2}l-7 12 12 -3 8 11 7 -11 6 12 7 -12 8 11 7 -11 11 2 -7 -11z", "#e2a447", "cloth2")
        + oval(x, y - 18, 23, 22, "#f0c8a4", "paint7")
        + path(
            f"M{x - 24} {y - 24}Q{x - 36} {y - 54} {x - 34 + sway * 8} {y - 58}Q{x - 14} {y - 60} {x} {y - 38}Q{x + 14} {y - 60} {x + 34 + sway * 8} {y - 58}Q{x + 36} {y - 54} {x + 24} {y - 24}Q{x} {y - 38} {x - 24} {y - 24}z",
            "#b5483e",
            "cloth2",
        )
        + oval(x - 34 + sway * 8, y - 58, 6, 6, "#f3cf7a", "metal2")
        + oval(x + 34 + sway * 8, y - 58, 6, 6, "#f3cf7a", "metal2")
        + "".join(
            f'<circle cx="{x + s * 8}" cy="{y - 21}" r="3" fill="{INK}"/><circle cx="{x + s * 14}" cy="{y - 12}" r="4" fill="#d9735a" opacity=".6"/>'
            for s in (-1, 1)
        )
        + oval(x, y - 14, 5.5, 5, "#b5483e", "paint2")
        + line(f"M{x - 9} {y - 7}q9 9 18 0", "#7a2f2a", 2.6)
    )
    lid_up = area(
        [(-44, -68), (44, -68), (44 - 6 * lid, -68 - 34 * lid - 4), (-44 + 6 * lid, -68 - 34 * lid - 4)],
        "#5d9a94",
        "wood2",
    )
    return lid_up + coils + head + crank + box_front


def cell(row, content):
    return f'<g transform="translate({FOOT[0]} {FOOT[1] + row * HEIGHT})">{content}</g>'


# He shoots out too far, falls back and comes to rest.
FRAMES = [
    (0.1, 0, 0.4),
    (0.55, 0.1, 1),
    (0.92, 0.35, 1),
    (0.78, 0.1, 1),
    (0.62, -0.45, 1),
    (0.74, -0.3, 1),
    (0.8, 0.25, 1),
    (0.74, 0.05, 1),
]

if __name__ == "__main__":
    scene("jack_box", WIDTH, HEIGHT, cell(0, jack(0)), opaque=False)
    scene(
        "jack_jumps",
        WIDTH,
        HEIGHT * len(FRAMES),
        *(cell(i, jack(*frame)) for i, frame in enumerate(FRAMES)),
        opaque=False,
    )
    scene("jack_out", WIDTH, HEIGHT, cell(0, jack(0.74)), opaque=False)
