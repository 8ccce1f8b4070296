#pragma once
#include "client/assets/AssetsLoadType.h"
#include "client/assets/LoaderBase.h"
#include <map>

/// Keeps what has been loaded, by load path, and counts who holds it. Loading a path also loads and counts all that it
/// depends on; giving it back gives that back too. Both copies of a bundle count as one: an update may bring the new
/// one while the old one is in use.
class AssetsLoadController : public std::enable_shared_from_this<AssetsLoadController> {
public:
    using Result = LoaderBase::Result;

    /// Without the cache nothing is kept or counted.
    AssetsLoadController(AssetsLoadType loadType, bool useCache);

    /// Null when nothing could be loaded; otherwise it has one reference more.
    Result LoadAssets(const std::string& path, const std::type_info* kind = nullptr);
    /// The same, with every object of the kind that lies at the path.
    Result LoadAssetsAll(const std::string& path, const std::type_info& kind);
    /// The same as `LoadAssets`, over several frames.
    void LoadAsync(std::string path, const std::type_info* kind, CallBack<Result> callBack);

    /// Gives one reference back. At none the objects stay loaded until memory is short.
    void DestoryAssetsCounter(const std::string& path);
    /// Forgets the entry when it has no references left.
    void Release(const std::string& path);
    /// Forgets everything, whatever its references.
    void ReleaseAll();

    /// By load path, but bundles by their names.
    const std::map<std::string, Result>& GetLoadAssets() const { return m_assetsCaches; }

private:
    /// The load paths that led to the present one. Where dependencies run in a circle, they are cut at the first that
    /// is on the way already, so that loading and giving back count alike.
    using Way = std::vector<std::string>;
    struct Wanted {
        const std::type_info* kind = nullptr;
        bool all = false;
    };

    Result Load(const std::string& path, Wanted wanted, Way& way);
    /// Holds on to the cache, which may be replaced meanwhile.
    Routine LoadAssetsIEnumerator(std::shared_ptr<AssetsLoadController> self, std::string path,
                                  const std::type_info* kind, CallBack<Result> callBack, Way way);
    void DestoryAssetsCounter(const std::string& path, Way& way);
    std::vector<std::string> DependenciesOf(const std::string& path, const Way& way) const;
    Result Cached(const std::string& path) const;
    Result Keep(Result loaded);
    bool WasForgotten(const std::string& path);
    void Count(const Result& entry);

    const AssetsLoadType m_loadType;
    const bool m_useCache;
    const std::unique_ptr<LoaderBase> m_loader;
    std::map<std::string, Result> m_assetsCaches;
    std::map<std::string, int> m_forgotten; // references that their holders will still give back
};
