#include "tests/client/net/ServerSocket.h"
#include <arpa/inet.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <stdexcept>
#include <sys/socket.h>
#include <unistd.h>
#include <utility>

namespace {
sockaddr_in Loopback(int port) {
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_port = ::htons(static_cast<uint16_t>(port));
    address.sin_addr.s_addr = ::htonl(INADDR_LOOPBACK);
    return address;
}
}

ServerSocket::ServerSocket() : m_listener(::socket(AF_INET, SOCK_STREAM, 0)) {
    sockaddr_in address = Loopback(0);
    socklen_t size = sizeof address;
    if (::bind(m_listener, reinterpret_cast<sockaddr*>(&address), size) != 0 || ::listen(m_listener, 512) != 0 ||
        ::getsockname(m_listener, reinterpret_cast<sockaddr*>(&address), &size) != 0)
        throw std::runtime_error("no port for a test server");
    m_port = ::ntohs(address.sin_port);
}

ServerSocket::~ServerSocket() {
    Hang();
    for (const int caller : m_callers) ::close(caller);
    ::close(m_listener);
}

void ServerSocket::Accept() {
    Hang();
    m_client = ::accept(m_listener, nullptr, nullptr);
    const int yes = 1;
    ::setsockopt(m_client, IPPROTO_TCP, TCP_NODELAY, &yes, sizeof yes);
}

void ServerSocket::AcceptAll() {
    for (pollfd wait{m_listener, POLLIN, 0}; ::poll(&wait, 1, 0) > 0;) ::close(::accept(m_listener, nullptr, nullptr));
}

void ServerSocket::IgnoreCalls() {
    ::listen(m_listener, 0); // a full queue drops whoever calls
    const sockaddr_in address = Loopback(m_port);
    for (int i = 0; i < 4; ++i) {
        m_callers.push_back(::socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK, 0));
        ::connect(m_callers.back(), reinterpret_cast<const sockaddr*>(&address), sizeof address);
    }
}

void ServerSocket::Send(std::string_view bytes) const {
    while (!bytes.empty()) {
        const ssize_t count = ::send(m_client, bytes.data(), bytes.size(), MSG_NOSIGNAL);
        if (count <= 0) return;
        bytes.remove_prefix(static_cast<size_t>(count));
    }
}

std::string ServerSocket::Receive(size_t count) const {
    std::string bytes(count, '\0');
    const ssize_t received = ::recv(m_client, bytes.data(), count, MSG_WAITALL);
    bytes.resize(received > 0 ? static_cast<size_t>(received) : 0);
    return bytes;
}

std::string ServerSocket::ReceiveAll() const {
    std::string all;
    for (std::string byte; !(byte = Receive(1)).empty();) all += byte;
    return all;
}

void ServerSocket::Hang() {
    if (m_client >= 0) ::close(std::exchange(m_client, -1));
}
