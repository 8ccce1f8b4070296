#pragma once
#include "game/login/servers/SelectServerFlowItem.h"

/// Fetches an area's game servers and keeps those that serve a channel and a version of the game.
class SelectSeverController {
public:
    /// The platform, by its name, decides which versions count. After ten failures, some ten seconds, the answer is
    /// none.
    static void Start(std::string url, std::string version, std::string platform, std::string channel,
                      CallBack<std::optional<std::vector<SelectNetworkData>>> callback);
};
