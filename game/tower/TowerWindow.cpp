#include "game/tower/TowerWindow.h"
#include "client/messaging/ServerMessages.h"
#include "client/net/NetworkManager.h"
#include "client/tables/DataBasePlus.h"
#include "client/texts/LanguageManage.h"
#include "client/ui/Screen.h"
#include "client/ui/UIManagerExpand.h"
#include "client/ui/common/CommonUtil.h"
#include "client/ui/lists/UIList.h"
#include "client/values/Fill.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Toggle.h"
#include "game/main/InterfaceJump.h"
#include "game/main/MainScreens.h"
#include "game/main/main02Window.h"
#include "message/proto/tower_message_desc.pb.h"
#include "tables/missions_tower.h"
#include "tables/missions_tower_reward.h"

using namespace proto;

namespace {
struct UILayer_nilc : UIBaseNilc {
    static constexpr std::string_view NamePath = "layer_nilc";
    Ref<Text> layer_name_txt;
    Ref<Toggle> plate_tgl; // on for the floor that comes next
    Ref<Scenode> roof_img, passed_img, lock_img;
    Ref<Button> click_btn;
};
DESCRIBE(UILayer_nilc, layer_name_txt, plate_tgl, roof_img, passed_img, lock_img, click_btn)

struct UIStage_reward_detail_nilc : UIBaseNilc {
    static constexpr std::string_view NamePath = "stage_reward_detail_nilc";
    Ref<Text> stage_txt;
    Ref<Scenode> already_got_txt;
};
DESCRIBE(UIStage_reward_detail_nilc, stage_txt, already_got_txt)

struct UITowerBG : UIBaseBG {};
struct UITowerRoot : UIBaseRoot {
    Ref<ScrollView> tower_scrv, stage_reward_scrv;
    Ref<Button> Button_Back, question_btn, reward_btn, stage_reward_black_btn, stage_reward_shut_btn;
    Ref<Text> layer_title_txt, recommend_power_txt;
    Ref<Scenode> stage_reward_nilc;
};
DESCRIBE(UITowerRoot, tower_scrv, stage_reward_scrv, Button_Back, question_btn, reward_btn, stage_reward_black_btn,
         stage_reward_shut_btn, layer_title_txt, recommend_power_txt, stage_reward_nilc)

struct TowerModel : UIBaseModel {
    Received<GCOpenTowerBuf> tower;
    Shown<bool> isShowingRewards{this, false};
};

class TowerView : public UIBaseView<UITowerBG, UITowerRoot, TowerCtrl, TowerModel> {
    void OnUIInitCompleted() override;
    void OnRefresh() override;

    UIList<UILayer_nilc> m_floors;
    UIList<UIStage_reward_detail_nilc> m_rewards;
};

const ServerMessages s_messages{[] {
    On<GCOpenTowerBuf>([](const GCOpenTowerBuf&) {
        // Players ask for the tower on these screens, and wait there.
        if (UIManager::GetUI<main02Window>() || UIManager::GetUI<TowerWindow>()) TowerWindow::OpenWindow();
    });
}};

const bool s_way = InterfaceJump::AddWay("TowerWindow", &TowerWindow::SendOpenTowerBuf);

constexpr int FloorsUnderARoof = 4;

std::string NameOf(int floor) {
    const auto row = DataBasePlus::GetDicInt<missions_towerCSVData>().Find(floor);
    return row ? row->C_name : "";
}
}

class TowerCtrl : public ScreenCtrl<TowerModel, TowerView> {
public:
    void ShowRewards(bool isShown) { m_model.isShowingRewards = isShown; }

private:
    void OnShow() override {
        MainScreens::Leave("TowerWindow");
        ShowRewards(false);
    }
    void OnReturn() override { TowerWindow::SendOpenTowerBuf(); }
};
SCREEN(TowerWindow)

void TowerWindow::SendOpenTowerBuf() {
    CGOpenTowerBuf ask;
    ask.set_timestamp(1);
    NetworkManager::Send(ask);
}

void TowerView::OnUIInitCompleted() {
    Root().Button_Back->AddListenerOne([] {
        UIWIndowBaseExpand::Close();
        TowerWindow::CloseWindow();
    });
    Root().question_btn->AddListenerOne([] { CommonUtil::ShowMessageBox("此功能暂时未开放"); });
    Root().reward_btn->AddListenerOne([this] { Ctrl().ShowRewards(true); });
    for (const Ref<Button>& out : {Root().stage_reward_black_btn, Root().stage_reward_shut_btn})
        out->AddListenerOne([this] { Ctrl().ShowRewards(false); });

    m_floors.Init(Root().tower_scrv);
    m_floors.RefreshChile = [this](UILayer_nilc& cell, int index) {
        const int floors = Model().tower->towerinfolist_size();
        const int height = floors - 1 - index; // the highest one is above
        const TowerInfo& floor = Model().tower->towerinfolist(height);
        cell.roof_img->SetActive(index == 0 || (height + 1) % FloorsUnderARoof == 0);
        cell.layer_name_txt->SetText(NameOf(floor.towerid()));
        cell.plate_tgl->SetOn(floor.towerid() == Model().tower->towerid());
        cell.passed_img->SetActive(floor.towerstatus() == TOWER_STATUS_PASSED);
        cell.lock_img->SetActive(floor.towerstatus() == TOWER_STATUS_LOCKED);
        cell.click_btn->AddListenerOne([] { CommonUtil::ShowTip("这座塔现在只能看，还不能爬。"); });
    };
    m_rewards.Init(Root().stage_reward_scrv);
    m_rewards.RefreshChile = [this](UIStage_reward_detail_nilc& cell, int index) {
        const TowerRewardInfo& reward = Model().tower->towerrewardlist(index);
        const auto row = DataBasePlus::GetDicInt<missions_tower_rewardCSVData>().Find(reward.stagerewardid());
        cell.stage_txt->SetText(row ? NameOf(static_cast<int>(row->condition)) : "");
        cell.already_got_txt->SetActive(reward.rewardstatus() == REWARD_GETED);
    };
}

void TowerView::OnRefresh() {
    Root().stage_reward_nilc->SetActive(Model().isShowingRewards);
    if (!Model().tower) return;
    const GCOpenTowerBuf& tower = *Model().tower;
    const auto now = DataBasePlus::GetDicInt<missions_towerCSVData>().Find(tower.towerid());
    Root().layer_title_txt->SetText(now ? now->C_name : "");
    Root().recommend_power_txt->SetText(now ? Fill(LanguageManage::Translate("推荐战力:{0}"), now->combat) : "");
    const bool isNew = m_floors.Count() == 0;
    m_floors.SetCount(tower.towerinfolist_size());
    m_rewards.SetCount(tower.towerrewardlist_size());
    if (!isNew) return;
    Layout::RunNow(Root().tower_scrv->Node());
    Root().tower_scrv->SetPosition({0, 0}); // the player begins at its foot
}
