#pragma once
#include "practice/Feature.h"

namespace practice {
/// The player said something to everybody.
struct Spoke {};
}
