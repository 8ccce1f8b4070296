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

/// Who stands where, by `FormationType`; 0 for a free place.
constexpr size_t FormationPlaces = 6;
enum FormationType { MissionFormation = 1, TowerFormation = 2 };
struct Formations {
    std::map<int, std::vector<int64_t>> places;
};
DESCRIBE(Formations, places)

/// For a hero that the player no longer has.
inline void LeaveFormations(Player& player, int64_t hero) {
    for (auto& [type, places] : player.Of<Formations>().places) std::ranges::replace(places, hero, 0);
}

/// Missions are numbered by mode, chapter and level.
inline bool IsNormal(int mission) { return mission / 10'000 == NormalMode; }
inline bool HasWon(Player& player, int mission) { return player.Of<Campaign>().won.contains(mission); }

/// A level of the map was passed, by a fight or by its story.
struct MissionWon {
    int mission;
    bool isFirst;
};

/// A passed mission was won again without a fight.
struct MissionSwept {
    int mission, times;
};
struct StaminaSpent {
    int amount;
};

/// As if the player had won all missions up to this one; refuses a mission that the mode doesn't have.
void PassUpTo(Player& player, Mode mode, int mission, Replies& replies);
/// Puts a hero into the team for missions, on one of its places from 0 to 5.
void PlaceHero(Player& player, int64_t hero, int place, Replies& replies);
}
