#pragma once
#include "engine/assets/Assets.h"
#include "engine/assets/BundleManifest.h"

/// Puts its publisher's signature beside a file, without which no game takes it from a server. The option "signing-key"
/// (or GAME_SIGNING_KEY) names the file with his private key, else it is the one that the build made to practise with.
void Sign(const std::string& file);

/// Packs all content into bundles, with the signed manifest that lists them, and answers that manifest. Every asset is
/// loaded for it, to see what it needs: a broken one throws. Bundles in the folder that no longer belong there go.
BundleManifest PackBundles(std::shared_ptr<const AssetSource> content, const std::string& folder);
