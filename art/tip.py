#!/usr/bin/env python3
"""Draws the lantern that gives tips: its button, lit and for sale, and how the light rises in it while it charges."""
import pathlib

FRAMES = 32
WIDTH, HEIGHT = 100, 138

GLOBE = "M33 47 Q50 51 67 47 C82 62 83 86 70 101 Q50 106 30 101 C17 86 18 62 33 47Z"
FLAME = "M51 58 C54 70 64 78 61 90 C59 99 54 101 50 101 C44 101 39 96 40 87 C41 77 50 72 51 58Z"
LIGHT = """<radialGradient id="light" gradientUnits="userSpaceOnUse" cx="50" cy="84" r="42">
<stop offset="0" stop-color="#fff3bd"/><stop offset="0.35" stop-color="#fbc860"/><stop offset="0.75" stop-color="#e08c35"/><stop offset="1" stop-color="#b35a2a"/>
</radialGradient>"""

HONEY = """<radialGradient id="honey" gradientUnits="userSpaceOnUse" cx="50" cy="96" r="50">
<stop offset="0" stop-color="#ffe27a"/><stop offset="0.45" stop-color="#fbb93c"/><stop offset="1" stop-color="#d97a1e"/>
</radialGradient>"""

BUTTON = f"""<svg xmlns="http://www.w3.org/2000/svg" width="{WIDTH}" height="{HEIGHT}"
 data-states="normal active selected disabled buy-normal buy-active buy-selected buy-disabled">
<style>
  .halo, .burning, .empty, .coin, .rim {{ opacity: 0 }}
  .normal .burning, .active .burning, .selected .burning {{ opacity: 1 }}
  .normal .halo {{ opacity: 0.55 }} .active .halo {{ opacity: 1 }} .selected .halo {{ opacity: 0.4 }}
  .disabled .empty {{ opacity: 0.7 }}
  .buy-normal .empty, .buy-active .empty, .buy-selected .empty, .buy-disabled .empty {{ opacity: 0.07 }}
  .buy-normal .coin, .buy-active .coin, .buy-selected .coin {{ opacity: 1 }}
  .buy-disabled .coin {{ opacity: 0.45 }}
  .active .rim, .buy-active .rim {{ opacity: 1 }}
  .selected .lantern, .buy-selected .lantern {{ transform: translate(0px, 2px) }}
</style>
<defs>{LIGHT}</defs>
<path filter="url(#blur4)" fill="#160c14" opacity="0.6" d="M18 122 H84 Q90 130 82 134 H20 Q12 130 18 122Z"/>
<ellipse class="halo" filter="url(#blur8)" cx="50" cy="76" rx="33" ry="38" fill="#ffb84d"/>
<g class="lantern">
<path class="rim" filter="url(#blur3)" fill="none" stroke="#ffe08a" stroke-width="5" d="M24 52 C14 28 30 8 50 8 C70 8 86 28 76 52 M13 118 Q15 106 30 104 M87 118 Q85 106 70 104 M14 124 Q50 142 86 124"/>
<path filter="url(#metal1)" fill="none" stroke="#c9974c" stroke-width="3" stroke-linecap="round" d="M24 50 C15 28 30 8 50 8 C70 8 85 28 76 50"/>
<path filter="url(#wood2)" fill="#8a4a35" d="M38 5 Q50 1 62 5 Q64 9 62 12 Q50 9 38 12 Q36 9 38 5Z"/>
<path filter="url(#metal2)" fill="none" stroke="#c8873a" stroke-width="5.500" stroke-linejoin="round" d="M36 37 Q18 38 16 54 L14 102 Q14 111 24 112"/>
<path filter="url(#metal2)" fill="none" stroke="#b87932" stroke-width="5.500" stroke-linejoin="round" d="M64 37 Q82 38 84 54 L86 102 Q86 111 76 112"/>
<path filter="url(#metal2)" fill="#c98d3e" d="M41 18 Q50 16 59 18 L61 32 Q50 35 39 32Z"/>
<path fill="none" stroke="#5d3524" stroke-width="1.800" stroke-linecap="round" opacity="0.7" d="M45 22 L45.500 28 M50 21.500 V28 M55 22 L54.500 28"/>
<path filter="url(#metal3)" fill="#d59a45" d="M38 31 Q50 27 62 31 Q71 38 73 47 Q50 54 27 47 Q29 38 38 31Z"/>
<path class="empty" fill="#8fa3b5" d="{GLOBE}"/>
<g class="burning">
  <path filter="url(#glass2)" fill="url(#light)" d="{GLOBE}"/>
  <path filter="url(#blur3)" fill="#fff3bd" opacity="0.9" d="M50 62 C62 76 66 90 58 99 Q50 103 42 99 C34 90 38 76 50 62Z"/>
  <path fill="#fff6cf" d="{FLAME}"/>
</g>
<path fill="#fffdf0" opacity="0.7" d="M30 58 C24 68 23 80 26 91 Q28 92 29 90 C27 79 28 69 33 60 Q33 56 30 58Z"/>
<path fill="#fffdf0" opacity="0.35" d="M71 70 C73 80 72 88 68 96 Q71 95 72 92 C75 84 74 76 71 70Z"/>
<path filter="url(#metal1)" fill="none" stroke="#9a6a38" stroke-width="2.200" stroke-linecap="round" d="M19 76 Q50 83 81 76 M39 48 C28 64 29 86 38 102 M61 48 C72 64 71 86 62 102"/>
<path filter="url(#metal2)" fill="#bd7f38" d="M32 99 Q50 104 68 99 L70 108 Q50 113 30 108Z"/>
<path filter="url(#metal4)" fill="#b5483e" d="M26 109 Q50 103 74 109 Q88 113 88 122 Q88 129 81 131 Q50 137 19 131 Q12 129 12 122 Q12 113 26 109Z"/>
<path fill="none" stroke="#f3cf7a" stroke-width="1.800" opacity="0.8" d="M15 120 Q50 128 85 120"/>
</g>
<g class="coin"><circle filter="url(#blur2)" fill="#160c14" opacity="0.6" cx="82" cy="110" r="12"/>
<circle filter="url(#metal2)" fill="#e7ad44" cx="81" cy="108" r="12.500"/><circle fill="none" stroke="#8a5a24" stroke-width="1.200" cx="81" cy="108" r="9"/>
<path fill="#fff0b8" stroke="#8a5a24" stroke-width="0.800" d="M81 100.500 l2.200 4.900 5.300 .6 -4 3.600 1.200 5.200 -4.700 -2.700 -4.700 2.700 1.200 -5.200 -4 -3.600 5.300 -.6Z"/></g>
</svg>
"""


