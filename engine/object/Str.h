#pragma once
#include <charconv>
#include <concepts>
#include <functional>
#include <optional>
#include <span>
#include <string>
#include <string_view>

// Numbers and text, the same on every machine whatever its locale says.

inline void AppendText(std::string& out, std::string_view text) { out += text; }
inline void AppendText(std::string& out, char c) { out += c; }
template<class T>
requires std::integral<T> || std::floating_point<T>
void AppendText(std::string& out, T value) {
    if constexpr (std::same_as<T, bool>) {
        out += value ? "true" : "false";
    } else {
        char digits[400]; // enough for every double
        char* end = std::end(digits);
        if constexpr (std::integral<T>)
            end = std::to_chars(digits, end, value).ptr;
        else // "100000": not everybody reads "1e+05"
            end = std::to_chars(digits, end, value, std::chars_format::fixed).ptr;
        out.append(digits, end);
    }
}

/// Joins texts and numbers: `Str("page ", 3, " of ", n)`. A float prints as the shortest text that reads back the same.
template<class... Parts> std::string Str(const Parts&... parts) {
    std::string out;
    (AppendText(out, parts), ...);
    return out;
}

/// What a list holds, or a part of each entry, with a mark between each two: `Joined(heroes, ", ", &Hero::name)`.
template<class List, class Part = std::identity>
std::string Joined(const List& list, std::string_view mark, Part part = {}) {
    std::string text;
    bool isFirst = true;
    for (const auto& entry : list) {
        if (!isFirst) text += mark;
        isFirst = false;
        AppendText(text, std::invoke(part, entry));
    }
    return text;
}

/// For people: of a text that is longer than so many bytes the beginning, and how long it is.
inline std::string Shortened(std::string_view text, size_t most) {
    if (text.size() <= most) return std::string(text);
    while (most > 0 && (text[most] & 0xC0) == 0x80) --most; // not within a character
    return Str(text.substr(0, most), "... (", text.size(), " bytes)");
}

/// The number that the whole text spells, or none. Spaces around it and a leading "+" are allowed.
template<class T> std::optional<T> ParseNumber(std::string_view text) {
    while (!text.empty() && (text.front() == ' ' || text.front() == '\t')) text.remove_prefix(1);
    while (!text.empty() && (text.back() == ' ' || text.back() == '\t' || text.back() == '\r')) text.remove_suffix(1);
    if (text.size() > 1 && text[0] == '+' && text[1] != '-') text.remove_prefix(1);
    T value{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (error != std::errc{} || end != text.data() + text.size() || text.empty()) return std::nullopt;
    return value;
}

/// Two hexadecimal digits for each byte.
inline std::string Hex(std::span<const unsigned char> bytes, std::string_view digits = "0123456789abcdef") {
    std::string text;
    for (const unsigned char byte : bytes)
        for (const int half : {byte >> 4, byte & 15}) text += digits[half];
    return text;
}

/// A to Z become small letters; all other characters stay.
inline std::string Lower(std::string_view text) {
    std::string lower(text);
    for (char& c : lower)
        if (c >= 'A' && c <= 'Z') c += 'a' - 'A';
    return lower;
}

/// With something else wherever `what` stood; what comes in isn't looked through again.
inline std::string ReplaceAll(std::string_view text, std::string_view what, std::string_view with) {
    std::string replaced;
    for (size_t at; (at = text.find(what)) != text.npos; text.remove_prefix(at + what.size()))
        replaced.append(text, 0, at).append(with);
    return replaced.append(text);
}
