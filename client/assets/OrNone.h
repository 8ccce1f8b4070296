#pragma once
#include "engine/object/Guard.h"

/// Loads what its caller can do without. A name that the game does not know is logged and gives null, like an asset
/// that can't be read:
///
///     OrNone([&] { return ResourceManager::loadSprite(name); })
template<class Load> auto OrNone(Load&& load) -> decltype(load()) {
    decltype(load()) loaded{};
    Guard("an asset is missing", [&] { loaded = load(); });
    return loaded;
}
