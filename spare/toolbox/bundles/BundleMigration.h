#pragma once
#include "engine/object/Routine.h"
#include <string>

/// Two ways to have all bundles where fetched ones lie, each once in an installation's life.
struct BundleMigration {
    /// Copies those that came with the game, and plays from there. After a failure the next call tries again.
    static void MoveResourceFromSToPCatlog();
    /// Fetches all of the manifest from a server. What is missing then comes the next time.
    static Routine DownLoadFile(std::string address);
};
