/*
 * Turns descriptions of table columns into the C++ text of row classes. A description comes either
 * from the first lines of a table file or from a schema line, which HeaderOf reshapes into the
 * same form, so that ReadHeader serves both. The resulting RowClass goes to Header and Source,
 * which fill in text templates, and List names the tables of all the classes in one array.
 * CreatCSClass writes its files itself; the other steps only return their result. Bad input ends
 * in an exception.
 */
#include "tools/tables/GenerateClassFiles.h"
#include "client/tables/StringPlus.h"
#include "client/tables/TableLines.h"
#include "engine/device/Files.h"
#include "engine/object/Log.h"
#include <set>
#include <stdexcept>

namespace {
// ReadHeader skips this many columns at the start of a table, so HeaderOf has to put as many blank
// cells before its own.
constexpr size_t CommonColumns = 5;

// Containers nest by recursion: "List~int" gives std::vector<int32_t>, and "Dictionary~string"
// gives std::map<int, std::vector<std::string>>. The numbers 5 and 11 are the lengths of the two
// prefixes. An unknown inner word throws, and the message names that inner word alone.
std::string TypeOf(std::string_view word) {
    constexpr std::pair<std::string_view, std::string_view> types[] = {
        {"int", "int32_t"}, {"uint", "uint32_t"},      {"long", "int64_t"}, {"float", "float"},
        {"bool", "bool"},   {"string", "std::string"}, {"Vec2", "Vec2"},    {"Vec3", "Vec3"}};
    for (const auto& [known, type] : types)
        if (known == word) return std::string(type);
    if (word.starts_with("List~")) return Str("std::vector<", TypeOf(word.substr(5)), ">");
    if (word.starts_with("Dictionary~")) return Str("std::map<int, std::vector<", TypeOf(word.substr(11)), ">>");
    throw std::runtime_error(Str("a column cannot be of type \"", word, "\""));
}

GenerateClassFiles::Cells SplitLine(std::string_view line) {
    const std::vector<std::string_view> cells = StringPlus::SplitDelimiter(',', line);
    return {cells.begin(), cells.end()};
}

/// The text with each of the words replaced, one after the other.
std::string Fill(std::string text, std::initializer_list<std::pair<std::string_view, std::string>> words) {
    // The order of the words matters: a value put in is searched for the words after it, but not
    // for its own word, as the search goes on behind it. A value may therefore contain "$table" as
    // long as "$table" comes later in the list.
    for (const auto& [word, value] : words)
        for (size_t at = 0; (at = text.find(word, at)) != text.npos; at += value.size())
            text.replace(at, word.size(), value);
    return text;
}

/// "name(key): type column column, type column" as the header lines that a table file would have.
std::vector<GenerateClassFiles::Cells> HeaderOf(std::string_view columns, std::string_view key) {
    // ReadHeader wants four lines, so the last one exists although it stays blank.
    std::vector<GenerateClassFiles::Cells> lines(4, GenerateClassFiles::Cells(CommonColumns));
    // Without a key there is nothing to look for, and the check at the end passes.
    bool keyFound = key.empty();
    for (const std::string_view group : StringPlus::SplitDelimiter(',', columns)) {
        std::string_view type;
        for (const std::string_view word : StringPlus::SplitDelimiter(' ', group)) {
            if (word.empty()) continue;
            // The first word of a group is the type, and the words after it are columns of that
            // type. With the key "id", "int id count, string name" gives the titles "id main_key",
            // "count" and "name" over the types int, int and string.
            if (type.empty()) {
                type = word;
                continue;
            }
            keyFound |= word == key;
            lines[0].push_back(Str(word, word == key ? " main_key" : ""));
            // A schema has no column comments, but ReadHeader insists on a cell for each titled
            // column.
            lines[1].emplace_back();
            lines[2].emplace_back(type);
        }
    }
    if (!keyFound) throw std::runtime_error(Str("the key \"", key, "\" is no column"));
    return lines;
}
}

void GenerateClassFiles::CreatCSClass(const std::string& path, const std::string& name, const std::string& savePath) {
    const std::string file = Str(path, "/", name, ".csv");
    const std::optional<std::string> text = Files::Read(file);
    if (!text) throw std::runtime_error(Str("there is no table ", file));
    std::vector<Cells> lines;
    for (const TableLine& line : TableLines(*text)) lines.push_back(SplitLine(line.text));

    // The header is parsed before anything is written, so a bad type leaves both files as they
    // were.
    const RowClass row = ReadHeader(name, lines);
    Files::Write(Str(savePath, "/", name, ".h"), Header(row));
    Files::Write(Str(savePath, "/", name, ".cpp"), Source(row));
    Log::Info("made the row class of ", file);
}

