"""What stands on hero cards beside their frames: the quality in letters, the plus of half grades, the flag of new heroes."""
from solid import *
from frames import QUALITY

LETTERS = ("N", "R", "SR", "SSR", "UR", "LR")
FONT = 'font-family="Noto Sans CJK SC" font-weight="bold" text-anchor="middle"'


def letters(k, word, x, y, size, fill, edge=PLUM, width=None):
    """Leaning letters with a dark edge."""
    k.add(f'<g {FONT} font-size="{size}" transform="translate({num(x)} {num(y)}) skewX(-10)">'
          f'<text fill="none" stroke="{edge}" stroke-width="{num(width or size * .26)}" stroke-linejoin="round">{word}</text>'
          f'<text fill="{fill}">{word}</text></g>')


def quality(q):
    """128 × 64, the letters in the frame's colour."""
    k = Draw(f"quality_{q}", 128, 64)
    a, b, c, d = QUALITY[q]
    word = LETTERS[q - 1]
    size = 46
    letters(k, word, 64, 48, size, k.lin([(0, b), (1, d)], 0, -34, 0, 2, user=True), width=size * .3)
    letters(k, word, 63, 46.5, size, k.lin([(0, "#FFFDF4"), (.42, a), (.62, b), (1, c)], 0, -34, 0, 2, user=True), edge="none")
    return k


def mark_plus():
    k = Icon("mark_plus", 64, 6)
    k.form("M25 10H39V25H54V39H39V54H25V39H10V25H25Z", "gold", shade=(3, 4), rim=0, line=2.6)
    k.line("M29 14V28H14", "#FFFDF2", 2.6, opacity=.9)
    return k


def mark_new():
    """112 × 52: a vermilion flag."""
    k = Draw("mark_new", 112, 52)
    d = "M10 8H102L94 25L102 42H10Q6 42 6 38V12Q6 8 10 8Z"
    k.blur(2)
    k.add(path(d, "#05040F", opacity=".6", filter="url(#b2)", transform="translate(0 3)"))
    k.add(path(d, k.lin([(0, "#FF8A66"), (.5, "#E2492F"), (1, "#A32A2B")]), stroke=EDGE, stroke_width="6", stroke_linejoin="round"))
    k.add(path(d, stroke=k.lin(GOLD, 0, 0, 112, 52, user=True), stroke_width="2.6", stroke_linejoin="round"))
    letters(k, "NEW", 51, 34.5, 26, "#FFF9E8", "#7A1F24")
    return k


ALL = [lambda q=q: quality(q) for q in range(1, 7)] + [mark_plus, mark_new]
if __name__ == "__main__":
    for f in ALL: f().save()
