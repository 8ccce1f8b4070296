#pragma once
#include <string>
#include <string_view>
#include <vector>

/// The other side of a real connection on this machine. The test plays the server itself.
class ServerSocket {
public:
    ServerSocket();
    ~ServerSocket();
    ServerSocket(const ServerSocket&) = delete;
    ServerSocket& operator=(const ServerSocket&) = delete;

    int Port() const { return m_port; }
    /// Waits for a caller, and talks with that one from now on.
    void Accept();
    /// Takes whoever has called so far, and hangs up on them.
    void AcceptAll();
    /// No new caller hears anything any more.
    void IgnoreCalls();

    void Send(std::string_view bytes) const;
    std::string Receive(size_t count) const;
    /// Until the client has closed.
    std::string ReceiveAll() const;
    void Hang();

private:
    int m_listener, m_port, m_client = -1;
    std::vector<int> m_callers; // who fill the queue
};
