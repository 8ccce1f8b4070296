#include "engine/text/LineBreaks.h"
#include <string_view>

namespace {
constexpr std::u32string_view Closing = U",.:;?!)]}%、。，．：；？！）］｝〕】》〉」』〗’”·・～％‰℃…—々ー";
constexpr std::u32string_view Opening = U"([{（［｛〔【《〈「『〖‘“$¥￥";

/// Characters that are a word each, such as Chinese ones.
bool IsWide(char32_t c) {
    return (c >= 0x2E80 && c < 0xA000) || (c >= 0xAC00 && c < 0xD7B0) || (c >= 0xF900 && c < 0xFB00) ||
           (c >= 0xFE30 && c < 0xFE50) || (c >= 0xFF00 && c < 0xFFF0) || c >= 0x1F000 || c == U'…' || c == U'—';
}
bool IsLetter(char32_t c) { return (c | 0x20) >= 'a' && (c | 0x20) <= 'z'; }
}

bool LineBreaks::Between(char32_t before, char32_t after) {
    if (IsSpace(after)) return false; // a space stays at the end of its line
    if (IsSpace(before)) return true;
    if (Closing.find(after) != Closing.npos || Opening.find(before) != Opening.npos) return false;
    return IsWide(before) || IsWide(after) || (before == '-' && IsLetter(after));
}
