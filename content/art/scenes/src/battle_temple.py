from land import *
r = random.Random(41)
VX, VY = 960, 380
FY = 556
D = lantern_defs()
D += lin('sky', [(0, N0), (.5, N2), (1, '#7A5C9E')], 0, 90, 0, 470, True)
D += rad('moon', [(0, '#FFFBEF'), (.55, IV), (.85, '#FFE9B9'), (1, '#F6CF8A')], cx=.4, cy=.38, r=.66)
D += rad('halo', [(0, G0, .7), (.4, G0, .4), (.6, '#F0B98A', .2), (1, '#8A5FA8', 0)])
D += rad('mist', [(0, '#A690CF', .65), (.5, '#8A76BC', .3), (1, '#7A66AC', 0)])
D += lin('cl', [(0, '#A893D2'), (.35, '#6C5BA9'), (1, '#4A3D88')])
D += lin('f1', [(0, '#3A3178'), (1, '#6A539E', .0)])
D += lin('wall', [(0, '#17112B'), (.6, '#2A1E48'), (1, '#3A2A5C')], 0, 0, 0, FY, True)
D += lin('fl', [(0, '#7C69A6'), (.12, '#5F5092'), (.45, '#453A7C'), (1, '#1E1A46')], 0, FY, 0, 1120, True)
D += lin('pil', [(0, '#7A302E'), (.2, '#BE4A3A'), (.4, '#86282A'), (.85, '#451629'), (.93, '#451629'), (1, '#6A5AA8')], 0, 0, 1, 0)
D += lin('gb', [(0, G1), (.25, G0), (.5, G1), (1, G2)], 0, 0, 1, 0)
D += lin('ban', [(0, '#8E2A27'), (.6, '#C9472F'), (1, '#8E2A27')])
D += lin('ray', [(0, '#FFE9B9', .34), (1, '#FFE9B9', 0)])
D += rad('warm', [(0, '#FFC46A', .5), (.5, '#F08A3C', .16), (1, '#E8583E', 0)])
D += '<clipPath id="win"><circle cx="960" cy="304" r="184"/></clipPath>'

# ------------------------------------------------------------------ far: the night behind the round window
v = '<path d="M720 70h480v440H720z" fill="url(#sky)"/>' + path(stars(r, 22, 770, 100, 1150, 330, [(890, 240, 110)]), IV, opacity=.8)
v += '<circle cx="890" cy="244" r="250" fill="url(#halo)"/><circle cx="890" cy="244" r="92" fill="url(#moon)"/>'
v += path(peaks(r, [(850, 60, 70), (1010, 60, 80), (1062, 80, 150), (1120, 60, 90)], 424), 'url(#f1)')
v += '<path d="M720 424h480v90H720z" fill="#3A327A"/>' + path(glints(r, 890, 428, 490, 60, 150, 26, 1, 2.4, lmin=14, lmax=44), G0, opacity=.8)
v += clouds(r, [(790, 336, 260, 20), (1130, 362, -230, 20)], lw=1.4)
far = v

# ------------------------------------------------------------------ middle: hall
hole = 'M-60-40H1980V%dH-60zM960 120a184 184 0 1 0 .1 0z' % (FY + 6)
mid = path(hole, 'url(#wall)', fill_rule='evenodd')
# panels of the wall, window frame
pn = ''
for x in (-30, 168, 366, 564, 1196, 1394, 1592, 1790):
    pn += 'M%d 150h160v300h-160zM%d 470h160v64h-160z' % (x, x)
mid += path(pn, '#1F163A') + path(pn, 'none', stroke='#7A5434', stroke_width=2)
cor = P(0)
for x in (-30, 168, 366, 564, 1196, 1394, 1592, 1790):
    for a, b, s, t in ((x + 12, 162, 1, 1), (x + 148, 162, -1, 1), (x + 12, 438, 1, -1), (x + 148, 438, -1, -1)):
        cor.M(a, b + 40 * t).L(a, b).L(a + 40 * s, b).M(a, b + 20 * t).Q(a + 20 * s, b + 20 * t, a + 20 * s, b)
mid += path(cor, 'none', stroke=G2, stroke_width=1.8, opacity=.8)
mid += '<g fill="none"><circle cx="960" cy="304" r="193" stroke="#451629" stroke-width="24"/><circle cx="960" cy="304" r="204" stroke="url(#gb)" stroke-width="5"/><circle cx="960" cy="304" r="183" stroke="url(#gb)" stroke-width="4"/></g>'
st = ''.join('<circle cx="%d" cy="%d" r="5"/>' % (960 + 193.5 * math.cos(i * math.pi / 12), 304 + 193.5 * math.sin(i * math.pi / 12)) for i in range(24))
mid += g(st, fill=G1)
# fretwork along the rim of the window
fw = ''.join('<path transform="translate(960 304)rotate(%d)" d="M-58-176C-47-141-21-130 0-141C21-130 47-141 58-176"/>' % (k * 45 + 22.5) for k in range(8))
mid += g('<g stroke="#2A1634" stroke-width="8">' + fw + '</g><g stroke="#A8702B" stroke-width="2">' + fw + '</g>', fill='none', clip_path='url(#win)')
# plinth under the window
mid += path('M640 500h640v20h-640zM600 520h720v40h-720z', '#3A2A5C') + path('M640 500h640v5h-640zM600 520h720v5h-720z', '#8E78B4')

