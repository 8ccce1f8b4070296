#pragma once
#include "client/values/JsonTool.h"
#include "client/values/SingleField.h"

/// Values by key that came with the game: assets of the same form as local records. Each is read once.
class ConfigManager {
public:
    using Config = JsonTool::Dictionary<SingleField>;

    static bool GetIsExistConfig(std::string_view name);
    /// Throws when there is no such config, or a broken value in it.
    static std::shared_ptr<const Config> GetData(const std::string& name);
    /// Throws when it has no such key.
    static SingleField GetData(const std::string& name, std::string_view key);
    static void CleanCache();
};

/// The addresses of the game's services, from the config "URLConfig".
class URLManager {
public:
    static void Init();
    /// None when there is no such address.
    static std::optional<std::string> GetURL(std::string_view key);
};
