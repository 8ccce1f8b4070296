#pragma once
#include "client/remote/services/AppInfoCollecter.h"
#include "engine/object/Value.h"

/// Values for the information page of the remote console.
class GameInfoCollecter {
public:
    template<class T> static void AddPlayerInfoValue(std::string_view key, const T& value, std::string_view text = "") {
        AddCustomInfoValue("Player", key, value, text);
    }
    template<class T>
    static void AddNetworkStateInfoValue(std::string_view key, const T& value, std::string_view text = "") {
        AddCustomInfoValue("NetworkState", key, value, text);
    }
    template<class T> static void AddAppInfoValue(std::string_view key, const T& value, std::string_view text = "") {
        AddCustomInfoValue("App", key, value, text);
    }
    template<class T>
    static void AddCustomInfoValue(std::string_view label, std::string_view key, const T& value,
                                   std::string_view description = "") {
        VeskRemoteConsole::AppInfoCollecter::AddCustomInfoValue(label, key, value, description);
    }
};

/// A value that developers watch on the screen.
struct GameMonitorData {
    std::string key, description;
    Value showValue;
};

/// All watched values, by key.
class GameDataMonitor {
public:
    static const std::map<std::string, GameMonitorData, std::less<>>& GameData();
    static void PushData(std::string_view key, Value value, std::string_view description);
    static void RemoveData(std::string_view key);
};
