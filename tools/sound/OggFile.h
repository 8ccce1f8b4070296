#pragma once
#include <cstdint>
#include <string>
#include <vector>

/// Writes stereo samples as they are, left and right in turn, but packed: a tune takes a third of the room.
void WriteOgg(const std::vector<int16_t>& samples, int rate, const std::string& path);
