#pragma once
#include <chrono>
#include <functional>
#include <memory>
#include <string>

/// Asks a machine whether it is there, and how long that takes. It is sent when it is made; whoever has enough lets go
/// of it.
class Echo {
public:
    virtual ~Echo() = default;
    virtual bool IsDone() = 0;
    /// -1 when no answer has come.
    virtual int Milliseconds() const = 0;

    static std::unique_ptr<Echo> Send(const std::string& ip);
    /// Has somebody else answer, as tests do; none brings back the network.
    static void Replace(std::function<std::unique_ptr<Echo>(const std::string& ip)> send);
};