cd = ''
for i in range(9):
    x = 700 + i * 65
    h = 26 + 7 * (i % 2)
    cd += '<path d="M%d 500v-%dh11v%dz" fill="#F4DDB4"/><path d="M%d 500v-%dh4v%dz" fill="#C08A5C"/>' % (x - 5, h, h, x + 2, h, h) + '<path d="M%d %dc6 7 5 13 0 14-5-1-6-7 0-14z" fill="#FFE9B0"/>' % (x, 500 - h - 15)
mid += cd

# floor
mid += path('M-60 %dH1980V1120H-60z' % FY, 'url(#fl)')
ln, ck = P(0), P(0)
K = (FY - VY)
rows = [VY + K / z for z in (1, .84, .69, .55, .42, .3, .2)]
xk = lambda i, y: VX + i * 96 * (y - VY) / K
for i in range(-16, 17):
    ln.M(xk(i, FY), FY).L(xk(i, 1120), 1120)
for y in rows[1:-1]:
    ln.M(-60, y).L(1980, y)
for j in range(len(rows) - 1):
    for i in range(-14, 14):
        if (i + j) % 2 == 0 and r.random() < .6:
            a, b = rows[j], min(rows[j + 1], 1120)
            if abs(xk(i, a) - 960) < 1050:
                ck.M(xk(i, a), a).L(xk(i + 1, a), a).L(xk(i + 1, b), b).L(xk(i, b), b).Z()
mid += path(ck, '#B7A4E0', opacity=.055) + path(ln, 'none', stroke='#1E1A46', stroke_width=2.5, opacity=.42)
mid += '<g fill="none" stroke="#E8B65A"><ellipse cx="960" cy="776" rx="520" ry="138" stroke-width="3.500" opacity=".34"/><ellipse cx="960" cy="776" rx="492" ry="129" stroke-width="1.500" opacity=".3"/><ellipse cx="960" cy="776" rx="210" ry="54" stroke-width="2" opacity=".26"/></g>'
mid += '<ellipse cx="900" cy="640" rx="360" ry="74" fill="url(#mist)" opacity=".8"/>'
mid += path('M-60 %dh2040v6h-2040z' % FY, '#A692CC', opacity=.5)

# banners
def banner(x, w):
    o = path('M%d 92h%dv290l-%d 34-%d-34z' % (x - w / 2, w, w / 2, w / 2), 'url(#ban)')
    o += path('M%d 100v276l%d 29 %d-29V100' % (x - w / 2 + 8, w / 2 - 8, w / 2 - 8), 'none', stroke=G1, stroke_width=2)
    o += '<g fill="none" stroke="#FFE3A1" stroke-width="3"><circle cx="%d" cy="210" r="%d"/><path d="M%d 206q10-12 20 0t20 0M%d 219q8-10 16 0t16 0"/></g>' % (x, w * .3, x - 20, x - 16)
    o += path('M%d 84h%dv12h-%dz' % (x - w / 2 - 6, w + 12, w + 12), 'url(#gb)')
    return o
mid += banner(640, 92) + banner(1280, 92)

# columns, far pair and middle pair
def col(x, w, y0, y1):
    o = path('M%d %dh%dv%dh-%dz' % (x - w / 2, y0, w, y1 - y0, w), 'url(#pil)')
    for y, h in ((y0 + 40, w * .22), (y1 - w * 1.1, w * .16)):
        o += path('M%d %dh%dv%dh-%dz' % (x - w / 2 - 4, y, w + 8, h, w + 8), 'url(#gb)')
    o += path('M%d %dh%dl%d %dh-%dz' % (x - w * .62, y1 - w * .34, w * 1.24, w * .14, w * .4, w * 1.52), '#6F5FA4') + path('M%d %dh%dv%dh-%dz' % (x - w * .62, y1 - w * .34, w * 1.24, w * .08, w * 1.24), '#A692CC')
    return o
mid += '<g fill="#1E1A46" opacity=".45"><ellipse cx="486" cy="582" rx="70" ry="9"/><ellipse cx="1466" cy="582" rx="70" ry="9"/><ellipse cx="256" cy="620" rx="96" ry="12"/><ellipse cx="1706" cy="620" rx="96" ry="12"/></g>'
mid += col(470, 50, 40, 580) + col(1450, 50, 40, 580) + col(236, 70, 20, 616) + col(1684, 70, 20, 616)

# ------------------------------------------------------------------ near: beams, front columns, drapes
near = path('M-60-40H1980V58H-60z', '#1A1230') + path('M-60 58H1980v10H-60z', 'url(#gb)')
fr = P(0)
for i in range(-1, 21):
    x = i * 100
    fr.M(x, 68).L(x + 8, 92).L(x + 36, 92).L(x + 44, 68).Z()
near += path(fr, '#86282A') + path(fr, 'none', stroke=G2, stroke_width=2)
near += col(-6, 120, 0, 1260) + col(1926, 120, 0, 1260)

light = ''.join(use('lg', 700 + i * 65, 458, .42) for i in range(9))
D += '<filter id="soft" x="-.2" y="-.05" width="1.4" height="1.1"><feGaussianBlur stdDeviation="16"/></filter>'
light += g(path('M300 96L410 96L860 960H480z', 'url(#ray)', opacity=.5) + path('M470 96L520 96L1080 900H900z', 'url(#ray)', opacity=.34), filter='url(#soft)')
near += ''.join(lantern(x, 106, s, 1.5, 66) for x, s in ((352, 1.1), (1568, 1.1), (120, 1.5), (1800, 1.5)))
light += blooms()
light += '<ellipse cx="120" cy="700" rx="420" ry="120" fill="url(#warm)" opacity=".5"/><ellipse cx="1800" cy="700" rx="420" ry="120" fill="url(#warm)" opacity=".5"/>'
drifting('battle_temple', D, far, mid, near, light)
