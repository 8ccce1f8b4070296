#include "practice/campaign/Tower.h"
#include "client/tables/DataBasePlus.h"
#include "message/proto/common_message_desc.pb.h"
#include "message/proto/reward_message_desc.pb.h"
#include "message/proto/tower_message_desc.pb.h"
#include "practice/Data.h"
#include "practice/campaign/Campaign.h"
#include "practice/campaign/Fight.h"
#include "practice/goods/Gift.h"
#include "tables/missions_tower.h"
#include "tables/missions_tower_reward.h"

using namespace proto;

namespace practice {
namespace {
struct TowerRewards {
    std::vector<int> stagesTaken;
    bool hasTakenToday = false;
};
DESCRIBE(TowerRewards, stagesTaken, hasTakenToday)

void Open(Player& player, const CGOpenTowerBuf&, Replies& replies) {
    const auto floors = DataBasePlus::GetDicInt<missions_towerCSVData>();
    const int highest = player.Of<Tower>().highest;
    GCOpenTowerBuf answer;
    for (const missions_towerCSVData& floor : floors) {
        TowerInfo& info = *answer.add_towerinfolist();
        info.set_towerid(floor.Id);
        info.set_towerstatus(floor.Id <= highest       ? TOWER_STATUS_PASSED
                             : floor.Id == highest + 1 ? TOWER_STATUS_ATTACK
                                                       : TOWER_STATUS_LOCKED);
        answer.set_maxtowerid(floor.Id);
    }
    answer.set_towerid(std::min(highest + 1, answer.maxtowerid()));
    answer.set_leftrewardcount(highest > 0 && !player.Of<TowerRewards>().hasTakenToday);
    for (const missions_tower_rewardCSVData& stage : DataBasePlus::GetDicInt<missions_tower_rewardCSVData>()) {
        TowerRewardInfo& info = *answer.add_towerrewardlist();
        info.set_stagerewardid(stage.Id);
        info.set_rewardstatus(std::ranges::count(player.Of<TowerRewards>().stagesTaken, stage.Id) ? REWARD_GETED
                              : highest >= static_cast<int>(stage.condition)                      ? REWARD_GETABLE
                                                                                                  : REWARD_LOCKED);
    }
    replies.Add(answer);
}

void Climb(Player& player, const CGStartTowerBattleBuf& ask, Replies& replies) {
    const auto* floor = DataBasePlus::GetDicInt<missions_towerCSVData>().Find(ask.towerid());
    if (!floor || floor->Id != player.Of<Tower>().highest + 1) throw Refused(MISSION_NOT_ENTER_LANG_TYPE);
    const std::vector<Fighter> heroes = HeroesInFormation(player, TowerFormation);
    if (heroes.empty()) throw Refused(BATTLE_ERR_ARRAY_IS_EMPTY_LANG_TYPE);
    GCTowerBattleReportBuf answer;
    answer.set_towerid(floor->Id);
    *answer.mutable_battlereportrecordinfo() = Fight(player.world, heroes, EnemiesOf("tower", floor->Id));
    if (answer.battlereportrecordinfo().battleresult() == ATTACKER) {
        player.Of<Tower>().highest = floor->Id;
        *answer.mutable_rewardinfo() = Give(player, Reward(static_cast<int>(floor->rewardid)), replies);
        Announce(player, FloorWon{floor->Id}, replies);
    }
    replies.Add(answer);
}

void TakeReward(Player& player, const CGDrawTowerRewardBuf& ask, Replies& replies) {
    TowerRewards& rewards = player.Of<TowerRewards>();
    int reward = 0;
    if (ask.boxtype() == DAILY_REWARD) {
        const auto* floor = DataBasePlus::GetDicInt<missions_towerCSVData>().Find(player.Of<Tower>().highest);
        if (!floor) throw Refused(MISSION_STAGE_REWARD_IS_LOCKED_LANG_TYPE);
        if (std::exchange(rewards.hasTakenToday, true)) throw Refused(MISSION_STAGE_REWARD_IS_GETED_LANG_TYPE);
        reward = static_cast<int>(floor->dailyreward);
    } else {
        const auto* stage = DataBasePlus::GetDicInt<missions_tower_rewardCSVData>().Find(ask.stagerewardid());
        if (!stage || player.Of<Tower>().highest < static_cast<int>(stage->condition))
            throw Refused(MISSION_STAGE_REWARD_IS_LOCKED_LANG_TYPE);
        if (std::ranges::count(rewards.stagesTaken, stage->Id)) throw Refused(MISSION_STAGE_REWARD_IS_GETED_LANG_TYPE);
        rewards.stagesTaken.push_back(stage->Id);
        reward = static_cast<int>(stage->rewardid);
    }
    GCDrawTowerRewardBuf answer;
    answer.set_boxtype(ask.boxtype());
    answer.set_stagerewardid(ask.stagerewardid());
    answer.set_rewardstatus(REWARD_GETED);
    *answer.mutable_rewardinfo() = Give(player, Reward(reward), replies);
    replies.Add(answer);
}

void BeginDay(Player& player, const NewDay&, Replies&) { player.Of<TowerRewards>().hasTakenToday = false; }

const Feature s_tower{Open, Climb, TakeReward, BeginDay};
}
}
