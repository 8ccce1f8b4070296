"""Diamonds as they are sold: more each time, in something larger."""
from hand import *

SIZE = dict(size=200)       # the offers show them large


def gem(k, x, y, s, turn=0.0, outer=True):
    """One diamond; x, y is its middle."""
    k.turn(f"translate({num(x)} {num(y)}) rotate({num(turn)}) scale({num(s)}) translate(-64 -62)")
    out = poly((34, 20), (94, 20), (118, 51), (64, 114), (10, 51))
    faces = "".join(path(poly(*p), c) for c, p in (
        ("#AEE3FF", ((34, 20), (45, 49), (10, 51))), ("#EFFBFF", ((34, 20), (64, 20), (45, 49))), ("#93D3FF", ((64, 20), (83, 49), (45, 49))),
        ("#CDEFFF", ((64, 20), (94, 20), (83, 49))), ("#5AA4F2", ((94, 20), (118, 51), (83, 49))), ("#6CC0FF", ((10, 51), (45, 49), (64, 114))),
        ("#3D88E8", ((45, 49), (83, 49), (64, 114))), ("#2454B4", ((83, 49), (118, 51), (64, 114)))))
    k.form(out, "blue", surface="#4F9BEA", shade=(0, 0), rim=0, line=2.6 / s, outer=outer, inside=faces)
    k.line("M15 51L45 49L83 49L113 51M37 24L45 49L62 24M66 24L83 49L91 24", "#F3FCFF", 1.1 / s, opacity=.75)
    return k.straight()


def heap(k, *gems, outer=True):
    for g in gems:
        gem(k, *g, outer=outer)
    return k


def few():
    k = Thing("diamonds_few", (0, 0, 128), **SIZE)
    k.glow(64, 70, 62, "#7FC8FF", .5)
    heap(k, (38, 80, .56, -16), (92, 82, .54, 15), (65, 56, .66, 3))
    k.spark(48, 36, 11, "#fff"); k.spark(104, 58, 7, "#fff", .9)
    return k


def cup():
    k = Thing("diamonds_cup", (-2, -4, 132), **SIZE)
    k.glow(64, 50, 60, "#7FC8FF", .5)
    heap(k, (36, 50, .4, -24), (92, 50, .4, 22), (52, 36, .46, -10), (78, 37, .46, 12), (64, 22, .4, 2), (64, 50, .46, 0))
    body = "9,58! 12,80 26,100 40,107! 42,116! 86,116! 88,107! 102,100 116,80 119,58! 64,70"
    k.form(body, "jade", surface=k.lin([(0, "#F6FFFA"), (.45, "#BDEFDB"), (1, "#7CCDB4")], 0, 0, .8, 1), dark="#3C8E82", shade=(7, 5), inside=(
        path("M10 63Q64 78 118 63", stroke="#FFD98A", stroke_width="4.4")
        + path("M38 107Q64 112 90 107", stroke="#2F7F76", stroke_width="2.4")
        + "".join(path(curve(t), "#2E9A80") for t in ("56,96! 50,86 55,76! 63,84 64,94!", "67,92! 70,80 80,74! 82,84 75,91!", "64,95! 74,99 86,96! 78,89 70,88!"))))
    k.ink("17,72 22,86 32,97", 5, "#FFFFFF", 0, 0, .5)
    k.spark(50, 24, 10, "#fff"); k.spark(102, 34, 7, "#fff", .9)
    return k


def bag():
    k = Thing("diamonds_bag", (-1, -5, 132), **SIZE)
    k.glow(60, 44, 60, "#7FC8FF", .55)
    heap(k, (36, 42, .4, -26), (86, 42, .4, 24), (48, 28, .44, -12), (74, 28, .44, 12), (61, 16, .38, 0), (61, 42, .46, 2))
    body = "27,52! 16,68 6,90 14,110 40,121 82,121 108,113 115,91 106,68 95,52! 61,63"
    k.form(body, "violet", surface=k.lin([(0, "#D9A2F4"), (.45, "#9A58D2"), (1, "#6A35AE")], 0, 0, .7, 1), dark="#43227C", shade=(6, 7),
           inside=inks(3, "#512A92", "38,62 32,74 24,84", "54,68 50,80 46,90", "74,68 82,78 86,88", "90,62 98,74 102,82", swell=.3))
    k.form("22,47! 42,58 61,61 82,58 100,47! 103,56 98,62! 82,69 61,72 42,69 24,62! 19,56", "gold", shade=(3, 3))
    k.form(circle(61, 67, 7), "gold", shade=(2, 2), outer=False)
    k.ink("17,92 20,80 30,70", 5, "#F3D9FF", 0, 0, .5, opacity=.9)
    heap(k, (106, 108, .36, 18))                            # one is already on its way
    k.spark(40, 18, 10, "#fff"); k.spark(92, 26, 7, "#fff", .9)
    return k


