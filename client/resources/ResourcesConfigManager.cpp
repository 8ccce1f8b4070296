#include "client/resources/ResourcesConfigManager.h"
#include "client/resources/ResourceManager.h"
#include "engine/assets/NameTable.h"
#include "engine/object/Str.h"

void ResourcesConfigManager::LoadResourceConfig() {
    ClearConfig();
    Assets::Names();
}

void ResourcesConfigManager::ClearConfig() { Assets::Refresh(); }

bool ResourcesConfigManager::GetIsExitRes(std::string_view resName) { return Assets::Has(resName); }

std::string ResourcesConfigManager::GetResourcePath(std::string_view name) {
    const NameTable::Entry* entry = Assets::Names().Find(name);
    if (!entry) throw std::runtime_error(Str("RecourcesConfigManager can't find ->", Lower(name), "<-"));
    return entry->part.empty() ? entry->path : Str(entry->path, "/", entry->part);
}

std::string ResourcesConfigManager::GetLoadPath(AssetsLoadType, std::string_view name) { return GetResourcePath(name); }
