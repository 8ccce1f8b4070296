from land import *
r = random.Random(63)
FY = 668
VX, VY = 960, 330
WX, WY, WR = 700, 336, 200
D = lantern_defs()
D += lin('sky', [(0, N0), (.45, N2), (1, '#8A649E')], 0, WY - WR, 0, WY + 100, True)
D += rad('moon', [(0, '#FFFBEF'), (.55, IV), (.85, '#FFE9B9'), (1, '#F6CF8A')], cx=.4, cy=.38, r=.66)
D += rad('halo', [(0, G0, .7), (.4, G0, .4), (.6, '#F0B98A', .2), (1, '#8A5FA8', 0)])
D += rad('mist', [(0, '#B79AD2', .7), (.5, '#8A76BC', .3), (1, '#7A66AC', 0)])
D += lin('cl', [(0, '#A893D2'), (.35, '#6C5BA9'), (1, '#4A3D88')])
D += lin('f1', [(0, '#4A3E88'), (1, '#7A62A4', .0)])
D += lin('wall', [(0, '#241B46'), (.5, '#3B2F66'), (1, '#4A3A72')], 0, 60, 0, FY, True)
D += lin('fl', [(0, '#8A6E92'), (.1, '#66507F'), (.4, '#41345F'), (1, '#1B1532')], 0, FY, 0, 1120, True)
D += lin('pil', [(0, '#7A302E'), (.2, '#B04438'), (.4, '#7E2629'), (.85, '#3E1528'), (.93, '#3E1528'), (1, '#6A5AA8')], 0, 0, 1, 0)
D += lin('gb', [(0, G1), (.25, G0), (.5, G1), (1, G2)], 0, 0, 1, 0)
D += lin('pap', [(0, '#F2A85A'), (.45, '#FFE3A8'), (1, '#F2A04E')])
D += lin('scr', [(0, '#E9C98A'), (.55, '#D9A85E'), (1, '#B97F45')])
D += lin('ink', [(0, '#3A2F6B'), (1, '#3A2F6B', .0)])
D += rad('warm', [(0, '#FFC46A', .55), (.5, '#F08A3C', .18), (1, '#E8583E', 0)])
D += lin('ray', [(0, '#FFE9B9', .3), (1, '#FFE9B9', 0)])
D += lin('dim', [(0, '#14112B', 0), (1, '#14112B', .6)])
D += '<clipPath id="win"><circle cx="%d" cy="%d" r="%d"/></clipPath>' % (WX, WY, WR)

# ------------------------------------------------------------------ far: view through the round window
v = '<path d="M440 60h520v520H440z" fill="url(#sky)"/>' + path(stars(r, 20, 480, 110, 920, 300, [(620, 240, 110)]), IV, opacity=.8)
v += '<circle cx="628" cy="246" r="250" fill="url(#halo)"/><circle cx="628" cy="246" r="90" fill="url(#moon)"/>'
v += path(peaks(r, [(560, 60, 60), (760, 60, 90), (810, 90, 170), (872, 70, 100)], 434), 'url(#f1)')
v += '<path d="M440 430h520v140H440z" fill="#4A3F86"/>' + path(glints(r, 628, 434, 520, 60, 150, 30, 1, 2.4, lmin=14, lmax=50), G0, opacity=.8)
v += clouds(r, [(520, 338, 280, 22), (900, 366, -240, 22)], lw=1.4)
far = v

# ------------------------------------------------------------------ middle
mid = path('M-60-40H1980V%dH-60zM%d %da%d %d 0 1 0 .1 0z' % (FY + 4, WX, WY - WR, WR, WR), 'url(#wall)', fill_rule='evenodd')
# wainscot and gold line
mid += path('M-60 590h2040v80h-2040z', '#2E2150') + path('M-60 586h2040v6h-2040z', G2) + path('M-60 %dh2040v8h-2040z' % (FY - 8), '#1A1230')
wp = P(0)
for x in range(-40, 1980, 148):
    wp.M(x, 604).L(x + 128, 604).L(x + 128, 648).L(x, 648).Z()
mid += path(wp, 'none', stroke=G2, stroke_width=1.5, opacity=.6)
# wall pattern: sparse cloud curls
cu = P(0)
for x, y in ((120, 250), (330, 420), (250, 130), (1010, 150), (1080, 420), (1760, 200), (1860, 400), (1690, 480)):
    cu.M(x, y).C(x - 16, y, x - 16, y - 22, x, y - 22).C(x + 20, y - 22, x + 20, y + 8, x - 4, y + 8).L(x - 70, y + 8).M(x + 8, y + 8).L(x + 60, y + 8)
