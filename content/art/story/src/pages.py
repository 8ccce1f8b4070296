"""Pages of the stories, for the map: a picture, and a foot where the game writes the page's number.

In each of them something is too large for its picture."""
import os
import sys

sys.path.insert(0, os.path.join(os.path.dirname(os.path.abspath(__file__)), "..", "..", "items", "src"))
from hand import *      # noqa: E402

HORIZON = 132
WINDOW = rrect(40, 26, 176, 162, 10)


class Page(Thing):
    """What is drawn first lies in the picture; after `rise`, things reach over its upper edge."""
    folder = "story"

    def __init__(self, number, *sky):
        super().__init__(f"ui_level_0{number}", (-12, -24, 280), size=280, contour=13)
        self.form("M40 12H216Q230 12 230 26V218L202 248H40Q26 248 26 234V26Q26 12 40 12Z", "ivory", shade=(5, 6), rim=4, line=5)
        self.form("M230 218L202 248Q207 234 204 222Q218 225 230 218Z", "ivory", surface="#DDBFA4", shade=(0, 0), rim=0, line=4, outer=False)
        self.defs["window"] = f'<clipPath id="window"><{element(WINDOW)}/></clipPath>'
        self.defs["open"] = '<clipPath id="open"><path d="M-12-24H268V150H216V178Q216 188 206 188H50Q40 188 40 178V150H-12Z"/></clipPath>'
        self.add('<g clip-path="url(#window)">')
        self.flat("M36 20H220V192H36Z", self.lin([*zip((0, .38, .58, .66), sky)]))
        for x, y, r in ((58, 46, 6), (90, 60, 4), (198, 44, 5), (178, 74, 4), (62, 96, 4), (200, 106, 4)):
            self.spark(x, y, r, opacity=".85")

    def moon(self, x, y, r):
        self.glow(x, y, r * 2, "#FFE2B0", .8, behind=False)
        return self.disc(x, y, r)

    def disc(self, x, y, r, line=0):
        self.flat(circle(x, y, r), self.rad([(0, "#FFFFF6"), (.6, "#FFF0D0"), (1, "#FFD690")], .4, .38, .66), line)
        return self.add(spots("#E8BE86", (x - r * .4, y - r * .32, r * .2), (x + r * .4, y - r * .1, r * .14), (x + r * .02, y + r * .45, r * .16), opacity=".5"))

    def sea(self, x, color="#FFF0C8"):
        """The sea up to the horizon, and a light on it."""
        self.flat(f"M36 {HORIZON}H220V192H36Z", self.lin([(0, "#6A78D8"), (.3, "#3B4BB0"), (1, "#1B2468")], key="page-sea"))
        self.line(f"M36 {HORIZON}H220", "#FFD9C0", 2.4)
        for i, (half, aside) in enumerate(((26, 0), (17, 7), (23, -6))):
            self.line(f"M{x + aside - half} {HORIZON + 8 + i * 9}h{half * 2}", color, 3.8)
        return self

    def rise(self):
        return self.add("</g>", self.rim(WINDOW), '<g clip-path="url(#open)">')

    def rim(self, d):
        gold = self.lin(GOLD, 70, 26, 186, 188, key="page-rim", user=True)
        return path(d, stroke=PLUM, stroke_width="9") + path(d, stroke=gold, stroke_width="4")

    def text(self):
        for top, x, light, base in ((162, 20, "#A6DCFA", "#3A66C4"), (177, 8, "#6FB0EC", "#26429A")):      # they hide the foot of what stands in the sea
            crest = f"M{x} {top}" + "q12 11 24 0" * 9
            self.flat(crest + "V200H0Z", base)
            self.line(crest, PLUM, 7.5).line(crest, light, 3.8)
        self.add("</g>", self.rim("M40 150V178Q40 188 50 188H206Q216 188 216 178V150"))
        return super().text()


