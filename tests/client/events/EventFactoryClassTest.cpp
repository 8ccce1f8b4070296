/*
 * Adds, calls and removes listeners under event numbers, both through the typed codes of
 * EventFactoryClass and through EventCenter, which takes a bare number and the argument types.
 * Both reach the same listeners, and the first listener of a number settles which arguments it
 * carries until the last one is removed.
 */
#include "client/events/EventFactoryClass.h"
#include "tests/client/ClientTest.h"
#include "tests/engine/Failure.h"

namespace {
using EventFactoryClassTest = ClientTest;

constexpr EventCode<std::string> Said{1};
// Two names with one number, so a broadcast of either reaches the listeners of both.
constexpr EventCode<> Paid{2}, Spent{2};

struct Screen : Tracked {
    std::string heard;
    void Prompt(const std::string& text) { heard += text; }
    void Refresh() { heard += '.'; }
};
}

TEST_F(EventFactoryClassTest, TellsAllListenersOfACode) {
    Screen screen;
    EventFactoryClass::Broadcast(Said, "nobody hears it");
    EventFactoryClass::AddListener(Said, {screen, &Screen::Prompt});
    // A listener may take no arguments even though the code carries a string.
    EventFactoryClass::AddListener(Said, {screen, &Screen::Refresh});
    EventFactoryClass::AddListener(Paid, {screen, &Screen::Refresh});
    {
        Screen brief;
        // The lambda writes to brief, which is gone after this block. The listener is bound to
        // that object, so the later broadcast must pass it over.
        EventFactoryClass::AddListener(Spent, {&brief, [&] { brief.heard = "gone"; }});
    }
    EventFactoryClass::Broadcast(Said, "a");
    EventFactoryClass::RemoveListener(Said, {screen, &Screen::Prompt});
    EventFactoryClass::Broadcast(Said, "b");
    EventFactoryClass::Broadcast(Spent); // another name of the same code
    // Prompt adds the a, Refresh a dot for each of the two Said broadcasts, and the listener under
    // Paid the third dot.
    EXPECT_EQ(screen.heard, "a...");
}

TEST_F(EventFactoryClassTest, ListenersMayLeaveWhileTheyAreDestroyed) {
    struct Bag : Component {
        void OnEnable() override { EventFactoryClass::AddListener(Spent, {*this, &Bag::Refresh}); }
        void OnDisable() override { EventFactoryClass::RemoveListener(Spent, {*this, &Bag::Refresh}); }
        void Refresh() {}
    };
    const Quiet quiet;
    Scenode& window = Scenode::Create("window");
    for (int i = 0; i < 2; ++i) Scenode::Create("bag", window).Add<Bag>();
    window.Destroy();
    Engine::Step(0);
    EXPECT_EQ(quiet.Lines(), std::vector<std::string>());
    // Adding a listener with other arguments throws while the number is in use, so this passes
    // only if both bags have left.
    EXPECT_NO_THROW(EventCenter::AddListener<int>(Spent.number, [] {}));
}

TEST_F(EventFactoryClassTest, RefusesOtherArgumentsThanTheCodeHas) {
    int calls = 0;
    const EventListener<> count = [&] { ++calls; };
    EventCenter::AddListener<>(9, count);
    EXPECT_EQ(
        Failure([&] { EventCenter::AddListener<float>(9, count); }),
        "尝试为事件9添加不同类型的委托，当前事件对应的的委托是EventCallBack<>，要添加的委托类型是EventCallBack<float>");
    EXPECT_EQ(Failure([&] { EventCenter::Broadcast<int>(9, 1); }), "广播事件错误:事件9对应的委托具有不同类型");
    EXPECT_EQ(Failure([&] { EventCenter::RemoveListener<int>(9, count); }),
              "移除监听错误:尝试为事件9移除不同类型的委托，当前委托类型为EventCallBack<>,"
              "要移除的委托的类型为EventCallBack<int>");
    EXPECT_EQ(calls, 0);
    EventCenter::Broadcast<>(9);
    EventCenter::RemoveListener<>(9, count);
    // With its last listener gone the number is unknown: removing from it throws, while
    // broadcasting to it is silent.
    EXPECT_EQ(Failure([&] { EventCenter::RemoveListener<>(9, count); }), "移除监听错误:没有事件码9");
    EventCenter::Broadcast<>(9);
    EXPECT_EQ(calls, 1);
}