mid += path(cu, 'none', stroke='#8E7AC0', stroke_width=2, stroke_linecap='round', opacity=.2)
# window frame and lattice of branches
mid += g('<circle r="%d" stroke="#451629" stroke-width="26"/><circle r="%d" stroke="url(#gb)" stroke-width="4"/><circle r="%d" stroke="url(#gb)" stroke-width="4"/>' % (WR + 10, WR + 24, WR - 2), transform='translate(%d %d)' % (WX, WY), fill='none')
br = stroke([(900, 470), (850, 420), (830, 360), (776, 330), (740, 280)], [16, 12, 9, 6, 2]) + stroke([(838, 372), (872, 330), (880, 280)], [8, 5, 2]) + stroke([(792, 338), (740, 348), (700, 334)], [6, 4, 2])
bl = P(0)
for x, y in ((740, 282), (756, 300), (724, 296), (880, 282), (868, 300), (892, 306), (704, 334), (722, 346), (780, 326), (846, 340), (826, 372), (858, 402), (744, 340)):
    for a in range(5):
        t = a * 2 * math.pi / 5 + x
        bl.M(x, y).Q(x + 11 * math.cos(t - .5), y + 11 * math.sin(t - .5), x + 12 * math.cos(t), y + 12 * math.sin(t)).Q(x + 11 * math.cos(t + .5), y + 11 * math.sin(t + .5), x, y).Z()
mid += g(path(br, '#2A1634') + path(bl, '#F2A6A0') + path(''.join('M%d %dh3v3h-3z' % (x - 1, y - 1) for x, y in ((740, 282), (880, 282), (704, 334), (780, 326), (846, 340), (858, 402))), '#FFF4DC'), clip_path='url(#win)')

# floor with mats
mid += path('M-60 %dH1980V1120H-60z' % FY, 'url(#fl)')
K = FY - VY
X = lambda x, y: VX + (x - VX) * (y - VY) / K
mats = ''
for a, b, y0, y1 in ((120, 520, 700, 800), (530, 950, 700, 800), (960, 1390, 700, 800), (1400, 1800, 700, 800), (300, 740, 812, 1000), (750, 1180, 812, 1000), (1190, 1620, 812, 1000)):
    mats += str(P(0).poly([(X(a, y0), y0), (X(b, y0), y0), (X(b, y1), y1), (X(a, y1), y1)]))
mid += path(mats, '#B79A9A', opacity=.14) + path(mats, 'none', stroke=G2, stroke_width=3, opacity=.55)

# folding screen with painted islands
sx, sy, sw, sh = 1150, 268, 118, 380
scr, dk, fr = '', '', ''
for i in range(4):
    a, b = sx + i * sw, sx + (i + 1) * sw
    o0, o1 = (0, 16) if i % 2 == 0 else (16, 0)
    q = P(0).poly([(a, sy + o0), (b, sy + o1), (b, sy + sh + o1 + 8), (a, sy + sh + o0 + 8)])
    scr += str(q)
    if i % 2:
        dk += str(q)
art = path(scr, 'url(#scr)')
art += '<circle cx="1240" cy="352" r="34" fill="#FFF4DC"/>'
pk = ''
for x, w, h in ((1330, 60, 190), (1390, 76, 120), (1284, 46, 100), (1560, 66, 230), (1500, 60, 130), (1604, 40, 90)):
    pk += smooth([(x - w * .5, 600), (x - w * .4, 600 - h * .6), (x - w * .1, 600 - h), (x + w * .2, 600 - h * .92), (x + w * .36, 600 - h * .5), (x + w * .5, 600)])
art += path(pk, 'url(#ink)') + path(brush(r, 1180, 560, 330, 22, dry=5) + brush(r, 1300, 600, 310, 20, tail=-1, dry=5) + brush(r, 1190, 460, 190, 12, dry=4), '#FFF0CE', opacity=.8)
art += path(dk, '#5E3A18', opacity=.22) + path(scr, 'none', stroke='#3A1528', stroke_width=9, stroke_linejoin='round') + path(scr, 'none', stroke=G1, stroke_width=2)
mid += '<ellipse cx="1390" cy="684" rx="280" ry="16" fill="#14112B" opacity=".5"/>' + art

