#pragma once
#include "client/app/SdkJson.h"
#include "client/events/Callbacks.h"
#include "engine/object/Component.h"

/// How the client was built, or is asked to behave.
enum class AppMode { Developing = 0, QA = 1, Release = 2 };
DESCRIBE_ENUM(AppMode, Developing, QA, Release)

/// The settings of the root object: content/application.json.
struct ApplicationSettings {
    AppMode m_AppMode = AppMode::Release;
    bool m_useAssetsBundle = false;
    bool isOpenGame = false; // enter the first state at once in `Release`
    bool useSDK = false;
    bool m_recordInput = true;
    bool m_quickLunch = true;
    std::string m_Status; // class name of the first application state
    std::string servers;  // address of the list of servers; without one, the game starts the practice server
    std::vector<std::string> m_globalLogic;
    bool showLanguageValue = false;
    bool useCacheWhenLoadResource = true;
};
DESCRIBE(ApplicationSettings, m_AppMode, m_useAssetsBundle, isOpenGame, useSDK, m_recordInput, m_quickLunch, m_Status,
         servers, m_globalLogic, showLanguageValue, useCacheWhenLoadResource)

/// The root of the client. It starts every service in a fixed order, enters the first state, and passes the engine's
/// calls on to lists that services subscribe to.
class ApplicationManager : public Component {
public:
    /// Makes the root object with the settings that the content gives, which starts the client.
    static ApplicationManager& Start() { return Start(ReadSettings()); }
    static ApplicationSettings ReadSettings();
    static ApplicationManager& Start(ApplicationSettings settings);

    static ApplicationManager& Instance();
    static bool Exists();
    static AppMode Mode();
    static std::string Version();

    /// What the platform's login gave, and the announcements that came with it.
    static std::string& Token();
    static std::string& AgeToken();
    static std::vector<NoticeMessage>& NoticeList();

    // Called every frame, late in it, at fixed steps and over the drawn scene.
    static ApplicationVoidCallback s_OnApplicationUpdate, s_OnApplicationLateUpdate, s_OnApplicationFixedUpdate,
        s_OnApplicationOnGUI;
    static ApplicationVoidCallback s_OnApplicationOnDrawGizmos; // for an editor's drawing pass; the game never calls it
    static ApplicationBoolCallback s_OnApplicationPause, s_OnApplicationFocus;
    static ApplicationVoidCallback s_OnApplicationQuit;
    /// Once, at the end of the start.
    static ApplicationVoidCallback s_OnApplicationModuleInitEnd;
    /// Starts all others, in their order. It stands in game/Start.cpp, above them.
    static void (*s_launch)(ApplicationManager& root);

    bool UseAssetsBundle() const { return settings.m_useAssetsBundle; }
    void SetResourceLoadType(bool useCache);
    void InitGlobalLogic();

    ApplicationSettings settings;
    std::string currentStatus; // written by every switch of state

private:
    void OnCreate() override;
    void OnFrame() override { s_OnApplicationUpdate(); }
    void OnLateFrame() override { s_OnApplicationLateUpdate(); }
    void OnFixedFrame() override { s_OnApplicationFixedUpdate(); }
    void OnGui() override { s_OnApplicationOnGUI(); }
    void ReadMode();
};