VIOLET = "#1A1750", "#4A3798", "#9A62B4", "#FFB08C"
DEEP = "#100E38", "#27206A", "#4A3C96", "#9A78C8"
ROSE = "#2A1858", "#6E3C98", "#C4688E", "#FFC08A"
BLUE = "#141A52", "#2A4A9E", "#5E8CCC", "#FFDCB4"


def moon():
    """Somebody rows home by its light."""
    k = Page(1, *DEEP)
    k.glow(128, 70, 110, "#FFE2B0", .7, behind=False)
    k.sea(128).rise()
    k.under.append(path(circle(128, 66, 59)))
    k.disc(128, 66, 59, 5)
    k.string("M166 152V122", "#9E5C3E", 4, outer=False)
    k.glow(166, 122, 26, "#FFB347", .9, behind=False)
    lantern(k, 166, 122, .8)
    k.form("76,142! 90,152 128,154 166,152 182,140! 176,160 164,174! 94,174! 82,160", "wood", shade=(4, 6), rim=0, line=4.6, outer=False,
           inside=path("M72 146Q96 161 128 160T188 144", stroke="#FFD98A", stroke_width="4.6"))
    k.form("110,154! 108,138 114,128 122,128 128,138 128,154!", "red", shade=(4, 0), rim=0, line=4, outer=False)
    k.string("M122 142L96 172", "#D99A66", 4.4, outer=False)
    k.form("102,129! 118,112! 134,129! 118,132", "gold", shade=(3, 2), rim=0, line=4, outer=False)
    return k


def lamp():
    """It hangs out of the night."""
    k = Page(2, *VIOLET)
    k.glow(128, 96, 100, "#FFB347", .95, behind=False)
    k.sea(128, "#FFC36A").rise()
    k.string("M128 -10V36", LAMP[1], 6)
    k.form(circle(128, -10, 8), "gold", shade=(2, 2), rim=0, line=4)
    k.form("96,40! 76,60 70,84 76,108 96,128! 160,128! 180,108 186,84 180,60 160,40!", "red", shade=(7, 7), rim=0, line=5, outer=False,
           surface=k.rad([(0, "#FFFFF2"), (.3, "#FFF0A8"), (.68, "#FFA64C"), (1, "#E0502F")], .44, .5, .62),
           inside=path("M110 34Q88 84 110 134M146 34Q168 84 146 134M128 34V134", stroke="#A2312D", stroke_width="4", opacity=".6"))
    k.ink("88,62 80,82 86,104", 8, "#FFFFFF", 0, 0, .5, opacity=".9")
    for y in (28, 124):
        k.form(soft(4, (94, y), (162, y), (166, y + 15), (90, y + 15)), "gold", shade=(5, 4), rim=0, line=4.6, outer=False)
    k.string("M128 140V162", "#E8583E", 9, outer=False)
    return k


def junk():
    """All its light is in its sails."""
    k = Page(3, *ROSE)
    k.moon(68, 64, 17)
    k.glow(136, 90, 84, "#FFB04E", .8, behind=False)
    k.sea(128).rise()
    k.string("M140 -10V150", "#9E5C3E", 6)
    k.form("142,-14! 158,-10 178,-16! 172,-5 178,6! 158,2 142,6!", "red", shade=(2, 4), rim=0, line=4)
    glowing = k.lin([(0, "#FFF6C8"), (.5, "#FFCE72"), (1, "#F0823C")], 0, 0, .4, 1)
    for d, battens in (("142,12! 172,34 188,72 186,124! 124,124! 118,86 126,44", "M122 48L178 41M116 76L190 70M116 102L192 98"),
                       ("96,48! 114,72 117,98 113,124! 69,124! 69,98 78,70", "M72 80L118 75M64 104L118 100")):
        k.form(d, "ember", surface=glowing, dark="#C8522E", shade=(6, 3), rim=0, line=4.8, outer=False, inside=path(battens, stroke="#A8482C", stroke_width="4"))
    k.form("46,116! 60,134 80,138! 172,138! 194,131 210,110! 208,140 188,180! 74,180! 52,150", "wood", shade=(5, 6), rim=0, line=5, outer=False,
           inside=path("M40 126Q76 150 128 150T216 122", stroke="#FFD98A", stroke_width="7"))
    return k


