/*
 * Adds a figure to an object, starts its idle animation and registers it three ways.
 */
#include "spare/arena/figures/AnimRole.h"
#include "spare/arena/figures/AnimRoleManager.h"

AnimRole& AnimRole::Create(Scenode& go, std::string guid, RoleTypeAnim roleType, FuncionAnimEnum funcEnum) {
    AnimRole& role = go.Add<AnimRole>();
    role.m_guid = std::move(guid);
    role.m_roleType = roleType;
    role.m_funcEnum = funcEnum;
    role.PlayIdle();
    // The manager files it by the fields set above, so they must come first.
    AnimRoleManager& all = AnimRoleManager::Instance();
    all.AddRoleByFunction(role);
    all.AddRoleByGuid(role);
    all.AddRoleByType(role);
    return role;
}
