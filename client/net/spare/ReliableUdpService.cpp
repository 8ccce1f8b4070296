#include "client/net/spare/ReliableUdpService.h"
#include "engine/object/Log.h"
#include <cstring>
#include <netdb.h>
#include <sys/socket.h>
#include <unistd.h>

namespace {
constexpr uint32_t Conversation = 1;

uint32_t Now() {
    using namespace std::chrono;
    return static_cast<uint32_t>(duration_cast<milliseconds>(steady_clock::now().time_since_epoch()).count());
}

/// -1 for an address that can't be one.
int Open(const ServerAddress& address) {
    addrinfo wanted{}, *found = nullptr;
    wanted.ai_flags = AI_NUMERICHOST | AI_NUMERICSERV;
    wanted.ai_socktype = SOCK_DGRAM;
    if (::getaddrinfo(address.ip.c_str(), Str(address.port).c_str(), &wanted, &found) != 0) return -1;
    const int socket = ::socket(found->ai_family, SOCK_DGRAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
    ::connect(socket, found->ai_addr, found->ai_addrlen);
    ::freeaddrinfo(found);
    return socket;
}
}

ReliableUdpService::ReliableUdpService(const ServerAddress& address, SocketOwner& owner)
    : m_owner(owner), m_socket(Open(address)), m_reliableUdp(Conversation, [this](std::string_view datagram) {
          // What can't leave now goes out once more like any that got lost.
          [[maybe_unused]] const ssize_t sent = ::send(m_socket, datagram.data(), datagram.size(), MSG_NOSIGNAL);
      }) {
    Log::Info("Connect ", address.ip, " : ", address.port);
    owner.OnStatus(m_socket < 0 ? NetworkState::FaildToConnect : NetworkState::Connected);
}

ReliableUdpService::~ReliableUdpService() {
    if (m_socket >= 0) ::close(m_socket);
}

void ReliableUdpService::Step(float) {
    char datagram[2048];
    for (ssize_t size; (size = ::recv(m_socket, datagram, sizeof datagram, 0)) >= 0;) {
        m_reliableUdp.Input({datagram, static_cast<size_t>(size)}, Now());
        while (const std::optional<std::string> message = m_reliableUdp.Receive()) m_owner.OnBytes(*message);
    }
    m_reliableUdp.Update(Now());
}
