// pack TARGET FOLDER…: packs all content in these folders into bundles, for a game that is sent out or updated.
// pack --sign FILE: puts its publisher's signature beside it.
#include "engine/assets/FolderSource.h"
#include "tools/pack/Packer.h"
#include <cstdio>

int main(int count, char** arguments) {
    if (count < 3) {
        std::fprintf(stderr, "usage: pack TARGET FOLDER...\n       pack --sign FILE\n");
        return 2;
    }
    try {
        if (arguments[1] == std::string_view("--sign")) {
            Sign(arguments[2]);
            return 0;
        }
        const std::vector<std::string> folders(arguments + 2, arguments + count);
        const BundleManifest manifest = PackBundles(std::make_shared<FolderSource>(folders), arguments[1]);
        std::printf("packed %zu bundles into %s\n", manifest.bundles.size(), arguments[1]);
        return 0;
    } catch (const std::exception& failure) {
        std::fprintf(stderr, "error: %s\n", failure.what());
        return 1;
    }
}
