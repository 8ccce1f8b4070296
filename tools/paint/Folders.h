#pragma once
#include "Sheet.h"

/// The sheets that a folder's drawings make: one of the folder's name, and more as its sheet.json says. docs/ART.md
/// tells what may stand there.
std::vector<Sheet> SheetsOf(const std::filesystem::path& folder);

/// The drawings right in a folder, by name.
std::vector<std::filesystem::path> DrawingsIn(const std::filesystem::path& folder);
