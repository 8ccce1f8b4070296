#pragma once
#include "client/tables/FileManage.h"
#include "client/tables/TableRows.h"
#include <map>
#include <memory>

// Look-ups of config tables: `DataBasePlus::GetDicInt<itemCSVData>("").At(5)`, where "tables/item.h" has the row class.
//
// A table is read once, until assets change; its rows stay as they are until the game ends, so anybody may point to
// them. A missing table is empty. One with a line that is too short throws, and names the table, the line and the
// column.
//
// Without a path a table is looked for among the assets, by the row class's name or by the one given. A path is for
// tools: a folder of table files, which are read anew each time.

/// A table as it was read.
struct ParsedTable {
    std::vector<std::unique_ptr<const CSVDataBase>> rows;
    /// In ascending order of id: every row, and the first of each id.
    std::vector<const CSVDataBase*> all, firsts;
};

namespace DataBasePlus {
using Place = std::optional<DirectoryType>; // by the path, when none
/// A map that may be looked into at once: what `at` gives outlives it.
template<class Key, class Value> struct Groups : std::map<Key, Value, std::less<>> {
    Value at(const Key& key) const { return std::map<Key, Value, std::less<>>::at(key); }
};

namespace detail {
const ParsedTable& Read(const TableType& type, std::string_view path, std::string_view name, Place place);
const ParsedTable& ReadSection(const TableType& type, int section);
std::vector<std::pair<int32_t, AnyTableRows::Span>> GroupById(AnyTableRows::Span rows);
}

/// Id to row. The first of several counts.
template<class Row> TableById<Row> GetDicInt(std::string_view path = "", std::string_view name = "", Place place = {}) {
    return TableById<Row>(detail::Read(Row::Table, path, name, place).firsts);
}
template<class Row> TableById<Row> GetDicData(std::string_view path = "") { return GetDicInt<Row>(path); }
template<class Row> TableById<Row> GetDictionaryDataBase(std::string_view path, DirectoryType place) {
    return GetDicInt<Row>(path, "", place);
}

/// Every row, in ascending order of id. Rows of one id stand as an exchange sort leaves them.
template<class Row> TableRows<Row> GetList(std::string_view path = "", std::string_view name = "", Place place = {}) {
    return TableRows<Row>(detail::Read(Row::Table, path, name, place).all);
}
template<class Row> TableRows<Row> GetDataBaseAll(std::string_view path = "", Place place = {}) {
    return GetList<Row>(path, "", place);
}

/// The rows that a story table has for one section. They lie in an asset of their own, such as "dia_session12", without
/// header lines.
template<class Row> TableRows<Row> GetSection(int section) {
    return TableRows<Row>(detail::ReadSection(Row::Table, section).all);
}

/// Id to all of its rows. An empty table has the id -1, without rows; else rows of the id -1 belong to the next id.
template<class Row>
Groups<int32_t, TableRows<Row>> GetDicListInt(std::string_view path = "", std::string_view name = "",
                                              Place place = {}) {
    Groups<int32_t, TableRows<Row>> lists;
    for (const auto& [id, rows] : detail::GroupById(detail::Read(Row::Table, path, name, place).all))
        lists.emplace(id, TableRows<Row>(rows));
    return lists;
}

/// Name to all of its rows.
template<class Row>
Groups<std::string, std::vector<const Row*>> GetDicListStr(std::string_view path = "", std::string_view name = "",
                                                           Place place = {}) {
    Groups<std::string, std::vector<const Row*>> lists;
    for (const Row& row : GetList<Row>(path, name, place)) lists[row.GetImportantName()].push_back(&row);
    return lists;
}
/// Name to row. The first of several counts.
template<class Row>
Groups<std::string, const Row*> GetDicStr(std::string_view path = "", std::string_view name = "", Place place = {}) {
    Groups<std::string, const Row*> rows;
    for (const Row& row : GetList<Row>(path, name, place)) rows.emplace(row.GetImportantName(), &row);
    return rows;
}
}
