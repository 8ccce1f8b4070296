#pragma once
#include "engine/object/Log.h"
#include <memory>
#include <mutex>
#include <vector>

/// Catches the log while a test provokes failures, so that it can look at them and nobody else has to.
class Quiet {
public:
    Quiet() {
        Log::SetPrinting(false);
        m_subscription = Log::Subscribe([this](const LogLine& line) {
            std::lock_guard guard(m_lock);
            if (line.level != LogLevel::Info) m_lines.push_back(line.text);
        });
    }
    ~Quiet() {
        Log::Unsubscribe(m_subscription);
        Log::SetPrinting(true);
    }
    /// Warnings and errors since the start.
    std::vector<std::string> Lines() const {
        std::lock_guard guard(m_lock);
        return m_lines;
    }

private:
    mutable std::mutex m_lock;
    std::vector<std::string> m_lines;
    int m_subscription;
};
