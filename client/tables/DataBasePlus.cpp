/*
 * Turns table texts into rows in ascending order of id and keeps them for look-ups. Parse fills
 * one row from each line and sorts them, and Read puts the table into an archive that only grows,
 * so pointers to rows stay good. ReadAsset puts a cache before this, by type, name and number of
 * header lines. Tables from a folder go past that cache, so each read of one adds another table to
 * the archive.
 */
#include "client/tables/DataBasePlus.h"
#include "client/tables/StringPlus.h"
#include "client/tables/TableLines.h"
#include "client/tables/TableType.h"
#include "engine/assets/AssetService.h"
#include "engine/object/Str.h"
#include <algorithm>
#include <deque>
#include <stdexcept>

namespace {
// Counted among the lines that TableLines keeps, so an empty line above the header shifts nothing.
constexpr size_t HeaderLines = 4;

/// Sorts by id exactly as exchanging every earlier, larger row for a later, smaller one does. That moves rows of one id
/// past each other, and look-ups take the first of them, so game data depends on it.
void ExchangeSort(std::vector<std::unique_ptr<const CSVDataBase>>& rows) {
    struct Entry {
        int32_t id;
        uint32_t row;
    };
    std::vector<Entry> order;
    for (const auto& row : rows) order.push_back({row->GetImportantId(), static_cast<uint32_t>(order.size())});
    if (std::ranges::is_sorted(order, {}, &Entry::id)) return; // nothing would be exchanged

    std::vector<Entry> sorted = order;
    std::ranges::sort(sorted, {}, &Entry::id);
    // Without equal ids the fast sort gives the same result as the exchanges, so the quadratic
    // loop runs only for tables that repeat an id.
    if (std::ranges::adjacent_find(sorted, {}, &Entry::id) != sorted.end()) { // else there is only one order
        // Ids 2, 2, 1 show the effect: the first 2 changes places with the 1 and lands behind the
        // second 2, which look-ups by id then find.
        for (size_t i = 0; i < order.size(); ++i)
            for (size_t j = i + 1; j < order.size(); ++j)
                if (order[i].id > order[j].id) std::swap(order[i], order[j]);
        sorted = std::move(order);
    }

    std::vector<std::unique_ptr<const CSVDataBase>> moved;
    for (const Entry& entry : sorted) moved.push_back(std::move(rows[entry.row]));
    rows = std::move(moved);
}

ParsedTable Parse(const TableType& type, const std::string& name, std::string_view text, size_t headerLines) {
    ParsedTable table;
    const std::vector<TableLine> lines = TableLines(text);
    for (size_t i = headerLines; i < lines.size(); ++i) {
        std::unique_ptr<CSVDataBase> row = type.make();
        try {
            row->Set(StringPlus::SplitDelimiter(',', lines[i].text));
        } catch (const std::exception& failure) {
            // The number is the line's place in the text, with skipped lines counted, so it can be
            // looked up in an editor.
            throw std::runtime_error(Str("table \"", name, "\", line ", lines[i].number, ": ", failure.what()));
        }
        table.rows.push_back(std::move(row));
    }
    ExchangeSort(table.rows);
    // Needs the sorted order: equal ids are neighbours, so comparing with the last first is
    // enough. The pointers go to rows on the heap and survive the table's move into the archive.
    for (const auto& row : table.rows) {
        if (table.firsts.empty() || table.firsts.back()->GetImportantId() != row->GetImportantId())
            table.firsts.push_back(row.get());
        table.all.push_back(row.get());
    }
    return table;
}

/// Everything that was ever read. It is never freed, because other code points to its rows.
struct Archive {
    // A deque, because adding at its end leaves references to earlier tables valid; a vector would
    // move them.
    std::deque<ParsedTable> tables;
};
/// The assets that were read, as they are now.
struct State {
    std::map<std::tuple<const TableType*, std::string, size_t>, const ParsedTable*> tables;
};

const ParsedTable& Read(const TableType& type, const std::string& name, DirectoryType from, size_t headerLines) {
    // A missing table becomes an empty text and so a table without rows.
    const std::string text = FileManage::GetText(name, from).value_or("");
    return Service<Archive>().tables.emplace_back(Parse(type, name, text, headerLines));
}

const ParsedTable& ReadAsset(const TableType& type, const std::string& name, size_t headerLines) {
    // The new slot is null until the read succeeds. If a bad line throws, it stays null and the
    // next call reads again.
    const ParsedTable*& table = AssetService<State>().tables[{&type, name, headerLines}];
    if (!table) table = &Read(type, name, DirectoryType::Resources, headerLines);
    return *table;
}
}

const ParsedTable& DataBasePlus::detail::Read(const TableType& type, std::string_view path, std::string_view name,
                                              Place place) {
    const std::string file = Str(path, path.empty() ? "" : "/", name.empty() ? type.name : name);
    const DirectoryType from = place.value_or(path.empty() ? DirectoryType::Resources : DirectoryType::Assets);
    return from == DirectoryType::Resources ? ReadAsset(type, file, HeaderLines)
                                            : ::Read(type, file, from, HeaderLines);
}

const ParsedTable& DataBasePlus::detail::ReadSection(const TableType& type, int section) {
    return ReadAsset(type, Str(type.name, section), 0);
}

std::vector<std::pair<int32_t, AnyTableRows::Span>> DataBasePlus::detail::GroupById(AnyTableRows::Span rows) {
    std::vector<std::pair<int32_t, AnyTableRows::Span>> groups;
    // Also means that no group is open, so a run of this id closes nothing and leaves `start`
    // where it is: ids -1 and 5 give one group 5 with both rows.
    int32_t id = -1;
    size_t start = 0;
    for (size_t i = 0; i < rows.size(); ++i) {
        if (rows[i]->GetImportantId() == id) continue;
        if (id != -1) {
            groups.emplace_back(id, rows.subspan(start, i - start));
            start = i;
        }
        id = rows[i]->GetImportantId();
    }
    // No further id closes the last group. For ids 3, 3, 7 the loop adds group 3 with two rows,
    // and this adds group 7 with one.
    groups.emplace_back(id, rows.subspan(start));
    return groups;
}
