// sources: engine/render/Picture.cpp
// libraries: sdl2 SDL2_image libpng zlib
#include "engine/render/PictureFile.h"
#include <SDL.h>

/// Whatever is unpacked has the size that was measured before.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* bytes, size_t size) {
    const std::string_view file(reinterpret_cast<const char*>(bytes), size);
    try {
        const PictureSize measured = MeasurePicture(file);
        if (measured.width * measured.height > 1 << 20) return 0;
        const Picture picture = Picture::Decode(file);
        if (picture.width != measured.width || picture.height != measured.height) __builtin_trap();
    } catch (const std::exception&) {
    }
    return 0;
}
