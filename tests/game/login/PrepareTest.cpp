#include "client/states/ApplicationStatusManager.h"
#include "client/ui/common/UIPromptPopWindow.h"
#include "client/update/HotupdateFlowItem.h"
#include "client/update/PreLoadResFlowItem.h"
#include "engine/device/Web.h"
#include "engine/ui/Button.h"
#include "game/login/GamePrepareFlowController.h"
#include "game/login/servers/GameServers.h"
#include "tests/client/ClientTest.h"
#include "tests/client/ContentAssets.h"

namespace {
/// The way to the login, with a server that knows where the channel "GameCenter" finds updates.
class PrepareTest : public ClientTest {
protected:
    PrepareTest() {
        Web::ReplaceNetwork([this](const WebAsk& ask) {
            m_asked.push_back(ask.address);
            const auto found = m_server.find(ask.address);
            return found != m_server.end() ? found->second : throw std::runtime_error("404");
        });
    }
    ~PrepareTest() override {
        Web::ReplaceNetwork(nullptr);
        Launch::SetOption("servers", std::nullopt);
    }

    static void Start(bool useBundles) {
        Engine::Reset();
        ApplicationManager::Start(ApplicationSettings{.m_useAssetsBundle = useBundles});
    }
    void HaveServers() {
        Launch::SetOption("servers", "http://here/cfg/servers.txt");
        m_server["http://here/cfg/servers.txt"] = Regions;
        m_server["http://here/select"] = "key\tserverIP\tdescription\tport\tandroidVersion\tiosVersion\tchannel\n"
                                         "7\t10.0.0.7\tmoon\t9007\t1.0\t1.0\tGameCenter\n";
        Start(false);
    }
    static void Steps(int count) {
        for (int i = 0; i < count; ++i) Engine::Step(0.1f);
    }

    static inline const std::string Regions = "key\tDescription\tClientHotUpdateURL\tSelectServerURL\tCountryCode\t"
                                              "SpecialServerHost\tContinentName\n"
                                              "here\t-\t-\thttp://here/select\tTW|CN\t127.0.0.1\tAsia\n";
    std::map<std::string, std::string> m_server{{"http://here/cfg/HotUpdatePathData.txt",
                                                 "key\tHotupdatePath\tDescription\nOther\thttp://no\t-\n"
                                                 "GameCenter\thttp://first\t-\n"}};
    std::vector<std::string> m_asked;
    const Quiet m_quiet;
};
}

TEST_F(PrepareTest, TheListOfServersMayComeFromATest) {
    const auto address = [this] {
        m_server = {{"http://given", Regions}, {"http://test", Regions}};
        GamePrepareFlowController::Init({"http://given", "http://other"});
        GamePrepareFlowController::Start<DownloadRegionServerListFlowItem>();
        GamePrepareFlowController::RetryCurrenStatus();
        Steps(5);
        return GamePrepareFlowController::FlowManager().GetVariable<std::string>("GameServerAreaDataConfigURL");
    };
    GamePrepareFlowController::RetryCurrenStatus();
    EXPECT_EQ(m_quiet.Lines().size(), 1u) << "nothing has run that could be tried again";
    EXPECT_EQ(address(), "http://given");
    GamePrepareFlowController::SetServerTestMode(true, "http://test");
    GamePrepareFlowController::SetServerTestMode(true, "");
    EXPECT_EQ(address(), "http://test");
    GamePrepareFlowController::SetServerTestMode(false, "");
    EXPECT_EQ(address(), "http://given");
}

TEST_F(PrepareTest, TheUpdateStepSaysWhyItFailed) {
    const std::string table = m_server.begin()->second, others = table.substr(0, table.find("GameCenter"));
    const struct {
        std::string regions;
        bool useBundles;
        std::string testPath, error, lastAsked, table;
    } cases[] = {{"servers", false, "", "Parse URL failed :no address: \"servers\"", "", table},
                 {"http://there/x", false, "", "Download HotUpdatePathData failed :404",
                  "http://there/HotUpdatePathData.txt", table},
                 {"http://here/cfg/cfg", false, "", "No Channel in HotUpdatePathData Channel:GameCenter",
                  "http://here/cfg/HotUpdatePathData.txt", others},
                 {"http://here/cfg/", false, "", "", "http://here/cfg/HotUpdatePathData.txt", table},
                 {"http://here/cfg/cfg", true, "", "error:update failed! VersionFileDownLoadFail",
                  "http://first/Android/1.0/version", table},
                 {"http://here/cfg/cfg", true, "http://test", "error:update failed! VersionFileDownLoadFail",
                  "http://test/Android/1.0/version", table}};
    for (const auto& [regions, useBundles, testPath, error, lastAsked, sent] : cases) {
        m_server.begin()->second = sent;
        Start(useBundles);
        Preferences::SetText("SelectHotUpdateTestPath", testPath);
        SimpleFlowManager flow;
        flow.SetVariable("GameServerAreaDataConfigURL", regions);
        std::vector<std::string> ends;
        flow.OnFinished.Add([&](FlowItemBase&, const std::string& text) { ends.push_back(text); });
        flow.AddFlowItem(std::make_unique<HotupdateFlowItem>());
        m_asked = {""};
        flow.RunFlowItem<HotupdateFlowItem>();
        Steps(5);
        EXPECT_EQ(ends, std::vector{error});
        EXPECT_EQ(m_asked.back(), lastAsked);
    }
}

TEST_F(PrepareTest, WithoutTheirWindowsTheFirstStatesGoOn) {
    const ContentAssets broken({{"windows/LogoWindow.yaml", "{"}, {"windows/LoadingWindow.yaml", "{"}});
    HaveServers();
    ApplicationStatusManager::EnterStatus("LogoStatus");
    Steps(60);
    EXPECT_GE(m_quiet.Lines().size(), 2u);
    EXPECT_EQ(ApplicationStatusManager::CurrentName(), "DemoStatus");
}

TEST_F(PrepareTest, OneStepLeadsToTheNextAndTheLastToTheLogin) {
    HaveServers();
    const std::string table = std::exchange(m_server.begin()->second, "");
    ApplicationStatusManager::EnterStatus("PrepareStatus");
    Steps(10);
    m_server.begin()->second = table;
    UIManager::GetUI<UIPromptPopWindow>()->Get<Button>("confirm_btn").Click(); // to try again
    bool isReady = false;
    GamePrepareFlowController::FlowManager().GetFlowItem<PreLoadResFlowItem>()->OnPreLoadProgressCallBack =
        [&](int current, int count, bool isDone) {
            EXPECT_EQ(isDone, current == count);
            isReady = isDone;
        };
    Steps(50);
    EXPECT_TRUE(isReady);
    EXPECT_EQ(GameServers::Address().ip, "10.0.0.7");
    EXPECT_EQ(ApplicationStatusManager::CurrentName(), "DemoStatus");
}
