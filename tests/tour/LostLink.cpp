#include "client/net/AutoReconnectController.h"
#include "client/net/InputNetworkEvents.h"
#include "message/proto/common_message_desc.pb.h"
#include "message/proto/message_type_desc.pb.h"
#include "message/proto/player_message_desc.pb.h"
#include "practice/Player.h"
#include "practice/campaign/Guide.h"
#include "tests/client/GameServer.h"
#include "tests/tour/Sight.h"
#include "tests/tour/Tour.h"

TOUR(ALostLinkComesBackAndTheOpenScreenWithIt) {
    i.Enter();
    i.Press("Main01Window/rename_btn");
    i.See("NameWindow");
    i.network.isReachable = false;
    i.network.Break();
    i.See("ReconnectWindow");
    i.CantPress("NameWindow/dice_btn", "covered by ReconnectWindow");
    i.Shoot("lost_link");
    i.network.isReachable = true;
    i.CantSee("ReconnectWindow");
    const std::string name = i.Read("NameWindow/name_inputf");
    i.Press("NameWindow/dice_btn");
    i.Wait(1);
    EXPECT_NE(i.Read("NameWindow/name_inputf"), name) << "its next request is answered";

    i.network.server.habits.admitsAnew = true;
    i.network.Break(); // this time it is back before anybody has seen the notice whole
    i.Wait(2);
    i.CantSee("ReconnectWindow");
    const std::string next = i.Read("NameWindow/name_inputf");
    i.Press("NameWindow/dice_btn");
    i.Wait(1);
    EXPECT_NE(i.Read("NameWindow/name_inputf"), next);
}

TOUR(AnAnswerLostOnTheWayBackIsAskedForAgain) {
    i.Enter();
    i.network.server.trouble.never = 100;
    i.network.Break();
    i.See("ReconnectWindow");
    i.Wait(4);
    i.network.server.trouble = {};
    for (int second = 0; second < 12; ++second) { // what everybody is told is no answer
        Say(proto::GCSystemNoticeBuf());
        i.Wait(1);
    }
    EXPECT_FALSE(FindControl("ReconnectWindow").node);
    i.Press("Main01Window/rename_btn");
    i.See("NameWindow");
}

TOUR(AServerThatIsSilentForMinutesLeavesAWayIn) {
    i.Enter();
    i.network.hears = false;
    i.network.Break();
    i.See("ReconnectWindow");
    i.Step(); // once drawn, it costs little
    i.Wait(60);
    i.network.hears = true;
    i.Wait(20);
    i.Press("Main01Window/rename_btn"); // after one minute he is still in the game
    i.network.hears = false;
    i.network.Break();
    i.Wait(400);
    i.network.hears = true;
    i.Press("UIPromptPopWindow/confirm_one_btn");
    i.Press("MainLoginWindow/start_btn");
    i.See("Main01Window");
}

TOUR(AGreetingDoesNotShortenTheWayBack) {
    i.Enter();
    i.network.server.trouble = {.seconds = [](int ask) { return ask == proto::CG_PLAYER_RECONNECTION ? 15 : 0; },
                                .words = proto::POWER_IS_MAX_LANG_TYPE};
    i.network.Break();
    i.Wait(50);
    i.CantSee("ReconnectWindow");
    i.See("Main01Window");
}

TOUR(WhoIsLetInAnewStaysWhereHeWas) {
    i.Enter([](practice::Player& me) { WinMissions(me, 10108); });
    i.network.server.habits.admitsAnew = true;
    i.Press("main02Window/TowerEntry_btn_13");
    i.See("TowerWindow");
    i.Wait(1);
    i.network.Break();
    i.Wait(5);
    i.CantSee("ReconnectWindow");
    i.CantSee("main02Window");
}

/// So fast that the link stands no more when the game hears of it.
TOUR(AServerThatClosesEachLinkAtOnceLeavesAWayOut) {
    i.Enter();
    AutoReconnectController::SetOpen(false);
    i.network.Break();
    for (int second = 0; second < 100 && !FindControl("MainLoginWindow").node; second += 3) {
        for (const NetworkState news : {NetworkState::Connected, NetworkState::ConnectBreak})
            InputNetworkEventProxy::DispatchStatusEvent(ServerKind::Game, news);
        i.Wait(3);
    }
    i.See("MainLoginWindow");
}

