#include "practice/Server.h"
#include "message/proto/base_message_desc.pb.h"
#include "message/proto/common_message_desc.pb.h"
#include "message/proto/human_message_desc.pb.h"
#include "message/proto/player_message_desc.pb.h"
#include "message/proto/recruit_message_desc.pb.h"
#include "tests/engine/Quiet.h"
#include "tests/practice/PracticeTest.h"

using namespace practice;
using namespace proto;

namespace {
/// A client's end of a link: what the server has said, by the messages' numbers.
struct Client {
    explicit Client(Server& server) : server(server) {
        link = server.Join({[this](const std::string& bytes) { Take(bytes); }, [this] { isClosed = true; }});
    }
    void Take(const std::string& bytes) {
        frames.Add(bytes);
        std::string_view bytesOfOne;
        while (frames.Next(bytesOfOne)) {
            GameBaseProtobufMessage envelope;
            ASSERT_TRUE(ParseMessage(bytesOfOne, envelope));
            heard.push_back(envelope.code());
            last = envelope.content();
            if (envelope.code() == GC_ENTER_SCENE) token = Last<GCEnterSceneBuf>().logintoken();
        }
    }
    void Say(const google::protobuf::Message& message) { server.Hear(link, WriteFrame(message)); }
    template<class T> T Last() const { return *ParseMessage<T>(last); }
    std::vector<int> Heard() { return std::exchange(heard, {}); }

    Server& server;
    FrameCutter frames;
    std::vector<int> heard;
    std::string last, token;
    int link;
    bool isClosed = false;
};

CGPlayerCookieLoginBuf Guest(const std::string& number) {
    CGPlayerCookieLoginBuf login;
    login.set_tokenvalue(number);
    (*login.mutable_terminalinfos())["auth"] = "guest";
    return login;
}

using ServerTest = PracticeTest;

TEST_F(ServerTest, AGuestEntersOnceAndHearsTheSceneInItsOrder) {
    Server server(world);
    Client client(server);
    client.Say(CGPingBuf());
    EXPECT_EQ(client.Heard(), std::vector{1003});
    client.Say(Guest("../../1"));
    EXPECT_EQ(client.Heard(), std::vector{1003});
    client.Say(Guest("-12"));
    EXPECT_EQ(client.Heard(), std::vector{1004});
    client.Say(CGEnterSceneBuf());
    client.Say(CGEnterSceneBuf());
    EXPECT_EQ(client.Heard(), (std::vector{1202, 1402, 1433, 1602, 1602, 1602, 1602, 1602, 1701, 2101, 2201, 2601, 2602,
                                           2708, 2801, 2903, 2904, 1006, 1420}));
}

TEST_F(ServerTest, ItsHabitsDecideWhatComesFirst) {
    Server server(world);
    Client client(server);
    CGRecruitBuf recruit;
    recruit.set_recruittype(1);
    recruit.set_count(1);
    world.Enter("guest 1").Gain(Diamonds, 1000);

    server.habits = {.tellsSceneFirst = true, .tellsSceneBackwards = true, .answersFirst = true};
    client.Say(Guest("1"));
    EXPECT_EQ(client.heard.front(), GC_GUIDE_MISSION_INFO);
    EXPECT_EQ(client.Heard().back(), GC_SCENE_INFO);
    client.Say(recruit);
    EXPECT_EQ(client.Heard().front(), GC_RECRUIT_INFO);

    server.habits = {.tellsSceneLast = true, .answersLast = true};
    client.Say(Guest("1"));
    client.Say(CGEnterSceneBuf());
    EXPECT_EQ(client.Heard().at(1), GC_ENTER_SCENE);
    client.Say(recruit);
    EXPECT_EQ(client.Heard().back(), GC_RECRUIT_INFO);
}

TEST_F(ServerTest, APlayerReturnsByTheLastTokenAndTheOldLinkIsClosed) {
    Server server(world);
    Client first(server), second(server), third(server);
    first.Say(Guest("5"));
    first.Say(CGEnterSceneBuf());
    CGPlayerReconnectionBuf back;
    back.set_logintoken("a guess");
    second.Say(back);
    EXPECT_FALSE(second.Last<GCPlayerReconnectionBuf>().success());
    EXPECT_FALSE(first.isClosed);

    back.set_logintoken(first.token);
    second.Say(back);
    EXPECT_TRUE(first.isClosed);
    const std::vector<int> heard = second.Heard();
    for (const int list : {1402, 2201, 1701, 1202, 2101})
        EXPECT_EQ(std::ranges::count(heard, list), 1) << list << ": what was said in between is lost";
    second.Say(CGPowerTipsBuf());
    EXPECT_EQ(second.Heard(), std::vector{1427});
}

TEST_F(ServerTest, WhatAPlayerHasOutlivesTheServer) {
    player.Of<Profile>().name = "燈";
    player.Of<Profile>().currency[Gold] = 77;
    world.Save();
    World again(folder / "practice");
    EXPECT_EQ(again.Everybody().size(), 1u);
    EXPECT_EQ(again.Enter("guest 1").Of<Profile>().name, "燈");
    EXPECT_EQ(again.Enter("guest 1").Has(Gold), 77);
    EXPECT_EQ(again.Enter("guest 2").Has(Gold), 0);
}

TEST_F(ServerTest, AFullDiskEndsNoGame) {
    const Quiet quiet;
    const std::string inTheWay = folder / Str("practice/", player.uuid, ".json");
    Files::CreateFolder(inTheWay);
    player.Of<Profile>().currency[Gold] = 77;
    Server server(world);
    server.Step(1000);
    server.Step(1000);
    EXPECT_EQ(quiet.Lines().size(), 1u);
    Files::Delete(inTheWay);
    server.Step(1000);
    EXPECT_EQ(World(folder / "practice").Enter("guest 1").Has(Gold), 77);
}
}
