#include "practice/accounts/Accounts.h"
#include "client/app/GameInfoCollecter.h"
#include "client/net/AutoReconnectController.h"
#include "client/platform/SDKManager.h"
#include "client/scripts/LuaEntry.h"
#include "client/scripts/ScriptFunctions.h"
#include "engine/device/Hosts.h"
#include "engine/device/Preferences.h"
#include "game/accounts/AccountMergeController.h"
#include "game/accounts/AccountServices.h"
#include "game/accounts/PrivacyWindow.h"
#include "game/accounts/StorePayController.h"
#include "message/proto/common_message_desc.pb.h"
#include "practice/Player.h"
#include "practice/goods/Recharge.h"
#include "tests/client/ContentAssets.h"
#include "tests/client/GameServer.h"
#include "tests/tour/OnAPhone.h"
#include "tests/tour/Tour.h"

namespace {
/// To the main screen, as the platform's player.
void EnterOnAPhone(Visitor& i) {
    i.Restart();
    i.Press("AnnouncementWindow/close_btn");
    i.Press("MainLoginWindow/start_btn");
    i.TakeOfferedName();
    i.Wait(1); // the account server hears of it a little later
}
}

TOUR(DiamondsAreBoughtOnceAndMinorsAreKeptFromTooMany) {
    using practice::Diamonds, practice::Recharges;
    i.Enter([](practice::Player& me) {
        WinMissions(me, 10110);
        me.Of<practice::Profile>().level = 15;
        me.Of<practice::Profile>().currency[Diamonds] = 0;
    });
    i.Press("CurrencyWindow/diamond_img/plus_btn");
    i.See("RechargeWindow/shop_item_nilc[0]/diam_num_txt", "¥6");
    i.Wait(0.5f);
    i.Shoot("recharge");
    i.Press("RechargeWindow/shop_item_nilc[0]/shop_item_btn");
    i.See("GetItemWindow");
    i.Shoot("recharged");
    i.Press("GetItemWindow/shut_down_btn");
    EXPECT_EQ(i.Me().Has(Diamonds), 60);

    // While an answer is due, a clock keeps the finger away, also from a window that is opened anew. Whoever pays again
    // before it has come is asked, whatever else the server says.
    i.network.server.trouble.seconds = [](int request) { return request == proto::CG_RECHARGE ? 90 : 0; };
    i.Press("RechargeWindow/shop_item_nilc[1]/shop_item_btn");
    i.CantPress("RechargeWindow/shop_item_nilc[1]/shop_item_btn", "covered by");
    i.Shoot("recharge_waits");
    i.Press("RechargeWindow/back_btn");
    i.Press("CurrencyWindow/diamond_img/plus_btn");
    i.CantPress("RechargeWindow/shop_item_nilc[1]/shop_item_btn", "covered by");
    Say(proto::GCSystemMessageBuf());
    i.Wait(30);
    i.Press("RechargeWindow/shop_item_nilc[1]/shop_item_btn");
    i.See("UIPromptPopWindow/prompt_txt", "上一筆儲值還沒有回音。要再付一次嗎？");
    i.Shoot("recharge_again");
    i.Press("UIPromptPopWindow/cancel_btn");
    EXPECT_EQ(i.Me().Has(Diamonds), 60);
    i.Wait(60);
    i.See("GetItemWindow/RewardItem_nilc/item_num_txt", "310");
    i.Press("GetItemWindow/shut_down_btn");
    EXPECT_EQ(i.Me().Has(Diamonds), 370);
    EXPECT_EQ(i.network.server.Links(), 1);
    i.network.server.trouble = {};

    // The server knows better than the screen how old somebody is.
    i.Me().Of<Recharges>().age = 12;
    i.Press("RechargeWindow/shop_item_nilc[4]/shop_item_btn");
    i.See("UIPromptPopWindow/prompt_txt", "未成年的玩家，儲值到此為止。");
    i.Press("UIPromptPopWindow/confirm_one_btn");
    EXPECT_EQ(i.Me().Has(Diamonds), 370);
    i.Press("RechargeWindow/back_btn");

    i.Press("CurrencyWindow/diamond_img/plus_btn");
    i.Wait(0.5f);
    i.Press("RechargeWindow/shop_item_nilc[4]/shop_item_btn");
    i.See("UIPromptPopWindow");
    i.Shoot("recharge_refused");
    i.Press("UIPromptPopWindow/confirm_one_btn");
    i.Me().Of<Recharges>().paidThisMonth = 150;
    i.Press("RechargeWindow/shop_item_nilc[2]/shop_item_btn"); // 50 are allowed
    i.Press("GetItemWindow/shut_down_btn");
    EXPECT_EQ(i.Me().Has(Diamonds), 900);
    i.Press("RechargeWindow/shop_item_nilc[0]/shop_item_btn");
    i.See("UIPromptPopWindow/prompt_txt", "未滿16歲的玩家，每月儲值不能超過200元。");
    i.Press("UIPromptPopWindow/confirm_one_btn");
    i.Press("RechargeWindow/back_btn");

    i.Me().Of<Recharges>() = {.age = 16}; // who has his birthday may pay 100 at once
    i.Press("CurrencyWindow/diamond_img/plus_btn");
    i.Wait(0.5f);
    i.Press("RechargeWindow/shop_item_nilc[3]/shop_item_btn");
    i.See("GetItemWindow");
}

