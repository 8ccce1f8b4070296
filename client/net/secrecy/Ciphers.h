#pragma once
#include <string>
#include <string_view>

/// DES, which the account server expects for messages. The first 8 bytes of the key are also the first block.
class DESservice {
public:
    /// In capital hexadecimal digits. Throws when it fails.
    static std::string Encode(std::string_view text, std::string_view key);
    /// Empty for what wasn't made with this key.
    static std::string Decode(std::string_view hex, std::string_view key);
};

/// RSA, for the keys of messages and for signatures. Keys are XML texts with their numbers in Base64.
class RSAService {
public:
    /// In Base64. Throws when it fails.
    static std::string encriptByPublicKey(std::string_view text, std::string_view key);
    static std::string decriptByPrivateKey(std::string_view base64, std::string_view key);
    /// Whether the signature, in Base64, is the key's owner's.
    static bool VerifySignedHash(std::string_view data, std::string_view signature, std::string_view key);
};
