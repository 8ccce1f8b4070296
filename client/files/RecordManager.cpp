#include "client/files/RecordManager.h"
#include "client/files/PathTool.h"
#include "client/files/ResourceIOTool.h"
#include "engine/device/Files.h"
#include "engine/object/Service.h"

namespace {
constexpr std::string_view c_directoryName = "Record", c_expandName = "json";

struct State {
    std::map<std::string, std::shared_ptr<RecordTable>> cache;
};

std::string PathOf(const std::string& recordName) {
    return PathTool::GetAbsolutePath(ResLoadLocation::Persistent,
                                     PathTool::GetRelativelyPath(c_directoryName, recordName, c_expandName));
}
}

std::shared_ptr<RecordTable> RecordManager::GetData(const std::string& recordName) {
    auto& cache = Service<State>().cache;
    if (const auto found = cache.find(recordName); found != cache.end()) return found->second;
    const std::string text = Files::Read(PathOf(recordName)).value_or("");
    const std::shared_ptr<RecordTable> record = cache[recordName] = std::make_shared<RecordTable>();
    try {
        *record = RecordTable::Analysis(text);
    } catch (const std::exception& failure) { // it stays empty
        throw std::runtime_error(Str("the record ", recordName, " is damaged: ", failure.what()));
    }
    return record;
}

void RecordManager::SaveData(const std::string& recordName, const RecordTable& data) {
    ResourceIOTool::WriteStringByFile(PathOf(recordName), RecordTable::Serialize(data));
}

void RecordManager::CleanRecord(const std::string& recordName) {
    SaveData(recordName, *(Service<State>().cache[recordName] = std::make_shared<RecordTable>()));
}

void RecordManager::DeleteRecord(const std::string& recordName) {
    Files::Delete(PathOf(recordName));
    Service<State>().cache.erase(recordName);
}

void RecordManager::CleanAllRecord() {
    Files::Delete(PathTool::GetAbsolutePath(ResLoadLocation::Persistent, c_directoryName));
    CleanCache();
}

void RecordManager::CleanCache() { Service<State>().cache.clear(); }
