#include "client/platform/SDKManagerNew.h"
#include "client/platform/phone/BuryManager.h"
#include "game/accounts/LoginGameController.h"
#include "tests/game/accounts/PhoneTest.h"

namespace {
class ChannelTest : public PhoneTest {
protected:
    /// What the game then asks for, in its order: functions of the phone, and records for the account server, which
    /// answers at once.
    std::string CallsOf(const std::function<void()>& step) {
        std::string calls;
        size_t known = Books().requests.size();
        step();
        for (int frame = 0; frame < 8; ++frame) {
            Wait(0.05f);
            for (const std::vector<std::string> requests = Books().requests; known < requests.size(); ++known)
                calls += requests[known].substr(requests[known].find(' ') + 1) + " ";
            for (const auto& [name, content] : AllTold()) {
                if (name == "ClientReport2Server") continue;
                calls += name + " ";
                if (name == "UserLogin2Server") LogIn();
                if (name != "PrePay2Service") continue;
                PrePay2Service ask;
                Read(ParseJson(content), ask);
                Say(Order(ask.storeName));
            }
        }
        return calls;
    }
};
}

TEST_F(ChannelTest, EachBringsItsServicesAndHasItsWayThroughThem) {
    const std::string byGame = "UserLogin2Server LogLogin ", byPhone = "Login " + byGame;
    const std::string atOnce = "OnPay LogPay ", withOrder = "PrePay2Service " + atOnce;
    const struct {
        std::string platform, logins, stores, prePay; // what the channel says
        std::string offered, sold;                    // what comes of it
        LoginPlatform login;
        std::string loginCalls, payCalls;
    } cases[] = {
        {"Android", "", "WX", "", "AccountLogin Tourist WeiXin ", "WX ", LoginPlatform::WeiXin, byPhone, withOrder},
        {"Android", "HuaWei", "HuaWei", "", "AccountLogin Tourist WeiXin HuaWei ", "HuaWei ", LoginPlatform::HuaWei,
         byPhone, withOrder},
        {"Android", "VIVO", "VIVO", "VIVO", "AccountLogin Tourist WeiXin VIVO ", "VIVO ", LoginPlatform::VIVO, byPhone,
         withOrder},
        {"Android", "UC", "UC", "", "AccountLogin Tourist WeiXin UC ", "UC ", LoginPlatform::UC, byPhone, withOrder},
        {"Android", "m4399", "m4399", "", "AccountLogin Tourist WeiXin m4399 ", "m4399 ", LoginPlatform::m4399, byPhone,
         atOnce},
        {"Android", "", "IAppPay@tag", "IAppPay", "AccountLogin Tourist WeiXin ", "IAppPay ", LoginPlatform::Tourist,
         byGame, withOrder},
        {"Android", "OPPO", "OPPO", "", "AccountLogin Tourist WeiXin OPPO ", "OPPO ", LoginPlatform::OPPO, byPhone,
         atOnce}, // no class of its own: the phone does it
        {"Android", "Baidu", "Baidu", "Baidu", "AccountLogin Tourist WeiXin Baidu ", "Baidu ", LoginPlatform::Baidu,
         byPhone, withOrder}, // the same, with an order
        {"Android", "", "", "", "AccountLogin Tourist WeiXin ", "WX IAppPay VIVO HuaWei UC m4399 ",
         LoginPlatform::AccountLogin, byGame, withOrder}, // says nothing: all there are, and the first of them
        {"WindowsEditor", "", "WX", "", "AccountLogin Tourist WeiXin Apple ", "WX ", LoginPlatform::Apple, byGame,
         withOrder},
        {"IPhonePlayer", "", "", "", "AccountLogin Tourist Apple ", "None ", LoginPlatform::Apple, byGame, ""},
        {"LinuxPlayer", "", "", "", "AccountLogin Tourist ", "None ", LoginPlatform::Tourist, byGame, ""},
    };
    for (const auto& [platform, logins, stores, prePay, offered, sold, login, loginCalls, payCalls] : cases) {
        SCOPED_TRACE(Str(platform, ' ', logins, ' ', stores));
        const Quiet quiet;
        Start(platform, stores.empty() ? "" : "StoreName=" + stores + "\n",
              Str("LoginPlatform=", logins, "\nPrePay=", prePay, "\nLocalPlayer=player\n"));
        LoginGameController::Init();
        std::string platforms, names;
        for (const LoginPlatform known : SDKManager::GetSupportLoginPlatform()) platforms += Str(EnumName(known), ' ');
        for (const PayPlatformInfo& store : SDKManager::GetAllPayPlatformInfos()) names += store.SDKName + " ";
        EXPECT_EQ(platforms, offered);
        EXPECT_EQ(names, sold);
        EXPECT_EQ(CallsOf([&] { LoginGameController::Login(login, "moon", "sun", ""); }), loginCalls);
        EXPECT_EQ(CallsOf([] { StorePayController::Pay("six"); }), payCalls);
    }
}

