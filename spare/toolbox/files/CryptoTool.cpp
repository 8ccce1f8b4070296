#include "spare/toolbox/files/CryptoTool.h"
#include "client/data/ConfigManager.h"
#include "client/files/PathTool.h"
#include "client/values/BlockCipher.h"
#include "engine/device/Files.h"
#include "engine/object/Bytes.h"
#include "engine/object/Guard.h"
#include <openssl/evp.h>

CryptoTool::CryptoTool(std::string_view password, std::string_view salt) {
    constexpr int Iterations = 1000;
    if (salt.size() != 20) throw std::runtime_error("Invalid salt length. Must be 20");
    if (!PKCS5_PBKDF2_HMAC_SHA1(password.data(), static_cast<int>(password.size()), Bytes(salt),
                                static_cast<int>(salt.size()), Iterations, static_cast<int>(m_key.size()),
                                m_key.data()))
        throw std::runtime_error("no key can be made from this password");
}

std::string CryptoTool::Run(std::string_view bytes, bool encrypt) const {
    const std::string_view made(reinterpret_cast<const char*>(m_key.data()), m_key.size());
    return RunCipher(EVP_aes_256_cbc(), bytes, made.substr(0, 32), made.substr(32), encrypt);
}

namespace {
CryptoTool Cipher() {
    const auto setting = [](std::string_view key) { return ConfigManager::GetData("EncryptionConfig", key).m_content; };
    return {setting("keychainPassword"), setting("keychainSalt")};
}
}

std::string Keychain::GetPath(const std::string& key) {
    return PathTool::GetAbsolutePath(ResLoadLocation::Persistent, "keychain-" + key + ".dat");
}

std::optional<std::string> Keychain::GetValue(const std::string& key) {
    std::optional<std::string> value;
    Guard("keychain", [&] {
        if (const std::optional<std::string> bytes = Files::Read(GetPath(key))) value = Cipher().Decrypt(*bytes);
    });
    return value;
}

void Keychain::SetValue(const std::string& key, std::string_view value) {
    Guard("keychain", [&] { Files::Write(GetPath(key), Cipher().Encrypt(value)); });
}

void Keychain::DeleteValue(const std::string& key) {
    Guard("keychain", [&] { Files::Delete(GetPath(key)); });
}
