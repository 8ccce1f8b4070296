#pragma once
#include <span>
#include <string>
#include <string_view>
#include <vector>

/// A row class in the making: what the header lines of its table say.
struct RowClass {
    struct Field {
        std::string name, comment, type; // without a name, the class steps over the column
    };
    std::string table;
    std::vector<Field> fields;
    std::string idKey, nameKey; // fields that look-ups go by instead of `Id` and `E_name`
};

/// Makes the row classes of config tables, from the schema or from the header lines of a table file.
class GenerateClassFiles {
public:
    using Cells = std::vector<std::string>;

    /// Writes the class of the table file `path`/`name`.csv into the folder `savePath`: a header and a source.
    static void CreatCSClass(const std::string& path, const std::string& name, const std::string& savePath);

    /// A class for each line. Errors name the line.
    static std::vector<RowClass> ReadSchema(std::string_view schema);
    /// From the first four lines of a table file: names, comments, types, and one that nobody reads.
    static RowClass ReadHeader(const std::string& name, std::span<const Cells> lines);

    static std::string Header(const RowClass& row);
    static std::string Source(const RowClass& row);
    /// What `AllTables` answers.
    static std::string List(std::span<const RowClass> rows);
};
