"""What the scenes are painted with: crooked shapes, materials, shadows and light.

Everything here gives back a piece of SVG, to be put together with others and handed to scene(), which makes the
picture. So each program in this folder paints one: python3 art/scenes/attic.py.
"""
import base64
import math
import pathlib
import random
import re
import subprocess
import sys

ART = pathlib.Path(__file__).resolve().parents[1]
sys.path.append(str(ART))
import style  # noqa: E402

INK = "#2b1a22"
SOFT = style.SOFT
style.MATERIALS.update(
    {
        "stone": ("0.06 0.08", 0.55, 0.90, 0.1, 10, SOFT),
        "wall": ("0.012 0.015", 0.50, 0.25, 0.02, 10, SOFT),
        "leaf": ("0.09 0.1", 0.60, 0.60, 0.2, 12, SOFT),
    }
)
_filters = {}
chance = random.Random(1)


def material(name):
    """The filter of a material with its roundness in pixels, such as wood5."""
    kind, size = re.fullmatch(r"([a-z]+)(\d+)", name).groups()
    _filters.setdefault(name, style.filter_named(name, kind, int(size)))
    return f'filter="url(#{name})"'


def shade(color, light):
    """The colour lighter (above 1) or darker; what gets darker turns towards violet, as the shadows do."""
    parts = [int(color[i : i + 2], 16) for i in (1, 3, 5)]
    if light >= 1:
        parts = [min(255, p * light) for p in parts]
    else:
        parts = [p * light + end * (1 - light) * 0.55 for p, end in zip(parts, (43, 26, 40))]
    return "#" + "".join(f"{round(p):02x}" for p in parts)


def vary(color, much=0.08):
    return shade(color, 1 + chance.uniform(-much, much))


def crooked(points, bow=0.012, jitter=1.2):
    """A closed outline whose corners are a little off and whose edges aren't quite straight."""
    moved = [(x + chance.uniform(-jitter, jitter), y + chance.uniform(-jitter, jitter)) for x, y in points]
    d = f"M{moved[0][0]:.1f} {moved[0][1]:.1f}"
    for (x0, y0), (x1, y1) in zip(moved, moved[1:] + moved[:1]):
        off = chance.uniform(-bow, bow)
        d += f"Q{(x0 + x1) / 2 - (y1 - y0) * off:.1f} {(y0 + y1) / 2 + (x1 - x0) * off:.1f} {x1:.1f} {y1:.1f}"
    return d + "z"


def path(d, fill, stuff="paint4", more=""):
    return (
        f'<g {material(stuff)}><path d="{d}" fill="{fill}" {more}/></g>'
        if stuff
        else f'<path d="{d}" fill="{fill}" {more}/>'
    )


def area(points, fill, stuff="paint4", more="", **how):
    """Through the points, clockwise from the top left one. The grain of wood runs along the upper edge; board is wood
    whose grain runs along the left one."""
    if not stuff or not stuff.startswith(("wood", "board")):
        return path(crooked(points, **how), fill, stuff, more)
    (x, y), (x1, y1) = points[0], points[1 if stuff.startswith("wood") else -1]
    angle = math.atan2(y1 - y, x1 - x)
    c, s, apart = math.cos(angle), math.sin(angle), chance.randrange(4000)  # no two boards have the same grain
    flat = [((px - x) * c + (py - y) * s - apart, (py - y) * c - (px - x) * s) for px, py in points]
    turned = f'transform="translate({x:.1f} {y:.1f}) rotate({math.degrees(angle):.2f}) translate({apart})"'
    return f'<g {turned}>{path(crooked(flat, **how), fill, stuff.replace("board", "wood"), more)}</g>'


def box(x, y, w, h, fill, stuff="wood2", more="", **how):
    return area([(x, y), (x + w, y), (x + w, y + h), (x, y + h)], fill, stuff, more, **how)


def oval(x, y, rx, ry, fill, stuff="paint4", more=""):
    round_ = f'<ellipse cx="{x}" cy="{y}" rx="{rx}" ry="{ry}" fill="{fill}" {more}/>'
    return f"<g {material(stuff)}>{round_}</g>" if stuff else round_


