#pragma once
#include "client/files/RecordTable.h"
#include "client/values/Serializer.h"

/// What the game remembers on this device: small records by name, each a file of values by key. A value is in its file
/// as soon as it is saved, and a program that dies meanwhile leaves the old file or the new one.
///
///     RecordManager::SaveRecord("GameSettingData", "MusicVolume", 0.8f);
///     const float volume = RecordManager::GetFloatRecord("GameSettingData", "MusicVolume", 1);
///
/// Reading a record whose file holds a broken value throws once. Then it is empty: else nothing could be saved in it.
class RecordManager {
public:
    /// Texts, whole numbers, truths, floats, vectors and colours are cells of their kind; anything else is a text of
    /// JSON, for `GetTRecord`.
    template<class T> static void SaveRecord(const std::string& recordName, std::string_view key, const T& value) {
        const std::shared_ptr<RecordTable> table = GetData(recordName);
        if constexpr (std::is_convertible_v<const T&, std::string_view>)
            table->SetRecord(key, std::string_view(value));
        else if constexpr (SingleValue<T>)
            table->SetRecord(key, value);
        else
            table->SetRecord(key, Serializer::Serialize(value));
        SaveData(recordName, *table);
    }

    // The value, or the given one when the record has no such key.
    static std::string GetStringRecord(const std::string& recordName, std::string_view key,
                                       const std::string& defaultValue) {
        return GetData(recordName)->GetRecord(key, defaultValue);
    }
    static int32_t GetIntRecord(const std::string& recordName, std::string_view key, int32_t defaultValue) {
        return GetData(recordName)->GetRecord(key, defaultValue);
    }
    static bool GetBoolRecord(const std::string& recordName, std::string_view key, bool defaultValue) {
        return GetData(recordName)->GetRecord(key, defaultValue);
    }
    static float GetFloatRecord(const std::string& recordName, std::string_view key, float defaultValue) {
        return GetData(recordName)->GetRecord(key, defaultValue);
    }
    static Vec2 GetVector2Record(const std::string& recordName, std::string_view key, Vec2 defaultValue) {
        return GetData(recordName)->GetRecord(key, defaultValue);
    }
    static Vec3 GetVector3Record(const std::string& recordName, std::string_view key, Vec3 defaultValue) {
        return GetData(recordName)->GetRecord(key, defaultValue);
    }
    static Color GetColorRecord(const std::string& recordName, std::string_view key, Color defaultValue) {
        return GetData(recordName)->GetRecord(key, defaultValue);
    }
    /// For everything that `SaveRecord` takes.
    template<class T> static T GetTRecord(const std::string& recordName, std::string_view key, T defaultValue) {
        const SingleField* cell = GetData(recordName)->Find(key);
        if (!cell) return defaultValue;
        if constexpr (SingleValue<T>)
            return cell->Get<T>();
        else
            return Deserializer::Deserialize<T>(cell->m_content);
    }

    /// The record itself; after a change, call `SaveData`. An unknown name gives an empty one and makes no file.
    static std::shared_ptr<RecordTable> GetData(const std::string& recordName);
    static void SaveData(const std::string& recordName, const RecordTable& data);
    static void CleanRecord(const std::string& recordName);
    static void DeleteRecord(const std::string& recordName);
    static void CleanAllRecord();
    /// Forgets what was read; the files stay.
    static void CleanCache();
};
