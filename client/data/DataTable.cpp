#include "client/data/DataTable.h"
#include <algorithm>

namespace {
constexpr char Tab = '\t';
constexpr std::string_view TypeTitle = "type", NoteTitle = "note", DefaultTitle = "default";
constexpr size_t MostRepeated = 16'000'000; // bytes of defaults in all rows, which a few in the text may become
}

// Rows

const std::string& SingleData::Content(std::string_view key, bool isWhole) const {
    if (const auto cell = cells.find(key); cell != cells.end()) return cell->second;
    if (const std::string& otherwise = data->GetDefault(key); !otherwise.empty()) return otherwise;
    throw std::runtime_error(isWhole ? Str("Don't Exist Value or DefaultValue TableName is :->", data->m_tableName,
                                           "<- key : ->", key, "<-  singleDataName : ->", m_SingleDataKey, "<-")
                                     : Str("Don't Exist Value or DefaultValue by ->", key, "<- TableName is : ->",
                                           data->m_tableName, "<- singleDataName : ->", m_SingleDataKey, "<-"));
}

void SingleData::Fail(std::optional<FieldType> getter, std::string_view key, const std::string* content,
                      std::string_view failure) const {
    struct Wording {
        std::string_view getter, label;
        bool showsContent = false;
    };
    const Wording wording = [&]() -> Wording {
        if (!getter) return {"GetStringArray2", "<- key->"};
        switch (*getter) {
        case FieldType::String: return {"GetString", "<- key->"};
        case FieldType::Bool: return {"GetBool", "<- key->", true};
        case FieldType::Int: return {"GetInt", "<- key : ->", true};
        case FieldType::Float: return {"GetFloat", "<- key :->"};
        case FieldType::Vector2: return {"GetVector2", "<- key->"};
        case FieldType::Vector3: return {"GetVector3", "<- key->"};
        case FieldType::Color: return {"GetColor", "<- key->"};
        case FieldType::Enum: return {"GetEnum", "<- key->"};
        case FieldType::StringArray: return {"GetStringArray", "<- key->"};
        case FieldType::IntArray: return {"GetIntArray", "<- key : ->", true};
        case FieldType::FloatArray: return {"GetFloatArray", "<- key :->"};
        case FieldType::BoolArray: return {"GetBoolArray", "<- key :->"};
        case FieldType::Vector2Array: return {"GetVector2Array", "<- key->"};
        case FieldType::Vector3Array: return {"GetVector3Array", "<- key->"};
        }
        return {};
    }();
    throw std::runtime_error(Str("SingleData ", wording.getter, " Error TableName is :->", data->m_tableName,
                                 wording.label, key, "<-  singleDataName : ->", m_SingleDataKey,
                                 wording.showsContent ? Str("<- content: ->", content ? *content : "") : "", "<- \n",
                                 failure));
}

Value SingleData::GetArray(std::string_view key) const {
    try {
        return ParseTool::String2Array(data->GetFieldType(key), Content(key, false), data->GetArraySplitFormat(key));
    } catch (const std::exception& failure) {
        Fail(std::nullopt, key, nullptr, failure.what());
    }
}

// Tables

const DataTable::ColumnFacts& DataTable::Find(std::string_view key) const {
    static const ColumnFacts unknown;
    const auto found = m_columns.find(key);
    return found == m_columns.end() ? unknown : found->second;
}

DataTable::ColumnFacts& DataTable::Column(std::string_view key) {
    const auto found = m_columns.find(key);
    return found == m_columns.end() ? m_columns[std::string(key)] : found->second;
}

void DataTable::SetFieldType(std::string_view key, FieldType type, std::string_view enumType) {
    if (!TableKeys.empty() && key == TableKeys[0]) return;
    Column(key).type = type;
    if (!enumType.empty()) Column(key).enumType = enumType;
}

SingleData* DataTable::FindRow(std::string_view key) const {
    const auto found = m_rows.find(key);
    if (found == m_rows.end()) return nullptr;
    Row& row = found->second;
    if (!row.data) {
        row.data = std::make_unique<SingleData>();
        row.data->m_SingleDataKey = key;
        row.data->data = this;
        const std::vector<std::string_view> cells = ConvertStringArray(row.line);
        for (size_t i = 0; i < m_textKeys.size(); ++i)
            if (!cells[i].empty()) row.data->cells.emplace(m_textKeys[i], cells[i]);
    }
    return row.data.get();
}

