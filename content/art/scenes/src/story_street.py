from land import *
r = random.Random(52)
VX, VY = 1000, 480
D = lantern_defs() + ship_defs() + brush_defs(r)
D += lin('sky', [(0, N0), (.35, N1), (.65, N2), (.9, '#57458F'), (1, '#8A649E')], 0, -40, 0, VY, True)
D += rad('moon', [(0, '#FFFBEF'), (.55, IV), (.85, '#FFE9B9'), (1, '#F6CF8A')], cx=.4, cy=.38, r=.66)
D += rad('halo', [(0, G0, .7), (.35, G0, .4), (.55, '#F0B98A', .2), (1, '#8A5FA8', 0)])
D += rad('mist', [(0, '#B79AD2', .7), (.5, '#8A76BC', .3), (1, '#7A66AC', 0)])
D += lin('cl', [(0, '#A893D2'), (.35, '#6C5BA9'), (1, '#4A3D88')])
D += lin('f1', [(0, '#4A3E88'), (1, '#7A62A4', .0)])
D += lin('gr', [(0, '#8E74A8'), (.1, '#66528F'), (.4, '#42356F'), (1, '#1A1638')], 0, 560, 0, 1120, True)
D += lin('pap', [(0, '#F0A04C'), (.45, '#FFDf9C'), (1, '#F2954A')])
D += lin('gb', [(0, G1), (.25, G0), (.5, G1), (1, G2)], 0, 0, 1, 0)
D += rad('warm', [(0, '#FFC46A', .5), (.5, '#F08A3C', .16), (1, '#E8583E', 0)])
D += lin('dim', [(0, '#14112B', 0), (.5, '#14112B', .42), (1, '#14112B', .72)])

# ------------------------------------------------------------------ far: harbour at the end of the street
far = '<path d="M-60-40H1980V%dH-60z" fill="url(#sky)"/>' % (VY + 4)
far += path(stars(r, 60, 300, -30, 1700, 330, [(930, 250, 170)]), IV, opacity=.75) + path(star4(1180, 90, 11) + star4(700, 120, 9) + star4(1300, 210, 8), G0)
far += '<circle cx="930" cy="252" r="360" fill="url(#halo)"/><circle cx="930" cy="252" r="134" fill="url(#moon)"/>'
far += path(brush(r, 830, 190, 120, 24, dry=2) + brush(r, 930, 236, 110, 22, tail=-1, dry=2) + brush(r, 850, 292, 120, 20, dry=2), G1, opacity=.2)
far += path(peaks(r, [(840, 60, 70), (1075, 60, 90), (1120, 90, 170), (1180, 70, 100), (760, 80, 130)], VY), 'url(#f1)')
far += clouds(r, [(770, 372, 330, 24), (1230, 396, -300, 24)])
far += '<path d="M500 %dh1000v120H500z" fill="#4A3F86"/>' % VY + path(glints(r, 935, VY + 3, 580, 60, 150, 50, 1, 3, lmin=14, lmax=60), G0, opacity=.8) + mist(1000, VY, 420, 40)
# a lantern ship far out
far += g(use('ls', 1050, 516, .78, -.34), opacity=.3) + use('ls', 1050, 514, .78)

# ------------------------------------------------------------------ middle: paved street and houses in perspective
mid = path('M-60 566H1980V1120H-60z', 'url(#gr)')
pt = lambda X, Y, s: (VX + X * s, VY - Y * s)
ln = P(0)
for X in [i * .27 for i in range(-10, 11)]:
    a, b = pt(X, -1, 90), pt(X, -1, 660)
    ln.M(*a).L(*b)
s = 92
row = 0
jo = P(0)
while s < 640:
    y = VY + s
    jo.M(VX - 2.75 * s, y).L(VX + 2.75 * s, y)
    s *= 1.16
mid += path(str(ln) + str(jo), 'none', stroke='#1E1A46', stroke_width=2.2, opacity=.34)
mid += path(brush(r, 600, 640, 500, 14, dry=4) + brush(r, 820, 760, 560, 20, tail=-1, dry=4) + brush(r, 500, 900, 700, 24, dry=4), '#C9B4E8', opacity=.08)
mid += '<ellipse cx="950" cy="640" rx="240" ry="150" fill="url(#mist)" opacity=".75"/>'


