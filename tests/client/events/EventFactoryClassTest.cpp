#include "client/events/EventFactoryClass.h"
#include "game/heroes/HeroEvents.h"
#include "game/player/PlayerEvents.h"
#include "tests/client/ClientTest.h"
#include "tests/engine/Failure.h"

namespace {
using EventFactoryClassTest = ClientTest;

struct Screen : Tracked {
    std::string heard;
    void Prompt(const std::string& text) { heard += text; }
    void Refresh() { heard += '.'; }
};
}

TEST_F(EventFactoryClassTest, TellsAllListenersOfACode) {
    Screen screen;
    EventFactoryClass::Broadcast(OP_CARD_PROMPT, "nobody hears it");
    EventFactoryClass::AddListener(OP_CARD_PROMPT, {screen, &Screen::Prompt});
    EventFactoryClass::AddListener(OP_CARD_PROMPT, {screen, &Screen::Refresh});
    EventFactoryClass::AddListener(OP_CHANGE_HERORESOLVE, {screen, &Screen::Refresh});
    {
        Screen brief;
        EventFactoryClass::AddListener(OP_CHANGE_DIAMOND, {&brief, [&] { brief.heard = "gone"; }});
    }
    EventFactoryClass::Broadcast(OP_CARD_PROMPT, "a");
    EventFactoryClass::RemoveListener(OP_CARD_PROMPT, {screen, &Screen::Prompt});
    EventFactoryClass::Broadcast(OP_CARD_PROMPT, "b");
    EventFactoryClass::Broadcast(OP_CHANGE_DIAMOND); // another name of the same code
    EXPECT_EQ(screen.heard, "a...");
}

TEST_F(EventFactoryClassTest, ListenersMayLeaveWithTheirLastBreath) {
    struct Bag : Component {
        void OnEnable() override { EventFactoryClass::AddListener(OP_CHANGE_DIAMOND, {*this, &Bag::Refresh}); }
        void OnDisable() override { EventFactoryClass::RemoveListener(OP_CHANGE_DIAMOND, {*this, &Bag::Refresh}); }
        void Refresh() {}
    };
    const Quiet quiet;
    Scenode& window = Scenode::Create("window");
    for (int i = 0; i < 2; ++i) Scenode::Create("bag", window).Add<Bag>();
    window.Destroy();
    Engine::Step(0);
    EXPECT_EQ(quiet.Lines(), std::vector<std::string>());
    EXPECT_NO_THROW(EventCenter::AddListener<int>(OP_CHANGE_DIAMOND.number, [] {}));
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
    EXPECT_EQ(Failure([&] { EventCenter::RemoveListener<>(9, count); }), "移除监听错误:没有事件码9");
    EventCenter::Broadcast<>(9);
    EXPECT_EQ(calls, 1);
}
