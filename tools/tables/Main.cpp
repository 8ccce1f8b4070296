// tables SCHEMA FOLDER: writes the row classes of all tables into the folder. What is up to date keeps its time, so
// that a changed table compiles again only where it is used.
#include "engine/device/Files.h"
#include "engine/object/Str.h"
#include "tools/tables/GenerateClassFiles.h"
#include <cstdio>
#include <stdexcept>

namespace {
void Update(const std::string& path, const std::string& text) {
    if (Files::Read(path) != text) Files::Write(path, text);
}

void Run(const std::string& schemaPath, const std::string& folder) {
    const std::optional<std::string> schema = Files::Read(schemaPath);
    if (!schema) throw std::runtime_error("there is no such file");
    std::string sources;
    const std::vector<RowClass> rows = GenerateClassFiles::ReadSchema(*schema);
    for (const RowClass& row : rows) {
        Update(Str(folder, "/", row.table, ".h"), GenerateClassFiles::Header(row));
        sources += GenerateClassFiles::Source(row);
    }
    Update(folder + "/Tables.cpp", sources + GenerateClassFiles::List(rows));
}
}

int main(int count, char** arguments) {
    if (count != 3) {
        std::fprintf(stderr, "usage: table_rows SCHEMA FOLDER\n");
        return 2;
    }
    try {
        Run(arguments[1], arguments[2]);
    } catch (const std::exception& failure) {
        std::fprintf(stderr, "%s: error: %s\n", arguments[1], failure.what());
        return 1;
    }
}
