#pragma once
#include "practice/heroes/Heroes.h"

namespace practice {

/// One who fights, with all numbers that count. data/README.md tells by which rules.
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

/// Those whom the player has placed for that kind of fight.
std::vector<Fighter> HeroesInFormation(Player& player, int formationType);
/// Who stands there, by data/lineups.json: "levels" or "tower".
std::vector<Fighter> EnemiesOf(const std::string& where, int number);
/// Adds what a side gains by standing together: by how many are of one camp, of another, and of the dark.
void AddHalo(std::vector<Fighter>& side);
}
