/*
 * Carries a link's messages over a non-blocking UDP socket, with `ReliableUdp` between the
 * datagrams and the messages. `Step` does the work in a fixed order: take in datagrams, run the
 * ticks that are due, then update the protocol. As soon as the owner refuses bytes or a tick, the
 * service ends for good.
 */
#include "spare/net/ReliableUdpService.h"
#include "engine/object/Log.h"
#include "engine/object/Registry.h"
#include <cstring>
#include <netdb.h>
#include <sys/socket.h>
#include <unistd.h>

namespace {
constexpr uint32_t Conversation = 1;

int Open(const ServerAddress& address) {
    addrinfo wanted{}, *found = nullptr;
    // Only numeric addresses are accepted, so no name lookup can hold up the frame; a host name
    // throws.
    wanted.ai_flags = AI_NUMERICHOST | AI_NUMERICSERV;
    wanted.ai_socktype = SOCK_DGRAM;
    if (const int error = ::getaddrinfo(address.ip.c_str(), Str(address.port).c_str(), &wanted, &found))
        throw std::runtime_error(::gai_strerror(error));
    const int socket = ::socket(found->ai_family, SOCK_DGRAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
    // For UDP this sends nothing. It fixes the peer, so that plain `send` and `recv` deal with
    // that address alone.
    const int result = ::connect(socket, found->ai_addr, found->ai_addrlen);
    // Kept at once, because the calls that follow may change `errno`.
    const int error = errno;
    ::freeaddrinfo(found);
    if (result == 0) return socket;
    if (socket >= 0) ::close(socket);
    throw std::runtime_error(std::strerror(error));
}

// The constant is there for its initialiser, which registers the socket by name before it can be
// asked for.
const bool s_known = Registry<MakeSocket>::Add(
    "ReliableUdpService", [] { return std::make_unique<MakeSocket>(&MakeSocketOf<ReliableUdpService>); });
}

ReliableUdpService::ReliableUdpService(const ServerAddress& address, SocketOwner& owner)
    : m_owner(owner), m_socket(Open(address)), m_reliableUdp(Conversation, [this](std::string_view datagram) {
          // It goes out once more like any that got lost.
          if (::send(m_socket, datagram.data(), datagram.size(), MSG_NOSIGNAL) < 0)
              Log::Error("a datagram can't be sent: ", std::strerror(errno));
      }) {
    Log::Info("protocolType Udp");
    Log::Info("Connect ", address.ip, " : ", address.port);
    // Reported without any answer from the server, since UDP has no handshake of its own.
    owner.OnStatus(NetworkState::Connected);
}

ReliableUdpService::~ReliableUdpService() { ::close(m_socket); }

void ReliableUdpService::Step(float seconds) {
    if (m_hasEnded) return;
    char datagram[2048];
    // `TakesMore` is asked first, so that what the owner has no room for waits in the system's
    // buffer. An empty datagram has size 0 and doesn't end the loop; a drained socket gives -1 and
    // does.
    for (ssize_t size; m_owner.TakesMore() && (size = ::recv(m_socket, datagram, sizeof datagram, 0)) >= 0;) {
        m_reliableUdp.Input({datagram, static_cast<size_t>(size)}, PeerNetManager::ReliableUdp::Now());
        while (const std::optional<std::string> message = m_reliableUdp.Receive())
            if (!m_owner.OnBytes(*message)) return End();
    }
    m_sinceTick += std::chrono::duration<float>(seconds);
    // Time left over is carried on: a frame of two and a half tick times runs two ticks and keeps
    // the half.
    for (; m_sinceTick >= SocketOwner::TickTime; m_sinceTick -= SocketOwner::TickTime)
        if (!m_owner.OnTick(*this)) return End();
    m_reliableUdp.Update(PeerNetManager::ReliableUdp::Now());
}

void ReliableUdpService::End() {
    // `Step` does nothing from here on; the descriptor stays open until the destructor.
    m_hasEnded = true;
    m_owner.OnStatus(NetworkState::ConnectBreak);
}
