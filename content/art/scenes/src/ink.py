"""Small drawing kit for the night scenes: compact paths, brush strokes, rocks, trees, clouds."""
import math, random, re
from xml.dom import minidom

# ---------------------------------------------------------------- colours
N0, N1, N2, N3 = '#0E1030', '#1B1C4B', '#2C2766', '#453A86'
L0, L1 = '#14112B', '#221B3D'
G0, G1, G2, G3 = '#FFE3A1', '#E8B65A', '#A8702B', '#5E3A18'
IV = '#FFF4DC'
JA, JB = '#58CDA8', '#1F7F6B'
VA, VB = '#E8583E', '#8E2A27'
SA, SB = '#6FB7F0', '#2C5FA8'
PLUM = '#1C1233'


def rgb(c):
    return [int(c[i:i + 2], 16) for i in (1, 3, 5)]


# ---------------------------------------------------------------- numbers and paths
def num(v, d=0):
    s = ('%.*f' % (d, v))
    if '.' in s:
        s = s.rstrip('0').rstrip('.')
    if s in ('-0', ''):
        s = '0'
    if s.startswith('0.'):
        s = s[1:]
    elif s.startswith('-0.'):
        s = '-' + s[2:]
    return s


class P:
    """Path writer: absolute input, short relative output without drift."""

    def __init__(self, d=0):
        self.d, self.o, self.x, self.y, self.sx, self.sy, self.last = d, [], 0.0, 0.0, 0, 0, ''

    def _r(self, v):
        return round(v, self.d)

    def _emit(self, c, vals):
        s = '' if (c == self.last and c not in 'mM') else c
        for i, v in enumerate(vals):
            t = num(v, self.d)
            if (i or not s) and not t.startswith('-'):
                t = ' ' + t
            s += t
        self.o.append(s)
        self.last = c

    def M(self, x, y):
        x, y = self._r(x), self._r(y)
        self._emit('M' if not self.o else 'm', (x - self.x, y - self.y) if self.o else (x, y))
        self.x, self.y, self.sx, self.sy = x, y, x, y
        return self

    def L(self, x, y):
        x, y = self._r(x), self._r(y)
        dx, dy = x - self.x, y - self.y
        if round(dx, self.d) == 0 and round(dy, self.d) == 0:
            return self
        if round(dy, self.d) == 0:
            self._emit('h', (dx,))
        elif round(dx, self.d) == 0:
            self._emit('v', (dy,))
        else:
            self._emit('l', (dx, dy))
        self.x, self.y = x, y
        return self

    def C(self, a, b, c, d, x, y):
        v = [self._r(q) for q in (a, b, c, d, x, y)]
        self._emit('c', (v[0] - self.x, v[1] - self.y, v[2] - self.x, v[3] - self.y, v[4] - self.x, v[5] - self.y))
        self.x, self.y = v[4], v[5]
        return self

    def Q(self, a, b, x, y):
        v = [self._r(q) for q in (a, b, x, y)]
        self._emit('q', (v[0] - self.x, v[1] - self.y, v[2] - self.x, v[3] - self.y))
        self.x, self.y = v[2], v[3]
        return self

    def Z(self):
        self.o.append('z')
        self.last = 'z'
        self.x, self.y = self.sx, self.sy
        return self

    def poly(self, pts, close=True):
        self.M(*pts[0])
        for p in pts[1:]:
            self.L(*p)
        return self.Z() if close else self

    def smooth(self, pts, close=True, k=1 / 6, start=True):
        n = len(pts)
        if start:
            self.M(*pts[0])
        rng = range(n) if close else range(n - 1)
        for i in rng:
            if close:
                p0, p1, p2, p3 = pts[i - 1], pts[i], pts[(i + 1) % n], pts[(i + 2) % n]
            else:
                p0, p1, p2, p3 = pts[max(i - 1, 0)], pts[i], pts[i + 1], pts[min(i + 2, n - 1)]
            self.C(p1[0] + (p2[0] - p0[0]) * k, p1[1] + (p2[1] - p0[1]) * k,
                   p2[0] - (p3[0] - p1[0]) * k, p2[1] - (p3[1] - p1[1]) * k, p2[0], p2[1])
        return self.Z() if close else self

    def __str__(self):
        return ''.join(self.o)


def poly(pts, d=0, close=True):
    return str(P(d).poly(pts, close))


def smooth(pts, d=0, close=True, k=1 / 6):
    return str(P(d).smooth(pts, close, k))


def el(tag, _in=None, **a):
    s = '<' + tag
    for k, v in a.items():
        if v is None:
            continue
        k = k.rstrip('_').replace('_', '-')
        if isinstance(v, float):
            v = num(v, 3)
        s += ' %s="%s"' % (k, v)
    return s + ('/>' if _in is None else '>%s</%s>' % (_in, tag))


def path(d, fill=None, **a):
    return el('path', d=str(d), fill=fill, **a)


def g(*items, **a):
    return el('g', ''.join(items), **a)


