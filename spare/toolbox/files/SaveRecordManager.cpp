#include "spare/toolbox/files/SaveRecordManager.h"
#include "client/files/PathTool.h"
#include "client/values/JsonTool.h"
#include "engine/device/Files.h"
#include "engine/object/Service.h"

SaveRecordManager& SaveRecordManager::Standard() { return Service<SaveRecordManager>(); }

SaveRecordManager& SaveRecordManager::SetCustomDirectory(std::string name) {
    m_directory = std::move(name);
    return *this;
}
SaveRecordManager& SaveRecordManager::SetRecordConverter(Form form) {
    m_form = form;
    return *this;
}

std::string SaveRecordManager::Folder() const {
    const std::string folder = PathTool::GetAbsolutePath(ResLoadLocation::Persistent, "Record");
    return m_directory.empty() ? folder : folder + "/" + m_directory;
}
std::string SaveRecordManager::PathOf(const std::string& recordName) const {
    return Str(Folder(), "/", recordName, m_form == Form::Json ? ".json" : ".yaml");
}

SaveRecordManager::Record& SaveRecordManager::Load(const std::string& recordName) {
    const auto [entry, isNew] = m_records.try_emplace(recordName);
    if (!isNew) return entry->second;
    if (const std::optional<std::string> text = Files::Read(PathOf(recordName))) {
        try {
            Read(m_form == Form::Json ? ParseJson(*text) : ParseYaml(*text, recordName), entry->second);
        } catch (const std::exception& failure) {
            Log::Error("record ", recordName, ": ", failure.what());
        }
    }
    return entry->second;
}

const std::string* SaveRecordManager::Find(const std::string& recordName, std::string_view key) {
    return JsonTool::Find(Load(recordName), key);
}

void SaveRecordManager::Save(const std::string& recordName, const std::string& key, std::string text) {
    Record& record = Load(recordName);
    if (std::string* old = JsonTool::Find(record, key))
        *old = std::move(text);
    else
        record.emplace_back(key, std::move(text));
    Files::Write(PathOf(recordName), m_form == Form::Json ? JsonUtils::ToJson(record) : YamlUtils::ToYaml(record));
}

void SaveRecordManager::DeleteRecord(const std::string& recordName) {
    m_records.erase(recordName);
    Files::Delete(PathOf(recordName));
}

void SaveRecordManager::DeleteAllRecord() {
    m_records.clear();
    Files::Delete(Folder());
}
