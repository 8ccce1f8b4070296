"""A hero put together from a recipe of heroes.py."""
import importlib

from figure import JOINTS, RIG, join, placed
from parts import body, faces, hair, headgear, other_hand, weapons

# What moves along when a costume has its neck or its hands in other places.
ANCHORS = {
    "neck": ("hair_back", "tress", "head", "face", "hair_front", "headgear"),
    "weapon_front": ("charm", "weapon_front"),
    "weapon_back": ("weapon_back", )
}


class Hero:
    """A recipe and the costume that goes with it."""
    def __init__(self, recipe):
        self.recipe = recipe
        self.costume = importlib.import_module("parts.costumes." + recipe["costume"])
        self.body = getattr(self.costume, "BODY", {})
        self.figure = recipe | getattr(self.costume, "FRAME", {})
        if "card" in self.figure:  # the avatar shows the head as large as everybody's
            neck, (left, top, width, height) = JOINTS["neck"], RIG["head"]["crop"]
            x, y, scale = self.body.get("neck", (*neck, 1))
            self.figure["head"] = [x + (left - neck[0]) * scale, y + (top - neck[1]) * scale, width * scale, height * scale]

    def on_body(self, parts):
        """Puts the head, the hands and what they hold where the costume's body has them."""
        for anchor, names in ANCHORS.items():
            for name in names:
                if name in parts:
                    parts[name] = placed(parts[name], JOINTS[name], JOINTS[anchor], self.body.get(anchor))
        return parts

    def face(self, expression=None):
        marks = faces.MARKS.get(self.recipe.get("marks"), "")
        return self.on_body({"face": faces.face(self.recipe["face"], expression, marks)})["face"]

    def draw(self):
        """All parts. Hands belong to what they hold: the near one is drawn again over its weapon."""
        recipe, near, far = self.recipe, self.recipe["near"], self.recipe["far"]
        parts = self.costume.draw() | {
            "face": self.face()
        } | self.on_body({
            **hair.STYLES[recipe["hair"]](),
            "weapon_back": other_hand.THINGS[far](),
            "charm": weapons.CHARMS[near]() if near in weapons.CHARMS else "",
            "weapon_front": weapons.WEAPONS[near](),
            "head": faces.head(recipe.get("ear", False), recipe.get("jaw", "soft")),
            "headgear": "".join(headgear.HEADGEAR[name]() for name in recipe.get("headgear", "").split()),
        })
        fist = placed(body.fist(), JOINTS["weapon_front"], JOINTS["weapon_front"], self.body.get("fist"))
        palm = placed(body.grip() if far in other_hand.HELD else body.palm(), JOINTS["weapon_back"], JOINTS["weapon_back"],
                      self.body.get("palm"))
        return parts | {name: join(parts[name], hand) for name, hand in (("hand_back", palm), ("hand_front", fist), ("weapon_front", fist))}
