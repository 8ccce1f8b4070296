#include "client/messaging/GameNetCommand.h"
#include "client/net/NetworkManager.h"
#include "client/net/ProtocolNetworkService.h"
#include "client/protocol/MessageIds.h"
#include "engine/device/Preferences.h"
#include "engine/device/WallClock.h"
#include "engine/object/Value.h"
#include "message/proto/common_message_desc.pb.h"
#include "message/proto/message_type_desc.pb.h"
#include <google/protobuf/util/json_util.h>

using namespace proto;

namespace {
/// What those messages say that go out by their id alone.
std::string DefaultBody(int messageId) {
    switch (messageId) {
    case CG_PLAYER_COOKIE_LOGIN:
        return WriteJson(Value::Map{{"timestamp", 1},
                                    {"tokenValue", Preferences::GetText("DebugLoginToken", "580")},
                                    {"terminalInfos", Value::Map{{"auth", "guest"}}}});
    case CG_ENTER_SCENE:
    case CG_TEST_BATTLE: return R"({"timestamp": 1})";
    case CG_OPEN_MISSION_STAGE: return R"({"timestamp": 2, "missionStageId": 10001})";
    case CG_BULLET_SCREEN_LIST: return R"({"timestamp": 1, "chapter": "1", "section": "1", "performance": "1"})";
    case CG_SEND_BULLET_SCREEN:
        return R"({"timestamp": 1, "chapter": "1", "section": "1", "performance": "1", "position": "CENTER",
                   "content": "woeirueqwoiureqowijrqoewijr"})";
    case CG_TEST: return R"({"timestamp": 29393, "testbool": true, "testinfo": {"testinfo": "dsafjkalsjf"}})";
    case CG_TEST_STRING: return WriteJson(Value::Map{{"timestamp", WallClock::Milliseconds()}});
    default: return "{}";
    }
}
}

void GameNetCommand::ConnectToServerNew(int port, const std::string& ip) {
    Link& game = NetworkManager::Init<ProtocolNetworkService>();
    game.SetServer(ip, port);
    game.Connect();
}

void GameNetCommand::DisConnected() {
    if (Link* const game = NetworkManager::Find(ServerKind::Game)) game->Close();
}

void GameNetCommand::SendMsg(int messageId) {
    const MessageKind* const kind = FindMessageKind(messageId);
    if (!kind || !kind->empty) return NetworkManager::Send(messageId, CGPingBuf()); // the envelope alone
    const std::unique_ptr<google::protobuf::Message> message(kind->empty->New());
    const auto read = google::protobuf::util::JsonStringToMessage(DefaultBody(messageId), message.get());
    if (!read.ok()) throw std::runtime_error(read.ToString());
    NetworkManager::Send(messageId, *message);
}
