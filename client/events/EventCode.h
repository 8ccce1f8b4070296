#pragma once
#include <cstdint>

/// An event that a part of the client announces to all others, with the types of its arguments. Scripts of older
/// games know it by the number.
///
/// Each feature has its codes in a header of its own, `game/shop/ShopEvents.h` and the like.
template<class... Args> struct EventCode { uint16_t number; };
