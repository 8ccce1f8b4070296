#pragma once
#include "engine/device/ChildProcess.h"
#include <optional>

/// The server that the game brings along, for when no other is named. It listens before it runs, so nobody has to wait
/// for it, and ends with the game, however that ends.
class PracticeServer {
public:
    /// From now on the game's way leads to it. Nothing happens where it is missing. Throws when another server has the
    /// players: two would overwrite what each other keeps.
    PracticeServer();

private:
    std::optional<ChildProcess> m_program;
};
