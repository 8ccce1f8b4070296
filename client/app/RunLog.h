#pragma once
#include <string>
#include <vector>

/// Keeps what the game logs in a file of its own for each run, so that testers can hand it in. Whether a device does so
/// is settled at its first start, in the preference "Log"; an editor decides anew each time.
class RunLog {
public:
    static void Init(bool isOpenLog);

    /// The names of all runs that were kept, and what one of them says; empty for an unknown one.
    static std::vector<std::string> GetLogFileNameList();
    static std::string LoadLogContent(const std::string& logName);
    /// Throws for what can't be such a name.
    static std::string GetPath(const std::string& logName);
};
