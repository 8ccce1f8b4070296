#pragma once
#include "client/values/JsonTool.h"
#include "client/values/SingleField.h"

/// A local record in memory: typed values by key, in the order in which they came.
struct RecordTable {
    JsonTool::Dictionary<SingleField> cells;

    /// A text that is no JSON object gives an empty record; a broken cell in it throws.
    static RecordTable Analysis(std::string_view text) { return {JsonTool::Json2Dictionary<SingleField>(text)}; }
    static std::string Serialize(const RecordTable& table) { return JsonTool::Dictionary2Json(table.cells); }

    const SingleField* Find(std::string_view key) const { return JsonTool::Find(cells, key); }
    /// Throws when there is none.
    const SingleField& GetRecord(std::string_view key) const {
        if (const SingleField* cell = Find(key)) return *cell;
        throw std::runtime_error(Str("RecordTable Not Find ", key));
    }
    /// The cell read as a `T`, whatever kind it was stored as.
    template<CellValue T> T GetRecord(std::string_view key, const T& defaultValue) const {
        const SingleField* cell = Find(key);
        return cell ? cell->Get<T>() : defaultValue;
    }

    template<class T> void SetRecord(std::string_view key, const T& value) {
        if (SingleField* cell = JsonTool::Find(cells, key))
            *cell = SingleField(value);
        else
            cells.emplace_back(key, SingleField(value));
    }
    /// Stores the value's name.
    template<DescribedEnum E> void SetEnumRecord(std::string_view key, E value) { SetRecord(key, EnumName(value)); }
};
