#include "engine/device/Terminal.h"
#include "engine/object/Log.h"
#include <cstdio>
#include <fcntl.h>
#include <unistd.h>

void Terminal::ShowFailuresOnly() {
    Log::SetPrinting(false);
    Log::Subscribe([](const LogLine& line) {
        if (line.level != LogLevel::Info && line.level != LogLevel::Warning)
            std::fprintf(stderr, "%s\n", line.text.c_str());
    });
}

Terminal::Silence::Silence() : m_terminal(::fcntl(STDERR_FILENO, F_DUPFD_CLOEXEC, 0)) {
    const int nowhere = m_terminal < 0 ? -1 : ::open("/dev/null", O_WRONLY | O_CLOEXEC);
    if (nowhere < 0) return;
    ::dup2(nowhere, STDERR_FILENO);
    ::close(nowhere);
}

Terminal::Silence::~Silence() {
    if (m_terminal < 0) return;
    ::dup2(m_terminal, STDERR_FILENO);
    ::close(m_terminal);
}
