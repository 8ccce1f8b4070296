#pragma once
#include "engine/object/Describe.h"

/// Where assets come from.
enum class AssetsLoadType {
    Resources = 0,  // loose files
    AssetBundle = 1 // bundles, as they came with the game or were fetched since
};
DESCRIBE_ENUM(AssetsLoadType, Resources, AssetBundle)
