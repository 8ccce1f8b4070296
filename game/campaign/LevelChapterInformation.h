#pragma once
#include "client/messaging/Login.h"
#include <memory>
#include <string>

class Sprite;
struct missions_hard_levelCSVData;
struct missions_normal_levelCSVData;
namespace proto {
class GCEnterMissionStageMapBuf;
class GCOpenMissionStageBuf;
class MissionInfo;
}

/// Normal chapters and hard ones. The numbers are the messages' missionFightType.
enum class LevelType { OP_NIL, OP_ORDINARY, OP_OPERATING };

/// What awaits the player in a mission: a fight somewhere, or a story.
struct MissionContent {
    bool isFight = false;
    int story = 0; // 0 for none
    std::string map;
};

/// Where the player is in the campaign: the mode, the chapter (called stage), and in it the mission that is chosen.
///
///     Campaign().type = LevelType::OP_OPERATING;
///     Campaign().SendEnterMissionStageMapNet();
///
/// Screens show the answers themselves with `Received<GCOpenMissionStageBuf>` and the like. The missions of that one
/// are what `nowIndex` counts.
///
/// Servers put anything into the fields of an answer that only repeat the request: the mode, and which chapter or
/// mission it was. So those aren't read.
class LevelChapterInformation : public OfLogin<LevelChapterInformation> {
public:
    LevelType type = LevelType::OP_ORDINARY;
    bool IsHard() const { return type == LevelType::OP_OPERATING; }
    int MissionStageId = 0;
    int nowIndex = 0;
    /// The mission that the server has let the player into last, whatever he has chosen since: the formation, the fight
    /// and the story are about it.
    int played = 0;
    /// To be called when the server has let the player into a mission.
    void Play();

    static bool GetHardIsOpen();
    // Whether an answer has the present chapter's missions or the present mode's chapters, and not those that the
    // player has just left.
    bool IsPresent(const proto::GCOpenMissionStageBuf& chapter) const;
    bool IsPresent(const proto::GCEnterMissionStageMapBuf& map) const;
    /// So many chapters of the present mode are in the tables.
    int CountChapters() const;

    // Requests, the messages that answer them, and what is told then.

    /// GCEnterMissionStageMapBuf, OP_MISSION_STAGE_MAP: the chapters of the mode.
    void SendEnterMissionStageMapNet() const;
    /// GCOpenMissionStageBuf, OP_OPEN_MISSION_STAGE: the missions and chests of a chapter.
    void SendOpenMissionNet(int stageId);
    /// Before a fight GCOpenMissionBuf, OP_OPEN_MISSION_OK; before a story GCOpenMissionStoryBuf, OP_MISSION_PLOT_OK.
    /// Where no mission is chosen, the server takes the one that comes next.
    void SendOpenMission() const;
    /// GCDrawMissionStageRewardBuf, OP_MISSION_TREASURE_REWARD_OK.
    void SendDrawMissionStageRewardNet(int chest) const;
    /// GCCleanMissionBuf, OP_CHANGE_FARMING.
    void SendCleanMission(int num) const;

    // The chosen mission: none, or 0, when nothing is chosen.
    std::shared_ptr<const proto::MissionInfo> GetMissionData() const;
    int GetMissionId() const;
    MissionContent GetContent() const { return GetContent(GetMissionId()); }
    int GetFarmingNum() const;
    /// Chooses the next mission if that one is still locked, which it is right after a story. Gives its place anyway.
    int NextIndex();

    // Rows of the tables; none for a key that is missing, and in the other mode.
    const missions_normal_levelCSVData* GetNormalLevel(int missionId) const;
    const missions_hard_levelCSVData* GetHardLevel(int missionId) const;
    const missions_normal_levelCSVData* GetNormalLevel() const { return GetNormalLevel(GetMissionId()); }
    const missions_hard_levelCSVData* GetHardLevel() const { return GetHardLevel(GetMissionId()); }
    MissionContent GetContent(int missionId) const;
    /// The chapter that a mission of the present mode belongs to; 0 for an unknown one.
    int GetStageOf(int missionId) const;
    /// The chapter behind the present one.
    int GetNextStage() const;
    /// The player's level that opens a mission.
    int GetRequiredLevel(int missionId) const;

    // Names, empty for what has none.
    std::string GetChapterName(int stageId) const;
    std::string GetChapterName() const { return GetChapterName(MissionStageId); }
    /// "第一章"
    std::string GetChapterNoText(int stageId) const;
    /// A line that tells what the present chapter is about.
    std::string GetChapterDesc() const;
    // The chapter's picture on the map, and what lies behind its missions.
    std::shared_ptr<Sprite> GetChapterIcon(int stageId) const;
    std::shared_ptr<Sprite> GetChapterBackground() const;
    /// Both lines of a mission's name, or one.
    std::string GetMissionName(int missionId) const;
    std::string GetMissionName() const { return GetMissionName(GetMissionId()); }
    std::string GetUpName() const;
    std::string GetDownName() const;
};
inline LevelChapterInformation& Campaign() { return LevelChapterInformation::Instance(); }
