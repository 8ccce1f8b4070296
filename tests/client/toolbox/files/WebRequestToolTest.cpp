#include "client/data/ConfigManager.h"
#include "client/toolbox/files/MD5Utils.h"
#include "client/toolbox/files/VeskWebRequestTool.h"
#include "engine/device/Web.h"
#include "tests/client/ClientTest.h"
#include "tests/engine/MemoryAssets.h"

namespace {
using ConfigTest = ClientTest;
using WebRequestTest = ClientTest;
}

TEST(Digests, HaveTheFormsThatServersExpect) {
    EXPECT_EQ(MD5Utils::GetMD5FromString(""), "D41D8CD98F00B204E9800998ECF8427E");
    EXPECT_EQ(MD5Utils::GetMD5(""), "d41d8cd98f0b24e980998ecf8427e") << "no leading zeros";
    EXPECT_EQ(MD5Utils::GetFileMD5("/no/such/file"), "");
    // d4 1d 8c d9 8f: (d4+1d+8c+d4) + (1d+8c+d9+1d << 8) + (8c+d9+8f+8c << 16) + (d9+8f+00+d9 << 24)
    EXPECT_EQ(static_cast<uint32_t>(MD5Utils::GetHashMD5("")),
              0x251u + (0x19Fu << 8) + (0x280u << 16) + (0x241u << 24));

    const std::string bytes = MD5Utils::Object2Bytes(std::string(200, 'a'));
    EXPECT_EQ(bytes.substr(0, 24), std::string("\0\1\0\0\0\xFF\xFF\xFF\xFF\1\0\0\0\0\0\0\0\6\1\0\0\0\xC8\1", 24));
    EXPECT_EQ(bytes.size(), 24u + 200 + 1);
    EXPECT_EQ(bytes.back(), 11);
}

TEST_F(ConfigTest, GivesAddresses) {
    const Quiet quiet;
    MemoryAssets assets;
    EXPECT_EQ(URLManager::GetURL("SelectServerURL"), std::nullopt);
    const auto cell = [](std::string_view text) { return JsonTool::Object2Json(SingleField(text)); };
    assets.Set({{"URLConfig.json", WriteJson(Value::Map{{"SelectServerURL", cell("http://127.0.0.1/")}})}});
    EXPECT_EQ(URLManager::GetURL("SelectServerURL"), "http://127.0.0.1/");
    EXPECT_EQ(URLManager::GetURL("Other"), std::nullopt);
    EXPECT_TRUE(quiet.Lines().empty());

    ConfigManager::CleanCache();
    assets.Set({});
    EXPECT_EQ(URLManager::GetURL("SelectServerURL"), "http://127.0.0.1/");
    EXPECT_THROW(ConfigManager::GetData("EncryptionConfig"), std::runtime_error);
}

TEST_F(WebRequestTest, AnswersAreReadUntilTheyBreak) {
    const Quiet quiet;
    using Answer = VeskWebRequestTool::Answer;
    EXPECT_EQ(VeskWebRequestTool::ParseString("a=1&b=2=3"), (Answer{{"a", "1"}, {"b", "2"}}));
    EXPECT_EQ(VeskWebRequestTool::ParseString("a=1&&b=2"), (Answer{{"a", "1"}}));
    EXPECT_EQ(VeskWebRequestTool::ParseString("a=1&a=2&b=2"), (Answer{{"a", "1"}}));

    Web::ReplaceNetwork([](const WebAsk& ask) -> std::string {
        if (!ask.form) throw std::runtime_error("forms only");
        return "name=" + ask.form->at(0).second;
    });
    std::string told;
    const auto tell = [&](const std::optional<std::string>& error, const Answer& answer) {
        told += error.value_or("fine") + (answer.empty() ? "" : answer.at("name")) + " ";
    };
    VeskWebRequestTool::Get("server", tell);
    VeskWebRequestTool::Post("server", {{"who", "Mira"}}, tell);
    Engine::Step(0.1f);
    Engine::Step(0.1f);
    EXPECT_EQ(told, "forms only fineMira ");
    Web::ReplaceNetwork(nullptr);
}
