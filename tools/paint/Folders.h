#pragma once
#include "Sheet.h"
#include <nlohmann/json_fwd.hpp>

/// The sheets that a folder's drawings make: one of the folder's name, and more as its sheet.json says. docs/ART.md
/// tells what may stand there.
std::vector<Sheet> SheetsOf(const std::filesystem::path& folder);

/// Empty when there is no such file.
std::string ReadText(const std::filesystem::path& file);

/// The file, read. Throws and names it when it is broken.
nlohmann::ordered_json ReadJson(const std::filesystem::path& file);

/// The drawings right in a folder, by name.
std::vector<std::filesystem::path> DrawingsIn(const std::filesystem::path& folder);
