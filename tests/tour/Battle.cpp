#include "practice/Campaign.h"
#include "practice/Heroes.h"
#include "tests/tour/Tour.h"

namespace {
/// From the main screen to the formation of the next mission.
void GoToFormation(Visitor& i) {
    i.Wait(1);
    i.Press("main02Window/LevelEntry_btn_2");
    i.Press("WorldMap2Window/chapter_1_btn/click_btn");
    i.Press("GameLevel2Window/play_btn");
    i.See("GetReadyWindow");
    i.CantSee("LoadingWindow");
}
}

TOUR(HeroesArePlacedAndFight) {
    i.Enter([](practice::Player& me) { me.Of<practice::Campaign>().won[10101] = 1; });
    GoToFormation(i);
    i.Press("GetReadyWindow/getready_card_nilc[0]/click_btn");
    i.Press("GetReadyWindow/getready_card_nilc[1]/click_btn");
    i.Press("GetReadyWindow/getready_card_nilc[2]/click_btn");
    i.Wait(0.3f);
    i.Shoot("formation_greeting");
    i.Wait(2);
    i.Shoot("formation");
    i.Press("GetReadyWindow/place_1");
    i.CantSee("GetReadyWindow/place_1");
    i.Drag("GetReadyWindow/place_0", {-0.11f, -0.16f});
    i.CantSee("GetReadyWindow/place_0");
    i.See("GetReadyWindow/place_1");
    i.Press("GetReadyWindow/getready_card_nilc[1]/click_btn");
    i.Press("GetReadyWindow/select_camp_btn");
    i.Shoot("formation_camps");
    i.Press("GetReadyWindow/camp_btn_0");
    i.Press("GetReadyWindow/hero_campHalo");
    i.See("CampHaloWindow");
    i.Shoot("camp_halos");
    i.Press("CampHaloWindow/Close");
    i.Press("GetReadyWindow/camp_btn");
    i.Wait(0.5f);
    i.Shoot("camps");
    i.Press("campWindow/close_btn");
    i.Press("GetReadyWindow/ready_btn");
    i.See("WarWindow");
    i.Wait(1);
    i.Shoot("battle_begins");
    i.Press("WarWindow/Button_skip");
    i.See("War_winWindow");
    i.Wait(2);
    i.Shoot("victory");
}
