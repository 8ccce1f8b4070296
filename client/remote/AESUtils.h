#pragma once
#include <string>
#include <string_view>

namespace VeskRemoteConsole {

/// AES with a key of 256 bits, as the console keeps its settings and sends passwords. Keys are texts of up to 32 bytes.
class AESUtils {
public:
    /// In Base64. Throws when it fails.
    static std::string AESEncrypt(std::string_view data, std::string_view key);
    /// Throws for what wasn't made with this key.
    static std::string AESDecrypt(std::string_view data, std::string_view key);

    // With a first block of their own, of up to 16 bytes.
    static std::string AESEncrypt(std::string_view data, std::string_view key, std::string_view vector);
    static std::string AESDecrypt(std::string_view data, std::string_view key, std::string_view vector);
};
}
