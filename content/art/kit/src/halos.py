"""Camp halos, 128 × 128: the six of a team in a ring, lit by what they share."""
from math import cos, sin, pi
from solid import *

GOLDEN, BLUE, VIOLET, WHITE, DIM = "#FFC860", "#7FC4FF", "#A77BF0", "#FFF6DC", None
KINDS = {
    "halo_none": [DIM] * 6,
    "halo_four": [GOLDEN] * 4 + [DIM] * 2,
    "halo_four_two": [GOLDEN] * 4 + [BLUE] * 2,
    "halo_five": [GOLDEN] * 5 + [DIM],
    "halo_wild": [GOLDEN] * 3 + [WHITE] + [DIM] * 2,
    "halo_dark": [VIOLET, DIM] * 3,
}


def halo(name):
    k = Draw(name, 128, 128)
    k.blur(5)
    k.add(path(circle(64, 64, 60), EDGE), path(circle(64, 64, 57), k.lin(GOLD, .1, 0, .85, 1)), path(circle(64, 64, 51.5), EDGE))
    k.add(path(circle(64, 64, 50), k.rad([(0, "#453A86"), (.6, "#251F50"), (1, "#120F2A")], .42, .34, .75)))
    for i, light in enumerate(KINDS[name]):
        a = 2 * pi * (i - 1.5) / 6
        x, y = 64 + 31 * cos(a), 64 + 31 * sin(a)
        if light:
            k.add(path(circle(x, y, 15), light, opacity=".75", filter="url(#b5)"))
            k.add(path(circle(x, y, 12), EDGE), path(circle(x, y, 10), light), path(circle(x - 3, y - 3.5, 3.2), "#fff", opacity=".75"))
        else:
            k.add(path(circle(x, y, 10), "#1A1538", stroke="#6C5FA8", stroke_width="2"))
    return k


ALL = [lambda name=name: halo(name) for name in KINDS]
if __name__ == "__main__":
    for f in ALL: f().save()
