/*
 * Switches between the newest content and the installed one, and does nothing where assets don't
 * come from asset bundles or where the wanted content is already in force.
 */
#include "client/states/UseFetchedContent.h"
#include "client/assets/AssetsManifestManager.h"
#include "client/assets/ResourceManager.h"
#include "client/assets/ResourcesConfigManager.h"
#include "client/states/MemoryManager.h"

void UseFetchedContent(bool use) {
    if (ResourceManager::LoadType() != AssetsLoadType::AssetBundle) return;
    const std::shared_ptr<const Content> content = use ? Content::Newest() : Content::Installed();
    // Compares the pointers, not what the contents hold.
    if (content == AssetsManifestManager::InForce()) return;
    MemoryManager::FreeMemory(); // hidden windows, parked objects, texts and tables of the old content
    AssetsManifestManager::Use(content);
    ResourcesConfigManager::LoadResourceConfig();
    ResourceManager::ReleaseAll();
}
