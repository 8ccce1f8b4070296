#pragma once
#include "client/events/Callbacks.h"
#include <optional>
#include <string>

/// Asks the service that knows all game servers, for scripts. It asks again, frame by frame, until there is an answer;
/// each failure calls back with none.
class SelectNetworkController {
public:
    using ServerCallBack = CallBack<std::optional<std::string>>;

    /// The server for this version of the game, on a platform and in a group of players.
    static void GetSupportServer(const std::string& platform, const std::string& group, ServerCallBack callback);
    static void GetAllSupportServers(ServerCallBack callback);

    /// The service's address; empty brings back the one that the game came with.
    static void SetURL(std::string url);
    static bool IsRequesting();
    static void StopRequesting();
};
