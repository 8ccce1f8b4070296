#pragma once
#include "engine/object/Str.h"
#include <functional>

/// What kind of line it is; the numbers stand in log files and on the wire.
enum class LogLevel { Error = 0, Assert = 1, Warning = 2, Info = 3, Exception = 4 };

struct LogLine {
    LogLevel level;
    std::string text;
};

/// The one log of the program. It may be written from any thread.
class Log {
public:
    template<class... Parts> static void Info(const Parts&... parts) { Write(LogLevel::Info, Str(parts...)); }
    template<class... Parts> static void Warning(const Parts&... parts) { Write(LogLevel::Warning, Str(parts...)); }
    template<class... Parts> static void Error(const Parts&... parts) { Write(LogLevel::Error, Str(parts...)); }
    static void Write(LogLevel level, std::string text);

    /// The listener is called on the thread that writes, so it guards its own data. What it logs itself reaches only
    /// the standard output.
    using Listener = std::function<void(const LogLine&)>;
    static int Subscribe(Listener listener);
    /// When this returns, no thread calls the listener any more.
    static void Unsubscribe(int subscription);

    /// While off, lines go nowhere.
    static void SetEnabled(bool enabled);
    static bool IsEnabled();
    /// Whether lines are also printed (they are, unless a test is quiet).
    static void SetPrinting(bool printing);
};
