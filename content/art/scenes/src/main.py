from land import *
r = random.Random(31)
HZ = 540
VX, VY = 860, 540
MX, MY, MR = 610, 318, 236

D = lantern_defs() + tower_defs() + ship_defs() + brush_defs(r)
D += lin('sky', [(0, N0), (.35, N1), (.65, N2), (.9, '#57458F'), (1, '#7A5C9E')], 0, -40, 0, HZ, True)
D += lin('sea', [(0, '#6C579C'), (.25, '#41377F'), (1, '#1D1C50')], 0, HZ, 0, 800, True)
D += rad('moon', [(0, '#FFFBEF'), (.55, IV), (.85, '#FFE9B9'), (1, '#F6CF8A')], cx=.4, cy=.38, r=.66)
D += rad('halo', [(0, G0, .6), (.3, G0, .4), (.43, '#F0B98A', .2), (.7, '#8A5FA8', .1), (1, N3, 0)])
D += rad('cool', [(0, SA, .3), (1, SB, 0)])
D += rad('mist', [(0, '#A690CF', .65), (.5, '#8A76BC', .3), (1, '#7A66AC', 0)])
D += lin('cl', [(0, '#8F7BC0'), (.35, '#5F4F9C'), (1, '#4A3D88')])
D += lin('f1', [(0, '#4A3E88'), (1, '#75609F', .0)])
D += lin('f2', [(0, '#2F2A6C'), (.7, '#41387F'), (1, '#6A579F')])
D += lin('f2l', [(0, '#B79AC6'), (.5, '#7562A8'), (1, '#7562A8')])
D += lin('fl', [(0, '#6A4A78'), (.12, '#4C3263'), (.5, '#33224C'), (1, '#1B1330')], 0, 760, 0, 1120, True)
D += lin('pil', [(0, '#8E3A34'), (.22, '#C4503E'), (.4, '#8E2A27'), (.85, '#4E1A2A'), (.93, '#4E1A2A'), (1, '#6A5AA8')], 0, 0, 1, 0)
D += lin('gb', [(0, G1), (.25, G0), (.5, G1), (1, G2)], 0, 0, 1, 0)
D += lin('pap', [(0, '#F0A04C'), (.45, '#FFDf9C'), (1, '#F2954A')])
D += rad('warm', [(0, '#FFC46A', .5), (.5, '#F08A3C', .16), (1, '#E8583E', 0)])

# ------------------------------------------------------------------ far
far = '<path d="M-60-40H1980V%dH-60z" fill="url(#sky)"/>' % (HZ + 5)
far += '<ellipse cx="1500" cy="520" rx="760" ry="300" fill="url(#cool)"/>'
far += path(stars(r, 80, -40, -30, 1560, 430, [(MX, MY, MR + 50)]), IV, opacity=.7)
far += path(star4(1130, 150, 11) + star4(1330, 260, 9) + star4(250, 150, 10) + star4(960, 120, 8), G0)
far += '<circle cx="%d" cy="%d" r="%d" fill="url(#halo)"/>' % (MX, MY, MR * 2.4)
far += '<circle cx="%d" cy="%d" r="%d" fill="url(#moon)"/>' % (MX, MY, MR)
far += g(sb(0, 440, 210, 260, 40, G1) + sb(1, 810, 290, -270, 40, G1) + sb(2, 450, 380, 240, 36, G1), opacity=.2)
far += '<circle cx="%d" cy="%d" r="%d" fill="none" stroke="%s" stroke-width="2" stroke-dasharray="860 120 300 90" opacity=".7"/>' % (MX, MY, MR + 22, G1)
far += sb(0, 1640, 330, -700, 34, '#6A539E', .45) + sb(1, -60, 270, 390, 36, '#6A539E', .5)
far += path(peaks(r, [(262, 80, 120), (325, 100, 200), (396, 70, 90), (905, 90, 80), (1010, 80, 130), (1078, 110, 230), (1150, 80, 140)], HZ), 'url(#f1)')
far += clouds(r, [(330, 478, 480, 32), (900, 508, -460, 30), (960, 440, 420, 28)])
far += mist(860, HZ, 1100, 70, .9)
far += '<path d="M-60 %dH1980V820H-60z" fill="url(#sea)"/>' % HZ
D += path(glints(r, 0, 0, 240, 260, 520, 100, 1, 4, lmin=20, lmax=110), id='gl')
far += use('gl', MX, HZ + 3, fill=G0, opacity=.55) + use('gl', MX, HZ + 2, -.45, .95, fill=IV, opacity=.85) + use('gl', 1300, HZ + 3, -1.2, 1, fill='#A9C4F2', opacity=.25)

