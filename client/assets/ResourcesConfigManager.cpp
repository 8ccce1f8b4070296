#include "client/assets/ResourcesConfigManager.h"
#include "client/assets/AssetsManifestManager.h"
#include "client/assets/ResourceManager.h"
#include "engine/assets/BundleSource.h"
#include "engine/assets/NameTable.h"
#include "engine/device/Files.h"
#include "engine/object/Log.h"
#include "engine/object/Service.h"

namespace {
bool InBundles() { return ResourceManager::LoadType() == AssetsLoadType::AssetBundle; }
std::shared_ptr<const Bundle> OpenBundle(const std::string& name) {
    const std::string file = ResourcesConfigManager::GetLoadPathBase(name);
    return Files::Exists(file) ? Content::Open(file) : nullptr;
}
bool ReadsBundles() { return dynamic_cast<const BundleSource*>(&Assets::Source()); }

const bool s_resetWithTheRest = Services::OnReset([] {
    if (ReadsBundles()) Assets::SetSource(nullptr);
});
}

void ResourcesConfigManager::LoadResourceConfig() {
    if (InBundles() != ReadsBundles())
        Assets::SetSource(InBundles() ? std::make_shared<BundleSource>(&OpenBundle) : nullptr);
    else
        Assets::Refresh();
    if (InBundles())
        Log::Info("LoadResourceConfig ",
                  AssetsManifestManager::InForce()->IsFetched() ? "读取沙盒路径" : "读取stream路径");
}

bool ResourcesConfigManager::GetIsExitRes(std::string_view resName) { return Assets::Has(resName); }

std::string ResourcesConfigManager::GetResourcePath(std::string_view name) {
    const NameTable::Entry* entry = Assets::Names().Find(name);
    if (!entry) throw std::runtime_error(Str("RecourcesConfigManager can't find ->", Lower(name), "<-"));
    if (InBundles()) return BundleSource::NameOf(entry->path);
    const bool isOnlyPart = entry->extensions.empty();
    return isOnlyPart ? Str(entry->path, "/", entry->part) : entry->path;
}

std::string ResourcesConfigManager::GetLoadPath(std::string_view name) {
    const std::string path = GetResourcePath(name);
    if (!InBundles()) return path;
    const std::string& part = Assets::Names().Find(name)->part;
    return GetLoadPathBase(path) + (part.empty() ? "" : "#" + part);
}

std::string ResourcesConfigManager::GetLoadPathBase(const std::string& bundleName) {
    return AssetsManifestManager::InForce()->PathOf(bundleName);
}
