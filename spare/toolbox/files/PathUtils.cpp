#include "spare/toolbox/files/PathUtils.h"
#include "client/files/PathTool.h"
#include "engine/device/Files.h"
#include "engine/device/Folders.h"
#include "engine/object/Log.h"
#include "spare/toolbox/files/FileTool.h"
#include <algorithm>

namespace {
std::string WithSlashes(std::string_view path) {
    std::string plain(path);
    std::ranges::replace(plain, '\\', '/');
    return plain;
}

bool EndsWithOne(std::string_view path, const std::vector<std::string>& extensions) {
    return std::ranges::find(extensions, FileTool::GetExpandName(path)) != extensions.end();
}
}

std::string PathUtils::GetSpecialPath(std::string_view assetPath, SpecialPathType type) {
    switch (type) {
    case SpecialPathType::Resources: return Str(Folders::Package(), "/Resources/", assetPath);
    case SpecialPathType::Persistent: return PathTool::GetAbsolutePath(ResLoadLocation::Persistent, assetPath);
    case SpecialPathType::PackageAssets: return PathTool::GetAbsolutePath(ResLoadLocation::Streaming, assetPath);
    }
    return std::string(assetPath);
}

std::string PathUtils::CreatePlatformPath(std::string_view path) {
    std::string joined;
    for (const char c : path)
        if (c != '/' || (!joined.empty() && joined.back() != '/')) joined += c;
    if (joined.ends_with('/')) joined.pop_back();
    return joined;
}

std::string PathUtils::RemoveExtension(std::string_view path) { return FileTool::RemoveExpandName(path); }
std::string PathUtils::GetFileName(std::string_view path) { return FileTool::GetFileNameByPath(WithSlashes(path)); }

std::string PathUtils::CutPath(std::string_view fullPath, std::string_view cutFolderName, bool returnLatterPart,
                               bool includeCutFolderName) {
    const std::string path = WithSlashes(fullPath), framed = Str("/", path, "/");
    const size_t at = framed.find(Str("/", cutFolderName, "/")); // in `path` the folder begins there
    if (at == framed.npos || cutFolderName.empty()) return path;
    const size_t end = at + cutFolderName.size();
    if (returnLatterPart) return path.substr(std::min(includeCutFolderName ? at : end + 1, path.size()));
    return path.substr(0, includeCutFolderName ? end : at - (at > 0));
}

std::vector<std::string> PathUtils::RemovePathWithEnds(std::vector<std::string> paths,
                                                       const std::vector<std::string>& endsWith) {
    std::erase_if(paths, [&](const std::string& path) { return EndsWithOne(path, endsWith); });
    return paths;
}

std::vector<std::string> PathUtils::GetDirectoryFilePath(const std::string& path,
                                                         const std::vector<std::string>& endsWith,
                                                         bool isIncludeChildFolder) {
    std::vector<std::string> files;
    if (!Files::IsFolder(path)) {
        Log::Error("不存在目录：", path);
        return files;
    }
    if (isIncludeChildFolder)
        for (const std::string& folder : GetDirectorys(path, false))
            for (std::string& file : GetDirectoryFilePath(folder, endsWith)) files.push_back(std::move(file));
    for (const std::string& name : Files::List(path))
        if (endsWith.empty() || EndsWithOne(name, endsWith)) files.push_back(WithSlashes(path + "/" + name));
    return files;
}

std::vector<std::string> PathUtils::GetDirectoryFileNames(const std::string& path,
                                                          const std::vector<std::string>& endsWith,
                                                          bool isNeedExtension, bool isIncludeChildFolder) {
    std::vector<std::string> names = GetDirectoryFilePath(path, endsWith, isIncludeChildFolder);
    for (std::string& name : names) name = isNeedExtension ? GetFileName(name) : RemoveExtension(GetFileName(name));
    return names;
}

std::vector<std::string> PathUtils::GetDirectorys(const std::string& path, bool isIncludeChildFolder) {
    std::vector<std::string> folders;
    for (const std::string& folder : FileTool::GetFolders(path)) {
        folders.push_back(folder);
        if (isIncludeChildFolder)
            for (std::string& below : GetDirectorys(folder)) folders.push_back(std::move(below));
    }
    return folders;
}
