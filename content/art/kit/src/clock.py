"""The clock of the loading screen, and its two hands, which turn about the middle of their lower end."""
from math import cos, sin, pi
from solid import *


def face():
    """240 × 240: the moon's phases in the place of hours."""
    k = Draw("clock", 240, 240)
    c = 120
    k.blur(6)
    k.add(path(circle(c, c + 4, 108), "#FFC860", opacity=".28", filter="url(#b6)"))
    k.add(path(circle(c, c, 108), EDGE), path(circle(c, c, 105), k.lin(GOLD, .1, 0, .85, 1)), path(circle(c, c, 95), EDGE))
    k.add(path(circle(c, c, 92.5), k.rad([(0, "#453A86"), (.6, "#251F50"), (1, "#120F2A")], .42, .34, .75)))
    k.add(path(circle(c, c, 62), stroke="#C0914E", stroke_width="1.4", opacity=".7"))
    for i in range(12):
        a = 2 * pi * i / 12 - pi / 2
        x, y, r = c + 77 * cos(a), c + 77 * sin(a), 8
        full = abs(6 - i) / 6               # 1 at the top, nothing at the bottom
        k.add(path(circle(x, y, r), "#1A1538", stroke="#C0914E", stroke_width="1.2"))
        if i == 0:
            k.add(path(circle(x, y, r - 1), "#FFF0D0"))
        elif i != 6:
            side, bend = (1, 0) if i > 6 else (0, 1)
            q, n = r - 1, num
            inner = abs(2 * full - 1) * q
            sweep = bend if full < .5 else 1 - bend
            k.add(path(f"M{n(x)} {n(y-q)}A{n(q)} {n(q)} 0 0 {side} {n(x)} {n(y+q)}A{n(max(inner, .01))} {n(q)} 0 0 {sweep} {n(x)} {n(y-q)}Z", "#FFF0D0"))
    k.add(path("M38 96A86 86 0 0 1 96 38", stroke="#fff", stroke_width="5", stroke_linecap="round", opacity=".32"))
    return k


def hand(name, length, width):
    k = Draw(name, 32, length)
    n, w = num, width / 2
    d = f"M16 4L{n(16+w)} {n(length*.34)}L{n(16+w*.55)} {n(length-4)}H{n(16-w*.55)}L{n(16-w)} {n(length*.34)}Z"
    k.add(path(d, EDGE, stroke=EDGE, stroke_width="5", stroke_linejoin="round"), path(d, k.lin([(0, "#FFF6D6"), (1, "#E0A24A")])))
    k.add(path(f"M16 4L{n(16+w)} {n(length*.34)}L{n(16+w*.55)} {n(length-4)}H16Z", "#8A5022", opacity=".35"))
    return k


ALL = [face, lambda: hand("clock_hand_hour", 56, 13), lambda: hand("clock_hand_minute", 84, 10)]
if __name__ == "__main__":
    for f in ALL: f().save()
