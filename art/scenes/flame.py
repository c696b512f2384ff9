"""A candle's flame in six pictures, and the light that candles give in the dark."""
from brush import *

FRAMES = [(0, 44), (2.5, 47), (1, 42), (-1.5, 46), (-3, 43), (-1, 48)]


def flame(lean, h):
    return (
        glow(0, -h * 0.4, 20, 22, "#ffb040", 0.5)
        + path(
            f"M0 0Q-13 -8 -8 {-h * .45}Q-3 {-h * .7} {lean} {-h}Q7 {-h * .66} 9 {-h * .4}Q12 -8 0 0z", "#ffb13a", None
        )
        + path(
            f"M0 -2Q-7 -8 -4 {-h * .38}Q-1 {-h * .55} {lean * .6} {-h * .7}Q5 {-h * .5} 5 {-h * .3}Q6 -7 0 -2z",
            "#fff2b8",
            None,
        )
        + path("M0 -1Q-4 -4 0 -10Q4 -4 0 -1z", "#6a8ae0", None, 'opacity=".7"')
    )


if __name__ == "__main__":
    scene(
        "flame",
        48,
        64 * len(FRAMES),
        *(f'<g transform="translate(24 {i * 64 + 60})">{flame(*frame)}</g>' for i, frame in enumerate(FRAMES)),
        opaque=False,
    )
