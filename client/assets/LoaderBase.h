#pragma once
#include "client/assets/AssetsData.h"
#include "client/events/Callbacks.h"
#include "engine/object/Routine.h"

/// Reads the assets of a load path, from loose files or from a bundle. What can't be read gives null and a log line
/// that says why.
class LoaderBase {
public:
    using Result = std::shared_ptr<AssetsData>;

    virtual ~LoaderBase() = default;
    /// One object of the kind, or of any.
    virtual Result LoadAssets(const std::string& path, const std::type_info* kind) = 0;
    /// Every object of the kind.
    virtual Result LoadAssetsAll(const std::string& path, const std::type_info& kind) = 0;
    /// The same as `LoadAssets`, over several frames.
    virtual Routine LoadAssetsIEnumerator(std::string path, const std::type_info* kind, CallBack<Result> callBack) = 0;

    /// What has to be loaded before this path.
    virtual std::vector<std::string> GetAllDependenciesName(const std::string&) const { return {}; }
    /// Whether something else needs this one loaded.
    virtual bool IsHaveDependencies(const std::string&) const { return false; }
};

/// Loads from loose files.
class ResourcesLoader : public LoaderBase {
public:
    Result LoadAssets(const std::string& path, const std::type_info* kind) override;
    Result LoadAssetsAll(const std::string& path, const std::type_info& kind) override;
    Routine LoadAssetsIEnumerator(std::string path, const std::type_info* kind, CallBack<Result> callBack) override;
};

/// Loads from bundles: always everything that a bundle holds. A load path is the path of the bundle's file.
class AssetBundleLoader : public LoaderBase {
public:
    Result LoadAssets(const std::string& path, const std::type_info* kind) override;
    Result LoadAssetsAll(const std::string& path, const std::type_info& kind) override;
    Routine LoadAssetsIEnumerator(std::string path, const std::type_info* kind, CallBack<Result> callBack) override;
    std::vector<std::string> GetAllDependenciesName(const std::string& path) const override;
    bool IsHaveDependencies(const std::string& path) const override;
};
