#pragma once
#include "game/battle/figures/RenderRole.h"

enum class RoleTypeAnim { Hero, Enemy, None };
enum class FuncionAnimEnum { None };

/// A figure for show, which others find through `AnimRoleManager`.
class AnimRole : public RenderRole {
public:
    /// Makes one of a figure's object, and registers it.
    static AnimRole& Create(Scenode& go, std::string guid, RoleTypeAnim roleType, FuncionAnimEnum funcEnum);

    const std::string& GUID() const { return m_guid; }
    RoleTypeAnim MRoleType() const { return m_roleType; }
    FuncionAnimEnum MFuncEnum() const { return m_funcEnum; }
    int64_t LastUseTime = 0; // when somebody last asked for it, in seconds

    /// Also after it has died.
    void ActiveHUD(bool isActive) override { Hud().SetBloodActive(isActive); }
    /// What stands over its head stays.
    void PlayDead() override { Fall(); }

private:
    std::string m_guid;
    RoleTypeAnim m_roleType{};
    FuncionAnimEnum m_funcEnum{};
};