def line(d, color, width, more=""):
    return f'<path d="{d}" fill="none" stroke="{color}" stroke-width="{width}" stroke-linecap="round" stroke-linejoin="round" {more}/>'


def between(a, b, t):
    return a[0] + (b[0] - a[0]) * t, a[1] + (b[1] - a[1]) * t


def planks(corners, count, color, stuff="board2", much=0.1, gap=0.0):
    """Boards side by side from the left edge of four corners (clockwise from the top left one) to the right one."""
    a, b, c, d = corners
    out = [area(corners, shade(color, 0.35), None, jitter=0)]
    cuts = [0] + [(i + chance.uniform(-0.12, 0.12)) / count for i in range(1, count)] + [1]
    for s, t in zip(cuts, cuts[1:]):
        t -= gap / count
        out.append(
            area(
                [between(a, b, s), between(a, b, t), between(d, c, t), between(d, c, s)],
                vary(color, much),
                stuff,
                jitter=0.4,
                bow=0.002,
            )
        )
    return "".join(out)


def put(piece, x, y, scale=1.0, turn=0.0, mirror=False, light=1.0, cast=(7, 6), tint=None):
    """Sets a piece, drawn around its foot at 0;0, into the scene: how bright it stands there, how far its shadow falls."""
    place = f'transform="translate({x} {y}) rotate({turn}) scale({-scale if mirror else scale} {scale})"'
    red, green, blue = tint or (light, light * (0.98 if light < 1 else 1), light * (1.03 if light < 1 else 1))
    name = (
        f"set{red:.2f}_{green:.2f}_{blue:.2f}_{cast[0]}_{cast[1]}".replace(".", "")
        if cast
        else f"dim{red:.2f}_{green:.2f}_{blue:.2f}".replace(".", "")
    )
    dim = f'<feColorMatrix in="SourceGraphic" type="matrix" values="{red} 0 0 0 0 0 {green} 0 0 0 0 0 {blue} 0 0 0 0 0 1 0" result="thing"/>'
    fall = (
        f'<feGaussianBlur in="SourceAlpha" stdDeviation="{2 + abs(cast[0]) / 2.2:.1f}"/><feOffset dx="{cast[0]}" dy="{cast[1]}" result="fallen"/><feFlood flood-color="#1d1018" flood-opacity="0.55"/><feComposite in2="fallen" operator="in" result="shadow"/>'
        if cast
        else ""
    )
    merge = '<feMerge><feMergeNode in="shadow"/><feMergeNode in="thing"/></feMerge>' if cast else ""
    _filters.setdefault(
        name,
        f'<filter id="{name}" x="-30%" y="-30%" width="170%" height="170%" color-interpolation-filters="sRGB">{fall}{dim}{merge}</filter>',
    )
    return f'<g filter="url(#{name})"><g {place}>{piece}</g></g>'


def drawn(name):
    """What is inside of a drawing under art/, to be put into a scene."""
    text = (ART / f"{name}.svg").read_text()
    for used in set(re.findall(r"url\(#([a-z]+\d+)\)", text)):
        material(used)
    return re.search(r"<svg[^>]*>(.*)</svg>", text, re.S).group(1)


def picture(name, width, height):
    """A finished picture from data/gui/, its foot at 0;0."""
    file = next((ART.parent / "data/gui").glob(f"{name}.*"))
    shown = base64.b64encode(file.read_bytes()).decode()
    kind = file.suffix[1:].replace("jpg", "jpeg")
    return (
        f'<image x="{-width / 2}" y="{-height}" width="{width}" height="{height}" preserveAspectRatio="xMidYMid slice" '
        f'href="data:image/{kind};base64,{shown}"/>'
    )


def glow(x, y, rx, ry, color, strength=0.8, mode="screen"):
    """Light on everything that is painted so far; with the mode "multiply", darkness."""
    name = f"glow{len(_filters)}"
    _filters[
        name
    ] = f'<radialGradient id="{name}"><stop offset="0" stop-color="{color}" stop-opacity="{strength}"/><stop offset=".45" stop-color="{color}" stop-opacity="{strength * 0.42:.3f}"/><stop offset="1" stop-color="{color}" stop-opacity="0"/></radialGradient>'
    return f'<ellipse cx="{x}" cy="{y}" rx="{rx}" ry="{ry}" fill="url(#{name})" style="mix-blend-mode:{mode}"/>'


