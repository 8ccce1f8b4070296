#pragma once
#include "practice/Feature.h"

namespace practice {

/// The player answered a question, which GCShowOptionDlgBuf had asked under that tag.
struct OptionSelected {
    std::string tag;
    bool isYes;
};
}
