#include "engine/assets/FolderSource.h"
#include "engine/device/Files.h"
#include "engine/object/Str.h"
#include <algorithm>

std::optional<std::string> FolderSource::Read(std::string_view path) const {
    for (const std::string& folder : m_folders)
        if (std::optional<std::string> bytes = Files::Read(Str(folder, "/", path))) return bytes;
    return std::nullopt;
}

std::vector<std::string> FolderSource::Paths() const {
    std::vector<std::string> paths;
    for (const std::string& folder : m_folders)
        for (std::string& path : Files::ListAll(folder)) paths.push_back(std::move(path));
    std::ranges::sort(paths);
    const auto twice = std::ranges::unique(paths);
    paths.erase(twice.begin(), twice.end());
    return paths;
}
