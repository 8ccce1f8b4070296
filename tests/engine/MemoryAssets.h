#pragma once
#include "engine/assets/Assets.h"
#include <map>

/// Files that exist only in a test: paths with what they hold.
struct MemorySource : AssetSource {
    using Files = std::map<std::string, std::string, std::less<>>;

    explicit MemorySource(Files files) : files(std::move(files)) {}
    std::optional<std::string> Read(std::string_view path) const override {
        const auto found = files.find(path);
        return found == files.end() ? std::nullopt : std::optional(found->second);
    }
    std::vector<std::string> Paths() const override {
        std::vector<std::string> paths;
        for (const auto& [path, bytes] : files) paths.push_back(path);
        return paths;
    }
    Files files;
};

/// Makes such files all the assets that there are, for the length of a test.
class MemoryAssets {
public:
    MemoryAssets(std::initializer_list<MemorySource::Files::value_type> files = {}) { Set(files); }
    ~MemoryAssets() { Assets::SetSource(nullptr); }
    MemoryAssets(const MemoryAssets&) = delete;
    MemoryAssets& operator=(const MemoryAssets&) = delete;

    void Set(MemorySource::Files files) { Assets::SetSource(std::make_shared<MemorySource>(std::move(files))); }
};