std::vector<RowClass> GenerateClassFiles::ReadSchema(std::string_view schema) {
    std::vector<RowClass> rows;
    std::set<std::string_view> names;
    for (const TableLine& line : TableLines(schema)) {
        if (line.text.starts_with('#')) continue;
        try {
            const size_t colon = line.text.find(':');
            if (colon == line.text.npos) throw std::runtime_error("a colon must follow the table's name");
            std::string_view name = line.text.substr(0, colon), key;
            if (const size_t bracket = name.find('('); bracket != name.npos) {
                // The length leaves out the bracket at each end: in "Item(id)" the bracket is at 4
                // and the size is 8, so the key is the 8 - 4 - 2 = 2 characters from 5 on, "id".
                key = name.substr(bracket + 1, name.size() - bracket - 2);
                name = name.substr(0, bracket);
            }
            if (!names.insert(name).second) throw std::runtime_error(Str("\"", name, "\" stands here twice"));
            rows.push_back(ReadHeader(std::string(name), HeaderOf(line.text.substr(colon + 1), key)));
        } catch (const std::exception& failure) {
            // The helpers know nothing of line numbers, so every error of a line passes through
            // here to get its number in front.
            throw std::runtime_error(Str("line ", line.number, ": ", failure.what()));
        }
    }
    return rows;
}

RowClass GenerateClassFiles::ReadHeader(const std::string& name, std::span<const Cells> lines) {
    RowClass row{name};
    // Too short a header is no error: the class then has a name but no fields.
    if (lines.size() < 4) return row;
    // A table can have two keys: the id takes the first place, whichever column it is, and a name the next free one.
    std::vector<std::pair<std::string RowClass::*, std::string>> keys;
    for (size_t i = CommonColumns; i < lines[0].size(); ++i) {
        const std::string& title = lines[0][i];
        if (title.empty()) {
            // A column without a title keeps its place as a nameless field, so that the fields
            // behind it still match their columns.
            row.fields.emplace_back();
            continue;
        }
        // The lines may differ in length. A blank comment is fine, but its cell must be there.
        if (i >= lines[1].size() || i >= lines[2].size())
            throw std::runtime_error(Str("the column \"", title, "\" has no comment or no type"));
        // "id main_key" gives "id"; a title without a space is taken whole.
        const std::string field = title.substr(0, title.find(' '));
        row.fields.push_back({field, lines[1][i], TypeOf(lines[2][i])});
        if (title != field + " main_key") continue;
        if (lines[2][i] == "int") {
            if (keys.empty()) keys.emplace_back();
            keys[0] = {&RowClass::idKey, field};
        } else if (lines[2][i] == "string") {
            if (keys.size() < 2) keys.emplace_back();
            keys.back() = {&RowClass::nameKey, field};
        }
    }
    // Each entry holds a pointer to the RowClass member to set, idKey or nameKey, and the field's
    // name. A member without an entry stays empty, and Source then leaves out its initializer.
    for (const auto& [key, field] : keys) row.*key = field;
    return row;
}

std::string GenerateClassFiles::Header(const RowClass& row) {
    std::string fields, includes;
    for (const RowClass::Field& field : row.fields) {
        if (field.name.empty()) continue;
        if (!field.comment.empty()) fields += Str("    /// ", field.comment, "\n");
        // Plain numbers and bools would start out undefined without the braces. The suffix "_t"
        // covers the integer types but not std::vector<int32_t>, which ends in ">".
        const bool isNumber = field.type.ends_with("_t") || field.type == "float" || field.type == "bool";
        fields += Str("    ", field.type, " ", field.name, isNumber ? "{};\n" : ";\n");
        // Assigned and not appended, so several maps still give one include.
        if (field.type.starts_with("std::map")) includes = "#include <map>\n";
    }
    return Fill(R"(#pragma once
#include "client/tables/CSVDataBase.h"
$includes
/// A row of the table "$table".
struct $tableCSVData : CSVDataBase {
$fields
    static const TableType Table;
    const TableType& Type() const override;
};
)",
                {{"$includes", includes}, {"$fields", fields}, {"$table", row.table}});
}

std::string GenerateClassFiles::Source(const RowClass& row) {
    std::string columns, keys;
    for (const RowClass::Field& field : row.fields)
        columns += field.name.empty() ? "    {},\n" : Fill("    {\"$f\", &$tableCSVData::$f},\n", {{"$f", field.name}});
    if (!row.idKey.empty())
        keys = Str("    .idField = static_cast<int32_t CSVDataBase::*>(&$tableCSVData::", row.idKey, "),\n");
    if (!row.nameKey.empty())
        keys += Str("    .nameField = static_cast<std::string CSVDataBase::*>(&$tableCSVData::", row.nameKey, "),\n");
    // "$table" has to come last, because the columns and keys put in before it contain it too. The
    // array's name starts with the table's name, so the sources of several tables can stand in one
    // file.
    return Fill(R"(#include "tables/$table.h"
#include "client/tables/TableType.h"

static constexpr std::array<TableColumn, $count> $tableColumns = {{
$columns}};
constinit const TableType $tableCSVData::Table{
    .name = "$table",
    .make = MakeRow<$tableCSVData>,
    .columns = $tableColumns,
$keys};
const TableType& $tableCSVData::Type() const { return Table; }
)",
                {{"$count", Str(row.fields.size())}, {"$columns", columns}, {"$keys", keys}, {"$table", row.table}});
}

// The text has no includes of its own and names each class's Table, so it must follow the text
// that Source makes for the same rows.
std::string GenerateClassFiles::List(std::span<const RowClass> rows) {
    std::string tables;
    for (const RowClass& row : rows) tables += Str("    &", row.table, "CSVData::Table,\n");
    return Fill(R"(
static constexpr const TableType* Tables[] = {
$tables};
std::span<const TableType* const> AllTables() { return Tables; }
)",
                {{"$tables", tables}});
}
