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
             {1201, "{}"},
             {9003, R"({"timestamp":"1700000000123"})"},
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
    for (const MessageKind& kind : MessageKinds()) EXPECT_NO_THROW(GameNetCommand::SendMsg(kind.id)) << kind.schemaName;
    WallClock::Replace(nullptr);
    Engine::Reset();
}
