#pragma once
#include "client/core/Callbacks.h"
#include <memory>
#include <string>
#include <string_view>

// What the start asks of parts of the client that are yet to come. Each class moves out of here, under the same name,
// when its own part is built.

/// The developers' console on the screen: does nothing.
struct GUIConsole {
    static void Init() {}
};

/// The run's log file: is never opened.
struct RunLog {
    static void Init(bool isOpenLog);
};

/// The phone's platform: every property has its default.
struct SDKManager {
    static void Init() {}
    static std::string GetProperties(std::string_view key, std::string defaultValue);
};

/// The record and replay tool: nobody chooses, the game goes on at once.
struct DevelopReplayManager {
    static void SetOnLunchCallBack(CallBack<> callback);
    static void Init(bool isQuickLunch);
    /// Seconds since the recording began.
    static float CurrentTime() { return 0; }
};

/// The remote console's page of values: nobody reads it.
struct AppInfoCollecter {
    static void AddCustomInfoValue(std::string_view label, std::string_view key, std::string_view jsonValue,
                                   std::string_view description);
};

/// What makes the tutorial look whether it has something to say.
enum class GuideTypeTigger { OP_GUIDE_MAIN_TIGGER_ONE = 1, OP_GUIDE_MAIN_TIGGER_TWO = 2 }; // a window opened, closed

/// The tutorial: there is none. Tests put a recorder into its place.
class GuideManager {
public:
    virtual ~GuideManager() = default;
    virtual void CheckMainTiggerState(GuideTypeTigger tiggerType, const std::string& value) = 0;
};
struct MainGameManager {
    static std::unique_ptr<GuideManager>& GuideMgr();
};

/// The link to the game server: there is none.
struct NetworkManager {
    static void DisConnect() {}
    static void Dispose() {}
};