TOUR(NewPlayersAgreeOnceToWhatIsKeptOfThem) {
    Preferences::Delete(PrivacyWindow::Agreed);
    i.Restart();
    i.See("PrivacyWindow/open_btn");
    i.CantPress("MainLoginWindow/start_btn", "covered by PrivacyWindow");
    i.Shoot("privacy");
    i.Press("PrivacyWindow/open_btn");
    i.Press("MainLoginWindow/start_btn");
    i.See("Main01Window");
    i.Restart();
    i.Press("MainLoginWindow/start_btn");
}

TOUR(AnotherAccountIsAnotherPlayerOnBothServers) {
    i.Press("MainLoginWindow/start_btn");
    i.TakeOfferedName();
    i.Wait(1);
    const std::string guest = i.Read("Main01Window/player_name_txt"), guestId = SDKManager::UserID();
    EXPECT_EQ(guestId, Str(i.Me().uuid));

    i.Restart();
    i.network.server.habits.tellsSceneFirst = true; // and lets him in twice, since the game asks twice
    i.See("MainLoginWindow/name_txt");
    LuaEntry::CallLuaFuntion("OnAccountStart", "moon|sun"); // no button leads there
    i.TakeOfferedName();
    i.Wait(1);
    EXPECT_EQ(GameDataMonitor::GameData().at("User").showValue["loginType"], Value("AccountLogin"));
    EXPECT_NE(i.Read("Main01Window/player_name_txt"), guest);
    EXPECT_NE(SDKManager::UserID(), guestId);
    EXPECT_EQ(i.network.world.Everybody().size(), 2u);

    i.Restart();
    i.Press("MainLoginWindow/start_btn");
    i.See("Main01Window/player_name_txt", guest);
    i.Wait(1);
    EXPECT_EQ(SDKManager::UserID(), guestId);
}

TOUR(WhoTakeTurnsOnOnePhoneHaveTheirOwnPurchases) {
    const OnAPhone phone("Android");
    for (const char* player : {"moon", "sun", "moon"}) {
        phone.Script(Str(R"({"startLogin":{"members":{"data":"me|)", player, R"("}}})"));
        i.Restart();
        i.Press("AnnouncementWindow/close_btn");
        i.Press("MainLoginWindow/start_btn");
        i.See("Main01Window");
        i.Wait(1);
        ASSERT_EQ(i.network.world.Online().size(), 1u);
        EXPECT_EQ(SDKManager::UserID(), Str(i.network.world.Online()[0]->uuid)) << player;
    }
    EXPECT_EQ(i.network.world.Everybody().size(), 2u);
}

TOUR(AnAccountServerThatTakesItsTimeKeepsItsLink) {
    const OnAPhone phone("Android", "StoreName=HuaWei\n");
    i.network.world.Of<practice::AnswerOptions>() = {.seconds = 9, .leavesOut = true};
    EnterOnAPhone(i);
    int breaks = 0;
    std::string codes;
    AutoReconnectController::StartReconnect().Add([&] { ++breaks; });
    StorePayController::OnPayCallBack().Add([&](const PayResult& result) { codes += Str(result.code, ' '); });
    i.Wait(10);
    EXPECT_EQ(SDKManager::UserID(), Str(i.Me().uuid));
    StorePayController::Pay("1");
    i.Wait(60);
    EXPECT_EQ(codes, "0 ");
    EXPECT_EQ(breaks, 0);
}

