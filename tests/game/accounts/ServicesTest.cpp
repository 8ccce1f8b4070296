#include "client/scripts/LuaEntry.h"
#include "game/accounts/AccountServices.h"
#include "game/accounts/LoginGameController.h"
#include "tests/game/accounts/PhoneTest.h"

using AccountServicesTest = PhoneTest;

TEST_F(AccountServicesTest, EachLoginTellsOfItsDeviceOnce) {
    Start("Android", "ChannelName=Island\n");
    StaticReportController::Init();
    const Quiet quiet;
    UserLogin2Client answer;
    answer.user.userID = "7";
    for (const auto& [code, isBack, reports] :
         {std::tuple(20000, false, 0), {ErrorCodeDefine::Success, true, 0}, {ErrorCodeDefine::Success, false, 1}}) {
        answer.code = code;
        answer.reloginState = isBack;
        Say(answer);
        Wait(0.1f);
        const std::vector<std::string> told = Told("ClientReport2Server");
        ASSERT_EQ(told.size(), reports);
        if (told.empty()) continue;
        ClientReport2Server report;
        Read(ParseJson(told[0]), report);
        EXPECT_EQ(report.eventName, "ReportUserData");
        std::string said;
        for (const KeyValueData& data : report.datas)
            if (data.key == "uuid" || data.key == "channel") said += data.value + " ";
        EXPECT_EQ(said, "7 Island ");
        EXPECT_EQ(report.datas.size(), 16u);
    }
}

TEST_F(AccountServicesTest, GiftCodesAndTextMessagesGoToTheAccountServer) {
    Start("Android", "");
    LoginGameController::Init();
    {
        const Quiet quiet;
        SMSController::SendByTemplate("123", "welcome", {"moon"});
        EXPECT_EQ(quiet.Lines(), std::vector<std::string>{"请先登录"});
    }
    LogIn();
    SMSController::SendByTemplate("123", "welcome", {"moon"});
    EXPECT_EQ(
        Told("SendSMSData2Server"),
        std::vector<std::string>{R"({"internationalTelephoneCode":"86","phoneNumber":"123","templateID":"welcome",)"
                                 R"("parameters":["moon"]})"});
    RemeedCodeController::UseRemeedCode("MOONRISE");
    EXPECT_EQ(Told("RemeedCodeUse2Server"), std::vector<std::string>{R"({"code":"MOONRISE"})"});
}

TEST_F(AccountServicesTest, AScriptShowsAdvertsAndTheFormForRealNames) {
    Start("Android", "OpenRealName=true\n");
    SDKManager::RealNameCallBack()({.realNameStatus = RealNameStatus::NotRealName, .isAdult = false});
    Script(
        R"({"PlayAD":{"members":{"FunctionName":"OnAD","ADType":"Reward","ADResult":"Show_Finished","Tag":"shop"}}})");
    const ContentAssets assets{{"scripts/Channel.lua", R"(
        function OnAdvert(seen)
            if seen.result == "Show_Finished" then SDKManager.ToClipboard(seen.tag) end
        end
        function OnLimit(limit)
            if limit.realNameData.realNameStatus == "NotRealName" then RealNameManager.StartRealNameAttestation() end
        end
        function OnLuaStart()
            SDKManager.ADCallBack("OnAdvert")
            RealNameManager.RealNameLimitEvent("OnLimit")
            SDKManager.PlayAD("Reward", "shop")
        end)"}};
    LuaEntry::Start("Channel");
    Wait(0.2f);
    Say("RequestRealNameState2Client", R"({"canPlay":false,"realNameStatus":"NotRealName"})");
    Wait(0.2f);
    std::string requests;
    for (const std::string& request : Books().requests) requests += request + ", ";
    EXPECT_TRUE(requests.ends_with("AD PlayAD, Other CopyToClipboard, RealName StartRealNameAttestation, "))
        << requests;
}
