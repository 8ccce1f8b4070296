#pragma once
#include <cstdint>
#include <string>
#include <vector>

/// Writes stereo samples, left and right in turn, packed without loss to a third of their size.
void WriteOgg(const std::vector<int16_t>& samples, int rate, const std::string& path);
