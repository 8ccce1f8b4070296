#pragma once
#include "Sheet.h"

/// What the heroes of a folder with a rig.json become: for each a sheet of parts, laid on the rig as a skeleton, and
/// one common sheet with their cards and heads.
std::vector<Sheet> FiguresOf(const std::filesystem::path& folder);
