#include "client/time/StagelBehaviour.h"
#include "client/time/GlobalLogicManager.h"
#include "tests/client/ClientTest.h"

namespace {
using StagelBehaviourTest = ClientTest;

std::string s_calls;

class Worker : public StagelBehaviourExtend {
public:
    std::function<void()> work;
    void OnUpdate() override {
        s_calls += std::to_string(callLevel);
        if (work) work();
    }
};

Worker& Make(int level) {
    Worker& worker = Scenode::Create("worker").Add<Worker>();
    worker.callLevel = level;
    return worker;
}

struct Weather : IApplicationGlobalLogic {
    void Init() override { throw std::runtime_error("no sky"); }
    void Update() override {
        s_calls += 'w';
        throw std::runtime_error("storm");
    }
};
struct Tides : IApplicationGlobalLogic {
    void Update() override { s_calls += 't'; }
};
const bool s_registered = Registry<IApplicationGlobalLogic>::Add<Weather>("Weather") &&
                          Registry<IApplicationGlobalLogic>::Add<Tides>("Tides");

std::string CallsOfAFrame() {
    s_calls.clear();
    Engine::Step(0.01f);
    return s_calls;
}
}

TEST_F(StagelBehaviourTest, CallsByLevelWhateverComesAndGoes) {
    Worker& third = Make(3);
    Worker& first = Make(1);
    Make(2);
    first.SetEnabled(false);
    first.SetEnabled(true);
    EXPECT_EQ(CallsOfAFrame(), "123");

    first.work = [&] {
        first.work = nullptr;
        Make(0);
        first.Node().Destroy();
        throw std::runtime_error("the others go on");
    };
    const Quiet quiet;
    EXPECT_EQ(CallsOfAFrame(), "1230");
    third.SetEnabled(false);
    EXPECT_EQ(CallsOfAFrame(), "023") << "only its end takes a component out";
}

TEST_F(StagelBehaviourTest, GlobalLogicsRunWhateverTheOthersDo) {
    const Quiet quiet;
    ApplicationManager::Start(ApplicationSettings{.m_globalLogic = {"Weather", "Tides"}});
    EXPECT_EQ(CallsOfAFrame(), "wt");
    EXPECT_EQ(std::ranges::count(quiet.Lines(), "Weather: no sky"), 1);
    EXPECT_EQ(quiet.Lines().back(), "Weather: storm");
    EXPECT_NO_THROW(GlobalLogicManager::GetLogic<Weather>());
    EXPECT_THROW(GlobalLogicManager::InitLogic("Tides"), std::runtime_error);
    EXPECT_THROW(GlobalLogicManager::GetLogic("Rain"), std::runtime_error);
}
