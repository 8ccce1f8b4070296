/*
 * Presses and releases a LongPressAcceptor over simulated frames and checks which events its
 * listener reports and when.
 */
#include "client/input/InputAcceptors.h"
#include "client/input/InputUIEventProxy.h"
#include "tests/client/ClientTest.h"

namespace {
using InputAcceptorsTest = ClientTest;
}

TEST_F(InputAcceptorsTest, ALongPressIsReportedOnceAndOnlyWhenItLasts) {
    LongPressAcceptor& acceptor = Scenode::Create("card").Add<LongPressAcceptor>();
    std::string reports;
    InputEventRegisterInfo listener =
        InputUIEventProxy::GetLongPressListener(acceptor, "Bag", "card", "", [&](const InputUILongPressEvent& event) {
            reports += Str(EnumName(event.m_type), ' ');
        });
    listener.AddListener();
    const auto hold = [&](int tenths) {
        reports.clear();
        acceptor.OnPointer({.act = PointerAct::Down});
        while (tenths-- > 0) Engine::Step(0.1f);
        acceptor.OnPointer({.act = PointerAct::Up});
        // Two more seconds after the release show that no long press arrives late.
        Engine::Step(2);
        return reports;
    };
    EXPECT_EQ(hold(9), "PressDown PressUp ");
    // 0.9 seconds are too short, while 2.5 seconds give one LongPress and not a series.
    EXPECT_EQ(hold(25), "PressDown LongPress PressUp ");
    acceptor.OnPointer({.act = PointerAct::Down});
    acceptor.Node().SetActive(false);
    // Switching off and on again must forget the press, or the two seconds below would report it.
    acceptor.Node().SetActive(true);
    reports.clear();
    Engine::Step(2);
    EXPECT_EQ(reports, "") << "who was switched off is no longer pressed";
}
