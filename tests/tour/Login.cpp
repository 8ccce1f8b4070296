#include "client/scripts/LuaEntry.h"
#include "engine/device/Hosts.h"
#include "game/login/LoadingWindow.h"
#include "message/proto/common_message_desc.pb.h"
#include "message/proto/message_type_desc.pb.h"
#include "message/proto/player_message_desc.pb.h"
#include "practice/accounts/Accounts.h"
#include "tests/client/GameServer.h"
#include "tests/tour/OnAPhone.h"
#include "tests/tour/Sight.h"
#include "tests/tour/Tour.h"

TOUR(AGuestEnters) {
    i.See("LoadingWindow");
    i.See("MainLoginWindow/name_txt");
    i.Shoot("login");
    i.Press("MainLoginWindow/start_btn");
    i.See("Main01Window");
}

TOUR(ThePlatformsPlayerEntersByToken) {
    const OnAPhone phone;
    i.Restart();
    i.See("AnnouncementWindow"); // the news comes with the token
    i.Press("AnnouncementWindow/close_btn");
    i.Shoot("gate_phone");
    i.Press("MainLoginWindow/annoucement_btn");
    i.Press("AnnouncementWindow/close_btn");
    i.Press("MainLoginWindow/start_btn");
    i.TakeOfferedName();
    const std::string name = i.Read("Main01Window/player_name_txt");
    i.Restart();
    i.Press("AnnouncementWindow/close_btn");
    practice::TokenOf(i.network.world, "token"); // he has another one elsewhere, and this one is good no more
    for (int login = 0; login < 2; ++login) {    // the first one may have failed for another reason
        i.Press("MainLoginWindow/start_btn");
        i.Press("UIPromptPopWindow/confirm_one_btn");
    }
    i.Press("AnnouncementWindow/close_btn");
    i.Press("MainLoginWindow/start_btn");
    i.See("Main01Window/player_name_txt", name);
}

TOUR(APlatformThatNamesThePlayerOnlyOnceIsEnough) {
    const OnAPhone phone;
    i.Restart();
    i.Press("AnnouncementWindow/close_btn");
    phone.Script(R"({"startLogin": {"times": 0}})");
    for (int login = 0; login < 3; ++login) {
        i.network.server.trouble.never = 100;
        i.Press("MainLoginWindow/start_btn");
        i.Wait(1);
        i.network.Break();
        i.Wait(1);
    }
    i.network.server.trouble = {};
    i.Press("MainLoginWindow/start_btn");
    i.TakeOfferedName();
}

TOUR(ASlowLoginIsNotDisturbedByThePlatform) {
    const OnAPhone phone;
    const auto enter = [&] {
        i.network.server.trouble.seconds = [](int ask) { return ask == proto::CG_PLAYER_COOKIE_LOGIN ? 12 : 0; };
        i.Press("MainLoginWindow/start_btn");
        i.Wait(13);
        i.network.server.trouble = {};
    };
    i.Restart();
    i.Press("AnnouncementWindow/close_btn");
    enter();
    i.TakeOfferedName();
    i.Wait(1);
    Say(proto::GCPlayerReconnectionBuf()); // the server has ended the session
    i.Wait(1);
    i.Press("UIPromptPopWindow/confirm_one_btn");
    enter(); // again, not in vain
    i.See("Main01Window");
}

TOUR(AnAccountOpensOnlyWithItsPassword) {
    const auto enter = [&](const char* login) {
        i.See("MainLoginWindow/name_txt");
        LuaEntry::CallLuaFuntion("OnAccountStart", login); // no button leads there
    };
    enter("moon|sun");
    i.TakeOfferedName();
    const std::string name = i.Read("Main01Window/player_name_txt");
    i.Restart();
    enter("moon|star");
    i.Press("UIPromptPopWindow/confirm_one_btn"); // it says so
    i.CantSee("Main01Window");
    enter("moon|sun");
    i.See("Main01Window/player_name_txt", name);
}

TOUR(ALoginThatIsRefusedInWordsLeavesTheLoginScreenUsable) {
    i.network.server.trouble.refused = 100;
    for (int attempt = 0; attempt < 6; ++attempt) {
        i.Press("MainLoginWindow/start_btn");
        i.See("UIPromptCenterWindow");
        for (int second = 0; second < 5; ++second) {
            LuaEntry::CallLuaFuntionMsg("net_message_broadcast", {proto::GC_PING, {}}); // which is no answer to it
            i.Wait(1);
        }
    }
    i.network.server.trouble = {};
    i.Press("MainLoginWindow/start_btn");
    i.See("Main01Window");
}

