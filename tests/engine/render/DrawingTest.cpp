#include "engine/render/Display.h"
#include "engine/render/ListPainter.h"
#include "engine/render/Opacity.h"
#include "engine/render/ScreenPainter.h"
#include "engine/render/Window.h"
#include "engine/scene/Camera.h"
#include "engine/text/Text.h"
#include "engine/ui/SpriteStyle.h"
#include "tests/engine/EngineTest.h"

namespace {
constexpr Color Red{1, 0, 0, 1}, Green{0, 1, 0, 1}, Blue{0, 0, 1, 1}, White{1, 1, 1, 1};

std::shared_ptr<Texture> Pixels(int width, int height, std::vector<uint32_t> colors) {
    auto texture = std::make_shared<Texture>(width, height);
    texture->Write(0, 0, width, height, {reinterpret_cast<const uint8_t*>(colors.data()), colors.size() * 4});
    return texture;
}

/// A rectangle about the object's origin, as small as a picture gets.
class Patch : public Component {
public:
    Vec2 size{20, 20};
    Color color;
    Painter::Style style;
    std::shared_ptr<Texture> texture, shape; // what it shows, and what it cuts its children to
    bool cuts = false, outside = false;

    Box Bounds() const override { return Box::Of({-size.x / 2, -size.y / 2, size.x, size.y}); }
    bool ClipsChildren() const override { return cuts; }
    void Paint(Painter& painter) override {
        if (outside) dynamic_cast<ListPainter&>(painter).ShowOutside();
        PaintWith(painter, texture.get());
    }
    void PaintMask(Painter& painter) override {
        if (shape) PaintWith(painter, shape.get());
    }

private:
    void PaintWith(Painter& painter, const Texture* picture) {
        const Vec2 h = size * 0.5f;
        const std::array<Painter::Corner, 4> corners{{{{-h.x, -h.y}, {0, 1}, color},
                                                      {{-h.x, h.y}, {0, 0}, color},
                                                      {{h.x, h.y}, {1, 0}, color},
                                                      {{h.x, -h.y}, {1, 1}, color}}};
        painter.Quads({picture, style.blend, style.grey}, corners);
    }
};

/// A window of 128 × 96 pixels; one unit of the world is a pixel, and the origin lies in the middle.
class DrawingTest : public EngineTest {
protected:
    static void SetUpTestSuite() { Window::Open("test", 128, 96); }
    static void TearDownTestSuite() { Window::Close(); }

    DrawingTest() {
        Display::Refresh();
        camera = AddCamera();
    }
    static Camera& AddCamera() {
        Camera& camera = Scenode::Create("camera").Add<Camera>();
        camera.Node().SetLocalPosition({0, 0, -10});
        camera.SetOrthographicSize(48);
        return camera;
    }
    static Patch& Add(Vec2 at, Vec2 size, Color color, Ref<Scenode> parent = {}) {
        Scenode& node = Scenode::Create("patch", parent);
        node.SetLocalPosition(at);
        Patch& patch = node.Add<Patch>();
        patch.size = size;
        patch.color = color;
        return patch;
    }
    static void Draw() {
        Engine::Step(0);
        s_picture = Display::Shoot();
    }
    /// Whether a place of the world shows about that colour, 0xRRGGBB.
    static testing::AssertionResult Shows(int x, int y, int color) {
        const uint8_t* pixel = &s_picture.pixels[(size_t(48 - y) * 128 + size_t(x + 64)) * 4];
        int furthest = 0;
        for (int part = 0; part < 3; ++part)
            furthest = std::max(furthest, std::abs(pixel[part] - (color >> (16 - 8 * part) & 0xFF)));
        if (furthest <= 2) return testing::AssertionSuccess();
        return testing::AssertionFailure() << "at " << x << ", " << y << " stands " << int(pixel[0]) << " "
                                           << int(pixel[1]) << " " << int(pixel[2]);
    }
    static size_t Batches() {
        size_t count = 0;
        for (const Pass& pass : Display::Passes()) count += pass.list.batches.size();
        return count;
    }

