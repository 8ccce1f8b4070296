#include "engine/device/LatestLines.h"
#include <algorithm>

LatestLines::LatestLines()
    : m_subscription(Log::Subscribe([this](const LogLine& line) {
          const std::lock_guard guard(m_lock);
          m_lines.push_back({line, m_nextIndex++, WallClock::Now(), StackTrace::Of(line)});
          if (m_lines.size() > Most) m_lines.pop_front();
      })) {}

LatestLines::~LatestLines() { Log::Unsubscribe(m_subscription); }

size_t LatestLines::Count() const {
    const std::lock_guard guard(m_lock);
    return m_lines.size();
}

std::vector<LatestLines::Line> LatestLines::Get(size_t place, size_t count) const {
    const std::lock_guard guard(m_lock);
    const auto first = m_lines.begin() + std::min(place, m_lines.size());
    return {first, first + std::min<size_t>(count, m_lines.end() - first)};
}

std::vector<LatestLines::Line> LatestLines::Since(int32_t index) const {
    const std::lock_guard guard(m_lock);
    return {std::ranges::lower_bound(m_lines, index, {}, &Line::index), m_lines.end()};
}

void LatestLines::Clear() {
    const std::lock_guard guard(m_lock);
    m_lines.clear();
}
