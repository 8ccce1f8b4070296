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
    for (const auto& [socket, line] : m_lines) close(socket);
}

void Sockets::Listen(int socket, std::function<void(Line&)> welcome) { m_listeners[socket] = std::move(welcome); }

void Sockets::Step(int milliseconds) {
    std::vector<pollfd> all;
    for (const auto& [socket, welcome] : m_listeners) all.push_back({socket, POLLIN, 0});
    for (const auto& [socket, line] : m_lines)
        all.push_back({socket, static_cast<short>(line->m_unsent.empty() ? POLLIN : POLLIN | POLLOUT), 0});
    if (poll(all.data(), all.size(), milliseconds) <= 0) return;

    for (const auto& [socket, wanted, ready] : all) {
        if (ready != 0 && m_listeners.contains(socket)) Accept(socket);
        const auto found = m_lines.find(socket);
        if (found == m_lines.end()) continue;
        Line& line = *found->second;
        if (ready == 0 || ((ready & ~POLLOUT) == 0 || Receive(socket, line)))
            if (Send(socket, line)) continue;
        const std::unique_ptr<Line> gone = std::move(found->second);
        m_lines.erase(found);
        close(socket);
        if (gone->left) gone->left();
    }
}

void Sockets::Accept(int listener) {
    const int socket = accept4(listener, nullptr, nullptr, SOCK_NONBLOCK | SOCK_CLOEXEC);
    if (socket < 0) return;
    m_lines[socket] = std::make_unique<Line>();
    m_listeners[listener](*m_lines[socket]);
}

bool Sockets::Receive(int socket, Line& line) {
    std::array<char, 65536> bytes;
    const ssize_t count = recv(socket, bytes.data(), bytes.size(), 0);
    if (count <= 0) return count < 0 && (errno == EAGAIN || errno == EINTR);
    return Guard("a client", [&] { line.heard({bytes.data(), static_cast<size_t>(count)}); });
}

bool Sockets::Send(int socket, Line& line) {
    if (!line.m_unsent.empty()) {
        const ssize_t count = send(socket, line.m_unsent.data(), line.m_unsent.size(), MSG_NOSIGNAL);
        if (count < 0 && errno != EAGAIN && errno != EINTR) return false;
        if (count > 0) line.m_unsent.erase(0, static_cast<size_t>(count));
    }
    return !line.m_isClosing || !line.m_unsent.empty();
}
}
