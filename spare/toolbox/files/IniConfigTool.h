#pragma once
#include "engine/object/Str.h"
#include <map>

/// A text file of lines "key=value". Comments ("# …") and other lines are kept under the keys "#0", "#1" …, for whoever
/// writes them back.
class IniConfigTool {
public:
    std::map<std::string, std::string, std::less<>> configData;

    /// A missing file gives an empty one.
    explicit IniConfigTool(const std::string& path);

    std::optional<std::string> Get(std::string_view key) const;
    std::string GetString(std::string_view key, std::string defaultValue) const;
    bool GetBool(std::string_view key, bool defaultValue) const;
    int GetInt(std::string_view key, int defaultValue) const { return GetValue(key, defaultValue); }
    /// A number.
    template<class T> T GetValue(std::string_view key, T defaultValue) const {
        const std::string text = GetString(key, "");
        if (text.empty()) return defaultValue;
        if (const std::optional<T> value = ParseNumber<T>(text)) return *value;
        SayBroken(key, text);
        return defaultValue;
    }
    void Set(std::string_view key, std::string_view value) { configData.insert_or_assign(std::string(key), value); }

private:
    static void SayBroken(std::string_view key, std::string_view text);
};
