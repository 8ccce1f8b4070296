#pragma once
#include "practice/Feature.h"

namespace practice {
/// Refuses a text of more letters than that; Chinese characters count as two.
void RefuseLongerThan(const std::string& text, int most);
}
