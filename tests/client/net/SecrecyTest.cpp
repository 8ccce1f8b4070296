#include "client/net/secrecy/Ciphers.h"
#include "client/net/secrecy/EncryptionService.h"
#include "client/net/secrecy/MsgCompressGzip.h"
#include "client/values/Base64.h"
#include "engine/object/Value.h"
#include "tests/engine/Failure.h"
#include <openssl/core_names.h>
#include <openssl/evp.h>
#include <openssl/rsa.h>

namespace {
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
}

TEST(Secrecy, OnlyTheServerReadsWhatIsSentToIt) {
    const ServerKey server;
    const EncryptionService service(true, server.Xml(false));
    const std::string text = "密码 & more than one block of eight bytes";
    const Value sent = ParseJson(service.Encrypt(text));
    ASSERT_EQ(sent.Members()[0].first, "securityKey");
    const std::string key = RSAService::decriptByPrivateKey(*sent["securityKey"].As<std::string>(), server.Xml(true));
    EXPECT_EQ(key.size(), 8u);
    EXPECT_EQ(DESservice::Decode(*sent["securityData"].As<std::string>(), key), text);
    EXPECT_EQ(DESservice::Decode("00FF", key), "");
    // The cipher's well-known example, with its first block taken out again.
    EXPECT_EQ(DESservice::Encode("\x12\x17\x12\x1e\x12\x17\x12\x1e", "\x13\x34\x57\x79\x9b\xbc\xdf\xf1").substr(0, 16),
              "85E813540F0AB405");
    EXPECT_THROW(EncryptionService(true, "").Encrypt(text), std::runtime_error); // never sent in the clear
}

TEST(Secrecy, ASignedReplyIsTheServers) {
    const ServerKey server, other;
    const EncryptionService service(true, server.Xml(false));
    const auto reply = [&](const ServerKey& key) {
        return WriteJson(Value::Map{{"msg", "hello"}, {"sign", key.Sign("hello")}});
    };
    EXPECT_EQ(service.Decrypt(reply(server)), "hello");
    EXPECT_EQ(Failure([&] { service.Decrypt(reply(other)); }), "签名验证失败 " + reply(other));
    EXPECT_EQ(service.Decrypt(R"({"MT":"HB"})"), R"({"MT":"HB"})");
}

TEST(Secrecy, LongTextsArePacked) {
    const std::string shortText(5119, 'a'), longText(5120, 'a');
    EXPECT_EQ(MsgCompressGzip::CompressString(shortText), shortText);
    EXPECT_EQ(MsgCompressGzip::CompressString(longText).substr(0, 6), "04gzip");
    for (const std::string& text : {shortText, longText, std::string(R"({"MT":"HB"})"), std::string()})
        EXPECT_EQ(MsgCompressGzip::DecompressString(MsgCompressGzip::CompressString(text)), text);
    EXPECT_THROW(MsgCompressGzip::DecompressString("12 months"), std::exception);
}