def fade(d, color0, color1, x0, y0, x1, y1, mode="normal"):
    """A shape that goes from one colour to another; a colour may end in its opacity, such as #2b1a22/0.5."""
    name = f"fade{len(_filters)}"
    (c0, o0), (c1, o1) = ((c + "/1").split("/")[:2] for c in (color0, color1))
    _filters[
        name
    ] = f'<linearGradient id="{name}" gradientUnits="userSpaceOnUse" x1="{x0}" y1="{y0}" x2="{x1}" y2="{y1}"><stop offset="0" stop-color="{c0}" stop-opacity="{o0}"/><stop offset="1" stop-color="{c1}" stop-opacity="{o1}"/></linearGradient>'
    return f'<path d="{d}" fill="url(#{name})" style="mix-blend-mode:{mode}"/>'


def thinning(content, top, bottom, left):
    """Between two heights it gets so thin that one sees through; `left` is what remains of it."""
    name = f"thin{top}_{bottom}"
    gray = f"#{round(255 * left):02x}" + 2 * f"{round(255 * left):02x}"
    _filters[name] = f'<mask id="{name}">{fade("M-99 -99H9999V9999H-99z", "#ffffff", gray, 0, top, 0, bottom)}</mask>'
    return f'<g mask="url(#{name})">{content}</g>'


def soft(content, size=6, opacity=1.0, mode="normal"):
    """Blurred: shadows on the floor, beams of light."""
    _filters.setdefault(
        f"soft{size}",
        f'<filter id="soft{size}" x="-40%" y="-40%" width="180%" height="180%"><feGaussianBlur stdDeviation="{size}"/></filter>',
    )
    return f'<g filter="url(#soft{size})" opacity="{opacity}" style="mix-blend-mode:{mode}">{content}</g>'


def dusk(width, height, top=300, left=240, right=240, strength=0.6, color="#2a1c3a"):
    """The scene's edges sink into the dark: so far from the top, the left and the right."""
    everywhere = f"M-30 -30H{width + 30}V{height + 30}H-30z"
    ends = ((0, 0, 0, top), (0, 0, left, 0), (width, 0, width - right, 0))
    return [fade(everywhere, f"{color}/{strength}", f"{color}/0", *end, "multiply") for end in ends]


def scene(name, width, height, *content, opaque=True):
    """Makes the picture data/gui/objects/NAME, or data/gui/FOLDER/NAME. With the argument "quick" it is a rough one,
    /tmp/NAME.png."""
    margin = 24  # what reaches over the edges must not look round there
    wide, high = width + 2 * margin, height + 2 * margin
    drawing = (
        f'<svg xmlns="http://www.w3.org/2000/svg" width="{wide}" height="{high}" '
        f'viewBox="{-margin} {-margin} {wide} {high}"><defs>{"".join(_filters.values())}</defs>{"".join(content)}</svg>'
    )
    quick = "quick" in sys.argv
    folder, name = name.rsplit("/", 1) if "/" in name else ("objects", name)
    picture = (
        pathlib.Path(f"/tmp/{name}.png")
        if quick
        else ART.parent / f"data/gui/{folder}/{name}{'.jpg' if opaque else '.png'}"
    )
    picture.parent.mkdir(parents=True, exist_ok=True)
    big = subprocess.run(
        ["rsvg-convert", "--unlimited", f"--zoom={1 if quick else 2}"],
        input=drawing.encode(),
        capture_output=True,
        check=True,
    )
    smaller = [
        "convert",
        "png:-",
        "-filter",
        "Box",
        "-resize",
        f"{wide}x{high}!",
        "-shave",
        f"{margin}x{margin}",
        "+repage",
        "-strip",
    ]
    subprocess.run([*smaller, "-quality", "92" if opaque else "95", str(picture)], input=big.stdout, check=True)
