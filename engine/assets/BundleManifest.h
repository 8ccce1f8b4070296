#pragma once
#include "engine/assets/Hash128.h"
#include "engine/object/Describe.h"
#include <map>
#include <vector>

class Bundle;

/// Lists the bundles that belong together: the hash of each one's file, and what it depends on. It travels in a bundle
/// of its own.
struct BundleManifest {
    struct Entry {
        Hash128 hash;
        std::vector<std::string> dependencies; // only what it needs itself, not what those need
    };

    static constexpr std::string_view BundleName = "PackageAssets", FileName = "BundleManifest.json";

    /// Throws when something is wrong with it. The names can't lead out of the folder that they are put into, and only
    /// those of files have dots: no bundle makes a folder where a file belongs.
    static BundleManifest Read(const Bundle& bundle);
    std::string Pack() const;

    std::map<std::string, Entry, std::less<>> bundles;
};
DESCRIBE(BundleManifest::Entry, hash, dependencies)
DESCRIBE(BundleManifest, bundles)
