#include "client/net/secrecy/Ciphers.h"
#include "client/net/secrecy/EncryptionService.h"
#include "client/net/secrecy/MsgCompressGzip.h"
#include "client/protocol/Frames.h"
#include "engine/object/Value.h"
#include "tests/client/net/ServerKey.h"
#include "tests/engine/Failure.h"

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
    for (const std::string& text :
         {shortText, longText, std::string(R"({"MT":"HB"})"), std::string("7"), std::string()})
        EXPECT_EQ(MsgCompressGzip::DecompressString(MsgCompressGzip::CompressString(text)), text);
    EXPECT_THROW(MsgCompressGzip::DecompressString("12 months"), std::exception);
    const std::string endless = MsgCompressGzip::CompressString(std::string(LongestMessage + 1, 'a'));
    EXPECT_LT(endless.size(), 100'000u);
    EXPECT_THROW(MsgCompressGzip::DecompressString(endless), std::exception);
}
