#include "client/assets/HotUpdateRecord.h"
#include "client/assets/ContentVersion.h"
#include "client/files/RecordManager.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/object/Service.h"
#include <unordered_map>

namespace {
constexpr const char *Name = "HotUpdateRecord", *Switch = "UseHotUpdate", *Installed = "InstalledVersion";

/// The record as every load asks for it.
struct State {
    std::shared_ptr<const RecordTable> record; // that the rest was read from
    std::unordered_map<std::string, Hash128> hashes;
    bool useHotUpdate = false;
    std::string installed;
};

/// A damaged record would keep everything from loading. It is dropped, and what came with the game holds.
const State& Recall() {
    State& state = Service<State>();
    try {
        const std::shared_ptr<const RecordTable> record = RecordManager::GetData(Name);
        if (record == state.record) return state;
        state = {};
        for (const auto& [name, cell] : record->cells)
            if (const std::optional<Hash128> hash = Hash128::Parse(cell.m_content)) state.hashes.emplace(name, *hash);
        state.useHotUpdate = record->GetRecord(Switch, false);
        state.installed = record->GetRecord(Installed, std::string());
        state.record = record;
    } catch (const std::exception& failure) {
        Log::Error("the record of fetched bundles is damaged: ", failure.what());
        HotUpdateRecord::Clear();
        state = {};
    }
    return state;
}

/// What the bundles are fetched for.
std::string InstalledVersion() {
    const std::string file = ContentVersion::InstalledFile();
    return Str(Device::Facts().version, " ", Files::Exists(file) ? ContentVersion::OfFile(file).Text() : "");
}
}

std::optional<Hash128> HotUpdateRecord::GetHash(const std::string& bundleName) {
    const auto& hashes = Recall().hashes;
    const auto found = hashes.find(bundleName);
    return found == hashes.end() ? std::nullopt : std::optional(found->second);
}

void HotUpdateRecord::SetHash(const std::string& bundleName, const Hash128& hash) {
    const std::shared_ptr<RecordTable> record = RecordManager::GetData(Name);
    record->SetRecord(bundleName, std::string_view(hash.Text()));
    record->SetRecord(Installed, std::string_view(InstalledVersion()));
    RecordManager::SaveData(Name, *record);
    Service<State>().record = nullptr;
}

bool HotUpdateRecord::GetUseHotUpdate() { return Recall().useHotUpdate; }
void HotUpdateRecord::SetUseHotUpdate(bool use) {
    RecordManager::SaveRecord(Name, Switch, use);
    Service<State>().record = nullptr;
}

void HotUpdateRecord::Clear() { RecordManager::CleanRecord(Name); }

void HotUpdateRecord::ClearAfterInstallation() {
    const State& state = Recall();
    if (!state.useHotUpdate && !state.hashes.empty() && state.installed != InstalledVersion()) Clear();
}
