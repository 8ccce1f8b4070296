#include "client/peers/UdpSocket.h"
#include "engine/object/Str.h"
#include <algorithm>
#include <cerrno>
#include <ifaddrs.h>
#include <net/if.h>
#include <netdb.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>
#include <utility>

namespace PeerNetManager {
namespace {
struct Address {
    sockaddr_storage bytes{};
    socklen_t size = sizeof bytes;
    sockaddr* Raw() { return reinterpret_cast<sockaddr*>(&bytes); }
};

/// None for a text that is no address.
std::optional<Address> Parse(const EndPoint& endPoint) {
    addrinfo wanted{}, *found = nullptr;
    wanted.ai_flags = AI_NUMERICHOST | AI_NUMERICSERV;
    wanted.ai_socktype = SOCK_DGRAM;
    if (::getaddrinfo(endPoint.ip.c_str(), Str(endPoint.port).c_str(), &wanted, &found) != 0) return std::nullopt;
    Address address{.size = found->ai_addrlen};
    std::copy_n(reinterpret_cast<const char*>(found->ai_addr), found->ai_addrlen, reinterpret_cast<char*>(&address));
    ::freeaddrinfo(found);
    return address;
}

EndPoint Read(const sockaddr* address, socklen_t size) {
    char ip[NI_MAXHOST] = "", port[NI_MAXSERV] = "";
    ::getnameinfo(address, size, ip, sizeof ip, port, sizeof port, NI_NUMERICHOST | NI_NUMERICSERV);
    return {ip, ParseNumber<int>(port).value_or(0)};
}

/// -1 when the place can't be had.
int Bind(const EndPoint& place) {
    std::optional<Address> address = Parse(place);
    if (!address) return -1;
    const int socket = ::socket(address->Raw()->sa_family, SOCK_DGRAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0), on = 1;
    if (place.IsV6()) ::setsockopt(socket, IPPROTO_IPV6, IPV6_V6ONLY, &on, sizeof on);
    ::setsockopt(socket, SOL_SOCKET, SO_BROADCAST, &on, sizeof on);
    if (::bind(socket, address->Raw(), address->size) == 0) return socket;
    ::close(socket);
    return -1;
}
}

EndPoint EndPoint::Plain() const {
    std::optional<Address> address = Parse(*this);
    return address ? Read(address->Raw(), address->size) : *this;
}
std::string EndPoint::ToString() const { return IsV6() ? Str("[", ip, "]:", port) : Str(ip, ":", port); }

bool UdpSocket::Open(const std::string& address, int port) {
    Close();
    m_address = address;
    const bool isV6 = EndPoint{address}.IsV6();
    if (!isV6) m_v4 = Bind({address.empty() ? "0.0.0.0" : address, port});
    if (isV6) m_v6 = Bind({address, port});
    const int socket = isV6 ? m_v6 : m_v4;
    if (socket < 0) return false;
    Address place;
    ::getsockname(socket, place.Raw(), &place.size);
    m_port = Read(place.Raw(), place.size).port;
    if (address.empty()) m_v6 = Bind({"::", m_port}); // not every machine has that
    return true;
}

void UdpSocket::Close() {
    for (int* const socket : {&m_v4, &m_v6})
        if (*socket >= 0) ::close(std::exchange(*socket, -1));
}

int UdpSocket::Send(const EndPoint& to, std::string_view bytes) const {
    std::optional<Address> address = Parse(to);
    if (!address) return EINVAL;
    const int socket = to.IsV6() ? m_v6 : m_v4;
    if (::sendto(socket, bytes.data(), bytes.size(), MSG_NOSIGNAL, address->Raw(), address->size) >= 0) return 0;
    return errno == EAGAIN || errno == ENOBUFS || errno == EINTR ? 0 : errno;
}

void UdpSocket::Broadcast(int port, std::string_view bytes) const {
    ifaddrs* first = nullptr;
    ::getifaddrs(&first);
    for (const ifaddrs* card = first; card; card = card->ifa_next) {
        if (!card->ifa_addr || card->ifa_addr->sa_family != AF_INET || !(card->ifa_flags & IFF_UP)) continue;
        const std::string own = Read(card->ifa_addr, sizeof(sockaddr_in)).ip;
        if (!m_address.empty() && m_address != own) continue;
        const bool reachesOthers = (card->ifa_flags & IFF_BROADCAST) && card->ifa_broadaddr;
        Send({reachesOthers ? Read(card->ifa_broadaddr, sizeof(sockaddr_in)).ip : own, port}, bytes);
    }
    ::freeifaddrs(first);
}

std::optional<Datagram> UdpSocket::Receive() const {
    char bytes[2048]; // none of ours is longer
    for (const int socket : {m_v4, m_v6}) {
        Address from;
        const ssize_t size = ::recvfrom(socket, bytes, sizeof bytes, MSG_TRUNC, from.Raw(), &from.size);
        if (size < 0) continue;
        const auto whole = static_cast<size_t>(size) <= sizeof bytes ? static_cast<size_t>(size) : 0;
        return Datagram{Read(from.Raw(), from.size), std::string(bytes, whole)};
    }
    return std::nullopt;
}
}
