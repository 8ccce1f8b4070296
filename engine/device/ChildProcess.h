#pragma once
#include <string>
#include <vector>

/// A program that runs beside this one. Its input ends when this object is destroyed or this program ends in any way.
/// It should then end itself.
class ChildProcess {
public:
    /// It gets the given open files of this program as its own files 3, 4 and so on. Throws when it can't be started.
    ChildProcess(const std::string& program, std::vector<std::string> arguments, const std::vector<int>& files = {});
    ~ChildProcess();
    ChildProcess(const ChildProcess&) = delete;
    ChildProcess& operator=(const ChildProcess&) = delete;

private:
    int m_input = -1;
};
