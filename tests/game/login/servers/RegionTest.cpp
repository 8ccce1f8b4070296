#include "client/assets/ResourceManager.h"
#include "engine/device/Web.h"
#include "game/login/servers/DownloadRegionServerListFlowItem.h"
#include "tests/client/ClientTest.h"
#include "tests/client/ContentAssets.h"
#include "tests/engine/Quiet.h"
#include "tests/engine/Wait.h"

namespace {
const std::string Header = "key\tDescription\tClientHotUpdateURL\tSelectServerURL\tCountryCode\tSpecialServerHost\t"
                           "ContinentName\n"
                           "default\tnull\tnull\thttp://select\tnull\t127.0.0.1\tnull\n";

/// The first step of the way to the login, somewhere in the world.
class RegionTest : public ClientTest {
protected:
    RegionTest() {
        ResourceManager::Initialize(AssetsLoadType::Resources, true);
        Web::ReplaceNetwork([this](const WebAsk& ask) {
            if (const auto found = m_tables.find(ask.address); found != m_tables.end()) {
                m_asked.push_back(ask.address);
                return found->second.empty() ? throw std::runtime_error("404") : found->second;
            }
            throw std::runtime_error("no network"); // nobody knows where the device is
        });
    }
    ~RegionTest() override { Web::ReplaceNetwork(nullptr); }

    /// How the step ends: the area that it found, or what it says went wrong.
    std::string Run() {
        SimpleFlowManager flow;
        std::string end = "not yet";
        flow.OnFinished.Add([&](FlowItemBase&, const std::string& error) {
            end = error.empty() ? flow.GetVariable<GameServerAreaData>("GameServerAreaData").m_key : error;
            m_servedBy = flow.GetVariable<std::string>("GameServerAreaDataConfigURL");
        });
        auto& step = flow.AddFlowItem(std::make_unique<DownloadRegionServerListFlowItem>());
        step.SetURLs({"http://first", "http://second"});
        flow.RunFlowItem<DownloadRegionServerListFlowItem>();
        for (int i = 0; i < 200 && end == "not yet"; ++i) Wait(0.1f);
        return end;
    }

    const ContentAssets m_assets;
    const Quiet m_quiet;
    std::map<std::string, std::string> m_tables{{"http://first", ""}, {"http://second", ""}};
    std::string m_servedBy;
    std::vector<std::string> m_asked;
};
}

TEST_F(RegionTest, CountryGoesBeforeContinentAndBothBeforePings) {
    m_tables["http://first"] = Header + "asia\t\t\t\t\t\tAsia\n"
                                        "china\t\t\t\tCN|TW\t\t\n"
                                        "also\t\t\t\tTW\t\t\n"
                                        "north\t\t\t\t\t\tEurope|Asia\n"
                                        "south\t\t\t\t\t\tSouthAmerica|Africa\n";
    const struct {
        std::string country, area;
    } cases[] = {{"TW", "china"}, {"JP", "asia"},  {"FR", "north"}, {"IN", "asia"},
                 {"BR", "south"}, {"NG", "south"}, {"ZZ", "asia"}};
    for (const auto& [country, area] : cases) {
        Preferences::SetText("country_Code", country);
        EXPECT_EQ(Run(), area) << country;
    }
}

TEST_F(RegionTest, TheFirstAddressWithAFittingTableServes) {
    Preferences::SetText("country_Code", "TW");
    EXPECT_EQ(Run(), "DownloadRegionServerList fail!");
    EXPECT_EQ(m_asked, (std::vector<std::string>{"http://first", "http://second"}));
    m_tables["http://first"] = Header;
    m_tables["http://second"] = Header + "here\t\t\t\tTW\t\t\n";
    EXPECT_EQ(Run(), "here");
    EXPECT_EQ(m_servedBy, "http://second");
}

TEST_F(RegionTest, OldTablesKnowNoContinents) {
    Preferences::SetText("country_Code", "TW");
    m_tables["http://first"] = "key\tDescription\tClientHotUpdateURL\tSelectServerURL\tCountryCode\tSpecialServerHost\n"
                               "here\tx\ty\thttp://select\tTW\t127.0.0.1\n";
    EXPECT_EQ(Run(), "here");
}
