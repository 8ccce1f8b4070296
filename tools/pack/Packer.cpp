#include "tools/pack/Packer.h"
#include "client/assets/Publisher.h"
#include "engine/assets/BundleSource.h"
#include "engine/assets/NameTable.h"
#include "engine/device/Files.h"
#include "engine/device/Launch.h"
#include "engine/object/Bytes.h"
#include "engine/object/Str.h"
#include <openssl/evp.h>
#include <openssl/pem.h>
#include <set>

namespace {
/// Loads all assets, and records which other bundles each bundle needs.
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
    if (Files::Read(file) != bytes) Files::WriteWithoutSync(file, bytes);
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

void Sign(const std::string& file) {
    const std::string keyFile = Launch::Option("signing-key").value_or("build/publisher.pem");
    const std::string pem = Files::Read(keyFile).value_or(""), bytes = Files::Read(file).value();
    const std::unique_ptr<BIO, decltype(&BIO_free)> text(BIO_new_mem_buf(pem.data(), int(pem.size())), BIO_free);
    const std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)> key(
        PEM_read_bio_PrivateKey(text.get(), nullptr, nullptr, nullptr), EVP_PKEY_free);
    const std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)> digest(EVP_MD_CTX_new(), EVP_MD_CTX_free);
    uint8_t signature[64];
    size_t size = sizeof signature;
    if (!key || EVP_DigestSignInit(digest.get(), nullptr, nullptr, nullptr, key.get()) != 1 ||
        EVP_DigestSign(digest.get(), signature, &size, Bytes(bytes), bytes.size()) != 1)
        throw std::runtime_error(keyFile + " holds no Ed25519 key to sign with");
    WriteChanged(Publisher::SignatureOf(file), {reinterpret_cast<const char*>(signature), size});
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
    const std::string list = Str(folder, "/", BundleManifest::BundleName);
    WriteChanged(list, manifest.Pack());
    Sign(list);
    RemoveOld(folder, manifest);
    return manifest;
}
