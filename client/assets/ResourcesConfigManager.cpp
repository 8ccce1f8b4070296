#include "client/assets/ResourcesConfigManager.h"
#include "client/assets/HotUpdateRecord.h"
#include "client/assets/ResourceManager.h"
#include "client/files/PathTool.h"
#include "engine/assets/BundleSource.h"
#include "engine/assets/NameTable.h"
#include "engine/object/Log.h"
#include "engine/object/Service.h"

namespace {
bool InBundles() { return ResourceManager::LoadType() == AssetsLoadType::AssetBundle; }
bool ReadsBundles() { return dynamic_cast<const BundleSource*>(&Assets::Source()); }

const bool s_resetWithTheRest = Services::OnReset([] {
    if (ReadsBundles()) Assets::SetSource(nullptr);
});
}

void ResourcesConfigManager::LoadResourceConfig() {
    if (InBundles() != ReadsBundles())
        Assets::SetSource(InBundles() ? std::make_shared<BundleSource>(&GetLoadPathBase) : nullptr);
    else
        Assets::Refresh();
    if (!InBundles()) return;
    const bool isFetched = HotUpdateRecord::GetHash(BundleSource::NameOf(NameTable::FileName)).has_value();
    Log::Info("LoadResourceConfig ", isFetched ? "读取沙盒路径" : "读取stream路径");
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
    return InBundles() ? GetLoadPathBase(path) : path;
}

std::string ResourcesConfigManager::GetLoadPathBase(const std::string& bundleName) {
    return HotUpdateRecord::GetHash(bundleName) ? PathTool::GetAssetsBundlePersistentPath() + bundleName
                                                : PathTool::GetAbsolutePath(ResLoadLocation::Streaming, bundleName);
}

std::string ResourcesConfigManager::GetBundleName(std::string_view path) {
    for (const std::string& folder :
         {PathTool::GetAssetsBundlePersistentPath(), PathTool::GetPath(ResLoadLocation::Streaming)})
        if (path.starts_with(folder)) return std::string(path.substr(folder.size()));
    return std::string(path);
}
