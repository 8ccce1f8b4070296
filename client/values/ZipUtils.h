#pragma once
#include <cstdint>
#include <string>
#include <string_view>

/// Packs bytes with gzip, as messages and stored texts have them. What can't be unpacked throws, and so does what would
/// become longer than is said: a thousand times its size may be in it.
class ZipUtils {
public:
    static std::string CompressBytes(std::string_view data);
    static std::string DecompressBytes(std::string_view data, size_t longest = SIZE_MAX);
    /// The packed text in Base64.
    static std::string CompressString(std::string_view str);
    static std::string DecompressString(std::string_view str, size_t longest = SIZE_MAX);
};
