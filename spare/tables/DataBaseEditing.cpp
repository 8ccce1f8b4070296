#include "spare/tables/DataBaseEditing.h"
#include "client/tables/TableType.h"
#include "engine/device/Files.h"
#include "engine/object/Str.h"
#include <algorithm>
#include <stdexcept>

namespace {
std::string In(std::string_view folder, std::string_view name) {
    return folder.empty() ? std::string(name) : Str(folder, "/", name);
}

/// The row's cells, all of which can stand in one line.
FileManage::Cells LineOf(const CSVDataBase& row) {
    try {
        FileManage::Cells cells = row.Get();
        if (cells[0].empty()) cells[0] += '0'; // a line that begins with a comma does not count
        for (const std::string& cell : cells)
            if (cell.find_first_of(",\r\n") != cell.npos)
                throw std::runtime_error(Str("no text may hold a comma or a line break, as in \"", cell, "\""));
        return cells;
    } catch (const std::exception& failure) {
        throw std::runtime_error(
            Str("row ", row.Id, " of the table \"", row.Type().name, "\" cannot be saved: ", failure.what()));
    }
}
}

std::vector<FileManage::Cells> DataBasePlus::GetCSV(std::string_view path, std::string_view name, DirectoryType place) {
    return FileManage::GetCSV(In(path, name), place);
}
void DataBasePlus::SetCSV(std::string_view path, std::string_view name, const std::vector<Cells>& lines,
                          DirectoryType place) {
    FileManage::SetCSV(In(path, name), lines, place);
}
void DataBasePlus::SetBackUpCSV(std::string_view path, std::string_view name, const std::vector<Cells>& lines,
                                DirectoryType place) {
    FileManage::SetCSV(In(path, Str("BackUp/", name, "BackUp")), lines, place);
}
std::vector<FileManage::Cells> DataBasePlus::GetBackUpCSV(std::string_view path, std::string_view name,
                                                          DirectoryType place) {
    return FileManage::GetCSV(In(path, Str("BackUp/", name)), place);
}

void DataBasePlus::detail::Save(const TableType& type, std::span<const CSVDataBase* const> rows, std::string_view path,
                                std::string_view name, DirectoryType place) {
    if (name.empty()) name = type.name;
    std::vector<Cells> lines;
    for (const CSVDataBase* row : rows) lines.push_back(LineOf(*row));

    std::vector<Cells> header = type.HeaderLines();
    if (place != DirectoryType::Assets || Files::Exists(In(path, name) + ".csv")) {
        const std::vector<Cells> before = GetCSV(path, name, place);
        SetBackUpCSV(path, name, before, place);
        std::copy_n(before.begin(), std::min(before.size(), header.size()), header.begin());
    }
    lines.insert(lines.begin(), header.begin(), header.end());
    SetCSV(path, name, lines, place);
}

int32_t DataBasePlus::detail::FirstFree(const std::set<int32_t>& taken, int32_t from) {
    while (taken.contains(from)) ++from;
    return from;
}
