#include "client/tables/DataBasePlus.h"
#include "client/tables/StringPlus.h"
#include "message/proto/common_message_desc.pb.h"
#include "message/proto/mission_message_desc.pb.h"
#include "message/proto/quest_message_desc.pb.h"
#include "message/proto/redpoint_message_desc.pb.h"
#include "practice/campaign/Campaign.h"
#include "practice/campaign/Tower.h"
#include "practice/company/Chat.h"
#include "practice/company/Marks.h"
#include "practice/goods/Gift.h"
#include "practice/goods/Shop.h"
#include "practice/heroes/Heroes.h"
#include "practice/heroes/Recruit.h"
#include "tables/box.h"
#include "tables/quest.h"

using namespace proto;

namespace practice {
namespace {
/// What a quest asks for. Some conditions can be read from the player's present state, the others are counted.
enum Condition {
    PassMission = 1,
    ReachLevel,
    OwnHeroes,
    OwnHeroesOfLevel,
    RecruitHeroes,
    WinFights,
    SpendStamina,
    RaiseHeroes,
    SweepMissions,
    BuyGoods,
    Speak,
    ClimbFloor,
    UpgradeHero,
    LogIn
};

enum Refusal { QuestIsOpen = 41011, RewardIsTaken }; // rows of the table sys_lang_sheet

struct Quests {
    std::map<int, int> counted;  // by quest
    std::vector<int> finished;   // whose reward was taken
    int activity = 0;            // today
    std::vector<int> boxesTaken; // today
};
DESCRIBE(Quests, counted, finished, activity, boxesTaken)

bool IsDaily(const questCSVData& quest) { return quest.questType == DAILY_QUEST_QUEST_TYPE; }
bool IsFinished(Player& player, int quest) { return std::ranges::count(player.Of<Quests>().finished, quest) > 0; }
bool IsGiven(Player& player, const questCSVData& quest) {
    return player.Of<Profile>().level >= static_cast<int>(quest.requireLevel) &&
           (quest.preQuestId == 0 || IsFinished(player, static_cast<int>(quest.preQuestId)));
}

int Needed(const questCSVData& quest) {
    return quest.conditiontype1 == PassMission ? 1 : std::max(1, static_cast<int>(quest.param1a));
}
int Reached(Player& player, const questCSVData& quest) {
    const auto& heroes = player.Of<Heroes>().all;
    switch (quest.conditiontype1) {
    case PassMission: return HasWon(player, static_cast<int>(quest.param1a));
    case ReachLevel: return player.Of<Profile>().level;
    case OwnHeroes: return static_cast<int>(heroes.size());
    case OwnHeroesOfLevel:
        return static_cast<int>(std::ranges::count_if(
            heroes, [&](const Hero& hero) { return hero.level >= static_cast<int>(quest.param1b); }));
    case ClimbFloor: return player.Of<Tower>().highest;
    default: return player.Of<Quests>().counted[quest.Id];
    }
}

QuestInfo Show(Player& player, const questCSVData& quest) {
    QuestInfo info;
    const int needed = Needed(quest), reached = std::min(needed, Reached(player, quest));
    info.set_uuid(Str(quest.Id));
    info.set_questid(quest.Id);
    info.set_destgotnum(reached);
    info.set_destreqnum(needed);
    info.set_questtype(static_cast<QuestType>(quest.questType));
    info.set_queststatus(IsFinished(player, quest.Id) ? FINISHED_QUEST_STATUS
                         : reached >= needed          ? CAN_FINISH_QUEST_STATUS
                                                      : UNFINISH_QUEST_STATUS);
    *info.mutable_rewardinfo() = practice::Show(Reward(static_cast<int>(quest.showRewardId)));
    return info;
}

/// A chest that opens at so many points of daily activity.
struct Box {
    int activity, reward;
};
std::vector<Box> Boxes() {
    const auto& row = *DataBasePlus::GetDicInt<boxCSVData>().begin();
    std::vector<Box> boxes;
    for (const auto& [activity, reward] : {std::pair(row.param_1, row.reward1),
                                           {row.param_2, row.reward2},
                                           {row.param_3, row.reward3},
                                           {row.param_4, row.reward4},
                                           {row.param_5, row.reward5}})
        if (activity) boxes.push_back({static_cast<int>(activity), StringPlus::TByString<int>(reward)});
    return boxes;
}
RewardStatus BoxStatus(Player& player, size_t index) {
    const Quests& quests = player.Of<Quests>();
    if (std::ranges::count(quests.boxesTaken, static_cast<int>(index))) return REWARD_GETED;
    return quests.activity >= Boxes()[index].activity ? REWARD_GETABLE : REWARD_LOCKED;
}

/// Calls for each of the player's daily quests, or each of the others.
template<class Call> void EachQuest(Player& player, bool daily, Call call) {
    for (const questCSVData& quest : DataBasePlus::GetDicInt<questCSVData>())
        if (IsDaily(quest) == daily && IsGiven(player, quest)) call(quest);
}

void ListMain(Player& player, GCCommonQuestListBuf& list) {
    EachQuest(player, false, [&](const questCSVData& quest) {
        if (!IsFinished(player, quest.Id)) *list.add_questinfolist() = Show(player, quest);
    });
}

void ListDaily(Player& player, const CGDailyQuestListBuf&, Replies& replies) {
    GCDailyQuestListBuf answer;
    EachQuest(player, true, [&](const questCSVData& quest) { *answer.add_questinfolist() = Show(player, quest); });
    const std::vector<Box> boxes = Boxes();
    for (size_t i = 0; i < boxes.size(); ++i) {
        SingleRewardBoxInfo& info = *answer.add_rewardboxinfolist();
        info.set_index(static_cast<int>(i));
        info.set_rewardstatus(BoxStatus(player, i));
        *info.mutable_rewardinfo() = practice::Show(Reward(boxes[i].reward));
    }
    answer.set_activityvalue(player.Of<Quests>().activity);
    answer.set_refreshtime(player.world.UntilTomorrow());
    replies.Add(answer);
}

const questCSVData& Finish(Player& player, int id, bool daily) {
    const auto* quest = DataBasePlus::GetDicInt<questCSVData>().Find(id);
    if (!quest || IsDaily(*quest) != daily || !IsGiven(player, *quest)) throw Refused(QuestIsOpen);
    if (IsFinished(player, id)) throw Refused(RewardIsTaken);
    if (Show(player, *quest).queststatus() != CAN_FINISH_QUEST_STATUS) throw Refused(QuestIsOpen);
    player.Of<Quests>().finished.push_back(id);
    return *quest;
}

void TellMain(Player& player, const questCSVData& quest, Replies& replies) {
    GCQuestUpdateBuf update;
    *update.mutable_questinfo() = Show(player, quest);
    replies.Add(update);
}

void FinishMain(Player& player, const CGFinishQuestBuf& ask, Replies& replies) {
    const questCSVData& quest = Finish(player, ask.questid(), false);
    GCFinishQuestBuf answer;
    answer.set_questid(quest.Id);
    *answer.mutable_rewardinfo() = Give(player, Reward(static_cast<int>(quest.rewardId)), replies);
    replies.Add(answer);
    TellMain(player, quest, replies);
    EachQuest(player, false, [&](const questCSVData& next) {
        if (static_cast<int>(next.preQuestId) == quest.Id) TellMain(player, next, replies);
    });
}

void FinishDaily(Player& player, const CGFinishDailyQuestBuf& ask, Replies& replies) {
    const questCSVData& quest = Finish(player, ask.questid(), true);
    player.Of<Quests>().activity += static_cast<int>(quest.dailyActivityValue);
    GCFinishDailyQuestBuf answer;
    answer.set_questid(quest.Id);
    answer.set_activityvalue(player.Of<Quests>().activity);
    *answer.mutable_rewardinfo() = Give(player, Reward(static_cast<int>(quest.rewardId)), replies);
    replies.Add(answer);
}

void TakeBox(Player& player, const CGDrawDailyQuestRewardBoxBuf& ask, Replies& replies) {
    const std::vector<Box> boxes = Boxes();
    const auto index = static_cast<size_t>(ask.drawindex());
    const RewardStatus status = index < boxes.size() ? BoxStatus(player, index) : REWARD_LOCKED;
    if (status == REWARD_GETED) throw Refused(MISSION_STAGE_REWARD_IS_GETED_LANG_TYPE);
    if (status != REWARD_GETABLE) throw Refused(MISSION_STAGE_REWARD_IS_LOCKED_LANG_TYPE);
    player.Of<Quests>().boxesTaken.push_back(ask.drawindex());
    GCDrawDailyQuestRewardBoxBuf answer;
    answer.set_drawindex(ask.drawindex());
    answer.set_rewardstatus(REWARD_GETED);
    *answer.mutable_rewardinfo() = Give(player, Reward(boxes[index].reward), replies);
    replies.Add(answer);
}

/// Something happened that quests may ask for; clients hear of those of the main line.
void Count(Player& player, Condition condition, int times, Replies& replies) {
    for (const bool daily : {false, true}) {
        EachQuest(player, daily, [&](const questCSVData& quest) {
            if (quest.conditiontype1 != condition || IsFinished(player, quest.Id)) return;
            player.Of<Quests>().counted[quest.Id] += times;
            if (!daily && player.isOnline) TellMain(player, quest, replies);
        });
    }
}
void AfterVictory(Player& player, const MissionWon& won, Replies& replies) {
    Count(player, PassMission, won.isFirst, replies);
    Count(player, WinFights, 1, replies);
}
void AfterSweep(Player& player, const MissionSwept& swept, Replies& replies) {
    Count(player, SweepMissions, swept.times, replies);
}
void AfterStamina(Player& player, const StaminaSpent& spent, Replies& replies) {
    Count(player, SpendStamina, spent.amount, replies);
}
void AfterLevel(Player& player, const LevelReached&, Replies& replies) { Count(player, ReachLevel, 0, replies); }
void AfterHeroLevel(Player& player, const HeroRaised& hero, Replies& replies) {
    Count(player, RaiseHeroes, hero.level > 1, replies);
    Count(player, OwnHeroesOfLevel, 0, replies);
}
void AfterUpgrade(Player& player, const HeroUpgraded&, Replies& replies) { Count(player, UpgradeHero, 1, replies); }
void AfterRecruiting(Player& player, const Recruited& recruited, Replies& replies) {
    Count(player, RecruitHeroes, recruited.count, replies);
    Count(player, OwnHeroes, 0, replies);
}
void AfterBuying(Player& player, const Bought& bought, Replies& replies) {
    Count(player, BuyGoods, bought.count, replies);
}
void AfterSpeaking(Player& player, const Spoke&, Replies& replies) { Count(player, Speak, 1, replies); }
void AfterFloor(Player& player, const FloorWon&, Replies& replies) { Count(player, ClimbFloor, 0, replies); }

void BeginDay(Player& player, const NewDay&, Replies& replies) {
    Quests& quests = player.Of<Quests>();
    const auto table = DataBasePlus::GetDicInt<questCSVData>();
    const auto isDaily = [&table](int id) { return table.Find(id) && IsDaily(*table.Find(id)); };
    std::erase_if(quests.finished, isDaily);
    std::erase_if(quests.counted, [&](const auto& entry) { return isDaily(entry.first); });
    quests.activity = 0;
    quests.boxesTaken.clear();
    Count(player, LogIn, 1, replies);
}

void MarkWhatWaits(Player& player, const FindMarks& marks, Replies&) {
    for (const bool daily : {false, true}) {
        EachQuest(player, daily, [&](const questCSVData& quest) {
            if (Show(player, quest).queststatus() == CAN_FINISH_QUEST_STATUS) marks.Add(daily ? ACTIVITY : QUEST);
        });
    }
    for (size_t i = 0; i < Boxes().size(); ++i)
        if (BoxStatus(player, i) == REWARD_GETABLE) marks.Add(ACTIVITY);
}

const Feature s_quests{ListMain,    ListDaily,     FinishMain, FinishDaily,    TakeBox,      AfterVictory,
                       AfterSweep,  AfterStamina,  AfterLevel, AfterHeroLevel, AfterUpgrade, AfterRecruiting,
                       AfterBuying, AfterSpeaking, AfterFloor, BeginDay,       MarkWhatWaits};
}
}
