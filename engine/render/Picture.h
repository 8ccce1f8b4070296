#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

/// Pixels in main memory, row after row from the top: red, green, blue and opacity, a byte each. Colours are multiplied
/// by their opacity already, so that edges stay clean when a picture is scaled.
struct Picture {
    int width = 0, height = 0;
    std::vector<uint8_t> pixels;

    /// From the bytes of a picture file. Throws for a broken one.
    static Picture Decode(std::string_view file);
    /// The bytes of a PNG or a JPEG file.
    std::string ToPng() const;
    std::string ToJpg() const;
};

struct PictureSize {
    int width, height;
};
/// Looks through a picture file without decoding it, and throws when it is broken. Formats that can't be judged without
/// decoding give no size.
PictureSize CheckPicture(std::string_view file);
