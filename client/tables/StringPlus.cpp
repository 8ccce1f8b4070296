/*
 * Converts cells to values and back, and holds the text helpers that this needs. Numbers that
 * don't parse become zero; vectors and colours are split at '~' and each part is read like a float
 * cell. Writing a float tries ever more decimals until the float reader gives the same value
 * again, so a change to that reader also changes what is written.
 */
#include "client/tables/StringPlus.h"
#include "engine/object/Str.h"
#include <algorithm>
#include <bit>
#include <cmath>
#include <stdexcept>

template<> int32_t StringPlus::TByString(std::string_view cell) { return ParseNumber<int32_t>(cell).value_or(0); }
template<> uint32_t StringPlus::TByString(std::string_view cell) { return ParseNumber<uint32_t>(cell).value_or(0); }
template<> int64_t StringPlus::TByString(std::string_view cell) { return ParseNumber<int64_t>(cell).value_or(0); }
template<> std::string StringPlus::TByString(std::string_view cell) { return std::string(cell); }

template<> double StringPlus::TByString(std::string_view cell) {
    const double value = ParseNumber<double>(cell).value_or(0);
    return std::isfinite(value) ? value : 0; // "inf" and "nan" are words here
}

/// Keeps five decimals: whole steps of 0.00001, which is rounded itself, so 0.1 comes out one bit below the nearest
/// float. Rules elsewhere compare these very bits.
template<> float StringPlus::TByString(std::string_view cell) {
    char digits[32];
    const double scaled = TByString<double>(cell) * 100000.0;
    // Fifteen digits remove the error of the multiplication: 0.29 * 100000 gives
    // 28999.999999999996, which becomes 29000 here. Truncated directly, it would lose a step. A
    // product that overflows to infinity ends up as 0.
    const char* end = std::to_chars(digits, digits + sizeof digits, scaled, std::chars_format::general, 15).ptr;
    // Cuts towards zero instead of rounding: "0.123456" gives 12345.6 and so 12345 steps.
    const double steps = std::trunc(TByString<double>({digits, end}));
    const float value = static_cast<float>(steps) * 0.00001f;
    return std::isfinite(value) ? value : 0;
}

template<> bool StringPlus::TByString(std::string_view cell) {
    while (cell.starts_with(' ')) cell.remove_prefix(1);
    while (cell.ends_with(' ')) cell.remove_suffix(1);
    // Setting the bit 0x20 lowers an ASCII letter, so "True" and "TRUE" count too. Anything else
    // is false, even "1".
    return std::ranges::equal(cell, std::string_view("true"), {}, [](char c) { return c | 0x20; });
}

namespace {
template<class T> T ReadParts(std::string_view cell, T value, std::initializer_list<float T::*> members) {
    const std::vector<std::string_view> parts = StringPlus::SplitField(cell);
    // All or nothing: "1~2" read as a Vec3 gives the default, not 1, 2, 0. Parts beyond the
    // members are ignored.
    if (parts.size() < members.size()) return value;
    size_t part = 0;
    for (float T::*member : members) value.*member = StringPlus::TByString<float>(parts[part++]);
    return value;
}
}

template<> Vec2 StringPlus::TByString(std::string_view cell) { return ReadParts<Vec2>(cell, {}, {&Vec2::x, &Vec2::y}); }
template<> Vec3 StringPlus::TByString(std::string_view cell) {
    return ReadParts<Vec3>(cell, {}, {&Vec3::x, &Vec3::y, &Vec3::z});
}
template<> Quat StringPlus::TByString(std::string_view cell) {
    // The default is all zeros, not the identity rotation, and StringByT writes just this value as
    // an empty cell.
    return ReadParts<Quat>(cell, {0, 0, 0, 0}, {&Quat::x, &Quat::y, &Quat::z, &Quat::w});
}
template<> Color StringPlus::TByString(std::string_view cell) {
    return ReadParts<Color>(cell, {1, 1, 1, 1}, {&Color::r, &Color::g, &Color::b, &Color::a});
}

namespace {
/// The shortest text that reads as the same number. The plain text of what "0.1" reads as is "0.099999994", which would
/// read as 0.09999: a table would lose a little with every save.
std::string Decimal(float value) {
    // Holds the largest float, with 39 digits before the point, a sign, the point and five
    // decimals.
    char digits[64];
    // For the value that "0.1" reads as, no decimals give "0", which reads as something else; one
    // decimal gives "0.1", which matches.
    for (int decimals = 0; decimals <= 5; ++decimals) {
        char* end = std::to_chars(digits, digits + sizeof digits, value, std::chars_format::fixed, decimals).ptr;
        if (StringPlus::TByString<float>({digits, end}) == value) return std::string(digits, end);
    }
    // Reached by values that no cell of five decimals can spell, such as 0.000001.
    return Str(value);
}

template<class T> std::string WriteParts(const T& value, const T& empty, std::initializer_list<float T::*> members) {
    std::vector<std::string> parts;
    if (value == empty) return "";
    // Inside a vector a zero is written out, unlike a lone number: 0 and 1 become "0~1".
    for (float T::*member : members) parts.push_back(Decimal(value.*member));
    return StringPlus::SpliceField(parts);
}
}

