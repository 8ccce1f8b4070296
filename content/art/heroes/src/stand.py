#!/usr/bin/env python3
"""Draws a hero as it stands in stories, with another face, as large as the painter's own: stand.py hero_01 blink"""
import re
import sys

from look import HEROES_DIR, RIG, Figure

SCALE, SOLES = 1.6, 10  # as in tools/paint/Figures.cpp


def main(name, face):
    file = HEROES_DIR / f"{name}.svg"
    figure = Figure(file)
    bones = {part: {"turn": float(turn)} for part, turn in re.findall(r'<g id="(\w+)"[^>]*data-stance="(\S+)"', file.read_text())}
    (x, y), (left, top, width, _) = RIG["ground"], figure.canvas
    half = max(x - left, left + width - x)
    box = x - half, top, 2 * half, y + SOLES - top
    size = f'width="{int(box[2] * SCALE)}" height="{int(box[3] * SCALE)}" viewBox="{" ".join(f"{v:g}" for v in box)}"'
    (HEROES_DIR.parent / f"story/{name}_stand_{face}.svg").write_text(
        '<?xml version="1.0" encoding="UTF-8"?>\n<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" '
        f'version="1.1" {size} stroke-linejoin="round"><defs>{figure.drawings}</defs>{figure.posed(bones, face)}</svg>\n')


main(*sys.argv[1:])
