#include "client/toolbox/files/CryptoTool.h"
#include "client/data/ConfigManager.h"
#include "client/files/PathTool.h"
#include "engine/device/Files.h"
#include "engine/object/Guard.h"
#include <openssl/evp.h>

CryptoTool::CryptoTool(std::string_view password, std::string_view salt) {
    constexpr int Iterations = 1000;
    if (salt.size() != 20) throw std::runtime_error("Invalid salt length. Must be 20");
    if (!PKCS5_PBKDF2_HMAC_SHA1(password.data(), static_cast<int>(password.size()),
                                reinterpret_cast<const unsigned char*>(salt.data()), static_cast<int>(salt.size()),
                                Iterations, static_cast<int>(m_key.size()), m_key.data()))
        throw std::runtime_error("no key can be made from this password");
}

std::string CryptoTool::Run(std::string_view bytes, bool encrypt) const {
    const std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)> cipher(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    std::string out(bytes.size() + 16, '\0');
    auto* const to = reinterpret_cast<unsigned char*>(out.data());
    int size = 0, rest = 0;
    if (!EVP_CipherInit_ex(cipher.get(), EVP_aes_256_cbc(), nullptr, m_key.data(), m_key.data() + 32, encrypt) ||
        !EVP_CipherUpdate(cipher.get(), to, &size, reinterpret_cast<const unsigned char*>(bytes.data()),
                          static_cast<int>(bytes.size())) ||
        !EVP_CipherFinal_ex(cipher.get(), to + size, &rest))
        throw std::runtime_error(encrypt ? "these bytes can't be encrypted"
                                         : "these bytes were not made with this key");
    out.resize(static_cast<size_t>(size + rest));
    return out;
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
