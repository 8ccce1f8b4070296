#include "game/story/StoryLine.h"
#include "engine/text/Utf8.h"
#include <algorithm>

namespace {
float TimeOf(char32_t letter) {
    constexpr std::u32string_view Pauses = U"#&*;。！，？";
    if (Pauses.find(letter) != std::u32string_view::npos) return 0.2f;
    return letter == U'.' ? 0.1f : 0.05f;
}
}

StoryLine::StoryLine(std::string text) : m_text(std::move(text)) {
    float time = 0;
    for (size_t at = 0; at < m_text.size();) {
        time += TimeOf(Utf8::Next(m_text, at));
        m_letters.push_back({time, at});
    }
}

std::string_view StoryLine::After(double seconds) const {
    constexpr double Rounding = 1e-4;
    const auto next = std::ranges::upper_bound(m_letters, seconds + Rounding, {}, &Letter::time);
    return std::string_view(m_text).substr(0, next == m_letters.begin() ? 0 : std::prev(next)->end);
}
