#include "game/quests/TaskInfomation.h"
#include "client/messaging/ServerMessages.h"
#include "client/net/NetworkManager.h"
#include "client/platform/phone/BuryManager.h"
#include "client/tables/DataBasePlus.h"
#include "client/ui/UIManager.h"
#include "engine/object/Log.h"
#include "game/badges/BadgeEvents.h"
#include "game/badges/RedDotManage.h"
#include "game/main/InterfaceJump.h"
#include "game/quests/QuestEvents.h"
#include "game/rewards/GetItemWindow.h"
#include "message/proto/quest_message_desc.pb.h"
#include "message/proto/redpoint_message_desc.pb.h"
#include "tables/box.h"
#include "tables/client_window.h"
#include "tables/quest.h"

using namespace proto;

namespace {
constexpr int StorySort = 1;

template<class Message> void TakeAndTell(EventCode<Message> code) {
    On<Message>([code](const Message& message) {
        TaskInfomation::Instance().Take(message);
        EventFactoryClass::Broadcast(code, message);
        if constexpr (requires { message.rewardinfo(); }) GetItemWindow::OpenWindow(message.rewardinfo());
    });
}
void Report(const char* mark, const char* position, int quest) {
    BuryManager::Send("game_event", mark, {{"action", "get_reward"}, {"position", position}, {"id", Str(quest)}});
}
const ServerMessages s_messages{[] {
    On<GCCommonQuestListBuf>(&TaskInfomation::Take);
    On<GCQuestUpdateBuf>([](const GCQuestUpdateBuf& update) {
        TaskInfomation::Instance().Take(update);
        EventFactoryClass::Broadcast(OP_TASK_MAIN_UPDATA);
    });
    TakeAndTell(OP_TASK_DAIlY_SHOW);
    TakeAndTell(OP_TASK_MAIN_REWARD);
    TakeAndTell(OP_TASK_DAILY_REWARD);
    TakeAndTell(OP_TASK_DAILY_BOXUIUPDATE);
    EventFactoryClass::AddListener(OP_GET_RED_POINT, [] {
        if (TaskInfomation::Instance().CheckNeedShowRedPoint(TaskType::MainLine)) RedDotManage::Set(QUEST, true);
    });
}};

bool HasReward(const QuestInfo& quest) { return quest.queststatus() == CAN_FINISH_QUEST_STATUS; }

/// Changes the stored list of the day as the player takes rewards.
template<class Change> void ChangeDay(const Change& change) {
    const auto day = NetDataManage::Get<GCDailyQuestListBuf>();
    if (!day) return;
    GCDailyQuestListBuf changed = *day;
    change(changed);
    NetDataManage::Add(std::move(changed));
}
}

void TaskInfomation::SendGetDayTaskInfo() { NetworkManager::Send(CGDailyQuestListBuf()); }

void TaskInfomation::SendGetTaskRewardByType(int questId, TaskType type) {
    const auto send = [questId](auto ask) {
        ask.set_questid(questId);
        NetworkManager::Send(ask);
    };
    if (type == TaskType::MainLine) send(CGFinishQuestBuf());
    if (type == TaskType::Daily) send(CGFinishDailyQuestBuf());
}

void TaskInfomation::SendGetDailyTaskBoxReward(int pos) {
    CGDrawDailyQuestRewardBoxBuf ask;
    ask.set_drawindex(pos);
    NetworkManager::Send(ask);
}

const questCSVData* TaskInfomation::GetCSVData(int questId) {
    return DataBasePlus::GetDicInt<questCSVData>().Find(questId);
}

std::vector<int> TaskInfomation::BoxTargets() {
    const auto boxes = DataBasePlus::GetDicInt<boxCSVData>();
    if (boxes.empty()) return {};
    const boxCSVData& row = *boxes.begin();
    std::vector<int> targets;
    for (const auto target : {row.param_1, row.param_2, row.param_3, row.param_4, row.param_5})
        targets.push_back(static_cast<int>(target));
    return targets;
}

std::vector<QuestInfo> TaskInfomation::GetAllQuestInfo(TaskType type) const {
    std::vector<QuestInfo> quests;
    if (type == TaskType::Weekly) return quests;
    for (const auto& [id, quest] : type == TaskType::Daily ? m_daily : m_main) quests.push_back(*quest);
    std::ranges::stable_sort(quests, {}, &QuestInfo::queststatus);
    return quests;
}

