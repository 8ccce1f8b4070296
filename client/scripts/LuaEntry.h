#pragma once
#include "client/scripts/LuaEnvironment.h"
#include "engine/assets/Asset.h"
#include "engine/object/Component.h"

struct ProtobufMessage;

/// The game's scripts. It runs the entry script, which may define these functions:
///
///     OnLuaStart()                          before the first frame
///     OnLuaUpdate(seconds)                  every frame
///     OnLuaDestroy()                        at the end
///     net_message_broadcast(message)        for each message of the game server, before anybody else hears of it
///     net_status_changed(server, status)    "Game" or "Account", and a name of `NetworkState`
///
/// and all that the game calls by name. A message is a table with `msgCode`, `msgName` ("GcShopInfo") and its bytes;
/// `LuaNetDataManage.Read(message)` gives its fields.
class LuaEntry : public Component {
public:
    LuaEntry();
    /// Puts it into the scene, with the entry script of that name.
    static LuaEntry& Start(std::string_view entryScript);
    static bool Exists();
    /// Whether there are scripts to ask; some windows leave their opening and closing to them.
    static bool IsEnable();

    // Nothing happens where scripts define no function of that name. What it throws reaches the caller.
    static void CallLuaFuntion(std::string_view function, const std::string& param);
    static void CallLuaFuntionMsg(std::string_view function, const ProtobufMessage& message);
    /// A function of the scripts that run now, for whoever calls it with plain data.
    template<class... Args> static Handler<Args...> Function(const std::string& name) {
        const Ref<LuaEntry> entry = Current();
        return {entry, [entry, name](Args... args) { entry->m_lua.Call(name, {ToValue(args)...}); }};
    }

private:
    static Ref<LuaEntry> Current();
    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;
    void OnDestroy() override;

    std::shared_ptr<TextAsset> m_luaEntry;
    LuaEnvironment m_lua;
    bool m_hasRun = false; // the entry script came to its end
    SETTINGS(LuaEntry, m_luaEntry)
};
