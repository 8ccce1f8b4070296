#include "game/battle/BattleScene.h"
#include "client/ui/UIManager.h"
#include "engine/scene/Camera.h"
#include "engine/scene/Scenes.h"
#include "game/battle/figures/RoleManage.h"

namespace {
constexpr std::string_view Name = "BattleScene";
void ShowMainScreens(bool isShown) { UIManager::GetCamera("perspectiveUI").Node().SetActive(isShown); }
}

void BattleScene::Enter() {
    Scenes::Load(std::string(Name));
    ShowMainScreens(false);
}

bool BattleScene::IsThere() { return Scenes::IsLoaded(Name); }

void BattleScene::Leave() {
    RoleManage::Instance().RemoveEnemyRole();
    RoleManage::Instance().RemovePlayerRole();
    Scenes::Unload(Name);
    ShowMainScreens(true);
}
