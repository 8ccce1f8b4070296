from land import *
r = random.Random(23)
HZ = 452
MX, MY, MR = 470, 178, 132

D = lantern_defs() + tower_defs() + ship_defs() + brush_defs(r)
D += lin('sky', [(0, N0), (.35, N1), (.65, N2), (.9, '#57458F'), (1, '#7A5C9E')], 0, -40, 0, HZ, True)
D += lin('sea', [(0, '#6C579C'), (.3, '#41377F'), (1, '#2C2766')], 0, HZ, 0, 590, True)
D += lin('gr', [(0, '#8672AE'), (.07, '#6B5999'), (.3, '#54468A'), (.68, '#3A3272'), (1, '#1B1946')], 0, 550, 0, 1120, True)
D += rad('moon', [(0, '#FFFBEF'), (.55, IV), (.85, '#FFE9B9'), (1, '#F6CF8A')], cx=.4, cy=.38, r=.66)
D += rad('halo', [(0, G0, .6), (.3, G0, .4), (.45, '#F0B98A', .2), (.7, '#8A5FA8', .1), (1, N3, 0)])
D += rad('cool', [(0, SA, .3), (1, SB, 0)])
D += rad('mist', [(0, '#A690CF', .65), (.5, '#8A76BC', .3), (1, '#7A66AC', 0)])
D += lin('cl', [(0, '#8F7BC0'), (.35, '#5F4F9C'), (1, '#4A3D88')])
D += rad('wet', [(0, '#FFE3C0', .34), (.5, '#D9A8C0', .14), (1, '#8A76BC', 0)])
D += lin('f1', [(0, '#4A3E88'), (1, '#75609F', .0)])
D += lin('f2', [(0, '#2F2A6C'), (.7, '#41387F'), (1, '#6A579F')])
D += lin('f2l', [(0, '#B79AC6'), (.5, '#7562A8'), (1, '#7562A8')])
D += lin('f3', [(0, '#1D1A4A'), (1, '#100F30')])
D += lin('f3l', [(0, '#6B5690'), (.6, '#332B62'), (1, '#16143C')])

# ------------------------------------------------------------------ far
far = '<path d="M-60-40H1980V%dH-60z" fill="url(#sky)"/>' % (HZ + 5)
far += '<ellipse cx="1700" cy="420" rx="760" ry="300" fill="url(#cool)"/>'
far += path(stars(r, 56, -40, -30, 1960, 330, [(MX, MY, MR + 50)]), IV, opacity=.7)
far += path(star4(1290, 84, 11) + star4(1610, 170, 9) + star4(140, 90, 10) + star4(880, 120, 8), G0)
far += '<circle cx="%d" cy="%d" r="%d" fill="url(#halo)"/>' % (MX, MY, MR * 2.6)
far += '<circle cx="%d" cy="%d" r="%d" fill="url(#moon)"/>' % (MX, MY, MR)
far += g(sb(0, 372, 118, 170, 26, G1) + sb(1, 590, 160, -160, 24, G1) + sb(2, 378, 214, 160, 24, G1), opacity=.2)
far += '<circle cx="%d" cy="%d" r="%d" fill="none" stroke="%s" stroke-width="1.8" stroke-dasharray="560 90 210 60" opacity=".7"/>' % (MX, MY, MR + 17, G1)
far += sb(0, 1980, 240, -860, 38, '#6A539E', .45) + sb(1, 840, 190, 560, 26, '#7C62AE', .35) + sb(2, -60, 300, 460, 36, '#6A539E', .5)
far += path(peaks(r, [(690, 70, 80), (745, 110, 160), (812, 70, 70), (1120, 70, 110), (1190, 110, 200), (1262, 80, 120), (1340, 60, 60)], HZ), 'url(#f1)')
far += clouds(r, [(250, 268, 520, 30), (760, 300, -520, 30), (1560, 322, -460, 28), (1120, 350, 560, 30)])
far += mist(960, HZ, 1100, 70, .9)
far += '<path d="M-60 %dH1980V600H-60z" fill="url(#sea)"/>' % HZ
D += path(glints(r, 0, 0, 130, 300, 640, 62, 1, 3.2, lmin=20, lmax=110), id='gl')
far += use('gl', MX, HZ + 3, fill=G0, opacity=.55) + use('gl', MX, HZ + 2, -.45, .95, fill=IV, opacity=.85) + use('gl', 1300, HZ + 3, -1.2, 1, fill='#A9C4F2', opacity=.28)

far += use('ls', 866, HZ + 20, .74) + g(use('ls', 866, HZ + 22, .74, -.36), opacity=.3)

