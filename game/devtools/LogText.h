#pragma once
#include "engine/object/Log.h"
#include <functional>
#include <mutex>

/// All that is logged while it is there, as one text for a panel. Lines come from any thread.
class LogText {
public:
    /// `write` says how a line looks.
    explicit LogText(std::function<std::string(const LogLine&)> write)
        : m_subscription(Log::Subscribe([this, write = std::move(write)](const LogLine& line) {
              const std::lock_guard guard(m_lock);
              m_text += write(line) + "\n";
          })) {}
    ~LogText() { Log::Unsubscribe(m_subscription); }
    LogText(const LogText&) = delete;
    LogText& operator=(const LogText&) = delete;

    std::string Get() const {
        const std::lock_guard guard(m_lock);
        return m_text;
    }
    void Clear() {
        const std::lock_guard guard(m_lock);
        m_text.clear();
    }

private:
    mutable std::mutex m_lock;
    std::string m_text;
    const int m_subscription;
};
