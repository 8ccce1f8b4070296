#pragma once
#include "client/tables/StringPlus.h"

/// A record that scripts and the game hand each other: named texts, each with the name of its type.
struct StringPlusData {
    std::vector<std::string> names, types, values;

    /// Changes the entry of that name, or adds one.
    void SetData(std::string_view name, std::string_view type, std::string_view value);
    /// Empty for a name that the record lacks.
    std::string GetValue(std::string_view name) const;
    std::string GetType(std::string_view name) const;
};

namespace DataBasePlus {
/// The values of all records in order, each an element. An element of several fields is filled from one record by
/// `void ReadRecord(const StringPlusData&, T&)`, where the type has that.
template<class T> std::vector<T> GetList(const std::vector<StringPlusData>& records) {
    std::vector<T> list;
    for (const StringPlusData& record : records) {
        if constexpr (requires(T & element) { ReadRecord(record, element); }) {
            ReadRecord(record, list.emplace_back());
        } else {
            for (const std::string& value : record.values) list.push_back(StringPlus::TByString<T>(value));
        }
    }
    return list;
}

/// The names and values of all records.
template<class Key, class T> std::map<Key, T> GetDic(const std::vector<StringPlusData>& records) {
    std::map<Key, T> dictionary;
    for (const StringPlusData& record : records)
        for (size_t i = 0; i < record.names.size(); ++i)
            dictionary.insert_or_assign(StringPlus::TByString<Key>(record.names[i]),
                                        StringPlus::TByString<T>(record.values[i]));
    return dictionary;
}
}
