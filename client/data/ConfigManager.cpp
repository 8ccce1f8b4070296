#include "client/data/ConfigManager.h"
#include "client/assets/ResourceManager.h"
#include "client/assets/ResourcesConfigManager.h"
#include "engine/object/Service.h"

namespace {
struct State {
    std::map<std::string, std::shared_ptr<const ConfigManager::Config>> configs;
    std::shared_ptr<const ConfigManager::Config> addresses; // stay when the others are forgotten
};
}

bool ConfigManager::GetIsExistConfig(std::string_view name) { return ResourcesConfigManager::GetIsExitRes(name); }

std::shared_ptr<const ConfigManager::Config> ConfigManager::GetData(const std::string& name) {
    auto& configs = Service<State>().configs;
    if (const auto found = configs.find(name); found != configs.end()) return found->second;
    const std::string text = GetIsExistConfig(name) ? ResourceManager::LoadText(name) : "";
    if (text.empty()) throw std::runtime_error("ConfigManager GetData not find " + name);
    return configs[name] = std::make_shared<const Config>(JsonTool::Json2Dictionary<SingleField>(text));
}

SingleField ConfigManager::GetData(const std::string& name, std::string_view key) {
    if (const SingleField* cell = JsonTool::Find(*GetData(name), key)) return *cell;
    throw std::runtime_error(Str("the config ", name, " has no key ", key));
}

void ConfigManager::CleanCache() {
    for (const auto& [name, config] : std::exchange(Service<State>().configs, {}))
        ResourceManager::DestoryAssetsCounter(name);
}

void URLManager::Init() {
    State& state = Service<State>();
    if (!state.addresses && ConfigManager::GetIsExistConfig("URLConfig"))
        state.addresses = ConfigManager::GetData("URLConfig");
}

std::optional<std::string> URLManager::GetURL(std::string_view key) {
    Init();
    const auto addresses = Service<State>().addresses;
    const SingleField* cell = addresses ? JsonTool::Find(*addresses, key) : nullptr;
    return cell ? std::optional(cell->m_content) : std::nullopt;
}
