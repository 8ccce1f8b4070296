#include "game/mail/MailWindow.h"
#include "client/platform/phone/BuryManager.h"
#include "client/time/Timer.h"
#include "client/ui/Screen.h"
#include "client/ui/common/UIPromptPopWindow.h"
#include "engine/ui/ScrollView.h"
#include "game/mail/MailEvents.h"
#include "game/mail/MailManager.h"
#include "game/rewards/RewardRow.h"
#include "message/proto/mail_message_desc.pb.h"
#include "message/proto/reward_message_desc.pb.h"

using namespace proto;

namespace {
struct UIMail_nilc : UIBaseNilc {
    static constexpr std::string_view NamePath = "Mail_nilc";
    Ref<Text> mail_title_txt, mail_time_txt;
    Ref<Scenode> mail_list_choose_bg, gift_img, letter_img, RedDot, read_nilc;
    Ref<Button> click_btn;
};
DESCRIBE(UIMail_nilc, mail_title_txt, mail_time_txt, mail_list_choose_bg, gift_img, letter_img, RedDot, read_nilc,
         click_btn)

struct MailItem : UIMail_nilc {
    Ref<MailTimerEvent> age;
    void Show(const MailInfo& mail);
};

struct UIMailBG : UIBaseBG {};
struct UIMailRoot : UIBaseRoot {
    Ref<Button> close_btn, cancel_btn, confirm1_btn, confirm2_btn;
    Ref<Scenode> show_nilc, none_panel, DetailNilc, mail_detail_none_txt, reward_nilc, drawed_nilc;
    Ref<Text> mail_num_txt, mail_detail_title_txt, mail_detail_txt;
    Ref<ScrollView> mail_list_scrv, mail_detail_scrv, mail_reward_scrv;
};
DESCRIBE(UIMailRoot, close_btn, cancel_btn, confirm1_btn, confirm2_btn, show_nilc, none_panel, DetailNilc,
         mail_detail_none_txt, reward_nilc, drawed_nilc, mail_num_txt, mail_detail_title_txt, mail_detail_txt,
         mail_list_scrv, mail_detail_scrv, mail_reward_scrv)

class MailView : public UIBaseView<UIMailBG, UIMailRoot, MailCtrl, UIBaseModel> {
    void OnUIInitCompleted() override;
    void OnRefresh() override;
    void ShowLetter(const MailInfo& mail);

    UIList<MailItem> m_letters;
    RewardRow m_rewards;
    std::string m_read; // the letter that was shown last, from its top
};
}

class MailCtrl : public ScreenCtrl<UIBaseModel, MailView> {
    void OnInit() override {
        Listen(OP_OPEN_MAIL_OPTION_PAENL,
               [](const std::string& question) { UIPromptPopWindow::AskForServer(question); });
    }
    void OnShow() override { BuryManager::Send("game_event", "mail_show", {{"action", "open"}}); }
    void OnReturn() override { MailManager::SendMailListMsg(); }
};
SCREEN(MailWindow)

void MailItem::Show(const MailInfo& mail) {
    const MailInfo* chosen = MailManager::Instance().Chosen();
    mail_title_txt->SetText(MailManager::Title(mail));
    mail_list_choose_bg->SetActive(chosen && chosen->uuid() == mail.uuid());
    gift_img->SetActive(mail.hasattachment());
    letter_img->SetActive(!mail.hasattachment());
    RedDot->SetActive(mail.mailstatus() == MAIL_UNREAD);
    read_nilc->SetActive(mail.mailstatus() == MAIL_READED);
    if (age) age->text = nullptr; // that of the letter that stood here before
    age = MailManager::Instance().Age(mail.uuid());
    if (age) age->text = mail_time_txt;
    click_btn->AddListenerOne([uuid = mail.uuid()] { MailManager::Instance().ChooseMail(uuid); });
}

void MailView::OnUIInitCompleted() {
    Root().close_btn->AddListenerOne([] { MailWindow::CloseWindow(); });
    Root().cancel_btn->AddListenerOne([] { MailManager::SendDeleteAllMailMsg(); });
    Root().confirm1_btn->AddListenerOne([] { MailManager::SendDrawAllMailMsg(); });
    Root().confirm2_btn->AddListenerOne([] { MailManager::Instance().SendDrawMailMsg(); });
    m_letters.Init(Root().mail_list_scrv);
    m_letters.RefreshChile = [](MailItem& cell, int index) { cell.Show(MailManager::Instance().Mails()[index]); };
    m_rewards.Init(Root().mail_reward_scrv);
}

void MailView::OnRefresh() {
    const auto count = static_cast<int>(MailManager::Instance().Mails().size());
    const MailInfo* chosen = MailManager::Instance().Chosen();
    Root().mail_num_txt->SetText(Str(MailManager::Instance().UnreadCount(), " / ", count));
    Root().show_nilc->SetActive(count > 0);
    Root().none_panel->SetActive(count == 0);
    Root().mail_detail_none_txt->SetActive(!chosen);
    Root().DetailNilc->SetActive(chosen != nullptr);
    Root().confirm2_btn->Node().SetActive(chosen && chosen->hasattachment() && chosen->candrawattach());
    Root().drawed_nilc->SetActive(chosen && chosen->hasattachment() && !chosen->candrawattach());
    if (chosen) ShowLetter(*chosen);
    m_letters.SetCount(count);
}

void MailView::ShowLetter(const MailInfo& mail) {
    Root().mail_detail_title_txt->SetText(MailManager::Title(mail));
    Root().reward_nilc->SetActive(mail.hasattachment());
    if (mail.hasattachment()) m_rewards.Show(MailManager::Gifts(mail));
    UIRect::Get(Root().mail_detail_scrv->Node()).SetSize({660, mail.hasattachment() ? 360.f : 510.f});
    Root().mail_detail_txt->SetText(MailManager::Content(mail));
    if (std::exchange(m_read, mail.uuid()) == mail.uuid()) return;
    Layout::RunNow(Root().mail_detail_scrv->Node());
    Root().mail_detail_scrv->SetPosition({0, 1});
}
