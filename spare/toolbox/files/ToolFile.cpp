#include "spare/toolbox/files/ToolFile.h"
#include "client/toolbox/files/MD5Utils.h"
#include "engine/device/Files.h"
#include "engine/device/Folders.h"
#include "engine/object/Log.h"
#include "spare/toolbox/files/FileUtils.h"
#include <algorithm>
#include <filesystem>

namespace fs = std::filesystem;

namespace {
constexpr std::string_view Assets = "Assets";

std::string Replace(std::string_view path, char from, char to) {
    std::string replaced(path);
    std::ranges::replace(replaced, from, to);
    return replaced;
}
}

std::string ToolFile::ToUnixPath(std::string_view fullPath) { return Replace(fullPath, '\\', '/'); }
std::string ToolFile::ToWindowPath(std::string_view path) { return Replace(path, '/', '\\'); }

std::string ToolFile::AssetToFullPath(std::string_view asstPath) {
    const bool isInAssets = asstPath.starts_with("Assets/");
    return isInAssets ? Str(Folders::Package(), asstPath.substr(Assets.size())) : std::string(asstPath);
}
std::string ToolFile::ToAssetPath(std::string_view fullPath) {
    const std::string folder = Folders::Package();
    return fullPath.starts_with(folder) ? Str(Assets, fullPath.substr(folder.size())) : std::string(fullPath);
}

bool ToolFile::IsExtension(std::string_view filePath, Extensions extensions) {
    return std::ranges::any_of(extensions,
                               [path = Lower(filePath)](std::string_view one) { return path.ends_with(Lower(one)); });
}

void ToolFile::CreateDirectory(const std::string& directoryName, bool removeAll) {
    if (removeAll) Files::Delete(directoryName);
    Files::CreateFolder(directoryName);
}

void ToolFile::DeleteFile(const std::string& filePath) { fs::remove(filePath); }

void ToolFile::RenameFile(const std::string& srcFilePath, const std::string& destFilePath) {
    if (Files::Exists(srcFilePath))
        fs::rename(srcFilePath, destFilePath);
    else
        Log::Warning("srcFile not found ", srcFilePath);
}

void ToolFile::RemoveEmptyDirectory(const std::string& directoryPat) {
    std::vector<fs::path> folders;
    for (const fs::directory_entry& entry : fs::recursive_directory_iterator(directoryPat))
        if (entry.is_directory()) folders.push_back(entry.path());
    for (const fs::path& folder : folders)
        if (fs::is_empty(folder)) fs::remove(folder);
}

std::string ToolFile::ReadAllText(const std::string& path) { return Files::Read(path).value_or(""); }

void ToolFile::ReadAllLine(const std::string& path, std::vector<std::string>& result) {
    for (std::string& line : FileUtils::LoadTextFileLineByPath(path).value_or(std::vector<std::string>{}))
        result.push_back(std::move(line));
}

void ToolFile::WriteAllTextToFile(const std::string& path, std::string_view contents) { Files::Write(path, contents); }

void ToolFile::CopyAllFiles(const std::string& srcPath, const std::string& destPath, bool isChildDir,
                            Extensions extension) {
    std::string base = ToUnixPath(srcPath);
    if (base.ends_with('/')) base.pop_back();
    std::string target = destPath;
    if (isChildDir) {
        target += "/" + FileTool::GetFileNameByPath(base);
        if (std::error_code ignored; fs::equivalent(base, target, ignored)) return; // or it would delete the source
        CreateDirectory(target, true);
    }
    for (const std::string& file : Files::ListAll(base)) {
        if (!extension.empty() && !IsExtension(file, extension)) continue;
        const std::string copy = target + "/" + file;
        Files::Write(copy, Files::Read(base + "/" + file).value()); // whole or not at all
        if (copy.ends_with(".lua")) ConvertEncoding(copy, TextEncoding::UTF8);
    }
}

void ToolFile::GetAllFilesExcept(const std::string& filePath, std::vector<std::string>& filesList,
                                 Extensions exceptExtension) {
    for (const std::string& file : Files::ListAll(filePath)) {
        if (IsExtension(file, exceptExtension)) continue;
        const std::string path = filePath + (filePath.ends_with('/') ? "" : "/") + file;
        if (std::ranges::find(filesList, path) == filesList.end())
            filesList.push_back(path);
        else
            Log::Warning(path, "is exist");
    }
}

std::string ToolFile::GetFileMD5(const std::string& filePath) {
    try {
        if (const std::optional<std::string> bytes = Files::Read(filePath)) return MD5Utils::GetMD5FromString(*bytes);
        throw std::runtime_error("it is missing");
    } catch (const std::exception& failure) {
        Log::Error("read md5 file error : ", filePath, " e: ", failure.what());
        return "";
    }
}
