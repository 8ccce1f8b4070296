#pragma once
#include "client/assets/ContentVersion.h"
#include "client/assets/Publisher.h"
#include "engine/object/Routine.h"
#include "engine/object/Signal.h"
#include <memory>
#include <optional>
#include <set>

class Bundle;

/// A state of all that the game loads from bundles: the list of them, and where each one lies.
///
/// What was fetched lies in the persistent folder, each file under its bundle's name and hash, so several states fit
/// side by side. One small file there says which state is in use. An update replaces it last: if the update is cut off
/// before, the old state stays in use, and the files that were fetched wait for the next update.
class Content {
public:
    /// What came with the game.
    static std::shared_ptr<const Content> Installed();
    /// The state that was chosen last. After another installation, or when a file of that state is missing, it is what
    /// came with the game.
    static std::shared_ptr<const Content> Newest();
    /// Looks through all that was fetched for it, beside the game, and deletes what has been damaged since; then
    /// `Newest` answers anew.
    static Routine Check();

    /// Makes this state the one that `Newest` answers. The mark stays until another game is installed. Throws when one
    /// of its bundles isn't here, when it is older than the present state, and when it can't be written; then nothing
    /// has changed.
    static void Choose(const SignedManifest& state, std::string_view mark = "");
    static bool HasMark(std::string_view mark);

    /// Where the fetched file of a bundle lies, or would lie.
    static std::string FileOf(std::string_view bundleName, const Hash128& hash);
    /// Whether the file is there, and the one with this hash.
    static bool IsWhole(const std::string& file, const Hash128& hash);
    /// Writes one of those files, and waits for the disk if `synced`. A folder in its place goes.
    static void Store(const std::string& file, std::string_view bytes, bool synced = false);
    /// Deletes what neither the chosen state nor a coming one needs, beside the game: some disks take long over it.
    /// While another game uses the same folder all stays: it may have fetched something else.
    static void Tidy(const SignedManifest& coming);

    const BundleManifest& Manifest() const { return m_manifest; }
    /// The same as its publisher has signed it. Throws when that has got lost.
    SignedManifest Signed() const { return SignedManifest::Open(m_manifestFile); }
    /// None for an unknown bundle.
    std::optional<Hash128> HashOf(std::string_view bundleName) const;
    /// Throws for an installation without a version.
    ContentVersion Version() const;
    bool IsFetched() const { return m_version.has_value(); }
    std::string PathOf(std::string_view bundleName) const;

    /// The bundle that a path means, whatever state it belongs to.
    static std::string NameOf(std::string_view path);
    /// Its file. One that was fetched and has been damaged since is deleted, and throws.
    static std::shared_ptr<const Bundle> Open(const std::string& path);
    /// Raised for such a bundle. If a listener fetches it again, the player need not restart the game.
    static inline Signal<const std::string&, const Hash128&> Damaged;

private:
    static std::shared_ptr<const Content> Fetched(const BundleManifest& manifest, std::string manifestFile);
    static std::shared_ptr<const Content> ReadChosen();

    BundleManifest m_manifest;
    std::string m_manifestFile;
    std::set<std::string, std::less<>> m_fetched; // those bundles of which that very file was fetched
    std::optional<ContentVersion> m_version;
};