std::string StringPlus::StringByT(int64_t value) { return value == 0 ? "" : Str(value); }
std::string StringPlus::StringByT(float value) { return value == 0 ? "" : Decimal(value); }
std::string StringPlus::StringByT(double value) { return value == 0 ? "" : Str(value); }
std::string StringPlus::StringByT(const Vec2& value) { return WriteParts<Vec2>(value, {}, {&Vec2::x, &Vec2::y}); }
std::string StringPlus::StringByT(const Vec3& value) {
    return WriteParts<Vec3>(value, {}, {&Vec3::x, &Vec3::y, &Vec3::z});
}
std::string StringPlus::StringByT(const Quat& value) {
    return WriteParts<Quat>(value, {0, 0, 0, 0}, {&Quat::x, &Quat::y, &Quat::z, &Quat::w});
}
std::string StringPlus::StringByT(const Color& value) {
    return WriteParts<Color>(value, {0, 0, 0, 1}, {&Color::r, &Color::g, &Color::b, &Color::a});
}

std::string_view StringPlus::Trim(std::string_view text, std::string_view characters) {
    const size_t start = text.find_first_not_of(characters);
    if (start == text.npos) return {};
    return text.substr(start, text.find_last_not_of(characters) + 1 - start);
}

// Gives one part more than there are marks: "a,,b" gives three, and an empty text gives one empty
// part. The parts are views, so `text` must outlive them.
std::vector<std::string_view> StringPlus::SplitDelimiter(char mark, std::string_view text) {
    std::vector<std::string_view> parts;
    for (size_t start = 0;;) {
        const size_t end = text.find(mark, start);
        // For the last part `end` is npos, which makes the count larger than what is left, and
        // substr then takes the rest.
        parts.push_back(text.substr(start, end - start));
        if (end == text.npos) return parts;
        start = end + 1;
    }
}

std::string StringPlus::SpliceDelimiter(char mark, const std::vector<std::string>& parts) {
    return Joined(parts, {&mark, 1});
}

// A dictionary is joined twice, so an element that holds '|' passes the join by '&' and is caught
// by the one by '|'.
std::string StringPlus::Join(char mark, const std::vector<std::string>& parts) {
    for (const std::string& part : parts)
        if (part.find(mark) != part.npos)
            throw std::runtime_error(Str("no part of a list may hold \"", mark, "\", as in \"", part, "\""));
    return SpliceDelimiter(mark, parts);
}

std::string StringPlus::ToUp(size_t index, size_t count, std::string text) {
    // Comparing the distance from `index` avoids the overflow that `index + count` would have with
    // a huge count.
    for (size_t i = index; i < text.size() && i - index < count; ++i)
        if (text[i] >= 'a' && text[i] <= 'z') text[i] -= 'a' - 'A';
    return text;
}
std::string StringPlus::ToDown(size_t index, size_t count, std::string text) {
    for (size_t i = index; i < text.size() && i - index < count; ++i)
        if (text[i] >= 'A' && text[i] <= 'Z') text[i] += 'a' - 'A';
    return text;
}

// Follows the nesting depth, so inner pairs stay in the text: "a[b[c]d]e" with "[" and "]" gives
// the single entry "b[c]d".
std::vector<std::string> StringPlus::SplitValueByBox(std::string_view value, std::string_view head,
                                                     std::string_view end) {
    std::vector<std::string> found;
    size_t start = 0, depth = 0, at = 0;
    for (size_t round = 0; round < value.size() && at < value.size(); ++round) { // an empty mark moves nothing on
        const size_t nextHead = value.find(head, at), nextEnd = value.find(end, at);
        // Without another end mark nothing more can be closed, so an open pair yields no entry.
        if (nextEnd == value.npos) break;
        // Where both marks are the same text, neither comes first and the end branch is taken, so
        // nothing is found.
        if (nextHead < nextEnd) {
            at = nextHead + head.size();
            if (depth++ == 0) start = at;
        } else {
            if (depth == 1) found.emplace_back(value.substr(start, nextEnd - start));
            // A stray end mark outside all pairs is passed over.
            if (depth > 0) --depth;
            at = nextEnd + end.size();
        }
    }
    return found;
}

float StringPlus::FloatByString2(std::string_view bytes) {
    if (bytes.size() < 4) return 0;
    uint32_t bits = 0;
    // Goes from the last byte to the first, so the result doesn't depend on the machine's byte
    // order: 00 00 80 3F gives 0x3F800000, which is 1. The cast keeps bytes from 0x80 up from
    // being extended with sign bits.
    for (int i = 3; i >= 0; --i) bits = bits << 8 | static_cast<unsigned char>(bytes[i]);
    return std::bit_cast<float>(bits);
}
