// sources: engine/render/Picture.cpp
// libraries: sdl2 SDL2_image libpng zlib
#include "engine/render/PictureFile.h"
#include <SDL.h>

/// Whatever is unpacked has the size that was measured before.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* bytes, size_t size) {
    const std::string_view file(reinterpret_cast<const char*>(bytes), size);
    try {
        CheckPictureFromOutside(file, 1 << 20);
        const PictureSize measured = MeasurePicture(file);
        const Picture picture = Picture::Decode(file);
        if (picture.width != measured.width || picture.height != measured.height) __builtin_trap();
    } catch (const std::exception&) {
    }
    return 0;
}
