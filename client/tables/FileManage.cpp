/*
 * Reads tables from the game's assets or from a folder as text or cells, and writes cells to a
 * folder. Both cell readers go through GetText, so a missing table comes out as no lines.
 */
#include "client/tables/FileManage.h"
#include "client/tables/StringPlus.h"
#include "client/tables/TableLines.h"
#include "engine/assets/Assets.h"
#include "engine/device/Files.h"
#include "engine/object/Log.h"

std::optional<std::string> FileManage::GetText(const std::string& path, DirectoryType type,
                                               const std::string& extension) {
    std::optional<std::string> text;
    // Assets are looked up by the bare path; the extension belongs only to files in a folder.
    if (type == DirectoryType::Resources) text = Assets::FindText(path);
    if (type == DirectoryType::Assets) text = Files::Read(path + extension);
    // This is the UTF-8 byte order mark, which would otherwise become part of the first cell.
    if (text && text->starts_with("\xEF\xBB\xBF")) text->erase(0, 3);
    if (!text && type != DirectoryType::All) Log::Warning("文件:\"", path, "\"不存在");
    return text;
}

namespace {
std::vector<FileManage::Cells> CellsOf(const std::optional<std::string>& text) {
    std::vector<FileManage::Cells> lines;
    if (!text) return lines;
    for (const TableLine& line : TableLines(*text)) {
        const std::vector<std::string_view> cells = StringPlus::SplitDelimiter(',', line.text);
        // Copies the cells, because the views point into a text that is gone once the caller
        // returns.
        lines.emplace_back(cells.begin(), cells.end());
    }
    return lines;
}
}

std::vector<FileManage::Cells> FileManage::GetCSV(const std::string& path, DirectoryType type) {
    return CellsOf(GetText(path, type));
}
std::vector<FileManage::Cells> FileManage::GetTxt(const std::string& path, DirectoryType type) {
    return CellsOf(GetText(path, type, ".txt"));
}

void FileManage::SetCSV(const std::string& path, const std::vector<Cells>& lines, DirectoryType type) {
    if (type == DirectoryType::Resources) Log::Error("暂时没写这方面的方法");
    if (type != DirectoryType::Assets) return;
    std::string text;
    for (const Cells& cells : lines) text += Str(text.empty() ? "" : "\r\n", StringPlus::SpliceDelimiter(',', cells));
    Files::Write(path + ".csv", text);
}
