#pragma once
#include "client/net/Link.h"

class NetClientManager;

/// An addition to a `NetClientManager`. It is called on the main thread for all that happens on the link.
class NetPluginBase {
public:
    virtual ~NetPluginBase() = default;
    virtual void Update(float /*seconds*/) {}
    virtual void OnConnectStateChange(NetworkState) {}
    virtual void OnReceiveMsg(const NetWorkMessage&) {}
    virtual void OnSendMsg(const std::string& /*type*/, const Value& /*data*/) {}

protected:
    friend class NetClientManager;
    NetClientManager* m_network = nullptr;
};

/// A link beside those that the game has, extended by plug-ins. Its owner calls `Update` every frame, or adds a
/// `MessageDispatcherNetPlugin`, which does.
class NetClientManager {
public:
    explicit NetClientManager(std::unique_ptr<INetworkInterface> codec, MakeSocket makeSocket = &Link::MakeUsualSocket)
        : m_link(std::move(codec), std::move(makeSocket)) {}

    /// One of each class: a second call answers the first one's.
    template<class Plugin, class... Parameters> Plugin& AddPlugin(Parameters&&... parameters) {
        if (Plugin* const known = GetPlugin<Plugin>()) return *known;
        auto plugin = std::make_unique<Plugin>(std::forward<Parameters>(parameters)...);
        plugin->m_network = this;
        Plugin& added = *plugin;
        m_plugins.push_back(std::move(plugin));
        return added;
    }
    template<class Plugin> Plugin* GetPlugin() const {
        for (const auto& plugin : m_plugins)
            if (auto* const found = dynamic_cast<Plugin*>(plugin.get())) return found;
        return nullptr;
    }

    void SetServer(const std::string& ip, int port) { m_link.SetServer(ip, port); }
    void Connect() { m_link.Connect(); }
    void DisConnect() { m_link.Close(); }
    bool IsConnect() const { return m_link.IsConnect(); }
    const std::string& RemoteIP() const { return m_link.Address().ip; }
    void SendMessage(const std::string& type, const Value& data);
    // As the link has them; plug-ins don't hear of these.
    void SendMessage(const Value& data) { m_link.SendMessage(data); }
    void Send(std::string_view bytes) { m_link.Send(bytes); }
    void Update(float seconds);

private:
    /// One that fails costs the others nothing.
    template<class Call> void Each(std::string_view step, Call call);

    Link m_link;
    std::vector<std::unique_ptr<NetPluginBase>> m_plugins;
};
