#pragma once
#include "practice/World.h"

namespace practice {

/// A store says that an order has been paid: its player gets the goods, once. False for an order that isn't open.
bool CreditOrder(World& world, const std::string& order);
}
