"""What one hero has learnt beside the power, seen by moonlight."""
from tile import *


def flame(k, x, y, s, turn=0):
    k.turn(f"translate({x} {y}) rotate({turn}) scale({s})")
    k.form("1,-24! 3,-13 12,-5 14,6 9,16 0,20 -9,16 -14,6 -11,-3! -7,1 -4,-8", "gold", surface=k.lin([(0, "#FFF3A8"), (.5, "#FFD060"), (1, "#FF9A3C")]),
           shade=(0, 0), rim=0, line=2.6 / s)
    k.flat("0,-1! 6,6 5,13 0,16 -5,13 -6,6", "#FFFFF0")
    k.straight()


def waves(k, y, tone="#4E86C8"):
    k.piece(f"-4,{y}! 12,{y - 5} 28,{y} 44,{y + 5} 60,{y} 76,{y - 5} 92,{y} 108,{y + 5} 124,{y} 136,{y - 4}! 136,136! -4,136!",
            surface=k.lin([(0, "#CDEBFF"), (.25, tone), (1, "#1C3468")]), shade=(0, 0))


def relight():
    k = Skill("relight")
    k.glow(64, 40, 54, "#FFB347", .9)
    # the old wick bows, the new one takes it
    for side, lit in ((-1, True), (1, False)):
        k.turn(f"translate({64 + side * 29} 0) rotate({-side * 9} 0 120)")
        k.piece("-15,60! 15,60! 18,130! -18,130!", surface=k.lin([(0, "#FFFFFF"), (1, k.base)] if lit else [(0, k.base), (1, k.shade)]), shade=(5, 0))
        k.form("-15,60 0,53 15,60 0,67", "gold", surface=LAMP[1] if lit else k.light, shade=(0, 0), rim=0, line=2.6)
        k.string("0,60 -1,54 0,48", "#8A4B20", 2.6)
        k.straight()
    flame(k, 42, 30, 1.05, 22)
    flame(k, 84, 38, .72, -16)
    for x, y, r in ((64, 16, 8), (104, 18, 5), (20, 20, 5)):
        k.spark(x, y, r, "#FFF3BF")
    return k


def refill():
    k = Skill("refill")
    k.glow(58, 70, 52, "#FFD070", .75)
    k.turn("translate(80 42) rotate(-22) scale(.8)")
    k.string("26,-14 42,-18 44,6 25,12", k.base, 6)
    k.piece("-24,-2! -36,-6 -44,-20! -53,-15! -46,4 -26,16!", shade=(2, 3))
    k.piece("-27,-10 -16,-22 16,-22 27,-10 28,8 16,24 -16,24 -28,8", shade=(5, 5))
    k.piece("-15,-21! 0,-27 15,-21! 0,-16", surface=k.shade, shade=(0, 0))
    k.form(circle(0, -30, 5), "gold", shade=(1, 2), rim=0)
    k.straight()
    k.form("30,46! 36,47! 40,64 41,88! 31,88! 34,64", "gold", surface=k.lin([(0, "#FFE9A0"), (1, "#E8A84C")]), shade=(0, 0), rim=0, line=2.4)
    k.piece("8,84! 35,90 62,84! 60,104 48,118 24,118 11,104", shade=(5, 4))
    k.form("8,84! 20,79 50,79 62,84! 50,90 20,90", "gold", surface=k.lin([(0, LAMP[1]), (1, "#FFFFE8")]), shade=(0, 0), rim=0, line=2.6)
    for t in ("78,112 74,100 82,90 78,80", "96,112 92,102 100,92 96,82"):
        k.ink(t, 5, "#FFF3BF", 0, .1, .5)
    return k


def moon_step():
    k = Skill("moon_step")
    k.glow(84, 28, 46, "#FFF0B8", 1)
    k.form(circle(86, 28, 19), "moon", surface=k.rad([(0, "#FFFFFF"), (.6, "#FFF8DC"), (1, "#FFE08A")], .4, .35, .7), shade=(0, 0), rim=0, line=2.6)
    k.add(spots("#F0D08A", (93, 21, 3), (80, 34, 2.4), (92, 35, 2)))
    k.flat("M0 56H128V130H0Z", k.lin([(0, "#5A54A8"), (.3, "#342C74"), (1, "#17123A")]))
    # light that bears whoever treads softly
    for x, y, w in ((84, 63, 26), (76, 76, 34), (64, 92, 42), (48, 111, 50)):
        k.flat(f"{x - w},{y}! {x},{y - 7} {x + w},{y}! {x},{y + 7}", k.lin([(0, "#FFFFFF"), (1, "#FFE9A8")]), 0)
    for x, y, s, turn in ((88, 64, .34, 16), (68, 80, .52, 12), (50, 106, .86, 16)):
        k.turn(f"translate({x} {y}) rotate({turn}) scale({s} {.7 * s})")
        k.line("M0 16V-26M0 8L-22 -16M0 8L22 -16", "#3B3379", 8)
        k.straight()
    return k


