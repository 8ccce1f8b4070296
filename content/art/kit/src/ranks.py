"""How good a card is, in letters; what lies behind them; the mark of a plus grade; light on a card."""
from ink import *

RANKS = {"n": 1, "r": 2, "sr": 3, "ssr": 4, "ur": 5, "sp": 6, "ssp": 6}


def letters(name, w, text, q, size, base=54):
    """Slanting letters that catch the light, like the golden numbers."""
    k = Draw(name, w, 72)
    a, b, c, _ = QUALITY[q]
    metal = k.lin([(0, "#FFFDF4"), (.4, a), (.75, b), (1, c)], 0, -0.76 * size, 0, 0.06 * size, user=True)
    font = f'font-family="Noto Sans CJK SC" font-weight="bold" font-size="{size}" text-anchor="middle" letter-spacing="-2"'
    edge = f'fill="none" stroke="{PLUM}" stroke-width="11" stroke-linejoin="round"'
    k.add(f'<g {font} transform="translate({w / 2 - 1} {base}) skewX(-10)"><text {edge}>{text}</text>'
          f'<text fill="{metal}">{text}</text></g>')
    return k


def back():
    """A strip of lacquer that fades at both ends."""
    k = Draw("rank_back", 160, 60)
    fade = [(0, EDGE, 0), (.28, EDGE, .82), (.72, EDGE, .82), (1, EDGE, 0)]
    gold = [(0, "#F0C05E", 0), (.5, "#FFE6A8"), (1, "#F0C05E", 0)]
    k.add(path("M0 8H160V52H0Z", k.lin(fade, 0, 0, 1, 0)))
    for y in (8, 51):
        k.add(path(f"M0 {y}H160V{y + 1.6}H0Z", k.lin(gold, 0, 0, 1, 0, key=f"{k.name}-gold")))
    return k


def shine():
    """Lantern light that falls across a card's picture from the upper left."""
    k = Draw("card_shine", 276, 402)
    light = k.lin([(0, "#FFF3D0", .34), (.5, "#FFE9B8", .08), (1, "#FFE9B8", 0)], 0, 0, .7, 1)
    k.add(path("M10 0H150L36 402H10A10 10 0 0 1 0 392V10A10 10 0 0 1 10 0Z", light))
    k.add(path("M176 0H204L82 402H62Z", light, opacity=".7"))
    return k


ALL = [lambda r=r, q=q: letters(f"rank_{r}", 140, r.upper(), q, 54) for r, q in RANKS.items()]
ALL += [lambda: letters("rank_plus", 72, "+", 5, 96, 72), back, shine]
