#include "tests/engine/TestServer.h"
#include "engine/object/Str.h"
#include <arpa/inet.h>
#include <stdexcept>
#include <sys/socket.h>
#include <unistd.h>

TestServer::TestServer(Answer answer) : m_answer(std::move(answer)), m_listener(::socket(AF_INET, SOCK_STREAM, 0)) {
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = ::htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    if (::bind(m_listener, reinterpret_cast<sockaddr*>(&address), size) != 0 || ::listen(m_listener, 64) != 0 ||
        ::getsockname(m_listener, reinterpret_cast<sockaddr*>(&address), &size) != 0)
        throw std::runtime_error("no port for a test server");
    m_port = ::ntohs(address.sin_port);
    m_acceptor = std::thread([this] { Accept(); });
}

TestServer::~TestServer() {
    ::shutdown(m_listener, SHUT_RDWR);
    m_acceptor.join();
    for (const int connection : m_connections) ::shutdown(connection, SHUT_RDWR);
    for (std::thread& thread : m_threads) thread.join();
    for (const int connection : m_connections) ::close(connection);
    ::close(m_listener);
}

std::string TestServer::Address(const std::string& path) const { return Str("http://127.0.0.1:", m_port, path); }

void TestServer::Accept() {
    for (int connection; (connection = ::accept(m_listener, nullptr, nullptr)) >= 0;) {
        m_connections.push_back(connection);
        m_threads.emplace_back([this, connection] { Serve(connection); });
    }
}

void TestServer::Serve(int connection) {
    std::string request;
    size_t expected = std::string::npos;
    while (request.size() < expected) {
        char bytes[4096];
        const ssize_t count = ::recv(connection, bytes, sizeof bytes, 0);
        if (count <= 0) return;
        request.append(bytes, static_cast<size_t>(count));
        const size_t head = request.find("\r\n\r\n");
        if (head == std::string::npos) continue;
        const std::string_view wanted = "Content-Length: ";
        const size_t at = request.find(wanted);
        const size_t body = at < head ? std::stoul(request.substr(at + wanted.size())) : 0;
        expected = head + 4 + body;
    }
    const std::string answer = m_answer(request);
    if (answer.empty()) return; // the far side waits in vain
    for (size_t sent = 0; sent < answer.size();) {
        const ssize_t count = ::send(connection, answer.data() + sent, answer.size() - sent, MSG_NOSIGNAL);
        if (count <= 0) return;
        sent += static_cast<size_t>(count);
    }
    ::shutdown(connection, SHUT_RDWR);
}
