#include "client/platform/SDKManagerNew.h"
#include "client/platform/phone/BuryManager.h"
#include "tests/game/accounts/PhoneTest.h"

using ChannelTest = PhoneTest;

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
    ASSERT_EQ(Books().events.size(), 1u);
    const auto [name, point] = Books().events[0];
    EXPECT_EQ(name, "game_event");
    EXPECT_TRUE(point.starts_with(R"({"game_user_id":"","game_accound_id":"")")) << point;
    EXPECT_TRUE(point.ends_with(R"("crystal":"","mark":"energy_buy","action":"buy"})")) << point;
}
