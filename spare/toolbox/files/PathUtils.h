#pragma once
#include <string>
#include <string_view>
#include <vector>

/// Folders that files may be asked for in.
enum class SpecialPathType { Resources = 0, Persistent = 1, PackageAssets = 2 };

/// Cuts paths and lists folders.
class PathUtils {
public:
    static std::string GetSpecialPath(std::string_view assetPath, SpecialPathType type);
    /// As this system writes it, without empty parts: "a//b/" becomes "a/b".
    static std::string CreatePlatformPath(std::string_view path);
    static std::string RemoveExtension(std::string_view path);
    /// Also understands paths with "\".
    static std::string GetFileName(std::string_view path);
    /// The part before or after a folder that the path leads through; the whole path when it doesn't.
    static std::string CutPath(std::string_view fullPath, std::string_view cutFolderName, bool returnLatterPart = true,
                               bool includeCutFolderName = false);
    static std::vector<std::string> RemovePathWithEnds(std::vector<std::string> paths,
                                                       const std::vector<std::string>& endsWith);

    /// The files of a folder, those in the folders below it first. Extensions have their dot; none of them means all.
    static std::vector<std::string> GetDirectoryFilePath(const std::string& path,
                                                         const std::vector<std::string>& endsWith = {},
                                                         bool isIncludeChildFolder = true);
    static std::vector<std::string> GetDirectoryFileNames(const std::string& path,
                                                          const std::vector<std::string>& endsWith = {},
                                                          bool isNeedExtension = true,
                                                          bool isIncludeChildFolder = true);
    static std::vector<std::string> GetDirectorys(const std::string& path, bool isIncludeChildFolder = true);
};
