#include "client/values/Secrets.h"
#include <algorithm>

namespace {
/// Texts within texts have more and more backslashes before their quotes: how many this one has.
size_t Backslashes(const std::string& text, size_t quote) {
    size_t count = 0;
    while (count < quote && text[quote - 1 - count] == '\\') ++count;
    return count;
}

/// Covers the value that begins there. Answers where the rest goes on.
size_t Cover(std::string& text, size_t begin) {
    size_t end = text.find_first_of(",}", begin);
    if (const size_t quote = text.find_first_not_of('\\', begin); quote != text.npos && text[quote] == '"') {
        const size_t depth = Backslashes(text, quote);
        begin = end = quote + 1;
        // Backslashes of the value itself stand before the last quote too, twice as many as there.
        const auto isInside = [&](size_t at) { return Backslashes(text, at) % (2 * (depth + 1)) != depth; };
        while ((end = text.find('"', end)) != text.npos && isInside(end)) ++end;
        if (end != text.npos) end = std::max(begin, end - depth);
    }
    text.replace(begin, std::min(end, text.size()) - begin, "***");
    return begin;
}
}

std::string MaskSecrets(std::string text) {
    for (const std::string key : {"pw", "password", "typeKey", "loginToken", "tokenValue"}) {
        for (size_t at = 0; (at = text.find(key, at)) != text.npos;) {
            at = text.find_first_not_of("\\\" \t\r\n", at + key.size());
            if (at == text.npos) break;
            if (text[at] != ':') continue;
            at = text.find_first_not_of(" \t\r\n", at + 1);
            if (at == text.npos) break;
            at = Cover(text, at);
        }
    }
    return text;
}
