#pragma once
#include "engine/device/ChildProcess.h"
#include <optional>

/// The practice server, for when no other server is named. Its sockets listen before it runs, so that the game needn't
/// wait for it. It ends with the game, however that ends.
class PracticeServer {
public:
    /// Starts the server, and has the game use it. Does nothing when the program is missing. Throws when another server
    /// uses the same players' files: each would overwrite what the other one stores.
    /// When the number of a guest is given, he has played for a while already.
    explicit PracticeServer(const std::string& settledGuest = "");

private:
    std::optional<ChildProcess> m_program;
};
