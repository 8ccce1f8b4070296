"""The shadow of hero_08, out on loan: her outline, filled with night, and two pale eyes."""
from hero import Hero
from heroes import HEROES
from palette import COLOURS
from pen import ellipse

OWNER = Hero(HEROES["hero_08"])
NIGHT = "#43347E #2E2360 #6A58B4"
FIGURE = OWNER.figure | dict(
    idea="The shadow on loan: it was to be back by the end of the month, and has seen the world since.",
    colours={name: NIGHT for name in [*COLOURS, "hair", "eye", "brow", "hand"]} | {
        "ink": "#17102E", "rim": "#B7A8F2", "camp": "#54429A #6A54B8 #A894EC"})


def face(mood=None):
    open_ = {"blink": 2.5, "pain": 6, "shout": 19}.get(mood, 15)
    out = "".join(ellipse(x, y, 12, open_, "#F4EEFF") for x, y in ((246, 187), (316, 186)))
    return OWNER.on_body({"face": out})["face"]


def draw():
    return OWNER.draw()