TOUR(OnlyARefusalLeadsBackToTheLoginScreen) {
    i.Enter();
    i.Expect("Send Error"); // it asks for the scene, and is refused meanwhile
    using practice::Refused;
    for (const auto& refusal : {practice::Habits().refusal, Refused(proto::GCFailedMsgBuf()).why, Refused().why,
                                Refused(proto::GCPingBuf()).why}) { // the last one says nothing
        i.network.server.habits.refusal = refusal;
        i.EnterElsewhere();
        i.CantSee("Main01Window");
        i.CantSee("ReconnectWindow");
        i.Press("MainLoginWindow/start_btn");
        i.See("Main01Window");
    }
}

TOUR(ARefusalEndsAFightAndAnotherCanBegin) {
    const auto fight = [&] {
        i.Press("GetReadyWindow/ready_btn");
        i.Press("WarWindow/Button_skip");
    };
    i.Enter([](practice::Player& me) { WinMissions(me, 10101); });
    i.GoToFormation();
    i.PlaceThreeHeroes();
    fight();
    i.EnterElsewhere();
    i.Wait(12); // fights keep the link awake, and go on doing so at the login screen
    i.Press("MainLoginWindow/start_btn");
    i.GoToFormation();
    i.Wait(1); // for those who stood there last
    fight();
    i.CantSee("WarWindow");
}

TOUR(AnotherDeviceMayInterruptALesson) {
    i.Enter([](practice::Player& me) { me.Of<practice::Guides>().states.clear(); });
    const std::string first = "我是貓。教學歸我管。請點這裡，海就在後面。";
    i.See("GuideUIWindow/dialog_txt", first);
    i.Press("main02Window/LevelEntry_btn_2");
    i.See("WorldMap2Window");
    i.EnterElsewhere();
    i.Press("MainLoginWindow/start_btn");
    i.See("GuideUIWindow/dialog_txt", first);
    i.Press("main02Window/LevelEntry_btn_2");
    i.See("WorldMap2Window");
}

TOUR(AVictoryWhoseReportIsLostLeadsToTheNextMission) {
    i.Enter([](practice::Player& me) { WinMissions(me, 10101); });
    i.GoToFormation();
    i.PlaceThreeHeroes();
    i.network.server.trouble.never = 100;
    i.Press("GetReadyWindow/ready_btn");
    i.Wait(1);
    i.network.server.trouble = {};
    i.network.Break();
    i.Press("GameLevel2Window/play_btn");
    i.See("GetReadyWindow/level_txt", "1-3 煙囪上的目擊者");
}

TOUR(AMapLostWithTheLinkIsAskedForAgain) {
    i.Enter();
    i.network.server.trouble.never = 100;
    i.Press("main02Window/LevelEntry_btn_2");
    i.See("WorldMap2Window");
    i.Wait(1);
    i.network.server.trouble = {};
    i.network.Break();
    i.See("WorldMap2Window/chapter_1_btn/chapter_txt", "第十七盞燈");
}

TOUR(WhatNobodyWaitedForAnyMoreIsShownAfterABreak) {
    i.Enter([](practice::Player& me) {
        WinMissions(me, 10110);
        me.Of<practice::Profile>().level = 15;
    });
    const auto pressAndHearNothing = [&i = i](std::string_view button) {
        i.See(button);
        i.Wait(0.5f);
        i.network.server.trouble.never = 100;
        i.Press(button);
        i.Wait(1);
    };
    const std::string offer = "RechargeWindow/shop_item_nilc[0]/shop_item_btn";
    i.Press("CurrencyWindow/diamond_img/plus_btn");
    pressAndHearNothing(offer);
    i.Wait(21); // a store may take longer than any order
    i.network.server.trouble = {};
    i.network.Break();
    i.See("GetItemWindow/RewardItem_nilc/item_num_txt", "60");
    i.Press("GetItemWindow/shut_down_btn");
    i.Press(offer); // nobody asks whether he wants to pay twice
    i.Press("GetItemWindow/shut_down_btn");
    i.Press("RechargeWindow/back_btn");

    i.Press("Main01Window/shop_btn_7");
    i.Press("Shop2Window/mystery_tgl");
    i.Press("Shop2Window/shop_item_nilc[0]/shop_item_btn");
    pressAndHearNothing("BuyItem_comfirm01Window/buy_btn");
    i.network.server.trouble = {};
    Say(proto::GCSystemMessageBuf()); // about something else
    Say(proto::GCPingBuf());
    i.Wait(4);
    i.network.Break();
    i.See("GetItemWindow/RewardItem_nilc/item_name_txt", "桂花糕");
}
