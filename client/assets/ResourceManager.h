#pragma once
#include "client/assets/AssetsLoadController.h"

class Sprite;
class Template;

/// The game loads all assets through this class, by short names whose case does not matter. Every load adds a
/// reference. Code that no longer needs the asset gives it back with `DestoryAssetsCounter`, so that its memory can be
/// freed. An object stays usable for as long as somebody holds it, whatever the count says.
///
/// An unlisted name throws. An asset that is listed but can't be loaded gives null and a log line.
class ResourceManager {
public:
    /// Forgets everything loaded so far. Bundles are always cached and counted.
    static void Initialize(AssetsLoadType loadType = AssetsLoadType::Resources, bool useCache = false);
    static AssetsLoadType LoadType();
    static bool UseCache();
    static AssetsLoadController& GetLoadAssetsController();

    template<class T> static std::shared_ptr<T> Load(std::string_view name) {
        return std::static_pointer_cast<T>(Load(name, typeid(T)));
    }
    /// The first object of that name, whatever it is.
    static std::shared_ptr<Asset> Load(std::string_view name);
    /// By the path that `ResourcesConfigManager::GetLoadPath` gives.
    template<class T> static std::shared_ptr<T> LoadByPath(const std::string& path) {
        return std::static_pointer_cast<T>(LoadByPath(path, typeid(T)));
    }
    /// Empty when there is no such text.
    static std::string LoadText(std::string_view name);
    static std::shared_ptr<Sprite> loadSprite(std::string_view name);
    static std::shared_ptr<Template> loadScenode(std::string_view name);
    /// All sprites of a sheet, in its order; none when it can't be loaded.
    static std::vector<std::shared_ptr<Sprite>> loadSpriteAll(std::string_view name);

    /// Loads what somebody shows: the reference goes back by itself, with the last copy of the pointer.
    ///
    ///     image->SetPicture(ResourceManager::Hold<Sprite>("coin"));
    template<class T> static std::shared_ptr<T> Hold(std::string_view name) { return Hold(Load<T>(name), name); }
    /// Hands over a reference that the caller has of `name`, which the asset came from.
    template<class T> static std::shared_ptr<T> Hold(const std::shared_ptr<T>& asset, std::string_view name) {
        return {Reference(asset, name), asset.get()};
    }
    template<class T> static std::shared_ptr<T> HoldByPath(const std::string& path) {
        const std::shared_ptr<T> asset = LoadByPath<T>(path);
        return {ReferenceByPath(asset, path), asset.get()};
    }

    /// The same over several frames. The callback gets null when the asset can't be loaded.
    static void LoadAsync(std::string_view name, CallBack<std::shared_ptr<Asset>> callBack);
    template<class T> static void LoadAsync(std::string_view name, CallBack<std::shared_ptr<T>> callBack) {
        LoadAsync(name, &typeid(T), [callBack = std::move(callBack)](const std::shared_ptr<Asset>& asset) {
            callBack(std::static_pointer_cast<T>(asset));
        });
    }

    /// Gives references back, one at least. Unlisted names are ignored.
    static void DestoryAssetsCounter(std::string_view name, int times = 1);
    static void DestoryAssetsCounter(const Asset& asset, int times = 1) { DestoryAssetsCounter(asset.Name(), times); }
    /// Frees what has no references left.
    static void Release(std::string_view name);
    static void ReleaseByPath(const std::string& path);
    /// Forgets everything that is loaded, whatever its references.
    static void ReleaseAll();

    static bool GetResourceIsExist(std::string_view name);

private:
    static std::shared_ptr<Asset> Load(std::string_view name, const std::type_info& kind);
    static std::shared_ptr<const void> Reference(std::shared_ptr<Asset> asset, std::string_view name);
    static std::shared_ptr<const void> ReferenceByPath(std::shared_ptr<Asset> asset, std::string_view path);
    static std::shared_ptr<Asset> LoadByPath(const std::string& path, const std::type_info& kind);
    static void LoadAsync(std::string_view name, const std::type_info* kind, CallBack<std::shared_ptr<Asset>> callBack);
};
