#pragma once
#include <string>
#include <string_view>
#include <utility>
#include <vector>

/// Reports to the publisher's statistics what players do: the event's name, a mark for the place in the game, and what
/// else there is to know.
class BuryManager {
public:
    static void Send(std::string_view eventName, std::string_view markValue,
                     const std::vector<std::pair<std::string, std::string>>& attributes);

private:
    static void SendPointInfo(const std::string& eventName, const std::string& paraJson);
};
