#pragma once
#include <cstdint>

/// What a part of the client tells all others, with the arguments that it hands over. The number is what scripts know.
///
/// Each feature has its codes in a header of its own, `game/shop/ShopEvents.h` and the like.
template<class... Args> struct EventCode { uint16_t number; };
