#pragma once
#include "game/badges/RedDotManage.h"
#include <map>

enum class LevelType;
namespace proto {
class GCOpenMissionStageBuf;
}

/// The dots of the campaign: chests that can be opened, and in each mode the mission that has just come in reach. They
/// follow the server's messages; screens ask, and say when the player starts a mission.
class MissionRedDots : public OfLogin<MissionRedDots> {
public:
    // Chests count before new missions.
    static std::optional<RedDotType> GetMapRedDot(LevelType mode);
    static std::optional<RedDotType> GetRedDot(int stageId);
    static bool GetNewLevelRedDot(int missionId);
    /// The chosen mission has been started.
    static void NewLevelRedDotOnClick();

    // What the server's list of red points says: "1:101|102,2:201" has chests in two chapters of mode 1 and one of mode
    // 2, "1:1|10103" the new mission 10103.
    void InitStageRewardRedDot(std::string_view text);
    void InitNewLevelRedDot(std::string_view text);
    void NetRefreshNewLevelRedDot(std::string_view text);
    /// What the present chapter shows when it is opened.
    void ReceiveStage(const proto::GCOpenMissionStageBuf& stage);
    void RemoveStageRewardRodDot(int mode, int stageId);
    /// Adds what this device remembers of the player.
    void MergeSaved();

private:
    struct NewLevel {
        int levelId = 0;
        bool isNew = true;
    };
    void Save() const;
    void TellWhetherChests() const;

    std::map<std::pair<int, int>, int> m_chests; // by mode and chapter
    std::map<int, NewLevel> m_newLevels;         // by mode
};
