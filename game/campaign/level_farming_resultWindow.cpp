#include "client/messaging/ServerMessages.h"
#include "client/motion/AnimSystem.h"
#include "client/texts/LanguageManage.h"
#include "client/time/DelayManager.h"
#include "client/ui/Screen.h"
#include "client/values/Fill.h"
#include "engine/object/Log.h"
#include "engine/ui/ScrollView.h"
#include "game/campaign/CampaignEvents.h"
#include "game/campaign/level_farmingWindow.h"
#include "game/recruit/ShowCardWindow.h"
#include "game/rewards/RewardRow.h"
#include "message/proto/mission_message_desc.pb.h"
#include "message/proto/reward_message_desc.pb.h"

using namespace proto;

namespace {
constexpr const char* Tag = "farming_chapter";
constexpr float SwitchingInterval = 0.2f, TotalSwitchingInterval = 0.4f;

struct UIResult_detail_nilc : UIBaseNilc {
    static constexpr std::string_view NamePath = "result_detail_nilc";
    Ref<Text> result_detail_txt;
    Ref<ScrollView> result_detail_scrv;
};
DESCRIBE(UIResult_detail_nilc, result_detail_txt, result_detail_scrv)

struct Row : UIResult_detail_nilc {
    RewardRow rewards;
    void OnInit() override { rewards.Init(result_detail_scrv); }
};

struct UILevel_farming_resultBG : UIBaseBG {};
struct UILevel_farming_resultRoot : UIBaseRoot {
    Ref<Button> return_btn;
    Ref<ScrollView> result_scrv;
};
DESCRIBE(UILevel_farming_resultRoot, return_btn, result_scrv)

struct Level_farming_resultModel : UIBaseModel {
    std::shared_ptr<const GCCleanMissionBuf> answer;
    Shown<int> steps{this}; // so many sweeps, and then entries of the sum, are shown by now
    int Sweeps() const { return std::min(*steps, answer->rewardlist_size()); }
    int Entries() const { return steps - Sweeps(); }
};

class Level_farming_resultView : public UIBaseView<UILevel_farming_resultBG, UILevel_farming_resultRoot,
                                                   Level_farming_resultCtrl, Level_farming_resultModel> {
    void OnUIInitCompleted() override;
    void OnRefresh() override;
    void FillRow(Row& row, int index);

    UIList<Row> m_rows;
};

/// Without experience, and no more than so many entries: items, then currencies.
RewardInfo FirstOf(const RewardInfo& reward, int count) {
    RewardInfo first;
    for (const SimpleItemInfo& item : reward.itemrewardlist())
        if (count-- > 0) *first.add_itemrewardlist() = item;
    for (const CurrencyInfo& currency : reward.currencyrewardlist())
        if (count-- > 0) *first.add_currencyrewardlist() = currency;
    return first;
}

const ServerMessages s_sweeps{[] {
    EventFactoryClass::AddListener(OP_CHANGE_FARMING, [] {
        Log::Error("接收到数据扫荡数据");
        level_farming_resultWindow::OpenWindow();
    });
}};
}

class Level_farming_resultCtrl : public ScreenCtrl<Level_farming_resultModel, Level_farming_resultView> {
public:
    void ReceiveNet();

private:
    void CountChange();
    void Wait(float seconds) { DelayManager::Call(Tag, seconds, {*this, &Level_farming_resultCtrl::CountChange}); }
};
SCREEN(level_farming_resultWindow)

void level_farming_resultWindow::OpenWindow() { OpenFilled(&Level_farming_resultCtrl::ReceiveNet); }

void Level_farming_resultCtrl::ReceiveNet() {
    DelayManager::Cancel(Tag); // a second result takes the place of the first
    m_model.answer = NetDataManage::Get<GCCleanMissionBuf>();
    m_model.steps = 0;
    if (m_model.answer) Wait(SwitchingInterval);
}

void Level_farming_resultCtrl::CountChange() {
    const GCCleanMissionBuf& answer = *m_model.answer;
    const RewardInfo& sum = answer.rewardinfo();
    if (m_model.steps == answer.rewardlist_size() + sum.currencyrewardlist_size() + sum.itemrewardlist_size()) return;
    ++m_model.steps.Edit();
    Wait(m_model.Entries() > 0 ? TotalSwitchingInterval : SwitchingInterval);
}

void Level_farming_resultView::OnUIInitCompleted() {
    Root().return_btn->AddListenerOne([this] {
        level_farming_resultWindow::CloseWindow();
        if (Model().answer) ShowCardWindow::Present(Model().answer->rewardinfo());
    });
    m_rows.Init(Root().result_scrv);
    m_rows.RefreshChile = [this](Row& row, int index) { FillRow(row, index); };
}

void Level_farming_resultView::OnRefresh() {
    if (!Model().answer || !Model().steps.IsNew()) return;
    const int before = m_rows.Count(), entries = Model().Entries();
    m_rows.SetCount(Model().Sweeps() + (entries > 0));
    if (entries > 0) // the sum grows thing by thing
        if (UIReward_item* thing = m_rows.LastChile()->rewards.Things().LastChile())
            AnimSystem::Scale({.target = thing->GObj(), .from = Vec3{1.5f, 1.5f, 1}, .to = {1, 1, 1}, .time = 0.2f});
    if (m_rows.Count() > before && entries == 0)
        AnimSystem::Scale({.target = m_rows.LastChile()->GObj(), .from = Vec3{1, 0, 1}, .to = {1, 1, 1}, .time = 0.1f});
    ScrollView& rows = *Root().result_scrv;
    const bool isLong = rows.ContentArea().height > rows.Viewport().Size().y + 1;
    rows.SetEnds(isLong ? ScrollView::Ends::Elastic : ScrollView::Ends::Hard);
    rows.SetPosition({0, 0}); // the newest stays in sight
}

void Level_farming_resultView::FillRow(Row& row, int index) {
    const GCCleanMissionBuf& answer = *Model().answer;
    const bool isSum = index == answer.rewardlist_size();
    row.result_detail_txt->SetText(isSum ? LanguageManage::Translate("扫荡合计")
                                         : Fill(LanguageManage::Translate("第{0}次扫荡"), index + 1));
    const RewardInfo& all = isSum ? answer.rewardinfo() : answer.rewardlist(index);
    row.rewards.Show(FirstOf(all, isSum ? Model().Entries() : INT_MAX));
}