    Ref<Camera> camera;
    static inline Picture s_picture;
};
}

TEST_F(DrawingTest, PicturesLieInTreeOrderAndSortingGroupsOverIt) {
    SortingGroup::SetLayers({"Default", "Guide"});
    Patch& parent = Add({0, 0}, {60, 60}, Red);
    Patch& child = Add({0, 0}, {40, 40}, Green, parent.Node());
    Add({0, 0}, {20, 20}, Blue);
    Draw();
    EXPECT_TRUE(Shows(25, 0, 0xFF0000));
    EXPECT_TRUE(Shows(15, 0, 0x00FF00));
    EXPECT_TRUE(Shows(5, 0, 0x0000FF));

    SortingGroup& group = child.Node().Add<SortingGroup>();
    const struct {
        const char* layer;
        int order;
        int middle, side; // at 5 and at 15
    } cases[] = {{"", -1, 0x0000FF, 0xFF0000}, {"", 1, 0x00FF00, 0x00FF00}, {"Guide", -5, 0x00FF00, 0x00FF00}};
    for (const auto& [layer, order, middle, side] : cases) {
        group.Set(layer, order);
        Draw();
        EXPECT_TRUE(Shows(5, 0, middle)) << layer << order;
        EXPECT_TRUE(Shows(15, 0, side)) << layer << order;
    }

    // Inside another group, only a layer leads out of it.
    parent.Node().Add<SortingGroup>().Set("", -2);
    group.Set("", 7);
    Draw();
    EXPECT_TRUE(Shows(5, 0, 0x0000FF));
    EXPECT_TRUE(Shows(15, 0, 0x00FF00));
    group.Set("Guide", 0);
    Draw();
    EXPECT_TRUE(Shows(5, 0, 0x00FF00));
}

TEST_F(DrawingTest, ColoursMix) {
    const auto half = Pixels(1, 1, {0x80808080}); // white, half opaque
    const struct {
        Color color;
        Blend blend;
        bool grey;
        std::shared_ptr<Texture> texture;
        int over; // blue
    } cases[] = {
        {{1, 0, 0, 0.5f}, Blend::Normal, false, nullptr, 0x800080},
        {{255, 0, 0, 1}, Blend::Normal, false, nullptr, 0xFF0000},
        {White, Blend::Normal, false, half, 0x8080FF},
        {{1, 0, 0, 1}, Blend::Add, false, nullptr, 0xFF00FF},
        {{1, 1, 0.5f, 1}, Blend::Multiply, false, nullptr, 0x000080},
        {{0.5f, 0, 0.5f, 1}, Blend::Screen, false, nullptr, 0x8000FF},
        {Green, Blend::Normal, true, nullptr, 0x969696},
        {{NAN, 0, 0, 1}, Blend::Normal, false, nullptr, 0x000000},
    };
    Add({0, 0}, {128, 96}, Blue);
    Patch& patch = Add({0, 0}, {20, 20}, White);
    for (const auto& [color, blend, grey, texture, over] : cases) {
        patch.color = color;
        patch.style = {nullptr, blend, grey};
        patch.texture = texture;
        patch.Node().Touch();
        Draw();
        EXPECT_TRUE(Shows(0, 0, over)) << "case " << &color - &cases[0].color;
    }
}

TEST_F(DrawingTest, SmallPicturesShowAllOfTheirDetails) {
    std::vector<uint32_t> stripes; // every fourth column is white
    for (int i = 0; i < 64 * 64; ++i) stripes.push_back(i % 4 == 0 ? 0xFFFFFFFF : 0xFF000000);
    Patch& patch = Add({0, 0}, {16, 16}, White);
    patch.texture = Pixels(64, 64, stripes);
    patch.texture->SetShrinks();
    Draw();
    for (int x : {-4, -3, 3, 4}) EXPECT_TRUE(Shows(x, 0, 0x404040));
    patch.texture->Write(32, 0, 32, 64, std::vector<uint8_t>(32 * 64 * 4, 0xFF));
    Draw();
    EXPECT_TRUE(Shows(-4, 0, 0x404040));
    EXPECT_TRUE(Shows(4, 0, 0xFFFFFF));
}

