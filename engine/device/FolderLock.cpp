#include "engine/device/FolderLock.h"
#include "engine/device/Files.h"
#include "engine/object/Str.h"
#include <cerrno>
#include <chrono>
#include <cstring>
#include <fcntl.h>
#include <stdexcept>
#include <sys/file.h>
#include <thread>
#include <unistd.h>

namespace {
constexpr int Tries = 10;
constexpr std::chrono::milliseconds Pause{100}; // a program that has just ended may still be writing

int OpenFolder(const std::string& folder) {
    Files::CreateFolder(folder);
    const int file = ::open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (file < 0) throw std::runtime_error(Str(folder, ": ", std::strerror(errno)));
    return file;
}
}

FolderLock::FolderLock(const std::string& folder) : m_file(OpenFolder(folder)) {
    for (int i = 0; ::flock(m_file, LOCK_EX | LOCK_NB) != 0; ++i) {
        if (i < Tries) {
            std::this_thread::sleep_for(Pause);
            continue;
        }
        ::close(m_file);
        throw std::runtime_error(Str("another game or server that still runs is using ", folder,
                                     "; --persistent FOLDER starts one beside it"));
    }
}

FolderLock::~FolderLock() { ::close(m_file); }

SharedFolderLock::SharedFolderLock(const std::string& folder) : m_file(OpenFolder(folder)) { ::flock(m_file, LOCK_SH); }
SharedFolderLock::~SharedFolderLock() { ::close(m_file); }

void SharedFolderLock::IfAlone(const std::function<void()>& work) const {
    if (::flock(m_file, LOCK_EX | LOCK_NB) == 0) work();
    ::flock(m_file, LOCK_SH);
}
