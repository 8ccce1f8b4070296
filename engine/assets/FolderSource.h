#pragma once
#include "engine/assets/Assets.h"

/// Loose files in one folder, or in several: what the first lacks is looked for in the next.
class FolderSource : public AssetSource {
public:
    explicit FolderSource(std::vector<std::string> folders) : m_folders(std::move(folders)) {}
    std::optional<std::string> Read(std::string_view path) const override;
    std::vector<std::string> Paths() const override;

private:
    std::vector<std::string> m_folders;
};
