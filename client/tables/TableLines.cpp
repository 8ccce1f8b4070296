/*
 * Cuts a text into views of its lines, and counts the skipped ones too, so numbers match the file.
 */
#include "client/tables/TableLines.h"

std::vector<TableLine> TableLines(std::string_view text) {
    std::vector<TableLine> lines;
    for (int number = 1; !text.empty(); ++number) {
        const size_t end = text.find_first_of("\r\n");
        const std::string_view line = text.substr(0, end);
        if (!line.empty() && line[0] != ',') lines.push_back({line, number});
        if (end == text.npos) break;
        // CR LF is one break; otherwise numbers would run ahead.
        text.remove_prefix(text.substr(end).starts_with("\r\n") ? end + 2 : end + 1);
    }
    return lines;
}
