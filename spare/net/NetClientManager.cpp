/*
 * Passes what happens on one link to the plug-ins, in the order they were added. `Update` drives
 * it all: it steps the link, takes its news once, and reports messages, then states, then the
 * frame itself.
 */
#include "spare/net/NetClientManager.h"
#include "engine/object/Log.h"
#include "engine/object/TypeName.h"

template<class Call> void NetClientManager::Each(std::string_view step, Call call) {
    for (size_t i = 0; i < m_plugins.size(); ++i) { // one may add another
        // A plug-in added during the call may move the vector's storage, but not the plug-in
        // itself, and gets its turn in the same round.
        NetPluginBase& plugin = *m_plugins[i];
        try {
            call(plugin);
        } catch (const std::exception& failure) {
            Log::Error(TypeName(typeid(plugin)), step, " \n", failure.what());
        }
    }
}

void NetClientManager::SendMessage(const std::string& type, const Value& data) {
    if (!IsConnect()) return Log::Error("socket 未连接！");
    // Plug-ins hear of a message before the link gets it, and not at all without a connection.
    Each(".OnSendMsg", [&](NetPluginBase& plugin) { plugin.OnSendMsg(type, data); });
    m_link.SendMessage(type, data);
}

void NetClientManager::Update(float seconds) {
    m_link.Step(seconds);
    const NetworkNews news = m_link.TakeNews();
    for (const NetWorkMessage& message : news.messages)
        Each(".OnReceiveMsg", [&](NetPluginBase& plugin) { plugin.OnReceiveMsg(message); });
    for (const NetworkState state : news.states)
        Each(Str("=>", EnumName(state)), [&](NetPluginBase& plugin) { plugin.OnConnectStateChange(state); });
    Each(".Update", [&](NetPluginBase& plugin) { plugin.Update(seconds); });
}
