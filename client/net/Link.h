#pragma once
#include "client/net/HeartBeatBase.h"
#include "client/net/INetworkInterface.h"
#include "client/net/SocketBase.h"
#include <atomic>
#include <mutex>

/// The link to one server, over any number of connections, one after the other. Its socket writes and reads on a thread
/// of its own; what comes waits here until `NetworkManager` hands it on in the next frame, and the socket stops reading
/// while too much waits. When a link is replaced, what still waits in the old one is dropped.
///
///     Link& game = NetworkManager::Init<ProtocolNetworkService>();
///     game.SetServer("127.0.0.1", 7000);
///     game.Connect();
///
/// In tests and in the tour the other side is a `PairEnd` in the same process.
class Link final : SocketOwner {
public:
    /// TCP, or the other end in this process.
    static std::unique_ptr<SocketBase> MakeUsualSocket(const ServerAddress& address, SocketOwner& owner);
    explicit Link(std::unique_ptr<INetworkInterface> codec, MakeSocket makeSocket = &MakeUsualSocket);
    ~Link();

    /// Waits until the name is found, and throws when there is none such. It counts from the next `Connect` on.
    void SetServer(const std::string& host, int port);
    const ServerAddress& Address() const { return m_address; }
    /// Begins anew when it is connected. An attempt at the same address goes on, one at another is given up.
    void Connect();
    /// Reports a break, even of nothing.
    void Close();
    bool IsConnect() const { return m_phase == Phase::Open; }

    /// Whole frames. They wait for the server, the caller doesn't. They are lost while the link is being connected, and
    /// on one that is closed, which is reported as a break.
    void Send(std::string_view bytes);
    /// A message known by the name of its type. Throws for one that can't be written.
    void SendMessage(const std::string& type, const Value& data) { Send(m_codec->PackMessage(type, data)); }
    /// The type stands in the data, as "MT". Failures go to the log.
    void SendMessage(const Value& data);

    /// Asks the server every so many milliseconds whether it is still there, and ends the connection when it isn't.
    /// None stops it.
    void SetHeartBeat(std::optional<float> spaceTime);

    /// What has come since the last call.
    NetworkNews TakeNews();

    /// Every frame on the main thread.
    void Step(float seconds);

private:
    enum class Phase { Closed, Connecting, Open };
    static constexpr size_t MostWaiting = 1 << 16;

    void Report(NetworkState status);
    void OnStatus(NetworkState status) override;
    bool TakesMore() override;
    bool OnBytes(std::string_view bytes) override;
    bool OnTick(SocketBase& socket) override;
    bool IsFull() const { return m_waiting >= MostWaiting; }

    std::unique_ptr<INetworkInterface> m_codec;
    MakeSocket m_makeSocket;
    ServerAddress m_address, m_connectedTo;
    std::atomic<Phase> m_phase = Phase::Closed;
    std::mutex m_lock;
    NetworkNews m_news;
    size_t m_waiting = 0; // bytes, since the first message that waits
    std::optional<HeartBeatBase> m_heartBeat;
    std::string m_heartBeatBytes;
    std::unique_ptr<SocketBase> m_socket; // goes first: its thread calls the rest
};
