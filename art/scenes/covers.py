"""What stands in front of things, so that they are found half hidden."""
from brush import *
from furnishings import *

chance.seed(9)
COVERS = {
    "basket": basket(118, 56),
    "crate": crate(150, 62),
    "books": books(4, 78),
    "cushion": cushion(92, 46, "#4d6562"),
    "hat_box": hat_box(100, 54, "#8a6a70"),
    "sack": sack(92, 74),
    "plant": f'<g transform="translate(-64 -74)">{leaves(118, 62, "#5f7a4e", 70)}</g>' + pot(38),
    "cloth": drape(128, 58, "#a58a72"),
    "suitcase": suitcase(122, 58, "#7a5a48"),
}

if __name__ == "__main__":
    for name, thing in COVERS.items():
        scene(f"cover_{name}", 180, 110, put(thing, 90, 100, cast=(6, 4)), opaque=False)
