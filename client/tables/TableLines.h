#pragma once
#include <string_view>
#include <vector>

/// A line of a table file, and where it stood: the first is 1.
struct TableLine {
    std::string_view text;
    int number;
};

/// The lines that count. Empty ones and those that begin with a comma are no lines at all, not even among the header's.
std::vector<TableLine> TableLines(std::string_view text);
