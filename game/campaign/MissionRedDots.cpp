#include "game/campaign/MissionRedDots.h"
#include "client/messaging/ServerMessages.h"
#include "client/tables/StringPlus.h"
#include "game/badges/BadgeEvents.h"
#include "game/campaign/LevelChapterInformation.h"
#include "game/player/PlayerEvents.h"
#include "message/proto/mission_message_desc.pb.h"
#include "message/proto/redpoint_message_desc.pb.h"
#include <algorithm>

using namespace proto;

namespace {
int NumberIn(std::string_view text) { return ParseNumber<int>(text).value_or(0); }

/// Calls `take` with the mode and the rest of each group: "1:101|102,2:201".
template<class Take> void EachGroup(std::string_view text, Take take) {
    for (const std::string_view group : StringPlus::SplitDelimiter(',', text))
        if (const size_t colon = group.find(':'); colon != group.npos)
            take(NumberIn(group.substr(0, colon)), group.substr(colon + 1));
}
/// The mission that a group names, behind a number that says nothing.
std::optional<int> NewLevelIn(std::string_view group) {
    const auto parts = StringPlus::SplitDelimiter('|', group);
    return parts.size() > 1 ? std::optional(NumberIn(parts[1])) : std::nullopt;
}
/// What the list or its update says of a kind of dots; nothing, as for another player, when it lacks them.
template<class List> std::string ParamOf(const List& list, RedPointType type) {
    std::string param;
    for (const RedPointInfo& info : list.redpointinfolist())
        if (info.type() == type) param = info.param();
    return param;
}

const ServerMessages s_messages{[] {
    EventFactoryClass::AddListener(OP_GET_RED_POINT, [] { // which has forgotten all dots
        const auto list = NetDataManage::Get<GCRedPointListBuf>();
        if (!list) return;
        MissionRedDots::Instance().InitNewLevelRedDot(ParamOf(*list, NEW_MISSION));
        MissionRedDots::Instance().InitStageRewardRedDot(ParamOf(*list, MISSION_REWARD_BOX));
    });
    EventFactoryClass::AddListener(OP_PLAYER_KNOWN, [] { MissionRedDots::Instance().MergeSaved(); });
    On<GCRedPointUpdateBuf>([](const GCRedPointUpdateBuf& update) {
        if (const std::string level = ParamOf(update, NEW_MISSION); !level.empty())
            MissionRedDots::Instance().NetRefreshNewLevelRedDot(level);
    });
}};

int PresentMode() { return static_cast<int>(Campaign().type); }
}

std::optional<RedDotType> MissionRedDots::GetMapRedDot(LevelType mode) {
    const auto& [chests, newLevels] = std::tie(Instance().m_chests, Instance().m_newLevels);
    for (const auto& [chapter, count] : chests)
        if (chapter.first == static_cast<int>(mode) && count > 0) return RedDotType::Dot;
    const auto level = newLevels.find(static_cast<int>(mode));
    return level != newLevels.end() && level->second.isNew ? std::optional(RedDotType::New) : std::nullopt;
}

std::optional<RedDotType> MissionRedDots::GetRedDot(int stageId) {
    const auto& [chests, newLevels] = std::tie(Instance().m_chests, Instance().m_newLevels);
    if (const auto found = chests.find({PresentMode(), stageId}); found != chests.end() && found->second > 0)
        return RedDotType::Dot;
    const auto level = newLevels.find(PresentMode());
    const bool isNew =
        level != newLevels.end() && level->second.isNew && Campaign().GetStageOf(level->second.levelId) == stageId;
    return isNew ? std::optional(RedDotType::New) : std::nullopt;
}

bool MissionRedDots::GetNewLevelRedDot(int missionId) {
    const auto& newLevels = Instance().m_newLevels;
    const auto level = newLevels.find(PresentMode());
    return level != newLevels.end() && level->second.isNew && level->second.levelId == missionId;
}

void MissionRedDots::NewLevelRedDotOnClick() {
    const auto level = Instance().m_newLevels.find(PresentMode());
    if (level == Instance().m_newLevels.end()) return;
    if (level->second.levelId == Campaign().GetMissionId()) level->second.isNew = false;
    Instance().Save();
}

void MissionRedDots::InitStageRewardRedDot(std::string_view text) {
    m_chests.clear();
    EachGroup(text, [&](int mode, std::string_view stages) {
        for (const std::string_view stage : StringPlus::SplitDelimiter('|', stages))
            m_chests[{mode, NumberIn(stage)}] = 1;
    });
    TellWhetherChests();
}

void MissionRedDots::ReceiveStage(const GCOpenMissionStageBuf& stage) {
    if (!Campaign().MissionStageId) return; // a script has asked for it: the player has chosen none yet
    const auto& chests = stage.missionstagerewardinfolist();
    m_chests[{PresentMode(), Campaign().MissionStageId}] = static_cast<int>(
        std::ranges::count(chests, REWARD_GETABLE, [](const auto& chest) { return chest.rewardstatus(); }));
    TellWhetherChests();

    const auto level = m_newLevels.find(PresentMode());
    const int passed = stage.passmissioncount();
    if (level == m_newLevels.end() || passed < 0 || passed >= stage.missioninfolist_size()) return;
    const MissionInfo& next = stage.missioninfolist(passed);
    if (next.missionstatus() != MISSION_STATUS_ATTACKABLE) return;
    level->second = {next.missionid()};
    Save();
}

void MissionRedDots::RemoveStageRewardRodDot(int mode, int stageId) {
    --m_chests[{mode, stageId}];
    TellWhetherChests();
}

void MissionRedDots::TellWhetherChests() const {
    RedDotManage::Set(MISSION_REWARD_BOX,
                      std::ranges::any_of(m_chests, [](const auto& chapter) { return chapter.second > 0; }));
}

void MissionRedDots::InitNewLevelRedDot(std::string_view text) {
    m_newLevels.clear();
    EachGroup(text, [&](int mode, std::string_view group) {
        if (const std::optional<int> level = NewLevelIn(group)) m_newLevels.try_emplace(mode, NewLevel{*level});
    });
    MergeSaved();
}

void MissionRedDots::NetRefreshNewLevelRedDot(std::string_view text) {
    EachGroup(text, [&](int mode, std::string_view group) {
        const std::optional<int> level = NewLevelIn(group);
        if (level && m_newLevels[mode].levelId != *level) m_newLevels[mode] = {*level};
    });
    MergeSaved();
}

void MissionRedDots::MergeSaved() {
    EachGroup(RedDotManage::GetRedDotIOData(NEW_MISSION), [&](int mode, std::string_view group) {
        const auto parts = StringPlus::SplitDelimiter('$', group);
        if (parts.size() != 2) return;
        const NewLevel saved{NumberIn(parts[0]), parts[1] == "True"};
        NewLevel& level = m_newLevels.try_emplace(mode, saved).first->second;
        if (level.levelId == saved.levelId) level.isNew = saved.isNew;
    });
    Save();
}

void MissionRedDots::Save() const {
    std::vector<std::string> groups;
    for (const auto& [mode, level] : m_newLevels)
        groups.push_back(Str(mode, ':', level.levelId, '$', level.isNew ? "True" : "False"));
    RedDotManage::SaveRedDotIO(NEW_MISSION, StringPlus::SpliceDelimiter(',', groups));
}
