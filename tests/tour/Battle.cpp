#include "client/audio/AudioPlayManager.h"
#include "game/battle/figures/RoleManage.h"
#include "game/player/AttributeManager.h"
#include "practice/campaign/Campaign.h"
#include "practice/heroes/Heroes.h"
#include "tests/tour/Tour.h"

namespace {
/// Is sent to the gate, and enters again.
void ComeBackFromTheGate(Visitor& i) {
    i.EnterElsewhere();
    i.Expect("角色已存在"); // the roster keeps whom it knows
    i.Press("MainLoginWindow/start_btn");
    i.See("Main01Window");
}

/// Goes to the end of the fight that has just begun.
void SkipFight(Visitor& i) {
    i.Press("WarWindow/Button_skip");
    i.CantSee("WarWindow");
}
}

TOUR(HeroesArePlaced) {
    i.Enter([](practice::Player& me) { WinMissions(me, 10101); });
    i.GoToFormation();
    i.PlaceThreeHeroes();
    EXPECT_EQ(RoleManage::Instance().HeroList().size(), 3u) << "nobody else needs a figure yet";
    i.Press("GetReadyWindow/place_1"); // who is touched leaves
    i.CantSee("GetReadyWindow/place_1");
    i.Drag("GetReadyWindow/place_0", {-0.11f, -0.16f});
    i.CantSee("GetReadyWindow/place_0");
    i.See("GetReadyWindow/place_1");
    i.Press("GetReadyWindow/getready_card_nilc[1]/click_btn");
    i.Wait(2);
    i.Shoot("formation");

    i.Press("GetReadyWindow/select_camp_btn");
    i.Shoot("formation_camps");
    i.Press("GetReadyWindow/camp_btn_2");
    i.CantSee("GetReadyWindow/getready_card_nilc[2]");
    i.Press("GetReadyWindow/hero_campHalo");
    i.Shoot("camp_halos");
    i.Press("CampHaloWindow/Close");
    i.Press("GetReadyWindow/camp_btn");
    i.Wait(0.5f);
    i.Shoot("camps");
    i.Press("campWindow/close_btn");
    i.Press("GetReadyWindow/back_btn");
    i.See("GameLevel2Window");
}

TOUR(AFormationIsMadeTheOldWay) {
    i.Enter([](practice::Player& me) { WinMissions(me, 10101); });
    i.GoToFormation();
    i.Press("GetReadyWindow/back_btn");
    i.Open("WarEmbattleWindow");
    for (const int hero : {0, 1, 2}) i.Press(Str("WarEmbattleWindow/embattle_hero_nilc[", hero, "]"));
    i.Wait(1);
    i.Shoot("old_formation");
    i.Press("WarEmbattleWindow/friend_places_nilc/place_1"); // who is touched leaves
    i.Press("WarEmbattleWindow/embattle_hero_nilc[0]");      // and so does who is chosen again
    i.Press("WarEmbattleWindow/Back");
    i.See("GameLevelWindow");
}

TOUR(TwoBattlesAreWon) {
    i.Enter([](practice::Player& me) {
        WinMissions(me, 10101);
        me.Of<practice::Profile>().experience = HumanLevel::GetLevelExp(1) - 10;
    });
    i.GoToFormation();
    i.PlaceThreeHeroes();
    i.Press("GetReadyWindow/ready_btn");
    i.See("WarWindow");
    i.Wait(4);
    i.Shoot("battle");
    SkipFight(i);
    i.Wait(2);
    i.Shoot("victory");
    EXPECT_TRUE(AudioPlayManager::a2DPlayer().GetMusic(0)->Has("victory_music"));
    i.Press("War_winWindow/return_btn");
    i.See("PlayerLvUpWindow");
    i.Wait(1);
    i.Shoot("victory_level");
    i.Press("PlayerLvUpWindow/black_rawimg");
    i.Wait(0.5f);
    i.Shoot("victory_team");
    i.Press("War_winWindow/return2_btn");
    i.See("GameLevel2Window");

    i.Press("GameLevel2Window/play_btn");
    EXPECT_EQ(std::ranges::count(i.Me().Of<practice::Formations>().places[practice::MissionFormation], 0), 3);
    i.See("GetReadyWindow/place_2"); // the server has kept who stood where
    i.Press("GetReadyWindow/ready_btn");
    SkipFight(i);
    i.Press("War_winWindow/return_btn");
    i.Press("War_winWindow/return2_btn");
    i.See("GameLevel2Window");
    EXPECT_TRUE(practice::HasWon(i.Me(), 10103));
}

TOUR(ALostBattleShowsWaysToGrow) {
    i.Enter([](practice::Player& me) {
        WinMissions(me, 10108);
        me.Of<practice::Profile>().level = 10;
    });
    i.GoToFormation();
    i.Press("GetReadyWindow/getready_card_nilc/click_btn");
    i.Press("GetReadyWindow/ready_btn");
    SkipFight(i);
    i.See("War_loseWindow/choose_scrv");
    i.Wait(1);
    i.Shoot("defeat");
    EXPECT_TRUE(AudioPlayManager::a2DPlayer().GetMusic(0)->Has("defeat_music"));
    i.Press("War_loseWindow/close_btn");
    i.See("GameLevel2Window");
}

TOUR(AFormationAndAFightEndAtTheGate) {
    i.Enter([](practice::Player& me) { WinMissions(me, 10101); });
    i.GoToFormation();
    ComeBackFromTheGate(i);
    i.GoToFormation();
    i.Press("GetReadyWindow/getready_card_nilc/click_btn");
    i.Press("GetReadyWindow/ready_btn");
    i.See("WarWindow");
    i.Wait(2);
    ComeBackFromTheGate(i);
    i.Press("main02Window/LevelEntry_btn_2");
    i.See("WorldMap2Window");
}
