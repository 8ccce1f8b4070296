#include "bench/Figure.h"
#include "client/tables/TableType.h"
#include "engine/assets/FolderSource.h"
#include "spare/tables/DataBaseEditing.h"
#include "tables/character_level_up.h"
#include "tests/engine/Scratch.h"

// What config tables cost: all of them at once, a second look-up, and one that is far larger than any.

namespace {
/// A table whose every cell holds something, with ids from 1 on, as the table writer saves it.
void Write(const TableType& type, int count, const std::string& folder) {
    const std::map<std::string_view, std::string_view> cells = {
        {"int", "-7"},         {"uint", "4000000"},       {"long", "9000000000000000001"},
        {"float", "0.1"},      {"bool", "True"},          {"string", "月下孤岛"},
        {"Vec2", "0~-1.5"},    {"Vec3", "0.29~100~2.17"}, {"List~int", "5&6"},
        {"List~string", "a&b"}};
    std::vector<std::string_view> line;
    const std::vector<DataBasePlus::Cells> header = type.HeaderLines();
    for (const std::string& word : header[2]) line.push_back(cells.at(word));

    std::vector<std::unique_ptr<CSVDataBase>> rows;
    std::vector<const CSVDataBase*> saved;
    for (int i = 1; i <= count; ++i) {
        rows.push_back(type.make());
        rows.back()->Set(line);
        (*rows.back()).*type.idField = i;
        saved.push_back(rows.back().get());
    }
    DataBasePlus::detail::Save(type, saved, folder, "", DirectoryType::Assets);
}

void UseFolder(const std::string& folder) {
    Assets::SetSource(std::make_shared<FolderSource>(std::vector<std::string>{folder}));
}
}

int main() {
    const Scratch scratch;
    for (const TableType* type : AllTables()) Write(*type, 100, scratch / "all");
    Report("reading 141 tables of 100 rows", Milliseconds([&] {
               UseFolder(scratch / "all");
               for (const TableType* type : AllTables()) DataBasePlus::detail::Read(*type, "", "", {});
           }),
           50, "ms");
    Report("a thousand look-ups of tables that were read", Milliseconds([] {
               for (int i = 0; i < 1000; ++i) DataBasePlus::GetDicInt<character_level_upCSVData>("");
           }),
           1, "ms");

    Write(character_level_upCSVData::Table, 100'000, scratch / "large");
    Report("reading 100,000 rows of ten numbers", Milliseconds([&] {
               UseFolder(scratch / "large");
               DataBasePlus::GetDicInt<character_level_upCSVData>("");
           }),
           200, "ms");
    return s_figuresOver > 0;
}
