#pragma once
#include "practice/Feature.h"

namespace practice {
/// The player bought something in a shop.
struct Bought {
    int goods, count;
};
}
