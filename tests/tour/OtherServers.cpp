#include "game/mail/MailManager.h"
#include "message/proto/common_message_desc.pb.h"
#include "message/proto/mail_message_desc.pb.h"
#include "practice/Player.h"
#include "practice/campaign/Campaign.h"
#include "practice/company/Mail.h"
#include "practice/heroes/Heroes.h"
#include "practice/heroes/Recruit.h"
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

/// Gets in, plays a chapter, buys and recruits, where each answer takes nine seconds.
void PlayAnEvening(Visitor& i, practice::Player& me) {
    const auto press = [&i](std::string_view control) {
        i.Press(control);
        i.Wait(9);
    };
    const auto payImpatiently = [&i](std::string_view control) {
        i.Press(control);
        i.Wait(5);
        if (Obstacle(control).empty()) i.Press(control);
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
    payImpatiently("BuyItem_comfirm01Window/buy_btn");
    i.Press("GetItemWindow/shut_down_btn");
    i.CantSee("GetItemWindow");
    i.Press("Shop2Window/back_btn");

    const size_t heroes = me.Of<practice::Heroes>().all.size();
    press("main02Window/DrawEntry_btn_14");
    payImpatiently("DrawCardWindow/draw_one_btn");
    i.Press("ShowCardWindow/skip_btn");
    i.Press("ShowCardWindow/confirm_btn");
    EXPECT_EQ(me.Of<practice::Heroes>().all.size(), heroes + 1);
}
}

TOUR(NineSecondsForEachAnswerCostPatienceAndNoLink) {
    int guest = 0;
    for (const double pong : {9., 0., 1e9}) { // in turn, before the rest, never
        i.network.server.trouble = {.seconds = [pong](int request) { return request == proto::CG_PING ? pong : 9; },
                                    .words = proto::POWER_IS_MAX_LANG_TYPE};
        i.Prepare(BeRich, ++guest);
        PlayAnEvening(i, i.network.world.Enter(Str("guest ", guest)));
        EXPECT_EQ(i.network.server.Links(), guest);
        i.Restart();
    }
}

TOUR(WhoPressesAgainWhileASlowServerTakesItsTimeGetsIn) {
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

TOUR(OfPagesChosenInQuickTurnTheLastShowsWhateverComesFirst) {
    i.Enter([](practice::Player& me) {
        BeRich(me);
        WinMissions(me, 10210);
    });
    /// The second question of that kind is answered last.
    const auto answerOutOfTurn = [&i = i](int question) {
        i.network.server.trouble.seconds = [question, count = 0](int request) mutable {
            return request != question ? 0 : ++count == 2 ? 3 : 1;
        };
    };
    i.Press("main02Window/LevelEntry_btn_2");
    i.See("WorldMap2Window/chapter_2_btn/chapter_txt");
    answerOutOfTurn(proto::CG_ENTER_MISSION_STAGE_MAP);
    const std::string chapter = i.Read("WorldMap2Window/chapter_1_btn/chapter_txt");
    for (const char* mode : {"hard_btn", "normal_btn", "hard_btn"}) i.Press(Str("WorldMap2Window/", mode));
    i.Wait(4);
    i.See("WorldMap2Window/hard_chosed_nilc");
    i.See("WorldMap2Window/chapter_1_btn/chapter_txt");
    i.Press("WorldMap2Window/normal_btn");
    i.See("WorldMap2Window/chapter_1_btn/chapter_txt", chapter);

    answerOutOfTurn(proto::CG_OPEN_MISSION_STAGE);
    for (const int place : {1, 2, 1}) i.Press(Str("WorldMap2Window/chapter_", place, "_btn/click_btn"));
    i.Wait(4);
    i.See("GameLevel2Window/title_CN_txt", chapter);
    EXPECT_EQ(i.Read("GameLevel2Window/level_num_txt").substr(0, 2), "1-") << "its missions too";
}

TOUR(ThreeQuickClaimsShowThreeRewards) {
    i.Enter([](practice::Player& me) {
        BeRich(me);
        practice::Happen(me, [&](practice::Replies& replies) {
            for (int time = 0; time < 3; ++time) {
                practice::Announce(me, practice::MissionWon{10101}, replies);
                practice::Announce(me, practice::HeroRaised{.level = 2}, replies);
            }
            practice::Announce(me, practice::Recruited{.count = 1}, replies);
        });
    });
    i.Press("main02Window/QuestEntry_btn_5");
    i.Press("TaskWindow/daily_tgl");
    i.See("TaskWindow/Task_nilc[2]/get_item_btn");
    i.network.server.trouble.seconds = [](int) { return 2; };
    for (const int quest : {0, 1, 2}) i.Press(Str("TaskWindow/Task_nilc[", quest, "]/get_item_btn"));
    i.Wait(2);
    for (int reward = 0; reward < 3; ++reward) i.Press("GetItemWindow/shut_down_btn");
    i.CantSee("GetItemWindow");
}
