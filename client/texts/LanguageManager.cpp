#include "client/texts/LanguageManager.h"
#include "client/app/ApplicationManager.h"
#include "client/assets/ResourceManager.h"
#include "client/assets/ResourcesConfigManager.h"
#include "client/values/Fill.h"
#include "client/values/JsonUtils.h"
#include "engine/device/Device.h"
#include "engine/object/Service.h"
#include <algorithm>

Signal<DeviceLanguage> LanguageManager::OnChangeLanguage;

namespace {
constexpr std::string_view c_configFileName = "LanguageConfig", c_DataFilePrefix = "LangData_", c_valueKey = "value";

const bool s_resetWithTheRest = Services::OnReset([] { LanguageManager::OnChangeLanguage.Clear(); });

struct State {
    bool isInit = false;
    DeviceLanguage current = DeviceLanguage::ChineseSimplified;
    bool isChosen = false; // by the player, which outlasts a release of memory
    std::optional<LanguageSettingConfig> config;
    std::map<std::string, std::string, std::less<>> texts; // by full key
    std::map<std::string, int> loadTimes;                  // of each table's text

    bool Exists(DeviceLanguage language) const {
        return std::ranges::find(config->gameExistLanguages, language) != config->gameExistLanguages.end();
    }
};

DeviceLanguage Specific(DeviceLanguage language) {
    return language == DeviceLanguage::Chinese ? DeviceLanguage::ChineseSimplified : language;
}

std::optional<LanguageSettingConfig> LoadRuntimeConfig() {
    if (!ResourcesConfigManager::GetIsExitRes(c_configFileName)) return std::nullopt;
    const std::string text = ResourceManager::LoadText(c_configFileName);
    ResourceManager::DestoryAssetsCounter(c_configFileName);
    if (text.empty()) return std::nullopt;
    return JsonUtils::FromJson<LanguageSettingConfig>(text); // a broken one must not keep the game from starting
}

DeviceLanguage ChooseLanguage(const State& state) {
    const LanguageSettingConfig& config = *state.config;
    Log::Info("config.useSystemLanguage:", config.useSystemLanguage ? "True" : "False",
              " config.defaultLanguage:", EnumName(config.defaultLanguage));
    if (config.useSystemLanguage) {
        const auto device = EnumByName<DeviceLanguage>(Device::Facts().language).value_or(DeviceLanguage::Unknown);
        for (const DeviceLanguage wanted : {Specific(device), DeviceLanguage::English})
            if (state.Exists(wanted)) return wanted;
    }
    return config.defaultLanguage;
}
}

void LanguageManager::Init() {
    State& state = Service<State>();
    if (std::exchange(state.isInit, true)) return;
    if (!state.config) state.config = LoadRuntimeConfig();
    if (!state.config || state.isChosen) return;
    state.current = ChooseLanguage(state);
    Log::Info("使用语言：", EnumName(state.current));
}

bool LanguageManager::IsInit() { return Service<State>().isInit; }

DeviceLanguage LanguageManager::CurrentLanguage() {
    Init();
    return Service<State>().current;
}

bool LanguageManager::CurrentLanguageIsChinese() {
    const DeviceLanguage language = CurrentLanguage();
    return language == DeviceLanguage::ChineseSimplified || language == DeviceLanguage::ChineseTraditional ||
           language == DeviceLanguage::Chinese;
}

void LanguageManager::SetLanguage(DeviceLanguage language) {
    Init();
    State& state = Service<State>();
    if (!state.config) return;
    language = Specific(language);
    if (!state.Exists(language)) {
        Log::Error("当前语言不存在 ", EnumName(language));
        return;
    }
    Log::Info("切换语言：", EnumName(language));
    state.isChosen = true;
    if (std::exchange(state.current, language) == language) return;
    state.texts.clear();
    OnChangeLanguage(language);
}

std::string LanguageManager::GetContentByKey(std::string_view fullKeyName, const Params& params) {
    if (!ContainsFullKeyName(fullKeyName)) {
        Log::Error("LanguageManager => Error : no find key :", fullKeyName);
        return "";
    }
    std::string text = FillPlaces(Service<State>().texts.find(fullKeyName)->second, params);
    const bool isMarked = ApplicationManager::Exists() && ApplicationManager::Mode() == AppMode::Developing &&
                          ApplicationManager::Instance().settings.showLanguageValue;
    return isMarked ? "[" + text + "]" : text;
}

std::string LanguageManager::GetContent(std::string moduleName, std::string_view contentID, const Params& params) {
    std::ranges::replace(moduleName, '_', '/');
    return GetContentByKey(Str(moduleName, "/", contentID), params);
}

bool LanguageManager::ContainsFullKeyName(std::string_view fullKeyName) {
    if (fullKeyName.empty()) {
        Log::Error("LanguageManager =>Error : key is null :", fullKeyName);
        return false;
    }
    Init();
    State& state = Service<State>();
    if (state.texts.contains(fullKeyName)) return true;
    const size_t slash = fullKeyName.rfind('/');
    if (slash == fullKeyName.npos) {
        Log::Error("LanguageManager => Error : Format is error :", fullKeyName);
        return false;
    }
    const std::string moduleName(fullKeyName.substr(0, slash));
    const std::shared_ptr<const DataTable> table = LoadDataTable(state.current, moduleName);
    if (!table) return false;
    for (const std::string& id : table->TableIDs) {
        try {
            state.texts.try_emplace(Str(moduleName, "/", id), table->GetLineFromKey(id)->Get<std::string>(c_valueKey));
        } catch (const std::exception& failure) {
            Log::Error("Find:", fullKeyName, "\n ContainsFullKeyName Error (", moduleName, "/", id, ") -> ()\n",
                       failure.what());
        }
    }
    return state.texts.contains(fullKeyName);
}

std::shared_ptr<const DataTable> LanguageManager::LoadDataTable(DeviceLanguage language, std::string moduleName) {
    std::ranges::replace(moduleName, '/', '_');
    const std::string name = Str(c_DataFilePrefix, EnumName(language), "_", moduleName);
    if (!ResourcesConfigManager::GetIsExitRes(name)) {
        Log::Error("Error： no Language file ：", name);
        return nullptr;
    }
    const std::string text = ResourceManager::LoadText(name);
    ++Service<State>().loadTimes[name];
    const std::shared_ptr<DataTable> table = DataTable::Analysis(text);
    table->m_tableName = name;
    return table;
}

void LanguageManager::Release() {
    State& state = Service<State>();
    state.texts.clear();
    state.isInit = false;
    for (const auto& [name, times] : std::exchange(state.loadTimes, {}))
        ResourceManager::DestoryAssetsCounter(name, times);
}
