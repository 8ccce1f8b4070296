#include "client/resources/HotUpdateRecord.h"
#include "client/core/RecordManager.h"

namespace {
constexpr const char *Name = "HotUpdateRecord", *Switch = "UseHotUpdate";

/// A damaged record would keep everything from loading. It is dropped, and what came with the game holds.
template<class Value, class Get> Value Recall(Value otherwise, Get get) {
    try {
        return get(otherwise);
    } catch (const std::exception& failure) {
        Log::Error("the record of fetched bundles is damaged: ", failure.what());
        RecordManager::CleanRecord(Name);
        return otherwise;
    }
}
}

std::optional<Hash128> HotUpdateRecord::GetHash(const std::string& bundleName) {
    return Hash128::Parse(Recall(std::string("null"), [&](const std::string& none) {
        return RecordManager::GetStringRecord(Name, bundleName, none);
    }));
}
void HotUpdateRecord::SetHash(const std::string& bundleName, const Hash128& hash) {
    RecordManager::SaveRecord(Name, bundleName, hash.Text());
}
bool HotUpdateRecord::GetUseHotUpdate() {
    return Recall(false, [](bool no) { return RecordManager::GetBoolRecord(Name, Switch, no); });
}
void HotUpdateRecord::SetUseHotUpdate(bool use) { RecordManager::SaveRecord(Name, Switch, use); }
