#include "practice/campaign/Campaign.h"
#include "client/tables/DataBasePlus.h"
#include "message/proto/common_message_desc.pb.h"
#include "message/proto/human_message_desc.pb.h"
#include "message/proto/mission_message_desc.pb.h"
#include "message/proto/redpoint_message_desc.pb.h"
#include "message/proto/reward_message_desc.pb.h"
#include "practice/campaign/Fight.h"
#include "practice/company/Marks.h"
#include "practice/goods/Gift.h"
#include "tables/missions_hard_level.h"
#include "tables/missions_hard_map.h"
#include "tables/missions_normal_level.h"
#include "tables/missions_normal_map.h"

using namespace proto;

namespace practice {
namespace {
/// A mission of either mode: their tables differ in little.
struct Mission {
    template<class Row>
    explicit Mission(const Row& row)
        : id(row.Id),
          stage(static_cast<int>(row.stageid)),
          index(static_cast<int>(row.index)),
          level(static_cast<int>(row.requirelevel)),
          story(static_cast<int>(row.storyid)),
          cost(static_cast<int>(row.costpower)),
          shown(static_cast<int>(row.showrewardid)),
          reward(static_cast<int>(row.rewardid)) {
        if constexpr (requires { row.sweepinglimit; }) {
            firstShown = static_cast<int>(row.firstshowrewardid);
            firstReward = static_cast<int>(row.firstrewardid);
            before = static_cast<int>(row.prelevelid);
            sweeps = static_cast<int>(row.sweepinglimit);
        }
    }
    int id, stage, index, level, story, cost, shown, reward;
    int firstShown = 0, firstReward = 0; // what the first victory adds
    int before = 0;                      // what must have been won, where the order of play doesn't say it
    int sweeps = 0;                      // a day; 0 for any number
};

struct Chest {
    int after; // so many missions
    int shown, reward;
};
struct Stage {
    template<class Row> explicit Stage(const Row& row) : id(row.Id), next(static_cast<int>(row.nextmissionstageid)) {
        for (const auto& [after, shown, reward] : {std::tuple(row.index_1, row.showrewardid_1, row.rewardid_1),
                                                   std::tuple(row.index_2, row.showrewardid_2, row.rewardid_2),
                                                   std::tuple(row.index_3, row.showrewardid_3, row.rewardid_3)})
            if (after) chests.push_back({static_cast<int>(after), static_cast<int>(shown), static_cast<int>(reward)});
    }
    int id, next;
    std::vector<Chest> chests;
    std::vector<Mission> missions; // in the order of play
};

template<class StageRow, class MissionRow> std::vector<Stage> ReadStages() {
    std::vector<Stage> stages;
    for (const StageRow& row : DataBasePlus::GetDicInt<StageRow>()) stages.emplace_back(row);
    for (const MissionRow& row : DataBasePlus::GetDicInt<MissionRow>()) {
        const Mission mission(row);
        if (const auto stage = std::ranges::find(stages, mission.stage, &Stage::id); stage != stages.end())
            stage->missions.push_back(mission);
    }
    for (Stage& stage : stages) std::ranges::sort(stage.missions, {}, &Mission::index);
    return stages;
}

/// In the order of play.
const std::vector<Stage>& Stages(Mode mode) {
    static const std::vector<Stage> normal = ReadStages<missions_normal_mapCSVData, missions_normal_levelCSVData>(),
                                    hard = ReadStages<missions_hard_mapCSVData, missions_hard_levelCSVData>();
    return mode == HardMode ? hard : normal;
}
Mode ModeOf(int missionFightType) { return missionFightType == HardMode ? HardMode : NormalMode; }

const Stage& FindStage(Mode mode, int id) {
    const auto stage = std::ranges::find(Stages(mode), id, &Stage::id);
    if (stage == Stages(mode).end()) throw Refused(MISSION_NOT_ENTER_LANG_TYPE);
    return *stage;
}

bool IsOpen(Player& player, Mode mode, const Mission& wanted) {
    if (player.Of<Profile>().level < wanted.level || (wanted.before && !HasWon(player, wanted.before))) return false;
    for (const Stage& stage : Stages(mode)) {
        for (const Mission& mission : stage.missions) {
            if (mission.id == wanted.id) return true;
            if (!HasWon(player, mission.id)) return false;
        }
    }
    return false;
}

MissionStatus StatusOf(Player& player, Mode mode, const Mission& mission) {
    if (HasWon(player, mission.id)) return mission.story ? MISSION_STATUS_PASSED_STORY : MISSION_STATUS_PASSED;
    return IsOpen(player, mode, mission) ? MISSION_STATUS_ATTACKABLE : MISSION_STATUS_LOCKED;
}

int CountWon(Player& player, const Stage& stage) {
    return static_cast<int>(
        std::ranges::count_if(stage.missions, [&](const Mission& mission) { return HasWon(player, mission.id); }));
}

RewardStatus StatusOf(Player& player, const Stage& stage, const Chest& chest) {
    if (std::ranges::count(player.Of<Campaign>().chests, chest.reward)) return REWARD_GETED;
    return CountWon(player, stage) >= chest.after ? REWARD_GETABLE : REWARD_LOCKED;
}

/// The mission of that number, or where none is named, the next one; refuses what isn't open.
const Mission& Choose(Player& player, int id, Mode mode) {
    for (const Stage& stage : Stages(mode)) {
        for (const Mission& mission : stage.missions) {
            if (id ? mission.id != id : HasWon(player, mission.id)) continue;
            const MissionStatus status = StatusOf(player, mode, mission);
            // A normal fight is won once.
            if (status == MISSION_STATUS_LOCKED || (status == MISSION_STATUS_PASSED && mode == NormalMode))
                throw Refused(MISSION_NOT_ENTER_LANG_TYPE);
            return mission;
        }
    }
    throw Refused(MISSION_NOT_ENTER_LANG_TYPE);
}

void PayStamina(Player& player, int amount, Replies& replies) {
    player.Pay(Stamina, amount);
    Announce(player, StaminaSpent{amount}, replies);
}

RewardInfo Win(Player& player, const Mission& mission, Replies& replies) {
    const bool isFirst = player.Of<Campaign>().won[mission.id]++ == 0;
    Gift gift = Reward(mission.reward);
    if (isFirst) gift += Reward(mission.firstReward);
    const RewardInfo reward = Give(player, gift, replies);
    Announce(player, MissionWon{mission.id, isFirst}, replies);
    return reward;
}

void ShowMap(Player& player, const CGEnterMissionStageMapBuf& ask, Replies& replies) {
    const Mode mode = ModeOf(ask.missionfighttype());
    GCEnterMissionStageMapBuf map;
    map.set_missionfighttype(mode);
    for (const Stage& stage : Stages(mode)) {
        MissionStageInfo& info = *map.add_missionstageinfolist();
        info.set_missionstageid(stage.id);
        const bool isWon = CountWon(player, stage) == static_cast<int>(stage.missions.size());
        const bool isOpen = !stage.missions.empty() && IsOpen(player, mode, stage.missions.front());
        info.set_missionstagestatus(isWon    ? MISSION_STAGE_STATUS_PASSED
                                    : isOpen ? MISSION_STAGE_STATUS_ENTERABLE
                                             : MISSION_STAGE_STATUS_LOCKED);
    }
    replies.Add(map);
}

void ShowStage(Player& player, const CGOpenMissionStageBuf& ask, Replies& replies) {
    const Mode mode = ModeOf(ask.missionfighttype());
    const Stage& stage = FindStage(mode, ask.missionstageid());
    GCOpenMissionStageBuf answer;
    answer.set_missionstageid(stage.id);
    answer.set_nextstageid(stage.next);
    answer.set_missionfighttype(mode);
    answer.set_passmissioncount(CountWon(player, stage));
    answer.set_missiontotalcount(static_cast<int>(stage.missions.size()));
    for (const Mission& mission : stage.missions) {
        MissionInfo& info = *answer.add_missioninfolist();
        info.set_missionstageid(stage.id);
        info.set_missionid(mission.id);
        info.set_missiontype(mission.story ? MISSION_TYPE_STORY : MISSION_TYPE_NORMAL);
        info.set_count(player.Of<Campaign>().sweptToday[mission.id]);
        info.set_missionindex(mission.index);
        info.set_requirelevel(mission.level);
        info.set_missionstatus(StatusOf(player, mode, mission));
        Gift gift = Reward(mission.shown);
        if (!HasWon(player, mission.id)) gift += Reward(mission.firstShown);
        *info.mutable_rewardinfo() = Show(gift);
        info.set_costpower(mission.cost);
    }
    for (const Chest& chest : stage.chests) {
        MissionStageRewardInfo& info = *answer.add_missionstagerewardinfolist();
        info.set_missionindex(chest.after);
        info.set_rewardstatus(StatusOf(player, stage, chest));
        *info.mutable_rewardinfo() = Show(Reward(chest.shown));
    }
    replies.Add(answer);
}

void OpenChest(Player& player, const CGDrawMissionStageRewardBuf& ask, Replies& replies) {
    const Stage& stage = FindStage(ModeOf(ask.missionfighttype()), ask.missionstageid());
    if (ask.drawindex() < 0 || ask.drawindex() >= static_cast<int>(stage.chests.size()))
        throw Refused(MISSION_STAGE_REWARD_IS_LOCKED_LANG_TYPE);
    const Chest& chest = stage.chests[static_cast<size_t>(ask.drawindex())];
    const RewardStatus status = StatusOf(player, stage, chest);
    if (status == REWARD_GETED) throw Refused(MISSION_STAGE_REWARD_IS_GETED_LANG_TYPE);
    if (status != REWARD_GETABLE) throw Refused(MISSION_STAGE_REWARD_IS_LOCKED_LANG_TYPE);
    player.Of<Campaign>().chests.push_back(chest.reward);
    GCDrawMissionStageRewardBuf answer;
    answer.set_missionstageid(stage.id);
    answer.set_drawindex(ask.drawindex());
    answer.set_rewardstatus(REWARD_GETED);
    answer.set_missionfighttype(ask.missionfighttype());
    *answer.mutable_rewardinfo() = Give(player, Reward(chest.reward), replies);
    replies.Add(answer);
}

/// Wins a passed mission again so many times, without a fight.
void Sweep(Player& player, const CGCleanMissionBuf& ask, Replies& replies) {
    const Mode mode = ModeOf(ask.missionfighttype());
    const Mission& mission = Choose(player, ask.missionid(), mode);
    int& swept = player.Of<Campaign>().sweptToday[mission.id];
    if (mode != HardMode || StatusOf(player, mode, mission) != MISSION_STATUS_PASSED || ask.num() < 1 ||
        (mission.sweeps && ask.num() > mission.sweeps - swept))
        throw Refused(MISSION_NOT_ENTER_LANG_TYPE);
    PayStamina(player, mission.cost * ask.num(), replies);
    swept += ask.num();

    GCCleanMissionBuf answer;
    answer.set_missionfighttype(mode);
    answer.set_missionid(mission.id);
    Gift sum;
    for (int i = 0; i < ask.num(); ++i) {
        *answer.add_rewardlist() = Win(player, mission, replies);
        sum += Reward(mission.reward);
    }
    *answer.mutable_rewardinfo() = Show(sum);
    replies.Add(answer);
    Announce(player, MissionSwept{mission.id, ask.num()}, replies);
}

void Open(Player& player, const CGOpenMissionBuf& ask, Replies& replies) {
    const Mode mode = ModeOf(ask.missionfighttype());
    const Mission& mission = Choose(player, ask.missionid(), mode);
    if (player.Has(Stamina) < mission.cost) throw Refused(MISSION_NOT_ENTER_WITHOUT_POWER_LANG_TYPE);
    if (!mission.story) {
        GCOpenMissionBuf answer;
        answer.set_missionid(mission.id);
        answer.set_missionfighttype(mode);
        for (const int64_t hero : player.Of<Formations>().places[MissionFormation]) answer.add_formationidlist(hero);
        for (const Fighter& enemy : EnemiesOf("levels", mission.id)) {
            EnemyInfo& info = *answer.add_enemyinfolist();
            info.set_templateid(enemy.row);
            info.set_level(enemy.level);
            info.set_fightpower(enemy.Power());
            info.set_positionindex(static_cast<PositionIndex>(enemy.place));
        }
        return replies.Add(answer);
    }
    // Clients don't report the end of a story, so it counts as seen once it begins. A second time it brings no reward.
    GCOpenMissionStoryBuf answer;
    answer.set_missionid(mission.id);
    answer.set_storyid(mission.story);
    answer.set_missionfighttype(mode);
    if (!HasWon(player, mission.id)) {
        PayStamina(player, mission.cost, replies);
        *answer.mutable_rewardinfo() = Win(player, mission, replies);
    }
    replies.Add(answer);
}

void Start(Player& player, const CGStartMissionBuf& ask, Replies& replies) {
    const Mode mode = ModeOf(ask.missionfighttype());
    const Mission& mission = Choose(player, ask.missionid(), mode);
    const std::vector<Fighter> heroes = HeroesInFormation(player, MissionFormation);
    if (mission.story) throw Refused(MISSION_NOT_ENTER_LANG_TYPE);
    if (heroes.empty()) throw Refused(BATTLE_ERR_ARRAY_IS_EMPTY_LANG_TYPE);
    if (player.Has(Stamina) < mission.cost) throw Refused(MISSION_NOT_ENTER_WITHOUT_POWER_LANG_TYPE);
    PayStamina(player, mission.cost, replies);

    GCMissionBattleReportBuf answer;
    answer.set_missionid(mission.id);
    answer.set_missionfighttype(mode);
    *answer.mutable_battlereportrecordinfo() = Fight(player.world, heroes, EnemiesOf("levels", mission.id));
    if (answer.battlereportrecordinfo().battleresult() == ATTACKER)
        *answer.mutable_rewardinfo() = Win(player, mission, replies);
    replies.Add(answer);
}

void ShowFormations(Player& player, GCFormationInfoBuf& list) {
    for (const auto& [type, places] : player.Of<Formations>().places) {
        Formation& formation = *list.add_formationlist();
        formation.set_formationtype(type);
        for (const int64_t hero : places) formation.add_formationidlist(hero);
    }
}

void TakeFormation(Player& player, const CGFormationInfoBuf& ask, Replies& replies) {
    std::vector<int64_t> places(ask.formationidlist().begin(), ask.formationidlist().end());
    if (places.size() > FormationPlaces) throw Refused(FORMATION_NUMBER_REACHED_UPPER_LANG_TYPE);
    places.resize(FormationPlaces);
    std::set<int64_t> placed;
    for (const int64_t hero : places)
        if (hero && !placed.insert(FindHero(player, hero).uuid).second) throw Refused(HERO_HIRED_LANG_TYPE);
    player.Of<Formations>().places[ask.formationtype()] = std::move(places);
    GCFormationInfoBuf answer;
    ShowFormations(player, answer);
    replies.Add(answer);
}

void BeginDay(Player& player, const NewDay&, Replies&) { player.Of<Campaign>().sweptToday.clear(); }

/// "1:10001|10002,2:20001": by mode, the chapters with a chest that can be opened.
void MarkChests(Player& player, const FindMarks& marks, Replies&) {
    std::string text;
    for (const Mode mode : {NormalMode, HardMode}) {
        std::string stages;
        for (const Stage& stage : Stages(mode))
            if (std::ranges::any_of(
                    stage.chests, [&](const Chest& chest) { return StatusOf(player, stage, chest) == REWARD_GETABLE; }))
                stages += Str(stages.empty() ? "" : "|", stage.id);
        if (!stages.empty()) text += Str(text.empty() ? "" : ",", int{mode}, ":", stages);
    }
    if (!text.empty()) marks.Add(MISSION_REWARD_BOX, text);
}

const Feature s_campaign{ShowMap, ShowStage,      OpenChest,     Sweep,    Open,
                         Start,   ShowFormations, TakeFormation, BeginDay, MarkChests};
}

void PassUpTo(Player& player, Mode mode, int wanted, Replies& replies) {
    for (const Stage& stage : Stages(mode)) {
        for (const Mission& mission : stage.missions) {
            if (!HasWon(player, mission.id)) {
                player.Of<Campaign>().won[mission.id] = 1;
                Announce(player, MissionWon{mission.id, true}, replies);
            }
            if (mission.id == wanted) return;
        }
    }
    throw Refused(MISSION_NOT_ENTER_LANG_TYPE);
}

void PlaceHero(Player& player, int64_t hero, int place, Replies& replies) {
    CGFormationInfoBuf wish;
    wish.set_formationtype(MissionFormation);
    std::vector<int64_t> places = player.Of<Formations>().places[MissionFormation];
    places.resize(FormationPlaces);
    if (place < 0 || place >= static_cast<int>(places.size())) throw Refused(FORMATION_NUMBER_REACHED_UPPER_LANG_TYPE);
    places[place] = hero;
    for (const int64_t one : places) wish.add_formationidlist(one);
    TakeFormation(player, wish, replies);
}
}
