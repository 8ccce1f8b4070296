#pragma once
#include "client/assets/Publisher.h"
#include "engine/object/Routine.h"
#include <functional>
#include <memory>
#include <vector>

class Bundle;
class WebRequest;

// The most bytes that are taken from a server: for a list of a hundred thousand bundles, for its signature, and for a
// bundle with a film, since the list doesn't say how long each one is.
constexpr size_t LongestManifest = 16'000'000, LongestSignature = 10'000, LongestBundle = 256'000'000;

/// A bundle that may have to be fetched, and the hash of its file.
struct DownLoadData {
    std::string name;
    Hash128 md5;
};

/// Fetches bundles from a server, several at once, to where fetched content lies. A file is stored only when it has the
/// hash that it should have; one that is there already is not fetched again.
struct BundleFetch {
    std::string address; // what the names are appended to
    std::vector<DownLoadData> list;
    size_t mostBytes = LongestBundle; // in memory at once, though one alone may always be as long as that
    bool goesOnAfterFailures = false;
    std::function<void()> onStored; // also for one that was there
    size_t stored = 0;              // both grow while it runs
    int failures = 0;
};
/// Done when the list is, or at the first failure.
Routine FetchBundles(std::shared_ptr<BundleFetch> fetch);

/// A file's name as it stands in an address. It may lead through folders.
std::string InAddress(std::string_view name);

/// The list of bundles that a server offers, out of its answers. None, after a line in the log, when they haven't come,
/// when the game's publisher hasn't signed them, or when the version file with the given hash belongs to another state.
std::optional<SignedManifest> TakeManifest(const WebRequest& manifest, const WebRequest& signature,
                                           const std::optional<Hash128>& version = {});

/// Takes what it needs out of a bundle that came from a server. The answer says what went wrong, if anything did.
std::string TakeFromBundle(const WebRequest& answer, const std::function<void(const Bundle&)>& take);
