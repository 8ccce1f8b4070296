/*
 * Decodes and encodes UTF-8 one character at a time. Next moves on by at least one byte whatever
 * it meets, so Length and Offset, which step with it, come to an end on broken text too. It reads
 * the first byte unchecked: `at` must lie within the text.
 */
#include "engine/text/Utf8.h"

char32_t Utf8::Next(std::string_view text, size_t& at) {
    const auto byte = [&](size_t i) { return static_cast<unsigned char>(text[i]); };
    const unsigned char first = byte(at++);
    if (first < 0x80) return first;
    // 0xC0 and 0xC1 could only begin forms that are too long, and 0xF5 and above would pass
    // 0x10FFFF.
    const int more = first >= 0xC2 && first < 0xE0   ? 1
                     : first >= 0xE0 && first < 0xF0 ? 2
                     : first >= 0xF0 && first < 0xF5 ? 3
                                                     : 0;
    // `at` is just past the first byte here, so decoding resumes at the very next one.
    if (more == 0 || at + more > text.size()) return Unknown;
    // The mask keeps the lead's own bits: 0x1F, 0x0F or 0x07.
    char32_t character = first & (0x3F >> more);
    for (int i = 0; i < more; ++i) {
        if ((byte(at + i) & 0xC0) != 0x80) return Unknown;
        character = character << 6 | (byte(at + i) & 0x3F);
    }
    // Nothing may be written longer than it needs to be, and halves of pairs are no characters.
    const bool tooLong = character < (more == 2 ? 0x800u : more == 3 ? 0x10000u : 0x80u);
    if (tooLong || character > 0x10FFFF || (character >= 0xD800 && character < 0xE000)) return Unknown;
    at += more;
    return character;
}

void Utf8::Append(std::string& text, char32_t character) {
    if (character < 0x80) {
        text += static_cast<char>(character);
        return;
    }
    constexpr int leads[] = {0, 0xC0, 0xE0, 0xF0};
    const int more = character < 0x800 ? 1 : character < 0x10000 ? 2 : 3;
    // U+20AC has two more bytes and becomes E2 82 AC.
    text += static_cast<char>(leads[more] | character >> 6 * more);
    for (int i = more - 1; i >= 0; --i) text += static_cast<char>(0x80 | (character >> 6 * i & 0x3F));
}

int Utf8::Length(std::string_view text) {
    int length = 0;
    for (size_t at = 0; at < text.size(); ++length) Next(text, at);
    return length;
}

size_t Utf8::Offset(std::string_view text, int index) {
    size_t at = 0;
    for (; index > 0 && at < text.size(); --index) Next(text, at);
    return at;
}
