#include "engine/device/Echo.h"
#include "engine/object/Service.h"
#include <cerrno>
#include <netdb.h>
#include <netinet/in.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

namespace {
struct Sender {
    std::function<std::unique_ptr<Echo>(const std::string&)> send;
};

/// On many systems only an administrator may send echo requests. There a connection to the machine's web port replaces
/// them: accepted or refused, the answer takes as long.
class SocketEcho final : public Echo {
public:
    explicit SocketEcho(const std::string& ip) {
        addrinfo wanted{}, *found = nullptr;
        wanted.ai_flags = AI_NUMERICHOST;
        wanted.ai_socktype = SOCK_STREAM;
        if (::getaddrinfo(ip.c_str(), "80", &wanted, &found) != 0) return;
        const std::unique_ptr<addrinfo, decltype(&::freeaddrinfo)> owned(found, ::freeaddrinfo);
        const bool isV6 = found->ai_family == AF_INET6;
        m_socket = ::socket(found->ai_family, SOCK_DGRAM | SOCK_NONBLOCK | SOCK_CLOEXEC,
                            isV6 ? int{IPPROTO_ICMPV6} : int{IPPROTO_ICMP});
        m_isCall = m_socket < 0;
        if (m_isCall) m_socket = ::socket(found->ai_family, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
        const int result = ::connect(m_socket, found->ai_addr, found->ai_addrlen);
        m_hasFailed = result != 0 && errno != EINPROGRESS && errno != ECONNREFUSED;
        if (m_isCall || m_hasFailed) return;
        const unsigned char request[8] = {static_cast<unsigned char>(isV6 ? 128 : 8)}; // the system fills in the rest
        m_hasFailed = ::send(m_socket, request, sizeof request, MSG_NOSIGNAL) < 0;
    }
    ~SocketEcho() override {
        if (m_socket >= 0) ::close(m_socket);
    }

    bool IsDone() override {
        if (m_socket < 0 || m_hasFailed || m_milliseconds >= 0) return true;
        pollfd wait{m_socket, static_cast<short>(m_isCall ? POLLOUT : POLLIN), 0};
        if (::poll(&wait, 1, 0) <= 0) return false;
        int error = 0;
        socklen_t size = sizeof error;
        ::getsockopt(m_socket, SOL_SOCKET, SO_ERROR, &error, &size);
        m_hasFailed = error != 0 && error != ECONNREFUSED;
        if (!m_hasFailed)
            m_milliseconds = static_cast<int>(
                std::chrono::duration_cast<std::chrono::milliseconds>(std::chrono::steady_clock::now() - m_start)
                    .count());
        return true;
    }
    int Milliseconds() const override { return m_milliseconds; }

private:
    int m_socket = -1, m_milliseconds = -1;
    bool m_isCall = false, m_hasFailed = false;
    const std::chrono::steady_clock::time_point m_start = std::chrono::steady_clock::now();
};
}

std::unique_ptr<Echo> Echo::Send(const std::string& ip) {
    const auto& send = Service<Sender>().send;
    return send ? send(ip) : std::make_unique<SocketEcho>(ip);
}

void Echo::Replace(std::function<std::unique_ptr<Echo>(const std::string&)> send) {
    Service<Sender>().send = std::move(send);
}
