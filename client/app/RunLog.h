#pragma once
#include <string>
#include <vector>

/// Keeps what the game logs in a file of its own for each run, so that testers can hand it in. Whether a device does so
/// is decided at its first start and stored in the preference "Log"; in an editor it is decided at every start.
class RunLog {
public:
    /// Bytes of one run. What comes after them is not kept.
    static constexpr size_t Longest = 16 << 20;
    static void Init(bool isOpenLog);

    /// The names of all runs that were kept, and what one of them says; empty for an unknown one.
    static std::vector<std::string> GetLogFileNameList();
    static std::string LoadLogContent(const std::string& logName);
    /// Throws for what can't be such a name.
    static std::string GetPath(const std::string& logName);
};
