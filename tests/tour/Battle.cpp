#include "client/assets/ResourceManager.h"
#include "client/audio/AudioPlayManager.h"
#include "engine/device/Files.h"
#include "engine/render/Display.h"
#include "engine/scene/Template.h"
#include "game/battle/BattleScene.h"
#include "game/battle/WarWindow.h"
#include "game/battle/figures/BattleRoleInfoMgr.h"
#include "game/battle/figures/RenderRole.h"
#include "game/battle/figures/RoleManage.h"
#include "game/devtools/FightScript.h"
#include "game/heroes/CharacterManager.h"
#include "game/main/MainScreens.h"
#include "game/player/AttributeManager.h"
#include "message/proto/common_message_desc.pb.h"
#include "message/proto/hero_message_desc.pb.h"
#include "message/proto/message_type_desc.pb.h"
#include "message/proto/mission_message_desc.pb.h"
#include "practice/campaign/Campaign.h"
#include "practice/heroes/Heroes.h"
#include "tests/client/GameServer.h"
#include "tests/tour/Tour.h"

namespace {
/// Is sent back to the login screen, and logs in again.
void LogInAgain(Visitor& i) {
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
    i.CantSee("CurrencyWindow");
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
    i.CantSee("GetReadyWindow/none_panel");
    i.Press("GetReadyWindow/select_camp_btn");
    i.Press("GetReadyWindow/camp_btn_5");
    i.See("GetReadyWindow/none_panel/none_txt", "這裡還沒有人。");
    i.Press("GetReadyWindow/hero_campHalo");
    i.Shoot("camp_halos");
    i.Press("CampHaloWindow/shut_btn");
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
    proto::GCRemoveHeroBuf lost;
    lost.set_uuid(CharacterManager::GetCharacterList()[2]->uuid());
    Say(lost);
    i.CantSee("WarEmbattleWindow/embattle_hero_nilc[2]");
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

TOUR(HeroesWonInABattleAreSeen) {
    i.Enter([](practice::Player& me) {
        WinMissions(me, 10105);
        me.Of<practice::Profile>().level = 12;
        for (practice::Hero& hero : me.Of<practice::Heroes>().all) hero.level = 15;
    });
    i.GoToFormation();
    i.PlaceThreeHeroes();
    i.Press("GetReadyWindow/ready_btn");
    SkipFight(i);
    i.Press("War_winWindow/return_btn");
    i.See("ShowCardWindow/common_card_nilc[1]/card_name_txt", "聽木");
    i.Shoot("victory_heroes");
    i.CantSee("ShowCardWindow/draw_again_btn");
    i.Press("ShowCardWindow/confirm_btn");
    i.Press("War_winWindow/return2_btn");
    i.See("GameLevel2Window");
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
    i.Press("War_loseWindow/war_lose_function[2]/function_btn"); // into the tower
    i.See("TowerWindow/layer_nilc[0]");
    i.Press("TowerWindow/Button_Back");
    i.See("main02Window");

    i.GoToFormation();
    i.Press("GetReadyWindow/ready_btn"); // with whom has stood there last
    SkipFight(i);
    i.Press("War_loseWindow/close_btn");
    i.See("GameLevel2Window");
}

TOUR(AFormationAndAFightEndAtTheLoginScreen) {
    i.Enter([](practice::Player& me) { WinMissions(me, 10101); });
    i.GoToFormation();
    LogInAgain(i);
    i.GoToFormation();
    i.Press("GetReadyWindow/getready_card_nilc/click_btn");
    i.Press("GetReadyWindow/ready_btn");
    i.See("WarWindow");
    i.Wait(2);
    LogInAgain(i);
    i.Press("main02Window/LevelEntry_btn_2");
    i.See("WorldMap2Window");
}

namespace {
/// Shows a fight that nobody fought.
void Watch(Visitor& i, const FightScript& fight) {
    i.Enter();
    MainScreens::Leave();
    BattleScene::Enter();
    i.Wait(0.1f);
    ResourceManager::Hold<Template>("battle_shore")->Create(Scenode::FindActive("BattleMapRoot"));
    WarWindow::OpenWindow();
    Say(fight.Fight());
}
}

TOUR(ABossBringsHisOwnMusicForAsLongAsHeFights) {
    const auto plays = [](const char* music) { return AudioPlayManager::a2DPlayer().GetMusic(0)->Has(music); };
    Watch(i, {{604}, {9001, 9101}, std::vector<std::string>(50, "H0 6201 E1 -1")});
    i.Wait(3);
    EXPECT_TRUE(plays("boss_music"));
    const float length = AudioPlayManager::a2DPlayer().GetMusic(0)->Length();
    i.Wait(length);
    i.See("WarWindow");
    EXPECT_TRUE(plays("boss_music")) << "it begins anew";
    i.Press("WarWindow/Button_skip");
    i.See("War_winWindow");
    EXPECT_TRUE(plays("victory_music"));
}

TOUR(WhoeverStandsBehindSomebodyTurnsRoundToStrike) {
    Watch(i, {{604, 1104}, {9006, 9103}, {"H0 6301 E0 -900", "E0 90640 H1 -100", "H1 11301 E0 -900"}});

    const auto& roles = BattleRoleInfoMgr::Instance();
    for (const auto& [striker, struck] : {std::pair("H0", "E0"), {"E0", "H1"}, {"H1", "E0"}}) {
        const RoleBase &one = *roles.GetRoleByFightID(striker), &other = *roles.GetRoleByFightID(struck);
        const bool looksLeftAtHome = one.Render->LooksLeft();
        const auto wait = [&](bool turned) {
            for (int frame = 0; frame < 300 && (one.Render->LooksLeft() != looksLeftAtHome) != turned; ++frame)
                i.Step();
            EXPECT_EQ(one.Render->LooksLeft() != looksLeftAtHome, turned) << striker;
        };
        wait(true);
        i.Wait(0.25f); // until the blow lands
        const float way = other.Render->Node().Position().x - one.Render->Node().Position().x;
        EXPECT_EQ(way < 0, one.Render->LooksLeft()) << striker << " looks at whom he strikes";
        EXPECT_NEAR(std::abs(way), 1.8f, 0.01f) << striker << " has come all the way";
        Files::Write(Str("build/tour/strike_", striker, ".png"), Display::Shoot().ToPng());
        wait(false);
    }
    i.Wait(0.6f);
    Files::Write("build/tour/fallen.png", Display::Shoot().ToPng());
    i.CantSee("WarWindow");
}

TOUR(AVictoryThatComesLateLeadsBackToTheChapter) {
    i.Enter([](practice::Player& me) {
        WinMissions(me, 10101);
        me.Of<practice::Profile>().level = 9;
    });
    i.GoToFormation();
    i.PlaceThreeHeroes();
    i.network.server.trouble = {.seconds = [](int request) { return request == proto::CG_START_MISSION ? 6 : 0; },
                                .words = proto::POWER_IS_MAX_LANG_TYPE}; // which looks like a refusal
    i.Press("GetReadyWindow/ready_btn");
    i.See("GameLevel2Window/play_btn");
    i.Press("War_winWindow/return_btn");
    i.Press("War_winWindow/return2_btn");
    i.CantSee("War_winWindow");
    i.See("GameLevel2Window/level_num_txt", "1-3 煙囪上的目擊者");
}
