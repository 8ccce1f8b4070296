#pragma once
#include "practice/States.h"

namespace practice {
class World;

/// What every player has.
struct Profile {
    std::string name;
    bool isNamed = false; // whether the player chose that name
    int level = 1;
    int64_t experience = 0;          // within the level
    std::map<int, int64_t> currency; // by the rows of client_currency
    int head = 104, headFrame = 0;   // a row of the table character
    int heroPlaces = 0, crystalPlaces = 0, crystalPlacesOpen = 0;
    int64_t lastUuid = 1000;
    int day = -1; // the last one on which the player was here
};
DESCRIBE(Profile, name, isNamed, level, experience, currency, head, headFrame, heroPlaces, crystalPlaces,
         crystalPlacesOpen, lastUuid, day)

enum Currency { Gold = 2, Diamonds = 3, Stamina = 4, HeroExperience = 5, StarDust = 6, MoonCrystal = 7 };

class Player : public States {
public:
    Player(World& world, int64_t uuid) : world(world), uuid(uuid) {}

    World& world;
    const int64_t uuid;
    bool isOnline = false;            // in the scene
    bool isReturning = false;         // hears of the scene again, after a break
    std::map<int, std::string> known; // the properties that the client has heard of

    int64_t Has(int currency) { return Of<Profile>().currency[currency]; }
    /// Refuses a player who has less, and says what is missing.
    void NeedToHave(int currency, int64_t amount);
    /// Takes that amount; refuses a player who has less.
    void Pay(int currency, int64_t amount);
    /// Adds as much of it as clients can count.
    void Gain(int currency, int64_t amount);
    /// For heroes, letters and all else that needs a number of its own.
    int64_t NewUuid() { return ++Of<Profile>().lastUuid; }

    /// What the client shows of the player, by the numbers of `RoleProperty`. After each request the server tells what
    /// has changed.
    std::map<int, std::string> Properties();
};
}
