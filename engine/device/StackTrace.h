#pragma once
#include <memory>
#include <string>

struct LogLine;

/// The calls that led to a place in the code. Taking one costs a few millionths of a second: functions, files and lines
/// are looked up when somebody reads it.
class StackTrace {
public:
    /// None.
    StackTrace() = default;
    /// Those that led to a line of the log, for a listener that hears it right now. Only failures have any.
    static StackTrace Of(const LogLine& line);

    /// A line for each call within this project, the last one first: "Shop::Buy (game/shop/Shop.cpp:41)". When an
    /// exception was caught, those that led to its throw come first.
    const std::string& ToString() const;

private:
    struct Calls;
    std::shared_ptr<Calls> m_calls;
};
