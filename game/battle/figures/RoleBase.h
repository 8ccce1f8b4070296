#pragma once
#include "engine/object/Math.h"
#include "engine/object/Ref.h"
#include <map>
#include <string>

class RenderRole;
class Scenode;

/// The player's side, and the enemies'.
enum class TeamSide { OP_NONE = 0, OP_LEFT = 1, OP_RIGHT = 2 };

/// Six stand on a side: places 0 to 2 in front, 3 to 5 behind them, three lanes.
constexpr int TeamPlaces = 6, Lanes = 3;

/// A hero or an enemy on the battlefield. During a fight it is as the player has seen it so far: the report knows more.
class RoleBase : public Tracked {
public:
    /// Where hidden figures stand.
    static constexpr Vec3 Parked{99999, 99999, 99999};

    int64_t Uuid = 0;
    int TemplateId = 0; // character, or enemyarmy
    int PosIndex = 0;
    Ref<RenderRole> Render;

    // Once a report has come.
    bool isInit = false;
    std::string fightID; // its name in the report
    TeamSide teamSide = TeamSide::OP_NONE;
    int64_t Hp = 0, HpMax = 0, Energy = 0, EnergyMax = 0;
    bool IsDead = false;
    std::map<int, Ref<Scenode>> buffList; // the effect that shows each

    int Lane() const { return PosIndex % Lanes; }
    bool IsInFront() const { return PosIndex < Lanes; }

    /// Life never rises above its maximum.
    void ChangeHp(int64_t by) { Hp = by > 0 ? std::min(Sum(Hp, by), HpMax) : Sum(Hp, by); }
    void ChangeEnergy(int64_t by) { Energy = Sum(Energy, by); }

private:
    /// A sum too large for the type becomes the type's limit.
    static int64_t Sum(int64_t a, int64_t b) {
        int64_t sum;
        return !__builtin_add_overflow(a, b, &sum) ? sum : b < 0 ? INT64_MIN : INT64_MAX;
    }
};
