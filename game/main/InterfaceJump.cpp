#include "game/main/InterfaceJump.h"
#include "client/scripts/LuaEntry.h"
#include "client/scripts/ScriptFunctions.h"
#include "client/tables/DataBasePlus.h"
#include "client/ui/UIManager.h"
#include "client/ui/UIManagerExpand.h"
#include "client/ui/common/CommonUtil.h"
#include "engine/assets/Assets.h"
#include "engine/object/Log.h"
#include "engine/scene/Template.h"
#include "engine/ui/ControlEvent.h"
#include "game/campaign/LevelChapterInformation.h"
#include "game/campaign/WorldMap2Window.h"
#include "game/main/MainScreens.h"
#include "game/player/MainFuncLockManager.h"
#include "tables/client_window.h"

namespace {
using Locks = MainFuncLockManager;
constexpr int Map = 2, HarderMissions = 8, NormalMissions = 9; // by itself the map shows the mode of the last time

std::map<std::string, void (*)()>& Ways() {
    static std::map<std::string, void (*)()> ways;
    return ways;
}

/// Popups open over the main screens. The player also waits there for a window with a way of its own. All others take
/// the place of the main screens.
bool NeedsMainScreens(const std::string& name) {
    if (Ways().contains(name)) return true;
    const std::shared_ptr<const Template> made = Assets::Load<Template>(name);
    const Ref<UIWindowBase> window = made->Tree().Get<UIWindowBase>();
    return window && window->m_UIType == UIType::PopUp;
}

/// Says why not.
bool IsLocked(const std::string& name) {
    for (const client_windowCSVData& row : DataBasePlus::GetDicInt<client_windowCSVData>()) {
        const std::optional<int> button = row.E_name == name ? Locks::GetButtonId(row.Id) : std::nullopt;
        if (!button || Locks::ChenckButtonState(*button)) continue;
        if (const std::string notice = Locks::GetLockNoticeString(*button); !notice.empty())
            CommonUtil::ShowTip(notice);
        return true;
    }
    return false;
}

void Open(const std::string& name) {
    if (IsLocked(name)) return;
    if (NeedsMainScreens(name)) MainScreens::Enter();
    if (const auto way = Ways().find(name); way != Ways().end()) return way->second();
    UIManager::OpenGameUI(name, NeedsMainScreens(name) ? "GuideUI" : "")->OnShow();
}

void Close(const std::string& name) {
    UIWIndowBaseExpand::Close();
    UIManager::CloseUIWindow(name);
}

const bool s_canEnter =
    TemplateActions::Add("enter", [](Scenode&, const Value& window) { InterfaceJump::JumpUI(ReadAs<int>(window)); });
const ScriptFunctions s_functions{
    "InterfaceJump", {{"JumpUI", [](int id) { return InterfaceJump::JumpUI(id); }}, {"Open", Open}, {"Close", Close}}};
}

bool InterfaceJump::JumpUI(int id) {
    if (id == NextMission) {
        if (Campaign().GetMissionId()) return Campaign().SendOpenMission(), true;
        id = Map;
    }
    const auto row = DataBasePlus::GetDicInt<client_windowCSVData>().Find(id);
    if (!row || !Assets::Has<Template>(row->E_name)) return Log::Warning("no window has the id ", id), false;
    if (!JumpUI(row->E_name)) return false;
    if (id == HarderMissions) WorldMap2Window::Turn(LevelType::OP_OPERATING);
    if (id == NormalMissions) WorldMap2Window::Turn(LevelType::OP_ORDINARY);
    return true;
}

bool InterfaceJump::JumpUI(const std::string& name) {
    if (IsLocked(name)) return false;
    if (!NeedsMainScreens(name)) MainScreens::Leave();
    if (LuaEntry::IsEnable())
        LuaEntry::CallLuaFuntion("g_open_window", name);
    else
        Open(name);
    return true;
}

void InterfaceJump::Leave(const std::string& name) {
    if (LuaEntry::IsEnable())
        LuaEntry::CallLuaFuntion("g_close_window", name);
    else
        Close(name);
}

bool InterfaceJump::AddWay(std::string name, void (*open)()) { return Ways().emplace(std::move(name), open).second; }
