#pragma once
#include <map>
#include <string>
#include <string_view>
#include <vector>

class AssetSource;

/// Where the assets of a content tree lie, by name. The build writes it beside them, so that a start walks no folders;
/// it also serves as the game's own list of resources.
class NameTable {
public:
    /// What one name stands for: files that differ only in their extension, a part of a sheet, or both.
    struct Entry {
        std::string path; // without extension
        std::vector<std::string> extensions;
        std::string part; // as the sheet at `path` spells it; empty for none
    };

    static constexpr std::string_view FileName = "ResourcesManifest.txt";

    /// From the files themselves. Where names clash, the first one stands, and `problems` tells of the others.
    static NameTable Scan(const AssetSource& source, std::vector<std::string>& problems);
    static NameTable Parse(std::string_view text);
    std::string Write() const;

    /// Null for an unlisted name; its case does not matter.
    const Entry* Find(std::string_view name) const;
    /// The paths of all listed files.
    std::vector<std::string> Files() const;

private:
    std::map<std::string, Entry, std::less<>> m_entries;
};

/// A path in its parts: "art/Bag.sheet.json" has the stem "art/Bag", the name "Bag" and the extension ".sheet.json".
struct AssetPath {
    explicit AssetPath(std::string_view path);
    std::string_view stem, name, extension;
};