# ------------------------------------------------------------------ middle: islands below the terrace, then rail and house
D += rock_defs(r, ('url(#f2)', 'url(#f2l)', '#232060', '#6FB7F0'), ('#1F3F5C', '#327C7C'))
mid = rocks([(176, 800, 110, 400), (266, 800, 108, 290)]) + use('tow', 268, 512, .56) + rocks([(336, 800, 76, 176)])
mid += rocks([(1250, 800, 104, 350), (1336, 800, 110, 255)]) + use('tow', 1250, 452, .5) + rocks([(1176, 800, 80, 170), (1420, 800, 120, 320)])
mid += use('ls', 880, 596, .95) + g(use('ls', 880, 598, .95, -.4), opacity=.3)
mid += clouds(r, [(20, 690, 520, 44), (1480, 700, -560, 44), (420, 728, 460, 36)])

# floor
FY = 770
mid += path('M-60 %dH1980V1120H-60z' % FY, 'url(#fl)')
b1, ln = P(0), P(0)
n = 22
for i in range(n + 1):
    xa = 860 + (i - n / 2) * 74
    k = (1120 - VY) / (FY - VY)
    xb = VX + (xa - VX) * k
    ln.M(xa, FY).L(xb, 1120)
    if i % 2:
        xa2 = xa + 74
        b1.M(xa, FY).L(xa2, FY).L(VX + (xa2 - VX) * k, 1120).L(xb, 1120).Z()
mid += path(b1, '#1B1330', opacity=.22) + path(ln, 'none', stroke='#1B1330', stroke_width=2.5, opacity=.6)
mid += path('M-60 %dh2040v7h-2040z' % FY, '#9A7AA8', opacity=.5)
# moonlight and lantern light on the lacquer
mid += '<ellipse cx="640" cy="900" rx="520" ry="150" fill="url(#mist)" opacity=".75"/>'
mid += '<ellipse cx="1560" cy="900" rx="460" ry="170" fill="url(#warm)"/>'

# the hero's place: a thin gold inlay
mid += '<g fill="none" stroke="#E8B65A"><ellipse cx="700" cy="984" rx="330" ry="62" stroke-width="3" opacity=".55"/><ellipse cx="700" cy="984" rx="306" ry="56" stroke-width="1.5" opacity=".5"/><path d="M430 984q15-9 30 0t30 0M910 984q15-9 30 0t30 0" stroke-width="2" opacity=".5"/></g>'

# rail at the far edge
rail = ''
xs = list(range(-20, 1500, 190))
lat = P(0)
for x in xs:
    for k in range(1, 6):
        xx = x + k * 31.6
        lat.M(xx, 702).L(xx, 764)
rail += path(lat, 'none', stroke='#3A1D34', stroke_width=5)
rail += path('M-60 664h1580v14h-1580zM-60 694h1580v8h-1580zM-60 756h1580v16h-1580z', '#6E2430') + path('M-60 664h1580v4h-1580zM-60 694h1580v2.500h-1580zM-60 756h1580v3h-1580z', '#E0705A')
for x in xs:
    rail += use('post', x, 0)
D += '<g id="post"><path d="M-11 650h22v126h-22z" fill="url(#pil)"/><path d="M-14 646h28v9h-28zM-14 688h28v6h-28z" fill="url(#gb)"/><path d="M0 618c15 10 14 22 7 28h-14c-7-6-8-18 7-28z" fill="url(#gb)"/></g>'
mid += rail

# house wall on the right, in perspective
def wx(t):  # t 0 far end .. 1 near end, perspective spacing
    z0, z1 = 1 / (1500 - VX), 1 / (2010 - VX)
    return VX + 1 / lerp(z0, z1, t)
def wy(x, h):  # h: height ratio, 0 floor, 1 wall top
    base = VY + (FY - VY) / (1500 - VX) * (x - VX)
    top = VY + (236 - VY) / (1500 - VX) * (x - VX)
    return lerp(base, top, h)
