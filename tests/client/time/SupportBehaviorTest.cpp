#include "client/time/SupportBehavior.h"
#include "tests/client/ClientTest.h"

namespace {
using SupportBehaviorTest = ClientTest;
}

TEST_F(SupportBehaviorTest, ActionsRunWhateverTheirNeighboursDo) {
    SupportBehavior& support = SupportBehavior::Instance();
    std::string calls;
    const auto call = [&](char name) { return [&calls, name] { calls += name; }; };
    const CallBack<> last = call('c');
    support.m_onFixedUpdate.Add(call('a'));
    support.m_onFixedUpdate.Add([] { throw std::runtime_error("broken"); });
    support.m_onFixedUpdate.Add(last);
    support.AddCbAfter(0, call('0'));
    support.AddCbAfter(0.03f, call('3'));
    const Quiet quiet;
    for (int i = 0; i < 3; ++i) Engine::Step(0.02f);
    EXPECT_EQ(calls, "ac0ac3ac");
    EXPECT_EQ(quiet.Lines(), std::vector<std::string>(3, "delayed call: broken"));
    support.m_onFixedUpdate.Remove(last);
    Engine::Step(0.02f);
    EXPECT_EQ(calls, "ac0ac3aca");
}
