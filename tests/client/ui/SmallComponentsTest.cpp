/*
 * Checks the small interface components one by one: delayed actions, pointer listeners, dragging,
 * covers with a hole, tap effects, notch margins, template settings, word rows, picture scaling
 * and vector helpers. Most tests build a node on a canvas or load a template, feed pointers or
 * settings in, step the engine and read the result from the components. The fixture supplies the
 * templates, pictures and table from strings. Screen and device facts and the display are shared
 * by the whole process, so a test that changes them puts them back.
 */
#include "client/ui/components/Covers.h"
#include "client/ui/components/DragUIInput.h"
#include "client/ui/components/EventTriggerListener.h"
#include "client/ui/components/ExpandMethod.h"
#include "client/ui/components/SupportBehavior.h"
#include "client/ui/components/TextureScale.h"
#include "engine/device/Device.h"
#include "engine/device/Screen.h"
#include "engine/render/Display.h"
#include "engine/render/SortingGroup.h"
#include "engine/render/null/NullRenderer.h"
#include "engine/scene/Template.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Pointers.h"
#include "tests/client/ui/WindowTest.h"
#include "tests/engine/Png.h"

namespace {
class SmallComponentsTest : public WindowTest {
protected:
    SmallComponentsTest()
        : WindowTest({{"effects/spark.yaml", "kind: object"},
                      {"samples/Notice.yaml", "{ title_txt: { with: { UITextStyleComponent: { styleName: title } } },"
                                              "icon_img: { with: { ImageLoadComponent: { iconName: dot } } },"
                                              "wide_img: { sprite: wide, size: [80, 80], with: {"
                                              "  AspectFitter: { mode: WidthRules }, AspectRatioFitterHelper: ,"
                                              "  SortingGroup: { order: 1 }, LayerSort: { order: 3 } } } }"},
                      {"art/dot.png", Png(1, 1)},
                      {"art/wide.png", Png(2, 1)},
                      {"tables/client_adaptation.csv", "-\n-\n-\n-\n1,1,,,,2.17,80,0,0,-50,-1000\n"}}) {
        // With this size the canvas reaches from -960 to 960 and from -540 to 540, which Tap and
        // the area sum below count on.
        Camera::SetScreenSize({1920, 1080});
    }

    Scenode& Add(Vec2 at, Vec2 size) {
        // The canvas is made by the first Add, so m_canvas must not be used before one.
        if (!m_canvas) m_canvas = Canvas::Create("canvas");
        Scenode& node = Scenode::Create("node", m_canvas->Node());
        UIRect& rect = node.Add<UIRect>();
        rect.SetSizeDelta(size);
        rect.SetAnchoredPosition(at);
        return node;
    }
    void Tap(Vec2 at) {
        // Pointers count from a corner of the screen and nodes from its middle, so {0, 0} is
        // pushed as {960, 540}. Down and up each get a step of their own, which makes a tap last
        // 0.2 seconds.
        Pointers::Push({PointerInput::Down, at + Vec2{960, 540}});
        Engine::Step(0.1f);
        Pointers::Push({PointerInput::Up, at + Vec2{960, 540}});
        Engine::Step(0.1f);
    }
    Ref<Canvas> m_canvas;
};

class Handle : public MouseDownUp {
public:
    // Collects the events in the order of their arrival, so that one comparison checks both order
    // and number.
    std::string heard;
    void OnMouseDownEvent(const InputUIOnMouseEvent&) override { heard += "down "; }
    void OnMouseUpEvent(const InputUIOnMouseEvent&) override { heard += "up "; }
};

class Tray : public DragUIInput {
public:
    std::string heard;
    void OnBeginDragEvent(const InputUIOnBeginDragEvent&) override { heard += "begin "; }
    void OnDragEvent(const InputUIOnDragEvent&) override { heard += "drag "; }
    void OnEndDragEvent(const InputUIOnEndDragEvent&) override { heard += "end "; }
    void OnMouseDownEvent(const InputUIOnMouseEvent&) override { heard += "down "; }
    void OnMouseUpEvent(const InputUIOnMouseEvent&) override { heard += "up "; }
};
}

