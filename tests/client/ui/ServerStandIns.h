#pragma once
#include <string>

/// What a test screen hears from the server, and what it says.
struct ServerStandIns {
    static inline std::string said;
    static void Say(std::string words) { said = std::move(words); }
};
