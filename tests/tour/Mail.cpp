#include "practice/company/Mail.h"
#include "practice/Player.h"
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
