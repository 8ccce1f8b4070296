#include "client/net/SocketService.h"
#include "engine/object/Log.h"
#include <chrono>
#include <cstring>
#include <fcntl.h>
#include <netdb.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

using namespace std::chrono;

namespace {
constexpr size_t ReadSize = 1 << 16;
constexpr seconds ConnectLimit{10}, SilenceLimit{10};

[[noreturn]] void Fail(int error) { throw std::runtime_error(std::strerror(error)); }

/// Closes with its owner.
struct Handle {
    const int number;
    ~Handle() { ::close(number); }
};

struct Resolved {
    addrinfo* first = nullptr;
    explicit Resolved(const ServerAddress& address) {
        addrinfo wanted{};
        wanted.ai_flags = AI_NUMERICHOST | AI_NUMERICSERV;
        wanted.ai_socktype = SOCK_STREAM;
        if (const int error = ::getaddrinfo(address.ip.c_str(), Str(address.port).c_str(), &wanted, &first))
            throw std::runtime_error(::gai_strerror(error));
    }
    ~Resolved() { ::freeaddrinfo(first); }
};

/// A phone that loses its signal gets no notice that the connection has ended. So the system asks a silent server
/// whether it is still there, and ends the connection when no answer comes.
void NoticeSilence(int socket) {
    const auto set = [&](int level, int option, int value) {
        ::setsockopt(socket, level, option, &value, sizeof value);
    };
    set(SOL_SOCKET, SO_KEEPALIVE, 1);
    set(IPPROTO_TCP, TCP_KEEPIDLE, 4);
    set(IPPROTO_TCP, TCP_KEEPINTVL, 2);
    set(IPPROTO_TCP, TCP_KEEPCNT, 3);
    set(IPPROTO_TCP, TCP_USER_TIMEOUT, static_cast<int>(milliseconds(SilenceLimit).count()));
}
}

SocketService::Pipe::Pipe() {
    int ends[2];
    if (::pipe2(ends, O_NONBLOCK | O_CLOEXEC) != 0) Fail(errno);
    std::tie(woken, wakeUp) = std::tie(ends[0], ends[1]);
}
SocketService::Pipe::~Pipe() {
    ::close(woken);
    ::close(wakeUp);
}

SocketService::SocketService(const ServerAddress& address, SocketOwner& owner) : m_address(address), m_owner(owner) {
    Log::Info("protocolType Tcp");
    m_thread = std::thread([this] { Run(); });
}

SocketService::~SocketService() {
    m_isEnding = true;
    WakeUp();
    m_thread.join();
}

void SocketService::WakeUp() const { [[maybe_unused]] const ssize_t written = ::write(m_pipe.wakeUp, "", 1); }

void SocketService::Send(std::string_view bytes) {
    bool isFirst;
    {
        std::lock_guard guard(m_lock);
        isFirst = m_toSend.empty();
        m_toSend += bytes;
    }
    if (isFirst) WakeUp();
}

void SocketService::Run() {
    NetworkState end = NetworkState::FaildToConnect;
    try {
        const Resolved server(m_address);
        const Handle socket{::socket(server.first->ai_family, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0)};
        if (socket.number < 0) Fail(errno);
        Connect(socket.number, *server.first);
        if (m_isEnding) return;
        m_owner.OnStatus(NetworkState::Connected);
        end = NetworkState::ConnectBreak;
        Transfer(socket.number);
    } catch (const std::exception& failure) {
        Log::Error("IP :", m_address.ip, " Port: ", m_address.port, " :", failure.what());
    }
    if (!m_isEnding) m_owner.OnStatus(end);
}

/// Returns early when it is to end.
void SocketService::Connect(int socket, const addrinfo& server) {
    const int yes = 1;
    ::setsockopt(socket, IPPROTO_TCP, TCP_NODELAY, &yes, sizeof yes);
    NoticeSilence(socket);
    if (::connect(socket, server.ai_addr, server.ai_addrlen) == 0) return;
    if (errno != EINPROGRESS) Fail(errno);
    pollfd waits[] = {{socket, POLLOUT, 0}, {m_pipe.woken, POLLIN, 0}};
    const auto limit = duration_cast<milliseconds>(ConnectLimit);
    int news = 0;
    while ((news = ::poll(waits, 2, static_cast<int>(limit.count()))) < 0 && errno == EINTR) continue;
    if (news == 0) Fail(ETIMEDOUT);
    int error = 0;
    socklen_t size = sizeof error;
    ::getsockopt(socket, SOL_SOCKET, SO_ERROR, &error, &size);
    if (error != 0) Fail(error);
}

void SocketService::Transfer(int socket) {
    m_readData = std::make_unique_for_overwrite<char[]>(ReadSize);
    auto nextTick = steady_clock::now() + SocketOwner::TickTime;
    while (!m_isEnding) {
        const bool takesMore = m_owner.TakesMore();
        pollfd waits[] = {
            {takesMore ? socket : -1, static_cast<short>(m_sending.empty() ? POLLIN : POLLIN | POLLOUT), 0},
            {m_pipe.woken, POLLIN, 0}};
        auto left = ceil<milliseconds>(nextTick - steady_clock::now());
        if (!takesMore) left = std::min(left, 5ms);
        ::poll(waits, 2, static_cast<int>(std::max(left, 0ms).count()));
        if (waits[1].revents) {
            char wakes[64];
            while (::read(m_pipe.woken, wakes, sizeof wakes) > 0) continue;
        }
        if (waits[0].revents & ~POLLOUT && ReadFrom(socket) == Came::End) return;
        if (!WriteTo(socket)) {
            // What came before the break still counts.
            while (!m_isEnding && ReadFrom(socket) == Came::Bytes) continue;
            return;
        }
        if (steady_clock::now() >= nextTick) {
            if (!m_owner.OnTick(*this)) return;
            nextTick = steady_clock::now() + SocketOwner::TickTime;
        }
    }
    WriteTo(socket);
}

SocketService::Came SocketService::ReadFrom(int socket) {
    const ssize_t count = ::recv(socket, m_readData.get(), ReadSize, 0);
    if (count > 0) return m_owner.OnBytes({m_readData.get(), static_cast<size_t>(count)}) ? Came::Bytes : Came::End;
    if (count < 0 && (errno == EAGAIN || errno == EINTR)) return Came::Nothing;
    Log::Info("the server at ", m_address.ip, " has closed: ", count < 0 ? std::strerror(errno) : "the stream's end");
    return Came::End;
}

bool SocketService::WriteTo(int socket) {
    while (true) {
        if (m_sent == m_sending.size()) {
            m_sending.clear();
            m_sent = 0;
            std::lock_guard guard(m_lock);
            if (m_toSend.empty()) return true;
            m_sending.swap(m_toSend);
        }
        const ssize_t count = ::send(socket, m_sending.data() + m_sent, m_sending.size() - m_sent, MSG_NOSIGNAL);
        if (count < 0 && (errno == EAGAIN || errno == EINTR)) return true;
        if (count < 0) {
            Log::Error("Send Error: ", std::strerror(errno));
            return false;
        }
        m_sent += static_cast<size_t>(count);
    }
}
