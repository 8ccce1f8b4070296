#include "spare/toolbox/bundles/BundleGroup.h"
#include "engine/assets/NameTable.h"
#include <map>

struct BundleGroup::Source : AssetSource {
    std::optional<std::string> Read(std::string_view path) const override {
        if (path == NameTable::FileName) return std::nullopt; // it would list what isn't open
        for (const auto& [name, bundle] : bundles)
            if (std::optional<std::string> file = bundle->Read(path)) return file;
        return std::nullopt;
    }
    std::vector<std::string> Paths() const override {
        std::vector<std::string> paths;
        for (const auto& [name, bundle] : bundles)
            for (std::string& path : bundle->Paths()) paths.push_back(std::move(path));
        return paths;
    }
    std::map<std::string, std::shared_ptr<const Bundle>> bundles;
};

BundleGroup::BundleGroup() : m_source(std::make_shared<Source>()), m_assets(m_source) {}

void BundleGroup::Add(const std::string& name, std::shared_ptr<const Bundle> bundle) {
    m_source->bundles[name] = std::move(bundle);
    m_assets.Refresh();
}
void BundleGroup::Remove(const std::string& name) {
    m_source->bundles.erase(name);
    m_assets.Refresh();
}
bool BundleGroup::Has(const std::string& name) const { return m_source->bundles.contains(name); }
