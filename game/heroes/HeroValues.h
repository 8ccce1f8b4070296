#pragma once
#include <optional>

namespace proto {
class HeroInfo;
}

/// One of the numbers that the server tells of a hero, by its RoleProperty; 0 if it has not told it.
int PropertyOf(const proto::HeroInfo& hero, int key);

/// The level by which a hero fights: the own one, or what the crystal lends if that is higher.
int FightingLevel(const proto::HeroInfo& hero);

/// What a hero is worth in a fight.
struct HeroValues {
    int Hp = 0, Attack = 0, Defend = 0, Speed = 0, Power = 0;

    /// As the server last told it; what it has not told is 0.
    static HeroValues Of(const proto::HeroInfo& hero);
    /// What the hero would be at that level and quality, with what the crystal lends. None beyond the last ones.
    static std::optional<HeroValues> Of(const proto::HeroInfo& hero, int level, int quality);
};
