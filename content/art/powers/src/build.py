"""Draws the signs again: python3 build.py [NAME ...]"""
import os
import sys

sys.path.insert(0, os.path.join(os.path.dirname(os.path.abspath(__file__)), "..", "..", "skills", "src"))
import common
import ember_tide
import grove_radiant_umbral
from ember_tide import door, fish, flame, wave
from grove_radiant_umbral import bell, crane, hammer, otter
from tile import PLUM, TONES, Skill, Thing, circle, path, spots, star


class Sign(Skill):
    """Like a skill's icon, but without the tile."""
    folder = "powers"

    def __init__(self, name, camp, view=None):
        Thing.__init__(self, "sign_" + name, contour=4, view=view)
        self.camp = camp
        self.light, self.base, self.shade, self.deep = TONES[camp]

    def text(self): return Thing.text(self)


def icon(part, draw, name, view=None):
    """All that the icon shows."""
    part.Skill = lambda _, camp: Sign(name, camp, view)
    return getattr(part, draw)()


def alone(name, camp, *draw, view=None):
    """Some of what an icon shows."""
    k = Sign(name, camp, view)
    for part in draw: part(k)
    return k


def moon(k):
    k.form(circle(76, 48, 42), "radiant", surface=k.rad([(0, "#FFFFFF"), (.6, "#FFF8DC"), (1, "#FFE08A")], .4, .35, .7), shade=(0, 0), rim=0, line=2.6)
    k.add(spots("#F0D08A", (98, 34, 6), (104, 52, 4), (84, 20, 4.4), (60, 18, 3.4), opacity=.7))


def falling(k):
    for t, w in (("4,20 30,38 58,60", 13), ("22,6 42,24 66,48", 9), ("2,46 24,60 50,74", 9)): k.ink(t, w, "#FFF0B8", 0, .3, .85)
    k.form(star(82, 82, 43, 12), "radiant", surface=k.rad([(0, "#FFFFFF"), (.5, "#FFFBE3"), (1, "#FFD25A")]), shade=(0, 0), rim=0, line=3.4)


def smile(k):
    """The flame that 一豆 looks after has grown a face."""
    k.add(path(circle(68, 94, 4.4), PLUM), path(circle(90, 92, 4.4), PLUM),
          path("M73 102Q80 109 86 101", stroke=PLUM, stroke_width="3.6", stroke_linecap="round"))


SIGNS = {
    "lamp": lambda: icon(ember_tide, "harbour_lamp", "lamp", (-12, -12, 152)),
    "cake": lambda: icon(ember_tide, "birthday", "cake", (-4, -2, 136)),
    "flame": lambda: alone("flame", "ember", flame, smile, view=(18, 2, 128)),
    "kites": lambda: icon(ember_tide, "kites", "kites"),
    "door": lambda: alone("door", "tide", door, view=(22, 4, 128)),
    "wave": lambda: alone("wave", "tide", lambda k: wave(k, 182, "130,44 152,92"), view=(2, -42, 184)),
    "fish": lambda: alone("fish", "tide", fish, view=(-6, -12, 122)),
    "cups": lambda: icon(grove_radiant_umbral, "tea_peace", "cups"),
    "feather": lambda: alone("feather", "moon", common.feather),
    "otter": lambda: alone("otter", "grove", lambda k: otter(k, 58, 62, 1.05, 0, 1)),
    "rings": lambda: icon(grove_radiant_umbral, "tree_rings", "rings"),
    "bell": lambda: alone("bell", "radiant", moon, bell),
    "star": lambda: alone("star", "radiant", falling),
    "crane": lambda: alone("crane", "radiant", crane),
    "curtain": lambda: icon(grove_radiant_umbral, "curtain", "curtain", (-8, -8, 144)),
    "gavel": lambda: alone("gavel", "umbral", hammer, view=(14, -2, 116)),
}

for name in sys.argv[1:] or SIGNS: SIGNS[name]().save()
