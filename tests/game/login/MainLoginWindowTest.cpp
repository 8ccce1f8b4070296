#include "game/login/MainLoginWindow.h"
#include "client/app/ApplicationManager.h"
#include "engine/device/Web.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/Dropdown.h"
#include "game/login/LoginEvents.h"
#include "game/login/MainControl.h"
#include "game/login/servers/GameServers.h"
#include "message/proto/player_message_desc.pb.h"
#include "tests/client/GameServer.h"
#include "tests/client/ui/WindowTest.h"
#include "tests/engine/Quiet.h"

using namespace proto;

namespace {
/// The login screen of a game that has just started.
class MainLoginWindowTest : public WindowTest {
protected:
    static MainLoginWindow& Open(const ApplicationSettings& settings = {}) {
        Engine::Reset();
        Preferences::Reload();
        ApplicationManager::Start(settings);
        UIManager::CloseAllUI();
        return *UIManager::OpenUIWindow<MainLoginWindow>();
    }
    /// What the server hears when the player enters.
    static std::vector<CGPlayerCookieLoginBuf> Login(MainLoginWindow& window) {
        window.GameStart();
        window.GameStart(); // a second press
        Engine::Step(0.1f);
        GameServer server;
        Engine::Step(0.1f);
        Engine::Step(0.1f);
        return server.Heard<CGPlayerCookieLoginBuf>();
    }
};
}

TEST_F(MainLoginWindowTest, ADeviceIsTheSameGuestForEver) {
    std::string guest;
    for (int start = 0; start < 2; ++start) {
        const auto logins = Login(Open());
        ASSERT_EQ(logins.size(), 1u) << "once there is a connection, and once";
        EXPECT_EQ(logins[0].terminalinfos().at("auth"), "guest");
        EXPECT_TRUE(ParseNumber<int64_t>(logins[0].tokenvalue())) << logins[0].tokenvalue();
        if (start == 0) guest = logins[0].tokenvalue();
        EXPECT_EQ(logins[0].tokenvalue(), guest);
    }
}

TEST_F(MainLoginWindowTest, ThePlatformsTokenIsExchangedForTheGames) {
    std::string answer;
    std::vector<std::string> sent;
    Web::ReplaceNetwork([&](const WebAsk& ask) {
        sent.push_back(Str(ask.address, " ", ask.form->at(0).first, "=", ask.form->at(0).second));
        return answer.empty() ? throw std::runtime_error("500") : answer;
    });
    MainLoginWindow& window = Open({.useSDK = true});
    MainControl& phone = *Scenode::FindActive("MainControl")->Get<MainControl>();
    const Quiet quiet;
    const struct {
        std::string callback, answer, token;
    } cases[] = {{"VRNLOGIN", R"({"code":0,"content":{"tokenValue":"game1"}})", "game1"},
                 {"VRNPAY", R"({"code":0,"content":{"tokenValue":"game2"}})", "game1"},
                 {"VRNCHANGEACCOUNT", "", "game1"},
                 {"VRNCHANGEACCOUNT", R"({"code":7,"content":{}})", "game1"},
                 {"VRNCHANGEACCOUNT", "{", "game1"},
                 {"VRNCHANGEACCOUNT",
                  R"({"code":"0","responseContent":null,"content":{"tokenValue":"game3","serverIp":null,"port":"",)"
                  R"("noticeList":[{"id":null,"title":"moon","bannerImages":null,"endTime":[]}]}})",
                  "game3"}};
    for (const auto& [callback, body, token] : cases) {
        answer = body;
        phone.OnTarquellAndroidCallback(R"({"callbackType":")" + callback + R"(","data":"me|platform"})");
        Engine::Step(0.1f);
        Engine::Step(0.1f);
        EXPECT_EQ(ApplicationManager::Token(), token) << callback << body;
    }
    EXPECT_EQ(ApplicationManager::NoticeList().at(0).title, "moon");
    EXPECT_EQ(sent, std::vector<std::string>(5, "http://127.0.0.1:8080/auth token=platform"));

    Web::ReplaceNetwork([](const WebAsk& ask) -> std::string {
        if (ask.form->at(0).second != "mine") throw std::runtime_error("500");
        return R"({"code":0,"content":{"tokenValue":"mine"}})";
    });
    phone.OnTarquellAndroidCallback(R"({"callbackType":"VRNLOGIN","data":"me|mine"})");
    phone.OnTarquellAndroidCallback(R"({"callbackType":"VRNCHANGEACCOUNT","data":"you|yours"})");
    Engine::Step(0.1f);
    Engine::Step(0.1f);
    EXPECT_EQ(ApplicationManager::Token(), "game3") << "an answer for whom the phone has left counts no more";
    const auto logins = Login(window);
    ASSERT_EQ(logins.size(), 1u);
    EXPECT_EQ(logins[0].tokenvalue(), "game3");
    EXPECT_EQ(logins[0].terminalinfos().at("auth"), "user");
    Web::ReplaceNetwork(nullptr);
}

TEST_F(MainLoginWindowTest, NoticesComeWithTheTokenButNotIntoTheGame) {
    Open();
    ApplicationManager::NoticeList().emplace_back();
    for (const bool isAtLogin : {true, false}) {
        EventFactoryClass::Broadcast(OP_SDK_LOGIN_TOKEN_BACK);
        EXPECT_EQ(static_cast<bool>(UIManager::GetUI("AnnouncementWindow")), isAtLogin);
        UIManager::CloseAllUI();
    }
}

TEST_F(MainLoginWindowTest, DevelopersPickAServerThatIsStored) {
    const struct { int stored, shown; } cases[] = {{-3, 0}, {0, 0}, {3, 3}, {99, 0}};
    for (const auto& [stored, shown] : cases) {
        Preferences::SetInt("选择服务器", stored);
        EXPECT_EQ(Open({.m_AppMode = AppMode::Developing}).Get<Dropdown>("Server_dlist").Value(), shown);
        EXPECT_EQ(Preferences::GetInt("选择服务器", 7), shown);
    }
    Open({.m_AppMode = AppMode::Developing}).Get<Dropdown>("Server_dlist").SetValue(2);
    EXPECT_EQ(GameServers::Address().port, 9001);
    EXPECT_EQ(Open({.m_AppMode = AppMode::Developing}).Get<Dropdown>("Server_dlist").Value(), 2);
    EXPECT_FALSE(Open().GetScenode("Server_dlist").IsActive()) << "players see only where they go";
}
