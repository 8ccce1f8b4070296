#include "practice/campaign/Campaign.h"
#include "game/campaign/LevelChapterInformation.h"
#include "game/campaign/older/GameLevelWindow.h"
#include "game/main/InterfaceJump.h"
#include "message/proto/mission_message_desc.pb.h"
#include "message/proto/reward_message_desc.pb.h"
#include "practice/Player.h"
#include "practice/heroes/Heroes.h"
#include "tests/client/GameServer.h"
#include "tests/tour/Tour.h"

TOUR(FromTheMapToAChapterAndItsChests) {
    i.Enter([](practice::Player& me) {
        WinMissions(me, 10103);
        me.Of<practice::Profile>().level = 4;
    });
    i.Press("main02Window/LevelEntry_btn_2");
    i.See("WorldMap2Window/chapter_1_btn/chapter_txt", "第十七盞燈");
    i.Wait(1);
    i.Shoot("map");
    i.Press("WorldMap2Window/chapter_2_btn/click_btn");
    i.See("UIPromptPopWindow");
    i.Press("UIPromptPopWindow/confirm_one_btn");
    i.Press("WorldMap2Window/chapter_1_btn/click_btn");
    i.See("GameLevel2Window");
    i.Wait(1);
    i.Shoot("chapter");
    i.Press("GameLevel2Window/game_level_reward_nilc/level_reward_btn");
    i.See("GetItemWindow");
    i.Press("GetItemWindow/shut_down_btn");
    i.Press("GameLevel2Window/game_level_reward_nilc[1]/level_reward_btn");
    i.See("UIPromptPopWindow/prompt_txt", "通關第6關後，它才會打開。");
    i.Press("UIPromptPopWindow/confirm_one_btn");
    i.Drag("GameLevel2Window/level_scrv", {0, -0.4f});
    i.Press("GameLevel2Window/level_cell_nilc[1]/click_btn");
    i.See("GameLevel2Window/level_desc_txt", "已通關，不可重複挑戰");
    i.See("GameLevel2Window/may_txt", "已得到");
    i.See("GameLevel2Window/reward_item[0]/got_nilc");
    i.Shoot("chapter_won");
    i.Press("GameLevel2Window/back_btn");
    i.Press("WorldMap2Window/back_btn");
    i.See("Main01Window");
}

TOUR(TheWayToTheNextMissionLeadsOverTheMapOnce) {
    i.Enter();
    InterfaceJump::JumpUI(InterfaceJump::NextMission);
    i.Press("WorldMap2Window/chapter_1_btn/click_btn");
    i.Press("GameLevel2Window/back_btn");
    i.Press("WorldMap2Window/back_btn");
    i.See("main02Window");
    InterfaceJump::JumpUI(InterfaceJump::NextMission);
    i.See("PlotWindow");
}

TOUR(AChapterThatTheServerForgotCanBeLeftOrComesWithTheNextLink) {
    i.Enter([](practice::Player& me) { WinMissions(me, 10101); });
    i.Press("main02Window/LevelEntry_btn_2");
    i.See("WorldMap2Window/chapter_1_btn/chapter_txt", "第十七盞燈");
    i.network.server.trouble.never = 100;
    i.Press("WorldMap2Window/chapter_1_btn/click_btn");
    i.Press("WorldMap2Window/back_btn");
    i.See("Main01Window");
    i.CantSee("WorldMap2Window");
    i.network.server.trouble = {};
    i.Wait(11);
    i.CantSee("GameLevel2Window"); // it comes now, but the player has gone

    i.Press("main02Window/LevelEntry_btn_2");
    i.See("WorldMap2Window/chapter_1_btn/chapter_txt", "第十七盞燈");
    i.Wait(1);
    i.network.server.trouble.never = 100;
    i.Press("WorldMap2Window/chapter_1_btn/click_btn");
    i.Wait(1);
    i.network.server.trouble = {};
    i.network.Break();
    i.See("GameLevel2Window");
    i.CantSee("WorldMap2Window");
}

TOUR(ALateAnswerOpensNoChapterOfTheOtherMode) {
    i.Enter([](practice::Player& me) {
        WinMissions(me, 10110);
        me.Of<practice::Profile>().level = 15;
    });
    i.Press("main02Window/LevelEntry_btn_2");
    i.See("WorldMap2Window/chapter_1_btn/chapter_txt", "第十七盞燈");
    i.network.server.trouble.late = 100;
    i.Press("WorldMap2Window/chapter_1_btn/click_btn");
    i.Press("WorldMap2Window/hard_btn");
    i.network.server.trouble = {};
    i.See("WorldMap2Window/hard_chosed_nilc");
    i.Wait(6);
    i.CantSee("GameLevel2Window");
    i.Press("WorldMap2Window/chapter_1_btn/click_btn");
    i.See("GameLevel2Window/farming_btn");
}

