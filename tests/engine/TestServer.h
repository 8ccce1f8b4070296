#pragma once
#include <functional>
#include <string>
#include <thread>
#include <vector>

/// A web server on this machine, for the length of a test. Every connection has a thread of its own.
class TestServer {
public:
    /// Answers a whole request with the bytes to send, after which the connection closes. An empty answer sends nothing
    /// and keeps the connection open until the server ends.
    using Answer = std::function<std::string(const std::string& request)>;
    explicit TestServer(Answer answer);
    ~TestServer();
    TestServer(const TestServer&) = delete;
    TestServer& operator=(const TestServer&) = delete;

    std::string Address(const std::string& path) const;

private:
    void Accept();
    void Serve(int connection);

    Answer m_answer;
    int m_listener, m_port;
    std::vector<int> m_connections;
    std::vector<std::thread> m_threads;
    std::thread m_acceptor;
};
