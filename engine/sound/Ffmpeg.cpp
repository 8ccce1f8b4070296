/*
 * Loads FFmpeg's libraries on the first call of Av() and fills one function pointer for each entry
 * of FFMPEG_FUNCTIONS.
 */
#include "engine/sound/Ffmpeg.h"
#include "engine/object/Str.h"
#include <SDL_loadso.h>
#include <stdexcept>

namespace {
/// The function of that name, out of the version that the headers belong to.
void* Find(const char* library, int version, const char* name) {
    // Major version 60 of avcodec gives "libavcodec.so.60". Another major version may lay out its
    // structs differently from the headers.
    void* loaded = SDL_LoadObject(Str("lib", library, ".so.", version).c_str()); // is never unloaded
    void* function = loaded ? SDL_LoadFunction(loaded, name) : nullptr;
    if (!function) throw std::runtime_error(Str("sounds and films need FFmpeg: ", SDL_GetError()));
    return function;
}

constexpr int avutil = LIBAVUTIL_VERSION_MAJOR, avcodec = LIBAVCODEC_VERSION_MAJOR,
              avformat = LIBAVFORMAT_VERSION_MAJOR, swscale = LIBSWSCALE_VERSION_MAJOR,
              swresample = LIBSWRESAMPLE_VERSION_MAJOR;
}

Ffmpeg::Ffmpeg() {
#define FFMPEG_FIND(library, name) name = reinterpret_cast<decltype(name)>(Find(#library, library, #name));
    FFMPEG_FUNCTIONS(FFMPEG_FIND)
#undef FFMPEG_FIND
}

const Ffmpeg& Av() {
    // If the constructor throws, the static stays unmade and the next call tries again.
    static const Ffmpeg ffmpeg;
    return ffmpeg;
}