quad = lambda a, b, h0, h1: P(0).M(a, wy(a, h0)).L(b, wy(b, h0)).L(b, wy(b, h1)).L(a, wy(a, h1)).Z()
wall = path(quad(1490, 2010, 0, 1), '#2A1634')
pan, latt = '', P(0)
N = 4
for i in range(N):
    a, b = wx(i / N + .02), wx((i + 1) / N - .02)
    pan += str(quad(a, b, .22, .8))
    for j in range(1, 4):
        x = lerp(a, b, j / 4)
        latt.M(x, wy(x, .22)).L(x, wy(x, .8))
    for j in range(1, 5):
        h = .22 + .58 * j / 5
        latt.M(a, wy(a, h)).L(b, wy(b, h))
wall += path(pan, 'url(#pap)') + path(latt, 'none', stroke='#5A2A34', stroke_width=4)
low = ''.join(str(quad(wx(i / N + .03), wx((i + 1) / N - .03), .04, .17)) for i in range(N))
up = ''.join(str(quad(wx(i / N + .03), wx((i + 1) / N - .03), .84, .95)) for i in range(N))
wall += path(low + up, '#4A2340') + path(low + up, 'none', stroke=G2, stroke_width=2)
wall += path(str(quad(1490, 2010, .18, .205)) + str(quad(1490, 2010, .81, .83)), '#8E2A27') + path(str(quad(1490, 2010, .2, .207)) + str(quad(1490, 2010, .825, .832)), G1)
wall += path(quad(1490, 2010, -.012, .028), '#6E2430') + path(quad(1490, 2010, .022, .03), G2)
# pillars of the wall
for i in range(0, N + 1, 2):
    x = wx(i / N)
    w = 15 + 11 * (x - 1500) / 400
    wall += path('M%d %dH%dV%dH%dz' % (x - w, wy(x, 1.02), x + w, wy(x, -.02), x - w), 'url(#pil)')
    for h in (.93, .08):
        wall += path('M%d %dh%dv%dh%dz' % (x - w - 3, wy(x, h), 2 * w + 6, w * .7, -2 * w - 6), 'url(#gb)')
mid += wall

# props by the house: bonsai on a stand, incense bowl
mid += '<ellipse cx="1390" cy="846" rx="92" ry="13" fill="#14112B" opacity=".5"/>' + path('M1322 766h136v12h-136zM1334 778h12l-6 68h-12zM1434 778h12l6 68h-12z', '#5A2230') + path('M1322 766h136v3h-136z', G1)
mid += path('M1342 730h98l-12 36h-74z', '#2C5FA8') + path('M1342 730h48l-6 36h-30z', '#6FB7F0', opacity=.6) + path('M1338 724h106v9h-106z', G2)
mid += pine(r, 1391, 728, 150, ('#2A1634', '#1A4650', '#2F8A7C'), pads=5)

# ------------------------------------------------------------------ near: eave, beam, pillar
near = path('M-60-40H1980V26C1500 58 420 58-60 26z', '#1A1230')
near += path('M-60 26C420 58 1500 58 1980 26V40C1500 74 420 74-60 40z', 'url(#gb)')
tl = P(0)
for i in range(0, 41):
    x = -50 + i * 50
    y = 26 + 24 * (1 - ((x - 960) / 1020) ** 2)
    tl.M(x - 17, y + 10).Q(x - 17, y + 34, x, y + 34).Q(x + 17, y + 34, x + 17, y + 10).Z()
near = path(tl, '#3B2A5C') + path(tl, 'none', stroke=G2, stroke_width=1.6) + near
near += path('M30 40H122V1120H30z', 'url(#pil)') + path('M22 70h108v20h-108zM22 250h108v12h-108zM22 980h108v18h-108z', 'url(#gb)')

cu = P(0)
for i, y in enumerate((330, 430, 530, 630, 730, 830, 920)):
    f = 1 if i % 2 else -1
    cu.M(76 + 4 * f, y).C(76 - 12 * f, y + 2, 76 - 12 * f, y - 20, 76 + 4 * f, y - 20).C(76 + 26 * f, y - 20, 76 + 26 * f, y + 14, 76, y + 14).L(76 - 30 * f, y + 14)
near += path(cu, 'none', stroke=G1, stroke_width=2.5, stroke_linecap='round', opacity=.75)

near += ''.join(lantern(x, y, s, 1.3, 52) for x, y, s in ((300, 72, 1.35), (1180, 74, 1.1), (1400, 70, 1.6)))
light = '<ellipse cx="1760" cy="560" rx="420" ry="420" fill="url(#warm)" opacity=".8"/>' + blooms()
drifting('main', D, far, mid, near, light)
