#include "engine/device/Web.h"
#include "game/login/servers/SelectServerFlowItem.h"
#include "tests/client/ClientTest.h"
#include "tests/client/ContentAssets.h"
#include "tests/engine/Quiet.h"
#include "tests/engine/Wait.h"

namespace {
/// The last step before the login, with a server that has one table.
class SelectServerTest : public ClientTest {
protected:
    SelectServerTest() {
        Web::ReplaceNetwork([this](const WebAsk&) {
            ++m_asked;
            return m_table.empty() ? throw std::runtime_error("404") : m_table;
        });
    }
    ~SelectServerTest() override { Web::ReplaceNetwork(nullptr); }

    /// The keys of the servers that it chose, or how it ended without one.
    std::string Run(AppMode mode = AppMode::Release) {
        Engine::Reset();
        ApplicationManager::Start({.m_AppMode = mode});
        m_asked = 0;
        SimpleFlowManager flow;
        std::string chosen, end = "not yet";
        flow.OnFinished.Add([&](FlowItemBase&, const std::string& error) { end = error; });
        auto& step = flow.AddFlowItem(std::make_unique<SelectServerFlowItem>());
        step.OnSelectServerCompleted = [&](const SelectNetworkData& server) { chosen += server.m_key; };
        step.OnSelectServerLocal = m_chooser;
        flow.SetVariable("GameServerAreaData", GameServerAreaData{});
        flow.RunFlowItem<SelectServerFlowItem>();
        m_took = 0;
        for (; end == "not yet" && m_took < 30; m_took += 0.05f) Wait(0.05f);
        return chosen + end;
    }

    const ContentAssets m_assets;
    const Quiet m_quiet;
    std::string m_table;
    CallBack<SelectServerFlowItem::ServerCallBack> m_chooser;
    int m_asked = 0;
    float m_took = 0; // seconds
};
}

TEST_F(SelectServerTest, OneOfThoseThatServeTheChannelAndTheVersion) {
    m_table = "key\tserverIP\tdescription\tport\tandroidVersion\tiosVersion\tchannel\tstandaloneVersion\n"
              "default\tip\tnull\t1\tnull\tnull\tnull\tnull\n"
              "old\t\t\t\t0.9\t\tGameCenter\t1.0\n"
              "iphones\t\t\t\t\t1.0\tGameCenter\t\n"
              "others\t\t\t\t1.0\t\tOther\t\n"
              "A\t\t\t\t1.0|1.1\t\tOther|GameCenter\t\n"
              "B\t\t\t\t1.0\t\tGameCenter\t\n";
    std::map<std::string, int> counts;
    for (int i = 0; i < 40; ++i) ++counts[Run()];
    EXPECT_EQ(counts.size(), 2u);
    EXPECT_GT(counts["A"], 5);
    EXPECT_GT(counts["B"], 5);
}

TEST_F(SelectServerTest, WithoutOneTheClientsOwnTableKnowsWhere) {
    EXPECT_EQ(Run(), "3");
    EXPECT_EQ(m_asked, 10);
    EXPECT_GT(m_took, 10) << "a server that starts anew needs some seconds";
    m_table = "key\tserverIP\n";
    EXPECT_EQ(Run(), "3");
    EXPECT_EQ(m_asked, 1);
}

TEST_F(SelectServerTest, DevelopersChooseForThemselves) {
    EXPECT_EQ(Run(AppMode::QA), "not yet");
    m_chooser = [](const SelectServerFlowItem::ServerCallBack& choose) {
        SelectNetworkData mine;
        mine.m_key = "mine";
        choose(mine);
    };
    EXPECT_EQ(Run(AppMode::QA), "mine");
    EXPECT_EQ(m_asked, 0);
}