def use(i, x=0, y=0, sx=1, sy=None, rot=0, **a):
    t = 'translate(%s %s)' % (num(x, 1), num(y, 1))
    if rot:
        t += 'rotate(%s)' % num(rot, 1)
    if sx != 1 or sy is not None:
        t += 'scale(%s)' % num(sx, 3) if sy is None else 'scale(%s %s)' % (num(sx, 3), num(sy, 3))
    return el('use', **{'xlink:href': '#' + i, 'transform': t}, **a)


def lin(i, stops, x1=0, y1=0, x2=0, y2=1, user=False):
    s = ''.join('<stop offset="%s" stop-color="%s"%s/>' % (num(o, 3), c, '' if len(r) == 0 else ' stop-opacity="%s"' % num(r[0], 3))
                for o, c, *r in stops)
    return '<linearGradient id="%s" x1="%s" y1="%s" x2="%s" y2="%s"%s>%s</linearGradient>' % (
        i, num(x1, 2), num(y1, 2), num(x2, 2), num(y2, 2), ' gradientUnits="userSpaceOnUse"' if user else '', s)


def rad(i, stops, cx=.5, cy=.5, r=.5, fx=None, fy=None, user=False, t=None):
    s = ''.join('<stop offset="%s" stop-color="%s"%s/>' % (num(o, 3), c, '' if len(r_) == 0 else ' stop-opacity="%s"' % num(r_[0], 3))
                for o, c, *r_ in stops)
    f = '' if fx is None else ' fx="%s" fy="%s"' % (num(fx, 3), num(fy, 3))
    return '<radialGradient id="%s" cx="%s" cy="%s" r="%s"%s%s%s>%s</radialGradient>' % (
        i, num(cx, 2), num(cy, 2), num(r, 2), f, ' gradientUnits="userSpaceOnUse"' if user else '',
        '' if t is None else ' gradientTransform="%s"' % t, s)


def svg(body, defs, w, h, view=None, extra=''):
    view = view or '0 0 %d %d' % (w, h)
    tidy = lambda t: re.sub(r'="(-?\d*\.\d*?)0+"', lambda m: '="%s"' % m[1].rstrip('.'), t)
    short = lambda t: re.sub(r' d="([^"]+)"', lambda m: ' d="%s"' % relative(m[1]), t)
    body, defs = short(tidy(body)), short(tidy(defs))
    return prune('<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" '
                 'width="%d" height="%d" viewBox="%s"%s>\n<defs>%s</defs>\n%s\n</svg>' % (w, h, view, extra, defs, body)) + '\n'


def write(file, text):
    with open('../%s.svg' % file, 'w') as f:
        f.write(text)


def still(name, defs, *drawings):
    """Write a scene that is shown as one picture, as large as the screen."""
    write('still/' + name, svg('\n'.join(drawings), defs, 1920, 1080))


def drifting(name, defs, far, middle, near, light):
    """Write a scene in its layers. They reach past the screen, so that they can drift: 60 to the sides, 40 up and down."""
    layers = {'far': far, 'middle': middle, 'near': near, 'light': light}
    body = '\n'.join(g(drawing, id=layer) for layer, drawing in layers.items())
    write(name, svg(body, defs, 2040, 1160, view='-60 -40 2040 1160'))


def prune(s):
    """Drop definitions that nothing refers to."""
    while True:
        doc = minidom.parseString(s).documentElement
        defs = doc.getElementsByTagName('defs')[0]
        used = set(re.findall(r'(?:url\(|href=")#([^)"]+)', s))
        dead = [e for e in defs.childNodes if e.nodeType == 1 and e.getAttribute('id') and e.getAttribute('id') not in used
                and not any(c.getAttribute('id') in used for c in e.getElementsByTagName('*'))]
        if not dead:
            return s
        for e in dead:
            defs.removeChild(e)
        s = doc.toxml()


# ---------------------------------------------------------------- brush
def lerp(a, b, t):
    return a + (b - a) * t


def stroke(pts, ws, d=0):
    """Ink line with its own width at every point (closed smooth outline)."""
    n = len(pts)
    up, dn = [], []
    for i, (x, y) in enumerate(pts):
        ax, ay = pts[max(i - 1, 0)]
        bx, by = pts[min(i + 1, n - 1)]
        l = math.hypot(bx - ax, by - ay) or 1
        nx, ny = -(by - ay) / l, (bx - ax) / l
        w = ws[i] / 2
        up.append((x + nx * w, y + ny * w))
        dn.append((x - nx * w, y - ny * w))
    return str(P(d).smooth(up + dn[::-1], True))


