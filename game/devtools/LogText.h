#pragma once
#include "engine/device/LatestLines.h"
#include <functional>

/// All that is logged while it is there, as one text for a panel.
class LogText {
public:
    /// `write` says how a line looks.
    explicit LogText(std::function<std::string(const LogLine&)> write) : m_write(std::move(write)) {}

    std::string Get() const {
        std::string text;
        for (const LatestLines::Line& line : m_lines.Get()) text += m_write(line) + "\n";
        return text;
    }
    void Clear() { m_lines.Clear(); }

private:
    const std::function<std::string(const LogLine&)> m_write;
    LatestLines m_lines;
};