def box():
    k = Thing("diamonds_box", (-4, -8, 136), **SIZE)
    k.glow(64, 44, 66, "#7FC8FF", .6)
    lacquer = k.lin([(0, "#FF8A66"), (.3, "#E2503F"), (.7, "#B83338"), (1, "#8A2238")], 0, 0, 1, 0)
    k.turn("rotate(-9 64 20)")                              # the lid stands open behind
    k.form("M12 36Q14 0 64 -2T116 36Q64 26 12 36Z", "red", surface=lacquer, dark="#641B32", shade=(3, 4),
           inside=path("M12 33Q64 23 116 33", stroke="#FFD98A", stroke_width="4"))
    k.straight()
    heap(k, (24, 56, .38, -28), (104, 56, .38, 26), (38, 42, .44, -16), (90, 42, .44, 16), (64, 30, .46, 2), (50, 56, .44, -6), (78, 56, .44, 8))
    for y in (88, 66):
        k.form(f"M8 {y}Q64 {y + 12} 120 {y}V{y + 17}Q120 {y + 21} 116 {y + 22}Q64 {y + 33} 12 {y + 22}Q8 {y + 21} 8 {y + 17}Z", "red", surface=lacquer,
               shade=(0, 3), dark="#641B32", rim=3, inside=(
            path(f"M6 {y + 2.4}Q64 {y + 14.4} 122 {y + 2.4}", stroke="#FFD98A", stroke_width="4.4")
            + path(f"M6 {y + 5.6}Q64 {y + 17.6} 122 {y + 5.6}", stroke="#7A3A20", stroke_width="1.3")))
    k.add(path(circle(64, 98, 7.5), "#FFD98A", stroke=PLUM, stroke_width="2.4"), path("M67 93A5.4 5.4 0 1 0 68.6 102A5 5 0 0 1 67 93Z", "#A8642A"))
    k.spark(46, 24, 11, "#fff"); k.spark(100, 34, 8, "#fff", .9)
    return k


def boat():
    k = Thing("diamonds_boat", (-6, -12, 140), **SIZE)
    k.glow(64, 50, 72, "#7FC8FF", .6)
    k.string("M66 92V-6", "#9E5C3E", 4.4)
    sail = "70,-6! 92,4 106,24 110,50! 90,56 70,56!"
    k.form(sail, "ember", surface=k.lin([(0, "#FFF0C4"), (.5, "#FFC46A"), (1, "#EE8A3C")], 0, 0, .8, 1), dark="#B2542C", shade=(4, 4),
           inside=inks(2.6, "#B2542C", "70,10 86,12 100,14", "70,26 90,27 107,28", "70,41 92,42 110,41", start=.4, end=.4, swell=.2))
    k.form("66,-6! 78,-10 90,-6! 80,-2 68,0!", "red", shade=(1, 1), rim=0, line=2.2)
    heap(k, (18, 66, .36, -28), (38, 54, .44, -18), (56, 38, .44, -6), (30, 74, .42, -10), (92, 70, .42, 20), (110, 72, .34, 30), (74, 60, .46, 10), (54, 66, .5, -4))
    hull = "-2,72! 10,84 36,90 64,91 96,88 118,80 130,66! 126,92 108,112 84,118 44,118 18,110 4,94"
    k.form(hull, "wood", surface=k.lin([(0, "#D98A5E"), (.5, "#A24E3C"), (1, "#6E2C38")], 0, 0, .6, 1), dark="#451C32", shade=(5, 6), inside=(
        path("M-4 77Q20 96 64 96.500T132 71", stroke="#FFD98A", stroke_width="4.6") + path("M2 93Q28 108 64 108T126 88", stroke="#451C32", stroke_width="2")
        + spots("#FFD98A", (34, 102.5, 2.4), (64, 104, 2.4), (94, 101, 2.4))))
    lantern(k, 119, 50, .5)
    k.ink("6,118 24,123 44,120", 4, "#9FD8FF", 0, 0, .5); k.ink("84,122 104,124 122,117", 4, "#9FD8FF", 0, 0, .5)
    k.spark(40, 34, 11, "#fff"); k.spark(88, 50, 8, "#fff", .9); k.spark(20, 46, 6, "#fff", .9)
    return k


ALL = [few, cup, bag, box, boat]
