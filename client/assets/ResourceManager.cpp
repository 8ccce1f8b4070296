#include "client/assets/ResourceManager.h"
#include "client/app/GameInfoCollecter.h"
#include "client/assets/ResourcesConfigManager.h"
#include "engine/object/Guard.h"
#include "engine/object/Log.h"
#include "engine/object/Service.h"
#include "engine/object/TypeName.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Template.h"

namespace {
struct State {
    AssetsLoadType loadType = AssetsLoadType::Resources;
    bool useCache = false;
    std::shared_ptr<AssetsLoadController> cache = std::make_shared<AssetsLoadController>(loadType, useCache);
};

/// What the cache knows a load path by: a bundle as a whole.
std::string Whole(std::string_view path) { return std::string(path.substr(0, path.find('#', path.rfind('/') + 1))); }
std::string CachePath(std::string_view name) { return Whole(ResourcesConfigManager::GetLoadPath(name)); }

void SayMissing(std::string_view nameOrPath, const std::type_info& kind) {
    Log::Error("Error=> Load Name :", nameOrPath, "  Type:", TypeName(kind), "\n Load Object:");
}
}

void ResourceManager::Initialize(AssetsLoadType loadType, bool useCache) {
    State& state = Service<State>();
    if (std::exchange(state.loadType, loadType) != loadType) ResourcesConfigManager::LoadResourceConfig();
    state.useCache = useCache || loadType == AssetsLoadType::AssetBundle;
    GameInfoCollecter::AddAppInfoValue("AssetsLoadType", loadType);
    state.cache = std::make_shared<AssetsLoadController>(loadType, state.useCache);
}

AssetsLoadType ResourceManager::LoadType() { return Service<State>().loadType; }
bool ResourceManager::UseCache() { return Service<State>().useCache; }
AssetsLoadController& ResourceManager::GetLoadAssetsController() { return *Service<State>().cache; }

std::shared_ptr<Asset> ResourceManager::Load(std::string_view name, const std::type_info& kind) {
    const std::string path = CachePath(name);
    const AssetsLoadController::Result entry = GetLoadAssetsController().LoadAssets(path, &kind);
    std::shared_ptr<Asset> asset = entry ? entry->Get(&kind, name) : nullptr;
    if (!asset) SayMissing(name, kind);
    return asset;
}

std::shared_ptr<Asset> ResourceManager::LoadByPath(const std::string& path, const std::type_info& kind) {
    const std::string whole = Whole(path);
    const AssetsLoadController::Result entry = GetLoadAssetsController().LoadAssets(whole, &kind);
    const std::string_view part = std::string_view(path).substr(std::min(whole.size() + 1, path.size()));
    std::shared_ptr<Asset> asset = entry ? entry->Get(&kind, part) : nullptr;
    if (!asset) SayMissing(path, kind);
    return asset;
}

std::shared_ptr<Asset> ResourceManager::Load(std::string_view name) {
    const std::string path = CachePath(name);
    const AssetsLoadController::Result entry = GetLoadAssetsController().LoadAssets(path);
    return entry ? entry->Get(nullptr, name) : nullptr;
}

std::shared_ptr<const void> ResourceManager::Reference(std::shared_ptr<Asset> asset, std::string_view name) {
    return asset ? ReferenceByPath(std::move(asset), ResourcesConfigManager::GetLoadPath(name)) : nullptr;
}

std::shared_ptr<const void> ResourceManager::ReferenceByPath(std::shared_ptr<Asset> asset, std::string_view path) {
    struct Reference {
        std::shared_ptr<Asset> asset;
        std::string path;
        std::weak_ptr<AssetsLoadController> cache; // a new cache counts anew
        ~Reference() {
            if (const auto counting = cache.lock()) Guard(path, [&] { counting->DestoryAssetsCounter(path); });
        }
    };
    if (!asset) return nullptr;
    auto reference = std::make_shared<Reference>();
    reference->asset = std::move(asset);
    reference->path = Whole(path);
    reference->cache = Service<State>().cache;
    return reference;
}

std::string ResourceManager::LoadText(std::string_view name) {
    const std::shared_ptr<TextAsset> text = Load<TextAsset>(name);
    return text ? text->text : "";
}

std::shared_ptr<Sprite> ResourceManager::loadSprite(std::string_view name) { return Load<Sprite>(name); }
std::shared_ptr<Template> ResourceManager::loadScenode(std::string_view name) { return Load<Template>(name); }

std::vector<std::shared_ptr<Sprite>> ResourceManager::loadSpriteAll(std::string_view name) {
    const std::string path = CachePath(name);
    const AssetsLoadController::Result entry = GetLoadAssetsController().LoadAssetsAll(path, typeid(Sprite));
    std::vector<std::shared_ptr<Sprite>> sprites;
    if (entry)
        for (const LoadedAsset& loaded : entry->assets)
            if (loaded.kind == typeid(Sprite)) sprites.push_back(std::static_pointer_cast<Sprite>(loaded.asset));
    if (sprites.empty()) Log::Error("Error=> Load Name :", name, "  Type:", TypeName<Sprite>(), "\n");
    return sprites;
}

void ResourceManager::LoadAsync(std::string_view name, CallBack<std::shared_ptr<Asset>> callBack) {
    LoadAsync(name, nullptr, std::move(callBack));
}

void ResourceManager::LoadAsync(std::string_view name, const std::type_info* kind,
                                CallBack<std::shared_ptr<Asset>> callBack) {
    GetLoadAssetsController().LoadAsync(
        CachePath(name), kind,
        [name = std::string(name), kind, callBack = std::move(callBack)](const AssetsLoadController::Result& entry) {
            callBack(entry ? entry->Get(kind, name) : nullptr);
        });
}

void ResourceManager::DestoryAssetsCounter(std::string_view name, int times) {
    if (!GetResourceIsExist(name)) return;
    const std::string path = CachePath(name);
    for (int i = 0; i < std::max(times, 1); ++i) GetLoadAssetsController().DestoryAssetsCounter(path);
}

void ResourceManager::Release(std::string_view name) { ReleaseByPath(ResourcesConfigManager::GetLoadPath(name)); }
void ResourceManager::ReleaseByPath(const std::string& path) { GetLoadAssetsController().Release(Whole(path)); }
void ResourceManager::ReleaseAll() { GetLoadAssetsController().ReleaseAll(); }
bool ResourceManager::GetResourceIsExist(std::string_view name) { return ResourcesConfigManager::GetIsExitRes(name); }
