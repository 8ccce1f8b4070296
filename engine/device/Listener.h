#pragma once

/// A socket that listens for programs on this machine.
class Listener {
public:
    /// At that port, or at any free one. Throws when another program has it.
    explicit Listener(int port = 0);
    ~Listener();
    Listener(const Listener&) = delete;
    Listener& operator=(const Listener&) = delete;

    int Socket() const { return m_socket; }
    int Port() const { return PortOf(m_socket); }
    static int PortOf(int socket);

private:
    int m_socket;
};
