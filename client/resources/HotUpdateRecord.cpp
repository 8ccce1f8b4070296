#include "client/resources/HotUpdateRecord.h"
#include "client/core/RecordManager.h"
#include "client/resources/ContentVersion.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"

namespace {
constexpr const char *Name = "HotUpdateRecord", *Switch = "UseHotUpdate", *Installed = "InstalledVersion";

/// A damaged record would keep everything from loading. It is dropped, and what came with the game holds.
template<class Value, class Get> Value Recall(Value otherwise, Get get) {
    try {
        return get(otherwise);
    } catch (const std::exception& failure) {
        Log::Error("the record of fetched bundles is damaged: ", failure.what());
        HotUpdateRecord::Clear();
        return otherwise;
    }
}

/// What the bundles were fetched for.
std::string InstalledVersion() {
    const std::string file = ContentVersion::InstalledFile();
    return Str(Device::Facts().version, " ", Files::Exists(file) ? ContentVersion::OfFile(file).Text() : "");
}
}

std::optional<Hash128> HotUpdateRecord::GetHash(const std::string& bundleName) {
    return Hash128::Parse(Recall(std::string("null"), [&](const std::string& none) {
        return RecordManager::GetStringRecord(Name, bundleName, none);
    }));
}

void HotUpdateRecord::SetHash(const std::string& bundleName, const Hash128& hash) {
    const std::shared_ptr<RecordTable> record = RecordManager::GetData(Name);
    record->SetRecord(bundleName, std::string_view(hash.Text()));
    record->SetRecord(Installed, std::string_view(InstalledVersion()));
    RecordManager::SaveData(Name, *record);
}

bool HotUpdateRecord::GetUseHotUpdate() {
    return Recall(false, [](bool no) { return RecordManager::GetBoolRecord(Name, Switch, no); });
}
void HotUpdateRecord::SetUseHotUpdate(bool use) { RecordManager::SaveRecord(Name, Switch, use); }

void HotUpdateRecord::Clear() { RecordManager::CleanRecord(Name); }

void HotUpdateRecord::ClearAfterInstallation() {
    const std::string fetchedFor = Recall(
        std::string(), [](const std::string& none) { return RecordManager::GetStringRecord(Name, Installed, none); });
    if (!GetUseHotUpdate() && !RecordManager::GetData(Name)->cells.empty() && fetchedFor != InstalledVersion()) Clear();
}