bool TaskInfomation::CheckNeedShowRedPoint(TaskType type) const {
    return std::ranges::any_of(GetAllQuestInfo(type), HasReward) ||
           (type == TaskType::MainLine && m_storyLine && HasReward(*m_storyLine));
}

void TaskInfomation::SetMainDot() const { RedDotManage::Set(QUEST, CheckNeedShowRedPoint(TaskType::MainLine)); }

void TaskInfomation::SetDayDot() const {
    const auto day = NetDataManage::Get<GCDailyQuestListBuf>();
    if (!day) return; // until the list comes, the server's dot counts
    const bool isBoxDue =
        std::ranges::count(day->rewardboxinfolist(), REWARD_GETABLE, &SingleRewardBoxInfo::rewardstatus);
    RedDotManage::Set(ACTIVITY, isBoxDue || CheckNeedShowRedPoint(TaskType::Daily));
}

void TaskInfomation::Keep(const QuestInfo& quest) {
    const auto row = GetCSVData(quest.questid());
    if (!row) return Log::Error("no quest has the id ", quest.questid());
    (row->sort == StorySort ? m_storyLine : m_main[quest.questid()]) = std::make_shared<QuestInfo>(quest);
}

void TaskInfomation::Take(const GCCommonQuestListBuf& list) {
    if (m_mainLists.IsFirst()) {
        m_main.clear();
        m_storyLine = nullptr;
    }
    for (const QuestInfo& quest : list.questinfolist())
        if (!m_main.contains(quest.questid())) Keep(quest); // those that are known change only with an update
    SetMainDot();
}

void TaskInfomation::Take(const GCDailyQuestListBuf& list) {
    if (m_dayLists.IsFirst()) m_daily.clear();
    for (const QuestInfo& quest : list.questinfolist())
        if (GetCSVData(quest.questid()))
            m_daily[quest.questid()] = std::make_shared<QuestInfo>(quest);
        else
            Log::Error("no quest has the id ", quest.questid());
    SetDayDot();
}

void TaskInfomation::Take(const GCQuestUpdateBuf& update) {
    Keep(update.questinfo());
    SetMainDot();
}

void TaskInfomation::Take(const GCFinishQuestBuf& answer) {
    Report("mainQuest_get", "achievement", answer.questid());
    m_main.erase(answer.questid());
    SetMainDot();
}

void TaskInfomation::Take(const GCFinishDailyQuestBuf& answer) {
    Report("dailyQuest_get", "dailytask", answer.questid());
    if (const auto quest = m_daily.find(answer.questid()); quest != m_daily.end())
        quest->second->set_queststatus(FINISHED_QUEST_STATUS);
    if (answer.activityvalue() == 0) return SendGetDayTaskInfo(); // not every server says it here
    ChangeDay([&](GCDailyQuestListBuf& day) {
        day.set_activityvalue(answer.activityvalue());
        const std::vector<int> targets = BoxTargets();
        for (int i = 0; i < std::min<int>(day.rewardboxinfolist_size(), targets.size()); ++i)
            if (SingleRewardBoxInfo& box = *day.mutable_rewardboxinfolist(i);
                box.rewardstatus() == REWARD_LOCKED && targets[i] <= answer.activityvalue())
                box.set_rewardstatus(REWARD_GETABLE);
    });
    SetDayDot();
}

void TaskInfomation::Take(const GCDrawDailyQuestRewardBoxBuf& answer) {
    ChangeDay([&](GCDailyQuestListBuf& day) {
        for (SingleRewardBoxInfo& box : *day.mutable_rewardboxinfolist())
            if (box.index() == answer.drawindex()) box.set_rewardstatus(REWARD_GETED);
    });
    SetDayDot();
}

void TaskInfomation::Jump(int windowId) {
    if (InterfaceJump::JumpUI(windowId)) m_jumpWindowId = windowId;
}

bool TaskInfomation::CheckNeedJumpToMainWindow(std::string_view windowName) {
    const auto window = DataBasePlus::GetDicInt<client_windowCSVData>().Find(m_jumpWindowId);
    if (!window || window->E_name != windowName) return true;
    m_jumpWindowId = -1;
    UIManager::OpenGameUI("TaskWindow", "");
    return false;
}
