#pragma once
#include "client/assets/ResourceManager.h"
#include "client/assets/ResourcesConfigManager.h"
#include "client/audio/AudioPlayManager.h"

constexpr int NotLoaded = -1;

/// How many hold the asset of that name.
inline int References(std::string_view name) {
    const auto& loaded = ResourceManager::GetLoadAssetsController().GetLoadAssets();
    const auto found = loaded.find(ResourcesConfigManager::GetResourcePath(name));
    return found == loaded.end() ? NotLoaded : found->second->refCount;
}
/// Of all assets together, but for the sound effects, which it ends.
inline int AllReferences() {
    AudioPlayManager::a2DPlayer().ReleaseSFX();
    int count = 0;
    for (const auto& [path, entry] : ResourceManager::GetLoadAssetsController().GetLoadAssets())
        count += entry->refCount;
    return count;
}
