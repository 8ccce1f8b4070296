#include "tools/pack/Packer.h"
#include "engine/assets/BundleSource.h"
#include "engine/assets/NameTable.h"
#include "engine/device/Files.h"
#include "engine/object/Str.h"
#include <set>

namespace {
/// Loads all assets and notes, by bundle, which other bundles each needs.
class Needs : public Tracked {
public:
    Needs(std::shared_ptr<const AssetSource> content, const std::vector<std::string>& files)
        : m_source(std::move(content)) {
        Assets::Used.Add(*this, &Needs::Note);
        std::vector<std::vector<LoadedAsset>> loaded; // kept, so that nothing is read twice
        for (const std::string& file : files) loaded.push_back(Assets::LoadAll(AssetPath(file).name));
    }

    std::vector<std::string> Of(const std::string& bundle) const {
        const auto found = m_needs.find(bundle);
        return found == m_needs.end() ? std::vector<std::string>{}
                                      : std::vector<std::string>(found->second.begin(), found->second.end());
    }

private:
    void Note(const std::string& user, const std::string& used) {
        if (const std::string from = BundleSource::NameOf(user), to = BundleSource::NameOf(used); from != to)
            m_needs[from].insert(to);
    }

    struct Source { // also given back when an asset can't be loaded
        explicit Source(std::shared_ptr<const AssetSource> content) { Assets::SetSource(std::move(content)); }
        ~Source() { Assets::SetSource(nullptr); }
    } const m_source;
    std::map<std::string, std::set<std::string>> m_needs;
};

void WriteChanged(const std::string& file, const std::string& bytes) {
    if (Files::Read(file) != bytes) Files::WriteUnsettled(file, bytes);
}

void RemoveOld(const std::string& folder, const BundleManifest& manifest) {
    for (const std::string& path : Files::ListAll(folder)) {
        if (manifest.bundles.contains(path) || path == BundleManifest::BundleName) continue;
        try {
            Bundle::Open(folder + "/" + path); // whatever else lies there is not ours
            Files::Delete(folder + "/" + path);
        } catch (const std::exception&) {
        }
    }
}
}

BundleManifest PackBundles(std::shared_ptr<const AssetSource> content, const std::string& folder) {
    std::vector<std::string> problems;
    const NameTable names = NameTable::Scan(*content, problems);
    if (!problems.empty()) throw std::runtime_error(problems.front());

    const std::vector<std::string> files = names.Files();
    std::map<std::string, std::vector<Bundle::File>> bundles;
    for (const std::string& file : files)
        bundles[BundleSource::NameOf(file)].emplace_back(
            file, file == NameTable::FileName ? names.Write() : content->Read(file).value());
    const Needs needs(std::move(content), files);

    BundleManifest manifest;
    for (const auto& [name, packed] : bundles) {
        const std::string bytes = Bundle::Pack(packed);
        WriteChanged(folder + "/" + name, bytes);
        manifest.bundles[name] = {Hash128::Of(bytes), needs.Of(name)};
    }
    WriteChanged(Str(folder, "/", BundleManifest::BundleName), manifest.Pack());
    RemoveOld(folder, manifest);
    return manifest;
}
