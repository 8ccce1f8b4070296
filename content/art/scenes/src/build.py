"""Draws the backdrops and the effects again: python3 build.py"""
import os, subprocess, sys

HERE = os.path.dirname(os.path.abspath(__file__))
for picture in ('login', 'main', 'map_chapter1', 'battle_shore', 'battle_temple', 'story_street', 'story_room', 'fx'):
    subprocess.run([sys.executable, '-B', picture + '.py'], cwd=HERE, check=True)