# ------------------------------------------------------------------ middle
D += rock_defs(r, ('url(#f2)', 'url(#f2l)', '#232060', '#6FB7F0'), ('#1F3F5C', '#327C7C'))
mid = rocks([(60, 560, 120, 330), (170, 560, 110, 190)]) + use('tow', 172, 372, .56) + rocks([(-30, 565, 120, 210), (95, 568, 90, 110), (262, 560, 70, 78)])
mid += rocks([(1700, 556, 100, 200), (1800, 560, 110, 300)]) + use('hut', 1700, 358, .5) + rocks([(1905, 560, 130, 220), (1750, 566, 80, 90), (1610, 545, 52, 74)])
mid += mist(120, 566, 330, 30) + mist(1800, 562, 320, 28)
# the shore
shore = [(-60, 588), (160, 574), (420, 584), (700, 566), (960, 573), (1240, 562), (1500, 578), (1760, 566), (1980, 580)]
sh = P(0).smooth(shore, False)
mid += path(str(P(0).smooth([(x, y - 9) for x, y in shore], False).L(1980, 620).L(-60, 620).Z()), '#C9BDEB', opacity=.5)
mid += path(str(sh.L(1980, 1120).L(-60, 1120).Z()), 'url(#gr)')
mid += path(str(P(0).smooth([(x, y + 1 + 3 * (i % 2)) for i, (x, y) in enumerate(shore)], False)), 'none', stroke='#EFE6FF', stroke_width=2.5, opacity=.75)
mid += path(str(P(0).smooth([(x + 40, y + 16 + 5 * (i % 2)) for i, (x, y) in enumerate(shore)], False)), 'none', stroke='#D8CBF5', stroke_width=1.4, opacity=.35)
# raked sand: wide rings, hardly visible
ring = ''.join('<ellipse cx="960" cy="790" rx="%d" ry="%d"/>' % (a, a * .245) for a in (250, 268, 440, 458, 476, 660, 678))
mid += g(ring, fill='none', stroke='#B9A8E2', stroke_width=2, opacity=.14)
# wet sand under the moon, cool light from the right
mid += '<ellipse cx="480" cy="640" rx="460" ry="90" fill="url(#wet)"/><ellipse cx="1560" cy="680" rx="560" ry="120" fill="url(#cool)" opacity=".5"/>'
# ground strokes
for i in range(13):
    y = 622 + i * 33 + r.uniform(-8, 8)
    mid += sb(i % 3, r.uniform(100, 1800), y, r.choice([1, -1]) * r.uniform(420, 900), 5 + i * .9, *(('#1B1946', .17) if i % 3 else ('#C9B9EE', .12)))
# pebbles, few and small
pb, pl = P(0), P(0)
for i in range(20):
    x, y = r.choice([r.uniform(-40, 300), r.uniform(1620, 1960)]), r.uniform(610, 1060)
    s = (3 + (y - 600) / 60) * r.uniform(.7, 1.5)
    pb.M(x - s, y).Q(x - s, y - s * .9, x, y - s * .9).Q(x + s * 1.2, y - s * .8, x + s * 1.2, y).Q(x, y + s * .4, x - s, y).Z()
    pl.M(x - s * .8, y - s * .1).Q(x - s * .7, y - s * .8, x + s * .2, y - s * .8).Q(x - s * .2, y - s * .4, x - s * .8, y - s * .1).Z()
mid += path(pb, '#2A2360') + path(pl, '#9A86C4')

# lantern posts on the sand, outside the ranks
D += '<g id="pst"><ellipse cx="8" cy="2" rx="44" ry="8" fill="#1B1946" opacity=".5"/><path d="M-7 0l3-214h9L8 0zM-26-196C0-200 36-204 62-190l-3 6C34-196 0-192-24-188z" fill="#3A1D38"/><path d="M-7 0l3-214h4L-2 0z" fill="#A2564A"/><path d="M-7-222H8v9H-7zM-10-30h21v6h-21z" fill="#E8B65A"/><path d="M-24 4C-22-12-8-14 0-8 8-16 24-12 26 4z" fill="#5A4C90"/><path d="M-24 4C-22-12-8-14-2-9-12-8-16-2-16 4z" fill="#A895CC"/></g>'
for x, k in ((84, 1), (1836, -1)):
    mid += '<ellipse cx="%d" cy="668" rx="210" ry="42" fill="url(#lgw)" opacity=".6"/>' % (x + 50 * k) + use('pst', x, 668, k, 1) + lantern(x + 56 * k, 482, .95, 1.3)

# ------------------------------------------------------------------ near
D += rock_defs(r, ('url(#f3)', 'url(#f3l)', '#0B0A24', '#3F78B8'), ('#10263C', '#1F5560'), 'n', (1.0, 1.7), 1)
near = rocks([(-10, 1140, 150, 250), (90, 1150, 130, 120), (1930, 1140, 150, 260), (1830, 1150, 130, 130)], 'n', (1.0, 1.7))

light = use('lg', 172, 340, 1) + use('lg', 1700, 344, .6) + blooms()
drifting('battle_shore', D, far, mid, near, light)
