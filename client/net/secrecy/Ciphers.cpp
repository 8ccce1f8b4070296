#include "client/net/secrecy/Ciphers.h"
#include "client/values/Base64.h"
#include "client/values/BlockCipher.h"
#include "engine/object/Bytes.h"
#include "engine/object/Log.h"
#include <array>
#include <memory>
#include <openssl/core_names.h>
#include <openssl/err.h>
#include <openssl/evp.h>
#include <openssl/param_build.h>
#include <openssl/rsa.h>
#include <vector>

namespace {
/// Throws, with the library's own error text.
[[noreturn]] void Fail(std::string_view what) {
    const char* const reason = ERR_reason_error_string(ERR_get_error());
    ERR_clear_error();
    throw std::runtime_error(Str(what, ": ", reason ? reason : "it fails"));
}
void Check(int result, std::string_view what) {
    if (result <= 0) Fail(what);
}

template<auto Free> struct Freed {
    void operator()(auto* object) const { Free(object); }
};
template<class T, auto Free> using Owned = std::unique_ptr<T, Freed<Free>>;
using Key = Owned<EVP_PKEY, EVP_PKEY_free>;
using KeyContext = Owned<EVP_PKEY_CTX, EVP_PKEY_CTX_free>;

std::string RunDes(std::string_view bytes, std::string_view key, bool encode) {
    if (key.size() < 8) throw std::runtime_error("a DES key has 8 bytes");
    const std::string_view once = key.substr(0, 8);
    const std::string thrice = Str(once, once, once); // triple DES is plain DES then, which the library lacks
    return RunCipher(EVP_des_ede3_cbc(), bytes, thrice, once, encode);
}

/// The numbers stand in members such as <Modulus>…</Modulus>; a public key has only the first two.
Key ReadKey(std::string_view xml) {
    const Owned<OSSL_PARAM_BLD, OSSL_PARAM_BLD_free> numbers(OSSL_PARAM_BLD_new());
    std::vector<Owned<BIGNUM, BN_clear_free>> owned;
    const auto read = [&](const std::string& member, const char* name) {
        const size_t start = xml.find("<" + member + ">"), end = xml.find("</" + member + ">");
        if (start == std::string_view::npos || end == std::string_view::npos || end < start) return false;
        const size_t first = start + member.size() + 2;
        const std::string bytes = FromBase64(xml.substr(first, end - first));
        owned.emplace_back(BN_bin2bn(Bytes(bytes), static_cast<int>(bytes.size()), nullptr));
        return OSSL_PARAM_BLD_push_BN(numbers.get(), name, owned.back().get()) == 1;
    };
    if (!read("Modulus", OSSL_PKEY_PARAM_RSA_N) || !read("Exponent", OSSL_PKEY_PARAM_RSA_E))
        throw std::runtime_error("the RSA key lacks its numbers");
    const bool isPrivate = read("D", OSSL_PKEY_PARAM_RSA_D);

    const Owned<OSSL_PARAM, OSSL_PARAM_free> parameters(OSSL_PARAM_BLD_to_param(numbers.get()));
    const KeyContext context(EVP_PKEY_CTX_new_from_name(nullptr, "RSA", nullptr));
    EVP_PKEY* key = nullptr;
    Check(EVP_PKEY_fromdata_init(context.get()), "RSA key");
    Check(EVP_PKEY_fromdata(context.get(), &key, isPrivate ? EVP_PKEY_KEYPAIR : EVP_PKEY_PUBLIC_KEY, parameters.get()),
          "RSA key");
    return Key(key);
}

std::string RunRsa(std::string_view bytes, std::string_view xml, decltype(EVP_PKEY_encrypt_init) init,
                   decltype(EVP_PKEY_encrypt) run) {
    const Key key = ReadKey(xml);
    const KeyContext context(EVP_PKEY_CTX_new(key.get(), nullptr));
    Check(init(context.get()), "RSA");
    Check(EVP_PKEY_CTX_set_rsa_padding(context.get(), RSA_PKCS1_PADDING), "RSA");
    std::string out(static_cast<size_t>(EVP_PKEY_get_size(key.get())), '\0');
    size_t size = out.size();
    Check(run(context.get(), Bytes(out), &size, Bytes(bytes), bytes.size()), "RSA");
    out.resize(size);
    return out;
}

constexpr std::string_view Digits = "0123456789ABCDEF";
}

std::string DESservice::Encode(std::string_view text, std::string_view key) {
    const std::string secret = RunDes(text, key, true);
    return Hex({Bytes(secret), secret.size()}, Digits);
}

std::string DESservice::Decode(std::string_view hex, std::string_view key) {
    std::string bytes;
    for (size_t i = 0; i + 1 < hex.size(); i += 2)
        bytes += static_cast<char>(Digits.find(hex[i]) << 4 | Digits.find(hex[i + 1]));
    try {
        return RunDes(bytes, key, false);
    } catch (const std::exception&) {
        return "";
    }
}

std::string RSAService::encriptByPublicKey(std::string_view text, std::string_view key) {
    return ToBase64(RunRsa(text, key, EVP_PKEY_encrypt_init, EVP_PKEY_encrypt));
}
std::string RSAService::decriptByPrivateKey(std::string_view base64, std::string_view key) {
    return RunRsa(FromBase64(base64), key, EVP_PKEY_decrypt_init, EVP_PKEY_decrypt);
}

bool RSAService::VerifySignedHash(std::string_view data, std::string_view signature, std::string_view xml) {
    try {
        const Key key = ReadKey(xml);
        const std::string bytes = FromBase64(signature);
        const Owned<EVP_MD_CTX, EVP_MD_CTX_free> digest(EVP_MD_CTX_new());
        Check(EVP_DigestVerifyInit(digest.get(), nullptr, EVP_md5(), nullptr, key.get()), "signature");
        const int result = EVP_DigestVerify(digest.get(), Bytes(bytes), bytes.size(), Bytes(data), data.size());
        ERR_clear_error();
        return result == 1;
    } catch (const std::exception& failure) {
        Log::Info(failure.what());
        return false;
    }
}