TOUR(AnAccountServerThatNobodyFindsIsSoughtAgain) {
    Launch::SetOption("accounts", "accounts.example:9002");
    bool isKnown = false;
    Hosts::Replace([&](const std::string& host) {
        if (!isKnown && host == "accounts.example") throw std::runtime_error("unknown");
        return std::vector<HostAddress>{{host}};
    });
    i.Enter();
    isKnown = true;
    i.network.Break();
    i.Wait(6);
    EXPECT_EQ(SDKManager::UserID(), Str(i.Me().uuid));
    i.network.Connect(); // which knows all names
}

// What follows has no screen of its own.

TOUR(AStoreIsPaidOnceHoweverTheAccountServerAnswers) {
    const OnAPhone phone("Android", "StoreName=HuaWei\n");
    EnterOnAPhone(i);
    std::string codes;
    StorePayController::OnPayCallBack().Add([&](const PayResult& result) { codes += Str(result.code, ' '); });
    const auto buy = [&](practice::AnswerOptions options) {
        i.network.world.Of<practice::AnswerOptions>() = std::move(options);
        StorePayController::Pay("1");
        StorePayController::Pay("1");
        i.Wait(1);
        return std::exchange(codes, "");
    };
    EXPECT_EQ(buy({}), "-13 0 ");
    EXPECT_EQ(buy({.times = {{"PrePay2Client", 2}}}), "-13 0 ");
    codes = buy({.seconds = 4, .leavesOut = true});
    i.Wait(4);
    EXPECT_EQ(std::exchange(codes, ""), "-13 0 ");
    EXPECT_EQ(phone.Books().orders.size(), 3u);
    EXPECT_EQ(buy({.times = {{"PrePay2Client", 0}}}), "-13 ");
    i.network.Break();
    i.Wait(4);
    EXPECT_EQ(std::exchange(codes, ""), "-1 ") << "the order got lost";
    EXPECT_EQ(buy({}), "-13 0 ");
    EXPECT_EQ(phone.Books().orders.size(), 4u);
    EXPECT_EQ(phone.Books().paid.at(SDKManager::UserID()), 24);
}

TOUR(AnAccountGetsGiftsTextsAndFurtherLogins) {
    const OnAPhone phone("Android");
    EnterOnAPhone(i);
    std::string heard;
    GlobalEvent::AddTypeEvent<RemeedCodeUse2Client>([&](const RemeedCodeUse2Client& answer) {
        heard += Str("gift ", answer.code, ' ', answer.rewardDatas.size());
    });
    GlobalEvent::AddTypeEvent<ReplySendSMS2Client>(
        [&](const ReplySendSMS2Client& answer) { heard += Str("text ", answer.code); });
    const auto hear = [&] { return i.Wait(0.5f), std::exchange(heard, ""); };

    const int64_t diamonds = i.Me().Has(practice::Diamonds);
    RemeedCodeController::UseRemeedCode("MOONRISE");
    EXPECT_EQ(hear(), "gift 0 1");
    RemeedCodeController::UseRemeedCode("MOONRISE");
    EXPECT_EQ(hear(), "gift 30004 0");
    RemeedCodeController::UseRemeedCode("SUNRISE");
    EXPECT_EQ(hear(), "gift 30000 0");
    EXPECT_EQ(i.Me().Has(practice::Diamonds), diamonds + 100);

    SMSController::SendByTemplate("5550100", "welcome", {"moon"});
    EXPECT_EQ(hear(), "text 0");
    SMSController::SendByTemplate("moon", "welcome", {});
    EXPECT_NE(hear(), "text 0");

    const auto& device = i.Me().Of<practice::Reports>().latest["ReportUserData"];
    EXPECT_EQ(device.at("uuid"), SDKManager::UserID());

    EXPECT_FALSE(AccountMergeController::CheckCanUseStore(LoginPlatform::Tourist)) << "the account may get lost";
    AccountMergeController::MergeLoginPlatform(LoginPlatform::WeiXin, "", "");
    i.Wait(0.5f);
    AccountMergeController::ConfirmMerge(true);
    i.Wait(0.5f);
    EXPECT_EQ(AccountMergeController::GetAreadyBindPlatform(),
              (std::vector{LoginPlatform::Tourist, LoginPlatform::WeiXin}));
    EXPECT_TRUE(AccountMergeController::CheckCanUseStore(LoginPlatform::Tourist));
}

