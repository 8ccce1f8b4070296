#include "practice/AccountServer.h"
#include "practice/WebLine.h"
#include "tests/practice/PracticeTest.h"

using namespace practice;

namespace {
using AccountTest = PracticeTest;

TEST_F(AccountTest, TextsComeInPiecesAndOnlyTheRightPasswordOpens) {
    std::string said;
    Caller caller(world, [&](const std::string& bytes) { said += bytes; });
    const auto login = [](const std::string& password) {
        return R"({"Content":"{\"loginType\":\"AccountLogin\",\"typeKey\":\"a<FCP:AND>b\",\"pw\":\")" + password +
               R"(\"}","MT":"UserLogin2Server"}&)";
    };
    const std::string text = R"({"MT":"HB"}&)" + login("moon");
    for (const char byte : text) caller.Hear({&byte, 1});
    EXPECT_TRUE(said.starts_with(R"({"MT":"HB"}&{"Content":)")) << said;
    EXPECT_NE(said.find(R"(\"typeKey\":\"a<FCP:AND>b\")"), said.npos) << said;
    Player* const first = caller.player;
    ASSERT_TRUE(first);

    Caller other(world, [&](const std::string& bytes) { said = bytes; });
    other.Hear(login("sun"));
    EXPECT_FALSE(other.player);
    EXPECT_NE(said.find("20000"), said.npos);
    other.Hear(login("moon"));
    EXPECT_EQ(other.player, first);
}

TEST_F(AccountTest, TheWebLeadsToTheServersOfToday) {
    WebFiles files(world, "http://127.0.0.1:4711", 4712);
    const auto get = [&](const std::string& path) { return AnswerRequest(files, "GET " + path + " HTTP/1.1\r\n\r\n"); };
    EXPECT_NE(get("/cfg/servers.txt?x=1")->find("http://127.0.0.1:4711/cfg/select.txt"), std::string::npos);
    EXPECT_NE(get("/cfg/select.txt")->find("\t4712"), std::string::npos);
    EXPECT_TRUE(get("/../practice/1.json")->starts_with("HTTP/1.1 404"));
    EXPECT_FALSE(AnswerRequest(files, "POST /auth HTTP/1.1\r\nContent-Length: 9\r\n\r\ntoken=a"));
    EXPECT_NE(AnswerRequest(files, "POST /auth HTTP/1.1\r\nContent-Length: 9\r\n\r\ntoken=abc")->find("tokenValue"),
              std::string::npos);
}
}
