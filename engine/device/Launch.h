#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// What the program was started with. An option comes from the command line (`--platform Android` or
/// `--platform=Android`), else from the environment (GAME_PLATFORM).
class Launch {
public:
    /// Returns the names of what was given, and words that belong to no option.
    static std::vector<std::string> Read(int count, const char* const* arguments);
    /// None when it was not given; empty for one without a value.
    static std::optional<std::string> Option(std::string_view name);
    /// As if the program had been started with it; none takes it back.
    static void SetOption(std::string_view name, std::optional<std::string> value);
};
