#pragma once
#include "client/tables/FileManage.h"

/// A file that was found.
struct FileData {
    std::string name; // without the extension
    std::string type; // the extension, without its dot
    std::string path; // the whole path
};

/// Folders and the files below them, for tools.
class DirectoryPlus {
public:
    /// Makes the folder, and in it the chain of folders "a/b/c".
    static void AddDirectory(std::string path, const std::vector<std::string>& chain = {});
    /// All files with the extension below the path; none when there is no such folder.
    static std::vector<FileData> GetTypes(const std::string& path, std::string_view extension);
    /// Only those below folders of that name; `All` means everywhere.
    static std::vector<FileData> GetTypes(DirectoryType folder, std::string_view extension, const std::string& path);
    /// All folders of exactly that name below the path, at any depth.
    static std::vector<std::string> GetDirectorys(std::string_view name, const std::string& path);
    /// Shows the folder to the developer, and makes it when it is missing.
    static void OpenFolder(const std::string& path);
};
