#include "practice/company/Mail.h"
#include "practice/Player.h"
#include "tests/tour/Sight.h"
#include "tests/tour/Tour.h"

TOUR(LettersAreReadAndTheirGiftsTaken) {
    i.Enter([](practice::Player& me) {
        WinMissions(me, 10110);
        me.Of<practice::Profile>().level = 15;
        practice::Happen(me, [&](practice::Replies& replies) { practice::SendMail(me, 2, {"3"}, {}, replies); });
    });
    i.Press("Main01Window/MailEntry_btn_15");
    i.See("MailWindow/Mail_nilc[0]");
    i.Press("MailWindow/Mail_nilc[0]/click_btn");
    i.See("MailWindow/mail_detail_title_txt");
    i.Wait(0.5f);
    i.Shoot("mail");
    i.Press("MailWindow/confirm2_btn");
    i.Press("GetItemWindow/shut_down_btn");
    i.See("MailWindow/drawed_nilc");
    i.Press("MailWindow/confirm1_btn"); // all others
    i.Press("GetItemWindow/shut_down_btn");
    i.Press("MailWindow/Mail_nilc[2]/click_btn"); // has nothing in it
    i.See("MailWindow/mail_num_txt", "0 / 3");
    i.CantSee("Main01Window/MailEntry_btn_15/RedDot");
    i.CantSee("MailWindow/drawed_nilc");
    i.CantSee("MailWindow/reward_nilc");
    i.Wait(0.5f);
    i.Shoot("mail_plain");
    i.Press("MailWindow/cancel_btn");
    i.See("UIPromptPopWindow");
    i.Press("UIPromptPopWindow/confirm_btn");
    i.See("MailWindow/none_panel");
    i.Shoot("mail_none");
    i.Press("MailWindow/close_btn");
    i.CantSee("MailWindow");
}

TOUR(LettersShowWhatTheyAreWhateverIsInThem) {
    i.Enter([](practice::Player& me) {
        WinMissions(me, 10110);
        practice::Happen(me, [&](practice::Replies& replies) {
            std::string many = "燈";
            for (int i = 0; i < 9; ++i) many += many;
            practice::SendMail(me, 7, {many, "<size=500>3"}, {}, replies);
            practice::SendMail(me, 4, {"<size=500>3"}, {}, replies);
        });
    });
    i.See("Main01Window/MailEntry_btn_15/RedDot");
    i.Press("Main01Window/MailEntry_btn_15");
    i.See("MailWindow/Mail_nilc[3]/mail_title_txt", "望月塔第＜size=500>3層的禮物");
    i.Press("MailWindow/Mail_nilc[2]/click_btn");
    i.See("MailWindow/mail_detail_title_txt", "明天的帳單");
    const float before = PlaceOf(*FindControl("MailWindow/mail_detail_txt").node).y;
    i.Drag("MailWindow/mail_detail_scrv", {0, 0.1f});
    EXPECT_GT(PlaceOf(*FindControl("MailWindow/mail_detail_txt").node).y, before + 50);
    i.Wait(0.5f);
    i.Shoot("mail_long");
}

TOUR(ALetterWhoseRequestWasLostOpensAllTheSame) {
    i.Enter([](practice::Player& me) {
        WinMissions(me, 10103);
        practice::Happen(me, [&](practice::Replies& replies) { practice::SendMail(me, 2, {"3"}, {}, replies); });
    });
    i.Press("Main01Window/MailEntry_btn_15");
    i.See("MailWindow/Mail_nilc[1]");
    i.network.server.trouble.never = 100;
    i.Press("MailWindow/Mail_nilc[1]/click_btn");
    i.Wait(1);
    i.network.server.trouble = {};
    i.Press("MailWindow/Mail_nilc[1]/click_btn");
    i.See("MailWindow/mail_detail_title_txt");
}