def house(sd, s0, s1, A, h1, h2, pal, bays):
    """sd -1 left, 1 right; s0 far scale, s1 near scale; A half width of the street; h1, h2 eave heights over eye level."""
    wood, dark, cloth = pal
    W = lambda X, Y, s: pt(sd * X, Y, s)
    q = lambda X, a, b, y0, y1: P(0).poly([W(X, y0, a), W(X, y0, b), W(X, y1, b), W(X, y1, a)])
    inv = lambda t: 1 / lerp(1 / s0, 1 / s1, t)
    o = ''
    # front gable end, seen in the gap
    o += path(P(0).poly([W(A, -1, s1), W(A + 1.6, -1, s1), W(A + 1.6, h2, s1), W(A, h2, s1)]), dark)
    o += path(q(A, s0, s1, -1, h2), wood)
    pap, lat, low, cur, fold, mark = '', P(0), '', '', '', P(0)
    for i in range(bays):
        a, b = inv((i + .1) / bays), inv((i + .9) / bays)
        m = lambda t: 1 / lerp(1 / a, 1 / b, t)
        door = i % 2 == 1 or bays == 1
        y0 = -1 if door else -.55
        pap += str(q(A, a, b, y0, h1 - .28)) + str(q(A, a, b, h1 + .3, h2 - .22))
        for t in (1 / 3, 2 / 3):
            lat.M(*W(A, y0, m(t))).L(*W(A, h1 - .28, m(t))).M(*W(A, h1 + .3, m(t))).L(*W(A, h2 - .22, m(t)))
        for y in ((-.3, 0) if not door else (-.45, 0)) + ((h1 + h2) / 2 + .04,):
            lat.M(*W(A, y, a)).L(*W(A, y, b))
        if door:  # door curtain in three strips
            for j in range(3):
                c, d_ = m(j / 3 + .02), m((j + 1) / 3 - .02)
                cur += str(q(A - .02, c, d_, h1 - .3 - .42, h1 - .24))
                fold += str(q(A - .02, lerp(c, d_, .62), d_, h1 - .3 - .42, h1 - .24))
            c, d_ = m(.36), m(.64)
            ring = [W(A - .03, h1 - .46 + .1 * math.sin(k * math.pi / 4), lerp(c, d_, .5 + .5 * math.cos(k * math.pi / 4))) for k in range(8)]
            mark.smooth(ring)
        else:
            low += str(q(A, a, b, -.94, -.62))
    o += path(pap, 'url(#pap)') + path(lat, 'none', stroke='#4A2034', stroke_width=max(1.6, s1 / 130))
    o += path(low, dark) + path(low, 'none', stroke=G2, stroke_width=max(1, s1 / 300), opacity=.7)
    if cur:
        o += path(cur, cloth) + path(fold, '#14112B', opacity=.28) + path(mark, 'none', stroke='#FFE3A1', stroke_width=max(1.2, s1 / 160))
    # eaves: soffit, roof edge, tile ends
    for h, ov, th in ((h1, .34, .13), (h2, .42, .16)):
        o += path(P(0).poly([W(A, h, s0), W(A, h, s1), W(A - ov, h - .06, s1 * 1.02), W(A - ov, h - .06, s0)]), '#1A1230')
        o += path(P(0).poly([W(A - ov, h - .06, s0), W(A - ov, h - .06, s1 * 1.02), W(A - ov, h + th - .06, s1 * 1.02), W(A - ov, h + th - .06, s0)]), '#4B3872')
        o += path(P(0).poly([W(A - ov, h + th - .06, s0), W(A - ov, h + th - .06, s1 * 1.02), W(A, h + th + .22, s1), W(A, h + th + .22, s0)]), '#33265A')
        o += path(P(0).poly([W(A - ov, h - .07, s0), W(A - ov, h - .07, s1 * 1.02), W(A - ov, h - .03, s1 * 1.02), W(A - ov, h - .03, s0)]), G1)
        t = P(0)
        k = bays * 6
        for i in range(k + 1):
            ss = 1 / lerp(1 / s0, 1 / (s1 * 1.02), i / k)
            t.M(*W(A - ov, h - .03, ss)).L(*W(A - ov, h + th - .06, ss))
        o += path(t, 'none', stroke='#221B3D', stroke_width=max(1.5, s1 / 90))
    # corner posts
    for ss in (s0, s1):
        w = .035 * ss
        a, b = W(A, -1, ss), W(A, h2, ss)
        o += path('M%d %dh%dV%dh-%dz' % (a[0] - w, a[1], 2 * w, b[1], 2 * w), '#7A2E34')
    return o


