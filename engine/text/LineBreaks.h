#pragma once

/// Where a line may end. Chinese breaks between any two characters, except that closing marks stay with what they
/// close and opening marks with what they open; Latin breaks between words.
class LineBreaks {
public:
    static bool Between(char32_t before, char32_t after);
    /// Spaces at the end of a line need no room.
    static bool IsSpace(char32_t c) { return c == ' ' || c == '\t' || c == 0x3000 || c == 0x200B; }
};
