#include "client/messaging/GameNetCommand.h"
#include "client/net/PairSocket.h"
#include "client/protocol/Frames.h"
#include "client/protocol/MessageIds.h"
#include "engine/device/WallClock.h"
#include "message/proto/base_message_desc.pb.h"
#include "tests/client/ClientTest.h"

TEST(GameNetCommand, SendsByTheIdAlone) {
    Engine::Reset();
    const auto server = std::make_shared<PairEnd>();
    PairEnd::ReplaceNetwork([&](const ServerAddress&) { return server; });
    GameNetCommand::ConnectToServerNew(9001, "127.0.0.1");
    WallClock::Replace([] { return WallClock::Time(std::chrono::milliseconds(1700000000123)); });

    for (const auto& [id, body] : std::initializer_list<std::pair<int, std::string>>{
             {1002, R"({"timestamp":"1","tokenValue":"580","terminalInfos":{"auth":"guest"}})"},
             {1005, R"({"timestamp":"1"})"},
             {1201, "{}"},
             {1503, "{}"},
             {1803, "{}"},
             {1805, R"({"timestamp":"2","missionStageId":10001})"},
             {2301, R"({"timestamp":"1","chapter":"1","section":"1","performance":"1"})"},
             {2303, R"({"timestamp":"1","chapter":"1","section":"1","performance":"1","position":"CENTER",)"
                    R"("content":"woeirueqwoiureqowijrqoewijr"})"},
             {9001, R"({"timestamp":"29393","testbool":true,"testinfo":{"testinfo":"dsafjkalsjf"}})"},
             {9003, R"({"timestamp":"1700000000123"})"},
             {9005, R"({"timestamp":"1"})"},
         }) {
        GameNetCommand::SendMsg(id);
        FrameCutter frames;
        frames.Add(server->Take());
        std::string_view bytes;
        ASSERT_TRUE(frames.Next(bytes)) << id;
        const auto envelope = ParseMessage<proto::GameBaseProtobufMessage>(bytes);
        EXPECT_EQ(int{envelope->code()}, id);
        EXPECT_EQ(MessageText(*ParseMessage(id, envelope->content())), body) << id;
    }
    GameNetCommand::SendMsg(2202); // no class has it
    EXPECT_EQ(server->Take(), WriteFrame(2202, ""));
    WallClock::Replace(nullptr);
    Engine::Reset();
}
