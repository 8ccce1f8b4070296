#include "spare/tables/HashUtil.h"
#include "engine/device/Files.h"
#include <openssl/evp.h>

namespace {
std::string Digest(const EVP_MD* kind, std::string_view bytes) {
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned size = 0;
    EVP_Digest(bytes.data(), bytes.size(), digest, &size, kind, nullptr);
    return Hex({digest, size});
}
}

std::string HashUtil::ComputeSHA1(const std::string& fileName) {
    const std::optional<std::string> bytes = Files::Read(fileName);
    return bytes ? ComputeSHA1ByBytes(*bytes) : "";
}
std::string HashUtil::ComputeMD5(const std::string& fileName) {
    const std::optional<std::string> bytes = Files::Read(fileName);
    return bytes ? Digest(EVP_md5(), *bytes) : "";
}
std::string HashUtil::ComputeCRC32(const std::string& fileName) {
    const std::optional<std::string> bytes = Files::Read(fileName);
    if (!bytes) return "";
    const uint32_t crc = Crc32(*bytes);
    const unsigned char parts[] = {static_cast<unsigned char>(crc >> 24), static_cast<unsigned char>(crc >> 16),
                                   static_cast<unsigned char>(crc >> 8), static_cast<unsigned char>(crc)};
    return Hex(parts);
}
std::string HashUtil::ComputeSHA1ByBytes(std::string_view bytes) { return Digest(EVP_sha1(), bytes); }

uint32_t HashUtil::Crc32(std::string_view bytes, uint32_t seed, uint32_t polynomial) {
    uint32_t crc = seed;
    for (const char byte : bytes) {
        crc ^= static_cast<unsigned char>(byte);
        for (int bit = 0; bit < 8; ++bit) crc = crc >> 1 ^ (crc & 1 ? polynomial : 0);
    }
    return ~crc;
}
