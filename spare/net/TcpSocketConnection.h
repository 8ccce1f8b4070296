#pragma once
#include <atomic>
#include <functional>
#include <string>
#include <sys/types.h>

/// Reads frames from a TCP connection that stands already: four bytes of length, the lowest first, and so many bytes.
/// Those that are shorter than two bytes end it. All handlers run on the thread that calls `StartRecMsg`.
class TcpSocketConnection {
public:
    /// The socket closes with this object.
    TcpSocketConnection(int socket, size_t recLength) : m_socket(socket), m_recLength(recLength) {}
    ~TcpSocketConnection();
    TcpSocketConnection(const TcpSocketConnection&) = delete;
    TcpSocketConnection& operator=(const TcpSocketConnection&) = delete;

    /// Gets the whole frame, with its length.
    std::function<void(TcpSocketConnection&, const std::string& frame)> HandleRecMsg;
    std::function<void(TcpSocketConnection&)> HandleClientClose;
    std::function<void(const std::exception&)> HandleException;

    /// Until the connection ends.
    void StartRecMsg();
    /// From any thread. Only the first call counts.
    void Close();
    bool IsSocketConnected() const;

private:
    void Cut(std::string& surplus, ssize_t bytesRead);

    const int m_socket;
    const size_t m_recLength;
    std::atomic<bool> m_isClosed = false;
};
