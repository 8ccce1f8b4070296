// pack TARGET FOLDER…: packs all content in these folders into bundles, for a game that is sent out or updated.
#include "engine/assets/FolderSource.h"
#include "tools/pack/Packer.h"
#include <cstdio>

int main(int count, char** arguments) {
    if (count < 3) {
        std::fprintf(stderr, "usage: pack TARGET FOLDER...\n");
        return 2;
    }
    try {
        const std::vector<std::string> folders(arguments + 2, arguments + count);
        const BundleManifest manifest = PackBundles(std::make_shared<FolderSource>(folders), arguments[1]);
        std::printf("packed %zu bundles into %s\n", manifest.bundles.size(), arguments[1]);
        return 0;
    } catch (const std::exception& failure) {
        std::fprintf(stderr, "error: %s\n", failure.what());
        return 1;
    }
}
