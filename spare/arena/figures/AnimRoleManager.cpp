/*
 * Files figures by type, function and id, and stamps the time on each one that is added or found.
 */
#include "spare/arena/figures/AnimRoleManager.h"
#include "client/toolbox/scene/NamedStores.h"
#include "engine/object/Log.h"

namespace {
// An empty reference passes through unstamped.
Ref<AnimRole> Used(Ref<AnimRole> role) {
    if (role) role->LastUseTime = TimeStampOfStored();
    return role;
}
Ref<AnimRole> Under(std::string_view parentName, const std::vector<Ref<AnimRole>>& roles) {
    // Empty references and figures without a parent are skipped, and only the match is stamped.
    const auto found = std::ranges::find_if(roles, [&](const Ref<AnimRole>& role) {
        const Ref<Scenode> parent = role ? role->Node().Parent() : nullptr;
        return parent && parent->Name() == parentName;
    });
    return found == roles.end() ? nullptr : Used(*found);
}
}

void AnimRoleManager::AddRoleByType(AnimRole& role) { m_roleTypeDic[role.MRoleType()].push_back(Used(role)); }
void AnimRoleManager::AddRoleByFunction(AnimRole& role) { m_functionTypeDic[role.MFuncEnum()].push_back(Used(role)); }
void AnimRoleManager::AddRoleByGuid(AnimRole& role) {
    // A new id gets an empty entry here, which is then filled. If a figure is there already, it
    // stays and the new one is only logged.
    Ref<AnimRole>& known = m_guidRoleDic[role.GUID()];
    if (known) return Log::Error("已经添加了此动画对象");
    known = Used(role);
}

Ref<AnimRole> AnimRoleManager::GetAnimRoleByTypeAndName(RoleTypeAnim type, std::string_view parentName) const {
    // `at` throws for a type without an entry, also after `DisposeRoleTypeDic`; an unknown id
    // gives none instead.
    return Under(parentName, m_roleTypeDic.at(type));
}
Ref<AnimRole> AnimRoleManager::GetAnimRoleByFuncAndName(FuncionAnimEnum animEnum, std::string_view parentName) const {
    return Under(parentName, m_functionTypeDic.at(animEnum));
}
Ref<AnimRole> AnimRoleManager::GetAnimRoleByGuid(const std::string& guid) const {
    const auto found = m_guidRoleDic.find(guid);
    return found == m_guidRoleDic.end() ? nullptr : Used(found->second);
}
