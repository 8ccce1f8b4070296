#pragma once
#include "spare/toolbox/files/SimpleJsonUtil.h"
#include "spare/toolbox/files/YamlUtils.h"

/// Records of values of any described type, in files of their own form. `RecordManager` keeps its files in the same
/// folder, so a name belongs to one of the two.
///
///     SaveRecordManager records;
///     records.SetCustomDirectory("replays").SaveRecord("last", "hero", hero);
class SaveRecordManager {
public:
    enum class Form { Json, Yaml };

    /// The one that everybody shares.
    static SaveRecordManager& Standard();

    SaveRecordManager& SetCustomDirectory(std::string name);
    SaveRecordManager& SetRecordConverter(Form form);

    template<class T> void SaveRecord(const std::string& recordName, const std::string& key, const T& value) {
        Save(recordName, key, m_form == Form::Json ? JsonUtils::ToJson(value) : YamlUtils::ToYaml(value));
    }
    /// The given value when nothing is stored, or nothing that can be read.
    template<class T> T GetRecord(const std::string& recordName, const std::string& key, T defaultValue) {
        try {
            const std::string* text = Find(recordName, key);
            if (!text) return defaultValue;
            std::optional<T> value;
            if (m_form == Form::Yaml)
                value = YamlUtils::FromYaml<T>(*text);
            else if (!(value = JsonUtils::FromJson<T>(*text)))
                value = SimpleJsonUtil::FromJson<T>(*text);
            return value ? std::move(*value) : std::move(defaultValue);
        } catch (const std::exception& failure) {
            Log::Error("record ", recordName, ", ", key, ": ", failure.what());
            return defaultValue;
        }
    }
    void DeleteRecord(const std::string& recordName);
    /// With the whole folder: without a directory of its own, what `RecordManager` keeps goes too.
    void DeleteAllRecord();

private:
    using Record = std::vector<std::pair<std::string, std::string>>;

    std::string Folder() const;
    std::string PathOf(const std::string& recordName) const;
    Record& Load(const std::string& recordName);
    const std::string* Find(const std::string& recordName, std::string_view key);
    void Save(const std::string& recordName, const std::string& key, std::string text);

    std::map<std::string, Record> m_records;
    Form m_form = Form::Json;
    std::string m_directory;
};
