"""What can be opened: the trunk in the attic with the lantern in it, the cupboard under the stairs, the tower's clockwork."""
from brush import *
from furnishings import *

chance.seed(3)


def open_trunk(w=216, h=132, color="#6b4636"):
    lid = path(
        f"M{-w / 2 + 4} {-h * .62}L{-w / 2 - 6} {-h * 1.2}Q{-w / 2} {-h * 1.44} {-w / 2 + 30} {-h * 1.46}H{w / 2 - 30}Q{w / 2} {-h * 1.44} {w / 2 + 6} {-h * 1.2}L{w / 2 - 4} {-h * .62}z",
        shade(color, 0.8),
        "wood5",
    )
    lining = path(
        f"M{-w / 2 + 16} {-h * .62}L{-w / 2 + 8} {-h * 1.2}Q{-w / 2 + 14} {-h * 1.34} {-w / 2 + 36} {-h * 1.35}H{w / 2 - 36}Q{w / 2 - 14} {-h * 1.34} {w / 2 - 8} {-h * 1.2}L{w / 2 - 16} {-h * .62}z",
        "#7b4a58",
        "cloth5",
    )
    lantern = (
        glow(0, -h * 0.95, 90, 80, "#ffd27a", 0.55)
        + f'<g transform="translate(-44 {-h * 1.42}) scale(.37)">{drawn("parts/lantern")}</g>'
    )
    body = box(-w / 2, -h * 0.6, w, h * 0.6, color, "wood5")
    straps = "".join(path(f"M{x - 8} {-h * .6}h16V-3h-16z", "#4a3026", "cloth2") for x in (-w * 0.3, w * 0.3))
    blanket = path(
        f"M{-w * .4} {-h * .6}Q{-w * .3} {-h * .78} {-w * .1} {-h * .68}Q{w * .1} {-h * .8} {w * .4} {-h * .6}Q{w * .3} {-h * .4} {w * .16} {-h * .52}Q0 {-h * .42} {-w * .2} {-h * .5}Q{-w * .34} {-h * .42} {-w * .4} {-h * .6}z",
        "#c9a06a",
        "cloth5",
    )
    return lid + lining + lantern + body + straps + box(-w / 2 - 5, -h * 0.62, w + 10, 9, BRASS, "metal2") + blanket


def cupboard(open_=False):
    """A door of 112 x 150, its foot at the lower left corner."""
    inside = (
        box(0, -150, 112, 150, "#2f2226", None, jitter=0)
        + box(4, -82, 104, 9, "#6b4a38", "wood2")
        + soft(box(4, -70, 104, 14, INK, None), 4, 0.6)
    )
    if open_:
        door = area([(0, -150), (-46, -166), (-46, 14), (0, 0)], "#8a6549", "board5") + area(
            [(-8, -134), (-38, -144), (-38, -8), (-8, -16)], "#9c7657", "board5"
        )
        return inside + put(door, 0, 0, cast=(-6, 4))
    return (
        box(0, -150, 112, 150, "#8a6549", "board5", jitter=0.6)
        + box(14, -136, 84, 122, "#9c7657", "board5")
        + oval(96, -74, 7, 7, BRASS, "metal2")
        + path("M92 -62h8v12h-8z", BRASS, "metal2")
        + line("M96 -58v5", INK, 2.4)
    )


def clockwork(open_=False):
    """An iron case on the wall, 150 x 120 around 0;0."""
    case = box(-75, -60, 150, 120, "#5b5f6a", "metal5")
    if not open_:
        return (
            case
            + box(-62, -48, 124, 96, "#757985", "metal2")
            + gear(30, 10, BRASS, 5)
            + "".join(oval(x, y, 4, 4, BRASS, "metal2") for x in (-66, 66) for y in (-51, 51))
        )
    return (
        case
        + box(-64, -50, 128, 100, "#2a2630", None)
        + gear(34, 12, BRASS, 5).replace("<g ", '<g transform="translate(-24 -4)" ', 1)
        + f'<g transform="translate(30 16)">{gear(25, 10, "#c3663c", 4)}</g><g transform="translate(24 -28)">{gear(18, 9, "#a4acb8", 0)}</g>'
        + glow(0, 0, 80, 60, "#ffd27a", 0.5)
    )


def piece(name, width, height, foot, content):
    scene(name, width, height, f'<g transform="translate({foot[0]} {foot[1]})">{content}</g>', opaque=False)


if __name__ == "__main__":
    piece("trunk", 250, 210, (125, 202), put(trunk(216, 132), 0, 0, cast=(8, 4)))
    piece("trunk_open", 250, 210, (125, 202), put(open_trunk(), 0, 0, cast=(8, 4)))
    piece("stair_door", 170, 190, (52, 172), cupboard())
    piece("stair_door_open", 170, 190, (52, 172), cupboard(True))
    piece("clockwork", 170, 140, (85, 70), put(clockwork(), 0, 0, cast=(5, 5)))
    piece("clockwork_open", 170, 140, (85, 70), put(clockwork(True), 0, 0, cast=(5, 5)))
