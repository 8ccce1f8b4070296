#pragma once
#include <string>
#include <string_view>

/// The characters of a UTF-8 text. Whatever is no valid UTF-8 reads as U+FFFD, byte by byte, and never fails.
class Utf8 {
public:
    static constexpr char32_t Unknown = 0xFFFD;

    /// The character that starts at byte `at`, which moves on to the next one.
    static char32_t Next(std::string_view text, size_t& at);
    static void Append(std::string& text, char32_t character);
    static int Length(std::string_view text);
    /// The byte where a character starts; the text's end for an index beyond it.
    static size_t Offset(std::string_view text, int index);
};