TEST_F(DrawingTest, MasksCutChildren) {
    Patch& mask = Add({0, 0}, {40, 40}, {0, 0, 0, 0});
    mask.cuts = true;
    Patch& inner = Add({10, 0}, {40, 20}, {0, 0, 0, 0}, mask.Node());
    inner.cuts = true;
    Add({0, 0}, {100, 90}, Red, inner.Node());
    Add({0, 30}, {10, 10}, Green, mask.Node());
    Draw();
    EXPECT_TRUE(Shows(15, 0, 0xFF0000));
    EXPECT_TRUE(Shows(-15, 0, 0x000000)); // outside the inner mask
    EXPECT_TRUE(Shows(25, 0, 0x000000));  // outside the outer one
    EXPECT_TRUE(Shows(0, 30, 0x000000));

    mask.Node().SetLocalEuler({0, 0, 45});
    Draw();
    EXPECT_TRUE(Shows(14, 14, 0xFF0000));
    EXPECT_TRUE(Shows(0, 20, 0x000000));

    // A shape's opacity counts: its lower half hides all.
    mask.Node().SetLocalEuler({});
    inner.cuts = false;
    mask.shape = Pixels(2, 2, {0xFFFFFFFF, 0xFFFFFFFF, 0, 0});
    mask.color = {1, 1, 1, 0};
    mask.Node().Touch();
    Draw();
    EXPECT_TRUE(Shows(-15, 15, 0xFF0000));
    EXPECT_TRUE(Shows(-15, -15, 0x000000));
    EXPECT_TRUE(Shows(15, 25, 0x000000));
}

TEST_F(DrawingTest, ShapesInEachOtherBothCount) {
    Patch& outer = Add({0, 0}, {40, 40}, {1, 1, 1, 0});
    Patch& inner = Add({0, 0}, {40, 40}, {1, 1, 1, 0}, outer.Node());
    outer.cuts = inner.cuts = true;
    outer.shape = Pixels(2, 2, {0xFFFFFFFF, 0x80808080, 0xFFFFFFFF, 0x80808080}); // the right half lets half through
    inner.shape = Pixels(2, 2, {0xFFFFFFFF, 0xFFFFFFFF, 0, 0});                   // the lower half nothing
    Add({0, 0}, {100, 90}, Red, inner.Node());
    Draw();
    EXPECT_TRUE(Shows(-15, 15, 0xFF0000));
    EXPECT_TRUE(Shows(15, 15, 0x800000));
    EXPECT_TRUE(Shows(-15, -15, 0x000000));
    EXPECT_TRUE(Shows(15, -15, 0x000000));
}

TEST_F(DrawingTest, WhatFadesAsOneDoesNotShineThroughItself) {
    struct Figure : Component {
        float opacity = 1;
        Box Bounds() const override { return Box::Of({-30, -30, 60, 60}); }
        void Paint(Painter& painter) override {
            painter.AsOne(opacity, [&](float part) {
                painter.Fill({-30, -30, 60, 60}, {1, 0, 0, part});
                painter.Fill({-10, -10, 20, 20}, {0, 0, 1, part});
            });
        }
    };
    Add({0, 0}, {128, 96}, White);
    Patch& mask = Add({0, 0}, {40, 80}, {0, 0, 0, 0});
    mask.cuts = true;
    Figure& figure = Scenode::Create("figure", mask.Node()).Add<Figure>();
    Add({0, 25}, {10, 10}, Green);
    for (const auto& [opacity, body, middle] : {std::tuple{1.0f, 0xFF0000, 0x0000FF}, {0.5f, 0xFF8080, 0x8080FF}}) {
        figure.opacity = opacity;
        figure.Node().Touch();
        Draw();
        EXPECT_TRUE(Shows(-15, -15, body)) << opacity;
        EXPECT_TRUE(Shows(0, 0, middle)) << opacity;
        EXPECT_TRUE(Shows(25, 0, 0xFFFFFF)) << opacity; // masked
        EXPECT_TRUE(Shows(0, 25, 0x00FF00)) << opacity; // lies over it
    }

    // Figures beside each other fade on one texture, those over each other on two.
    const size_t passes = Display::Passes().size();
    Figure& other = Scenode::Create("other").Add<Figure>();
    other.opacity = 0.5f;
    for (const auto& [x, more, middle] : {std::tuple{52, 0, 0x8080FF}, {10, 1, 0x8040BF}}) {
        other.Node().SetLocalPosition({static_cast<float>(x), 0});
        Draw();
        EXPECT_EQ(Display::Passes().size(), passes + more);
        EXPECT_TRUE(Shows(x + 5, 0, middle));
    }
}

