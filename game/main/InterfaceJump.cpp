#include "game/main/InterfaceJump.h"
#include "client/tables/DataBasePlus.h"
#include "client/ui/UIManager.h"
#include "engine/assets/Assets.h"
#include "engine/scene/Template.h"
#include "game/campaign/LevelChapterInformation.h"
#include "tables/client_window.h"

namespace {
std::string WindowOf(int id) {
    const auto row = DataBasePlus::GetDicInt<client_windowCSVData>().Share(id);
    return row ? row->E_name : "";
}
}

void InterfaceJump::JumpUI(int id, std::string_view camera) {
    if (id == NextMission) return LevelChapterInformation::Instance().SendOpenMission();
    if (const std::string name = WindowOf(id); !name.empty()) Jump(name, camera);
}

void InterfaceJump::Jump(std::string_view name, std::string_view camera) {
    UIManager::OpenGameUI(name, camera)->OnShow();
}

bool InterfaceJump::LeadsSomewhere(int id) { return id == NextMission || Assets::Has<Template>(WindowOf(id)); }
