#include "message/proto/human_message_desc.pb.h"
#include "practice/WebRequest.h"
#include "practice/accounts/AccountServer.h"
#include "practice/goods/Recharge.h"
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

TEST_F(AccountTest, ACodeIsGoodOnceAndSeveralLoginsLeadToOnePlayer) {
    std::string said;
    const auto ask = [&](Caller& caller, const char* type, const std::string& content) {
        said.clear();
        caller.Hear(WriteJson(Value::Map{{"MT", type}, {"Content", content}}) + "&");
        return said;
    };
    const auto hear = [&](const std::string& bytes) { said += bytes; };
    const std::string moon = R"({"loginType":"AccountLogin","typeKey":"moon","pw":"sun"})";
    Caller guest(world, hear), again(world, hear);
    EXPECT_NE(ask(guest, "RemeedCodeUse2Server", R"({"code":"MOONRISE"})").find("20103"), said.npos);
    ask(guest, "UserLogin2Server", R"({"loginType":"Tourist","typeKey":"device"})");
    ask(guest, "RemeedCodeUse2Server", R"({"code":"MOONRISE"})");
    EXPECT_NE(ask(guest, "RemeedCodeUse2Server", R"({"code":"MOONRISE"})").find("30004"), said.npos);

    EXPECT_NE(ask(guest, "AccountMergeInfo2Server", moon).find(R"(\"code\":0)"), said.npos) << said;
    ask(guest, "ConfirmMergeExistAccount2Server", R"({"useCurrentAccount":true})");
    ask(again, "UserLogin2Server", moon);
    EXPECT_EQ(again.player, guest.player);

    world.Of<AnswerOptions>() = {.times = {{"ReplySendSMS2Client", 2}}, .leavesOut = true};
    const std::string text = ask(guest, "SendSMSData2Server", R"({"phoneNumber":"1"})");
    EXPECT_EQ(std::ranges::count(text, '&'), 2);
    EXPECT_NE(text.find(R"(\"code\":null)"), text.npos) << text;
    world.Of<AnswerOptions>() = {.seconds = 4};
    EXPECT_EQ(ask(guest, "PrePay2Service", R"({"storeName":"WX","goodsID":"1"})"), "");
    world.Pass(3999);
    EXPECT_EQ(said, "");
    world.Pass(1);
    EXPECT_NE(said.find("mch_orderID"), said.npos);
}

TEST_F(AccountTest, WhatMinorsHavePaidCountsOverMidnightAndNewStarts) {
    constexpr int64_t Day = 24 * 3'600'000;
    player.Of<Recharges>().age = 12;
    const auto paid = [](Player& payer, int64_t diamonds) {
        proto::CGRechargeBuf ask;
        ask.set_count(diamonds);
        return Ask(payer, ask).Find<proto::GCRechargeBuf>() != nullptr;
    };
    EXPECT_FALSE(paid(player, 730)) << "too much at once";
    for (int i = 0; i < 4; ++i) EXPECT_TRUE(paid(player, 530)); // 50 each
    EXPECT_FALSE(paid(player, 60));
    world.Pass(Day);
    EXPECT_FALSE(paid(player, 60));
    world.Save();
    World again(folder / "practice", world.Now());
    EXPECT_FALSE(paid(again.Enter("guest 1"), 60));
    again.Pass(30 * Day);
    EXPECT_TRUE(paid(again.Enter("guest 1"), 60));
}

TEST_F(AccountTest, PlayTimeIsCountedOverMidnightAndNewStarts) {
    constexpr int64_t Minute = 60'000, Hour = 60 * Minute;
    World* here = &world;
    std::string said;
    const auto play = [&](int64_t minutes, const char* who) {
        Caller caller(*here, [&](const std::string& bytes) { said = bytes; });
        const auto ask = [&](const char* type, const std::string& content) {
            caller.Hear(WriteJson(Value::Map{{"MT", type}, {"Content", content}}) + "&");
        };
        ask("UserLogin2Server", R"({"loginType":"Tourist","typeKey":"device"})");
        for (int64_t i = 0; i <= minutes; ++i) {
            if (i) here->Pass(Minute);
            ask("RequestRealNameState2Server", who);
        }
        return said.find(R"(\"canPlay\":true)") != said.npos;
    };
    const char *unknown = R"({"realNameStatus":"NotRealName","isAdult":true})",
               *child = R"({"realNameStatus":"IsRealName","isAdult":false})",
               *adult = R"({"realNameStatus":"IsRealName","isAdult":true})";
    world.Pass(48 * Hour);          // to a Monday
    EXPECT_TRUE(play(59, unknown)); // from five in the morning
    EXPECT_FALSE(play(1, unknown));
    EXPECT_TRUE(play(0, adult));
    EXPECT_FALSE(play(0, child)) << "it is night until eight";
    world.Pass(4 * Hour);
    EXPECT_TRUE(play(29, child));
    EXPECT_FALSE(play(1, child));
    world.Pass(15 * Hour); // past midnight
    EXPECT_FALSE(play(0, unknown));
    world.Save();
    World again(folder / "practice", world.Now());
    here = &again;
    EXPECT_FALSE(play(0, unknown));
    again.Pass(5 * Hour);
    EXPECT_TRUE(play(0, unknown)) << "a new day";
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
