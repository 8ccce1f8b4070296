#pragma once
#include "engine/object/Str.h"
#include <functional>

/// What kind of line it is; the numbers stand in log files and on the wire.
enum class LogLevel { Error = 0, Assert = 1, Warning = 2, Info = 3, Exception = 4 };

struct LogLine {
    LogLevel level;
    std::string text;
};

/// The one log of the program. It may be written from any thread. Texts from outside may be passed as they are: of a
/// long one the line has only the beginning.
class Log {
public:
    static constexpr size_t LongestText = 2000; // bytes
    template<class... Parts> static void Info(const Parts&... parts) { Write(LogLevel::Info, parts...); }
    template<class... Parts> static void Warning(const Parts&... parts) { Write(LogLevel::Warning, parts...); }
    template<class... Parts> static void Error(const Parts&... parts) { Write(LogLevel::Error, parts...); }
    template<class... Parts> static void Write(LogLevel level, const Parts&... parts) {
        std::string line;
        (Add(line, parts), ...);
        Tell(level, std::move(line));
    }

    /// The listener is called on the thread that writes, so it guards its own data. What it logs itself reaches only
    /// the standard output.
    using Listener = std::function<void(const LogLine&)>;
    static int Subscribe(Listener listener);
    /// When this returns, no thread calls the listener any more.
    static void Unsubscribe(int subscription);

    /// While one lives, this thread logs at most so many lines, for work that strangers can cause as often as they
    /// like. `lines` is counted down, and the last line says that no more follow. Null sets no limit.
    class Ration {
    public:
        explicit Ration(int* lines);
        ~Ration();
        Ration(const Ration&) = delete;
        Ration& operator=(const Ration&) = delete;

    private:
        int* const m_before;
    };

    /// While off, lines go nowhere.
    static void SetEnabled(bool enabled);
    static bool IsEnabled();
    /// Whether lines are also printed (they are, unless a test is quiet).
    static void SetPrinting(bool printing);

private:
    template<class T> static void Add(std::string& line, const T& part) {
        if constexpr (std::convertible_to<const T&, std::string_view>)
            AddText(line, part);
        else
            AppendText(line, part);
    }
    static void AddText(std::string& line, std::string_view text);
    static void Tell(LogLevel level, std::string text);
};
