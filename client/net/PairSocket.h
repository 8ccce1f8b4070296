#pragma once
#include "client/net/SocketBase.h"

/// The server's end of a link within this process, as tests and the tour hold it: without a socket, a thread or any
/// waiting.
///
///     PairEnd::ReplaceNetwork([&](const ServerAddress& address) { return server = std::make_shared<PairEnd>(); });
///     …
///     server->Send(WriteFrame(answer)); // the client's handlers run in its next frame
class PairEnd {
public:
    /// From now on links connect to the ends that this function returns, and a host's address is its name. When it
    /// returns none, nobody listens at that address. An empty function brings back the network.
    static void ReplaceNetwork(std::function<std::shared_ptr<PairEnd>(const ServerAddress&)> answer);

    /// All that the client has sent since the last call.
    std::string Take() { return std::exchange(m_received, {}); }
    void Send(std::string_view bytes);
    void Close();
    /// Until either side closes.
    bool IsOpen() const { return m_client != nullptr; }

private:
    friend class PairSocket;
    std::string m_received;
    SocketOwner* m_client = nullptr;
};

/// The client's end.
class PairSocket final : public SocketBase {
public:
    PairSocket(const ServerAddress& address, SocketOwner& owner);
    ~PairSocket() override;
    void Send(std::string_view bytes) override;
    void Step(float seconds) override;
    /// Whether links go to other ends in this process.
    static bool IsInUse();

private:
    std::shared_ptr<PairEnd> m_server;
    std::chrono::duration<float> m_sinceTick{};
};