def tower():
    """It looks at the moon."""
    k = Page(4, *BLUE)
    k.moon(176, 76, 28)
    k.sea(182).rise()
    k.form("50,182! 48,154 72,139 116,134 164,140 188,156 186,182!", "grove", surface=k.lin([(0, "#6AD4A0"), (1, "#1F7F6B")]), dark="#17605A", shade=(5, 0), rim=0, line=5, outer=False)
    for y, wide, high, roof in ((118, 62, 28, 52), (76, 47, 26, 42), (36, 33, 24, 32)):
        x = 114
        k.block(rrect(x - wide / 2, y, wide, high, 1), "#4A3488", 4)
        n = wide // 15
        for i in range(n):
            k.flat(rrect(x + (i - (n - 1) / 2) * 14 - 4.5, y + 12, 9, high - 14, 2), "#FFE08A")
        k.form(f"M{x - roof} {y + 3}Q{num(x - roof * .7)} {y - 2} {num(x - roof * .45)} {y - 17}H{num(x + roof * .45)}Q{num(x + roof * .7)} {y - 2} {x + roof} {y + 3}"
               f"Q{num(x + roof * .8)} {y + 13} {num(x + roof * .6)} {y + 10}H{num(x - roof * .6)}Q{num(x - roof * .8)} {y + 13} {x - roof} {y + 3}Z",
               "red", shade=(4, 6), rim=0, line=4.6, outer=False, inside=path(f"M0 {y - 16}H256", stroke="#FFD98A", stroke_width="5"))
    k.form("114,-18! 121,-4 118,18! 110,18! 107,-4", "gold", shade=(3, 2), rim=0, line=4)
    return k


def fish():
    """She has better things to do than to swim."""
    k = Page(5, *VIOLET)
    k.moon(132, 90, 46)
    k.sea(132).rise()
    k.turn("translate(136 62) rotate(-42) scale(1.16)")
    fins = dict(rim=0, line=4.6)
    k.form("20,8! 18,34 2,58 -20,70! -20,54 -13,45! -24,38 -18,26! -16,14 -6,4!", "tide", surface="#4E9EDC", dark="#2A68B0", shade=(3, 0), outer=False, **fins)
    k.form("-52,0! -66,-14 -88,-24! -77,-2 -86,22! -64,12", "tide", shade=(0, 4), outer=False, **fins)
    k.form("68,-2 55,-16 26,-25 -8,-20 -54,-4! -54,4! -20,17 18,22 50,17 67,6", "tide", surface=k.lin([(0, "#A8E4FF"), (.5, "#4FB0E6"), (.64, "#F4FBFF"), (1, "#CFEBFA")]), shade=(0, 0), **fins)
    k.form("24,-4! 18,-34 -2,-64 -34,-84! -34,-64 -27,-54! -42,-46 -34,-34! -40,-24 -10,2!", "tide", surface=k.lin([(0, "#F2FCFF"), (1, "#6CC4F0")]), dark="#3A8AD0", shade=(4, 3), **fins)
    k.add(inks(4, "#3A8AD0", "12,-14 0,-42 -20,-64", "2,-10 -12,-34 -24,-42", start=0, end=.3))
    k.ink("69,3 62,5 55,3", 3.4, PLUM, .8, .3, .3)
    k.flat(circle(47, -5, 7.4), "#FFFFFF", 3.4).add(path(circle(49, -5, 3.6), PLUM))
    k.straight()
    for x, y, s in ((82, 144, 1.1), (106, 150, .9), (60, 138, .9)):
        drop(k, x, y, s)
    return k


ALL = [moon, lamp, junk, tower, fish]
