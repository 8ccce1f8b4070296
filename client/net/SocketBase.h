#pragma once
#include "client/net/NetworkMessages.h"
#include <chrono>
#include <functional>
#include <memory>

struct ServerAddress {
    std::string ip;
    int port = 0;
    bool operator==(const ServerAddress&) const = default;
};

class SocketBase;

/// Gets all events of a socket, one after the other, on the socket's own thread. No call comes after the socket is
/// destroyed.
class SocketOwner {
public:
    /// `Connected` or `FaildToConnect`, and `ConnectBreak` when the other side ends it.
    virtual void OnStatus(NetworkState status) = 0;
    /// False while too much waits to be handled: then the socket reads nothing, and the other side has to wait too.
    virtual bool TakesMore() = 0;
    /// False: the bytes make no sense, and the socket is to end as if it broke.
    virtual bool OnBytes(std::string_view bytes) = 0;
    /// Again and again while it is connected. False: the other side has gone, and the socket is to end as if it broke.
    virtual bool OnTick(SocketBase& socket) = 0;
    static constexpr std::chrono::milliseconds TickTime{250};

protected:
    ~SocketOwner() = default;
};

/// One connection, from the attempt to its end. It begins when it is made, and destroying it ends it at once.
class SocketBase {
public:
    virtual ~SocketBase() = default;
    /// Never waits. What can't be sent any more is lost.
    virtual void Send(std::string_view bytes) = 0;
    /// Every frame on the main thread.
    virtual void Step(float) {}
};
/// They stand in the registry too, under the names of the sockets' classes.
using MakeSocket = std::function<std::unique_ptr<SocketBase>(const ServerAddress&, SocketOwner&)>;
template<class Socket> std::unique_ptr<SocketBase> MakeSocketOf(const ServerAddress& address, SocketOwner& owner) {
    return std::make_unique<Socket>(address, owner);
}
