#include "game/login/servers/SelectNetworkController.h"
#include "engine/device/Web.h"
#include "tests/client/ClientTest.h"
#include "tests/engine/Quiet.h"
#include "tests/engine/Wait.h"

namespace {
class SelectNetworkControllerTest : public ClientTest {
protected:
    SelectNetworkControllerTest() {
        Web::ReplaceNetwork([this](const WebAsk& ask) {
            asked += ask.address;
            for (const auto& [name, value] : *ask.form) asked += Str(' ', name, '=', value);
            asked += '\n';
            return failures-- > 0 ? throw std::runtime_error("busy") : answer;
        });
        SelectNetworkController::SetURL("http://service");
    }
    ~SelectNetworkControllerTest() override { Web::ReplaceNetwork(nullptr); }

    SelectNetworkController::ServerCallBack Tell() {
        return [this](const std::optional<std::string>& server) { heard += server.value_or("none") + ";"; };
    }

    std::string asked, answer = "a=1&SelectNetworkData=moon", heard;
    int failures = 0;
    const Quiet quiet;
};
}

TEST_F(SelectNetworkControllerTest, AsksUntilTheServiceAnswers) {
    failures = 2;
    SelectNetworkController::GetSupportServer("Android", "testers", Tell());
    EXPECT_TRUE(SelectNetworkController::IsRequesting());
    Wait(1);
    EXPECT_FALSE(SelectNetworkController::IsRequesting());
    EXPECT_EQ(heard, "none;none;moon;");
    EXPECT_TRUE(asked.ends_with("http://service/getServer ClientVersion=1.0 ClientPlatform=Android Group=testers\n"));

    asked = heard = "";
    answer = "a=1";
    SelectNetworkController::GetAllSupportServers(Tell());
    Wait(1);
    EXPECT_EQ(asked, "http://service/getAllServers\n");
    EXPECT_EQ(heard, ";") << "an answer without a server";
}

TEST_F(SelectNetworkControllerTest, EndsWhenToldTo) {
    failures = 1000;
    SelectNetworkController::GetAllSupportServers(Tell());
    Wait(1);
    SelectNetworkController::StopRequesting();
    Wait(1);
    const std::string until = heard;
    EXPECT_GT(until.size(), 10u);
    Wait(1);
    EXPECT_EQ(heard, until);
}
