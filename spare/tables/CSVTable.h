#pragma once
#include <cstdint>
#include <map>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

/// A table of texts with named columns and no row class, as the older table bundles hold them. Each row has a whole
/// number in its first cell, which is its key.
class CSVTable {
public:
    std::string name;
    std::vector<std::string> fields;
    std::vector<std::vector<std::string>> records;

    /// A row of a table that still lives. What it lacks throws and is named.
    class RowData {
    public:
        RowData(const CSVTable& table, const std::vector<std::string>& cells) : m_table(&table), m_cells(&cells) {}
        std::string operator[](size_t column) const;
        /// By the column's name, whatever its case.
        std::string Get(std::string_view field) const;

    private:
        const CSVTable* m_table;
        const std::vector<std::string>* m_cells;
    };

    /// Learns keys and column names anew. Of several that are alike, the first counts.
    void Initialize();
    bool IsExistKey(int32_t id);
    RowData operator[](int32_t id);

private:
    std::optional<std::map<int32_t, size_t>> m_rows;
    std::map<std::string, size_t, std::less<>> m_columns;
};

/// Collects tables from a folder of comma-separated files and saves them as one bundle.
class CSVTableImporter {
public:
    /// Writes the bundle, and its SHA-1 in a file of the same name with ".sha1.txt" behind it.
    static void Save(const std::string& inputDir, const std::string& outputFilePath);
    /// Tables are named by their path in the folder, without the extension.
    static std::vector<CSVTable> BuildCSVTable(const std::string& inputDir);
    /// None for a file that is no table.
    static std::optional<CSVTable> BuildOneCSVTable(const std::string& path);

    /// Whether there is a Chinese character in the text.
    static bool Check(std::string_view text);
    /// The cells of a line. A cell in quotes may hold commas, and keeps its quotes.
    static std::vector<std::string> GetRecord(std::string_view line);
};

/// The tables of the bundle that was loaded last.
class CSVTableBundle {
public:
    /// False when there is no such file. A broken one throws. In both cases the tables before it stay.
    static bool Initialize(const std::string& inputPath);
    static void Initialize(std::span<const std::byte> bytes);
    static void Initialize(std::vector<CSVTable> tables);

    /// Null when there is none.
    static CSVTable* Load(std::string_view name);
    static std::vector<std::string> GetAllTableNames();
};
