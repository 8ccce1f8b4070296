#include "spare/tables/CSVTable.h"
#include "client/tables/StringPlus.h"
#include "engine/device/Files.h"
#include "engine/object/Service.h"
#include "engine/object/Value.h"
#include "spare/tables/HashUtil.h"
#include <algorithm>
#include <filesystem>

DESCRIBE(CSVTable, name, fields, records)

namespace {
constexpr std::string_view Extension = ".csv";

std::string Plain(std::string_view cell) { return std::string(StringPlus::Trim(StringPlus::Trim(cell, " \t"), "\"")); }

std::string TableName(std::string_view path) { return std::string(path.substr(0, path.size() - Extension.size())); }

/// None when the file has no line of column names.
std::optional<CSVTable> ReadTable(const std::string& path, std::string name) {
    std::string text = Files::Read(path).value_or("");
    if (text.starts_with("\xEF\xBB\xBF")) text.erase(0, 3);
    std::vector<std::string_view> lines = StringPlus::SplitDelimiter('\n', text);
    for (std::string_view& line : lines)
        if (line.ends_with('\r')) line.remove_suffix(1);
    if (lines.back().empty()) lines.pop_back(); // behind the last line end
    if (lines.empty()) return std::nullopt;
    if (lines[0].starts_with('#') || CSVTableImporter::Check(lines[0])) lines.erase(lines.begin());
    if (lines.empty()) return std::nullopt;

    CSVTable table;
    table.name = std::move(name);
    for (std::string_view field : StringPlus::SplitDelimiter(',', lines[0])) table.fields.push_back(Plain(field));
    lines.erase(lines.begin());
    for (const std::string_view line : lines) {
        if (StringPlus::Trim(line, " \t").empty()) continue;
        std::vector<std::string> cells = CSVTableImporter::GetRecord(line);
        if (cells.empty()) continue;
        for (std::string& cell : cells) cell = Plain(cell);
        if (!ParseNumber<int32_t>(cells[0]))
            throw std::runtime_error(Str("Invalid key in CSVTable:", table.name, ", content:", cells[0]));
        if (cells.size() > table.fields.size())
            throw std::runtime_error(
                Str("row ", cells[0], " of the table ", table.name, " has more cells than columns"));
        cells.resize(table.fields.size());
        table.records.push_back(std::move(cells));
    }
    return table;
}
}

void CSVTable::Initialize() {
    m_rows.emplace();
    m_columns.clear();
    for (size_t i = 0; i < records.size(); ++i)
        m_rows->try_emplace(records[i].empty() ? 0 : StringPlus::TByString<int32_t>(records[i][0]), i);
    for (size_t i = 0; i < fields.size(); ++i) m_columns.try_emplace(Lower(fields[i]), i);
}

bool CSVTable::IsExistKey(int32_t id) {
    if (!m_rows) Initialize();
    return m_rows->contains(id);
}

CSVTable::RowData CSVTable::operator[](int32_t id) {
    if (!IsExistKey(id)) throw std::runtime_error(Str("CSV key is error: ID = ", id, ", table = ", name));
    return {*this, records[m_rows->at(id)]};
}

std::string CSVTable::RowData::operator[](size_t column) const {
    if (column >= m_cells->size())
        throw std::runtime_error(Str("CSV field is error: index = ", column, ", table = ", m_table->name));
    const std::string& cell = (*m_cells)[column];
    if (cell.size() < 2 || !cell.starts_with('"') || !cell.ends_with('"') || cell.find('\n') != cell.npos) return cell;
    std::string text;
    for (size_t i = 1; i + 1 < cell.size(); ++i) {
        text += cell[i];
        if (cell[i] == '"' && cell[i + 1] == '"' && i + 2 < cell.size()) ++i;
    }
    return text;
}

std::string CSVTable::RowData::Get(std::string_view field) const {
    const std::string wanted = Lower(field);
    const auto column = m_table->m_columns.find(wanted);
    if (column == m_table->m_columns.end())
        throw std::runtime_error(Str("CSV field is error: field = ", wanted, ", table = ", m_table->name));
    return (*this)[column->second];
}

