#include "client/scripts/LuaEntry.h"
#include "client/messaging/ServerMessages.h"
#include "client/net/InputNetworkEvents.h"
#include "client/protocol/MessageIds.h"
#include "engine/assets/Assets.h"
#include "engine/device/Files.h"
#include "engine/object/Clock.h"
#include "engine/object/Log.h"
#include "engine/object/Scenode.h"
#include "engine/object/Service.h"
#include <algorithm>

namespace {
struct State {
    Ref<LuaEntry> instance;
};

/// A module "ui.main" is the file ui/main.lua or ui/main.lua.bytes; else the script "main" of the game's content.
std::optional<LuaEnvironment::Module> LoadModule(const std::string& module) {
    std::string path = module;
    std::ranges::replace(path, '.', '/');
    path += ".lua";
    if (!Files::StaysInside(path)) return std::nullopt;
    try {
        if (!Files::Exists(path)) path += ".bytes";
        if (std::optional<std::string> text = Files::Read(path)) return LuaEnvironment::Module{std::move(*text), path};
    } catch (const std::exception& failure) {
        Log::Error("LoadLuaFile fail ", path, " exception ", failure.what());
        return std::nullopt;
    }
    const std::string name = module.substr(module.rfind('.') + 1);
    if (std::optional<std::string> text = Assets::FindText(name)) return LuaEnvironment::Module{std::move(*text), name};
    return std::nullopt;
}
COMPONENT(LuaEntry)
}

LuaEntry::LuaEntry() : m_lua(LoadModule) {}

LuaEntry& LuaEntry::Start(std::string_view entryScript) {
    LuaEntry& entry = Scenode::Create("LuaEntry").Add<LuaEntry>();
    entry.m_luaEntry = Assets::Load<TextAsset>(entryScript);
    return entry;
}

Ref<LuaEntry> LuaEntry::Current() { return Service<State>().instance; }
bool LuaEntry::Exists() { return static_cast<bool>(Current()); }
bool LuaEntry::IsEnable() { return Exists() && Current()->IsEnabled(); }

void LuaEntry::CallLuaFuntion(std::string_view function, const std::string& param) {
    if (const Ref<LuaEntry> instance = Current()) instance->m_lua.Call(function, {param});
}
void LuaEntry::CallLuaFuntionMsg(std::string_view function, const ProtobufMessage& message) {
    const Ref<LuaEntry> instance = Current();
    if (!instance) return;
    const MessageKind* const kind = FindMessageKind(message.msgCode);
    instance->m_lua.Call(function, {Value::Map{{"msgCode", message.msgCode},
                                               {"msgName", kind ? kind->scriptName : ""},
                                               {"msgContent", message.msgContent}}});
}

void LuaEntry::OnCreate() {
    Service<State>().instance = *this;
    NetEventCenter::SetScriptHook(
        [](const ProtobufMessage& message) { CallLuaFuntionMsg("net_message_broadcast", message); });
    InputManager::AddAllEventListener<InputNetworkConnectStatusEvent>(
        {this, [this](const InputNetworkConnectStatusEvent& change) {
             m_lua.Call("net_status_changed", {EnumName(change.m_server), EnumName(change.m_status)});
         }});
}

void LuaEntry::OnStart() {
    if (!m_luaEntry) throw std::runtime_error("LuaEntry has no entry script");
    Log::Info(m_luaEntry->Name());
    m_lua.Run(m_luaEntry->text, m_luaEntry->Name());
    m_hasRun = true;
    m_lua.Call("OnLuaStart");
}

void LuaEntry::OnFrame() {
    if (m_hasRun) m_lua.Call("OnLuaUpdate", {Clock::Delta()});
}

void LuaEntry::OnDestroy() {
    if (m_hasRun && Node().IsActiveSelf()) m_lua.Call("OnLuaDestroy");
}
