#include "client/values/Fill.h"

std::string FillPlaces(std::string_view text, const std::vector<std::optional<std::string>>& values) {
    std::string filled;
    for (size_t open; (open = text.find('{')) != text.npos;) {
        filled += text.substr(0, open);
        text.remove_prefix(open);
        const size_t close = text.find('}');
        const auto place = close == text.npos ? std::nullopt : ParseNumber<size_t>(text.substr(1, close - 1));
        if (place && *place < values.size() && values[*place]) {
            filled += *values[*place];
            text.remove_prefix(close + 1);
        } else {
            filled += '{';
            text.remove_prefix(1);
        }
    }
    return filled.append(text);
}

std::string ReplaceAll(std::string text, std::string_view what, std::string_view with) {
    for (size_t at = 0; (at = text.find(what, at)) != text.npos; at += with.size()) text.replace(at, what.size(), with);
    return text;
}
