#include "game/main/InterfaceJump.h"
#include "client/scripts/LuaEntry.h"
#include "client/scripts/ScriptFunctions.h"
#include "client/tables/DataBasePlus.h"
#include "client/ui/UIManager.h"
#include "client/ui/UIManagerExpand.h"
#include "engine/assets/Assets.h"
#include "engine/scene/Template.h"
#include "game/campaign/LevelChapterInformation.h"
#include "tables/client_window.h"

namespace {
std::string WindowOf(int id) {
    const auto row = DataBasePlus::GetDicInt<client_windowCSVData>().Find(id);
    return row ? row->E_name : "";
}

std::map<std::string, void (*)()>& Ways() {
    static std::map<std::string, void (*)()> ways;
    return ways;
}

void Open(const std::string& name, std::string_view camera) {
    if (const auto way = Ways().find(name); way != Ways().end()) return way->second();
    UIManager::OpenGameUI(name, camera)->OnShow();
}

void Close(const std::string& name) {
    UIWIndowBaseExpand::Close();
    UIManager::CloseUIWindow(name);
}

const ScriptFunctions s_functions{"InterfaceJump",
                                  {{"Open", [](const std::string& name) { Open(name, ""); }}, {"Close", Close}}};
}

void InterfaceJump::JumpUI(int id, std::string_view camera) {
    if (id == NextMission) return LevelChapterInformation::Instance().SendOpenMission();
    if (const std::string name = WindowOf(id); !name.empty()) Jump(name, camera);
}

void InterfaceJump::Jump(const std::string& name, std::string_view camera) {
    if (camera.empty() && LuaEntry::IsEnable())
        LuaEntry::CallLuaFuntion("g_open_window", name);
    else
        Open(name, camera);
}

void InterfaceJump::Leave(const std::string& name) {
    if (LuaEntry::IsEnable())
        LuaEntry::CallLuaFuntion("g_close_window", name);
    else
        Close(name);
}

bool InterfaceJump::AddWay(std::string name, void (*open)()) { return Ways().emplace(std::move(name), open).second; }
bool InterfaceJump::HasOwnWay(int id) { return id == NextMission || Ways().contains(WindowOf(id)); }
bool InterfaceJump::LeadsSomewhere(int id) { return id == NextMission || Assets::Has<Template>(WindowOf(id)); }
