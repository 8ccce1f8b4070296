#pragma once
#include "client/values/Base64.h"
#include "engine/object/Str.h"
#include <openssl/core_names.h>
#include <openssl/evp.h>
#include <openssl/rsa.h>

/// The server's side: its key pair, and what it signs.
struct ServerKey {
    EVP_PKEY* const pair = EVP_RSA_gen(1024);
    ~ServerKey() { EVP_PKEY_free(pair); }

    std::string Xml(bool isPrivate) const {
        std::string xml = "<RSAKeyValue>";
        for (const auto& [name, member] : {std::pair(OSSL_PKEY_PARAM_RSA_N, "Modulus"),
                                           {OSSL_PKEY_PARAM_RSA_E, "Exponent"},
                                           {OSSL_PKEY_PARAM_RSA_D, "D"}}) {
            if (!isPrivate && member == std::string("D")) break;
            BIGNUM* number = nullptr;
            EVP_PKEY_get_bn_param(pair, name, &number);
            std::string bytes(static_cast<size_t>(BN_num_bytes(number)), '\0');
            BN_bn2bin(number, reinterpret_cast<unsigned char*>(bytes.data()));
            BN_free(number);
            xml += Str("<", member, ">", ToBase64(bytes), "</", member, ">");
        }
        return xml + "</RSAKeyValue>";
    }
    std::string Sign(std::string_view text) const {
        EVP_MD_CTX* const context = EVP_MD_CTX_new();
        std::string signature(128, '\0');
        size_t size = signature.size();
        EVP_DigestSignInit(context, nullptr, EVP_md5(), nullptr, pair);
        EVP_DigestSign(context, reinterpret_cast<unsigned char*>(signature.data()), &size,
                       reinterpret_cast<const unsigned char*>(text.data()), text.size());
        EVP_MD_CTX_free(context);
        return ToBase64(signature);
    }
};
