#include "client/values/BlockCipher.h"
#include "engine/object/Bytes.h"
#include <memory>
#include <openssl/err.h>
#include <openssl/evp.h>
#include <stdexcept>

std::string RunCipher(const EVP_CIPHER* cipher, std::string_view bytes, std::string_view key,
                      std::string_view firstBlock, bool encrypt) {
    const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context(EVP_CIPHER_CTX_new(),
                                                                                  EVP_CIPHER_CTX_free);
    std::string out(bytes.size() + EVP_MAX_BLOCK_LENGTH, '\0');
    unsigned char* const to = Bytes(out);
    int size = 0, rest = 0;
    if (!EVP_CipherInit_ex(context.get(), cipher, nullptr, Bytes(key), Bytes(firstBlock), encrypt) ||
        !EVP_CipherUpdate(context.get(), to, &size, Bytes(bytes), static_cast<int>(bytes.size())) ||
        !EVP_CipherFinal_ex(context.get(), to + size, &rest)) {
        ERR_clear_error();
        throw std::runtime_error(encrypt ? "these bytes can't be encrypted"
                                         : "these bytes were not made with this key");
    }
    out.resize(static_cast<size_t>(size + rest));
    return out;
}
