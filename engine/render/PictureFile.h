#pragma once
#include "engine/render/Picture.h"

/// What the head of a PNG, JPEG or WebP file says, before any memory is taken for its pixels. Throws for others, and
/// for sizes that no picture may have.
PictureSize MeasurePicture(std::string_view file);

/// For files that anybody may have written: throws unless it is a picture of so many pixels at most, which doesn't take
/// long to read.
void CheckPictureFromOutside(std::string_view file, int mostPixels);
