#pragma once
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>

namespace practice {

/// All sockets of the server, on one thread. Sending never blocks: bytes that a client doesn't take yet are kept for
/// it.
class Sockets {
public:
    /// A client's connection.
    class Connection {
    public:
        void Send(std::string_view bytes) { m_unsent += bytes; }
        /// Closes once all has been sent.
        void Close() { m_isClosing = true; }

        std::function<void(std::string_view bytes)> heard;
        std::function<void()> left;

    private:
        friend class Sockets;
        std::string m_unsent;
        bool m_isClosing = false;
    };

    ~Sockets();

    /// `welcome` gets each client that connects to that listening socket, and sets its functions.
    void Listen(int socket, std::function<void(Connection&)> welcome);
    /// Receives and sends what is possible now, and waits at most so long for something to do.
    void Step(int milliseconds);

private:
    void Accept(int listener);
    /// False when the connection has ended.
    static bool Receive(int socket, Connection& connection);
    static bool Send(int socket, Connection& connection);

    std::map<int, std::function<void(Connection&)>> m_listeners;
    std::map<int, std::unique_ptr<Connection>> m_connections;
};
}
