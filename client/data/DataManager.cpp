#include "client/data/DataManager.h"
#include "client/assets/ResourceManager.h"
#include "client/assets/ResourcesConfigManager.h"
#include "engine/object/Service.h"

namespace {
struct State {
    std::map<std::string, std::shared_ptr<const DataTable>> tables;
};
}

std::shared_ptr<const DataTable> DataManager::GetData(const std::string& name) {
    auto& tables = Service<State>().tables;
    if (const auto found = tables.find(name); found != tables.end()) return found->second;
    try {
        const std::string text = ResourceManager::LoadText(name);
        if (text.empty()) throw std::runtime_error("Dont Find ->" + name + "<-");
        const std::shared_ptr<DataTable> table = DataTable::Analysis(text);
        table->m_tableName = name;
        return tables[name] = table;
    } catch (const std::exception& failure) {
        throw std::runtime_error("GetData Exception ->" + name + "<- : " + failure.what());
    }
}

bool DataManager::GetIsExistData(std::string_view name) { return ResourcesConfigManager::GetIsExitRes(name); }

void DataManager::CleanCache() {
    for (const auto& [name, table] : std::exchange(Service<State>().tables, {}))
        ResourceManager::DestoryAssetsCounter(name);
}
