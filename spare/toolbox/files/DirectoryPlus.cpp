#include "spare/toolbox/files/DirectoryPlus.h"
#include "engine/device/Desktop.h"
#include "engine/device/Files.h"
#include "engine/object/Log.h"
#include <algorithm>
#include <filesystem>

namespace fs = std::filesystem;

void DirectoryPlus::AddDirectory(std::string path, const std::vector<std::string>& chain) {
    for (const std::string& name : chain) path += "/" + name;
    Files::CreateFolder(path);
}

std::vector<FileData> DirectoryPlus::GetTypes(const std::string& path, std::string_view extension) {
    std::vector<FileData> found;
    if (!Files::IsFolder(path)) return found;
    const std::vector<std::string> files = Files::ListAll(path);
    Log::Info("文件数量____", files.size());
    for (const std::string& file : files) {
        const std::string name = file.substr(file.rfind('/') + 1);
        if (name.ends_with("." + std::string(extension)))
            found.push_back({name.substr(0, name.rfind('.')), std::string(extension), path + "/" + file});
    }
    return found;
}

std::vector<FileData> DirectoryPlus::GetTypes(DirectoryType folder, std::string_view extension,
                                              const std::string& path) {
    if (folder == DirectoryType::All) return GetTypes(path, extension);
    std::vector<FileData> found;
    for (const std::string& directory : GetDirectorys(folder == DirectoryType::Assets ? "Assets" : "Resources", path))
        std::ranges::move(GetTypes(directory, extension), std::back_inserter(found));
    return found;
}

std::vector<std::string> DirectoryPlus::GetDirectorys(std::string_view name, const std::string& path) {
    std::vector<std::string> found;
    for (const fs::directory_entry& entry : fs::recursive_directory_iterator(path)) {
        if (!entry.is_directory()) continue;
        Log::Info(entry.path().string());
        if (entry.path().filename() == name) found.push_back(entry.path().string());
    }
    std::ranges::sort(found);
    return found;
}

void DirectoryPlus::OpenFolder(const std::string& path) {
    AddDirectory(path);
    Desktop::OpenFolder(path);
}
