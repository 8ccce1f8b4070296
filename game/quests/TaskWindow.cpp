#include "game/quests/TaskWindow.h"
#include "client/platform/phone/BuryManager.h"
#include "client/scripts/LuaEntry.h"
#include "client/time/Timer.h"
#include "client/ui/Screen.h"
#include "client/ui/common/IconFeatures.h"
#include "engine/object/Log.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Toggle.h"
#include "game/badges/RedDotManage.h"
#include "game/main/InterfaceJump.h"
#include "game/quests/QuestEvents.h"
#include "game/quests/TaskInfomation.h"
#include "game/rewards/RewardRow.h"
#include "message/proto/quest_message_desc.pb.h"
#include "message/proto/redpoint_message_desc.pb.h"
#include "tables/quest.h"

using namespace proto;

namespace {
struct UITask_nilc : UIBaseNilc {
    static constexpr std::string_view NamePath = "Task_nilc";
    Ref<Text> name_txt, mission_cont_txt;
    Ref<Image> mission_progress_img;
    Ref<ScrollView> reward_scrv;
    Ref<Button> get_item_btn, jump_to_btn;
    Ref<Scenode> hadGetted_txt;
};
DESCRIBE(UITask_nilc, name_txt, mission_cont_txt, mission_progress_img, reward_scrv, get_item_btn, jump_to_btn,
         hadGetted_txt)

/// A quest with its progress, its reward, and the one thing that can be done with it now.
struct TaskItem : UITask_nilc {
    RewardRow rewards;
    void OnInit() override { rewards.Init(reward_scrv); }
    void Show(const QuestInfo& quest, TaskType type);
};

struct UIBox_nilc : UIBaseNilc {
    Ref<Scenode> reward_bg2_img, obtained_nilc;
    Ref<Button> reward_btn;
    Ref<Text> progress_num_txt, reward_num_txt;
    Ref<Image> reward_art_img;
};
DESCRIBE(UIBox_nilc, reward_bg2_img, obtained_nilc, reward_btn, progress_num_txt, reward_num_txt, reward_art_img)

struct UITaskBG : UIBaseBG {};
struct UITaskRoot : UIBaseRoot {
    Ref<Button> Button_Back;
    Ref<Toggle> main_tgl, daily_tgl;
    Ref<Scenode> main_dot_nilc, daily_dot_nilc, DailyTask_Related, storyLineTask_content_nilc, box_nilc;
    Ref<ScrollView> mission_scrv;
    Ref<Text> progress_all_num_txt, count_down_Txt, none_txt;
    Ref<Image> progress_line_img;
};
DESCRIBE(UITaskRoot, Button_Back, main_tgl, daily_tgl, main_dot_nilc, daily_dot_nilc, DailyTask_Related,
         storyLineTask_content_nilc, box_nilc, mission_scrv, progress_all_num_txt, count_down_Txt, none_txt,
         progress_line_img)

struct TaskModel : UIBaseModel {
    Shown<TaskType> type{this, TaskType::MainLine};
    Received<GCDailyQuestListBuf> day;

    const GCDailyQuestListBuf& Day() const { return day ? *day : GCDailyQuestListBuf::default_instance(); }
};

class TaskView : public UIBaseView<UITaskBG, UITaskRoot, TaskCtrl, TaskModel> {
    void OnUIInitCompleted() override;
    void OnRefresh() override;
    void DrawBoxes();

    UIList<TaskItem> m_quests;
    std::vector<QuestInfo> m_shown;
    TaskItem m_storyLine;
    std::deque<UIBox_nilc> m_boxes;
};

/// A fifth of the bar for each box that is reached, and a part of the next fifth for the way to the next box. Before
/// the first box it stays empty.
float Progress(int activity, std::span<const int> targets) {
    const auto next = std::ranges::find_if(targets, [&](int target) { return target > activity; });
    if (next == targets.end()) return targets.empty() ? 0 : 1;
    if (next == targets.begin()) return 0;
    const int before = next[-1];
    const float way = static_cast<float>(activity - before) / static_cast<float>(*next - before);
    return (static_cast<float>(next - targets.begin()) + way) / 5;
}

/// What a box shows of its reward: one thing, money first.
void ShowReward(UIBox_nilc& box, const RewardInfo& reward) {
    const auto show = [&](const IconFeatures::Icon& icon, int64_t count) {
        box.reward_art_img->SetPicture(icon);
        box.reward_num_txt->SetText(Str(count));
    };
    if (!reward.currencyrewardlist().empty()) {
        const CurrencyInfo& currency = reward.currencyrewardlist(0);
        show(IconFeatures::GetSpriteCurrency(currency.currency()), currency.amount());
    } else if (!reward.exprewardlist().empty()) {
        const ExpInfo& exp = reward.exprewardlist(0);
        show(IconFeatures::GetSpriteExp(exp.type()), exp.value());
    } else if (!reward.itemrewardlist().empty()) {
        const SimpleItemInfo& item = reward.itemrewardlist(0);
        show(IconFeatures::GetSpriteArticle(item.templateid()), item.count());
    }
}

void Report(const char* visit) { BuryManager::Send("game_event", visit, {{"action", "open"}}); }
}

class TaskCtrl : public ScreenCtrl<TaskModel, TaskView> {
public:
    void ChangeTab(TaskType type);
    Ref<TimerEvent> Countdown() const { return m_countdown; }

private:
    void OnInit() override { Listen(OP_TASK_DAIlY_SHOW, &TaskCtrl::OnDailyList); }
    void OnShow() override;
    void OnReturn() override { TaskInfomation::SendGetDayTaskInfo(); }
    void OnDailyList(const GCDailyQuestListBuf& list);

