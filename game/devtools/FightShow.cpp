#include "client/assets/ResourceManager.h"
#include "client/events/EventFactoryClass.h"
#include "client/messaging/NetDataManage.h"
#include "engine/scene/Template.h"
#include "game/battle/BattleEvents.h"
#include "game/battle/BattleScene.h"
#include "game/battle/WarWindow.h"
#include "game/devtools/FightScript.h"
#include "message/proto/mission_message_desc.pb.h"

namespace {
/// Plays a made-up battle in the game's own window.
class FightShow : public Component, public FightScript {
    SETTINGS(FightShow, heroes, enemies, turns, life, map)

    void OnStart() override { StartRoutine(Play()); }
    Routine Play() {
        BattleScene::Enter();
        Until there([] { return BattleScene::IsThere(); });
        co_await there;
        ResourceManager::Hold<Template>(map)->Create(Scenode::FindActive("BattleMapRoot"));
        WarWindow::OpenWindow();
        NetDataManage::Add(Fight());
        EventFactoryClass::Broadcast(OP_BATTLE_DATA_COMPLETE);
    }

    std::string map = "battle_shore";
};
COMPONENT(FightShow)
}
