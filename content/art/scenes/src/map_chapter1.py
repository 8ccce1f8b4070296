from land import *
r = random.Random(7)
SPOTS = [(196, 880), (486, 752), (790, 884), (1104, 778), (1424, 884), (1700, 690), (1404, 540), (1010, 424)]

D = lantern_defs() + tower_defs() + ship_defs()
D += lin('sea', [(0, '#3A3580'), (.25, '#2B2E75'), (.6, '#1E2560'), (1, '#10133C')], 0, -40, 0, 1120, True)
D += rad('shal', [(0, '#58CDA8', .5), (.55, '#3F9FB8', .32), (.8, '#3F7FC0', .12), (1, '#2C5FA8', 0)])
D += rad('sheen', [(0, '#F2C6B0', .3), (.4, '#B48AC4', .16), (1, N3, 0)])
D += rad('mist', [(0, '#A690CF', .75), (.5, '#8A76BC', .36), (1, '#7A66AC', 0)])
D += lin('cl', [(0, '#A893D2'), (.35, '#6C5BA9'), (1, '#4A3D88')])
D += lin('wl', [(0, '#2F2A6C'), (1, '#4A4090')])
D += lin('wll', [(0, '#BFA0C6'), (1, '#6A5AA6')])
D += lin('gr', [(0, '#3A9A86'), (.5, '#277068'), (1, '#1D4F5C')], .1, 0, .8, 1)
D += lin('f2', [(0, '#2F2A6C'), (1, '#4A4090')]) + lin('f2l', [(0, '#BFA0C6'), (1, '#6A5AA6')])
tr = random.Random(5)
D += g(pine(tr, 0, 0, 60, ('#2A1838', '#173C4E', '#2F8A7C'), d=1, pads=4), id='tr')
D += g(path(lumps(tr, 0, 0, 40, 22, 4, 1), '#173C4E'), path(lumps(tr, -4, -4, 26, 13, 3, 1), '#2F8A7C'), id='bu')
# level spot: a stone disc with a gold ring
D += ('<g id="spot"><ellipse cy="12" rx="58" ry="32" fill="#14112B" opacity=".45"/><path d="M-50 0v9c0 37 100 37 100 0v-9z" fill="#4A3F78"/><path d="M-50 0v9c0 14 14 23 32 26v-9z" fill="#8A78B4"/>'
      '<ellipse rx="50" ry="27" fill="#C9B6DA"/><ellipse rx="44" ry="23" fill="#221B3D"/><ellipse rx="44" ry="23" fill="none" stroke="#E8B65A" stroke-width="3"/>'
      '<ellipse rx="32" ry="16" fill="#3A2F6B"/><path d="M-32 0a32 16 0 0 1 50-13 34 17 0 0 0-50 13z" fill="#6C5BA9"/><path d="M0-9l5 6 11 3-11 3-5 6-5-6-11-3 11-3z" fill="#FFE3A1"/></g>')


