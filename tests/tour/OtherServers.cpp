#include "game/mail/MailManager.h"
#include "message/proto/common_message_desc.pb.h"
#include "message/proto/mail_message_desc.pb.h"
#include "practice/Player.h"
#include "practice/company/Mail.h"
#include "practice/heroes/Heroes.h"
#include "tests/tour/Sight.h"
#include "tests/tour/Tour.h"

// The game on servers that are slower than the practice server, say more, or answer out of turn.

namespace {
void BeRich(practice::Player& me) {
    WinMissions(me, 10110);
    me.Of<practice::Profile>().level = 15;
    me.Of<practice::Profile>().currency = {
        {practice::Gold, 5000}, {practice::Diamonds, 5000}, {practice::Stamina, 90}, {practice::StarDust, 500}};
    for (practice::Hero& hero : me.Of<practice::Heroes>().all) hero.level = 30;
}
}

TOUR(NineSecondsForEachAnswerCostPatienceAndNoLink) {
    i.network.server.trouble = {.seconds = [](int) { return 9; }, .words = proto::POWER_IS_MAX_LANG_TYPE};
    i.Prepare(BeRich);
    const auto press = [&i = i](std::string_view control) {
        i.Press(control);
        i.Wait(9);
    };
    press("MainLoginWindow/start_btn");
    i.Wait(9);
    i.See("Main01Window");

    press("main02Window/LevelEntry_btn_2");
    press("WorldMap2Window/chapter_2_btn/click_btn");
    press("GameLevel2Window/play_btn");
    i.Press("PlotWindow/story_tiaoguo_btn");
    i.Press("UIPromptPopWindow/confirm_btn");
    i.Press("GetItemWindow/shut_down_btn");
    i.Wait(9);
    press("GameLevel2Window/play_btn");
    i.See("GetReadyWindow");
    i.CantSee("LoadingWindow");
    i.PlaceThreeHeroes();
    press("GetReadyWindow/ready_btn");
    i.Press("WarWindow/Button_skip");
    i.Press("War_winWindow/return_btn");
    i.Press("War_winWindow/return2_btn");
    i.Wait(9);
    i.Press("GameLevel2Window/back_btn");
    i.Press("WorldMap2Window/back_btn");

    press("Main01Window/shop_btn_7");
    i.Press("Shop2Window/shop_item_nilc[0]/shop_item_btn");
    press("BuyItem_comfirm01Window/buy_btn");
    i.Press("GetItemWindow/shut_down_btn");
    i.Press("Shop2Window/back_btn");

    const size_t heroes = i.Me().Of<practice::Heroes>().all.size();
    press("main02Window/DrawEntry_btn_14");
    press("DrawCardWindow/draw_one_btn");
    i.Press("ShowCardWindow/skip_btn");
    i.Press("ShowCardWindow/confirm_btn");
    EXPECT_EQ(i.Me().Of<practice::Heroes>().all.size(), heroes + 1);
    EXPECT_EQ(i.network.server.Links(), 1);
}

TOUR(WhoPressesAgainAtTheGateOfASlowServerGetsIn) {
    i.network.server.trouble.seconds = [](int) { return 15; };
    i.Prepare();
    int presses = 0;
    for (int second = 0; second < 60 && !FindControl("Main01Window").node; ++second) {
        if (Obstacle("MainLoginWindow/start_btn").empty()) {
            ++presses;
            i.Press("MainLoginWindow/start_btn");
        }
        i.Wait(1);
    }
    i.See("Main01Window");
    EXPECT_EQ(presses, 2);
}

TOUR(TwelveLettersAnsweredOneASecondAreAllOpened) {
    i.Enter([](practice::Player& me) {
        BeRich(me);
        practice::Happen(me, [&](practice::Replies& replies) {
            for (int letter = 0; letter < 12; ++letter)
                practice::SendMail(me, 2, {"3"}, {.currency = {{practice::Gold, 100}}}, replies);
        });
    });
    i.Press("Main01Window/MailEntry_btn_15");
    i.See("MailWindow/Mail_nilc[0]");
    int64_t free = 0;
    i.network.server.trouble.seconds = [&free, &world = i.network.world](int) {
        free = std::max(free, world.Now()) + 1000;
        return static_cast<double>(free - world.Now()) / 1000;
    };
    for (const proto::MailInfo& letter : std::vector(MailManager::Instance().Mails())) {
        MailManager::Instance().ChooseMail(letter.uuid());
        MailManager::Instance().SendDrawMailMsg();
        i.Wait(0.2f);
    }
    i.Wait(40);
    EXPECT_GE(MailManager::Instance().Mails().size(), 12u);
    for (const proto::MailInfo& letter : MailManager::Instance().Mails()) EXPECT_FALSE(letter.candrawattach());
    EXPECT_EQ(i.network.server.Links(), 1);
}
