#pragma once
#include "client/tables/StringPlusData.h"
#include "engine/object/Value.h"

namespace proto {
class HeroQualityUpInfo;
}

// The records in which scripts and the game hand each other lists and maps. In a script each is a table of names and
// values, or just a value: `{ {auth = "guest"} }` and `{ 1001, 1002 }` are lists of records.

using ScriptRecords = std::vector<StringPlusData>;

inline void ReadValue(const Value& from, StringPlusData& record) {
    const auto add = [&record](std::string_view name, const Value& value) {
        record.SetData(name, "", ReadAs<std::string>(value));
    };
    if (from.IsMap())
        for (const auto& [name, value] : from.Members()) add(name, value);
    else if (from.IsList())
        for (const Value& value : from.Items()) add(Str(record.names.size() + 1), value);
    else
        add("1", from);
}

inline Value MakeValue(const StringPlusData& record) {
    Value::Map members;
    for (size_t i = 0; i < record.names.size(); ++i) members.emplace_back(record.names[i], record.values[i]);
    return members;
}

/// For `DataBasePlus::GetList`. Several heroes are joined by '&', as in the cells of tables.
void ReadRecord(const StringPlusData& record, proto::HeroQualityUpInfo& info);