TOUR(TheSecondHardChapterIsPlayedToItsEnd) {
    i.Enter([](practice::Player& me) {
        for (const int last : {10110, 10210, 20106, 20205}) WinMissions(me, last);
        me.Of<practice::Profile>().level = 30;
    });
    i.Press("main02Window/LevelEntry_btn_2");
    i.Press("WorldMap2Window/hard_btn");
    i.See("WorldMap2Window/chapter_2_btn/chapter_txt");
    i.Wait(0.5f);
    i.Shoot("map_hard_both");
    i.Press("WorldMap2Window/chapter_2_btn/click_btn");
    i.See("GameLevel2Window/level_cell_nilc[5]");
    i.Shoot("chapter_hard_second");
}

TOUR(BehindTheLastMissionComesTheNextChapterOfItsMode) {
    i.Enter([](practice::Player& me) {
        for (const int last : {10110, 20105}) WinMissions(me, last);
        me.Of<practice::Profile>().level = 8; // the second chapter begins at 12
        for (const int row : {106, 1204, 405})
            me.Of<practice::Heroes>().all.push_back({.uuid = me.NewUuid(), .row = row, .level = 30});
    });
    i.Press("main02Window/LevelEntry_btn_2");
    i.Press("WorldMap2Window/hard_btn");
    i.Press("WorldMap2Window/chapter_1_btn/click_btn");
    i.Press("GameLevel2Window/f_play_btn");
    i.CantSee("LoadingWindow");
    i.PlaceThreeHeroes();
    i.Press("GetReadyWindow/ready_btn");
    i.Press("WarWindow/Button_skip");
    i.Press("War_winWindow/return_btn");
    i.Press("War_winWindow/return2_btn");
    i.See("GameLevel2Window/level_num_txt", "逆2-1 回程加價");
    i.Press("GameLevel2Window/f_play_btn");
    i.See("UIPromptPopWindow/prompt_txt", "Lv.12解鎖");
    i.Press("UIPromptPopWindow/confirm_one_btn");
    i.Press("GameLevel2Window/back_btn");
    i.See("WorldMap2Window/hard_chosed_nilc");
}

namespace {
/// Somebody who knows his way through the first hard missions.
void CanSweep(practice::Player& me) {
    WinMissions(me, 10110);
    WinMissions(me, 20102);
    me.Of<practice::Profile>().level = 15;
}
}

TOUR(HardMissionsAreSwept) {
    i.Enter([](practice::Player& me) {
        CanSweep(me);
        me.Of<practice::Profile>().currency[practice::Stamina] = 300;
    });
    i.Press("main02Window/LevelEntry_btn_2");
    i.Shoot("map_passed");
    i.Press("WorldMap2Window/hard_btn");
    i.Wait(0.5f);
    i.Shoot("map_hard");
    i.Press("WorldMap2Window/chapter_1_btn/click_btn");
    i.Drag("GameLevel2Window/level_scrv", {0, -0.4f});
    i.Press("GameLevel2Window/level_cell_nilc[0]/click_btn");
    i.Press("GameLevel2Window/farming_btn");
    for (int more = 0; more < 9; ++more) i.Press("level_farmingWindow/add_btn");
    i.Shoot("sweep");
    i.Expect("接收到数据扫荡数据");
    i.Press("level_farmingWindow/start_farming_btn");
    i.See("level_farming_resultWindow");
    i.Wait(5);
    i.Shoot("swept");
    i.Press("level_farming_resultWindow/return_btn");
    EXPECT_EQ(i.Me().Of<practice::Campaign>().sweptToday[20101], 10);
    i.Press("GameLevel2Window/farming_btn");
    i.See("level_farmingWindow/control_num_txt", "今天的掃蕩次數用完了");
    i.CantPress("level_farmingWindow/start_farming_btn", "can't be used");
    i.Shoot("sweeps_over");
    i.Press("level_farmingWindow/shut_btn");
    i.network.world.Pass(i.network.world.UntilTomorrow());
    i.Press("GameLevel2Window/farming_btn");
    i.See("level_farmingWindow/control_num_txt", "數量 1 / 10");
}

TOUR(TheFightIsTheOneThatWasAskedFor) {
    i.Enter(CanSweep);
    i.Press("main02Window/LevelEntry_btn_2");
    i.Press("WorldMap2Window/hard_btn");
    i.Press("WorldMap2Window/chapter_1_btn/click_btn");
    i.Drag("GameLevel2Window/level_scrv", {0, -0.4f});
    i.Press("GameLevel2Window/level_cell_nilc[0]/click_btn");
    i.network.server.trouble.late = 100;
    i.Press("GameLevel2Window/f_play_btn");
    i.Step();
    i.network.server.trouble = {};
    i.Press("GameLevel2Window/level_cell_nilc[1]/click_btn");
    const std::string chosen = i.Read("GameLevel2Window/level_num_txt");
    i.See("GetReadyWindow/level_txt");
    i.CantSee("LoadingWindow");
    EXPECT_NE(i.Read("GetReadyWindow/level_txt"), chosen);
    i.PlaceThreeHeroes();
    i.Press("GetReadyWindow/ready_btn");
    i.See("WarWindow/Button_skip");
    EXPECT_EQ(NetDataManage::Get<proto::GCOpenMissionBuf>()->missionid(), 20101);
    EXPECT_EQ(NetDataManage::Get<proto::GCMissionBattleReportBuf>()->missionid(), 20101);
}

