#pragma once
#include <string>
#include <string_view>
#include <vector>

/// A line of a story, which is written letter by letter, with a pause at each comma.
class StoryLine {
public:
    explicit StoryLine(std::string text = {});

    const std::string& Text() const { return m_text; }
    /// Seconds until the whole line is written.
    float Length() const { return m_letters.empty() ? 0 : m_letters.back().time; }
    /// The part that is written after so many seconds.
    std::string_view After(double seconds) const;

private:
    struct Letter {
        float time;
        size_t end;
    };
    std::string m_text;
    std::vector<Letter> m_letters;
};
