#include "spare/toolbox/files/CloudStorageTools.h"
#include "client/data/ConfigManager.h"
#include "engine/device/Web.h"
#include "spare/toolbox/files/CryptoTool.h"
#include "tests/client/ClientTest.h"
#include "tests/engine/MemoryAssets.h"
#include "tests/engine/TestServer.h"
#include <mutex>

namespace {
using CloudStorageTest = ClientTest;
}

TEST(CryptoTool, ReadsOnlyItsOwnSecrets) {
    const CryptoTool tool("moon", "12345678901234567890"), other("sun", "12345678901234567890");
    for (size_t size : {0, 1, 16, 1000}) {
        const std::string secret(size, 's');
        EXPECT_EQ(tool.Decrypt(tool.Encrypt(secret)), secret);
    }
    EXPECT_THROW(other.Decrypt(tool.Encrypt("lanterns over the sea")), std::runtime_error);
    EXPECT_THROW(CryptoTool("moon", "1234567890123456789"), std::runtime_error);
}

TEST_F(CloudStorageTest, TheKeychainKeepsSecrets) {
    const auto cell = [](std::string_view text) { return JsonTool::Object2Json(SingleField(text)); };
    const MemoryAssets assets{
        {"EncryptionConfig.json",
         WriteJson(Value::Map{{"keychainPassword", cell("moon")}, {"keychainSalt", cell("12345678901234567890")}})}};
    Keychain::SetValue("token", "secret");
    EXPECT_EQ(Keychain::GetValue("token"), "secret");
    Keychain::DeleteValue("token");
    EXPECT_EQ(Keychain::GetValue("token"), std::nullopt);
}

TEST_F(CloudStorageTest, CloudStorageIsAskedWithASignature) {
    const Quiet quiet;
    CloudStorageTools::UploadTest();
    EXPECT_EQ(quiet.Lines().size(), 1u) << "nothing is configured";

    std::string asked;
    std::mutex lock;
    const TestServer server([&](const std::string& request) {
        const std::lock_guard guard(lock);
        asked += request;
        const std::string answer = "<R><Key>a.txt</Key><Key>films/b</Key><Key>c</Key></R>";
        return Str("HTTP/1.1 200 OK\r\nContent-Length: ", answer.size(), "\r\n\r\n", answer);
    });
    Value::Map config;
    for (const auto& [key, text] :
         std::initializer_list<std::pair<const char*, std::string>>{{"endpoint", server.Address("/store")},
                                                                    {"signing", "aws:amz:east:s3"},
                                                                    {"accessKeyId", "me"},
                                                                    {"accessKeySecret", "secret"}})
        config.emplace_back(key, JsonTool::Object2Json(SingleField(text)));
    const MemoryAssets assets{{"CloudStorageConfig.json", WriteJson(config)}};

    std::vector<std::string> names;
    const auto isTold = [&](std::string_view request) {
        const std::lock_guard guard(lock);
        return asked.find(request) != asked.npos;
    };
    CloudStorageTools::UploadTest();
    for (int i = 0; i < 500 && !isTold("PUT /store/tzv-media/Quillmere.txt "); ++i) Web::Poll(0.01f);
    CloudStorageTools::GetFileList([&](std::vector<std::string> found) { names = std::move(found); });
    for (int i = 0; i < 500 && names.empty(); ++i) {
        Web::Poll(0.01f);
        Engine::Step(0.01f);
    }
    EXPECT_EQ(names, (std::vector<std::string>{"a.txt", "c"}));
    EXPECT_TRUE(isTold("PUT /store/tzv-media/Quillmere.txt "));
    EXPECT_TRUE(isTold("Credential=me/"));
    EXPECT_FALSE(isTold("secret"));
}
