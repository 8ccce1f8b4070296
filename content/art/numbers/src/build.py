"""Draws the golden characters of critical hits, one picture each, and the font that is made of them."""
import json, os

HERE = os.path.dirname(os.path.abspath(__file__))
OUT, FONT = os.path.join(HERE, ".."), os.path.join(HERE, "../../../fonts/ArtCrit_font.font.json")
SIZE, HEIGHT, MARGIN, EDGE = 96, 128, 16, 15
MIDDLE = 0.37  # of the digits, above the line that they stand on
NAMES = {",": "comma", "+": "plus", "-": "minus", "*": "star"}
WIDTHS = {",": 0.325, "-": 0.37, "*": 0.507}  # all others are as wide as a digit

PICTURE = """<svg xmlns="http://www.w3.org/2000/svg" width="{w}" height="{h}" viewBox="0 0 {w} {h}">
<linearGradient id="gold" gradientUnits="userSpaceOnUse" x1="0" y1="{top}" x2="0" y2="{base}"><stop stop-color="#FFFBEF"/><stop offset=".5" stop-color="#FFE08A"/><stop offset="1" stop-color="#F08A3C"/></linearGradient>
<g font-family="Noto Sans CJK SC" font-weight="bold" font-size="{size}" text-anchor="middle" transform="translate({x} {y}) skewX(-8) translate(0 {down})">
<text fill="none" stroke="#1C1233" stroke-width="{edge}" stroke-linejoin="round">{c}</text><text fill="url(#gold)">{c}</text></g></svg>
"""

sprites = {}
for c in "0123456789,+-*":
    sprites[c] = "crit_" + NAMES.get(c, c)
    width = round(WIDTHS.get(c, 0.59) * SIZE) + 2 * MARGIN
    with open(os.path.join(OUT, sprites[c] + ".svg"), "w", encoding="utf-8") as f:
        f.write(PICTURE.format(w=width, h=HEIGHT, size=SIZE, edge=EDGE, c=c, x=width / 2, y=HEIGHT / 2,
                               down=round(MIDDLE * SIZE, 1), top=round(-0.74 * SIZE, 1), base=0))
with open(FONT, "w", encoding="utf-8") as f:
    json.dump({"height": SIZE, "spacing": -2 * MARGIN, "sprites": sprites}, f, indent=2)
    f.write("\n")
