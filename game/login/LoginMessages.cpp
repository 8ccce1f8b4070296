#include "client/messaging/GameNetCommand.h"
#include "client/messaging/ServerMessages.h"
#include "client/platform/phone/BuryManager.h"
#include "client/ui/common/SystemTipManager.h"
#include "engine/object/Log.h"
#include "message/proto/common_message_desc.pb.h"
#include "message/proto/player_message_desc.pb.h"
#include "message/proto/test_message_desc.pb.h"

using namespace proto;

// What the game does with the server's messages about the login, whatever window is open.

namespace {
void EnterScene() {
    Log::Info("收到sceneInfo");
    GameNetCommand::SendMsg(CG_ENTER_SCENE);
}

void Tell(const GCSystemMessageBuf& message) {
    if (message.content() >= LOGIN_UNKOWN_ERROR_LANG_TYPE && message.content() <= USE_RANDOM_NAME_UP_LANG_TYPE)
        BuryManager::Send("game_event", "game_login_landing", {{"status", "failure"}});
    SystemTipManager::ShowTip(message);
    Log::Warning("系统消息\n", EnumName(LangConstantsType_descriptor(), message.content()));
}

const ServerMessages s_messages{[] {
    On<GCSceneInfoBuf>(EnterScene);
    On<GCEnterSceneBuf>([] { GameNetCommand::SendMsg(CG_TEST_STRING); });
    On<GCSystemMessageBuf>(Tell);
    On<GCTestBuf>();
}};
}
