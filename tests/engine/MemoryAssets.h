#pragma once
#include "engine/assets/Assets.h"
#include <map>

/// Assets that exist only in a test: paths with what they hold.
class MemoryAssets {
public:
    using Files = std::map<std::string, std::string, std::less<>>;

    MemoryAssets(std::initializer_list<Files::value_type> files = {}) { Set(files); }
    ~MemoryAssets() { Assets::SetSource(nullptr); }
    MemoryAssets(const MemoryAssets&) = delete;
    MemoryAssets& operator=(const MemoryAssets&) = delete;

    void Set(Files files) { Assets::SetSource(std::make_shared<Source>(std::move(files))); }

private:
    struct Source : AssetSource {
        explicit Source(Files files) : files(std::move(files)) {}
        std::optional<std::string> Read(std::string_view path) const override {
            const auto found = files.find(path);
            return found == files.end() ? std::nullopt : std::optional(found->second);
        }
        std::vector<std::string> Paths() const override {
            std::vector<std::string> paths;
            for (const auto& [path, bytes] : files) paths.push_back(path);
            return paths;
        }
        const Files files;
    };
};