TEST_F(SmallComponentsTest, ActionsRunWhateverTheirNeighboursDo) {
    SupportBehavior& support = SupportBehavior::Instance();
    std::string calls;
    const auto call = [&](char name) { return [&calls, name] { calls += name; }; };
    // Kept in a variable because Remove needs the same callback that was added.
    const CallBack<> last = call('c');
    support.m_onFixedUpdate.Add(call('a'));
    // Throws in every step between two working actions. The one behind it must still run, and the
    // error is logged once a step.
    support.m_onFixedUpdate.Add([] { throw std::runtime_error("broken"); });
    support.m_onFixedUpdate.Add(last);
    support.AddCbAfter(0, call('0'));
    support.AddCbAfter(0.03f, call('3'));
    const Quiet quiet;
    // Delayed actions run after the regular ones. The first step gives a, c and 0. The second
    // reaches 0.04 seconds, past 0.03, and gives a, c and 3. The third gives only a and c.
    for (int i = 0; i < 3; ++i) Engine::Step(0.02f);
    EXPECT_EQ(calls, "ac0ac3ac");
    EXPECT_EQ(quiet.Lines(), std::vector<std::string>(3, "broken"));
    support.m_onFixedUpdate.Remove(last);
    Engine::Step(0.02f);
    EXPECT_EQ(calls, "ac0ac3aca");
}

TEST_F(SmallComponentsTest, PointersReachTheirListeners) {
    Scenode& node = Add({0, 0}, {100, 100});
    node.Add<Empty4Raycast>();
    std::string heard;
    EventTriggerListener::Get(node).onDown = [&](Scenode& own) { heard += own.Name() + " down "; };
    // Both handlers are heard later, so this Get finds the listener that the first one made.
    EventTriggerListener::Get(node).onClick = [&](Scenode&) { heard += "click "; };
    Handle& handle = node.Add<Handle>();
    handle.InitEvent("Bag@0");
    Tap({0, 0});
    // The node reaches only 50 to each side of the middle, so a tap at 200 misses it and adds
    // nothing.
    Tap({200, 0});
    EXPECT_EQ(heard, "node down click ");
    EXPECT_EQ(handle.heard, "down up ");
    // After this the component hears no pointers, though it stays on its node.
    handle.DisposeEvent();
    Tap({0, 0});
    EXPECT_EQ(handle.heard, "down up ");
}

TEST_F(SmallComponentsTest, WindowsAreDraggedAsAWhole) {
    Scenode& node = Add({0, 0}, {100, 100});
    node.Add<Empty4Raycast>();
    Tray& tray = node.Add<Tray>();
    tray.InitEvent("Tray@0");
    tray.InitEvent("Tray@0"); // hears everything once all the same
    Pointers::Push({PointerInput::Down, {960, 540}});
    // One move of 20 pixels makes the press a drag and gives both begin and drag. All three inputs
    // are handled in the single step below, and the release is heard before the end of the drag.
    Pointers::Push({PointerInput::Move, {980, 540}});
    Pointers::Push({PointerInput::Up, {980, 540}});
    Engine::Step(0);
    EXPECT_EQ(tray.heard, "down begin drag up end ");
}

TEST_F(SmallComponentsTest, CoversLeaveTheirTargetFree) {
    Display::Use(std::make_unique<NullRenderer>());
    HollowOutMask& cover = Add({0, 0}, {400, 400}).Add<HollowOutMask>();
    // The cover spans -200 to 200 across and the target 50 to 250. They share 150 by 100, which is
    // the hole expected below.
    Scenode& target = Add({150, 0}, {200, 100}); // reaches beyond the cover
    const auto painted = [] {
        Engine::Step(0);
        float surface = 0; // in canvas units
        // Adds up the areas of all triangles drawn. Each is half the cross product of two of its
        // sides, with corners divided by w and scaled to canvas units. Triangles that overlap
        // count twice, so the sum also shows that the pieces around the hole don't overlap.
        for (const Pass& pass : Display::Passes())
            for (size_t i = 0; i + 2 < pass.list.indices.size(); i += 3) {
                const auto at = [&](size_t corner) {
                    const Vertex& v = pass.list.vertices[pass.list.indices[i + corner]];
                    return Vec2{v.x / v.w * 960, v.y / v.w * 540};
                };
                const Vec2 a = at(1) - at(0), b = at(2) - at(0);
                surface += std::abs(a.x * b.y - a.y * b.x) / 2;
            }
        return std::round(surface);
    };
    EXPECT_EQ(painted(), 400 * 400);
    cover.SetTarget(*UIRect::Of(target));
    EXPECT_EQ(painted(), 400 * 400 - 150 * 100);
    // In the middle the whole target lies on the cover, so the hole grows to 200 by 100.
    target.SetLocalPosition({0, 0});
    EXPECT_EQ(painted(), 400 * 400 - 200 * 100) << "the hole goes along";
    // With its target gone the cover closes again instead of keeping the last hole.
    target.Destroy();
    EXPECT_EQ(painted(), 400 * 400);
    // Takes the renderer away again, as the display outlives the test.
    Display::Use(nullptr);
}

