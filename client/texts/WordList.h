#pragma once
#include <string>
#include <vector>

/// The words of a text asset with `mark` between them. Without a mark the whole text is one.
std::vector<std::string> LoadWordList(std::string_view name, std::string_view mark);
