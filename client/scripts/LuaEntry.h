#pragma once
#include "client/scripts/LuaEnvironment.h"
#include "engine/assets/Asset.h"
#include "engine/object/Component.h"
#include "engine/object/Signal.h"

struct ProtobufMessage;

/// The game's scripts. It runs the entry script, and calls the functions that scripts define. docs/SCRIPTS.md lists
/// them.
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
        return {entry, [entry, name](Args... args) {
                    if (!entry->m_lua.Call(name, {ToValue(args)...}))
                        throw std::runtime_error(Str("scripts have no function \"", name, '"'));
                }};
    }
    /// Lets such a function hear a signal, and only once however often scripts ask for it.
    template<class... Args> static void Listen(Signal<Args...>& signal, const std::string& function) {
        SignalToken& token = Current()->m_listening[{&signal, function}];
        signal.Remove(token);
        token = signal.Add(Function<Args...>(function));
    }

private:
    static Ref<LuaEntry> Current();
    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;
    void OnDestroy() override;

    std::shared_ptr<TextAsset> m_luaEntry;
    LuaEnvironment m_lua;
    /// By signal and function.
    std::map<std::pair<const void*, std::string>, SignalToken> m_listening;
    bool m_hasRun = false; // the entry script came to its end
    SETTINGS(LuaEntry, m_luaEntry)
};