TEST_F(SmallComponentsTest, TapsReuseTheirEffects) {
    Scenode& node = Add({0, 0}, {1920, 1080});
    const ComponentClass& kind = *ComponentClass::Find("ScreenTapFX");
    std::unique_ptr<Scenode> made = Scenode::Build("taps");
    made->Add<UIRect>();
    // The sample is set while the node is still outside the scene, so the component has it when it
    // is adopted.
    kind.read(made->AddComponent(kind), "fxSample", "spark");
    const Scenode& taps = Scenode::Adopt(std::move(made), node);
    for (int i = 0; i < 10; ++i) Tap({static_cast<float>(i * 10), 0}); // two seconds
    // Ten taps leave at most six children, so finished effects are used again. The lower bound
    // shows that those still playing aren't taken away.
    EXPECT_LE(taps.ChildCount(), 6);
    EXPECT_GE(taps.ChildCount(), 5);
    // The last tap was at 9 * 10 = 90, and some effect must have moved there.
    EXPECT_TRUE(std::ranges::any_of(taps.Children(),
                                    [](const auto& effect) { return effect->LocalPosition() == Vec3(90, 0); }));
    // Two seconds without a tap let every effect end. They are switched off, not necessarily
    // destroyed.
    Engine::Step(2);
    EXPECT_TRUE(std::ranges::none_of(taps.Children(), [](const auto& effect) { return effect->IsActiveSelf(); }));
}

TEST_F(SmallComponentsTest, ControlsKeepAwayFromNotches) {
    const ScreenFacts before = Screen::Facts();
    Screen::SetFacts({.width = 2340, .height = 1080, .hiddenLeft = 90});
    Camera::SetScreenSize({2340, 1080});
    const auto add = [&](std::string_view kind, const char* settings) {
        Scenode& node = Add({}, {});
        // Gives the control a margin of 10 on each side, from which the expected offsets are told
        // apart.
        UIRect::Get(node).Fill(10);
        TemplateWords::ReadComponent(node, kind, ParseYaml(settings, "test"));
        return Ref(UIRect::Get(node));
    };
    const Ref<UIRect> anchored = add("SetUIAnchor", "Isretract: true"), faded = add("FringeFade", "");
    const Quiet quiet;
    Engine::Step(0);
    // The inset of 90 replaces the margin of 10 and isn't added to it. It applies on the right
    // too, although only the left is hidden, while top and bottom keep their 10.
    EXPECT_EQ(anchored->OffsetMin(), (Vec2{90, 10}));
    EXPECT_EQ(anchored->OffsetMax(), (Vec2{-90, -10}));
    EXPECT_EQ(faded->OffsetMin(), (Vec2{10, 10})) << "only where phones say so";
    // Reading the setting again on the living component brings the original margin back, so it
    // must have been remembered.
    TemplateWords::ReadComponent(anchored->Node(), "SetUIAnchor", ParseYaml("Isretract: false", "test"));
    Engine::Step(0);
    EXPECT_EQ(anchored->OffsetMin(), (Vec2{10, 10}));

    // The platform is read from shared facts, so the old one is kept and restored at the end. The
    // control is added after the switch.
    const std::string platform = std::exchange(Device::Facts().platform, "IPhonePlayer");
    const Ref<UIRect> phone = add("FringeFade", "");
    Engine::Step(0);
    // The inset here is 45 on both sides, half of what SetUIAnchor gave.
    EXPECT_EQ(phone->OffsetMin(), (Vec2{45, 10}));
    EXPECT_EQ(phone->OffsetMax(), (Vec2{-45, -10}));
    Device::Facts().platform = platform;
    Screen::SetFacts(before);
}

TEST_F(SmallComponentsTest, TemplatesSayHowTheirPartsLook) {
    Scenode& notice = ResourceManager::loadScenode("Notice")->Create();
    Engine::Step(0);
    EXPECT_EQ(notice.Get("title_txt").Get<Text>()->Style().fontStyle, FontStyle::Bold);
    EXPECT_TRUE(notice.Get("icon_img").Get<Image>()->Shown());
    // The picture is twice as wide as high and the width rules, so 80 by 80 becomes 80 by 40.
    EXPECT_EQ(UIRect::Get(notice.Get("wide_img")).Size(), (Vec2{80, 40}));
    // LayerSort asks for 3 and overrides the 1 given to the SortingGroup itself.
    EXPECT_EQ(notice.Get("wide_img").Get<SortingGroup>()->Order(), 3);
}

