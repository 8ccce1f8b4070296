#pragma once
#include "client/values/ParseTool.h"
#include <unordered_map>

class DataTable;

/// What the texts of a column mean; for editors.
enum class DataFieldAssetType : int32_t { Data = 0, LocalizedLanguage = 1, Prefab = 2, TableKey = 3, Texture = 4 };
DESCRIBE_ENUM(DataFieldAssetType, Data, LocalizedLanguage, Prefab, TableKey, Texture)

/// A row of a `DataTable`. An empty cell reads as its column's default. A cell that has neither, or that spells no
/// value of the wanted kind, throws and names the table, the column and the row.
class SingleData {
public:
    std::map<std::string, std::string, std::less<>> cells; // by column, without the empty ones
    std::string m_SingleDataKey;                           // the cell of the first column
    const DataTable* data = nullptr;                       // that holds this row

    template<class T> T Get(std::string_view key) const {
        const std::string* content = nullptr;
        try {
            content = &Content(key, IsWhole<T>);
            if constexpr (std::is_enum_v<T>) {
                if (const std::optional<T> value = EnumByName<T>(*content)) return *value;
                throw std::runtime_error(Str("\"", *content, "\" is no name of this kind"));
            } else {
                return ParseTool::Get<T>(*content);
            }
        } catch (const std::exception& failure) {
            Fail(FieldTypeOf<T>.value_or(FieldType::Enum), key, content, failure.what());
        }
    }
    /// An array as its column declares it, see `ParseTool::String2Array`.
    Value GetArray(std::string_view key) const;

private:
    template<class T>
    static constexpr bool IsWhole = std::is_same_v<T, int32_t> || std::is_same_v<T, std::vector<int32_t>>;
    const std::string& Content(std::string_view key, bool isWhole) const;
    [[noreturn]] void Fail(std::optional<FieldType> getter, std::string_view key, const std::string* content,
                           std::string_view failure) const;
};

/// A small table of the client's own: lines of cells parted by tabs, under a line with the columns' keys. Below that
/// may stand the lines "type", "default" and "note". The first column names the rows.
///
///     key     count   look
///     type    Int     Enum|Season&Prefab
///     default 1
///     moon            Autumn
class DataTable {
public:
    std::string m_tableName;
    std::vector<std::string> TableKeys, TableIDs; // columns and rows, in the file's order

    static std::shared_ptr<DataTable> Analysis(std::string_view text);
    static std::string Serialize(const DataTable& table);
    /// The cells of a line. A tab between double quotes parts nothing, and the quotes stay.
    static std::vector<std::string_view> ConvertStringArray(std::string_view line);

    DataTable() = default;
    DataTable(const DataTable&) = delete; // its rows know where it is
    DataTable& operator=(const DataTable&) = delete;

    /// The row, or null.
    const SingleData* GetLineFromKey(std::string_view key) const { return FindRow(key); }
    void AddData(SingleData row);
    /// Adds the row, or puts it in the place of the one with its key.
    void SetData(SingleData row);
    void RemoveData(std::string_view key);

    FieldType GetFieldType(std::string_view key) const { return Find(key).type; }
    const std::string& GetEnumType(std::string_view key) const { return Find(key).enumType; }
    const std::string& GetArraySplitFormat(std::string_view key) const { return Find(key).splits; }
    const std::string& GetDefault(std::string_view key) const { return Find(key).otherwise; } // empty: there is none
    const std::string& GetNote(std::string_view key) const { return Find(key).note; }
    /// The first column stays a text.
    void SetFieldType(std::string_view key, FieldType type, std::string_view enumType = "");
    void SetAssetTypes(std::string_view key, DataFieldAssetType type) { Column(key).assetType = type; }
    void SetDefault(std::string_view key, std::string_view text) { Column(key).otherwise = text; }
    void SetNote(std::string_view key, std::string_view text) { Column(key).note = text; }

private:
    friend class DataTableReader;
    struct ColumnFacts {
        std::string otherwise, note;
        FieldType type = FieldType::String;
        std::string enumType, splits;
        DataFieldAssetType assetType = DataFieldAssetType::Data;
    };
    /// Few rows of a long table are ever asked for. A line is made into cells when its row is.
    struct Row {
        std::string_view line;
        std::unique_ptr<SingleData> data;
    };
    struct Hash : std::hash<std::string_view> {
        using is_transparent = void;
    };
    const ColumnFacts& Find(std::string_view key) const;
    ColumnFacts& Column(std::string_view key);
    void AddRow(std::string key, Row row);
    SingleData* FindRow(std::string_view key) const;

    std::map<std::string, ColumnFacts, std::less<>> m_columns;
    std::string m_text;                  // that lines are parts of
    std::vector<std::string> m_textKeys; // its columns
    mutable std::unordered_map<std::string, Row, Hash, std::equal_to<>> m_rows;
};
