#include "client/app/ApplicationManager.h"
#include "client/app/RunLog.h"
#include "client/assets/ResourceManager.h"
#include "client/audio/AudioPlayManager.h"
#include "client/console/GUIConsole.h"
#include "client/data/InterfaceJumpManage.h"
#include "client/input/InputManager.h"
#include "client/messaging/ServerMessages.h"
#include "client/platform/SDKManager.h"
#include "client/replay/DevelopReplayManager.h"
#include "client/scripts/LuaEntry.h"
#include "client/states/ApplicationStatusManager.h"
#include "client/states/MemoryManager.h"
#include "client/texts/LanguageManage.h"
#include "client/texts/LanguageManager.h"
#include "client/time/GlobalLogicManager.h"
#include "client/time/Timer.h"
#include "client/ui/components/GetMobileType.h"
#include "client/update/HotUpdateManager.h"
#include "engine/device/Device.h"
#include "engine/device/Screen.h"
#include "engine/object/Guard.h"
#include "game/MainGameManager.h"
#include "game/accounts/AccountMergeController.h"
#include "game/accounts/AccountServices.h"
#include "game/accounts/RealNameManager.h"
#include "game/accounts/StorePayController.h"
#include "game/battle/BattleReportManager.h"
#include "game/battle/effects/BattleEffectManager.h"
#include "game/battle/figures/BattleRoleInfoMgr.h"
#include "game/campaign/LevelRoad.h"
#include "game/devtools/SampleMenu.h"
#include "game/devtools/panels/TestPanels.h"
#include "game/formation/GetReadyManager.h"
#include "game/guide/GuideManager.h"
#include "game/heroes/CharacterManager.h"
#include "game/mail/MailManager.h"
#include "game/player/AttributeManager.h"
#include "game/recruit/DrawCardManager.h"
#include "game/story/PlotManage.h"

// What starts with the client, and in which order. All features may use the root object and the game's managers, so
// those include no feature; this file includes them all.

namespace {
/// The services that every state may count on, in the order in which they start.
constexpr void (*ServicesFirst[])() = {
    AudioPlayManager::Init,         MemoryManager::Init,      Timer::Init, InputManager::Init, UIManager::Init,
    ApplicationStatusManager::Init, GlobalLogicManager::Init,
};
/// What starts only after the first state has been entered.
constexpr void (*ServicesLast[])() = {
    RealNameManager::Init,        StorePayController::EventAdd,
    AccountMergeController::Init, StaticReportController::Init,
    LanguageManager::Init,        [] { MainGameManager::Instance(); },
    ServerMessages::Init,         SampleMenu::Init,
};

void Run(std::span<void (*const)()> services) {
    for (void (*const start)() : services) start();
}

/// Scripts are a part of what an update brings, so they start behind the states that update the content.
void StartScripts() {
    const IApplicationStatus* state = ApplicationStatusManager::Current();
    if (!LuaEntry::Exists() && !(state && state->ShowsInstalledContent())) LuaEntry::Start("Boot");
}

/// The game itself: its first state and its scripts.
void Begin(ApplicationManager& root) {
    const ApplicationSettings& settings = root.settings;
    SDKManager::Init();
    root.InitGlobalLogic();
    ApplicationStatusManager::OnStatusChangeCallBack.Add([](auto&) { StartScripts(); });
    if (settings.m_AppMode == AppMode::Release) {
        if (settings.isOpenGame) ApplicationStatusManager::EnterStatus(settings.m_Status, true);
    } else if (!settings.m_Status.empty()) {
        ApplicationStatusManager::EnterTestModel(settings.m_Status);
    }
    StartScripts();
}

void LaunchByMode(ApplicationManager& root) {
    if (root.settings.m_AppMode == AppMode::Release) {
        RunLog::Init(false);
        return Begin(root);
    }
    GUIConsole::Init();
    TestPanels::Init();
    DevelopReplayManager::SetOnLunchCallBack([&root] { Begin(root); }); // a menu may come first
    DevelopReplayManager::Init(root.settings.m_quickLunch);
}

void Launch(ApplicationManager& root) {
    Screen::KeepAwake(true);
    root.SetResourceLoadType(root.settings.useCacheWhenLoadResource);
    Run(ServicesFirst);
    Guard("the first state", [&] { LaunchByMode(root); });
    Run(ServicesLast);
    ApplicationManager::s_OnApplicationModuleInitEnd();
}
const bool s_isKnown = (ApplicationManager::s_launch = Launch, true);
}

void MainGameManager::OnInit() {
    AttributeMgr = AttributeManager::Instance();
    CharacterMgr = CharacterManager::Instance();
    BattleEffectMgr = BattleEffectManager::Instance();
    GetReadyMgr = GetReadyManager::Instance();
    BattleReportMgr = BattleReportManager::Instance();
    LanguageMgr = LanguageManage::Instance();
    InterfaceJumpMgr = InterfaceJumpManage::Instance();
    MailMgr = MailManager::Instance();
    GetMoblieType = GetMobileType::Instance();
    BattleRoleMgr = BattleRoleInfoMgr::Instance();
    DrawCardMgr = DrawCardManager::Instance();
    GuideMgr = GuideManager::Instance();
}

bool MainGameManager::HasTimeForNews() {
    for (const char* const busy : {"MainLoginWindow", "WarWindow", "War_winWindow"})
        if (UIManager::GetUI(busy)) return false;
    return !PlotManage::IsOpen() && !LevelRoad::IsOnWay();
}

void ApplicationManager::SetResourceLoadType(bool useCache) {
    if (UseAssetsBundle()) HotUpdateManager::CheckLocalVersion();
    ResourceManager::Initialize(UseAssetsBundle() ? AssetsLoadType::AssetBundle : AssetsLoadType::Resources, useCache);
}
void ApplicationManager::InitGlobalLogic() {
    // A name that is wrong costs its logic, not the launch.
    for (const std::string& name : settings.m_globalLogic) Guard(name, [&] { GlobalLogicManager::InitLogic(name); });
}

std::string ApplicationManager::Version() {
    return Str(Device::Facts().version, ".", HotUpdateManager::GetHotUpdateVersion());
}
