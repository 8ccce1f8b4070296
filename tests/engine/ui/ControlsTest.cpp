#include "engine/scene/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "tests/engine/ui/UITest.h"

namespace {
class ControlsTest : public UITest {
protected:
    std::string Heard() { return std::exchange(m_heard, {}); }
    std::string m_heard;
};
}

TEST_F(ControlsTest, TheOldToggleSaysOffBeforeTheNewOneSaysOn) {
    const ToggleGroup& group = canvas->Node().Add<ToggleGroup>();
    std::array<Ref<Toggle>, 3> toggles;
    for (int i = 0; i < 3; ++i) {
        toggles[i] = AddImage(Str("t", i), {i * 100.0f, 0}, {50, 50}).Add<Toggle>();
        toggles[i]->Changed.Add([this, i](bool on) { m_heard += Str(i, on ? "+ " : "- "); });
    }
    struct Case {
        const char* what;
        std::function<void()> act;
        const char* heard;
        int current;
    };
    for (const Case& c : {
             Case{"first", [&] { toggles[0]->SetOn(true); }, "0+ ", 0},
             Case{"again", [&] { toggles[0]->SetOn(true); }, "", 0},
             Case{"other by code", [&] { toggles[1]->SetOn(true); }, "0- 1+ ", 1},
             Case{"other by hand",
                  [&] {
                      Click({200, 0});
                  },
                  "1- 2+ ", 2},
             Case{"one stays on",
                  [&] {
                      Click({200, 0});
                  },
                  "", 2},
         }) {
        SCOPED_TRACE(c.what);
        c.act();
        EXPECT_EQ(Heard(), c.heard);
        EXPECT_EQ(group.Current(), toggles[c.current]);
    }
}

TEST_F(ControlsTest, WhoHearsOfAChoiceMayChooseAnother) {
    const ToggleGroup& group = canvas->Node().Add<ToggleGroup>();
    std::array<Ref<Toggle>, 3> toggles;
    for (Ref<Toggle>& toggle : toggles) toggle = AddImage("toggle", {0, 0}, {50, 50}).Add<Toggle>();
    toggles[0]->SetOn(true);
    toggles[0]->Changed.Add([&](bool) { toggles[2]->SetOn(true); });
    toggles[1]->SetOn(true);
    EXPECT_EQ(group.Current(), toggles[2]);
}

TEST_F(ControlsTest, WhoJoinsAGroupLeavesItsChoiceAlone) {
    const Ref<ToggleGroup> group = canvas->Node().Add<ToggleGroup>();
    Toggle& first = AddImage("first", {0, 0}, {50, 50}).Add<Toggle>();
    first.SetOn(true);
    const Ref<Toggle> copy = first.Node().Clone(canvas->Node()).Get<Toggle>();
    EXPECT_FALSE(copy->IsOn());
    EXPECT_EQ(group->Current(), Ref(first));
}

TEST_F(ControlsTest, SlidersTellOfRealChangesOnly) {
    const auto text = Template::Parse("{ kind: image, size: [200, 20], knob: {}, "
                                      "with: { Slider: { max: 10, whole: true, knob: knob } } }",
                                      "volume.yaml");
    Slider& slider = *text->Create(canvas->Node()).Get<Slider>();
    slider.Changed.Add([this](float value) { m_heard += Str(value, " "); });
    for (const float value : {3.2f, 3.0f, -5.0f, 0.0f, 99.0f, std::nanf("")}) slider.SetValue(value);
    EXPECT_EQ(Heard(), "3 0 10 0 ");
    Push(PointerInput::Down, {-50, 0}); // a quarter of the way
    Push(PointerInput::Move, {20, 0});
    Push(PointerInput::Move, {21, 0});
    Push(PointerInput::Up, {500, 0});
    EXPECT_EQ(Heard(), "3 6 10 ");
}

TEST_F(ControlsTest, AScrollbarsThumbStaysUnderTheFinger) {
    const auto text = Template::Parse("{ kind: image, size: [20, 200], thumb: {}, "
                                      "with: { Scrollbar: { viewPart: 0.5, thumb: thumb } } }",
                                      "bar.yaml");
    const Scrollbar& bar = *text->Create(canvas->Node()).Get<Scrollbar>();
    Push(PointerInput::Down, {0, -25});
    EXPECT_NEAR(bar.Value(), 0, 0.001f);
    Push(PointerInput::Move, {0, 25});
    Push(PointerInput::Up, {0, 25});
    EXPECT_NEAR(bar.Value(), 0.5f, 0.001f);
    Push(PointerInput::Down, {0, 60});
    EXPECT_NEAR(bar.Value(), 1, 0.001f) << "a press beside the thumb brings its middle there";
}

TEST_F(ControlsTest, TemplatesWireButtonsForGood) {
    std::string calls;
    TemplateActions::Add("test_open", [&](Scenode& sender, const Value& what) {
        calls += Str(sender.Name(), " opens ", *what.As<std::string>(), "; ");
    });
    const auto text = Template::Parse("shop_btn: { click: { test_open: ShopWindow } }", "main.yaml");
    Button& button = *text->Create(canvas->Node()).Get("shop_btn").Get<Button>();
    button.AddListenerOne([&] { calls += "code; "; });
    button.Clicked.Clear();
    Click({0, 0});
    EXPECT_EQ(calls, "shop_btn opens ShopWindow; ");
    EXPECT_EQ(button.Clicked.TemplateListenerCount(), 1);
}

TEST_F(ControlsTest, PressedControlsShowIt) {
    const auto text = Template::Parse("a_btn: { press_shift: [0, -5], label: { at: [0, 3] } }", "main.yaml");
    Scenode& node = text->Create(canvas->Node()).Get("a_btn");
    const Scenode& label = node.Get("label");
    Push(PointerInput::Down, {0, 0});
    EXPECT_EQ(label.LocalPosition(), Vec3(0, -2));
    EXPECT_EQ(node.Clone(canvas->Node()).Get("label").LocalPosition(), Vec3(0, 3)) << "nobody presses the copy";
    const Scenode& badge = Add("badge", {7, 7}, {10, 10}, node); // comes while it is pressed
    node.SetActive(false);                                       // as when its own press closes the window
    EXPECT_EQ(label.LocalPosition(), Vec3(0, 3));
    EXPECT_EQ(badge.LocalPosition(), Vec3(7, 7));
}

TEST_F(ControlsTest, ACellGivesWayUnderItsInvisibleButton) {
    const auto text = Template::Parse("cell: { size: [100, 100], scale: 2, tap_btn: { fill: true } }", "main.yaml");
    Scenode& cell = text->Create(canvas->Node()).Get("cell");
    Push(PointerInput::Down, {0, 0});
    EXPECT_LT(cell.LocalScale().x, 2);
    Push(PointerInput::Up, {0, 0});
    EXPECT_EQ(cell.LocalScale().x, 2);
    Push(PointerInput::Down, {0, 0});
    cell.SetLocalScale({3, 3, 1});
    Push(PointerInput::Up, {0, 0});
    EXPECT_EQ(cell.LocalScale().x, 3) << "somebody else has given it another size";
}
