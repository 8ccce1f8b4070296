#pragma once
#include <string>
#include <string_view>

struct evp_cipher_st; // EVP_CIPHER

/// Bytes under a block cipher of OpenSSL, or back. The key and the first block are as long as the cipher wants them.
/// Throws for bytes that were not made with this key.
std::string RunCipher(const evp_cipher_st* cipher, std::string_view bytes, std::string_view key,
                      std::string_view firstBlock, bool encrypt);
