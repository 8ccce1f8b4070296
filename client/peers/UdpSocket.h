#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace PeerNetManager {

/// Where a program can be reached.
struct EndPoint {
    std::string ip;
    int port = 0;
    bool IsV6() const { return ip.find(':') != ip.npos; }
    /// The same place as the system writes it.
    EndPoint Plain() const;
    std::string ToString() const;
    bool operator==(const EndPoint&) const = default;
};

struct Datagram {
    EndPoint from;
    std::string bytes;
};

/// Sends and receives datagrams, over both kinds of addresses. No call blocks.
class UdpSocket {
public:
    UdpSocket() = default;
    ~UdpSocket() { Close(); }
    UdpSocket(const UdpSocket&) = delete;
    UdpSocket& operator=(const UdpSocket&) = delete;

    /// At one address of this machine, or at all when none is said. Port 0 takes a free one. False when it can't be
    /// had.
    bool Open(const std::string& address, int port);
    void Close();
    int Port() const { return m_port; }

    /// The system's error number, or 0. A datagram that gets lost is no error.
    int Send(const EndPoint& to, std::string_view bytes) const;
    /// To every machine of the networks that it has an address in, and to this one.
    void Broadcast(int port, std::string_view bytes) const;
    /// What is longer than any peer makes comes as an empty one.
    std::optional<Datagram> Receive() const;

private:
    int m_v4 = -1, m_v6 = -1, m_port = 0;
    std::string m_address;
};
}