TEST_F(DrawingTest, TheEdgeOfAFadingTextDoesNotShineThroughIt) {
    Add({0, 0}, {128, 96}, White);
    Text& text = Scenode::Create("text").Add<Text>();
    text.Node().Add<UIRect>().SetSizeDelta({128, 96});
    text.SetText("█");
    text.SetFontSize(60);
    text.SetEdge({0.2f, {0, 0, 0}});
    text.SetTint({1, 0, 0, 0.5f});
    Draw();
    EXPECT_TRUE(Shows(0, 0, 0xFF8080));
}

TEST_F(DrawingTest, PicturesMayShowOnlyAroundTheirMask) {
    Patch& around = Add({0, 0}, {120, 60}, {0, 0, 0, 0});
    Patch& mask = Add({0, 0}, {40, 40}, {1, 1, 1, 0}, around.Node());
    around.cuts = mask.cuts = true;
    Add({0, 0}, {100, 90}, Red, mask.Node()).outside = true;
    Draw();
    EXPECT_TRUE(Shows(0, 0, 0x000000));
    for (const Vec2 at : {Vec2{-30, 0}, {30, 0}, {0, 25}, {0, -25}, {-40, 25}})
        EXPECT_TRUE(Shows(static_cast<int>(at.x), static_cast<int>(at.y), 0xFF0000));
    EXPECT_TRUE(Shows(0, 40, 0x000000)) << "the masks further out still count";
    EXPECT_TRUE(Shows(55, 0, 0x000000)) << "as does its own size";

    mask.shape = Pixels(2, 2, {0xFFFFFFFF, 0x80808080, 0, 0}); // nothing of its lower half covers
    mask.Node().Touch();
    Draw();
    EXPECT_TRUE(Shows(-15, 15, 0x000000));
    EXPECT_TRUE(Shows(15, 15, 0x7F0000));
    EXPECT_TRUE(Shows(0, -15, 0xFF0000));
    EXPECT_TRUE(Shows(30, 0, 0xFF0000));
}

TEST_F(DrawingTest, FilledPicturesTurnLikeAClock) {
    struct Clock : Component {
        std::shared_ptr<Sprite> sprite = Sprite::Whole(Pixels(1, 1, {0xFFFFFFFF}));
        SpriteStyle style{SpriteStyle::Type::Filled};
        Box Bounds() const override { return Box::Of({-40, -20, 80, 40}); }
        void Paint(Painter& painter) override { PaintSprite(painter, *sprite, {-40, -20, 80, 40}, style); }
    };
    Clock& clock = Scenode::Create("clock").Add<Clock>();
    using From = SpriteStyle::From;
    using Around = SpriteStyle::Around;
    const struct {
        Around around;
        From from;
        bool clockwise;
        float amount;
        std::string_view shown; // of the eighths between the hours of a clock, beginning at the top
    } cases[] = {
        {Around::Middle, From::Top, true, 0.125f, "x......."},   {Around::Middle, From::Top, true, 0.75f, "xxxxxx.."},
        {Around::Middle, From::Left, false, 0.375f, "...xxx.."}, {Around::Side, From::Bottom, true, 0.5f, "....xxxx"},
        {Around::Side, From::Left, false, 0.5f, "..xxxx.."},     {Around::Corner, From::Left, true, 0.5f, "x....xxx"},
        {Around::Corner, From::Bottom, true, 0.5f, "...xxxx."},  {Around::Nothing, From::Right, true, 0.5f, "xxxx...."},
        {Around::Middle, From::Right, true, 0, "........"},      {Around::Side, From::Top, true, 1, "xxxxxxxx"},
    };
    for (const auto& [around, from, clockwise, amount, shown] : cases) {
        clock.style.around = around;
        clock.style.from = from;
        clock.style.clockwise = clockwise;
        clock.style.amount = amount;
        clock.Node().Touch();
        Draw();
        std::string seen;
        for (const auto& [x, y] :
             {std::pair{12, 15}, {30, 6}, {30, -6}, {12, -15}, {-12, -15}, {-30, -6}, {-30, 6}, {-12, 15}})
            seen += Shows(x, y, 0xFFFFFF) ? 'x' : '.';
        EXPECT_EQ(seen, shown) << "case " << &around - &cases[0].around;
    }
}

