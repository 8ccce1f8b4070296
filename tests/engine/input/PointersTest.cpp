#include "engine/render/SortingGroup.h"
#include "engine/ui/Button.h"
#include "engine/ui/Mask.h"
#include "tests/engine/ui/UITest.h"

namespace {
/// Writes down which acts reach it.
class Diary : public Component, public PointerTarget {
public:
    static inline std::string s_text;
    std::vector<PointerAct> wanted;
    bool Wants(PointerAct act) const override { return std::ranges::count(wanted, act) > 0; }
    void OnPointer(const PointerEvent& event) override {
        s_text += Str(s_text.empty() ? "" : " ", Node().Name(), ".", EnumName(event.act));
    }
    static std::string Take() { return std::exchange(s_text, {}); }
};

using Act = PointerAct;

class PointersTest : public UITest {
protected:
    static void Listen(Scenode& node, std::vector<PointerAct> acts) { node.Add<Diary>().wanted = std::move(acts); }
    std::string NamesAt(Vec2 at) {
        std::string names;
        for (const Hit& hit : HitsAt(at + Vec2{960, 540})) names += hit.node->Name() + " ";
        return names;
    }
};
}

TEST_F(PointersTest, FindsWhatLiesOnTopFirst) {
    Scenode& back = AddImage("back", {0, 0}, {400, 400});
    AddImage("inner", {100, 0}, {50, 50}, back);
    Scenode& front = AddImage("front", {100, 0}, {20, 20});
    Scenode& turned = AddImage("turned", {-100, 0}, {100, 10});
    turned.SetLocalEuler({0, 0, 90});
    Scenode& mirrored = AddImage("mirrored", {0, -100}, {40, 40});
    mirrored.SetLocalRotation({0, 1, 0, 0});
    Scenode& flat = AddImage("flat", {0, 100}, {40, 40});
    flat.SetLocalScale({1, 1, 0});
    AddImage("on_flat", {10, 0}, {10, 10}, flat);
    Scenode& guide = Canvas::Create("guide", 6, 1).Node();
    Scenode& mask = AddImage("guide_mask", {0, 300}, {2000, 100}, guide);
    AddImage("below_guide", {0, 300}, {100, 100});

    EXPECT_EQ(NamesAt({0, 0}), "back ");
    EXPECT_EQ(NamesAt({100, 0}), "front inner back ");
    EXPECT_EQ(NamesAt({-100, 40}), "turned back ");
    EXPECT_EQ(NamesAt({-60, 0}), "back ");
    EXPECT_EQ(NamesAt({0, -100}), "mirrored back ");
    EXPECT_EQ(NamesAt({10, 100}), "on_flat flat back ");
    EXPECT_EQ(NamesAt({0, 300}), "guide_mask below_guide ");
    mask.Get<Image>()->SetHitTarget(false);
    front.SetActive(false);
    EXPECT_EQ(NamesAt({0, 300}), "below_guide ");
    EXPECT_EQ(NamesAt({100, 0}), "inner back ");

    // A group that changes no order leaves what comes after it on top.
    front.SetActive(true);
    back.Add<SortingGroup>();
    EXPECT_EQ(NamesAt({100, 0}), "front inner back ");
    back.Get<SortingGroup>()->Set("", 1);
    EXPECT_EQ(NamesAt({100, 0}), "inner back front ");

    // A mask is flat, but not all that stands in it: this page faces the screen again.
    Scenode& door = AddImage("door", {0, -400}, {400, 100});
    door.Add<Mask>();
    door.SetLocalEuler({0, 45, 0});
    AddImage("page", {0, 0}, {100, 50}, door).SetLocalEuler({0, -45, 0});
    EXPECT_EQ(NamesAt({45, -400}), "page door ");
}

