#include "practice/Sockets.h"
#include "engine/object/Guard.h"
#include <array>
#include <cerrno>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>
#include <vector>

namespace practice {
Sockets::~Sockets() {
    for (const auto& [socket, connection] : m_connections) close(socket);
}

void Sockets::Listen(int socket, std::function<void(Connection&)> welcome) { m_listeners[socket] = std::move(welcome); }

void Sockets::Step(int milliseconds) {
    std::vector<pollfd> all;
    for (const auto& [socket, welcome] : m_listeners) all.push_back({socket, POLLIN, 0});
    for (const auto& [socket, connection] : m_connections)
        all.push_back({socket, static_cast<short>(connection->m_unsent.empty() ? POLLIN : POLLIN | POLLOUT), 0});
    if (poll(all.data(), all.size(), milliseconds) <= 0) return;

    for (const auto& [socket, wanted, ready] : all) {
        if (ready != 0 && m_listeners.contains(socket)) Accept(socket);
        const auto found = m_connections.find(socket);
        if (found == m_connections.end()) continue;
        Connection& connection = *found->second;
        if (ready == 0 || ((ready & ~POLLOUT) == 0 || Receive(socket, connection)))
            if (Send(socket, connection)) continue;
        const std::unique_ptr<Connection> gone = std::move(found->second);
        m_connections.erase(found);
        close(socket);
        if (gone->left) gone->left();
    }
}

void Sockets::Accept(int listener) {
    const int socket = accept4(listener, nullptr, nullptr, SOCK_NONBLOCK | SOCK_CLOEXEC);
    if (socket < 0) return;
    m_connections[socket] = std::make_unique<Connection>();
    m_listeners[listener](*m_connections[socket]);
}

bool Sockets::Receive(int socket, Connection& connection) {
    std::array<char, 65536> bytes;
    const ssize_t count = recv(socket, bytes.data(), bytes.size(), 0);
    if (count <= 0) return count < 0 && (errno == EAGAIN || errno == EINTR);
    return Guard("a client", [&] { connection.heard({bytes.data(), static_cast<size_t>(count)}); });
}

bool Sockets::Send(int socket, Connection& connection) {
    if (!connection.m_unsent.empty()) {
        const ssize_t count = send(socket, connection.m_unsent.data(), connection.m_unsent.size(), MSG_NOSIGNAL);
        if (count < 0 && errno != EAGAIN && errno != EINTR) return false;
        if (count > 0) connection.m_unsent.erase(0, static_cast<size_t>(count));
    }
    return !connection.m_isClosing || !connection.m_unsent.empty();
}
}
