#include "engine/device/Launch.h"
#include <cstdlib>
#include <map>

namespace {
std::map<std::string, std::string, std::less<>>& Options() {
    static std::map<std::string, std::string, std::less<>> options;
    return options;
}
}

std::vector<std::string> Launch::Read(int count, const char* const* arguments) {
    std::vector<std::string> given;
    for (int i = 1; i < count; ++i) {
        std::string_view name = arguments[i];
        if (!name.starts_with("--")) {
            given.emplace_back(name);
            continue;
        }
        name.remove_prefix(2);
        const bool valueFollows = i + 1 < count && !std::string_view(arguments[i + 1]).starts_with("--");
        const size_t equals = name.find('=');
        given.emplace_back(name.substr(0, equals));
        if (equals != name.npos)
            SetOption(given.back(), std::string(name.substr(equals + 1)));
        else
            SetOption(name, valueFollows ? arguments[++i] : "");
    }
    return given;
}

std::optional<std::string> Launch::Option(std::string_view name) {
    if (const auto found = Options().find(name); found != Options().end()) return found->second;
    std::string variable = "GAME_";
    for (const char c : name) variable += c == '-' ? '_' : c >= 'a' && c <= 'z' ? static_cast<char>(c - 'a' + 'A') : c;
    const char* value = std::getenv(variable.c_str());
    return value ? std::optional<std::string>(value) : std::nullopt;
}

void Launch::SetOption(std::string_view name, std::optional<std::string> value) {
    if (value)
        Options().insert_or_assign(std::string(name), std::move(*value));
    else if (const auto found = Options().find(name); found != Options().end())
        Options().erase(found);
}
