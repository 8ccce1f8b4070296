#pragma once
#include "engine/render/Picture.h"

/// The file of a white picture.
inline std::string Png(int width, int height) {
    return Picture{width, height, std::vector<uint8_t>(size_t(width) * height * 4, 255)}.ToPng();
}