# low table with tea and a lamp, cushions
tb = '<ellipse cx="930" cy="742" rx="270" ry="26" fill="#14112B" opacity=".5"/>'
tb += path('M716 662h36l-8 76h-18zM1108 662h36l-10 76h-18z', '#3E1528') + path('M700 640h460l24 26h-508z', '#8E3A34') + path('M676 666h508v14h-508z', '#4E1A2A') + path('M676 666h508v3h-508z', G1) + path('M706 643h250l-14 20h-252z', '#C4604A', opacity=.6)
tb += path('M858 636c-22-2-26-34-8-46h44c18 12 14 44-8 46z', '#2C5FA8') + path('M858 636c-22-2-26-34-8-46h14c-10 14-8 36 4 46z', '#6FB7F0') + path('M850 590q22-18 44 0z', '#20467E') + '<circle cx="872" cy="577" r="5" fill="#E8B65A"/>' + path('M898 606c14-2 18-10 26-14l3 4c-6 10-14 22-28 24z', '#2C5FA8') + path('M852 588c-4-34 44-34 40 0', 'none', stroke=G2, stroke_width=4)
for x in (790, 968):
    tb += path('M%d 628h30c0 14-6 20-15 20s-15-6-15-20z' % x, IV) + path('M%d 628h11c0 14-6 20-15 20 6-4 6-12 4-20z' % (x + 19), '#C9A98A') + '<ellipse cx="%d" cy="628" rx="15" ry="4" fill="#A8702B"/>' % (x + 15)
tb += path('M1046 540h56l8 88h-72z', 'url(#pap)') + path('M1046 540h56l8 88h-72zM1065 540l-3 88M1083 540l3 88M1043 570h62M1040 600h68', 'none', stroke='#4A2034', stroke_width=3) + path('M1034 628h80v9h-80z', '#4A2034')
for x, y in ((650, 782), (1190, 790)):
    tb += '<ellipse cx="%d" cy="%d" rx="96" ry="16" fill="#14112B" opacity=".45"/>' % (x + 6, y + 16) + path('M%d %dc0-22 176-22 176 0v14c0 24-176 24-176 0z' % (x - 88, y - 4), '#6E2038') + '<ellipse cx="%d" cy="%d" rx="86" ry="18" fill="#B8463C"/>' % (x, y - 4) + '<ellipse cx="%d" cy="%d" rx="66" ry="12" fill="none" stroke="#E8B65A" stroke-width="2"/>' % (x, y - 4) + path('M%d %dc8-12 60-16 110-14-50 4-80 8-96 20z' % (x - 80, y - 4), '#E8785A', opacity=.7)
mid += tb

# wall shelf left with vases and scrolls; potted pine on a stand
sh_ = path('M170 380h250v10h-250zM190 390h10v22h-10zM390 390h10v22h-10z', '#5A2230') + path('M170 380h250v3h-250z', G1) + '<g transform="translate(20-120)">'
sh_ += path('M196 500c-24-12-22-48-4-60v-16h24v16c18 12 20 48-4 60z', JB) + path('M196 500c-24-12-22-48-4-60v-16h9v16c-14 14-14 46 5 60z', JA) + path('M188 424h32v5h-32z', G1)
for i, (x, y) in enumerate(((262, 490), (286, 490), (310, 490), (274, 470), (298, 470))):
    sh_ += '<circle cx="%d" cy="%d" r="11" fill="%s"/><circle cx="%d" cy="%d" r="4" fill="%s"/>' % (x, y, (IV, G0, '#E9D2B0')[i % 3], x, y, G2)
mid += sh_ + '</g>'
mid += '<ellipse cx="250" cy="708" rx="110" ry="12" fill="#14112B" opacity=".5"/>' + path('M178 640h144v12h-144zM190 652h12l-6 54h-12zM298 652h12l6 54h-12z', '#5A2230') + path('M178 640h144v3h-144z', G1)
mid += path('M198 606h104l-12 34h-80z', '#2C5FA8') + path('M198 606h50l-8 34h-30z', '#6FB7F0', opacity=.6) + path('M194 600h112v8h-112z', G2)
mid += pine(r, 250, 604, 150, ('#2A1634', '#1A4650', '#2F8A7C'), pads=5)

# columns and beams
near = path('M-60-40H1980V50H-60z', '#1A1230') + path('M-60 50H1980v8H-60z', 'url(#gb)') + path('M-60 78H1980v14H-60z', '#2A1838')
for x, w in ((20, 78), (1850, 78)):
    near += path('M%d 58h%dV1120h-%dz' % (x, w, w), 'url(#pil)') + path('M%d 92h%dv16h-%dz' % (x - 6, w + 12, w + 12), 'url(#gb)')

near += lantern(450, 110, 1.0, 1.7, 56) + lantern(1720, 110, 1.35, 1.7, 56)
near += '<path d="M-60 700H1980V1120H-60z" fill="url(#dim)"/>'
light = use('lg', 1074, 590, 3.2) + '<ellipse cx="1074" cy="760" rx="520" ry="130" fill="url(#warm)" opacity=".6"/>' + blooms()
still('story_room', D, far, mid, near, light)
