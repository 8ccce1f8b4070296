"""Draws the whole kit again: python3 build.py"""
import backdrop, clock, controls, frames, halos, icons_goods, icons_marks, icons_menu, main_parts, ranks, windows

for part in (windows, controls, frames, halos, icons_goods, icons_menu, icons_marks, ranks, clock, backdrop, main_parts):
    for draw in part.ALL:
        draw().save()
