#include "client/tables/StringPlus.h"
#include "engine/render/Sprite.h"
#include "tests/engine/MemoryAssets.h"
#include "tests/engine/Png.h"
#include <bit>
#include <gtest/gtest.h>

TEST(Cells, NumbersAndTruths) {
    struct Case {
        std::string_view cell;
        int64_t whole;
        uint32_t natural;
        bool truth;
    };
    for (const Case& c : {Case{"", 0, 0, false},
                          {" 12 ", 12, 12, false},
                          {"+7", 7, 7, false},
                          {"-1", -1, 0, false},
                          {"1.5", 0, 0, false},
                          {"12a", 0, 0, false},
                          {"4294967295", 4294967295, 4294967295u, false},
                          {"9000000000000000001", 9000000000000000001, 0, false},
                          {"99999999999999999999", 0, 0, false},
                          {"1", 1, 1, false},
                          {" tRUE ", 0, 0, true},
                          {"False", 0, 0, false}}) {
        EXPECT_EQ(StringPlus::TByString<int64_t>(c.cell), c.whole) << c.cell;
        EXPECT_EQ(StringPlus::TByString<int32_t>(c.cell), std::in_range<int32_t>(c.whole) ? c.whole : 0) << c.cell;
        EXPECT_EQ(StringPlus::TByString<uint32_t>(c.cell), c.natural) << c.cell;
        EXPECT_EQ(StringPlus::TByString<bool>(c.cell), c.truth) << c.cell;
    }
}

TEST(Cells, FloatsKeepFiveDecimalsToTheLastBit) {
    struct Case {
        std::string_view cell;
        uint32_t bits;
    };
    for (const Case& c : {Case{"0.1", 0x3DCCCCCC},
                          {"0.29", 0x3E947AE1}, // 28999.999999999996 steps count as 29000
                          {"0.246811", 0x3E7CBBC2},
                          {"0.246819", 0x3E7CBBC2},
                          {"0.000019", 0x3727C5AC},
                          {"0.00000000015", 0},
                          {"-1.5", std::bit_cast<uint32_t>(-1.5f)},
                          {"1e2", std::bit_cast<uint32_t>(100.0f)},
                          {"12345678901", std::bit_cast<uint32_t>(12345678901.0f)},
                          {"1e300", 0},
                          {"nan", 0},
                          {"inf", 0},
                          {"1,5", 0}})
        EXPECT_EQ(std::bit_cast<uint32_t>(StringPlus::TByString<float>(c.cell)), c.bits) << c.cell;
}

/// Whoever opens a table and saves it again must not change it, however often.
TEST(Cells, FloatsSurviveSaving) {
    for (int steps = 1; steps < 3000000; steps += 1 + steps / 7) {
        const float read = static_cast<float>(steps) * 0.00001f;
        EXPECT_EQ(StringPlus::TByString<float>(StringPlus::StringByT(read)), read) << steps;
    }
    EXPECT_EQ(StringPlus::StringByT(StringPlus::TByString<float>("0.1")), "0.1");
    EXPECT_EQ(StringPlus::StringByT(StringPlus::TByString<float>("2.17")), "2.17");
}

TEST(Cells, VectorsAreAllOrNothing) {
    EXPECT_EQ(StringPlus::TByString<Vec2>("1~2~3~4"), (Vec2{1, 2}));
    EXPECT_EQ(StringPlus::TByString<Vec2>("1"), Vec2());
    EXPECT_EQ(StringPlus::TByString<Vec3>("1~2"), Vec3());
    EXPECT_EQ(StringPlus::TByString<Vec3>("1~~-2.5"), Vec3(1, 0, -2.5f));
    EXPECT_EQ(StringPlus::TByString<Quat>("1~2~3"), (Quat{0, 0, 0, 0}));
    EXPECT_EQ(StringPlus::TByString<Color>("1~0~0"), (Color{1, 1, 1, 1}));
    EXPECT_EQ(StringPlus::StringByT(Vec3()), "");
    EXPECT_EQ(StringPlus::StringByT(Vec3(0, 1.25f, -2)), "0~1.25~-2");
    EXPECT_EQ(StringPlus::StringByT(Color{0, 0, 0, 1}), "");
}

TEST(Cells, ListsKeepEmptyParts) {
    using Ints = std::vector<int32_t>;
    EXPECT_EQ(StringPlusExpand::DataByString<Ints>(""), Ints());
    EXPECT_EQ(StringPlusExpand::DataByString<Ints>("1&2&"), (Ints{1, 2, 0}));
    EXPECT_EQ(StringPlusExpand::DataToString(Ints{0, 5}), "&5");
    EXPECT_EQ(StringPlusExpand::DataToString(Ints{0}), "");
    EXPECT_EQ(StringPlusExpand::DataByString<std::vector<std::string>>("a&&b"),
              (std::vector<std::string>{"a", "", "b"}));

    using Lists = std::map<int, Ints>;
    EXPECT_EQ(StringPlusExpand::DataByString<Lists>("3|4&5|"), (Lists{{0, {3}}, {1, {4, 5}}, {2, {}}}));
    EXPECT_EQ(StringPlusExpand::DataToString(Lists{{0, {3}}, {1, {4, 5}}}), "3|4&5");
    EXPECT_THROW(StringPlusExpand::DataToString(Lists{{1, {3}}}), std::exception);
}

TEST(Cells, BoxesAreCutOutFromTheOutermostMarks) {
    struct Case {
        std::string_view text, head, end;
        std::vector<std::string> found;
    };
    for (const Case& c : {Case{"a[b]c[d[e]f]g", "[", "]", {"b", "d[e]f"}},
                          {"]a[b]", "[", "]", {"b"}},
                          {"[a[b]", "[", "]", {}},
                          {"<<a>>", "<<", ">>", {"a"}},
                          {"abc", "", "c", {}},
                          {"", "[", "]", {}}})
        EXPECT_EQ(StringPlus::SplitValueByBox(c.text, c.head, c.end), c.found) << c.text;
}

TEST(Cell, NamesATextureAsOneSprite) {
    const MemoryAssets assets{{"art/photo.png", Png(6, 4)}};
    const auto sprite = StringPlus::TByString<std::shared_ptr<Sprite>>("photo");
    EXPECT_EQ(sprite->size, (Vec2{6, 4}));
    EXPECT_EQ(sprite->pivot, (Vec2{0.5f, 0.5f}));
    EXPECT_THROW(StringPlus::TByString<std::shared_ptr<Sprite>>("nobody"), std::runtime_error);
}
