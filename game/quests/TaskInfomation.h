#pragma once
#include "client/messaging/Login.h"
#include <map>
#include <memory>
#include <vector>

struct questCSVData;
namespace proto {
class GCCommonQuestListBuf;
class GCDailyQuestListBuf;
class GCDrawDailyQuestRewardBoxBuf;
class GCFinishDailyQuestBuf;
class GCFinishQuestBuf;
class GCQuestUpdateBuf;
class QuestInfo;
}

/// In the order of the quest screen's tabs. There are no weekly quests.
enum class TaskType { MainLine, Daily, Weekly };

/// The player's quests as the server last told them. Changes are told by the events of QuestEvents.h. Rewards are shown
/// here, whatever screen is open.
class TaskInfomation : public OfLogin<TaskInfomation> {
public:
    static void SendGetDayTaskInfo();
    static void SendGetTaskRewardByType(int questId, TaskType type);
    static void SendGetDailyTaskBoxReward(int pos);

    /// Those whose reward can be taken first, then those that are under way. The story's own quest is not among them.
    std::vector<proto::QuestInfo> GetAllQuestInfo(TaskType type) const;
    /// The present quest of the story; null until the server names one.
    const proto::QuestInfo* StoryLine() const { return m_storyLine.get(); }
    static const questCSVData* GetCSVData(int questId);
    /// How active the player has to be for each of the day's boxes, which the newest GCDailyQuestListBuf lists.
    static std::vector<int> BoxTargets();
    /// Whether a reward waits among them.
    bool CheckNeedShowRedPoint(TaskType type) const;

    /// Goes to where a quest is done. The way back from there leads to the quests again.
    void Jump(int windowId);
    /// For the back button of a screen. If a quest had led there, it opens the quests again and returns false.
    bool CheckNeedJumpToMainWindow(std::string_view windowName);

    void Take(const proto::GCCommonQuestListBuf& list);
    void Take(const proto::GCDailyQuestListBuf& list);
    void Take(const proto::GCQuestUpdateBuf& update);
    void Take(const proto::GCFinishQuestBuf& answer);
    void Take(const proto::GCFinishDailyQuestBuf& answer);
    void Take(const proto::GCDrawDailyQuestRewardBoxBuf& answer);

private:
    /// As one of the main line, or as the story's own.
    void Keep(const proto::QuestInfo& quest);
    void SetMainDot() const;
    /// The day's boxes count as well.
    void SetDayDot() const;

    Lists m_mainLists, m_dayLists;
    std::map<int, std::shared_ptr<proto::QuestInfo>> m_main, m_daily;
    std::shared_ptr<proto::QuestInfo> m_storyLine;
    int m_jumpWindowId = -1;
};
