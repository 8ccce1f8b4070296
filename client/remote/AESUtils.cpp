#include "client/remote/AESUtils.h"
#include "client/values/Base64.h"
#include "client/values/BlockCipher.h"
#include <openssl/evp.h>

namespace VeskRemoteConsole {
namespace {
constexpr std::string_view Vector = "7c1f09be52d86a34"; // both ends share it

std::string Padded(std::string_view text, size_t size) {
    std::string padded(text);
    padded.resize(size, ' ');
    return padded;
}

std::string Run(std::string_view bytes, std::string_view key, std::string_view vector, bool encrypt) {
    return RunCipher(EVP_aes_256_cbc(), bytes, Padded(key, 32), Padded(vector, 16), encrypt);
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
