#include "game/main/Main01Window.h"
#include "client/ui/Screen.h"
#include "engine/ui/Slider.h"
#include "game/friends/FriendManager.h"
#include "game/main/EntryButtons.h"
#include "game/main/FunctionOpenWindow.h"
#include "game/notices/QuestionnaireManager.h"
#include "game/player/AttributeManager.h"
#include "game/player/NameWindow.h"
#include "game/shop/CurrencyWindow.h"

namespace {
struct UIMain01BG : UIBaseBG {};

struct UIMain01Root : UIBaseRoot {
    Ref<Text> player_name_txt, player_lv_txt, exp_txt;
    Ref<Slider> exp_slider;
    Ref<Button> rename_btn, question_btn_35, friends_btn_19;
};
DESCRIBE(UIMain01Root, player_name_txt, player_lv_txt, exp_txt, exp_slider, rename_btn, question_btn_35, friends_btn_19)

class Main01View : public UIBaseView<UIMain01BG, UIMain01Root, Main01Ctrl, UIBaseModel> {
    void OnUIInitCompleted() override;
    void OnRefresh() override;

    EntryButtons m_entries;
};
}

class Main01Ctrl : public ScreenCtrl<UIBaseModel, Main01View> {
    void OnShow() override;
    void OnRefresh() override { FunctionOpenWindow::ShowNews(); }
    void OnReturn() override { FriendManager::SendGetFriendApplyList(); }
};
SCREEN(Main01Window)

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
    Root().friends_btn_19->Node().Get("RedDot").SetActive(!Friends().GetFriendApplyList().empty());
    Root().question_btn_35->Node().SetActive(!QuestionnaireManager::GetRewardGeted());
}