W1, W2 = ('#34203F', '#251734', '#2C5FA8'), ('#3A2444', '#281A38', '#8E2A27')
W3 = ('#3A2A52', '#2A1E42', '#1F7F6B')
for sd in (-1, 1):
    hs = ((96, 128, 1.62, .6, 1.55, W3, 1), (140, 205, 1.55, .62, 1.35, W2 if sd < 0 else W1, 2), (222, 350, 1.62, .55, 1.5, W1 if sd < 0 else W3, 3), (385, 720, 1.6, .6, 1.6, W3 if sd < 0 else W2, 3))
    for a in hs:
        mid += house(sd, *a)

# barrels, jars and pots by the doors
D += '<g id="brl"><ellipse cx="8" cy="2" rx="46" ry="9" fill="#14112B" opacity=".45"/><path d="M-30-70C-40-48-40-22-30 0h60C40-22 40-48 30-70z" fill="#5E3038"/><path d="M-30-70C-40-48-40-22-30 0h18C-20-24-20-46-12-70z" fill="#A8604A"/><path d="M-36-54h72v7h-72zM-36-20h72v7h-72z" fill="#E8B65A"/><ellipse cy="-70" rx="30" ry="7" fill="#8A4A40"/></g>'
D += '<g id="jar"><ellipse cx="6" cy="2" rx="34" ry="7" fill="#14112B" opacity=".45"/><path d="M-12-62h24v10C34-40 30-10 14 0h-28C-30-10-34-40-12-52z" fill="#20467E"/><path d="M-12-62h9v10C-22-36-20-12-8 0h-6C-30-10-34-40-12-52z" fill="#6FB7F0"/><path d="M-15-66h30v6h-30z" fill="#E8B65A"/></g>'
D += g(path('M-26-34h52L18 0h-36z', '#7A2E34') + path('M-26-34h18l4 34h-14z', '#B8503E') + path('M-29-38h58v7h-58z', G1), pine(r, 0, -36, 84, ('#2A1634', '#1A4650', '#2F8A7C'), pads=5), id='pot')
for i, sd, q in (('pot', -1, 138), ('jar', -1, 160), ('brl', -1, 214), ('jar', -1, 240), ('pot', 1, 146), ('brl', 1, 176), ('jar', 1, 204), ('pot', 1, 250)):
    x, y = pt(sd * 1.36, -1, q)
    mid += use(i, x, y, q / 250)

mid += rope((700, 250), (960, 400), (1250, 235), (.16, .33, .5, .67, .84), .42, col='#2E1C40')
mid += rope((420, 40), (960, 330), (1560, 30), (.14, .28, .72, .86), .86, col='#2E1C40', w=3)
mid += ''.join(lantern(x, y, s, 1.6) for x, y, s in ((300, 330, 1.0), (1690, 320, 1.0), (640, 400, .5), (1372, 396, .5)))

# ------------------------------------------------------------------ near: two large lanterns in the upper corners, shade for the text
near = lantern(70, 26, 2.6, 1.15, -60) + lantern(1862, -30, 2.3, 1.15, -60)
near += '<path d="M-60 640H1980V1120H-60z" fill="url(#dim)"/>'
light = '<ellipse cx="420" cy="760" rx="420" ry="130" fill="url(#warm)" opacity=".6"/><ellipse cx="1560" cy="760" rx="420" ry="130" fill="url(#warm)" opacity=".6"/>' + blooms()
still('story_street', D, far, mid, near, light)
