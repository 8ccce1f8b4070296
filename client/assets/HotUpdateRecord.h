#pragma once
#include "engine/assets/Hash128.h"

/// The local record of what was fetched since the game was installed.
class HotUpdateRecord {
public:
    /// The hash of a bundle's fetched copy; none while the one that came with the game holds.
    static std::optional<Hash128> GetHash(const std::string& bundleName);
    static void SetHash(const std::string& bundleName, const Hash128& hash);
    /// Whether the fetched manifest and version hold.
    static bool GetUseHotUpdate();
    static void SetUseHotUpdate(bool use);

    /// From now on all that came with the game holds again.
    static void Clear();
    /// The same, when the record stems from an update that was cut off before another game was installed over it.
    static void ClearAfterInstallation();
};