void CSVTableImporter::Save(const std::string& inputDir, const std::string& outputFilePath) {
    Files::Write(outputFilePath, WriteJson(ToValue(BuildCSVTable(inputDir))));
    Files::Write(outputFilePath + ".sha1.txt", HashUtil::ComputeSHA1(outputFilePath));
}

std::vector<CSVTable> CSVTableImporter::BuildCSVTable(const std::string& inputDir) {
    std::vector<std::string> paths = Files::ListAll(inputDir);
    std::erase_if(paths, [](const std::string& path) { return !Lower(path).ends_with(Extension); });
    // The files of a folder come before those of the folders in it.
    std::ranges::stable_sort(paths, {},
                             [](const std::string& path) { return std::filesystem::path(path).parent_path(); });
    std::vector<CSVTable> tables;
    for (const std::string& path : paths)
        if (std::optional<CSVTable> table = ReadTable(Str(inputDir, "/", path), TableName(path)))
            tables.push_back(std::move(*table));
    return tables;
}

std::optional<CSVTable> CSVTableImporter::BuildOneCSVTable(const std::string& path) {
    if (!Lower(path).ends_with(Extension)) return std::nullopt;
    return ReadTable(path, TableName(StringPlus::SplitPath(path).back()));
}

bool CSVTableImporter::Check(std::string_view text) {
    for (size_t i = 0; i + 3 <= text.size(); ++i) // in UTF-8 these characters stand in the order of their bytes
        if (text.substr(i, 3) >= "\u4E00" && text.substr(i, 3) <= "\u9FA5") return true;
    return false;
}

std::vector<std::string> CSVTableImporter::GetRecord(std::string_view line) {
    std::vector<std::string> cells;
    std::string cell;
    bool quoted = false;
    for (size_t i = 0; i < line.size(); ++i) {
        const char c = line[i];
        const bool isLast = i + 1 == line.size();
        const bool isQuote = c == '"' && (isLast || line[i + 1] != '"');
        if (quoted ? !isQuote : isQuote) {
            cell += c;
            quoted = true;
            continue;
        }
        if (c != ',') cell += c;
        if (c == ',' || isLast) cells.push_back(std::exchange(cell, {}));
        if (c == ',' && isLast) cells.emplace_back();
        quoted = false;
    }
    return cells;
}

namespace {
struct Bundle {
    std::map<std::string, CSVTable, std::less<>> tables;
};
}

bool CSVTableBundle::Initialize(const std::string& inputPath) {
    const std::optional<std::string> bytes = Files::Read(inputPath);
    if (bytes) Initialize(std::as_bytes(std::span(*bytes)));
    return bytes.has_value();
}

void CSVTableBundle::Initialize(std::span<const std::byte> bytes) {
    std::vector<CSVTable> tables;
    ::Read(ParseJson({reinterpret_cast<const char*>(bytes.data()), bytes.size()}), tables);
    Initialize(std::move(tables));
}

void CSVTableBundle::Initialize(std::vector<CSVTable> tables) {
    std::map<std::string, CSVTable, std::less<>> named;
    for (CSVTable& table : tables) {
        table.Initialize();
        const std::string name = table.name;
        if (!named.emplace(name, std::move(table)).second)
            throw std::runtime_error(Str("two tables are named \"", name, "\""));
    }
    Service<Bundle>().tables = std::move(named);
}

CSVTable* CSVTableBundle::Load(std::string_view name) {
    auto& tables = Service<Bundle>().tables;
    const auto table = tables.find(name);
    return table == tables.end() ? nullptr : &table->second;
}

std::vector<std::string> CSVTableBundle::GetAllTableNames() {
    std::vector<std::string> names;
    for (const auto& [name, table] : Service<Bundle>().tables) names.push_back(name);
    return names;
}