TOUR(WordsInPassingKeepNobodyOutHoweverOftenHePresses) {
    i.Prepare();
    i.network.server.trouble = {.seconds = [](int) { return 9; }, .words = proto::POWER_IS_MAX_LANG_TYPE};
    for (int second = 0; second < 90 && !FindControl("Main01Window").node; ++second) {
        if (Obstacle("MainLoginWindow/start_btn").empty()) i.Press("MainLoginWindow/start_btn");
        i.Wait(1);
    }
    i.See("Main01Window");
}

/// It greets the player, and takes its time to tell what he has.
TOUR(AWelcomeInWordsIsNoRefusal) {
    i.Prepare();
    i.network.server.trouble = {.seconds = [](int request) { return request == proto::CG_ENTER_SCENE ? 8 : 0; },
                                .words = proto::POWER_IS_MAX_LANG_TYPE};
    i.Press("MainLoginWindow/start_btn");
    for (int second = 0; second < 7; ++second) {
        LuaEntry::CallLuaFuntionMsg("net_message_broadcast", {proto::GC_PING, {}});
        i.Wait(1);
        EXPECT_NE(Obstacle("MainLoginWindow/start_btn"), "") << second;
    }
    i.See("Main01Window");
}

TOUR(AServerThatIsAwayLeavesTheLoginScreenUsable) {
    i.network.isReachable = false;
    i.Press("MainLoginWindow/start_btn");
    i.See("UIPromptCenterWindow");
    i.Shoot("unreachable");
    i.CantSee("ReconnectWindow");
    i.network.isReachable = true;

    i.CantSee("UIPromptCenterWindow"); // any more
    Hosts::Replace([](const std::string&) -> std::vector<HostAddress> { throw std::runtime_error("unknown"); });
    i.Press("MainLoginWindow/start_btn");
    i.See("UIPromptCenterWindow");
    i.network.Connect(); // which knows all names

    i.CantSee("UIPromptCenterWindow");
    i.network.server.trouble.never = 100;
    i.Press("MainLoginWindow/start_btn");
    i.See("UIPromptCenterWindow");
    i.network.server.trouble = {};
    Say(proto::GCOpenChangeNameDlgBuf()); // some ask for a name before they let anybody in
    Say(proto::GCFailedMsgBuf());         // the first one is taken
    i.Wait(1);
    i.Press("NameWindow/dice_btn");
    i.network.Break();
    i.Press("MainLoginWindow/start_btn");
    i.See("Main01Window");
}

TOUR(AServerListThatFailsForSomeSecondsIsStillRead) {
    i.network.web.failures["/cfg/select.txt"] = 6;
    i.Expect("下载配置失败");
    i.Restart();
    i.See("MainLoginWindow/name_txt");
    EXPECT_EQ(i.network.web.failures["/cfg/select.txt"], 0);
}

TOUR(ALongWayIsCovered) {
    float progress = 0.64f;
    i.See("MainLoginWindow");
    LoadingWindow::OpenWindow("MainLoginWindow", [&] { return progress; });
    i.See("LoadingWindow/loading_txt", "正在載入 64%");
    i.CantPress("MainLoginWindow/start_btn", "covered by LoadingWindow");
    i.Shoot("loading");
    progress = 1;
    i.Press("MainLoginWindow/start_btn");
}

TOUR(ThePlayerIsThereWhenTheGameStartsAgain) {
    i.Enter([](practice::Player& me) { me.Of<practice::Profile>().currency[practice::Gold] = 1234; });
    const std::string name = i.Read("Main01Window/player_name_txt");
    i.Restart();
    i.Press("MainLoginWindow/start_btn");
    i.See("Main01Window/player_name_txt", name);
    i.See("CurrencyWindow/coin_img", "1234");
}

TOUR(TheDevelopersServerSelection) {
    i.Open("ServerSelectWindow"); // scripts open it
    i.Press("ServerSelectWindow/plan_btn");
    i.See("ServerSelectWindow/Tip_txt", "9101");
    i.Shoot("server_select");
    i.Press("ServerSelectWindow/confirm_btn");
    i.See("MainLoginWindow");
}
