#pragma once
#include <string>
#include <string_view>
#include <vector>

/// A line of a story, which is written down letter by letter, with a breath at each comma.
class StoryLine {
public:
    explicit StoryLine(std::string text = {});

    const std::string& Text() const { return m_text; }
    /// Seconds until it stands whole.
    float Length() const { return m_letters.empty() ? 0 : m_letters.back().time; }
    /// What stands there after so many seconds.
    std::string_view After(double seconds) const;

private:
    struct Letter {
        float time;
        size_t end;
    };
    std::string m_text;
    std::vector<Letter> m_letters;
};
