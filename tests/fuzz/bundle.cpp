// sources: engine/assets/Bundle.cpp engine/assets/Hash128.cpp engine/device/Files.cpp engine/object/Value.cpp
// libraries: zlib openssl yaml-cpp
#include "engine/assets/Bundle.h"
#include "engine/device/Files.h"

extern "C" int LLVMFuzzerInitialize(int*, char***) {
    Files::Write("corpus/bundle", Bundle::Pack({{"a.png", "\x89PNG"}, {"b/c.json", std::string(300, ' ')}, {"d", ""}}));
    return 0;
}

/// Whatever the bytes are, the reader refuses them or gives files whose names stay inside their folder.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* bytes, size_t size) {
    try {
        const Bundle bundle(std::string(reinterpret_cast<const char*>(bytes), size));
        for (const std::string& path : bundle.Paths()) {
            if (!Files::StaysInside(path)) __builtin_trap();
            bundle.Read(path);
        }
    } catch (const std::exception&) {
    }
    return 0;
}
