#pragma once
#include "engine/assets/Hash128.h"
#include "engine/object/Routine.h"
#include <functional>
#include <memory>
#include <vector>

class Bundle;
class WebRequest;

/// A bundle that may have to be fetched, and the hash of its file.
struct DownLoadData {
    std::string name;
    Hash128 md5;
};

/// Fetches bundles from a server, one after the other, into the folder that goes before what came with the game. A file
/// is stored only when it has the hash that it should have, and each is recorded at once, so that another try goes on
/// where this one ended.
struct BundleFetch {
    std::string address; // what the names are appended to
    std::vector<DownLoadData> list;
    bool goesOnAfterFailures = false;
    std::function<void(size_t index)> onStored; // also for one that was stored before
    int failures = 0;                           // grows while it runs
};
/// Done when the list is, or at the first failure.
Routine FetchBundles(std::shared_ptr<BundleFetch> fetch);

/// A file's name as it stands in an address. It may lead through folders.
std::string InAddress(std::string_view name);

/// Takes what it needs out of a bundle that came from a server. The answer says what went wrong, if anything did.
std::string TakeFromBundle(const WebRequest& answer, const std::function<void(const Bundle&)>& take);

/// From now on the fetched manifest, names and bundles hold. What is loaded stays with its holders.
void UseFetchedBundles();
