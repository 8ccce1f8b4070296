#pragma once
#include "engine/assets/Assets.h"
#include "engine/assets/BundleManifest.h"

/// Packs all content into bundles, with the manifest that lists them, and answers that manifest. Every asset is loaded
/// for it, to see what it needs: a broken one throws. Bundles in the folder that no longer belong there go.
BundleManifest PackBundles(std::shared_ptr<const AssetSource> content, const std::string& folder);
