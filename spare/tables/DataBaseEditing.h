#pragma once
#include "client/tables/DataBasePlus.h"
#include "engine/object/Str.h"
#include <set>
#include <stdexcept>

// For tools that edit tables: rows back into table files, and what helps on the way. The running game needs none of it.

namespace DataBasePlus {
using Cells = FileManage::Cells;

std::vector<Cells> GetCSV(std::string_view path, std::string_view name, DirectoryType place);
void SetCSV(std::string_view path, std::string_view name, const std::vector<Cells>& lines, DirectoryType place);
/// Backups lie in the folder "BackUp" below the table. That of "skill" is called "skillBackUp" there.
void SetBackUpCSV(std::string_view path, std::string_view name, const std::vector<Cells>& lines, DirectoryType place);
/// `name` as it stands in the folder "BackUp".
std::vector<Cells> GetBackUpCSV(std::string_view path, std::string_view name, DirectoryType place);

namespace detail {
void Save(const TableType& type, std::span<const CSVDataBase* const> rows, std::string_view path, std::string_view name,
          DirectoryType place);
int32_t FirstFree(const std::set<int32_t>& taken, int32_t from);
}

/// Writes the rows behind the header lines of their table, after a backup of what it held. A text that would fall
/// apart, for a comma or a line break in it, or a '&' in a list, throws before anything is written.
template<class Row>
void SaveListData(const std::vector<Row>& rows, std::string_view path, std::string_view name = "",
                  DirectoryType place = DirectoryType::Assets) {
    std::vector<const CSVDataBase*> list;
    for (const Row& row : rows) list.push_back(&row);
    detail::Save(Row::Table, list, path, name, place);
}
/// Only rows under a key above 0 are saved.
template<class Row>
void SaveDicListData(const std::map<int32_t, std::vector<Row>>& lists, std::string_view path,
                     std::string_view name = "", DirectoryType place = DirectoryType::Assets) {
    std::vector<const CSVDataBase*> rows;
    for (auto list = lists.upper_bound(0); list != lists.end(); ++list)
        for (const Row& row : list->second) rows.push_back(&row);
    detail::Save(Row::Table, rows, path, name, place);
}
template<class Row>
void SaveData(const std::map<int32_t, Row>& dictionary, std::string_view path, std::string_view name = "",
              DirectoryType place = DirectoryType::Assets) {
    std::vector<const CSVDataBase*> rows;
    for (auto row = dictionary.upper_bound(0); row != dictionary.end(); ++row) rows.push_back(&row->second);
    detail::Save(Row::Table, rows, path, name, place);
}

/// A copy by way of the row's cells, so it holds what a table file would keep.
template<class Row> Row Clone(const Row& row) {
    const std::vector<std::string> cells = row.Get();
    Row copy;
    copy.Set(std::vector<std::string_view>(cells.begin(), cells.end()));
    return copy;
}

/// The first row with that `Id`, whatever the table's key is; null when there is none.
template<class List> auto GetValueById(const List& rows, int32_t id) -> decltype(&*rows.begin()) {
    for (const auto& row : rows)
        if (row.Id == id) return &row;
    return nullptr;
}
/// The same among the rows under `key`, which must be there.
template<class Lists> auto GetValueById(const Lists& lists, int32_t key, int32_t id) {
    return GetValueById(lists.at(key), id);
}

/// The rows of all lists by their `Id`. Throws when two share one.
template<class List> auto SortDictionaryT(const std::map<int32_t, List>& lists) {
    std::map<int32_t, std::remove_cvref_t<decltype(*std::declval<const List&>().begin())>> rows;
    for (const auto& [key, list] : lists)
        for (const auto& row : list)
            if (!rows.emplace(row.Id, row).second) throw std::runtime_error(Str("two rows have the id ", row.Id));
    return rows;
}

// The first free number for a new row: from 1 on, or for sessions of a story from the lowest on.
template<class Row> int32_t GetNullIndexByKey(const std::map<int32_t, Row>& rows) {
    std::set<int32_t> taken;
    for (const auto& [key, row] : rows) taken.insert({key, row.Id});
    return detail::FirstFree(taken, 1);
}
template<class Row> int32_t GetNullIndexByKey(const std::map<int32_t, std::vector<Row>>& lists) {
    std::set<int32_t> taken;
    for (const auto& [key, list] : lists)
        for (const Row& row : list) taken.insert(row.Id);
    return detail::FirstFree(taken, 1);
}
template<class Session> int32_t GetNullIndexByKey(const std::vector<Session>& sessions) {
    std::set<int32_t> taken;
    for (const Session& session : sessions) taken.insert(session.index);
    return detail::FirstFree(taken, taken.empty() ? 1 : *taken.begin());
}
}