TEST_F(DrawingTest, ANarrowButtonIsAsSharpInItsMiddle) {
    struct Button : Component {
        std::shared_ptr<Sprite> sprite;
        Box Bounds() const override { return Box::Of({-5, -4, 10, 8}); }
        void Paint(Painter& painter) override { PaintSprite(painter, *sprite, {-5, -4, 10, 8}, {}); }
    };
    std::vector<uint32_t> colors(64 * 8, 0xFFFFFFFF);
    std::fill(colors.begin() + 64 * 4, colors.end(), 0xFF0000FF);
    const std::shared_ptr<Texture> texture = Pixels(64, 8, colors);
    texture->SetShrinks();
    Button& button = Scenode::Create("button").Add<Button>();
    button.sprite = Sprite::Whole(texture);
    button.sprite->border = {4, 0, 4, 0};
    Draw();
    for (const int x : {-4, 0, 3}) {
        EXPECT_TRUE(Shows(x, 1, 0xFFFFFF));
        EXPECT_TRUE(Shows(x, 0, 0xFF0000));
    }
}

TEST_F(DrawingTest, ScalesOfZeroHide) {
    Patch& hidden = Add({0, 0}, {20, 20}, Red);
    Add({0, 0}, {20, 20}, Red, hidden.Node()).Node().SetLocalEuler({20, 30, 40});
    hidden.Node().SetLocalScale({0, 1, 1});
    Patch& flat = Add({30, 0}, {20, 20}, Green);
    Add({0, 0}, {20, 20}, Green, flat.Node()).Node().SetLocalEuler({0, 0, 90});
    flat.Node().SetLocalScale({1, 1, 0});
    Patch& mask = Add({-30, 0}, {0, 20}, Red);
    mask.cuts = true;
    Add({0, 0}, {20, 20}, Red, mask.Node());
    Draw();
    EXPECT_TRUE(Shows(0, 0, 0x000000));
    EXPECT_TRUE(Shows(30, 0, 0x00FF00));
    EXPECT_TRUE(Shows(-30, 0, 0x000000));
}

TEST_F(DrawingTest, CamerasChooseLayersAndDrawIntoTextures) {
    Patch& left = Add({-20, 0}, {20, 20}, Red);
    left.Node().SetLayer(5);
    Add({0, 20}, {10, 10}, Green, left.Node()); // goes with its parent
    Patch& right = Add({20, 0}, {20, 20}, Blue);
    camera->SetCullingMask(1u << 0);
    Draw();
    EXPECT_TRUE(Shows(-20, 0, 0x000000));
    EXPECT_TRUE(Shows(-20, 20, 0x000000));
    EXPECT_TRUE(Shows(20, 0, 0x0000FF));

    Camera& second = AddCamera();
    second.SetDepth(1); // though it comes later, its picture is ready for the first one
    second.SetCullingMask(1u << 5);
    second.SetClearColor(White);
    second.SetTarget(std::make_shared<RenderTexture>(128, 96));
    right.texture = second.Target();
    right.size = {128, 96};
    right.color = White;
    right.Node().SetLocalPosition({0, 0});
    Draw();
    EXPECT_TRUE(Shows(-20, 0, 0xFF0000));
    EXPECT_TRUE(Shows(-20, 20, 0x00FF00));
    EXPECT_TRUE(Shows(20, 0, 0xFFFFFF));
}

