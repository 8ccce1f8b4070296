#pragma once
#include "Sheet.h"

/// What the figures of a folder become: for each a sheet of parts, laid on the rig of `rigFolder` as a skeleton, and
/// one common sheet with their cards and heads.
std::vector<Sheet> FiguresOf(const std::filesystem::path& folder, const std::filesystem::path& rigFolder);
