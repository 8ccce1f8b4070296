#include "client/app/ApplicationManager.h"
#include "client/app/GameInfoCollecter.h"
#include "engine/assets/Assets.h"
#include "engine/device/Launch.h"
#include "engine/device/Preferences.h"
#include "engine/object/Engine.h"
#include "engine/object/Scenode.h"
#include "engine/object/Service.h"

ApplicationVoidCallback ApplicationManager::s_OnApplicationUpdate, ApplicationManager::s_OnApplicationLateUpdate,
    ApplicationManager::s_OnApplicationFixedUpdate, ApplicationManager::s_OnApplicationOnGUI,
    ApplicationManager::s_OnApplicationOnDrawGizmos, ApplicationManager::s_OnApplicationQuit,
    ApplicationManager::s_OnApplicationModuleInitEnd;
ApplicationBoolCallback ApplicationManager::s_OnApplicationPause, ApplicationManager::s_OnApplicationFocus;
void (*ApplicationManager::s_launch)(ApplicationManager&);

namespace {
struct State {
    Ref<ApplicationManager> instance;
    std::string token, ageToken;
    std::vector<NoticeMessage> notices;
};

const bool s_resetWithTheRest = Services::OnReset([] {
    for (ApplicationVoidCallback* list :
         {&ApplicationManager::s_OnApplicationUpdate, &ApplicationManager::s_OnApplicationLateUpdate,
          &ApplicationManager::s_OnApplicationFixedUpdate, &ApplicationManager::s_OnApplicationOnGUI,
          &ApplicationManager::s_OnApplicationOnDrawGizmos, &ApplicationManager::s_OnApplicationQuit,
          &ApplicationManager::s_OnApplicationModuleInitEnd})
        list->Clear();
    ApplicationManager::s_OnApplicationPause.Clear();
    ApplicationManager::s_OnApplicationFocus.Clear();
});
}

ApplicationSettings ApplicationManager::ReadSettings() {
    ApplicationSettings settings;
    if (const std::optional<std::string> text = Assets::FindText("application")) Read(ParseJson(*text), settings);
    if (Launch::Option("bundles")) settings.m_useAssetsBundle = true;
    if (Launch::Option("phone")) settings.useSDK = true;
    return settings;
}

ApplicationManager& ApplicationManager::Start(ApplicationSettings settings) {
    // Built aside, so that the settings are there before the object is.
    std::unique_ptr<Scenode> root = Scenode::Build("ApplicationManager");
    ApplicationManager& manager = root->Add<ApplicationManager>();
    manager.settings = std::move(settings);
    Scenode::Adopt(std::move(root));
    return manager;
}

ApplicationManager& ApplicationManager::Instance() { return *Service<State>().instance; }
bool ApplicationManager::Exists() { return static_cast<bool>(Service<State>().instance); }
AppMode ApplicationManager::Mode() { return Instance().settings.m_AppMode; }
std::string& ApplicationManager::Token() { return Service<State>().token; }
std::string& ApplicationManager::AgeToken() { return Service<State>().ageToken; }
std::vector<NoticeMessage>& ApplicationManager::NoticeList() { return Service<State>().notices; }

void ApplicationManager::OnCreate() {
    Service<State>().instance = *this;
    ReadMode();
    // Added before the launch, so that the services that have started hear of the end even if it fails.
    Engine::Paused.AddFor(this, [](bool paused) { s_OnApplicationPause(paused); });
    Engine::Focused.AddFor(this, [](bool focused) { s_OnApplicationFocus(focused); });
    Engine::Quitting.AddFor(this, [] { s_OnApplicationQuit(); });
    s_launch(*this);
}

void ApplicationManager::ReadMode() {
    const std::string_view built = EnumName(settings.m_AppMode);
    GameInfoCollecter::AddAppInfoValue("Build App Mode", built);
    std::string wanted = Preferences::GetText("AppMode", std::string(built));
    if (const std::optional<std::string> mode = Launch::Option("mode")) wanted = *mode; // for this run alone
    if (const auto mode = EnumByName<::AppMode>(wanted))
        settings.m_AppMode = *mode;
    else
        Log::Error("the stored preference AppMode is no build mode: ", wanted);
}