TEST_F(ChannelTest, EachSystemHasItsLogins) {
    const struct {
        std::string platform, offered;
        LoginPlatform asked;
        std::string answer; // nothing: nobody takes it
        std::string request;
    } cases[] = {
        {"Android", "AccountLogin Tourist WeiXin HuaWei ", LoginPlatform::AccountLogin, "moon digest AccountLogin", ""},
        {"Android", "AccountLogin Tourist WeiXin HuaWei ", LoginPlatform::WeiXin, "loopback  WeiXin", "Login Login"},
        {"Android", "AccountLogin Tourist WeiXin HuaWei ", LoginPlatform::HuaWei, "loopback  HuaWei", "Login Login"},
        {"IPhonePlayer", "AccountLogin Tourist Apple HuaWei ", LoginPlatform::Apple, "player  Apple", ""},
        {"LinuxPlayer", "AccountLogin Tourist HuaWei ", LoginPlatform::Tourist, Device::UniqueId() + "  Tourist", ""},
    };
    for (const auto& [platform, offered, asked, answer, request] : cases) {
        SCOPED_TRACE(Str(platform, ' ', EnumName(asked)));
        Start(platform, "", "LoginPlatform=Nobody|WeiXin|HuaWei\nLocalPlayer=player\n");
        const Quiet quiet;
        std::string platforms, heard;
        for (const LoginPlatform login : SDKManager::GetSupportLoginPlatform())
            if (platform == "Android" || login != LoginPlatform::WeiXin) platforms += Str(EnumName(login), ' ');
        EXPECT_EQ(platforms, offered);
        SDKManager::LoginCallBack().Add([&](const OnLoginInfo& info) {
            heard += Str(info.accountId, ' ', info.password, ' ', EnumName(info.loginPlatform));
        });
        const size_t before = Books().requests.size();
        EXPECT_TRUE(SDKManager::LoginByPlatform(asked, "moon|digest|more"));
        Wait(0.1f);
        EXPECT_EQ(heard, answer);
        const std::vector<std::string> requests = Books().requests;
        EXPECT_EQ(requests.size() > before ? requests.back() : "", request);
        for (const std::string& line : quiet.Lines()) EXPECT_EQ(line.find("digest"), std::string::npos) << line;
    }
}

TEST_F(ChannelTest, TheChannelGoesBeforeWhatIsSetHere) {
    Start("Android", "ChannelName=Island\n");
    SDKManager::SetProperties("ChannelName", "mine");
    SDKManager::SetProperties("NetworkID", "5");
    EXPECT_EQ(SDKManager::GetProperties("ChannelName", "GameCenter"), "Island");
    EXPECT_EQ(SDKManager::GetProperties("NetworkID", "3"), "5");
    EXPECT_EQ(SDKManager::GetProperties("ADPlatform", "none"), "none");
}

TEST_F(ChannelTest, AnAnswerThatLacksSomethingReachesNobody) {
    Start("Android", "");
    const Quiet quiet;
    std::string heard;
    SDKManager::LoginCallBack().Add([&](const OnLoginInfo& info) {
        heard += Str(info.sdkError, ' ', EnumName(info.error), ' ', EnumName(info.loginPlatform), ' ');
    });
    SDKManager::PayCallBack().Add([&] { heard += "paid "; });
    SDKManager::GoodsInfoCallBack().Add([&](const GoodsInfoFromSDK& goods) { heard += goods.localizedPriceString; });
    for (const char* answer :
         {R"({"ModuleName":"Login","IsSuccess":"True"})", R"({"ModuleName":"Pay","IsSuccess":"True","GoodsID":"six"})",
          "no JSON", R"({"IsSuccess":"True"})", R"({"ModuleName":"Weather"})",
          R"({"ModuleName":"Login","IsSuccess":"False","AccountId":"","Error":"cancel"})",
          R"({"ModuleName":"Pay","FunctionName":"GetGoodsInfo","GoodsID":"six","localizedPriceString":"¥6"})"})
        SDKManagerNew::OnSDKCallBack(answer);
    EXPECT_EQ(heard, "cancel SDKError AccountLogin ¥6");
}

TEST_F(ChannelTest, StatisticsHearOfWhatHappensWhenTheChannelWantsThem) {
    Start("Android", "");
    BuryManager::Send("game_event", "energy_buy", {{"action", "buy"}});
    EXPECT_TRUE(Books().events.empty());
    ApplicationManager::Instance().settings.useSDK = true;
    BuryManager::Send("game_event", "energy_buy", {{"action", "buy"}});
    BuryManager::Send("game_event", "energy_full", {});
    ASSERT_EQ(Books().events.size(), 2u);
    const auto [name, point] = Books().events[0];
    EXPECT_EQ(name, "game_event");
    EXPECT_TRUE(point.starts_with(R"({"game_user_id":"","game_accound_id":"")")) << point;
    EXPECT_TRUE(point.ends_with(R"("crystal":"","mark":"energy_buy","action":"buy"})")) << point;
}
