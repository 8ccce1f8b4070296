#pragma once
#include <optional>
#include <string>
#include <vector>

/// Where a table lies.
enum class DirectoryType {
    Assets = 0,    // in a folder of table files: for tools
    Resources = 1, // among the game's assets
    All = 2        // nowhere
};

/// Table files as texts and cells. A path has no extension.
class FileManage {
public:
    using Cells = std::vector<std::string>;

    /// None, after a warning, when there is no such table.
    static std::optional<std::string> GetText(const std::string& path, DirectoryType type,
                                              const std::string& extension = ".csv");
    static std::vector<Cells> GetCSV(const std::string& path, DirectoryType type);
    static std::vector<Cells> GetTxt(const std::string& path, DirectoryType type);
    /// Replaces the file whole or not at all.
    static void SetCSV(const std::string& path, const std::vector<Cells>& lines, DirectoryType type);
};
