"""What all pictures share. They are drawn in plain colours; filters give them volume under one light from the upper
left, a material and a dark rim. `url(#wood5)` is wood, rounded over 5 pixels: any whole number will do, small for
cards and leaves, large for jars and balls.
"""
import re

# Shadows are plum and light is warm: what becomes of red, green and blue from dark to light.
SOFT = ("0.2 0.3 0.46 0.66 0.83 1", "0.09 0.16 0.31 0.53 0.78 0.97", "0.2 0.27 0.4 0.56 0.74 0.86")
POLISHED = ("0.1 0.3 0.2 0.75 0.5 0.8 0.72 1", "0.05 0.2 0.12 0.68 0.38 0.72 0.63 0.99",
            "0.12 0.26 0.2 0.6 0.36 0.62 0.56 0.95")

MATERIALS = {
    # grain's frequency, how much it shows as colour and as relief, shine, how sharp that is, shades
    "paint": ("0.035", 0.40, 0.30, 0.40, 18, SOFT),
    "paper": ("0.018", 0.22, 0.10, 0.10, 12, SOFT),
    "wood": ("0.009 0.13", 0.75, 0.80, 0.25, 14, SOFT),
    "cloth": ("0.5 0.42", 0.35, 0.45, 0.06, 8, SOFT),
    "metal": ("0.025", 0.25, 0.15, 1.20, 30, POLISHED),
    "glass": ("0.02", 0.10, 0.10, 1.60, 40, SOFT),
}

FILTER = """<filter id="{name}" x="-15%" y="-15%" width="130%" height="130%" color-interpolation-filters="sRGB">
  <feTurbulence type="fractalNoise" baseFrequency="{frequency}" numOctaves="4" seed="7" result="noise"/>
  <feGaussianBlur in="SourceAlpha" stdDeviation="{radius}" result="round"/>
  <feGaussianBlur in="round" stdDeviation="{broad}" result="wide"/>
  <feComposite in="round" in2="wide" operator="arithmetic" k2="0.45" k3="0.55" result="volume"/>
  <feColorMatrix in="noise" values="0 0 0 0 0  0 0 0 0 0  0 0 0 0 0  0 {relief} 0 0 {relief_from}" result="bumps"/>
  <feComposite in="volume" in2="bumps" operator="arithmetic" k2="0.8" k3="0.2" result="hill"/>
  <feDiffuseLighting in="hill" surfaceScale="{height}" diffuseConstant="1.02" lighting-color="#fff" result="rough"><feDistantLight azimuth="225" elevation="52"/></feDiffuseLighting>
  <feGaussianBlur in="rough" stdDeviation="{smooth}"/>
  <feComponentTransfer result="light">
    <feFuncR type="table" tableValues="{red}"/>
    <feFuncG type="table" tableValues="{green}"/>
    <feFuncB type="table" tableValues="{blue}"/>
  </feComponentTransfer>
  <feComposite in="SourceGraphic" in2="light" operator="arithmetic" k1="1.22" result="lit"/>
  <feColorMatrix in="noise" values="{grain} 0 0 0 {grain_from}  {grain} 0 0 0 {grain_from}  0 {grain} 0 0 {grain_from}  0 0 0 0 1" result="grain"/>
  <feComposite in="lit" in2="grain" operator="arithmetic" k1="1" result="painted"/>
  <feSpecularLighting in="hill" surfaceScale="{height}" specularConstant="{shine}" specularExponent="{sharp}" lighting-color="#fff1da" result="spots"><feDistantLight azimuth="225" elevation="42"/></feSpecularLighting>
  <feGaussianBlur in="spots" stdDeviation="{smooth}" result="shine"/>
  <feComposite in="painted" in2="shine" operator="arithmetic" k2="1" k3="0.55" result="shone"/>
  <feSpecularLighting in="round" surfaceScale="{height}" specularConstant="0.4" specularExponent="9" lighting-color="#5d86a0" result="back"><feDistantLight azimuth="45" elevation="18"/></feSpecularLighting>
  <feComposite in="shone" in2="back" operator="arithmetic" k2="1" k3="0.3"/>
  <feComposite in2="SourceAlpha" operator="in" result="body"/>
  <feMorphology in="SourceGraphic" operator="dilate" radius="1"/>
  <feColorMatrix values="0.3 0 0 0 0.05  0 0.22 0 0 0.03  0 0 0.28 0 0.05  0 0 0 0.9 0" result="rim"/>
  <feMerge><feMergeNode in="rim"/><feMergeNode in="body"/></feMerge>
</filter>
"""

BLUR = """<filter id="{name}" x="-60%" y="-60%" width="220%" height="220%"><feGaussianBlur stdDeviation="{radius}"/></filter>
"""


def filter_named(name, material, radius):
    if material == "blur":
        return BLUR.format(name=name, radius=radius)
    frequency, grain, relief, shine, sharp, (red, green, blue) = MATERIALS[material]
    return FILTER.format(
        name=name, frequency=frequency, radius=radius, broad=round(2.2 * radius + 2, 1), height=round(2 * radius + 2, 1),
        smooth=round(0.4 + radius / 10, 2), relief=relief, relief_from=round(0.5 - relief / 2, 3), grain=grain,
        grain_from=round(1.02 - grain / 2, 3), shine=shine, sharp=sharp, red=red, green=green, blue=blue)


def filters(drawing):
    """The definitions of the filters that a drawing names."""
    names = sorted(set(re.findall(rf"url\(#(({'|'.join(MATERIALS)}|blur)(\d+))\)", drawing)))
    return "<defs>" + "".join(filter_named(name, material, int(radius)) for name, material, radius in names) + "</defs>"
