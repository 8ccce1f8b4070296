#include "engine/text/Text.h"
#include "engine/object/Value.h"
#include "engine/render/Picture.h"
#include "engine/scene/Template.h"
#include "engine/text/GlyphAtlas.h"
#include "engine/text/TextEffect.h"
#include "engine/text/Utf8.h"
#include "engine/ui/Layout.h"
#include "tests/engine/EngineTest.h"
#include "tests/engine/MemoryAssets.h"
#include "tests/engine/text/PlainFont.h"

namespace {
/// Keeps the quads that a text hands over.
class QuadList : public Painter {
public:
    std::vector<Corner> corners;
    Vec2 origin;
    float scale = 1;

    void Quads(const Style&, std::span<const Corner> more) override {
        corners.insert(corners.end(), more.begin(), more.end());
    }
    void Triangles(const Style&, std::span<const Corner>, std::span<const uint16_t>) override {}
    void AsOne(float opacity, const std::function<void(float)>& paint) override { paint(opacity); }
    const Affine& Place() const override { return m_place; }
    Vec2 ToPixel(Vec3 point) const override { return origin + point.XY() * scale; }

private:
    Affine m_place;
};

class TextTest : public EngineTest {
protected:
    Text& Make(std::string_view words, Vec2 size = {400, 100}) {
        Scenode& node = Scenode::Create("text");
        node.Add<UIRect>().SetSizeDelta(size);
        Text& text = node.Add<Text>();
        text.SetText(words);
        return text;
    }
    static int Drawn() { return GlyphAtlas::Shared().DrawnCount(); }
};

TEST_F(TextTest, DrawsOneCharacterForEachStepOfATypewriter) {
    const std::string_view line = "月蚀之夜，可在望月塔取得。";
    Text& text = Make("");
    QuadList painter;
    text.Paint(painter);
    EXPECT_TRUE(painter.corners.empty());
    for (int i = 1; i <= Utf8::Length(line); ++i) {
        const int before = Drawn();
        text.SetText(line.substr(0, Utf8::Offset(line, i)));
        painter.corners.clear();
        text.Paint(painter);
        EXPECT_LE(Drawn(), before + 1);
        EXPECT_EQ(painter.corners.size(), size_t(4 * i));
    }
    const uint64_t changes = Scenode::ChangeCount();
    text.SetText(std::string(line));
    EXPECT_EQ(Scenode::ChangeCount(), changes);
}

TEST_F(TextTest, KeepsInStepWithThePixels) {
    Text& text = Make("青灯");
    QuadList painter;
    painter.scale = 2 / 3.0f;
    for (const Vec2 origin : {Vec2{100, 100}, Vec2{100.4f, 99.7f}}) {
        painter.origin = origin;
        painter.corners.clear();
        text.Paint(painter);
        ASSERT_EQ(painter.corners.size(), 8u);
        for (const Painter::Corner& corner : painter.corners) {
            const Vec2 pixel = painter.ToPixel(corner.at);
            EXPECT_NEAR(pixel.x, std::round(pixel.x), 0.01f);
            EXPECT_NEAR(pixel.y, std::round(pixel.y), 0.01f);
        }
    }
}

TEST_F(TextTest, GrowsSmoothlyWithoutDrawingEveryCharacterInEveryFrame) {
    Text& text = Make("青灯行者");
    QuadList painter;
    const int before = Drawn();
    for (int frame = 1; frame <= 30; ++frame) {
        painter.scale = frame * 0.03f;
        text.Paint(painter);
    }
    EXPECT_LE(Drawn() - before, 4 * 6);

    // Once at rest it asks for one more frame, which gets exact pictures.
    const auto asksForFrame = [] {
        const uint64_t changes = Scenode::ChangeCount();
        Engine::Step(0.01f);
        return Scenode::ChangeCount() != changes;
    };
    EXPECT_TRUE(asksForFrame());
    const int roughly = Drawn();
    text.Paint(painter);
    EXPECT_EQ(Drawn(), roughly + 4);
    EXPECT_FALSE(asksForFrame());
}

TEST_F(TextTest, DrawsNothingAtSizeZeroOrWithoutOpacity) {
    Text& text = Make("青灯");
    QuadList painter;
    text.SetFontSize(0);
    text.Paint(painter);
    text.SetFontSize(20);
    text.SetAlpha(0);
    text.Paint(painter);
    EXPECT_TRUE(painter.corners.empty());
}

TEST_F(TextTest, Measures) {
    Text& text = Make("一二三 ab", {30, 100});
    TextStyle style = text.Style();
    style.font = std::make_shared<PlainFont>();
    style.size = 10;
    text.SetStyle(style);
    EXPECT_EQ(text.PreferredSize(), (Vec2{45, 10}));
    EXPECT_EQ(text.PreferredSize(30), (Vec2{30, 20}));
    EXPECT_EQ(text.AdvanceSum(28), 4.5f * 28);
    EXPECT_EQ(text.CaretPlace(0), (Rect{-15, 0, 0, 10}));
    EXPECT_EQ(text.CaretAt({0, 5}), 2);
    text.SetText("");
    EXPECT_EQ(text.AdvanceSum(28), 0);
}

TEST_F(TextTest, ShowsTheBeginningOfAnEndlessText) {
    std::string words;
    while (words.size() < 900'000) words += "字a";
    Text& text = Make(words);
    EXPECT_EQ(text.GetText(), words.substr(0, 20'000)) << "10,000 whole characters";
    text.SetText("hello");
    EXPECT_EQ(text.GetText(), "hello");
}

TEST_F(TextTest, TellsTheFitterOfItsObjectWhenItGrows) {
    Text& text = Make("一二");
    TextStyle style = text.Style();
    style.font = std::make_shared<PlainFont>();
    style.size = 10;
    text.SetStyle(style);
    text.Node().Add<SizeFitter>();
    Engine::Step(0.01f);
    EXPECT_EQ(text.Area().Size(), (Vec2{20, 10}));
    text.SetText("一二三");
    Engine::Step(0.01f);
    EXPECT_EQ(text.Area().Size(), (Vec2{30, 10}));
}

/// Moves every character one line up and hides the last one.
class Lift : public TextEffect {
    void OnGlyphs(std::span<TextGlyph> glyphs) override {
        for (TextGlyph& glyph : glyphs) glyph.at.y += 50;
        glyphs.back().hidden = true;
    }
};

TEST_F(TextTest, LetsEffectsChangeCharacters) {
    Text& text = Make("青灯");
    QuadList before, after;
    text.Paint(before);
    Lift& lift = text.Node().Add<Lift>();
    text.Paint(after);
    ASSERT_EQ(after.corners.size(), 4u);
    EXPECT_NEAR(after.corners[0].at.y, before.corners[0].at.y + 50, 0.01f);
    lift.SetEnabled(false);
    after.corners.clear();
    text.Paint(after);
    EXPECT_EQ(after.corners.size(), 8u);
}

/// Knows a tag of its own, <x>, and takes it out.
class Tagged : public TextEffect {
    void OnTags(std::string& text) override {
        if (const size_t at = text.find("<x>"); at != text.npos) text.erase(at, 3);
    }
    void OnGlyphs(std::span<TextGlyph>) override {}
};

TEST_F(TextTest, TagsOfAnEffectCountAsLongAsItIsThere) {
    Text& text = Make("青<x>灯");
    const auto shown = [&] {
        QuadList painter;
        text.Paint(painter);
        return painter.corners.size() / 4;
    };
    EXPECT_EQ(shown(), 5u);
    Tagged& effect = text.Node().Add<Tagged>();
    EXPECT_EQ(shown(), 2u);
    effect.SetEnabled(false);
    EXPECT_EQ(shown(), 5u);
}

TEST_F(TextTest, CopiesEverythingThatWasSet) {
    Text& text = Make("青灯");
    text.SetFontSize(34);
    text.SetTint({1, 0, 0});
    const Text& copy = *text.Node().Clone().Get<Text>();
    EXPECT_EQ(copy.GetText(), "青灯");
    EXPECT_EQ(copy.Style(), text.Style());
    EXPECT_EQ(copy.Tint(), text.Tint());
}

TEST_F(TextTest, ReusesRoomInTheAtlasWithoutMixingUpCharacters) {
    // More characters than all pages hold, in many frames; then the first ones must come out as at the start.
    Text& first = Make("青灯");
    QuadList start, end;
    first.Paint(start);
    Text& text = Make("");
    text.SetFontSize(200);
    for (int i = 0; i < 400; ++i) {
        Engine::Step(0.01f);
        std::string character;
        Utf8::Append(character, 0x4E00 + i);
        text.SetText(character);
        QuadList ignored;
        text.Paint(ignored);
    }
    EXPECT_GT(GlyphAtlas::Shared().Generation(), 0);
    const int drawn = Drawn();
    first.Paint(end);
    EXPECT_EQ(Drawn(), drawn + 2);
    for (size_t i = 0; i < start.corners.size(); ++i) EXPECT_EQ(end.corners[i].at, start.corners[i].at);
}

TEST_F(TextTest, ReadsItsWordsInTemplates) {
    const auto made = Template::Parse(
        "{text: 背包, font: 44, bold: true, align: top, edge: true, shadow: [1, -2], fit: true}", "a.yaml");
    const Text& text = *made->Tree().Get<Text>();
    EXPECT_EQ(text.GetText(), "背包");
    EXPECT_EQ(text.Style().size, 44);
    EXPECT_TRUE(text.Style().fit);
    EXPECT_EQ(text.Style().fontStyle, FontStyle::Bold);
    EXPECT_EQ(text.Style().align, Align::UpperCenter);
    EXPECT_EQ(text.Edge(), (TextEdge{0.2f}));
    EXPECT_EQ(text.Shadow().offset, (Vec2{1, -2}));
    EXPECT_THROW(Template::Parse("{text: a, align: center}", "a.yaml"), ValueError);
}

TEST(Font, FindsEmojiElsewhere) {
    const auto part = [](char32_t character) { return Font::Default()->Draw(character, {FontStyle::Normal, 30}).part; };
    EXPECT_NE(part(U'\U0001F600'), part(U'\U0001F409')); // what no font has is the same box every time
}

TEST(Font, DrawsCharactersOutOfSprites) {
    const std::string png = Picture{20, 10, std::vector<uint8_t>(20 * 10 * 4, 255)}.ToPng();
    const MemoryAssets assets{
        {"numbers.png", png},
        {"numbers.sheet.json",
         R"({"sprites": {"one": {"rect": [0, 0, 4, 10]}, "plus": {"rect": [10, 0, 8, 8], "trim": [1, 1, 10, 10]}}})"},
        {"damage.font.json", R"({"height": 10, "spacing": -1, "sprites": {"1": "one", "+": "plus"}})"}};
    const std::shared_ptr<Font> font = Assets::Load<Font>("damage");
    EXPECT_EQ(font->Advance('1', FontStyle::Normal), 0.3f);
    EXPECT_EQ(font->Advance('2', FontStyle::Normal), 0);
    const Font::Picture plus = font->Draw('+', {FontStyle::Normal, 20});
    EXPECT_EQ(plus.part, (Rect{0.5f, 0, 0.4f, 0.8f}));
    EXPECT_EQ(plus.ink, (Rect{2, 2, 16, 16}));
    EXPECT_EQ(font->Draw('2', {FontStyle::Normal, 20}).texture, nullptr);
}

TEST(Font, SaysWhatIsWrongWithAFile) {
    const MemoryAssets assets{{"fonts/broken.ttf", "no font"},
                              {"fonts/empty.otf", ""},
                              {"fonts/flat.font.json", R"({"height": 0, "sprites": {}})"},
                              {"fonts/names.font.json", R"({"height": 10, "sprites": {"a": "nothing"}})"}};
    constexpr std::pair<std::string_view, std::string_view> cases[] = {{"broken", "fonts/broken.ttf: this is no font"},
                                                                       {"empty", "fonts/empty.otf: this is no font"},
                                                                       {"flat", "height"},
                                                                       {"names", "nothing"}};
    for (const auto& [name, clue] : cases) {
        std::string error;
        try {
            Assets::Load<Font>(name);
        } catch (const std::exception& failure) {
            error = failure.what();
        }
        EXPECT_NE(error.find(clue), error.npos) << name << ": " << error;
    }
}
}
