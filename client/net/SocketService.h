#pragma once
#include "client/net/SocketBase.h"
#include <atomic>
#include <mutex>
#include <thread>

/// One TCP connection. A thread of its own connects, writes and reads; a pipe wakes it.
class SocketService final : public SocketBase {
public:
    SocketService(const ServerAddress& address, SocketOwner& owner);
    /// What was sent before still goes out, as far as it doesn't have to wait.
    ~SocketService() override;
    void Send(std::string_view bytes) override;

private:
    enum class Came { Bytes, Nothing, End };
    struct Pipe {
        Pipe();
        ~Pipe();
        int woken = -1, wakeUp = -1;
    };

    void Run();
    void Connect(int socket, const struct addrinfo& server);
    void Transfer(int socket);
    Came ReadFrom(int socket);
    bool WriteTo(int socket);
    void WakeUp() const;

    const ServerAddress m_address;
    SocketOwner& m_owner;
    const Pipe m_pipe;
    std::atomic<bool> m_isEnding = false;

    std::mutex m_lock;
    std::string m_toSend;

    // The thread's own.
    std::string m_sending;
    size_t m_sent = 0;
    std::unique_ptr<char[]> m_readData;
    std::thread m_thread;
};
