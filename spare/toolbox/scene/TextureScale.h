#pragma once

struct Picture;

/// Gives a picture another size, in place. Large ones are worked on by several threads at once.
namespace TextureScale {
/// Takes the nearest pixel: for pixel art.
void Point(Picture& picture, int newWidth, int newHeight);
/// Mixes the four around.
void Bilinear(Picture& picture, int newWidth, int newHeight);
}