def brush(rnd, x, y, w, h, tail=1, dry=5, sag=.0, n=7, d=0):
    """Horizontal dry-brush stroke: full head, thinning tail with loose bristles. tail=1: to the right, -1: to the left."""
    top, bot = [], []
    for i in range(n + 1):
        t = i / n
        prof = min(1, (t / .12) ** .5 if t > 0 else 0) * (1 - max(0, (t - .35) / .65) ** 1.6 * .93)
        yy = sag * math.sin(math.pi * t) * h
        top.append((t, yy - h * .5 * prof * rnd.uniform(.8, 1.12)))
        bot.append((t, yy + h * .5 * prof * rnd.uniform(.8, 1.08)))
    T = lambda p: (x + (p[0] * w if tail > 0 else (1 - p[0]) * w), y + p[1])
    pth = P(d)
    pth.smooth([T(p) for p in top] + [T(p) for p in bot[::-1][:-1]], True)
    for _ in range(dry):
        a = rnd.uniform(.45, .9)
        b = a + rnd.uniform(.15, .45)
        yy = rnd.uniform(-.46, .46) * h + sag * math.sin(math.pi * min(a, 1)) * h
        hh = rnd.uniform(.03, .09) * h
        A, B = T((a, yy)), T((b, yy + rnd.uniform(-.05, .05) * h))
        m = T(((a * .7 + b * .3), yy - hh))
        m2 = T(((a * .7 + b * .3), yy + hh))
        pth.M(*A).Q(m[0], m[1], *B).Q(m2[0], m2[1], *A).Z()
    return str(pth)


def glints(rnd, cx, y0, y1, w0, w1, n, hmin=1.2, hmax=5, d=0, pw=1.0, lmin=14, lmax=90):
    """Lens-shaped light marks on water around cx, from the horizon y0 to y1; spread w0 → w1."""
    p = P(d)
    for i in range(n):
        t = ((i + rnd.random()) / n) ** pw
        y = lerp(y0, y1, t)
        s = lerp(w0, w1, t)
        x = cx + max(-1.6, min(1.6, rnd.gauss(0, .55))) * s
        l = lerp(lmin, lmax, t) * rnd.uniform(.4, 1.2)
        h = lerp(hmin, hmax, t) * rnd.uniform(.7, 1.2)
        p.M(x - l / 2, y).Q(x, y - h, x + l / 2, y).Q(x, y + h, x - l / 2, y).Z()
    return str(p)


def stars(rnd, n, x0, y0, x1, y1, avoid=()):
    """Small stars as diamonds in one path."""
    p = P(0)
    k = 0
    while k < n:
        x, y = rnd.uniform(x0, x1), y0 + (y1 - y0) * rnd.random() ** 1.3
        if any(math.hypot(x - a, y - b) < r for a, b, r in avoid):
            continue
        s = rnd.choice([1, 1, 1, 2, 2, 3])
        if s == 1:
            p.M(x, y).L(x + 2, y).L(x + 2, y + 2).L(x, y + 2).Z()
        else:
            p.M(x, y - s).L(x + s, y).L(x, y + s).L(x - s, y).Z()
        k += 1
    return str(p)


def star4(x, y, r, d=1):
    q = r * .12
    return str(P(d).M(x, y - r).Q(x + q, y - q, x + r, y).Q(x + q, y + q, x, y + r).Q(x - q, y + q, x - r, y).Q(x - q, y - q, x, y - r).Z())


_CMD = re.compile(r'([MmLlHhVvCcQqAaZz])([^MmLlHhVvCcQqAaZz]*)')
_NUM = re.compile(r'-?\d*\.?\d+')


def relative(d):
    """The same path with relative commands: shorter text, same numbers."""
    if re.search('[sStT]', d):
        return d
    out, x, y, sx, sy, last = [], 0.0, 0.0, 0.0, 0.0, ''
    dec = max([len(t.split('.')[1]) for t in _NUM.findall(d) if '.' in t] or [0])
    size = {'m': 2, 'l': 2, 'h': 1, 'v': 1, 'c': 6, 'q': 4, 'a': 7, 'z': 0}
    for c, rest in _CMD.findall(d):
        k = c.lower()
        if k == 'z':
            out.append('z')
            x, y, last = sx, sy, 'z'
            continue
        v = [float(t) for t in _NUM.findall(rest)]
        if k == 'a' and len(v) % 7:
            return d  # packed arc flags: leave as it is
        n = size[k]
        for i in range(0, len(v), n):
            w = v[i:i + n]
            kk = k if not (k == 'm' and i) else 'l'
            if c.isupper():
                if kk == 'h':
                    w = [w[0] - x]
                elif kk == 'v':
                    w = [w[0] - y]
                elif kk == 'a':
                    w = w[:5] + [w[5] - x, w[6] - y]
                else:
                    w = [a - (x if j % 2 == 0 else y) for j, a in enumerate(w)]
            first = not out
            if kk == 'h':
                x += w[0]
            elif kk == 'v':
                y += w[0]
            else:
                x, y = x + w[-2], y + w[-1]
            if kk == 'm':
                sx, sy = x, y
            name = 'M' if first else kk
            s = '' if name == last and kk != 'm' else name
            for j, a in enumerate(w):
                t = num(a, dec)
                s += t if (t[0] == '-' or (j == 0 and s)) else ' ' + t
            out.append(s)
            last = kk
    r = ''.join(out)
    return r if len(r) < len(d) else d
