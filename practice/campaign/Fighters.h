#pragma once
#include "practice/heroes/Heroes.h"

namespace practice {

/// A unit of a battle, with all numbers that count. data/README.md has the rules.
struct Fighter {
    int64_t uuid = 0; // of a hero; enemies have none
    int row = 0;      // of character or enemyarmy
    int level = 1, place = 0, camp = 0, quality = 0;
    int startSkill = 0, normalSkill = 0, highSkill = 0, powerSkill = 0;
    double life = 0, attack = 0, defence = 0, speed = 0;
    double hit = 0, dodge = 0, critical = 0, criticalHurt = 0;

    /// As heroes have it in their properties.
    int Power() const { return static_cast<int>(std::lround(life * 0.1 + attack + defence * 4.5)); }
};

Fighter HeroInFight(const Hero& hero, int place);
Fighter EnemyInFight(int row, int level, int place);

/// The heroes that the player has placed for that kind of fight.
std::vector<Fighter> HeroesInFormation(Player& player, int formationType);
/// The enemies of a mission or floor, from data/lineups.json. `where` is "levels" or "tower".
std::vector<Fighter> EnemiesOf(const std::string& where, int number);
/// Adds the bonus that a side gets for how many of its fighters share a camp.
void AddHalo(std::vector<Fighter>& side);
}
