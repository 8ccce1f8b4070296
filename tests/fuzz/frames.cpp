#include "client/protocol/Frames.h"
#include <vector>

namespace {
/// What the cutter makes of a stream that comes in pieces of one size; a stream that is lost ends with a text of its
/// own.
std::vector<std::string> Cut(std::string_view stream, size_t piece) {
    FrameCutter cutter;
    std::vector<std::string> frames;
    try {
        for (size_t i = 0; i < stream.size(); i += piece) {
            cutter.Add(stream.substr(i, piece));
            for (std::string_view frame; cutter.Next(frame);) frames.emplace_back(frame);
        }
    } catch (const std::runtime_error&) {
        frames.emplace_back("lost");
    }
    return frames;
}
}

/// However the bytes are split, the same frames come out of them.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* bytes, size_t size) {
    if (size == 0) return 0;
    const std::string_view stream(reinterpret_cast<const char*>(bytes) + 1, size - 1);
    if (Cut(stream, stream.size() + 1) != Cut(stream, 1 + bytes[0] % 16)) __builtin_trap();
    return 0;
}
