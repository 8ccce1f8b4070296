#pragma once
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>

namespace practice {

/// All sockets of the server, on one thread. Nobody is waited for: what a client doesn't take yet waits for it.
class Sockets {
public:
    /// A client's connection.
    class Line {
    public:
        void Send(std::string_view bytes) { m_unsent += bytes; }
        /// Once all has been sent.
        void Close() { m_isClosing = true; }

        std::function<void(std::string_view bytes)> heard;
        std::function<void()> left;

    private:
        friend class Sockets;
        std::string m_unsent;
        bool m_isClosing = false;
    };

    ~Sockets();

    /// Whoever comes to that listening socket is welcomed with a line, and gives it its functions.
    void Listen(int socket, std::function<void(Line&)> welcome);
    /// Moves on what can be moved, and waits for that so long at most.
    void Step(int milliseconds);

private:
    void Accept(int listener);
    /// Whether the line goes on.
    static bool Receive(int socket, Line& line);
    static bool Send(int socket, Line& line);

    std::map<int, std::function<void(Line&)>> m_listeners;
    std::map<int, std::unique_ptr<Line>> m_lines;
};
}
