/*
 * Splits a text into characters and into stretches that share one look. Read walks through the
 * text and offers whatever stands between angle brackets to Tags, which answers with the new look
 * or with nothing. Tags keeps a stack of open tags, so that closing one brings back what held
 * before it. Whatever is no valid tag stays in the text as it was written.
 */
#include "engine/text/MarkedText.h"
#include "engine/object/Str.h"
#include "engine/text/Utf8.h"

namespace {
struct NamedColor {
    std::string_view name, value;
};
constexpr NamedColor s_colors[] = {
    {"aqua", "#00FFFF"},   {"black", "#000000"},  {"blue", "#0000FF"},  {"brown", "#A52A2A"},  {"cyan", "#00FFFF"},
    {"gray", "#808080"},   {"green", "#008000"},  {"grey", "#808080"},  {"lime", "#00FF00"},   {"magenta", "#FF00FF"},
    {"maroon", "#800000"}, {"navy", "#000080"},   {"olive", "#808000"}, {"orange", "#FFA500"}, {"purple", "#800080"},
    {"red", "#FF0000"},    {"silver", "#C0C0C0"}, {"teal", "#008080"},  {"white", "#FFFFFF"},  {"yellow", "#FFFF00"},
};

// Includes the closing bracket, so a tag has at most 39 bytes. It also keeps the search short
// after a lone '<'.
constexpr size_t LongestTag = 40;
constexpr float LargestSize = 500;

// Accepts a value with or without double quotes. Names must match exactly; everything else goes to
// Color::Parse.
std::optional<Color> ColorOf(std::string_view value) {
    if (value.size() > 1 && value.front() == '"' && value.back() == '"') value = value.substr(1, value.size() - 2);
    for (const NamedColor& color : s_colors)
        if (color.name == value) return Color::Parse(color.value);
    return Color::Parse(value);
}

/// The tags that are open, each with what held before it.
class Tags {
public:
    /// What holds from here on, or none when this is no tag.
    std::optional<MarkedText::Stretch> Take(std::string_view tag, const MarkedText::Stretch& now) {
        if (tag.starts_with('/')) return Close(tag.substr(1));
        MarkedText::Stretch next = now;
        const size_t equals = tag.find('=');
        const std::string_view name = tag.substr(0, equals);
        const std::string_view value = equals == tag.npos ? "" : tag.substr(equals + 1);
        // The assignments inside the conditions are meant: an empty result makes the condition
        // false, and the half-changed copy is dropped with the return.
        if (tag == "b")
            next.bold = true;
        else if (tag == "i")
            next.italic = true;
        else if (name == "color" && (next.color = ColorOf(value)))
            ;
        else if (name == "size" && (next.size = ParseNumber<float>(value)) && *next.size >= 0 &&
                 *next.size <= LargestSize)
            ;
        else
            return std::nullopt;
        // The name is a view into the text being read, so it is good only while that text exists,
        // which covers one call of Read.
        m_open.push_back({name, now});
        return next;
    }

private:
    struct Open {
        std::string_view name;
        MarkedText::Stretch before;
    };

    // Only the innermost tag can be closed. In "<b><i>x</b>" the "</b>" is refused and shows as
    // text.
    std::optional<MarkedText::Stretch> Close(std::string_view name) {
        if (m_open.empty() || m_open.back().name != name) return std::nullopt;
        const MarkedText::Stretch before = m_open.back().before;
        m_open.pop_back();
        return before;
    }

    std::vector<Open> m_open;
};
}

void MarkedText::Read(std::string_view text, bool rich) {
    characters.clear();
    // There is a stretch from the start, so back() below is valid even before the first tag.
    stretches.assign(1, {});
    Tags tags;
    for (size_t at = 0; at < text.size();) {
        if (rich && text[at] == '<') {
            const std::string_view ahead = text.substr(at + 1, LongestTag);
            const size_t length = ahead.find('>');
            const auto next =
                length == ahead.npos ? std::nullopt : tags.Take(ahead.substr(0, length), stretches.back());
            if (next) {
                // A stretch that has no characters yet is replaced: "<b><i>x" gives a single
                // stretch from 0, both bold and italic. So no two stretches start at the same
                // character.
                if (stretches.back().start == static_cast<int>(characters.size())) stretches.pop_back();
                stretches.push_back(*next);
                // The look from Tags still carries the start of an earlier stretch.
                stretches.back().start = static_cast<int>(characters.size());
                // Skips the tag and its two brackets, 3 bytes for "<b>".
                at += length + 2;
                continue;
            }
        }
        characters += Utf8::Next(text, at);
    }
}
