#include "client/ui/components/TextEffects.h"
#include "client/ui/components/HyperlinkText.h"
#include "engine/device/Desktop.h"
#include "engine/input/Pointers.h"
#include "engine/render/Display.h"
#include "engine/render/null/NullRenderer.h"
#include "engine/text/Text.h"
#include "engine/ui/Canvas.h"
#include "tests/client/ClientTest.h"
#include "tests/engine/text/PlainFont.h"

namespace {
/// Keeps where characters come to stand.
class GlyphWatch : public TextEffect {
public:
    void OnGlyphs(std::span<TextGlyph> now) override { glyphs.assign(now.begin(), now.end()); }
    std::vector<TextGlyph> glyphs;
};

class TextEffectsTest : public ClientTest {
protected:
    TextEffectsTest() {
        Camera::SetScreenSize({1920, 1080});
        Display::Use(std::make_unique<NullRenderer>());
    }
    ~TextEffectsTest() override { Display::Use(nullptr); }

    /// In the middle of the screen: characters are 10 wide and 20 high, Chinese ones 20 wide.
    template<class Effect> Effect& Make(std::string_view words, Vec2 size) {
        Scenode& node = Scenode::Create("text", Canvas::Create("canvas").Node());
        node.Add<UIRect>().SetSizeDelta(size);
        Text& text = node.Add<Text>();
        text.SetStyle({.font = std::make_shared<PlainFont>(), .size = 20, .align = Align::UpperLeft, .rich = false});
        text.SetText(words);
        Effect& effect = node.Add<Effect>();
        m_watch = node.Add<GlyphWatch>();
        Engine::Step(0);
        return effect;
    }
    std::string Shown() const {
        std::string shown;
        for (const TextGlyph& glyph : m_watch->glyphs) shown += static_cast<char>(glyph.character);
        return shown;
    }
    Ref<GlyphWatch> m_watch;
};
}

TEST_F(TextEffectsTest, TagsAlignSingleLines) {
    Make<TextPro>(
        "left\n<b><align=\"center\"><align=\"left\">mid</b>dle<align=\"left\">\n<align=\"right\">end <align=\"right\">",
        {200, 100});
    EXPECT_EQ(Shown(), "left\nmiddle\nend <align=\"right\">") << "one that ends the text is text";
    const auto leftOf = [&](int line) { return std::ranges::find(m_watch->glyphs, line, &TextGlyph::line)->at.x; };
    EXPECT_EQ(leftOf(0), -100);
    EXPECT_EQ(leftOf(1), -30);
    EXPECT_GT(leftOf(2), -100);
    const TextGlyph& last = m_watch->glyphs.back();
    EXPECT_EQ(last.at.x + last.advance, 100);
}

TEST_F(TextEffectsTest, ATextIsWrittenWhereItWillStand) {
    auto& text = Make<UnfinishedText>("one two, three", {100, 80}); // "three" has no room in the first line
    for (const int written : {0, 10, 14}) {
        text.Show(written);
        Engine::Step(0);
        EXPECT_EQ(std::ranges::count(m_watch->glyphs, false, &TextGlyph::hidden), written);
        EXPECT_EQ(m_watch->glyphs[9].line, 1);
    }
}

TEST_F(TextEffectsTest, LinesBecomeColumnsFromTheRight) {
    Make<TextVirtical>("一二\n三", {100, 80});
    const auto& glyphs = m_watch->glyphs;
    const Vec2 toMiddle{10, 10};
    EXPECT_EQ(glyphs[0].at + toMiddle, (Vec2{40, 30}));
    EXPECT_EQ(glyphs[1].at + toMiddle, (Vec2{40, 10}));
    EXPECT_EQ(glyphs[3].at + toMiddle, (Vec2{20, 30}));
}

TEST_F(TextEffectsTest, LettersAndLinesStandFurtherApart) {
    Make<Spacing>("ab\ncd", {100, 80});
    const std::vector<TextGlyph> plain = m_watch->glyphs;
    Spacing& spacing = Make<Spacing>("ab\ncd", {100, 80});
    spacing.Class().read(spacing, "spacing_x", 3);
    spacing.Class().read(spacing, "spacing_y", 5);
    spacing.Node().Touch();
    Engine::Step(0);
    const std::pair<int, Vec2> moved[] = {{0, {0, 0}}, {1, {3, 0}}, {3, {0, -5}}, {4, {3, -5}}};
    for (const auto& [glyph, way] : moved) EXPECT_EQ(m_watch->glyphs[glyph].at, plain[glyph].at + way) << glyph;
}

TEST_F(TextEffectsTest, LinksOpenWhereverTheirLabelStands) {
    HyperlinkText& links = Make<HyperlinkText>("a<b> <a href=https://a.b>to the news</a>!<a href=bad one>x</a>\n"
                                               "<a href=file:///etc/passwd>y</a> <a href=http://c>no end",
                                               {100, 200});
    EXPECT_EQ(Shown(), "a to the news!<a href=bad one>x</a>\ny <a href=http://c>no end");
    ASSERT_EQ(links.Links().size(), 2u);
    EXPECT_EQ(links.Links()[0].boxes.size(), 2u) << "the label takes two lines";

    links.Node().Get<Text>()->PreferredSize(); // whoever measures a text leaves its links alone

    std::string opened;
    Desktop::ReplaceBrowser([&](const std::string& address) { opened += address + ' '; });
    const auto click = [&](Vec2 at) {
        for (const auto kind : {PointerInput::Down, PointerInput::Up}) Pointers::Push({kind, at + Vec2{960, 540}});
        Engine::Step(0.1f);
    };
    for (const Rect& box : links.Links()[0].boxes) click(box.Center());
    click({-45, 90}); // before the first link
    EXPECT_EQ(opened, "https://a.b https://a.b ");
    const Quiet quiet;
    std::string heard;
    links.m_OnHrefClick.Add([&](const std::string& target) { heard += target; });
    click(links.Links()[1].boxes.at(0).Center());
    EXPECT_EQ(heard, "file:///etc/passwd");
    EXPECT_EQ(opened, "https://a.b https://a.b ");
    EXPECT_EQ(quiet.Lines().size(), 1u) << "no page of the web";

    links.Node().Get<Text>()->SetText("without any");
    Engine::Step(0);
    EXPECT_TRUE(links.Links().empty());
    Desktop::ReplaceBrowser(nullptr);
}
