# Every thing of every stuff from every place.
BEGIN {
    places = split("望月 潮声 青灯 白沙 云崖 雾港 星汀 霜林 红桥 鹤屿 鲸湾 竹里 落霞 听雨 归帆 沉钟 银滩 孤塔 长堤 远山", place)
    stuffs = split("朱砂 月银 潮玉 星铁 云锦 雪檀 墨晶 琥珀 珊瑚 青铜 赤金 寒铁 龙鳞 凤羽 鲛纱 沉香 紫竹 玄石 霜花 流萤 " \
                   "夜光 松脂 海盐 火绒 风砂", stuff)
    things = split("灯 剑 扇 铃 镜 笛 弓 盾 杖 符 佩 冠 袍 靴 环 珠 伞 琴 棋 酒", thing)

    print "key\tItemName\tCost\ntype\tString\tInt"
    for (p = 1; p <= places; ++p)
        for (s = 1; s <= stuffs; ++s)
            for (t = 1; t <= things; ++t) {
                ++key
                print key "\t" place[p] stuff[s] thing[t] "\t" 20 + key * 7919 % 980 * 10
            }
}
