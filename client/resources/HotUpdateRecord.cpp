#include "client/resources/HotUpdateRecord.h"
#include "engine/object/Service.h"
#include <map>

namespace {
struct State {
    std::map<std::string, Hash128> hashes;
    bool useHotUpdate = false;
};
}

std::optional<Hash128> HotUpdateRecord::GetHash(const std::string& bundleName) {
    const auto& hashes = Service<State>().hashes;
    const auto found = hashes.find(bundleName);
    return found == hashes.end() ? std::nullopt : std::optional(found->second);
}
void HotUpdateRecord::SetHash(const std::string& bundleName, const Hash128& hash) {
    Service<State>().hashes.insert_or_assign(bundleName, hash);
}
bool HotUpdateRecord::GetUseHotUpdate() { return Service<State>().useHotUpdate; }
void HotUpdateRecord::SetUseHotUpdate(bool use) { Service<State>().useHotUpdate = use; }
