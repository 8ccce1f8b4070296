#include "client/remote/AESUtils.h"
#include "client/values/Base64.h"
#include <memory>
#include <openssl/err.h>
#include <openssl/evp.h>
#include <stdexcept>

namespace VeskRemoteConsole {
namespace {
constexpr std::string_view Vector = "7c1f09be52d86a34"; // both ends share it

std::string Padded(std::string_view text, size_t size) {
    std::string padded(text);
    padded.resize(size, ' ');
    return padded;
}

std::string Run(std::string_view bytes, std::string_view key, std::string_view vector, bool encrypt) {
    const auto raw = [](auto& text) { return reinterpret_cast<const unsigned char*>(text.data()); };
    const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> cipher(EVP_CIPHER_CTX_new(),
                                                                                 EVP_CIPHER_CTX_free);
    const std::string wholeKey = Padded(key, 32), wholeVector = Padded(vector, 16);
    std::string out(bytes.size() + 16, '\0');
    auto* const to = reinterpret_cast<unsigned char*>(out.data());
    int size = 0, rest = 0;
    if (!EVP_CipherInit_ex(cipher.get(), EVP_aes_256_cbc(), nullptr, raw(wholeKey), raw(wholeVector), encrypt) ||
        !EVP_CipherUpdate(cipher.get(), to, &size, raw(bytes), static_cast<int>(bytes.size())) ||
        !EVP_CipherFinal_ex(cipher.get(), to + size, &rest)) {
        ERR_clear_error();
        throw std::runtime_error("AES: the text or the key is wrong");
    }
    out.resize(static_cast<size_t>(size + rest));
    return out;
}
}

std::string AESUtils::AESEncrypt(std::string_view data, std::string_view key) { return AESEncrypt(data, key, Vector); }
std::string AESUtils::AESDecrypt(std::string_view data, std::string_view key) { return AESDecrypt(data, key, Vector); }

std::string AESUtils::AESEncrypt(std::string_view data, std::string_view key, std::string_view vector) {
    return ToBase64(Run(data, key, vector, true));
}
std::string AESUtils::AESDecrypt(std::string_view data, std::string_view key, std::string_view vector) {
    return Run(FromBase64(data), key, vector, false);
}
}
