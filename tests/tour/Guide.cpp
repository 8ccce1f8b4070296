#include "practice/Guide.h"
#include "practice/Campaign.h"
#include "practice/Player.h"
#include "tests/tour/Tour.h"

TOUR(ANewPlayerIsLedIntoTheFirstStory) {
    i.Enter([](practice::Player& me) { me.Of<practice::Guides>().states.clear(); });
    i.See("GuideUIWindow/dialog_txt", "我是貓。教學歸我管。請點這裡，海就在後面。");
    i.Wait(0.5f);
    i.Shoot("guide");
    i.CantPress("main02Window/BagEntry_btn_6", "covered by GuideUIWindow");
    i.Press("main02Window/LevelEntry_btn_2");
    i.Press("WorldMap2Window/chapter_1_btn/click_btn");
    i.Wait(0.5f);
    i.Shoot("guide_chapter");
    i.Press("GameLevel2Window/play_btn");
    i.See("PlotWindow");
    i.CantSee("GuideUIWindow");
}