TOUR(MinorsHearWhatTheyMayNotDo) {
    const OnAPhone phone("Android", "StoreName=WX\nOpenRealName=true\n");
    phone.Script(R"({
        "OnLogin": { "members": { "FunctionName": "RealNameCallBack", "RealNameStatus": "NotRealName", "IsAdult": "False" } },
        "StartRealNameAttestation":
            { "members": { "FunctionName": "RealNameCallBack", "RealNameStatus": "IsRealName", "IsAdult": "False" } },
        "CheckPayLimit": { "members": { "IsPayLimit": "True" } }
    })");
    EnterOnAPhone(i);
    std::string codes;
    StorePayController::OnPayCallBack().Add([&](const PayResult& result) { codes += Str(result.code, ' '); });
    StorePayController::Pay("1"); // brings the form for real names
    i.Wait(1);
    StorePayController::Pay("1");
    i.Wait(1);
    EXPECT_EQ(codes, "-22 -21 ");
    EXPECT_TRUE(phone.Books().orders.empty());
    i.Wait(60); // it is five in the morning
    i.See("UIPromptCenterWindow");
}

namespace {
std::string s_heard; // what the channel's script says of the answers
const ScriptFunctions s_ear{"Tour", {{"Hear", [](const std::string& words) { s_heard += words + " "; }}}};

constexpr const char* ChannelScript = R"(
function OnCode(answer)
    if answer.code ~= 0 then return Tour.Hear("no gift") end
    Tour.Hear("gift " .. answer.code .. " " .. answer.rewardDatas[1].number)
    AccountMergeController.MergeLoginPlatform("WeiXin", "", "")
end
function OnFound(answer)
    Tour.Hear("found " .. answer.code)
    AccountMergeController.ConfirmMerge(true)
end
function OnBound(answer)
    Tour.Hear("bound " .. answer.loginType)
    StorePayController.Pay(StorePayController.GetGoodsInfo("1").goodsID)
end
function OnChoice(goods, stores)
    StorePayController.OnSelectPayPlatformCallBack(goods, stores[2])
end
function OnPaid(result)
    Tour.Hear("paid " .. result.code .. " " .. result.storeName)
    SMSController.SendByTemplate("5550100", "receipt", { result.goodsID })
end
function OnText(answer) Tour.Hear("text " .. answer.code) end

function OnLuaStart()
    RemeedCodeController.OnUserRemeedCode("OnCode")
    AccountMergeController.OnMergeAccountExist("OnFound")
    AccountMergeController.OnConfirmMergeExistAccountCallback("OnBound")
    StorePayController.NeedSelectPayPlatformCallBack("OnChoice")
    StorePayController.OnPayCallBack("OnPaid")
    SMSController.SendResult("OnText")
    RemeedCodeController.UseRemeedCode("MOONRISE")
end)";
}

TOUR(AScriptRedeemsACodeBindsAGuestAndBuys) {
    const OnAPhone phone("Android", "StoreName=HuaWei|VIVO\n");
    EnterOnAPhone(i);
    const int64_t diamonds = i.Me().Has(practice::Diamonds);
    s_heard.clear();
    const ContentAssets assets{{"scripts/Channel.lua", ChannelScript}};
    LuaEntry::Start("Channel");
    i.Wait(3);
    EXPECT_EQ(s_heard, "gift 0 100 found 0 bound WeiXin paid 0 VIVO text 0 ");
    EXPECT_EQ(i.Me().Has(practice::Diamonds), diamonds + 100 + 60);
    EXPECT_EQ(phone.Books().orders.back().storeName, "VIVO");
}

TOUR(WhatAScriptAsksForWithoutALinkCanBeAskedForAgain) {
    const OnAPhone phone("Android", "StoreName=HuaWei|VIVO\n");
    EnterOnAPhone(i);
    const int64_t diamonds = i.Me().Has(practice::Diamonds);
    s_heard.clear();
    const ContentAssets assets{{"scripts/Channel.lua", Str(ChannelScript, R"(
function Again() RemeedCodeController.UseRemeedCode("MOONRISE") end
function Buy() StorePayController.Pay("1") end)")}};
    i.Expect("socket 未连接");
    i.network.isReachable = false;
    i.network.Break();
    LuaEntry::Start("Channel");
    i.Wait(0.1f); // it has begun, and so asked for a gift
    LuaEntry::CallLuaFuntion("Buy", "");
    i.Wait(1);
    i.network.isReachable = true;
    i.Wait(20);
    EXPECT_EQ(s_heard, "no gift paid -1 VIVO text -1 ");
    s_heard.clear();
    LuaEntry::CallLuaFuntion("Again", "");
    i.Wait(3);
    EXPECT_EQ(s_heard, "gift 0 100 found 0 bound WeiXin paid 0 VIVO text 0 ");
    EXPECT_EQ(i.Me().Has(practice::Diamonds), diamonds + 100 + 60);
}
