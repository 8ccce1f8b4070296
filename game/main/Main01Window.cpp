#include "game/main/Main01Window.h"
#include "client/ui/Screen.h"
#include "engine/ui/Slider.h"
#include "game/badges/BadgeEvents.h"
#include "game/friends/FriendEvents.h"
#include "game/friends/FriendManager.h"
#include "game/mail/MailEvents.h"
#include "game/main/EntryButtons.h"
#include "game/main/FunctionOpenWindow.h"
#include "game/notices/NoticeEvents.h"
#include "game/notices/QuestionnaireManager.h"
#include "game/player/AttributeManager.h"
#include "game/player/NameWindow.h"
#include "game/player/PlayerEvents.h"
#include "game/shop/CurrencyWindow.h"
#include "message/proto/func_message_desc.pb.h"
#include "message/proto/question_message_desc.pb.h"

namespace {
struct UIMain01BG : UIBaseBG {};

struct UIMain01Root : UIBaseRoot {
    Ref<Text> player_name_txt, player_lv_txt, exp_txt;
    Ref<Slider> exp_slider;
    Ref<Button> rename_btn, question_btn_35, friends_btn_19;
};
DESCRIBE(UIMain01Root, player_name_txt, player_lv_txt, exp_txt, exp_slider, rename_btn, question_btn_35, friends_btn_19)

struct Main01Model : UIBaseModel {
    Received<proto::GCFuncListBuf> functions{this};
    Received<proto::GCQuestionAddressBuf> questionnaire{this};
};

class Main01View : public UIBaseView<UIMain01BG, UIMain01Root, Main01Ctrl, Main01Model> {
    void OnUIInitCompleted() override;
    void OnRefresh() override;

    EntryButtons m_entries;
};
}

class Main01Ctrl : public ScreenCtrl<Main01Model, Main01View> {
    void OnInit() override;
    void OnShow() override;
    void OnRefresh() override { FunctionOpenWindow::ShowNews(); }
    void OnReturn() override { FriendManager::SendGetFriendApplyList(); }
};
SCREEN(Main01Window)

void Main01Ctrl::OnInit() {
    RefreshOn(OP_CHANGE_ATTRIBUTE_STRING, OP_MAINBTN_UPDATE, OP_GET_RED_POINT, OP_GET_RED_POINT_UPDATE,
              OP_QUESTION_UPDAT, OP_MAIL_CHOOSE_ITEM, OP_UPDATE_FRIENDAPPLY);
    Listen(OP_NAME_CHANGENAME, [this](const proto::GCChangeNameBuf&) { m_model.MakeDirty(); });
}

void Main01Ctrl::OnShow() {
    OnReturn();
    CurrencyWindow::OpenWindow({CurrencyEnum::energy, CurrencyEnum::coin, CurrencyEnum::diamond});
}

void Main01View::OnUIInitCompleted() {
    m_entries.Init(Root().GObj());
    Root().rename_btn->AddListenerOne([] { NameWindow::OpenWindow(true); });
}

void Main01View::OnRefresh() {
    const HumanLevel level = AttributeManager::HumanLevel();
    const int32_t needed = HumanLevel::GetLevelExp(level.m_level);
    Root().player_name_txt->SetText(AttributeManager::Name());
    Root().player_lv_txt->SetText(Str(level.m_level));
    Root().exp_txt->SetText(Str(level.m_exp, " / ", needed));
    Root().exp_slider->SetValue(needed > 0 ? static_cast<float>(level.m_exp) / static_cast<float>(needed) : 0);
    m_entries.Refresh();
    Root().friends_btn_19->Node().Get("RedDot").SetActive(!FriendManager::Instance().GetFriendApplyList().empty());
    Root().question_btn_35->Node().SetActive(!QuestionnaireManager::GetRewardGeted());
}
