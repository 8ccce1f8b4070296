#include "client/assets/Content.h"
#include "client/files/PathTool.h"
#include "engine/assets/Bundle.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/device/FolderLock.h"
#include "engine/object/Guard.h"
#include "engine/object/RealTime.h"
#include "engine/object/Service.h"
#include "engine/object/Value.h"
#include <algorithm>
#include <thread>

namespace {
/// The small file.
struct Choice {
    std::string installation; // that it was made for
    Hash128 manifest;
    std::vector<std::string> marks;
};
DESCRIBE(Choice, installation, manifest, marks)

struct State {
    std::shared_ptr<const Content> installed, newest;
    Choice choice; // that led to the newest
    std::shared_ptr<const SharedFolderLock> folderLock;
    std::jthread tidying;
};

std::string Folder() { return PathTool::GetAssetsBundlePersistentPath(); }
std::string ChoiceFile() { return Folder() + "Content.json"; }
std::string InstalledManifest() {
    return PathTool::GetAbsolutePath(ResLoadLocation::Streaming, BundleManifest::BundleName);
}
/// Identifies the installed game: fetched files belong to one installation only.
std::string Installation() {
    return Str(Device::Facts().version, " ", Hash128::Of(Files::Read(InstalledManifest()).value_or("")).Text());
}
std::string FileName(std::string_view bundleName, const Hash128& hash) { return Str(bundleName, ".", hash.Text()); }
}

std::shared_ptr<const Content> Content::Installed() {
    std::shared_ptr<const Content>& installed = Service<State>().installed;
    if (installed) return installed;
    const auto content = std::make_shared<Content>();
    content->m_manifestFile = InstalledManifest();
    try {
        content->m_manifest = BundleManifest::Read(*Bundle::Open(content->m_manifestFile));
    } catch (const std::exception& failure) {
        Log::Error(failure.what());
    }
    return installed = content;
}

std::shared_ptr<const Content> Content::Newest() {
    State& state = Service<State>();
    if (state.newest) return state.newest;
    try {
        if (!state.folderLock) state.folderLock = std::make_shared<SharedFolderLock>(Folder());
        state.newest = ReadChosen();
    } catch (const std::exception& failure) {
        Log::Error("what was fetched can't be used: ", failure.what());
    }
    if (!state.newest) {
        state.choice = {};
        state.newest = Installed();
    }
    return state.newest;
}

Routine Content::Check() {
    std::vector<std::pair<std::string, Hash128>> files;
    for (const std::string& name : Newest()->m_fetched)
        files.emplace_back(Newest()->PathOf(name), *Newest()->HashOf(name));
    if (files.empty()) co_return;
    std::future<bool> work = std::async(std::launch::async, [files = std::move(files)] {
        bool isWhole = true;
        for (const auto& [file, hash] : files) {
            if (IsWhole(file, hash)) continue;
            isWhole = false;
            Guard("it stays", [&] { Files::Delete(file); });
        }
        return isWhole;
    });
    co_await Until([&] { return RealTime::HasEnded(work); });
    if (!work.get()) Service<State>().newest = nullptr;
}

std::shared_ptr<const Content> Content::ReadChosen() {
    const std::optional<std::string> text = Files::Read(ChoiceFile());
    if (!text) return nullptr;
    auto choice = ReadAs<Choice>(ParseJson(*text));
    if (choice.installation != Installation()) return nullptr;

    const std::string manifest = FileOf(BundleManifest::BundleName, choice.manifest);
    std::shared_ptr<const Content> content = Fetched(SignedManifest::Open(manifest).manifest, manifest);
    Service<State>().choice = std::move(choice);
    return content;
}

std::shared_ptr<const Content> Content::Fetched(const BundleManifest& manifest, std::string manifestFile) {
    auto content = std::make_shared<Content>();
    content->m_manifest = manifest;
    content->m_manifestFile = std::move(manifestFile);
    const std::vector<std::string> files = Files::ListAll(Folder());
    for (const auto& [name, entry] : manifest.bundles) {
        if (std::ranges::binary_search(files, FileName(name, entry.hash)))
            content->m_fetched.insert(name);
        else if (Installed()->HashOf(name) != entry.hash)
            throw std::runtime_error(Str("the bundle ", name, " has got lost"));
    }
    const std::string version = content->PathOf(ContentVersion::BundleName);
    content->m_version = ContentVersion::Parse(ContentVersion::TextOf(*Open(version)));
    return content;
}

