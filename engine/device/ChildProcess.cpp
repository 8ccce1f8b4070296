#include "engine/device/ChildProcess.h"
#include "engine/object/Str.h"
#include <cstring>
#include <fcntl.h>
#include <spawn.h>
#include <stdexcept>
#include <unistd.h>

ChildProcess::ChildProcess(const std::string& program, std::vector<std::string> arguments,
                           const std::vector<int>& files) {
    int input[2];
    if (::pipe2(input, O_CLOEXEC) != 0) throw std::runtime_error("no pipe for another program");
    m_input = input[1];

    posix_spawn_file_actions_t actions;
    ::posix_spawn_file_actions_init(&actions);
    ::posix_spawn_file_actions_adddup2(&actions, input[0], STDIN_FILENO);
    // First all files get high numbers, because one may have the number that another is to get.
    const int away = 100, first = STDERR_FILENO + 1, count = static_cast<int>(files.size());
    for (int i = 0; i < count; ++i) ::posix_spawn_file_actions_adddup2(&actions, files[i], away + i);
    for (int i = 0; i < count; ++i) ::posix_spawn_file_actions_adddup2(&actions, away + i, first + i);
    for (int i = 0; i < count; ++i) ::posix_spawn_file_actions_addclose(&actions, away + i);

    arguments.insert(arguments.begin(), program);
    std::vector<char*> words;
    for (std::string& argument : arguments) words.push_back(argument.data());
    words.push_back(nullptr);
    pid_t process = 0;
    const int error = ::posix_spawn(&process, program.c_str(), &actions, nullptr, words.data(), environ);
    ::posix_spawn_file_actions_destroy(&actions);
    ::close(input[0]);
    if (error == 0) return;
    ::close(m_input);
    throw std::runtime_error(Str(program, " can't be started: ", std::strerror(error)));
}

ChildProcess::~ChildProcess() { ::close(m_input); }
