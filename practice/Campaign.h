#pragma once
#include "practice/Feature.h"
#include <set>

namespace practice {

/// Normal chapters and hard ones, as the messages' missionFightType counts them.
enum Mode { NormalMode = 1, HardMode = 2 };

struct Campaign {
    std::map<int, int> won;        // missions that were passed, and how often
    std::map<int, int> sweptToday; // missions
    std::vector<int> chests;       // that were opened, by the number of their reward
};
DESCRIBE(Campaign, won, sweptToday, chests)

/// Who stands where, by the kind of fight: 1 for missions, 2 for the tower. Six places, 0 for a free one.
struct Formations {
    std::map<int, std::vector<int64_t>> places;
};
DESCRIBE(Formations, places)

/// For a hero who is gone.
inline void LeaveFormations(Player& player, int64_t hero) {
    for (auto& [type, places] : player.Of<Formations>().places) std::ranges::replace(places, hero, 0);
}

inline bool HasWon(Player& player, int mission) { return player.Of<Campaign>().won.contains(mission); }

/// A level of the map was passed, by a fight or by its story.
struct MissionWon {
    int mission;
    bool isFirst;
};

// What the player asks for; the tutorial does it for him where it holds the request back. Mission 0 is the next one.
void OpenMission(Player& player, int mission, Mode mode, Replies& replies);
void StartMission(Player& player, int mission, Mode mode, Replies& replies);
}