def hush():
    k = Skill("hush")
    k.glow(64, 72, 54, "#FFD98A", .7)
    k.string("M64 66Q40 40 52 22Q64 8 76 22Q88 40 64 66", "#C98638", 3.4)
    k.form(circle(64, 17, 6), "gold", shade=(1, 2), rim=0)
    k.turn("rotate(-6 64 84)")
    k.form(soft(9, (20, 52), (108, 52), (108, 112), (20, 112)), "ivory", shade=(4, 5), rim=0, line=3)
    k.add(path(soft(6, (27, 59), (101, 59), (101, 105), (27, 105)), stroke="#B08A6A", stroke_width="2.4"))
    k.form(star(59, 83, 23, -4), "gold", surface=k.rad([(0, "#FFFFFF"), (.5, "#FFF0B0"), (1, "#FFC24A")]), shade=(0, 0), rim=0, line=2.8)
    for x, y, s in ((85, 76, 1), (95, 66, .7)):
        k.line(f"M{x} {y}H{x + 10 * s}L{x} {y + 11 * s}H{x + 10 * s}", "#8A4E5E", 4 * s)
    k.add(path("M49 79Q53 83 57 79M62 79Q66 83 70 79", stroke=PLUM, stroke_width="2.4", stroke_linecap="round"))
    k.straight()
    return k


def oath():
    k = Skill("oath")
    k.glow(64, 60, 56, "#FFC65A", .8)
    k.turn("rotate(-7 64 64)")
    k.form("28,20! 100,20! 96,50 100,80 96,106! 32,106! 28,80 32,50", "ivory", shade=(5, 3), rim=0, line=3,
           inside=inks(4.4, "#8A4E5E", "42,40 60,38 86,40", "42,54 64,53 80,55", "42,68 54,67 66,68", start=.5, end=.3))
    for y in (18, 106):
        k.piece(soft(6, (20, y - 8), (108, y - 8), (108, y + 8), (20, y + 8)), shade=(0, 4), line=3)
    k.straight()
    for t in ("74,98! 70,124! 79,118! 84,126! 86,100", "88,98! 96,124! 100,115! 109,118! 98,94"):
        k.form(t, "red", surface="#C8402E", shade=(2, 0), rim=0, line=2.6)
    k.form("86,68 97,70 104,78 106,88 100,99 88,103 76,100 69,90 70,78 77,70", "red", surface=k.lin([(0, "#FF7A5A"), (1, "#D8402E")]), shade=(3, 4), rim=0, line=3)
    flame(k, 87.5, 87, .58)
    return k


def mast():
    k = Skill("mast")
    k.glow(64, 40, 54, "#9FD8E8", .6)
    waves(k, 108)
    k.piece("60,54! 60,98! 18,96! 34,80 46,68", surface=k.lin([(0, "#FFFFFF"), (1, k.base)]), shade=(5, 4))
    k.piece("70,60! 88,70 102,96! 70,98!", surface=k.lin([(0, k.base), (1, k.shade)]), shade=(4, 4))
    k.string("M65 46V116", "#C98638", 5)
    k.form("67,46! 83,50! 67,57!", "red", surface="#E8583E", shade=(0, 2), rim=0, line=2.4)
    # over it, whoever believes it or not
    for t, w in (("10,92 14,58 34,32 60,25", 7), ("6,68 16,42 32,24 50,16", 4)):
        k.ink(t, w, "#BFF0FF", 0, .4, .8)
    k.turn("translate(84 29) rotate(14) scale(.92)")
    blue = k.lin([(0, "#E9FBFF"), (.5, "#7FD0F4"), (1, "#3C8FD0")])
    k.piece("-6,-4! -18,-18 -30,-18! -22,-8 -14,2!", surface=blue, dark="#2C6FB0", shade=(1, 2))
    k.piece("-22,2! -34,-6! -32,4! -36,14! -22,8!", surface=blue, dark="#2C6FB0", shade=(1, 2))
    k.piece("-24,5 -8,-6 12,-7 24,2! 12,11 -8,13", surface=blue, dark="#2C6FB0", shade=(2, 4))
    k.add(path(circle(14, 0, 2.6), PLUM))
    k.straight()
    return k