void Content::Choose(const SignedManifest& state, std::string_view mark) {
    const bool isNewMark = !mark.empty() && !HasMark(mark);
    Choice choice{Installation(), Hash128::Of(state.bundle), Service<State>().choice.marks};
    if (isNewMark) choice.marks.emplace_back(mark);
    const std::string manifest = FileOf(BundleManifest::BundleName, choice.manifest);
    if (const ContentVersion version = Fetched(state.manifest, manifest)->Version(); version < Newest()->Version())
        throw std::runtime_error(Str("the content ", version.Text(), " is older than what holds"));
    Store(manifest, state.bundle, true);
    Store(Publisher::SignatureOf(manifest), state.signature, true);
    Store(ChoiceFile(), WriteJson(ToValue(choice)), true);
    Service<State>().newest = nullptr;
}

bool Content::HasMark(std::string_view mark) {
    Newest();
    return std::ranges::count(Service<State>().choice.marks, mark) > 0;
}

std::string Content::FileOf(std::string_view bundleName, const Hash128& hash) {
    return Folder() + FileName(bundleName, hash);
}

bool Content::IsWhole(const std::string& file, const Hash128& hash) {
    try {
        const std::optional<std::string> bytes = Files::Read(file);
        return bytes && Hash128::Of(*bytes) == hash;
    } catch (const std::exception&) { // a folder, or a broken disk
        return false;
    }
}

void Content::Store(const std::string& file, std::string_view bytes, bool synced) {
    if (Files::IsFolder(file)) Files::Delete(file);
    synced ? Files::Write(file, bytes) : Files::WriteWithoutSync(file, bytes);
}

void Content::Tidy(const SignedManifest& coming) {
    std::jthread& tidying = Service<State>().tidying;
    tidying = {}; // stops the last one: it might delete what is needed now
    std::set<std::string> needed{ChoiceFile().substr(Folder().size())};
    for (const BundleManifest* state : {&Newest()->m_manifest, &coming.manifest})
        for (const auto& [name, entry] : state->bundles) needed.insert(FileName(name, entry.hash));
    for (const Hash128& list : {Service<State>().choice.manifest, Hash128::Of(coming.bundle)}) {
        const std::string manifest = FileName(BundleManifest::BundleName, list);
        needed.insert({manifest, Publisher::SignatureOf(manifest)});
    }
    std::vector<std::string> old;
    for (const std::string& file : Files::ListAll(Folder())) {
        const std::string finished = file.substr(0, file.rfind(".new")); // a killed update began to write it
        if (!needed.contains(file) && !needed.contains(finished)) old.push_back(Folder() + file);
    }
    const std::shared_ptr<const SharedFolderLock> folderLock = Service<State>().folderLock;
    if (old.empty() || !folderLock) return;
    tidying = std::jthread([old = std::move(old), folderLock](const std::stop_token& stop) {
        folderLock->IfAlone([&] {
            for (const std::string& file : old)
                if (!stop.stop_requested()) Guard("it stays", [&] { Files::Delete(file); });
        });
    });
}

std::optional<Hash128> Content::HashOf(std::string_view bundleName) const {
    const auto found = m_manifest.bundles.find(bundleName);
    return found == m_manifest.bundles.end() ? std::nullopt : std::optional(found->second.hash);
}

ContentVersion Content::Version() const {
    return m_version ? *m_version : ContentVersion::OfFile(ContentVersion::InstalledFile());
}

std::string Content::PathOf(std::string_view bundleName) const {
    return m_fetched.contains(bundleName) ? FileOf(bundleName, *HashOf(bundleName))
                                          : PathTool::GetAbsolutePath(ResLoadLocation::Streaming, bundleName);
}

std::string Content::NameOf(std::string_view path) {
    if (const std::string folder = Folder(); path.starts_with(folder)) {
        path.remove_prefix(folder.size());
        return std::string(path.substr(0, path.rfind('.')));
    }
    const std::string installed = PathTool::GetPath(ResLoadLocation::Streaming);
    return std::string(path.substr(path.starts_with(installed) ? installed.size() : 0));
}

std::shared_ptr<const Bundle> Content::Open(const std::string& path) {
    if (!path.starts_with(Folder())) return Bundle::Open(path);
    const std::optional<Hash128> hash = Hash128::Parse(path.substr(path.rfind('.') + 1));
    try {
        return Bundle::Open(path, hash);
    } catch (const std::exception&) {
        if (hash && !IsWhole(path, *hash) && Files::Delete(path)) Damaged(NameOf(path), *hash);
        throw;
    }
}
