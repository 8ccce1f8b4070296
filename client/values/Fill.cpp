#include "client/values/Fill.h"

std::string FillPlaces(std::string_view text, const std::vector<std::optional<std::string>>& values) {
    std::string filled;
    for (size_t open; (open = text.find('{')) != text.npos;) {
        filled += text.substr(0, open);
        text.remove_prefix(open);
        const size_t close = text.find('}');
        const auto place = close == text.npos ? std::nullopt : ParseNumber<size_t>(text.substr(1, close - 1));
        if (place && *place < values.size() && values[*place]) {
            filled += ReplaceAll(*values[*place], "<", "＜");
            text.remove_prefix(close + 1);
        } else {
            filled += '{';
            text.remove_prefix(1);
        }
    }
    return filled.append(text);
}
