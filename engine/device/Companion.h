#pragma once
#include <string>
#include <vector>

/// A program that runs beside this one. Its input ends when this object does, or this program, however that happens; by
/// that it knows when to end itself.
class Companion {
public:
    /// It finds the given files of this program as its own numbers 3, 4 and so on. Throws when it can't be started.
    Companion(const std::string& program, std::vector<std::string> arguments, const std::vector<int>& files = {});
    ~Companion();
    Companion(const Companion&) = delete;
    Companion& operator=(const Companion&) = delete;

private:
    int m_input = -1;
};