def bid():
    k = Skill("bid")
    k.glow(84, 40, 52, "#FFD060", .8)
    for x, many in ((29, 2), (64, 4), (99, 6)):
        for i in range(many):
            y = 108 - 13 * i
            k.form(f"{x - 16},{y - 6}! {x + 16},{y - 6}! {x + 16},{y + 5} {x},{y + 11} {x - 16},{y + 5}", "gold", shade=(4, 0), rim=0, line=2.6)
        y = 102 - 13 * (many - 1)
        k.form(f"{x - 16},{y} {x},{y - 6} {x + 16},{y} {x},{y + 6}", "gold", surface=k.lin([(0, "#FFFFF0"), (1, "#FFD36A")]), shade=(0, 0), rim=0, line=2.6)
    k.piece("22,60! 44,44 58,30! 50,24! 78,12! 76,42! 68,37! 52,54 27,70!", surface=k.lin([(0, k.base), (1, "#FFFFFF")], 0, 1, 1, 0), shade=(0, 4))
    return k


def far_bank():
    k = Skill("far_bank")
    k.glow(94, 46, 46, "#FFD070", .7)
    k.flat("M70 74Q92 52 132 50V84H64Z", "#3E6A5A", 2.6)
    k.string("M108 56V34", "#8A5A3A", 3)
    lantern(k, 108, 27, .62)
    waves(k, 92)
    k.string("20,8 36,56 52,116", "#E0A860", 4.6)
    k.form("6,76! 30,84 68,84 94,72! 88,94 76,104! 24,104! 12,94", "wood", surface=k.lin([(0, "#E8B065"), (1, "#9A5E34")]), dark="#6B3F32", shade=(4, 5), rim=0, line=3,
           inside=path("M8 88Q48 98 92 86", stroke="#6B3F32", stroke_width="2.6"))
    for t in ("-2,112 18,108 34,112", "66,112 86,108 106,113"):
        k.ink(t, 5, "#FFFFFF", 0, 0, .5)
    return k


def small_rain():
    k = Skill("small_rain")
    k.glow(64, 84, 50, "#B8F0A0", .6)
    k.piece("24,52 13,42 17,30 30,28 36,15 52,9 68,14 75,23 90,17 105,24 112,37 104,50 66,53", surface=k.lin([(0, "#FFFFFF"), (.6, k.base), (1, k.shade)]), shade=(4, 6), line=3)
    for x, y, s in ((24, 76, 1.2), (45, 66, 1), (65, 74, 1.1), (85, 66, 1), (105, 76, 1.2)):
        drop(k, x, y, s)
    k.flat("M0 114Q64 100 128 114V130H0Z", k.lin([(0, "#8A5A48"), (1, "#40203A")]), 2.6)
    green = dict(surface=k.lin([(0, "#E4FFB0"), (.5, "#9CDC62"), (1, "#4E9A50")], 0, 0, .8, 1), dark="#3A7A48")
    k.turn("translate(64 114) scale(.72) translate(-64 -110)")
    k.string("64,110 64,98 65,86", "#7CC558", 4.4)
    k.piece("64,92! 50,96 38,86 34,74! 50,72 62,80", shade=(2, 3), **green)
    k.piece("65,88! 68,74 80,66 94,66! 92,80 80,90", shade=(2, 3), **green)
    k.straight()
    return k


def change_hands():
    k = Skill("change_hands")
    k.glow(64, 62, 54, "#FFE9A8", .6)
    k.string("26,108 60,68 84,40", "#C98638", 5)
    k.form("77,45! 80,26 108,14! 100,44 84,52!", "steel", surface=k.lin([(0, "#FFFFFF"), (1, k.base)]), dark=k.shade, shade=(3, 4), rim=0, line=2.8)
    k.form("73,44! 88,55! 83,61! 67,50!", "red", surface="#E8583E", shade=(1, 2), rim=0, line=2.6)
    # over, and back
    for turn in (0, 180):
        k.turn(f"rotate({turn} 62 64)")
        k.piece("24,70! 18,44 32,22 54,18! 53,9! 72,23! 56,38! 55,29! 40,32 31,46 34,66!", surface=k.lin([(0, "#FFFFFF"), (1, k.base)], 1, 0, 0, 1), shade=(2, 3))
        k.straight()
    return k


ALL = [relight, refill, moon_step, hush, oath, mast, bid, far_bank, small_rain, change_hands]
