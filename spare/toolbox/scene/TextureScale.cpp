/*
 * Resizes pictures by building a second pixel buffer and swapping it in at the end. `Point` and
 * `Bilinear` only say how one new pixel comes from the old ones; `Scale` checks the sizes and
 * shares the rows among threads. Those functions run on several threads at once, so they must only
 * read the old picture and write their own pixel.
 */
#include "spare/toolbox/scene/TextureScale.h"
#include "engine/render/Picture.h"
#include <algorithm>
#include <stdexcept>
#include <thread>

namespace {
constexpr int Parts = 4; // red, green, blue, opacity

/// The two old pixels between which a new one lies along an axis, and how near it is to the second.
struct Between {
    // Going from 2 pixels to 4, new pixel 3 lies at 3 * 1 / 4 = 0.75: between 0 and 1, with part
    // 0.75.
    Between(int at, int newLength, int oldLength) {
        const float place = static_cast<float>(at) * (oldLength - 1) / newLength;
        first = static_cast<int>(place);
        // An old length of 1 has no second pixel, so both become 0.
        second = std::min(first + 1, oldLength - 1);
        part = place - static_cast<float>(first);
    }
    int first, second;
    float part;
};

/// Makes the new pixels, each from its column and row.
template<class MakePixel> void Scale(Picture& picture, int width, int height, MakePixel makePixel) {
    if (std::min({width, height, picture.width, picture.height}) < 1)
        throw std::runtime_error("a picture has a pixel at least");
    Picture scaled{width, height, std::vector<uint8_t>(size_t(width) * height * Parts)};
    const auto makeRows = [&](int from, int to) {
        for (int y = from; y < to; ++y)
            for (int x = 0; x < width; ++x) makePixel(x, y, &scaled.pixels[(size_t(y) * width + x) * Parts]);
    };
    // The hardware count may be 0, which becomes 1; the limit of `height` leaves no slice without
    // rows.
    const int slices = std::clamp(static_cast<int>(std::thread::hardware_concurrency()), 1, height);
    {
        std::vector<std::jthread> helpers;
        // Each slice ends where the next begins: 10 rows in 4 slices are 0–2, 2–5, 5–7 and, on the
        // calling thread, 7–10, ends excluded.
        for (int i = 1; i < slices; ++i) helpers.emplace_back(makeRows, height * (i - 1) / slices, height * i / slices);
        makeRows(height * (slices - 1) / slices, height);
    }
    // The block above has joined its helpers by now; replacing the picture sooner would pull the
    // old pixels from under them.
    picture = std::move(scaled);
}

const uint8_t* At(const Picture& picture, int x, int y) {
    return &picture.pixels[(size_t(y) * picture.width + x) * Parts];
}
}

void TextureScale::Point(Picture& picture, int newWidth, int newHeight) {
    Scale(picture, newWidth, newHeight, [&](int x, int y, uint8_t* pixel) {
        // Multiplies in 64 bits, as the product can outgrow an int for large pictures. Rounds
        // down: from 4 columns to 2, it takes 0 and 2.
        const auto oldX = static_cast<int>(int64_t{x} * picture.width / newWidth),
                   oldY = static_cast<int>(int64_t{y} * picture.height / newHeight);
        std::copy_n(At(picture, oldX, oldY), Parts, pixel);
    });
}

void TextureScale::Bilinear(Picture& picture, int newWidth, int newHeight) {
    Scale(picture, newWidth, newHeight, [&](int x, int y, uint8_t* pixel) {
        const Between across(x, newWidth, picture.width), along(y, newHeight, picture.height);
        const auto mix = [](float a, float b, float part) { return a + (b - a) * part; };
        for (int i = 0; i < Parts; ++i) {
            const auto row = [&](int oldY) {
                return mix(At(picture, across.first, oldY)[i], At(picture, across.second, oldY)[i], across.part);
            };
            // The cast cuts off the fraction, so adding a half rounds to the nearest: 127.6
            // becomes 128, and 255 still fits.
            pixel[i] = static_cast<uint8_t>(mix(row(along.first), row(along.second), along.part) + 0.5f);
        }
    });
}
