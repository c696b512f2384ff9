#!/usr/bin/env python3
"""Draws what stays bright while the tutor speaks of a part of the panel: writes art/gui/images/*_region_without_dark.svg,
and their places into data/common_skin.xml. To be run whenever the panel's layout has changed, before `art/render`.
"""
import pathlib
import re
import xml.etree.ElementTree as xml

ART = pathlib.Path(__file__).resolve().parent
SKIN = ART.parent / "data/common_skin.xml"
SOFT = 6  # the edge

# What is painted around a node's position: how far to the left, up, right and down of it. Then the name of the picture,
# and of the node that has its place.
REGIONS = {
    "score": ((108, 16, 76, 41), "score", "score"),
    "time": ((59, 6, 57, 23), "game_time", "time"),
    "tasks_list": ((6, 24, 176, 418), "tasks_list", "tasks_list"),
    "fouls": ((0, 0, 174, 90), "ghosts", "ghosts"),
}
BONUS_TASK = 190, 194  # the size of its slip

DRAWING = """<svg xmlns="http://www.w3.org/2000/svg" width="{w}" height="{h}">
<rect filter="url(#blur2)" x="{soft}" y="{soft}" width="{inner_w}" height="{inner_h}" rx="8"/>
</svg>
"""


def draw(name, width, height):
    (ART / f"gui/images/{name}_region_without_dark.svg").write_text(DRAWING.format(
        w=width, h=height, soft=SOFT, inner_w=width - 2 * SOFT, inner_h=height - 2 * SOFT))


skin = SKIN.read_text()
root = xml.fromstring(skin)
for node, ((left, up, right, down), picture, place) in REGIONS.items():
    positions = [found.get("position") for found in root.findall(f"game/interface/{node}") if found.get("position")]
    x, y = map(int, positions[0].split(";"))
    draw(picture, left + right + 2 * SOFT, up + down + 2 * SOFT)
    skin = re.sub(f'(<{place}><region_without_dark position=)"[^"]*"', rf'\1"{x - left - SOFT};{y - up - SOFT}"', skin)
SKIN.write_text(skin)
draw("bonus_task", *BONUS_TASK)
