"""Pieces that only the main screen needs: player plate, menu ribbon, feature plate, the great battle button, the hero's stand-in."""
from math import cos, sin, pi
from solid import *
from windows import CORNER
from icons_menu import swords


def plate_player():
    """Runs out to the right like a brush stroke; the head frame covers its left end."""
    k = Draw("main_player", 440, 120)
    d = "M20 14H434Q400 26 386 52Q372 88 340 104H20Z"
    k.add(path(d, k.lin([(.4, "#17122F", .94), (1, "#2C2766", .35)], 0, 0, 1, 0)))
    k.add(path("M20 104H340Q372 88 386 52Q400 26 434 14H20", stroke=k.lin([(.5, "#DDA750"), (1, "#FFE3A1", .5)], 0, 0, 1, 0), stroke_width="2.2", stroke_linejoin="round"))
    k.add(path("M20 21H392", stroke="#FFE3A1", stroke_width="1", opacity=".35"))
    return k


def ribbon():
    """A dark ribbon under the menu; both ends fade."""
    k = Draw("main_ribbon", 512, 132)
    fade = lambda c, a: k.lin([(0, c, 0), (.3, c, a), (.7, c, a), (1, c, 0)], 0, 0, 512, 0, user=True)
    k.add(f'<rect y="8" width="512" height="124" fill="{fade("#0D0A22", .86)}"/>')
    k.add(f'<rect y="8" width="512" height="2.6" fill="{fade("#F0C36A", 1)}"/><rect y="14" width="512" height="1.2" fill="{fade("#D9A050", .55)}"/>')
    return k


def plate_feature():
    """A lacquer plate for a feature: the icon stands over its left end."""
    k = Draw("main_feature", 340, 116)
    k.blur(3)
    k.add(path(rrect(18, 13, 314, 98, 20), "#05040F", opacity=".6", filter="url(#b3)"))
    k.add(path(rrect(18, 9, 314, 96, 20), k.lin([(0, "#4D4096"), (1, "#1A1538")]), stroke=EDGE, stroke_width="7"))
    k.add(path(rrect(18, 9, 314, 96, 20), stroke=k.lin(GOLD, 0, 0, 340, 116, user=True), stroke_width="3"))
    k.add(path("M96 17H308Q310 31 324 33V81Q310 83 308 97H96", stroke="#C0914E", stroke_width="1.4", opacity=".8"), path("M318 17.5L324 23.5L318 29.5L312 23.5ZM318 84.5L324 90.5L318 96.5L312 90.5Z", "#E8B65A"))
    return k


def eaves():
    """The roof over some floors of the tower: its corners turn up, lanterns of gold under its edge."""
    k = Draw("tower_roof", 760, 76)
    d = "M6 30Q52 46 110 40L176 6H584L650 40Q708 46 754 30Q736 66 668 68H92Q24 66 6 30Z"
    k.add(path(d, k.lin([(0, "#4D4096"), (.55, "#2A2160"), (1, "#17122F")]), stroke=EDGE, stroke_width="6", stroke_linejoin="round"))
    tiles = "".join(f"M{num(380+(x-380)*.62)} 9L{x} 56" for x in range(120, 650, 40))
    k.add(path(tiles, stroke="#7C72C4", stroke_width="2", opacity=".35"))
    gold = k.lin(GOLD, 0, 0, 760, 76, user=True)
    k.add(path("M6 30Q24 60 92 60H668Q736 60 754 30", stroke=gold, stroke_width="5", stroke_linecap="round"), path("M176 7H584", stroke=gold, stroke_width="5", stroke_linecap="round"))
    return k


def great_button():
    """The battle button: a vermilion seal under crossed swords, carried by clouds. The label goes on its plaque."""
    k = Icon("main_battle", 320)
    cx, cy = 160, 142
    k.blur(9)
    k.add(path(circle(cx, cy, 127), "#FF9E4A", opacity=".5", filter="url(#b9)"))
    k.add(path(circle(cx, cy + 5, 128), EDGE), path(circle(cx, cy, 126), k.lin(GOLD, .1, 0, .85, 1)))
    k.add(path(circle(cx, cy, 112), EDGE), path(circle(cx, cy, 109), k.rad([(0, "#FF8A5E"), (.5, "#D8452F"), (1, "#7E1F2A")], .42, .34, .74)))
    d = num(pi * 52 / 16)      # rays: one thick broken circle
    k.add(f'<circle cx="{cx}" cy="{cy}" r="52" fill="none" stroke="#FFC27A" stroke-width="104" stroke-dasharray="{d}" opacity=".13"/>')
    k.add(path(circle(cx, cy, 102), stroke="#FFC98A", stroke_width="1.6", opacity=".7"))
    studs = "".join(f"M{num(cx+119*cos(a))} {num(cy+119*sin(a))}h.1" for a in (2 * pi * i / 8 + pi / 8 for i in range(8)))
    k.add(path(studs, stroke="#7A4420", stroke_width="7", stroke_linecap="round"), path(studs, stroke="#FFE9B0", stroke_width="4", stroke_linecap="round", transform="translate(-.8 -.8)"))
    k.add('<g transform="translate(47 15) scale(1.76)">')
    swords(k, 5)
    k.add("</g>")
    # clouds: round heads, first their edge, then their light
    i = "main_battle-cloud"
    k.defs[i] = f'<g id="{i}">' + "".join(path(circle(x, y, r), None) for x, y, r in ((34, 232, 20), (64, 222, 25), (98, 228, 22), (126, 242, 18), (146, 258, 10))) + "</g>"
    light = k.lin([(0, "#FFF8DF"), (.5, "#F0C878"), (1, "#B9792F")], 0, 197, 0, 268, user=True)
    for t in ("translate(160 0)", "translate(160 0) scale(-1 1)"):
        k.add(f'<g transform="{t}"><use xlink:href="#{i}" fill="{EDGE}" stroke="{EDGE}" stroke-width="7"/><use xlink:href="#{i}" fill="{light}"/>',
              path("M51 225C49 208 76 206 75 222C74 232 61 231 63 223M88 232C86 216 111 214 110 229C109 238 98 237 99 230M116 246C115 235 134 234 133 245", stroke="#8A5022", stroke_width="3", stroke_linecap="round"), "</g>")
    p = "M58 236H262Q270 252 292 265Q270 278 262 294H58Q50 278 28 265Q50 252 58 236Z"
    k.add(path(p, k.lin([(0, "#3E327E"), (1, "#17122F")]), stroke=EDGE, stroke_width="9", stroke_linejoin="round"), path(p, stroke=k.lin(GOLD, 30, 230, 290, 300, user=True), stroke_width="3.6", stroke_linejoin="round"))
    k.add(path("M64 243H256Q264 256 278 265Q264 274 256 287H64Q56 274 42 265Q56 256 64 243Z", stroke="#C0914E", stroke_width="1.3", opacity=".7"))
    return k


ALL = [plate_player, ribbon, plate_feature, eaves, great_button]
if __name__ == "__main__":
    for f in ALL: f().save()
