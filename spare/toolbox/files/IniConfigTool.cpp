#include "spare/toolbox/files/IniConfigTool.h"
#include "client/tables/StringPlus.h"
#include "engine/device/Files.h"
#include "engine/object/Log.h"

IniConfigTool::IniConfigTool(const std::string& path) {
    std::string text = Files::Read(path).value_or("");
    if (text.ends_with('\n')) text.pop_back(); // the last line's own end
    if (text.empty()) return;
    int others = 0;
    for (std::string_view line : StringPlus::SplitDelimiter('\n', text)) {
        if (line.ends_with('\r')) line.remove_suffix(1);
        const std::vector<std::string_view> parts = StringPlus::SplitDelimiter('=', line);
        const bool isValue = parts.size() > 1 && !line.starts_with('#');
        const std::string key = isValue ? std::string(parts[0]) : Str("#", others++);
        if (!configData.emplace(key, isValue ? parts[1] : line).second) Log::Error(path, " has ", key, " twice");
    }
}

std::optional<std::string> IniConfigTool::Get(std::string_view key) const {
    const auto found = configData.find(key);
    return found == configData.end() ? std::nullopt : std::optional(found->second);
}

std::string IniConfigTool::GetString(std::string_view key, std::string defaultValue) const {
    std::optional<std::string> text = Get(key);
    return text && !text->empty() ? std::move(*text) : std::move(defaultValue);
}

bool IniConfigTool::GetBool(std::string_view key, bool defaultValue) const {
    const std::string text = GetString(key, ""), word = Lower(text);
    if (word == "true" || word == "false") return word == "true";
    if (!text.empty()) SayBroken(key, text);
    return defaultValue;
}

void IniConfigTool::SayBroken(std::string_view key, std::string_view text) {
    Log::Error("the setting ", key, " can't be \"", text, "\"");
}