void DataTable::AddRow(std::string key, Row row) {
    if (!m_rows.try_emplace(key, std::move(row)).second) throw std::runtime_error(Str("there are two rows ", key));
    TableIDs.push_back(std::move(key));
}

void DataTable::AddData(SingleData row) {
    const auto key = TableKeys.empty() ? row.cells.end() : row.cells.find(TableKeys[0]);
    if (key == row.cells.end()) throw std::runtime_error("Add SingleData fail! The dataTable dont have MainKey!");
    row.m_SingleDataKey = key->second;
    row.data = this;
    std::string id = row.m_SingleDataKey;
    AddRow(std::move(id), {.data = std::make_unique<SingleData>(std::move(row))});
}

void DataTable::SetData(SingleData row) {
    const auto key = TableKeys.empty() ? row.cells.end() : row.cells.find(TableKeys[0]);
    if (key == row.cells.end()) throw std::runtime_error("Add SingleData fail! The dataTable dont have MainKeyKey!");
    SingleData* old = FindRow(key->second);
    if (!old) return AddData(std::move(row));
    row.m_SingleDataKey = key->second;
    row.data = this;
    *old = std::move(row);
}

void DataTable::RemoveData(std::string_view key) {
    const auto found = m_rows.find(key);
    if (found == m_rows.end()) throw std::runtime_error(Str("there is no row ", key));
    std::erase(TableIDs, key);
    m_rows.erase(found);
}

// Texts

std::vector<std::string_view> DataTable::ConvertStringArray(std::string_view line) {
    std::vector<std::string_view> cells;
    bool quoted = false;
    size_t start = 0;
    for (size_t i = 0; i < line.size(); ++i) {
        if (line[i] == '"') quoted = !quoted;
        if (line[i] != Tab || quoted) continue;
        cells.push_back(line.substr(start, i - start));
        start = i + 1;
    }
    cells.push_back(line.substr(start));
    return cells;
}

/// Reads a table's text, and knows where it stands when something is wrong.
class DataTableReader {
public:
    explicit DataTableReader(DataTable& table) : m_table(table) {}

    void Read(std::string_view text) {
        try {
            for (m_line = 0;; ++m_line) {
                const size_t end = text.find_first_of("\r\n");
                ReadLine(text.substr(0, end));
                if (end == text.npos) return;
                text.remove_prefix(end + 1);
            }
        } catch (const std::exception& failure) {
            // A line end of two characters counts as two lines here, the second of them empty.
            throw std::runtime_error(Str("DataTable Analysis Error: 错误位置：", m_phase, " 行:", m_line / 2, " 列：",
                                         m_column, " key:->", m_key, "<- PropertyName：->", m_property, "<-\n",
                                         failure.what()));
        }
    }

private:
    void ReadLine(std::string_view line) {
        if (m_line == 0) {
            for (std::string_view cell : DataTable::ConvertStringArray(line))
                if (!cell.empty()) m_table.TableKeys.emplace_back(cell);
            m_table.m_textKeys = m_table.TableKeys;
            return;
        }
        if (line.empty()) return;
        const std::vector<std::string_view> cells = DataTable::ConvertStringArray(line);
        m_key = cells[0];
        if (m_inHeader && m_key == NoteTitle)
            ReadHeader("解析注释", cells, 0, [](auto& column, std::string_view cell) { column.note = cell; });
        else if (m_inHeader && m_key == DefaultTitle)
            ReadHeader("解析默认值", cells, 0, [](auto& column, std::string_view cell) { column.otherwise = cell; });
        else if (m_inHeader && m_key == TypeTitle)
            ReadHeader("解析类型", cells, 1, ReadType);
        else
            ReadRow(line, cells);
    }

    template<class Set>
    void ReadHeader(std::string_view phase, const std::vector<std::string_view>& cells, size_t first, Set set) {
        m_phase = phase;
        // A second such line replaces the first.
        size_t& given = m_given[phase];
        for (size_t i = 0; i < given; ++i) set(m_table.Column(m_table.TableKeys[i]), "");
        given = std::min(cells.size(), m_table.TableKeys.size());
        for (m_column = first; m_column < given; ++m_column) {
            m_property = m_table.TableKeys[m_column];
            if (!cells[m_column].empty()) set(m_table.Column(m_property), cells[m_column]);
        }
    }

