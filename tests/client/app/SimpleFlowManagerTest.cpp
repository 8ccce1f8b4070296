#include "client/app/SimpleFlowManager.h"
#include "tests/client/ClientTest.h"

namespace {
using SimpleFlowManagerTest = ClientTest;

struct Count : FlowItemBase {
    int starts = 0;
    void OnFlowStart(const Paras&) override {
        ++starts;
        Finish(starts > 1 ? "twice" : "");
    }
};
}

TEST_F(SimpleFlowManagerTest, RunsTheStepThatItIsTold) {
    const Quiet quiet;
    SimpleFlowManager flow;
    Count& count = flow.AddFlowItem(std::make_unique<Count>());
    std::string finished;
    flow.OnFinished.Add([&](FlowItemBase& item, const std::string& error) { finished += item.Name() + error + ";"; });
    flow.RunFlowItem("Nobody");
    flow.RunFlowItem<Count>();
    flow.RunFlowItem<Count>();
    flow.RunFlowItem<Count>(true);
    EXPECT_EQ(count.starts, 2);
    count.Enable = false;
    flow.RunFlowItem<Count>(true);
    EXPECT_EQ(finished, Str(count.Name(), ";", count.Name(), "twice;", count.Name(), ";"));
    EXPECT_EQ(quiet.Lines(), std::vector<std::string>{"No Flow Item：Nobody"});
    flow.SetVariable("speed", 3);
    EXPECT_EQ(flow.GetVariable<int>("speed"), 3);
    EXPECT_EQ(flow.GetVariable<std::string>("missing"), "");
    EXPECT_THROW(flow.GetVariable<float>("speed"), std::bad_any_cast);
}

TEST_F(SimpleFlowManagerTest, StepsMayBeReplacedAsTheyEnd) {
    const Quiet quiet;
    SimpleFlowManager flow;
    flow.AddFlowItem(std::make_unique<Count>());
    int ends = 0;
    flow.OnFinished.Add([&] {
        if (++ends > 1) return;
        flow.AddFlowItem(std::make_unique<Count>());
        flow.RunFlowItem<Count>(); // another one than the present
    });
    flow.RunFlowItem<Count>();
    EXPECT_EQ(ends, 2);
    EXPECT_EQ(flow.GetFlowItem<Count>()->starts, 1);
}
