#pragma once
#include <cstdint>

/// Touches, drags and types at random whatever a finger can reach, for so many minutes of game time, while the server
/// answers late, twice, garbled or never and the link breaks now and then. Returns whether all went well: no error
/// in the log that the faults don't explain, no window that can't be left, no memory that only grows. All that it did
/// stands in build/tour/wander.log, so that a crash leaves its way there.
bool Wander(float minutes, uint32_t seed);
