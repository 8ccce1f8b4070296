#pragma once
#include <string>
#include <string_view>

/// Packs bytes with gzip, as messages and stored texts have them. What can't be unpacked throws.
class ZipUtils {
public:
    static std::string CompressBytes(std::string_view data);
    static std::string DecompressBytes(std::string_view data);
    /// The packed text in Base64.
    static std::string CompressString(std::string_view str);
    static std::string DecompressString(std::string_view str);
};
