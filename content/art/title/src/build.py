#!/usr/bin/env python3
"""Draws the game's name again: ../title_*.svg. Needs fontTools and Shapely, which Debian's own python3 has.

The strokes are those of Noto Serif CJK; what they are made of, and their edges, are ours."""
from pathlib import Path
from fontTools.pens.basePen import BasePen
from fontTools.ttLib import TTCollection
from shapely.affinity import affine_transform
from shapely.geometry import Polygon
from shapely.ops import unary_union

OUT = Path(__file__).resolve().parent.parent
FONT = "/usr/share/fonts/opentype/noto/NotoSerifCJK-Bold.ttc"
WIDTH, HEIGHT, UNIT = 292, 296, 4   # of a picture, and how many units of the font make one of its own
INK, DEEP = "#140D2A", "#2A1638"
#            light      middle     low        shade
TONES = {
    "moon": ("#FFFFFF", "#FFF8E2", "#F0D6A4", "#A0724E"),
    "gold": ("#FFFDF0", "#FFE7A6", "#F0A646", "#A85A24"),
    "sea":  ("#F2FDFF", "#8FDCF8", "#3FA7D6", "#1F5C9E"),
    "fire": ("#FFF8C4", "#FFB648", "#EE5A2A", "#9A2A24"),
}
# Each sign: how far it stands from the left and how low, how large, and its parts: a character, those of its strokes
# that are meant (all when none is named), what they are made of, and where they stand, as (shift, width).
SIGNS = {
    "moon": (0, 0, 1.04, [("月", [], "moon", (0, 1))]),
    "sea":  (0, 14, .95, [("海", [0, 1, 5, 6, 7], "gold", (0, 1)), ("海", [2, 3, 4], "sea", (0, 1))]),
    "lamp": (0, 0, 1.04, [("登", [], "gold", (338, .64)), ("灯", [0, 1], "fire", (0, .84))]),
    "word": (0, 14, .95, [("語", [], "gold", (0, 1))]),
    "lamp_simple": (0, 0, 1.04, [("灯", [2], "gold", (0, 1)), ("灯", [0, 1], "fire", (0, 1))]),
    "word_simple": (0, 14, .95, [("语", [], "gold", (0, 1))]),
    **{name: (0, 4, 1, [(character, [], tone, (0, 1))]) for name, character, tone in (
        ("win", "勝", "gold"), ("win_simple", "胜", "gold"), ("gain", "利", "gold"),
        ("begin", "開", "fire"), ("begin_simple", "开", "fire"), ("fight", "戰", "fire"), ("fight_simple", "战", "fire"))},
}

font = next(f for f in TTCollection(FONT).fonts if f["name"].getDebugName(1) == "Noto Serif CJK TC")
glyphs, signs = font.getGlyphSet(), font.getBestCmap()


class Outlines(BasePen):
    """The closed lines of a character, as points."""

    def __init__(self):
        super().__init__(glyphs)
        self.lines = []

    def _moveTo(self, p): self.lines.append([p])
    def _lineTo(self, p): self.lines[-1].append(p)

    def _curveToOne(self, a, b, c):
        p = self.lines[-1][-1]
        for i in range(1, 9):
            t, u = i / 8, 1 - i / 8
            self.lines[-1].append(tuple(u**3 * p[k] + 3 * u * u * t * a[k] + 3 * u * t * t * b[k] + t**3 * c[k] for k in (0, 1)))


def strokes(character, which):
    pen = Outlines()
    glyphs[signs[ord(character)]].draw(pen)
    area = Polygon()
    for i, line in enumerate(pen.lines):
        if not which or i in which:
            area = area.symmetric_difference(Polygon(line).buffer(0))   # a line inside another one is a hole
    return area


def filled(area):
    """Gaps and windows in a sign have no edge of their own."""
    return unary_union([Polygon(part.exterior) for part in getattr(area, "geoms", [area])])


def data(area):
    areas = getattr(area, "geoms", [area])
    lines = [line for a in areas for line in (a.exterior, *a.interiors)]
    return "".join("M" + "L".join(f"{x:.1f} {y:.1f}" for x, y in line.simplify(.25).coords[:-1]) + "Z" for line in lines)


def draw(name, left, low, size, parts):
    shapes, defs = [], ""
    for character, which, tone, (shift, width) in parts:
        s = size / UNIT
        shapes.append((affine_transform(strokes(character, which), [width * s, 0, 0, -s, shift * s + 24 + left, 236 + low]), tone))
    whole = unary_union([shape for shape, _ in shapes])
    whole = whole.buffer(13).buffer(-13)
    body = ""
    for width, colour in ((21, INK), (11.5, f"url(#{name}-rim)"), (7, DEEP)):
        body += f'<path d="{data(filled(whole.buffer(width)))}" fill="{colour}"/>'
    for i, (shape, tone) in enumerate(shapes):
        light, middle, dark, shade = TONES[tone]
        fat = shape.buffer(2.2)
        lit = affine_transform(fat, [1, 0, 0, 1, -2.2, -3]).intersection(fat)     # light comes from the upper left
        defs += f'<linearGradient id="{name}-{i}" gradientUnits="userSpaceOnUse" x1="0" y1="24" x2="0" y2="260"><stop stop-color="{light}"/><stop offset=".5" stop-color="{middle}"/><stop offset="1" stop-color="{dark}"/></linearGradient>'
        body += f'<path d="{data(shape.buffer(5.6))}" fill="{DEEP}"/>'
        body += f'<path d="{data(fat)}" fill="{shade}"/><path d="{data(lit)}" fill="url(#{name}-{i})"/>'
    defs += f'<linearGradient id="{name}-rim" x1="0" y1="0" x2="0" y2="1"><stop stop-color="#FFF2C8"/><stop offset=".4" stop-color="#F0C05E"/><stop offset=".7" stop-color="#AE7630"/><stop offset="1" stop-color="#E8B65A"/></linearGradient>'
    (OUT / f"{name}.svg").write_text(f'<svg xmlns="http://www.w3.org/2000/svg" width="{WIDTH}" height="{HEIGHT}" viewBox="0 0 {WIDTH} {HEIGHT}">\n<defs>{defs}</defs>\n{body}\n</svg>\n')


for sign, what in SIGNS.items(): draw(f"title_{sign}", *what)