    Ref<TimerEvent> m_countdown;
};
SCREEN(TaskWindow)

void TaskCtrl::OnShow() {
    m_model.type = TaskType::MainLine;
    Report("mainQuest_show");
    TaskInfomation::SendGetDayTaskInfo();
}

void TaskCtrl::ChangeTab(TaskType type) {
    if (m_model.type == type) return;
    m_model.type = type;
    Report(type == TaskType::Daily ? "dailyQuest_show" : "mainQuest_show");
    if (type == TaskType::Daily) TaskInfomation::SendGetDayTaskInfo();
}

void TaskCtrl::OnDailyList(const GCDailyQuestListBuf& list) {
    if (list.refreshtime() <= 0) return;
    // Each list has a countdown of its own, which asks for the next one also when the screen is closed by then.
    m_countdown = Timer::DelayCallBack(static_cast<float>(std::max<int64_t>(list.refreshtime() / 1000, 1)),
                                       {this, [] { TaskInfomation::SendGetDayTaskInfo(); }});
}

void TaskItem::Show(const QuestInfo& quest, TaskType type) {
    const auto row = TaskInfomation::GetCSVData(quest.questid());
    const int jump = row ? row->jumptype : 0;
    if (quest.destreqnum() == 0) Log::Error("除数不能为0");
    const bool isDone = quest.destgotnum() >= quest.destreqnum();
    name_txt->SetText(row ? row->C_name : "");
    mission_cont_txt->SetText(isDone ? "完成" : Str(quest.destgotnum(), "/", quest.destreqnum()));
    mission_progress_img->SetFillAmount(
        isDone ? 1 : static_cast<float>(quest.destgotnum()) / static_cast<float>(quest.destreqnum()));
    rewards.Show(quest.rewardinfo());
    get_item_btn->Node().SetActive(quest.queststatus() == CAN_FINISH_QUEST_STATUS);
    jump_to_btn->Node().SetActive(quest.queststatus() == UNFINISH_QUEST_STATUS && jump > 0);
    hadGetted_txt->SetActive(quest.queststatus() == FINISHED_QUEST_STATUS);
    get_item_btn->AddListenerOne([id = quest.questid(), type] { TaskInfomation::SendGetTaskRewardByType(id, type); });
    jump_to_btn->AddListenerOne([jump] { TaskInfomation::Instance().Jump(jump); });
}

void TaskView::OnUIInitCompleted() {
    Root().Button_Back->AddListenerOne([this] {
        if (!LuaEntry::IsEnable()) Ctrl().ChangeTab(TaskType::MainLine);
        InterfaceJump::Leave("TaskWindow");
    });
    Root().main_tgl->Changed.Add([this](bool isOn) {
        if (isOn) Ctrl().ChangeTab(TaskType::MainLine);
    });
    Root().daily_tgl->Changed.Add([this](bool isOn) {
        if (isOn) Ctrl().ChangeTab(TaskType::Daily);
    });
    UIBaseScenodeExpand::Init(m_storyLine, Root().storyLineTask_content_nilc);
    m_boxes = UIBaseScenodeExpand::GetChildC<UIBox_nilc>(*Root().box_nilc);
    m_quests.Init(Root().mission_scrv);
    m_quests.RefreshChile = [this](TaskItem& cell, int index) { cell.Show(m_shown[index], Model().type); };
}

void TaskView::OnRefresh() {
    const TaskInfomation& quests = TaskInfomation::Instance();
    const bool isDaily = Model().type == TaskType::Daily;
    (isDaily ? Root().daily_tgl : Root().main_tgl)->SetOn(true);
    Root().main_dot_nilc->SetActive(RedDotManage::IsDue(QUEST));
    Root().daily_dot_nilc->SetActive(RedDotManage::IsDue(ACTIVITY));
    Root().storyLineTask_content_nilc->SetActive(!isDaily && quests.StoryLine());
    if (quests.StoryLine()) m_storyLine.Show(*quests.StoryLine(), TaskType::MainLine);
    Root().DailyTask_Related->SetActive(isDaily);
    if (isDaily) DrawBoxes();
    m_shown = quests.GetAllQuestInfo(Model().type);
    m_quests.SetChoice(static_cast<int>(*Model().type));
    m_quests.SetCount(static_cast<int>(m_shown.size()));
    Root().none_txt->Node().SetActive(m_shown.empty());
}

void TaskView::DrawBoxes() {
    if (Ctrl().Countdown()) Ctrl().Countdown()->text = Root().count_down_Txt;
    const GCDailyQuestListBuf& day = Model().Day();
    const std::vector<int> targets = TaskInfomation::BoxTargets();
    const size_t count = std::min<size_t>(day.rewardboxinfolist_size(), targets.size());
    Root().progress_all_num_txt->SetText(Str(day.activityvalue()));
    Root().progress_line_img->SetFillAmount(Progress(day.activityvalue(), std::span(targets).first(count)));
    for (size_t i = 0; i < m_boxes.size(); ++i) {
        UIBox_nilc& slot = m_boxes[i];
        slot.GObj().SetActive(i < count);
        if (i >= count) continue;
        const SingleRewardBoxInfo& box = day.rewardboxinfolist(static_cast<int>(i));
        slot.reward_bg2_img->SetActive(box.rewardstatus() == REWARD_GETABLE);
        slot.obtained_nilc->SetActive(box.rewardstatus() == REWARD_GETED);
        slot.progress_num_txt->SetText(Str(targets[i]));
        slot.reward_btn->AddListenerOne([status = box.rewardstatus(), index = box.index()] {
            if (status == REWARD_GETABLE) TaskInfomation::SendGetDailyTaskBoxReward(index);
        });
        ShowReward(slot, box.rewardinfo());
    }
}
