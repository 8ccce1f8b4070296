#include "client/app/GameInfoCollecter.h"
#include "client/scripts/LuaEnvironment.h"
#include "client/ui/common/UIPromptPopWindow.h"
#include "engine/text/Text.h"
#include "game/accounts/AccountMergeController.h"
#include "game/accounts/LoginGameController.h"
#include "tests/game/accounts/PhoneTest.h"

using AccountLoginTest = PhoneTest;

TEST_F(AccountLoginTest, TheLastWhoAsksGetsOneAnswerAndALostOneIsAskedForAgain) {
    Start("Android", "");
    LoginGameController::Init();
    AccountMergeController::Init();
    const Quiet quiet;

    Script(R"({"Login":{"times":0}})");
    AccountMergeController::MergeLoginPlatform(LoginPlatform::WeiXin, "", "");
    EXPECT_TRUE(AccountMergeController::IsWaiting());
    LoginGameController::Login(LoginPlatform::WeiXin, "", "", "");
    EXPECT_FALSE(AccountMergeController::IsWaiting());
    Script(R"({"Login":{"times":2,"members":{"AccountId":"my key"}}})");
    LoginGameController::Login(LoginPlatform::WeiXin, "", "", "");
    Wait(0.2f);
    EXPECT_EQ(Heard("UserLogin2Server"), 1);
    Wait(9.5f); // some servers take their time
    EXPECT_EQ(Heard("UserLogin2Server"), 0);
    Wait(1); // nobody answers: the link is given up, and the next one asks again
    EXPECT_GE(Heard("UserLogin2Server"), 1);
    Wait(330);
    Heard("UserLogin2Server");
    Wait(90);
    EXPECT_GE(Heard("UserLogin2Server"), 1) << "also after many minutes";
    UserLogin2Client answer;
    answer.user.typeKey = "my key";
    Say(answer);
    Wait(0.1f);
    EXPECT_TRUE(LoginGameController::IsLogin());
    const std::string seen = WriteJson(GameDataMonitor::GameData().at("User").showValue);
    EXPECT_EQ(seen.find("my key"), std::string::npos) << "developers needn't know it";

    EXPECT_THROW(AccountMergeController::MergeLoginPlatform(LoginPlatform::AccountLogin, "moon|digest", "sun"),
                 std::runtime_error)
        << "it would bind moon";
    AccountMergeController::MergeLoginPlatform(LoginPlatform::AccountLogin, " moon ", "sun");
    Wait(0.2f);
    EXPECT_EQ(Heard("AccountMergeInfo2Server"), 1);
    EXPECT_FALSE(AccountMergeController::IsWaiting());

    LoginGameController::Login(LoginPlatform::AccountLogin, "star", "light", "");
    Wait(0.2f);
    EXPECT_EQ(Heard("UserLogin2Server"), 1);
    Wait(14);
    EXPECT_GE(Heard("UserLogin2Server"), 1) << "also for whoever takes another account";
    for (const std::string& line : quiet.Lines()) EXPECT_EQ(line.find("my key"), std::string::npos) << line;
}

TEST_F(AccountLoginTest, ANewLinkSaysAgainWhoPlays) {
    Start("Android", "");
    LoginGameController::Init();
    const Quiet quiet;
    for (const std::string& key : {"", "server's"}) { // a server may leave it out
        LoginGameController::Login(LoginPlatform::AccountLogin, "moon", "sun", "");
        UserLogin2Client answer;
        answer.user.typeKey = key;
        Say(answer);
        Wait(0.1f);
        CutOff();
        Wait(4);
        const std::vector<std::string> told = Told("UserLogin2Server");
        ASSERT_EQ(told.size(), 1u);
        const Value login = ParseJson(told[0]);
        EXPECT_EQ(login["typeKey"], Value(key.empty() ? "moon" : key));
        EXPECT_EQ(login["reloginState"], Value(true));
    }
}

TEST_F(AccountLoginTest, WhoIsNotLetInReadsWhy) {
    Start("Android", "");
    LoginGameController::Init();
    const Quiet quiet;
    const auto read = [] {
        Wait(0.5f);
        const auto box = UIManager::GetUI<UIPromptPopWindow>();
        const std::string text = box ? box->Get<Text>("prompt_txt").GetText() : "";
        UIManager::CloseAllUI();
        return text;
    };
    const auto answer = [&](int32_t code, bool isBack = false) {
        UserLogin2Client answer;
        answer.code = code;
        answer.reloginState = isBack;
        Say(answer);
        return read();
    };
    LoginGameController::Login(LoginPlatform::AccountLogin, "moon", "star", "");
    EXPECT_EQ(answer(ErrorCodeDefine::Login_WrongAccountOrPassword), "帳號或密碼不對。");
    EXPECT_EQ(answer(ErrorCodeDefine::Login_WrongAccountOrPassword), "") << "each new link asks again";
    LoginGameController::Login(LoginPlatform::AccountLogin, "moon", "sun", "");
    EXPECT_EQ(answer(ErrorCodeDefine::Success), "");
    EXPECT_EQ(answer(ErrorCodeDefine::Login_OtherPlaceLogin, true), "你的帳號在別處登入了。");
    EXPECT_FALSE(LoginGameController::IsLogin());
    EXPECT_EQ(answer(ErrorCodeDefine::Success), "");
    Say(UserLogout2Client());
    EXPECT_EQ(read(), "登入憑證失效了，請重新登入。");
    LoginGameController::Logout();
    Say(UserLogout2Client());
    EXPECT_EQ(read(), "") << "he has wished it";
}

TEST_F(AccountLoginTest, TheChannelSaysWhichLoginsAreOffered) {
    const struct {
        std::string platform, channel, offered;
        bool begins;
    } cases[] = {
        {"Android", "", "Tourist AccountLogin WeiXin ", false},
        {"LinuxPlayer", "", "Tourist AccountLogin ", false},
        {"LinuxPlayer", "LoginPlatform=WeiXin|Nobody|Tourist\n", "WeiXin Tourist ", false},
        {"Android", "LoginPlatform=Tourist\nDirectlyLogin=true\n", "", true},
    };
    for (const auto& [platform, channel, offered, begins] : cases) {
        Start(platform, channel);
        LoginGameController::Init();
        const Quiet quiet;
        const auto datas = LoginGameController::CheckAutoLoginOrGetLoginPlatforms();
        EXPECT_NE(datas.has_value(), begins);
        std::string names;
        for (const LoginConfigData& data : datas.value_or(std::vector<LoginConfigData>())) names += data.m_key + " ";
        EXPECT_EQ(names, offered) << platform << channel;
        Wait(0.1f);
        EXPECT_EQ(Heard("UserLogin2Server"), begins);
        const std::string script = Str("assert(LoginGameController.CheckAutoLogin() == ", begins ? "true)" : "false)");
        EXPECT_NO_THROW(LuaEnvironment({}).Run(script, "Boot")) << "scripts of earlier games ask so";
    }
}
