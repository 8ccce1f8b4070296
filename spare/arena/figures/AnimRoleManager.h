#pragma once
#include "client/app/Singleton.h"
#include "spare/arena/figures/AnimRole.h"
#include <map>

/// All figures for show, by what they are. Asking for one notes when.
class AnimRoleManager : public Singleton<AnimRoleManager> {
public:
    void AddRoleByType(AnimRole& role);
    void AddRoleByFunction(AnimRole& role);
    /// The first one of an id stays.
    void AddRoleByGuid(AnimRole& role);

    // The first one under an object of that name, or none. Throws when there never was one of that kind.
    Ref<AnimRole> GetAnimRoleByTypeAndName(RoleTypeAnim type, std::string_view parentName) const;
    Ref<AnimRole> GetAnimRoleByFuncAndName(FuncionAnimEnum animEnum, std::string_view parentName) const;
    Ref<AnimRole> GetAnimRoleByGuid(const std::string& guid) const;

    void DisposeRoleTypeDic() { m_roleTypeDic.clear(); }
    void DisposeGuidDic() { m_guidRoleDic.clear(); }
    void DisposeFuncDic() { m_functionTypeDic.clear(); }

private:
    using Roles = std::vector<Ref<AnimRole>>;

    std::map<RoleTypeAnim, Roles> m_roleTypeDic;
    std::map<FuncionAnimEnum, Roles> m_functionTypeDic;
    std::map<std::string, Ref<AnimRole>> m_guidRoleDic;
};
