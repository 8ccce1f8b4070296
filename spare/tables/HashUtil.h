#pragma once
#include <cstdint>
#include <string>
#include <string_view>

/// Digests, in small hexadecimal digits. That of a missing file is empty.
class HashUtil {
public:
    static std::string ComputeSHA1(const std::string& fileName);
    static std::string ComputeMD5(const std::string& fileName);
    static std::string ComputeCRC32(const std::string& fileName);
    static std::string ComputeSHA1ByBytes(std::string_view bytes);

    /// The polynomial has its bits reversed.
    static uint32_t Crc32(std::string_view bytes, uint32_t seed = 0xFFFFFFFF, uint32_t polynomial = 0xEDB88320);
};