TEST_F(DrawingTest, APerspectiveCameraSeesTheSameTree) {
    camera->SetOrthographic(false);
    camera->SetFieldOfView(90); // 10 before it, 20 units are as high as the window
    Add({0, 0}, {10, 10}, Red).Node().SetLocalPosition({5, 0, 0});
    Add({0, 0}, {10, 10}, Green).Node().SetLocalPosition({-10, 0, 10});
    Add({0, 0}, {10, 10}, Blue).Node().SetLocalPosition({0, 0, -20}); // behind it
    Draw();
    EXPECT_TRUE(Shows(40, 20, 0xFF0000));
    EXPECT_TRUE(Shows(-24, 8, 0x00FF00));
    EXPECT_TRUE(Shows(-24, 20, 0x000000));
}

TEST_F(DrawingTest, EqualPicturesMeetInOneBatch) {
    const auto sheet = Pixels(1, 1, {0xFFFFFFFF}), letters = Pixels(1, 1, {0xFF00FF00});
    for (int i = 0; i < 8; ++i) {
        Patch& cell = Add({i * 14.0f - 50, 0}, {12, 12}, White);
        cell.texture = sheet;
        Add({0, 0}, {6, 6}, White, cell.Node()).texture = letters;
    }
    Draw();
    EXPECT_EQ(Batches(), 2u);
    EXPECT_TRUE(Shows(-50, 0, 0x00FF00));
    EXPECT_TRUE(Shows(-46, 0, 0xFFFFFF));

    // One that lies over letters can't go below them.
    Add({0, 0}, {100, 4}, Red).texture = sheet;
    Draw();
    EXPECT_EQ(Batches(), 3u);
    EXPECT_TRUE(Shows(-50, 0, 0xFF0000));
}

TEST_F(DrawingTest, OnlyWhatIsSeenIsPaintedAndOnlyChangesAreShown) {
    Patch& list = Add({0, 0}, {0, 0}, {0, 0, 0, 0});
    for (int i = 0; i < 10000; ++i) Add({0, i * 10.0f}, {10, 10}, White, list.Node());
    Draw();
    EXPECT_LE(Display::Passes().front().list.vertices.size(), 4 * 6u);

    Patch& closed = Add({0, 0}, {20, 20}, Red);
    Patch& moving = Add({0, 0}, {20, 20}, Red, closed.Node());
    closed.Node().SetActive(false);
    Draw();
    const int64_t shown = Display::FramesShown();
    for (int i = 0; i < 5; ++i) {
        moving.Node().SetLocalPosition({i * 10.0f, 0}); // as in a window that has been closed
        Engine::Step(0.1f);
    }
    EXPECT_EQ(Display::FramesShown(), shown);
    for (const char* time : {"first", "second"}) { // it stands there already
        list.Node().SetLocalPosition({0, -50000});
        Draw();
        EXPECT_EQ(Display::FramesShown(), shown + 1) << time;
    }
    EXPECT_TRUE(Shows(0, 0, 0xFFFFFF));

    const auto film = Add({0, 0}, {20, 20}, White).texture = Pixels(1, 1, {0xFF0000FF});
    Draw();
    film->Write(0, 0, 1, 1, std::array<uint8_t, 4>{0, 0, 255, 255});
    Engine::Step(0);
    EXPECT_EQ(Display::FramesShown(), shown + 3) << "what is written to a texture shows by itself";
}

