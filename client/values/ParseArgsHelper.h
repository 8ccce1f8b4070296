#pragma once
#include <string>
#include <string_view>
#include <vector>

/// Fills the texts of server messages.
class ParseArgsHelper {
public:
    /// Each argument is a kind with a value: "1|name:Mira" gives "Mira", "4|12" gives "12", other kinds nothing. One to
    /// five values fill the places {0} to {4}; with more the text stays as it is. A broken argument throws.
    static std::string ParseArgs(const std::vector<std::string>& args, std::string_view text);
};
