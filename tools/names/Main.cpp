// names FOLDER…: writes the name table of all content in these folders into the last of them.
#include "engine/assets/FolderSource.h"
#include "engine/assets/NameTable.h"
#include "engine/device/Files.h"
#include "engine/object/Str.h"
#include <cstdio>
#include <set>

namespace {
int Run(const std::vector<std::string>& folders) {
    std::vector<std::string> problems;
    std::set<std::string> seen;
    for (const std::string& folder : folders)
        for (const std::string& path : Files::ListAll(folder))
            if (!seen.insert(path).second) problems.push_back(Str(folder, "/", path, " is hidden by its twin"));

    const std::string table = NameTable::Scan(FolderSource(folders), problems).Write();
    for (const std::string& problem : problems) std::fprintf(stderr, "error: %s\n", problem.c_str());
    if (!problems.empty()) return 1;

    const std::string file = Str(folders.back(), "/", NameTable::FileName);
    if (Files::Read(file) != table) Files::Write(file, table);
    return 0;
}
}

int main(int count, char** arguments) {
    if (count < 2) {
        std::fprintf(stderr, "usage: names FOLDER...\n");
        return 2;
    }
    try {
        return Run({arguments + 1, arguments + count});
    } catch (const std::exception& failure) {
        std::fprintf(stderr, "error: %s\n", failure.what());
        return 1;
    }
}
