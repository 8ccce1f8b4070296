#include "client/ui/lists/UINilcManage.h"
#include "client/assets/ResourceManager.h"
#include "engine/assets/AssetService.h"

namespace {
struct Templates {
    std::map<std::string, std::shared_ptr<Template>, std::less<>> loaded;
};
}

std::shared_ptr<Template> UINilcManage::GetRes(std::string_view namePath) {
    auto& loaded = AssetService<Templates>().loaded;
    auto found = loaded.find(namePath);
    if (found == loaded.end()) {
        std::shared_ptr<Template> res = ResourceManager::loadScenode(namePath);
        if (!res) throw std::runtime_error(Str("the cell ", namePath, " can't be loaded"));
        found = loaded.emplace(namePath, std::move(res)).first;
    }
    return found->second;
}