TEST_F(SmallComponentsTest, WordsComeOneAfterTheOtherAndAreClicked) {
    Scenode& words = ResourceManager::loadScenode("WordsGallery")->Create(Add({0, 0}, {1920, 1080}));
    Engine::Step(0);
    const auto add = [&](std::string_view speaker, std::string_view word) {
        words.FindDeep("speaker_input")->Get<InputField>()->SetText(speaker);
        words.FindDeep("word_input")->Get<InputField>()->SetText(word);
        words.FindDeep("add_btn")->Get<Button>()->Click();
    };
    add("", "灯火");
    add("潮音", "ab");
    const Scenode& row = *words.FindDeep("row_nilc");
    // Stops the test here if a row is missing, because Child(1) is read below.
    ASSERT_EQ(row.ChildCount(), 2);
    std::string logged;
    const int subscription = Log::Subscribe([&](const LogLine& line) { logged += line.text; });
    // Positions are in the world, while Tap wants canvas coordinates. Both words are tapped, but
    // only the second, which has a speaker, leaves text in the log.
    for (const auto& word : row.Children()) Tap(m_canvas->Node().ToLocal(word->Position()).XY());
    // The subscriber holds a reference to a local string and must be gone before the test returns.
    Log::Unsubscribe(subscription);
    EXPECT_EQ(logged, "ab___1");
    EXPECT_EQ(UIRect::Get(row.Child(1)).OffsetMin(), (Vec2{40, -20}));
}

TEST_F(SmallComponentsTest, PicturesTakeOtherSizes) {
    const auto grey = [](std::initializer_list<int> pixels) {
        std::vector<uint8_t> bytes;
        // Repeats each value for the four channels of its pixel, alpha included.
        for (const int pixel : pixels) bytes.insert(bytes.end(), 4, static_cast<uint8_t>(pixel));
        return bytes;
    };
    Picture picture{2, 2, grey({0, 100, 200, 40})};
    // Each of the two columns is taken twice. The one row left is the first, so 200 and 40 vanish.
    TextureScale::Point(picture, 4, 1);
    EXPECT_EQ(picture.pixels, grey({0, 0, 100, 100}));
    picture = {3, 1, grey({0, 100, 200})};
    // The samples lie at 0, 0.5, 1 and 1.5 between the three pixels, which gives 0, 50, 100 and
    // 150. The last pixel, 200, is never reached in full. Both rows come from the single one.
    TextureScale::Bilinear(picture, 4, 2);
    EXPECT_EQ(picture.pixels, grey({0, 50, 100, 150, 0, 50, 100, 150}));
    picture = {1, 1, grey({7})};
    // A single pixel has no neighbour to blend with and is simply repeated.
    TextureScale::Bilinear(picture, 3, 1);
    EXPECT_EQ(picture.pixels, grey({7, 7, 7}));
    EXPECT_THROW(TextureScale::Point(picture, 0, 1), std::runtime_error);
    picture = {};
    // An empty picture has nothing to sample, so it is refused just as a width of zero is.
    EXPECT_THROW(TextureScale::Bilinear(picture, 1, 1), std::runtime_error);
}

TEST_F(SmallComponentsTest, DirectionsTurnOnTheGround) {
    using namespace ExpandMethod;
    EXPECT_EQ(ToSaveString(Vec3{1, -0.5f, 2}), "1|-0.5|2");
    EXPECT_EQ(ToSaveString(std::vector<std::string>{"a", "b"}), "a|b");
    EXPECT_EQ(ToSaveString(std::vector<int>{}), "");
    const auto near = [](Vec3 a, Vec3 b) { return (a - b).Length() < 1e-5f; };
    // A quarter turn takes x to z and leaves the height alone.
    EXPECT_TRUE(near(Vector3RotateInXZ({1, 5, 0}, 90), {0, 5, 1}));
    // The point lies 1 along x from the pivot {2, 0, 1} and ends 1 below it along z. This turns
    // the opposite way to Vector3RotateInXZ for the same 90, and the height 5 is again kept.
    EXPECT_TRUE(near(PostionRotateInXZ({3, 5, 1}, {2, 0, 1}, 90), {2, 5, 0}));
    // The angle has a direction and runs from 0 up towards 360. Exchanging the two vectors turns
    // 270 into 90.
    EXPECT_NEAR(GetRotationAngle({1, 0, 0}, {0, 0, 1}), 270, 1e-3f);
    EXPECT_NEAR(GetRotationAngle({0, 0, 1}, {1, 0, 0}), 90, 1e-3f);
    EXPECT_EQ(GetRotationAngle({1, 0, 0}, {1, 0, 0}), 0);
}