def island(cx, cy, rx, ry, h, seed, rough=.12):
    q = random.Random(seed)
    n = 16
    pts = []
    for i in range(n):
        a = 2 * math.pi * i / n
        k = 1 + q.uniform(-rough, rough)
        pts.append((cx + rx * k * math.cos(a), cy + ry * k * math.sin(a)))
    low = pts[0:n // 2 + 1]  # right → bottom → left
    out = el('ellipse', cx=cx, cy=num(cy + h), rx=num(rx * 1.42), ry=num(ry * 1.55), fill='url(#shal)')
    # surf
    foot = [(cx + (x - cx) * 1.05, cy + (y - cy) * 1.06 + h) for x, y in pts]
    out += path(smooth([(cx + (x - cx) * 1.09, cy + h + (y - cy - h) * 1.1 + 4) for x, y in foot]), 'none', stroke='#CFE4F5', stroke_width=2, opacity=.35, stroke_dasharray='90 22 160 30')
    out += path(smooth([(x + q.uniform(-3, 3), y + 5) for x, y in foot]), '#DCE9FA', opacity=.75)
    # wall
    w = P(0).smooth([(x, y - 4) for x, y in low], False)
    back = [(cx + (x - cx) * 1.04 + q.uniform(-4, 4), y + h + q.uniform(-4, 4)) for x, y in low][::-1]
    w.L(*back[0]).smooth(back, False, start=False).Z()
    out += path(w, 'url(#wl)')
    # lit teeth hang from the edge, from the left to past the middle
    fr = lambda t: (lambda i, u: (lerp(low[i][0], low[i + 1][0], u), lerp(low[i][1], low[i + 1][1], u)))(min(int(t * (n // 2)), n // 2 - 1), t * (n // 2) - min(int(t * (n // 2)), n // 2 - 1))
    t = P(0).M(*fr(1)).L(fr(1)[0] - 3, fr(1)[1] + h * .97)
    u = .97
    while u > .36:
        x, y = fr(u)
        t.L(x, y + h * q.uniform(.12, .3) + 8)
        u -= q.uniform(.025, .05)
        x, y = fr(u)
        t.L(x, y + h * q.uniform(.55, .98) * (1 if u > .55 else .7))
        u -= q.uniform(.012, .03)
    t.L(*fr(.34))
    for s in (.45, .6, .75, .9):
        t.L(fr(s)[0], fr(s)[1] - 5)
    out += path(t.Z(), 'url(#wll)')
    c = P(0)
    for k in range(int(rx / 18)):
        x, y = fr(q.uniform(.03, .95))
        l = h * q.uniform(.4, .9)
        c.M(x, y + 4).L(x + q.uniform(4, 8), y + l * .2).L(x + 2, y + l).Z()
    out += path(c, '#1E1C52')
    # grass fringe and top
    f = P(0).M(*low[0])
    m = int(rx / 9)
    for i in range(m):
        x, y = fr((i + 1) / m)
        px, py = f.x, f.y
        f.Q(px + 1, py + q.choice([10, 16, 24, 14]), (x + px) / 2, (y + py) / 2 + q.choice([8, 14, 20])).Q(x, y + 4, x, y)
    out += path(f.Z(), '#173C4E')
    out += path(smooth(pts), 'url(#gr)')
    hi = [(cx - rx * .1 + (x - cx) * .72, cy - ry * .14 + (y - cy) * .66) for x, y in pts]
    out += path(smooth(hi), '#5CBFA0', opacity=.28)
    out += path(smooth([(cx - rx * .2 + (x - cx) * .4, cy - ry * .22 + (y - cy) * .32) for x, y in pts[::2]]), '#A6E0B8', opacity=.22)
    return out


ISL = [(1010, 404, 256, 104, 74, 2), (1410, 530, 136, 62, 48, 3), (1700, 682, 140, 66, 52, 4), (486, 744, 138, 64, 50, 5),
       (1104, 770, 132, 60, 48, 16), (190, 872, 152, 70, 56, 17), (794, 876, 142, 66, 52, 8), (1424, 876, 146, 68, 54, 9)]

# ------------------------------------------------------------------ far: the sea
far = '<path d="M-60-40H1980V1120H-60z" fill="url(#sea)"/>'
far += '<ellipse cx="430" cy="220" rx="760" ry="420" fill="url(#sheen)"/>'
D += path(glints(r, 0, 0, 420, 420, 620, 110, 1.2, 4, lmin=24, lmax=90), id='gl')
far += use('gl', 430, 40, fill=G0, opacity=.5) + use('gl', 1450, 120, -1, 1, fill='#8FB8EE', opacity=.25) + use('gl', 700, 640, 1.3, 1, fill='#8FB8EE', opacity=.22) + use('gl', 420, 60, -.5, .9, fill=IV, opacity=.7)
wv = P(0)
for i in range(46):
    x, y = r.uniform(-40, 1950), r.uniform(60, 1070)
    s = .6 + y / 1400
    wv.M(x, y).Q(x + 16 * s, y - 11 * s, x + 32 * s, y).Q(x + 48 * s, y - 11 * s, x + 64 * s, y)
far += path(wv, 'none', stroke='#8FA8E0', stroke_width=1.8, stroke_linecap='round', opacity=.3)

# ------------------------------------------------------------------ middle: islands, bridges, path, houses
F = ('url(#f2)', 'url(#f2l)', '#232060', '#6FB7F0')
V = ('#173C4E', '#2F8A7C')
mid = ''
def ctrl(a, b, k):
    mx, my = (a[0] + b[0]) / 2, (a[1] + b[1]) / 2
    return mx, my - k
D += rock_defs(r, F, V, aspects=(1.3, 2.4), pre='k')
stk = [(560, 420, 56, 150), (614, 430, 50, 84), (1760, 380, 60, 170), (1824, 392, 54, 100), (1708, 394, 40, 56), (130, 640, 44, 100), (176, 648, 40, 56), (1790, 930, 50, 96), (640, 640, 34, 48)]
mid += ''.join('<ellipse cx="%d" cy="%d" rx="%d" ry="%d" fill="#CFE4F5" opacity=".6"/>' % (x, y - 1, w * .62, w * .13) for x, y, w, h in stk) + rocks(stk, 'k', (1.3, 2.4))
order = sorted(ISL, key=lambda a: a[1])
for a in order:
    mid += island(*a)
# bridges between the islands: strokes over strokes
seg = []
for i in range(7):
    a, b = SPOTS[i], SPOTS[i + 1]
    seg.append('M%d %dQ%d %d %d %d' % (*a, *ctrl(a, b, 34 if i < 6 else 20), *b))
trail = ''.join(seg)
D += path(trail, id='trail')
mid += use('trail', 0, 14, fill='none', stroke=L0, stroke_width=24, opacity=.35)
mid += use('trail', 0, 4, fill='none', stroke='#5A2036', stroke_width=26) + use('trail', 0, 0, fill='none', stroke='#E08A5A', stroke_width=24) + use('trail', 0, 0, fill='none', stroke='#8E3A3A', stroke_width=19)
mid += use('trail', 0, 0, fill='none', stroke='#C4684C', stroke_width=18, stroke_dasharray='9 3')
mid += use('trail', 0, 0, fill='none', stroke=G0, stroke_width=4, stroke_dasharray='1 15', stroke_linecap='round')
for x, y in SPOTS:
    mid += use('spot', x, y)
# houses and trees, clear of the path
P_ = [('tow', 1010, 352, 1.25), ('hut', 890, 380, .8), ('hut', 1130, 376, .8), ('tr', 820, 404, 1.2), ('tr', 1206, 388, 1.2), ('bu', 880, 442, 1.1), ('bu', 850, 424, .8), ('tr', 944, 340, .9), ('tr', 1084, 342, .9), ('bu', 1150, 440, .8), ('tr', 930, 470, 1.1),
      ('hut', 1462, 508, .56), ('tr', 1506, 532, 1.0), ('bu', 1344, 562, .9), ('tr', 1330, 556, .9), ('tow', 1756, 652, .56), ('tr', 1800, 690, 1.1), ('bu', 1770, 718, 1.0), ('bu', 1650, 722, .8),
      ('hut', 528, 716, .56), ('tr', 440, 722, 1.1), ('bu', 406, 762, .9), ('bu', 512, 796, .9), ('tr', 1046, 754, 1.1), ('hut', 1150, 740, .54), ('bu', 1050, 806, .9), ('bu', 1170, 804, .8),
      ('tow', 116, 848, .58), ('tr', 74, 876, 1.1), ('bu', 106, 910, 1.1), ('tr', 292, 908, 1.2), ('bu', 256, 926, .9), ('hut', 792, 842, .5), ('tr', 890, 896, 1.1), ('bu', 856, 918, 1.0), ('tr', 694, 900, 1.0),
      ('tow', 1426, 838, .52), ('tr', 1330, 900, 1.1), ('tr', 1530, 900, 1.1), ('bu', 1492, 920, 1.1)]
for i, x, y, s in sorted(P_, key=lambda a: a[2]):
    mid += use(i, x, y, s)
mid += use('ls', 330, 560, 1.25) + use('ls', 1530, 240, .8)

near = clouds(r, [(520, 1004, -620, 34), (660, 1036, -640, 38), (380, 1066, -470, 42), (1340, 1008, 640, 34), (1180, 1040, 800, 38), (1470, 1070, 520, 42),
                  (1560, 26, 430, 32), (1440, 56, 500, 34), (1660, 90, 330, 32), (330, 22, -410, 32), (214, 52, -300, 32)], lw=2)
light = ''.join(use('lg', x, y, s) for x, y, s in ((1010, 284, 2.2), (890, 354, .7), (1130, 350, .7), (1462, 490, .5), (1756, 624, .7), (528, 698, .5), (1150, 724, .5), (116, 820, .7), (792, 826, .4), (1426, 810, .6), (340, 530, .8), (1536, 222, .5)))
backdrop('map_chapter1', D, far, mid, near, light)
