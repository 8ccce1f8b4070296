"""What stands behind a hero on cards and avatars: the moon in a sky of the camp's colour."""
from pen import ellipse, fill, line, linear, round_area

CLOUDS = (("-40,196 40,184 120,194 214,186", 17), ("-20,214 60,206 150,214", 9), ("330,330 420,316 500,326 580,316", 19),
          ("360,348 440,340 540,346", 9), ("-60,430 60,412 170,424 250,416", 20), ("300,486 400,472 560,482", 14))
STARS = ((84, 64), (132, 26), (404, 30), (446, 92), (62, 138), (470, 190), (104, 300), (432, 262))


def draw():
    rect = '<rect x="-60" width="640" height="660" fill="{}"/>'.format
    out = rect("&campD;") + linear("dusk", 0, 0, 0, 640, (0, "&ink;", .72), (.55, "&ink;", .3), (1, "&ink;", 0)) + rect("url(#dusk)")
    out += ('<radialGradient id="shine" gradientUnits="userSpaceOnUse" cx="0" cy="0" r="1"><stop offset=".5" stop-color="&campL;" stop-opacity=".75"/>'
            '<stop offset="1" stop-color="&camp;" stop-opacity="0"/></radialGradient>') + round_area(276, 196, 290, 290, "shine")
    out += ellipse(276, 196, 152, 152, "#FFF1CE", opacity=.92)
    out += "".join(fill(q, "#E9BE92", opacity=.34) for q in ("180,150 226,126 250,150 226,190 184,186", "330,96 372,104 384,136 350,142",
                                                             "336,270 384,254 396,284 352,312"))
    out += "".join(fill(f"{x},{y - 4}! {x + 1},{y - 1} {x + 4},{y}! {x + 1},{y + 1} {x},{y + 4}! {x - 1},{y + 1} {x - 4},{y}! {x - 1},{y - 1}",
                        "#FFF4DC", opacity=.8) for x, y in STARS)
    return out + "".join(line(way, width, "&campL;", opacity=.3) for way, width in CLOUDS)
