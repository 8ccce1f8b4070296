#pragma once
#include <string>

/// The root folders of the game, without "/" at their end. The options "package", "persistent" and "temporary" put
/// others in their place.
class Folders {
public:
    /// What came with the game; it may be read only.
    static std::string Package();
    /// What the game keeps: records, preferences, downloads.
    static std::string Persistent();
    /// What may be gone at the next start.
    static std::string Temporary();
};