TEST_F(DrawingTest, WhileNobodyTouchesSceneryIsDrawnInEverySecondFrame) {
    const Patch& patch = Add({0, 0}, {20, 20}, Red);
    const auto countShown = [&](bool isScenery) {
        const int64_t before = Display::FramesShown();
        for (int i = 1; i <= 10; ++i) {
            const Scenery scenery(isScenery);
            patch.Node().SetLocalPosition({i * 10.0f, 0});
            Engine::Step(0.1f);
        }
        return Display::FramesShown() - before;
    };
    EXPECT_EQ(countShown(true), 10);
    Display::Rest(true);
    EXPECT_EQ(countShown(true), 5);
    EXPECT_EQ(countShown(false), 10);
    Display::Rest(false);
}

TEST_F(DrawingTest, TheFrameBeforeStaysWhileALargePictureIsDecoded) {
    constexpr int Size = 2000;
    const std::string file = Picture{Size, Size, std::vector<uint8_t>(Size * Size * 4, 255)}.ToPng();
    Add({0, 0}, {20, 20}, White);
    Draw();
    const int64_t shown = Display::FramesShown();
    Add({0, 0}, {20, 20}, Green).texture = Texture::FromFile(file);
    Engine::Step(0.01f);
    EXPECT_EQ(Display::FramesShown(), shown);
    for (int i = 0; i < 12; ++i) Engine::Step(0.01f);
    EXPECT_EQ(Display::FramesShown(), shown + 1) << "no machine is so slow that the screen stands still for long";

    Add({0, 0}, {20, 20}, Blue).texture = Texture::FromFile(file);
    Draw();
    EXPECT_TRUE(Shows(0, 0, 0x0000FF)) << "a picture of the screen waits for it";
}

TEST_F(DrawingTest, NothingIsPaintedForNobody) {
    Patch& patch = Add({0, 0}, {20, 20}, White);
    Draw();
    const int64_t shown = Display::FramesShown();
    Engine::Paused(true);
    patch.Node().SetLocalPosition({40, 0});
    Engine::Step(0.1f);
    EXPECT_EQ(Display::FramesShown(), shown);
    Engine::Paused(false);
    Draw();
    EXPECT_EQ(Display::FramesShown(), shown + 1);
    EXPECT_TRUE(Shows(40, 0, 0xFFFFFF));
}

TEST_F(DrawingTest, TheGuiPassLiesOverEverything) {
    struct Fade : Component {
        float opacity = 0.5f;
        void OnGui() override {
            ScreenPainter::ClipTo(Rect{0, 0, 64, 48});
            ScreenPainter::Fill({0, 0, 128, 96}, Red);
            ScreenPainter::ClipTo({});
            ScreenPainter::Fill({0, 0, 64, 96}, {0, 0, 0, opacity});
        }
    };
    Add({0, 0}, {128, 96}, White);
    Fade& fade = Scenode::Create("fade").Add<Fade>();
    Draw();
    EXPECT_TRUE(Shows(-20, 10, 0x808080));
    EXPECT_TRUE(Shows(-20, -10, 0x800000));
    EXPECT_TRUE(Shows(20, 0, 0xFFFFFF));
    const int64_t shown = Display::FramesShown();
    Engine::Step(0);
    EXPECT_EQ(Display::FramesShown(), shown);
    fade.opacity = 1;
    Draw();
    EXPECT_TRUE(Shows(-20, 0, 0x000000));
}

TEST_F(DrawingTest, EverythingBelowAnOpacityFadesTogether) {
    Patch& parent = Add({0, 0}, {60, 60}, Red);
    Add({0, 0}, {40, 40}, Color{0, 0, 1, 0.5f}, parent.Node());
    Add({50, 0}, {20, 20}, Green);
    Opacity& opacity = parent.Node().Add<Opacity>();
    const struct {
        float amount;
        int child, parent;
    } cases[] = {{1, 0x800080, 0xFF0000}, {0.5f, 0x600040, 0x800000}, {0, 0x000000, 0x000000}};
    for (const auto& [amount, inner, outer] : cases) {
        opacity.Set(amount);
        Draw();
        EXPECT_TRUE(Shows(5, 0, inner)) << amount;
        EXPECT_TRUE(Shows(25, 0, outer)) << amount;
        EXPECT_TRUE(Shows(50, 0, 0x00FF00)) << "its neighbour";
    }
}
