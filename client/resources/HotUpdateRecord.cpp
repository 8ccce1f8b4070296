#include "client/resources/HotUpdateRecord.h"
#include "client/core/RecordManager.h"

namespace {
constexpr const char *Name = "HotUpdateRecord", *Switch = "UseHotUpdate";
}

std::optional<Hash128> HotUpdateRecord::GetHash(const std::string& bundleName) {
    return Hash128::Parse(RecordManager::GetStringRecord(Name, bundleName, "null"));
}
void HotUpdateRecord::SetHash(const std::string& bundleName, const Hash128& hash) {
    RecordManager::SaveRecord(Name, bundleName, hash.Text());
}
bool HotUpdateRecord::GetUseHotUpdate() { return RecordManager::GetBoolRecord(Name, Switch, false); }
void HotUpdateRecord::SetUseHotUpdate(bool use) { RecordManager::SaveRecord(Name, Switch, use); }
