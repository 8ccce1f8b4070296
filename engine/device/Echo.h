#pragma once
#include <chrono>
#include <functional>
#include <memory>
#include <string>

/// A ping: asks a machine whether it is there, and measures how long the answer takes. It is sent when it is made, and
/// destroying it gives up.
class Echo {
public:
    virtual ~Echo() = default;
    virtual bool IsDone() = 0;
    /// -1 when no answer has come.
    virtual int Milliseconds() const = 0;

    static std::unique_ptr<Echo> Send(const std::string& ip);
    /// Replaces the network by a function, for tests; none brings it back.
    static void Replace(std::function<std::unique_ptr<Echo>(const std::string& ip)> send);
};
