#!/usr/bin/env python3
"""Draws the heroes of heroes.py: hero_XX.svg and, in faces/, the expressions.

build.py          all heroes
build.py hero_09  this one, spare ones too
"""
import importlib
import json
import pathlib
import re
import sys

import pen
from heroes import CAMPS, COLOURS, HEROES, SPARE
from parts import backdrop, body, common, faces, hair, headgear, weapons

HEROES_DIR = pathlib.Path(__file__).resolve().parent.parent
RIG = json.loads((HEROES_DIR / "rig.json").read_text())
# What several parts may refer to moves to the head of the file, so that each part can be cut out alone.
SHARED = re.compile(r"<defs>(.*?)</defs>|(<(linear|radial)Gradient.*?</\3Gradient>)")


def variables(hero):
    """The colour variables of a hero, name by name: D is the shade, L the highlight, M the middle tone."""
    colours = {**COLOURS, "camp": CAMPS[hero["camp"]], **hero["colours"]}
    colours.setdefault("hand", colours["skin"])
    colours.setdefault("brow", colours["hair"].split()[1])
    result = {}
    for name, tones in colours.items():
        tones = tones.split()
        result.update((name + tone, tones[min(i, len(tones) - 1)]) for i, tone in enumerate(("", "D", "L", "M")))
    return result


def expression(hero, name=None):
    return faces.face(hero["face"], name, faces.FRECKLES if hero.get("freckles") else "")


def layers(hero):
    """The drawing of each part of the rig. Hands belong to what they hold: the near one is drawn again over its weapon."""
    dress = importlib.import_module("parts.costumes." + hero["costume"]).draw()
    near, far = hero.get("near"), hero.get("far")
    return {
        **dress, **hair.STYLES[hero["hair"]](),
        "weapon_back": weapons.FAR[far]() if far else "",
        "arm_back": dress["arm_back"] + (body.grip() if far in weapons.HELD else body.palm()),
        "hand_front": dress["hand_front"] + body.fist(),
        "weapon_front": weapons.NEAR[near]() + body.fist() if near else "",
        "head": faces.head(hero.get("ear", False)),
        "face": expression(hero),
        "headgear": "".join(headgear.HEADGEAR[name]() for name in hero.get("headgear", "").split()),
    }


def document(hero, drawing, ids):
    width, height = RIG["canvas"]
    hidden = {"backdrop": ' display="none"'}
    text = "".join(f'\n<g id="{i}"{hidden.get(i, "")}>{drawing[i]}</g>' for i in ids if drawing[i])
    shared = common.shared() + "".join(a or b for a, b, _ in SHARED.findall(text))
    text = SHARED.sub("", text)
    names = [f'  <!ENTITY {name} "{value}">' for name, value in variables(hero).items() if f"&{name};" in text + shared]
    return ('<?xml version="1.0" encoding="UTF-8"?>\n<!DOCTYPE svg [\n' + "\n".join(names) + "\n]>\n"
            f'<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" version="1.1" width="{width}" height="{height}" viewBox="0 0 {width} {height}" stroke-linejoin="round">\n'
            f"<defs>{shared}</defs>{text}\n</svg>\n")


def figure(hero):
    """A hero's whole file."""
    pen.restart()
    return document(hero, {"backdrop": backdrop.draw(), **layers(hero)}, ["backdrop"] + [part["id"] for part in RIG["parts"]])


def mood(hero, name):
    """A file with nothing but the hero's face, wearing an expression."""
    pen.restart("f")
    return document(hero, {"face": expression(hero, name)}, ["face"])


def main(names):
    (HEROES_DIR / "faces").mkdir(exist_ok=True)
    for name in names or HEROES:
        hero = {**HEROES, **SPARE}[name]
        text = figure(hero)
        (HEROES_DIR / f"{name}.svg").write_text(text)
        print(f"{name}.svg  {len(text) / 1024:.0f} KB  {hero['idea']}")
        for face in faces.EXPRESSIONS:
            (HEROES_DIR / "faces" / f"{name}_{face}.svg").write_text(mood(hero, face))


if __name__ == "__main__":
    main(sys.argv[1:])
