#pragma once
#include "engine/assets/Bundle.h"

/// Bundles that a loader has opened for itself, and the assets in them. The rest of the game knows nothing of these.
class BundleGroup {
public:
    BundleGroup();
    void Add(const std::string& name, std::shared_ptr<const Bundle> bundle);
    void Remove(const std::string& name);
    bool Has(const std::string& name) const;
    /// The asset of exactly that kind; none when no bundle here holds one. Throws for a broken file.
    template<class T> std::shared_ptr<T> Find(std::string_view name) { return m_assets.Find<T>(name); }

private:
    struct Source;
    std::shared_ptr<Source> m_source;
    SeparateAssets m_assets;
};