TOUR(LateAnswersDisturbNobodyWhoPreparesAFightOrFights) {
    i.Enter([](practice::Player& me) { WinMissions(me, 10102); });
    i.Press("main02Window/LevelEntry_btn_2");
    i.Press("WorldMap2Window/chapter_1_btn/click_btn");
    i.Press("GameLevel2Window/play_btn");
    i.See("GetReadyWindow");
    proto::GCOpenMissionBuf otherFight; // without enemies
    otherFight.set_missionid(10105);
    Say(otherFight);
    proto::GCOpenMissionStoryBuf story;
    story.set_missionid(10104);
    story.mutable_rewardinfo()->add_herorewardlist(104);
    Say(story);
    i.CantSee("LoadingWindow");
    i.Press("GetItemWindow/shut_down_btn"); // what the story has brought
    EXPECT_NE(i.Read("GetReadyWindow/monster_power_txt"), "0");

    proto::CGStartMissionBuf otherStart;
    otherStart.set_missionid(10105);
    NetworkManager::Send(otherStart);
    i.Wait(4); // it seems to be refused
    i.PlaceThreeHeroes();
    i.network.server.trouble.seconds = [](int) { return 1; };
    i.Press("GetReadyWindow/ready_btn");
    proto::GCMissionBattleReportBuf otherReport;
    otherReport.set_missionid(10105);
    Say(otherReport);
    i.Press("WarWindow/Button_skip");
    i.See("War_winWindow/return_btn");
    EXPECT_EQ(NetDataManage::Get<proto::GCMissionBattleReportBuf>()->missionid(), 10103);
}

TOUR(OfTwoChaptersTheSecondShowsWhereThePlayerIs) {
    i.Enter([](practice::Player& me) {
        WinMissions(me, 10110);
        WinMissions(me, 10203);
        me.Of<practice::Profile>().level = 15;
    });
    i.Press("main02Window/LevelEntry_btn_2");
    i.See("WorldMap2Window/chapter_2_btn/chapter_txt");
    i.Wait(1);
    i.network.server.trouble.late = 100;
    i.Press("WorldMap2Window/chapter_1_btn/click_btn");
    i.Press("WorldMap2Window/chapter_2_btn/click_btn");
    i.See("GameLevel2Window/level_num_txt", "2-4 送你回家");
    i.Wait(5); // until the first has come too
    i.See("GameLevel2Window/level_num_txt", "2-4 送你回家");
}

TOUR(TheOlderChapterScreenFollowsTheServer) {
    i.Enter(CanSweep);
    i.Press("main02Window/LevelEntry_btn_2");
    i.Press("WorldMap2Window/hard_btn");
    i.Press("WorldMap2Window/chapter_1_btn/click_btn");
    i.See("GameLevel2Window");
    i.Open("GameLevelWindow");
    i.Wait(0.5f);
    i.Shoot("chapter_old_hard");
    i.Press("GameLevelWindow/farming_btn");
    i.See("level_farmingWindow");
    i.Touch({10, 10}); // beside it
    i.CantSee("level_farmingWindow");
    i.Drag("GameLevelWindow/level_scroll_view", {0, 0.2f});
    i.See("GameLevelWindow/consume_now_txt", "x 10");
    proto::GCOpenMissionStageBuf generous = *NetDataManage::Get<proto::GCOpenMissionStageBuf>();
    generous.add_missionstagerewardinfolist()->set_missionindex(3);
    Say(generous);
    i.See("GameLevelWindow/way_nilc/game_level_reward_nilc[3]/level_reward_txt", "第3關");
    i.Shoot("chapter_old_dragged");
    proto::GCOpenMissionStageBuf shorter = generous;
    shorter.set_passmissioncount(0);
    Say(shorter);
    i.Wait(0.2f);
    EXPECT_EQ(Campaign().nowIndex, 0) << "the only one that is left in the list";
    i.Press("GameLevelWindow/way_nilc/game_level_reward_nilc/level_reward_btn");
    i.See("GetItemWindow");
    i.Press("GetItemWindow/shut_down_btn");
    i.Press("CurrencyWindow/coin_img/tip_btn");
    i.See("CurrencyWindow/currency_type_name_txt", "金幣");
    i.Press("CurrencyWindow/currency_reminder_btn");
    i.CantSee("CurrencyWindow/currency_reminder_btn");
}
