#include "client/values/Secrets.h"
#include "engine/object/Log.h"
#include "engine/object/Value.h"
#include <algorithm>

namespace {
constexpr std::string_view Keys[] = {"pw",          "password",   "typeKey",
                                     "loginToken",  "tokenValue", "deviceUniqueIdentifier", // a guest's key
                                     "phoneNumber", "parameters"},                          // of a text message
    Stars = "***";

/// Texts within texts have more and more backslashes before their quotes: how many this one has.
size_t Backslashes(const std::string& text, size_t quote) {
    size_t count = 0;
    while (count < quote && text[quote - 1 - count] == '\\') ++count;
    return count;
}

/// Replaces the value that begins there with stars. Returns where the text continues.
size_t Cover(std::string& text, size_t begin) {
    size_t end = text.find_first_of(",}", begin);
    if (text[begin] == '[') { // up to the last one: a text in the list may have one too
        end = std::max(++begin, text.rfind(']'));
    } else if (const size_t quote = text.find_first_not_of('\\', begin); quote != text.npos && text[quote] == '"') {
        const size_t depth = Backslashes(text, quote);
        begin = end = quote + 1;
        // Backslashes of the value itself stand before the last quote too, twice as many as there.
        const auto isInside = [&](size_t at) { return Backslashes(text, at) % (2 * (depth + 1)) != depth; };
        while ((end = text.find('"', end)) != text.npos && isInside(end)) ++end;
        if (end != text.npos) end = std::max(begin, end - depth);
    }
    text.replace(begin, std::min(end, text.size()) - begin, Stars);
    return begin;
}

std::string Mask(std::string text) {
    for (const std::string_view key : Keys) {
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
}

std::string MaskSecrets(const std::string& text) { return Mask(Shortened(text, Log::LongestText)); }

Value MaskSecrets(Value data) {
    if (auto* const members = data.As<Value::Map>()) {
        for (auto& [name, member] : *members)
            member = std::ranges::find(Keys, name) == std::end(Keys) ? MaskSecrets(std::move(member)) : Value(Stars);
    } else if (auto* const items = data.As<Value::List>()) {
        for (Value& item : *items) item = MaskSecrets(std::move(item));
    } else if (auto* const text = data.As<std::string>(); text && text->starts_with('{')) { // JSON in JSON
        try {
            *text = WriteJson(MaskSecrets(ParseJson(*text)));
        } catch (const std::runtime_error&) {
            *text = Mask(std::move(*text));
        }
    }
    return data;
}
