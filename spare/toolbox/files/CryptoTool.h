#pragma once
#include <array>
#include <optional>
#include <string>
#include <string_view>

/// AES-256-CBC with a key made from a password and a salt of 20 characters. One may serve several threads.
class CryptoTool {
public:
    CryptoTool(std::string_view password, std::string_view salt);
    std::string Encrypt(std::string_view bytes) const { return Run(bytes, true); }
    /// Throws for bytes that were not made with this key.
    std::string Decrypt(std::string_view bytes) const { return Run(bytes, false); }

private:
    std::string Run(std::string_view bytes, bool encrypt) const;
    std::array<unsigned char, 32 + 16> m_key; // and the first block
};

/// Small secrets on this device, a file for each. The config "EncryptionConfig" gives "keychainPassword" and
/// "keychainSalt". What fails is logged.
class Keychain {
public:
    /// None when nothing is stored.
    static std::optional<std::string> GetValue(const std::string& key);
    static void SetValue(const std::string& key, std::string_view value);
    static void DeleteValue(const std::string& key);
    static std::string GetPath(const std::string& key);
};
