#pragma once
#include "client/messaging/Login.h"
#include "game/heroes/HeroValues.h"
#include <string>

/// Raises heroes by levels. A tap checks and asks for one:
///
///     if (HeroLevelUp::Instance().CheckLevelUpData(level, false)) …;
///
/// A held press runs ahead of the server. It counts down what the player has and shows what each level would bring;
/// where it ends, the client asks for the level that it has reached:
///
///     press.uplevel = hero->level();
///     press.FreshBudget();
///     press.LevelUpDataChange(uuid); // again and again: OP_HERO_FRESH_VIEW while it goes on
class HeroLevelUp : public OfLogin<HeroLevelUp> {
public:
    int uplevel = 0;
    /// What the hero would be at the level that was asked about last.
    HeroValues preview;
    /// A breakthrough was asked for, and what the hero was before.
    bool isConfirm = false;
    HeroValues old;
    int oldLevel = 0;

    // What the step from a level costs, by the table "character_level_up".
    static int GetNeedExp(int level);
    static int GetNeedGold(int level);
    static int GetNeedItem(int level);
    static int GetItem(int level);
    /// Whether it is a breakthrough, which alone costs the item.
    static bool IsConfirm(int level);
    static int GetMyItemNum(int level);
    static std::string GetMyItemName(int level);
    /// Whether the hero's quality lets it rise from there.
    static bool CheckLevelLimit(int64_t uuid, int level);

    /// What a held press has left to spend.
    int budgetGold = 0, budgetExp = 0, budgetItem = 0;
    void FreshBudget();
    void LevelUpDataChange(int64_t uuid);
    /// Fills `preview`.
    void BudgetPower(int64_t uuid, int level);
    /// Whether the player has what the step costs, or the budget, which then pays. What lacks is told by
    /// OP_HERO_LEVELUP_FAIL.
    bool CheckLevelUpData(int level, bool isBudget);
    void SendHeroLevelUp(int64_t uuid, int level);

private:
    bool CheckMaterail(uint32_t materialType, uint32_t materialid, uint32_t materialNum, bool isBudget);
};