def light(frame):
    """The globe filled up to a height, with a brighter surface that isn't quite still."""
    top = 103 - 56 * frame / FRAMES
    wave = 1.6 if frame % 2 else -1.6
    surface = f"M14 {top:.1f} Q32 {top - wave:.1f} 50 {top:.1f} T86 {top:.1f}"
    y = frame * HEIGHT
    return (f'<svg y="{y}" width="{WIDTH}" height="{HEIGHT}"><g clip-path="url(#globe)">'
            f'<path fill="#3a2a2c" opacity="0.55" d="{GLOBE}"/>'
            f'<path fill="url(#honey)" d="{surface} V110 H14Z"/>'
            f'<path fill="none" stroke="#fff3bd" stroke-width="2.400" opacity="0.9" d="{surface}"/></g></svg>')


METER = f"""<svg xmlns="http://www.w3.org/2000/svg" width="{WIDTH}" height="{HEIGHT * FRAMES}">
<defs>{HONEY}<clipPath id="globe"><path d="{GLOBE}"/></clipPath></defs>
{"".join(light(frame) for frame in range(FRAMES))}
</svg>
"""

buttons = pathlib.Path(__file__).resolve().parent / "gui/buttons"
(buttons / "tip.svg").write_text(BUTTON)
(buttons / "tip-progress.svg").write_text(METER)
