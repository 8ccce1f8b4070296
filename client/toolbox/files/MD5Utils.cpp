#include "client/toolbox/files/MD5Utils.h"
#include "engine/device/Files.h"
#include <array>
#include <openssl/evp.h>

namespace {
using Digest = std::array<unsigned char, 16>;

Digest DigestOf(std::string_view bytes) {
    Digest digest{};
    EVP_Digest(bytes.data(), bytes.size(), digest.data(), nullptr, EVP_md5(), nullptr);
    return digest;
}
}

std::string MD5Utils::GetMD5(std::string_view bytes) {
    constexpr char digits[] = "0123456789abcdef";
    std::string text;
    for (const unsigned char byte : DigestOf(bytes)) {
        if (byte > 15) text += digits[byte >> 4];
        text += digits[byte & 15];
    }
    return text;
}

std::string MD5Utils::GetMD5FromString(std::string_view text) { return Hex(DigestOf(text), "0123456789ABCDEF"); }

std::string MD5Utils::GetFileMD5(const std::string& path) {
    const std::optional<std::string> bytes = Files::Read(path);
    return bytes ? GetMD5(*bytes) : "";
}

int32_t MD5Utils::GetHashMD5(std::string_view bytes) {
    const Digest d = DigestOf(bytes);
    uint32_t hash = 0;
    for (size_t i = 0; i < 4; ++i) hash += static_cast<uint32_t>(d[i] + d[i + 1] + d[i + 2] + d[i]) << 8 * i;
    return static_cast<int32_t>(hash);
}

std::string MD5Utils::Object2Bytes(std::string_view text) {
    const auto number = [](uint32_t value) {
        std::string bytes;
        for (int shift = 0; shift < 32; shift += 8) bytes += static_cast<char>(value >> shift);
        return bytes;
    };
    constexpr char Header = 0, StringObject = 6, End = 11;
    std::string bytes = Header + number(1) + number(-1) + number(1) + number(0); // root, header, version 1.0
    bytes += StringObject + number(1);
    size_t length = text.size();
    for (; length > 127; length >>= 7) bytes += static_cast<char>(length | 128);
    bytes += static_cast<char>(length);
    return bytes.append(text) + End;
}
