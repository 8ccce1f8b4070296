#pragma once
#include "spare/toolbox/files/FileTool.h"

/// Files and paths for the bundle module and its tools. What fails throws.
class ToolFile {
public:
    using Extensions = std::span<const std::string_view>;

    // Between the two ways to write a path.
    static std::string ToUnixPath(std::string_view fullPath);
    static std::string ToWindowPath(std::string_view path);
    // Between a path in the project, which begins with "Assets/", and the same file's full one.
    static std::string AssetToFullPath(std::string_view asstPath);
    static std::string ToAssetPath(std::string_view fullPath);
    static std::string RemoveExtension(std::string_view path) { return FileTool::RemoveExpandName(path); }
    /// Whatever the case.
    static bool IsExtension(std::string_view filePath, Extensions extensions);

    static void CreateDirectory(const std::string& directoryName, bool removeAll = false);
    static void CreateFilePath(const std::string& filePath) { FileTool::CreatFilePath(filePath); }
    static void DeleteFile(const std::string& filePath);
    static void RenameFile(const std::string& srcFilePath, const std::string& destFilePath);
    /// In one pass: a folder that becomes empty by it may stay.
    static void RemoveEmptyDirectory(const std::string& directoryPat);

    /// Empty when there is no such file.
    static std::string ReadAllText(const std::string& path);
    static void ReadAllLine(const std::string& path, std::vector<std::string>& result);
    /// Replaces the file whole or not at all.
    static void WriteAllTextToFile(const std::string& path, std::string_view contents);
    static void ConvertEncoding(const std::string& sourceFile, TextEncoding targetEncoding,
                                const std::string& destFile = "") {
        FileTool::ConvertFileEncoding(sourceFile, destFile, targetEncoding);
    }

    /// Copies all files below a folder, or the folder itself with them. No extensions means all files.
    static void CopyAllFiles(const std::string& srcPath, const std::string& destPath, bool isChildDir,
                             Extensions extension = {});
    static void GetAllFilesExcept(const std::string& filePath, std::vector<std::string>& filesList,
                                  Extensions exceptExtension);

    /// In 32 capital digits; empty, after a line in the log, when the file can't be read.
    static std::string GetFileMD5(const std::string& filePath);
};
