#pragma once
#include <functional>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

/// How a text file spells its characters.
enum class TextEncoding { UTF8, UTF16LE, UTF16BE, Default };

/// Folders, names of files, and walks over many of them. What fails throws, unless the name says "Safe".
class FileTool {
public:
    /// With the folders above it.
    static void CreatPath(const std::string& path);
    /// The folder that a file is to stand in.
    static void CreatFilePath(const std::string& filepath);

    // Pieces of a path. An extension begins at the last dot of the name.
    static std::string GetFileNameByPath(std::string_view path);
    static std::string GetUpperPath(std::string_view path);
    static std::string GetExpandName(std::string_view name);
    static std::string RemoveExpandName(std::string_view name);

    /// The folders directly in one, sorted.
    static std::vector<std::string> GetFolders(const std::string& path);

    /// Moves the file when there is one.
    static void ChangeFileName(const std::string& path, const std::string& newName);
    /// Empties the folder.
    static void DeleteDirectory(const std::string& path);
    static void SafeDeleteDirectory(const std::string& path);
    /// Existing files are an error, or stay as they are.
    static void CopyDirectory(const std::string& sourcePath, const std::string& destinationPath);
    static void SafeCopyDirectory(const std::string& sourcePath, const std::string& destinationPath);

    /// Calls for every file below the folder that has the extension (without its dot), a folder's own files first. What
    /// the call throws is logged.
    static void RecursionFileExecute(const std::string& path, std::optional<std::string_view> expandName,
                                     const std::function<void(const std::string& file)>& handle);
    /// The paths of these files. An empty list of extensions means names without a dot, none means all.
    static std::vector<std::string> GetAllFileNamesByPath(const std::string& path,
                                                          const std::optional<std::vector<std::string>>& expandNames);
    static bool ExpandFilter(std::string_view name, const std::optional<std::vector<std::string>>& expandNames);

    static TextEncoding GetEncodingType(std::string_view bytes);
    static TextEncoding GetEncodingTypeOfFile(const std::string& fileName);
    /// Throws for a text that ends in the middle of a character.
    static bool IsUTF8Bytes(std::string_view data);
    /// Writes the text anew, over the source when no other file is named.
    static void ConvertFileEncoding(const std::string& sourceFile, const std::string& destFile, TextEncoding target);
};