TEST_F(PointersTest, ActsReachTheNearestObjectThatWantsThem) {
    Scenode& list = AddImage("list", {0, 0}, {400, 400});
    Scenode& cell = AddImage("cell", {0, 0}, {100, 100}, list);
    AddImage("icon", {0, 0}, {50, 50}, cell);
    Listen(list, {Act::BeginDrag, Act::Drag, Act::EndDrag, Act::Wheel, Act::Click});
    Listen(cell, {Act::Enter, Act::Exit, Act::Down, Act::Up, Act::Click});

    Push(PointerInput::Move, {0, 0});
    EXPECT_EQ(Diary::Take(), "cell.Enter");
    Click({0, 0});
    EXPECT_EQ(Diary::Take(), "cell.Down cell.Up cell.Click");
    // A slip of the finger is still a click; a drag belongs to the list and ends the press.
    Push(PointerInput::Down, {0, 0});
    Push(PointerInput::Move, {5, 0});
    Push(PointerInput::Up, {5, 0});
    EXPECT_EQ(Diary::Take(), "cell.Down cell.Up cell.Click");
    Push(PointerInput::Down, {0, 0});
    Push(PointerInput::Move, {0, 30});
    Push(PointerInput::Up, {0, 30});
    EXPECT_EQ(Diary::Take(), "cell.Down cell.Up list.BeginDrag list.Drag list.EndDrag");
    // Released over something else, it clicks nothing.
    Listen(AddImage("next", {100, 0}, {100, 100}, list), {Act::Click});
    Push(PointerInput::Down, {48, 0});
    Push(PointerInput::Up, {52, 0});
    EXPECT_EQ(Diary::Take(), "cell.Down cell.Exit cell.Up");
    // So it does when something has come over it meanwhile.
    Push(PointerInput::Down, {0, 0});
    Scenode& prompt = AddImage("prompt", {0, 0}, {400, 400});
    Push(PointerInput::Up, {0, 0});
    EXPECT_EQ(Diary::Take(), "cell.Enter cell.Down cell.Exit cell.Up");
    prompt.Destroy();
    // Two fingers at once.
    Push(PointerInput::Down, {0, 0}, 1);
    Push(PointerInput::Down, {100, 0}, 2);
    Push(PointerInput::Up, {0, 0}, 1);
    Push(PointerInput::Up, {100, 0}, 2);
    EXPECT_EQ(Diary::Take(), "cell.Enter cell.Down cell.Up cell.Click next.Click");
}

TEST_F(PointersTest, APressWhoseReleaseGotLostEndsWithTheNextWithoutAClick) {
    Listen(AddImage("first", {-100, 0}, {50, 50}), {Act::Down, Act::Up, Act::Click});
    Listen(AddImage("second", {100, 0}, {50, 50}), {Act::Down, Act::Up, Act::Click});
    Push(PointerInput::Down, {-100, 0});
    Push(PointerInput::Down, {100, 0});
    Push(PointerInput::Up, {100, 0});
    EXPECT_EQ(Diary::Take(), "first.Down first.Up second.Down second.Up second.Click");
}

TEST_F(PointersTest, NothingStaysPressedInAWindowWithoutTheFocus) {
    Listen(AddImage("knob", {0, 0}, {400, 100}), {Act::BeginDrag, Act::Drag, Act::EndDrag});
    Listen(AddImage("button", {0, 300}, {100, 100}), {Act::Down, Act::Up, Act::Click});
    Push(PointerInput::Down, {0, 0});
    Push(PointerInput::Move, {50, 0});
    Push(PointerInput::Down, {0, 300}, 1);
    Diary::Take();
    Pointers::Push({PointerInput::Down, Vec2{0, 300} + Vec2{960, 540}, 2}); // in the same frame
    Engine::Focused(false);
    Engine::Step(0.02f);
    EXPECT_EQ(Diary::Take(), "button.Down knob.EndDrag button.Up button.Up");
    Engine::Focused(true);
    Push(PointerInput::Move, {100, 0});
    Push(PointerInput::Up, {100, 0});
    EXPECT_EQ(Diary::Take(), "");
}

TEST_F(PointersTest, TheSwitchLetsGoOfEverything) {
    Scenode& box = AddImage("box", {0, 0}, {100, 100});
    Listen(box, {Act::Down, Act::Up, Act::Click});
    Push(PointerInput::Down, {0, 0});
    Pointers::SetEnabled(false);
    EXPECT_EQ(Diary::Take(), "box.Down box.Up");
    Push(PointerInput::Up, {0, 0});
    Click({0, 0});
    Pointers::SetEnabled(true);
    EXPECT_EQ(Diary::Take(), "");
    Click({0, 0});
    EXPECT_EQ(Diary::Take(), "box.Down box.Up box.Click");
}

TEST_F(PointersTest, ButtonsCallWhoeverListenedWhenTheyWereClicked) {
    Scenode& node = AddImage("prompt", {0, 0}, {100, 100});
    Button& button = node.Add<Button>();
    std::string heard;
    const auto listen = [&](std::string name) { return [&heard, name = std::move(name)] { heard += name + " "; }; };
    // The first listener closes the box, which drops all of them; a reopened box brings its own.
    button.Clicked.Add([&] {
        heard += "close ";
        button.Clicked.Clear();
        button.Clicked.Add(listen("reopened"));
    });
    button.Clicked.Add(listen("action"));
    Click({0, 0});
    EXPECT_EQ(heard, "close action ");
    heard.clear();
    button.AddListenerOne(listen("one"));
    button.AddListenerOne(listen("other"));
    Click({0, 0});
    EXPECT_EQ(heard, "other ");
    heard.clear();
    button.SetInteractable(false);
    Click({0, 0});
    EXPECT_EQ(heard, "");
}