    /// "IntArray[,]", "Enum|Season", "String&Prefab"
    static void ReadType(DataTable::ColumnFacts& column, std::string_view cell) {
        column.type = FieldType::String;
        column.assetType = DataFieldAssetType::Data;
        column.enumType = column.splits = "";
        if (cell.empty()) return;
        const auto cut = [&cell](char mark) { // what follows the mark, off the cell
            const size_t at = cell.find(mark);
            const std::string_view rest = at == cell.npos ? "" : cell.substr(at + 1);
            cell = cell.substr(0, at);
            return rest;
        };
        const auto named = [](auto& value, std::string_view name) {
            const auto found = EnumByName<std::remove_reference_t<decltype(value)>>(name);
            if (!found) throw std::runtime_error(Str("AnalysisFieldType Exception: ", name, "\nthere is no such kind"));
            value = *found;
        };
        if (const std::string_view assetType = cut('&'); !assetType.empty()) named(column.assetType, assetType);
        column.enumType = cut('|');
        column.splits = cut('[');
        std::erase(column.splits, ']');
        named(column.type, cell);
    }

    void ReadRow(std::string_view line, const std::vector<std::string_view>& cells) {
        m_phase = "解析正文";
        m_inHeader = false;
        const std::vector<std::string>& keys = m_table.TableKeys;
        m_column = std::min(cells.size(), keys.size());
        if (!keys.empty()) m_property = keys[std::min(m_column, keys.size() - 1)];
        if (m_column < keys.size()) throw std::runtime_error(Str("the line has only ", cells.size(), " cells"));
        if (keys.empty() || m_key.empty())
            throw std::runtime_error("Add SingleData fail! The dataTable dont have MainKey!");
        m_table.AddRow(std::string(m_key), {.line = line});
    }

    DataTable& m_table;
    std::string_view m_phase = "解析Key";
    size_t m_line = 0, m_column = 0;
    std::string_view m_key, m_property;
    bool m_inHeader = true;
    std::map<std::string_view, size_t> m_given; // by phase: the cells of its last line
};

std::shared_ptr<DataTable> DataTable::Analysis(std::string_view text) {
    auto table = std::make_shared<DataTable>();
    const auto lines = std::ranges::count(text, '\n');
    table->TableIDs.reserve(lines);
    table->m_rows.reserve(lines);
    table->m_text = text;
    DataTableReader(*table).Read(table->m_text);
    size_t defaults = 0;
    for (const auto& [key, column] : table->m_columns) defaults += column.otherwise.size();
    if (defaults * table->TableIDs.size() > MostRepeated)
        throw std::runtime_error("its rows repeat too long a default");
    return table;
}

std::string DataTable::Serialize(const DataTable& table) {
    std::string text;
    const auto line = [&](std::string_view title, auto cellOf) {
        for (size_t i = 0; i < table.TableKeys.size(); ++i) {
            if (i > 0) text += Tab;
            text += i == 0 && !title.empty() ? std::string(title) : cellOf(table.TableKeys[i]);
        }
        text += "\r\n";
    };
    line("", [](const std::string& key) { return key; });
    line(TypeTitle, [&](const std::string& key) {
        const ColumnFacts& column = table.Find(key);
        std::string cell(EnumName(column.type));
        if (!column.splits.empty()) cell += "[" + column.splits + "]";
        if (!column.enumType.empty()) cell += "|" + column.enumType;
        if (column.assetType != DataFieldAssetType::Data) cell += Str("&", EnumName(column.assetType));
        return cell;
    });
    line(NoteTitle, [&](const std::string& key) { return table.GetNote(key); });
    line(DefaultTitle, [&](const std::string& key) { return table.GetDefault(key); });
    for (const std::string& id : table.TableIDs) {
        const SingleData& row = *table.GetLineFromKey(id);
        line("", [&](const std::string& key) {
            const auto cell = row.cells.find(key);
            const bool isDefault =
                key != table.TableKeys[0] && cell != row.cells.end() && cell->second == table.GetDefault(key);
            return cell == row.cells.end() || isDefault ? "" : cell->second;
        });
    }
    return text;
}
