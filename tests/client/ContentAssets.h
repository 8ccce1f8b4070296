#pragma once
#include "engine/assets/FolderSource.h"
#include "engine/assets/NameTable.h"
#include "tests/engine/MemoryAssets.h"

/// What the game ships, and before it files that exist only in a test.
class ContentAssets {
public:
    ContentAssets(std::initializer_list<MemorySource::Files::value_type> files = {})
        : ContentAssets(MemorySource::Files(files)) {}
    explicit ContentAssets(MemorySource::Files files) { Assets::SetSource(std::make_shared<Source>(std::move(files))); }
    ~ContentAssets() { Assets::SetSource(nullptr); }
    ContentAssets(const ContentAssets&) = delete;
    ContentAssets& operator=(const ContentAssets&) = delete;

private:
    struct Source : MemorySource {
        using MemorySource::MemorySource;
        std::optional<std::string> Read(std::string_view path) const override {
            if (path == NameTable::FileName) return std::nullopt; // it lacks the test's own
            std::optional<std::string> own = MemorySource::Read(path);
            return own ? own : game.Read(path);
        }
        std::vector<std::string> Paths() const override {
            std::vector<std::string> paths = game.Paths();
            for (std::string& own : MemorySource::Paths())
                if (std::ranges::find(paths, own) == paths.end()) paths.push_back(std::move(own));
            return paths;
        }
        FolderSource game{{"content", "build/content"}};
    };
};
