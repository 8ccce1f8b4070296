#pragma once
#include "engine/assets/Assets.h"
#include "engine/assets/Hash128.h"

/// One file that holds several, as docs/FORMATS.md describes it. Its bytes may come from anywhere: any error in them
/// throws, and nothing outside of them is read.
class Bundle : public AssetSource {
public:
    /// Checks every length and name.
    explicit Bundle(std::string bytes);
    Bundle(const Bundle&) = delete;
    /// From a file; shared with everybody who holds it. Throws when it is missing or broken, and when its bytes aren't
    /// those with the given hash.
    static std::shared_ptr<const Bundle> Open(const std::string& path, const std::optional<Hash128>& hash = {});

    std::optional<std::string> Read(std::string_view path) const override;
    std::vector<std::string> Paths() const override;
    size_t MemorySize() const { return m_bytes.size(); }

    /// The bytes of a bundle with these files.
    using File = std::pair<std::string, std::string>; // path and content
    static std::string Pack(const std::vector<File>& files);

private:
    struct Entry {
        std::string_view name, data; // within the bytes
        size_t size;                 // of the file itself
        bool deflated;
    };

    const std::string m_bytes;
    std::vector<Entry> m_entries;
};
