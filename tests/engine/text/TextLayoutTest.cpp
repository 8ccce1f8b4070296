#include "engine/text/TextLayout.h"
#include "engine/text/Utf8.h"
#include "tests/engine/Cost.h"
#include "tests/engine/text/PlainFont.h"
#include <gtest/gtest.h>

namespace {
TextStyle Plain(float size = 10) {
    static const auto font = std::make_shared<PlainFont>();
    TextStyle style;
    style.font = font;
    style.size = size;
    return style;
}

/// The lines of a text with "|" between them.
std::string Broken(std::string_view text, float width, TextStyle style = Plain()) {
    TextLayout layout;
    layout.Arrange(text, style, {width, 0});
    std::string lines;
    for (const TextLayout::Line& line : layout.Lines()) {
        if (line.first > 0) lines += '|';
        for (int i = line.first; i < line.end; ++i) Utf8::Append(lines, layout.Glyphs()[i].character);
    }
    return lines;
}

TEST(TextLayout, BreaksLinesWhereReadersExpectIt) {
    constexpr struct {
        std::string_view text;
        float width;
        std::string_view lines;
    } cases[] = {
        {"一二三四五", 30, "一二三|四五"},
        {"一二三。四", 30, "一二|三。四"},           // no line starts with a closing mark
        {"一二（三）四", 30, "一二|（三）|四"},      // or ends with an opening one
        {"the quick fox", 40, "the |quick |fox"},    // spaces hang over the edge
        {"a verylongword", 25, "a |veryl|ongwo|rd"}, // what fits no line is cut
        {"攻击力1234点", 35, "攻击力|1234点"},       // numbers stay whole
        {"一\n二", 100, "一\n|二"},
        {"一\n", 100, "一\n|"},
        {"", 100, ""},
        {"一二三", 5, "一|二|三"}, // never an endless search for a narrower line
        {"，，，，", 15, "，|，|，|，"},
    };
    for (const auto& c : cases) EXPECT_EQ(Broken(c.text, c.width), c.lines);
    TextStyle open = Plain();
    open.wrap = false;
    EXPECT_EQ(Broken("一二三四五", 30, open), "一二三四五");
}

TEST(TextLayout, ShowsTextThatIsNoUtf8) {
    constexpr struct {
        std::string_view bytes;
        std::u32string_view characters;
    } cases[] = {
        {"a\xFF"
         "b",
         U"a\uFFFDb"},
        {"\xE4\xB8", U"\uFFFD\uFFFD"},           // cut off
        {"\xC0\xAF", U"\uFFFD\uFFFD"},           // longer than it needs to be
        {"\xED\xA0\x80", U"\uFFFD\uFFFD\uFFFD"}, // half of a pair
        {"\xF0\x9F\x98\x80", U"\U0001F600"},
    };
    for (const auto& c : cases) {
        MarkedText text;
        text.Read(c.bytes, true);
        EXPECT_EQ(text.characters, c.characters);
    }
    std::string all;
    for (const char32_t character : {U'a', U'é', U'灯', U'\U0001F600'}) Utf8::Append(all, character);
    EXPECT_EQ(all, "aé灯\xF0\x9F\x98\x80");
    EXPECT_EQ(Utf8::Length(all), 4);
    EXPECT_EQ(Utf8::Offset(all, 2), 3u);
}

TEST(TextLayout, UnderstandsTagsAndShowsTheRest) {
    const auto shown = [](std::string_view text) {
        MarkedText marked;
        marked.Read(text, true);
        std::string out;
        for (size_t i = 0; i < marked.characters.size(); ++i) {
            for (const MarkedText::Stretch& stretch : marked.stretches)
                if (stretch.start == static_cast<int>(i) && i > 0) out += '|';
            Utf8::Append(out, marked.characters[i]);
        }
        return out;
    };
    EXPECT_EQ(shown("a<color=red>b</color>c"), "a|b|c");
    EXPECT_EQ(shown("a<color=#00FF0080><b>b</b></color><size=30>c"), "a|b|c");
    for (const std::string_view text :
         {"1 < 2 > 0", "<a href=x>", "</color>", "<color=nocolor>", "<size=-1>", "<size=inf>", "<", "<b"})
        EXPECT_EQ(shown(text), text);

    TextLayout layout;
    layout.Arrange("一<color=red>二<size=20>三</size></color><b>四</b>", Plain(), {});
    EXPECT_EQ(layout.Glyphs()[1].color, (Color{1, 0, 0}));
    EXPECT_EQ(layout.Glyphs()[2].size, 20);
    EXPECT_EQ(layout.Glyphs()[3].color, std::nullopt);
    EXPECT_EQ(layout.Glyphs()[3].style, FontStyle::Bold);
    EXPECT_EQ(layout.Size(), (Vec2{50, 20}));
}

TEST(TextLayout, StandsWhereItIsAligned) {
    constexpr struct {
        Align align;
        Vec2 firstCharacter, secondLine; // lower left corners
    } cases[] = {
        {Align::UpperLeft, {0, -10}, {0, -20}},
        {Align::MiddleCenter, {-10, 0}, {-5, -10}},
        {Align::LowerRight, {-20, 10}, {-10, 0}},
    };
    for (const auto& c : cases) {
        TextStyle style = Plain();
        style.align = c.align;
        TextLayout layout;
        layout.Arrange("一二\n三", style, {100, 100});
        EXPECT_EQ(layout.Glyphs()[0].at, c.firstCharacter);
        EXPECT_EQ(layout.Glyphs()[3].at, c.secondLine);
    }
}

TEST(TextLayout, FindsTheLargestSizeThatFits) {
    TextStyle style = Plain();
    style.fit = true;
    style.minSize = 8;
    style.maxSize = 40;
    constexpr struct {
        std::string_view text;
        Vec2 room;
        float size;
    } cases[] = {{"一二", {200, 100}, 40},
                 {"一二三四", {50, 25}, 12},
                 {"一二三四五六七八九十", {5, 5}, 8},
                 {"一二三四", {36, 36}, 18},
                 {"very long", {40, 100}, 20}}; // words stay whole
    for (const auto& c : cases) {
        TextLayout layout;
        layout.Arrange(c.text, style, c.room);
        EXPECT_EQ(layout.FontSize(), c.size) << c.text;
    }
    style.maxSize = 0; // never larger than its own size
    TextLayout layout;
    layout.Arrange("一二", style, {200, 100});
    EXPECT_EQ(layout.FontSize(), style.size);
}

TEST(TextLayout, DropsLinesThatDontFitOnlyWhenAsked) {
    TextStyle style = Plain();
    TextLayout layout;
    layout.Arrange("一\n二\n三", style, {100, 25});
    EXPECT_EQ(layout.Lines().size(), 3u);
    style.truncate = true;
    layout.Arrange("一\n二\n三", style, {100, 25});
    EXPECT_EQ(layout.Lines().size(), 2u);
    EXPECT_TRUE(layout.Glyphs()[4].hidden);
    layout.Arrange("一", style, {100, 5});
    EXPECT_FALSE(layout.Glyphs()[0].hidden);
    EXPECT_LT(Growth([&](size_t count) { layout.Arrange(std::string(count, '\n'), style, {100, 25}); }, 1000), 24);
}

TEST(TextLayout, ShowsOnlyTheFirstOfTooManyHugeCharacters) {
    const auto shown = [](const std::string& text) {
        TextLayout layout;
        layout.Arrange(text, Plain(30), {900, 0});
        return std::ranges::count(layout.Glyphs(), false, &TextGlyph::hidden);
    };
    EXPECT_EQ(shown(std::string(10'000, 'a')), 10'000);
    EXPECT_EQ(shown("<size=500>" + std::string(9000, 'a')), 144);
}

TEST(TextLayout, PutsCaretsBetweenCharacters) {
    TextStyle style = Plain();
    style.align = Align::UpperLeft;
    TextLayout layout;
    layout.Arrange("一二\n三", style, {100, 100});
    constexpr struct {
        int index;
        Vec2 place;
    } cases[] = {{0, {0, -10}}, {2, {20, -10}}, {3, {0, -20}}, {4, {10, -20}}, {9, {10, -20}}};
    for (const auto& c : cases) {
        const Rect caret = layout.CaretPlace(c.index);
        EXPECT_EQ((Vec2{caret.x, caret.y}), c.place) << c.index;
        EXPECT_EQ(layout.CaretAt({c.place.x, c.place.y + 5}), std::min(c.index, 4));
    }
    EXPECT_EQ(layout.CaretAt({500, -5}), 2); // before the line break
    EXPECT_EQ(layout.CaretAt({-500, -500}), 3);
    layout.Arrange("", style, {100, 100});
    EXPECT_EQ(layout.CaretPlace(0).height, 10);
}
}
