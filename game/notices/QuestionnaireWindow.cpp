#include "game/notices/QuestionnaireWindow.h"
#include "client/net/NetworkManager.h"
#include "client/texts/LanguageManage.h"
#include "client/ui/Screen.h"
#include "engine/device/Desktop.h"
#include "engine/ui/ScrollView.h"
#include "game/rewards/RewardRow.h"
#include "message/proto/question_message_desc.pb.h"

using namespace proto;

namespace {
constexpr int FillIn = 79142; // what the button says at first

struct UIQuestionnaireBG : UIBaseBG {};
struct UIQuestionnaireRoot : UIBaseRoot {
    Ref<Button> close_btn, open_btn;
    Ref<Text> open_txt;
    Ref<ScrollView> reward_scrv;
};
DESCRIBE(UIQuestionnaireRoot, close_btn, open_btn, open_txt, reward_scrv)

struct QuestionnaireModel : UIBaseModel {
    Received<GCQuestionAddressBuf> offer;
};

class QuestionnaireView
    : public UIBaseView<UIQuestionnaireBG, UIQuestionnaireRoot, QuestionnaireCtrl, QuestionnaireModel> {
    void OnUIInitCompleted() override;
    void OnRefresh() override;

    RewardRow m_rewards;
};
}

class QuestionnaireCtrl : public ScreenCtrl<QuestionnaireModel, QuestionnaireView> {
public:
    void Press() {
        if (!m_model.offer) return;
        const bool isDone = m_model.offer->rewardstatus() == REWARD_GETABLE;
        if (!isDone && m_model.offer->address().empty()) return;
        CGQuestionButtonBuf press;
        press.set_buttontype(isDone ? REWARD : LEVEL_FOR);
        NetworkManager::Send(press);
        if (isDone) return;
        Desktop::OpenAddress(m_model.offer->address());
        QuestionnaireWindow::CloseWindow();
    }
};
SCREEN(QuestionnaireWindow)

void QuestionnaireView::OnUIInitCompleted() {
    Root().close_btn->AddListenerOne([] { QuestionnaireWindow::CloseWindow(); });
    Root().open_btn->AddListenerOne([this] { Ctrl().Press(); });
    m_rewards.Init(Root().reward_scrv);
}

void QuestionnaireView::OnRefresh() {
    if (!Model().offer) return;
    const RewardStatus status = Model().offer->rewardstatus();
    Root().open_txt->SetText(status == REWARD_LOCKED
                                 ? LanguageManage::GetLang(FillIn)
                                 : LanguageManage::Translate(status == REWARD_GETED ? "已领取" : "领取奖励"));
    Root().open_btn->SetInteractable(status != REWARD_GETED);
    m_rewards.Show(Model().offer->rewardinfo());
    for (const auto& reward : m_rewards.Things().GetChileren()) reward->got_nilc->SetActive(status == REWARD_GETED);
}
