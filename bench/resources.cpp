#include "bench/Figure.h"
#include "client/assets/AssetsUnloadHandler.h"
#include "client/assets/ResourceManager.h"
#include "engine/device/Launch.h"
#include "engine/object/Engine.h"
#include "engine/object/Log.h"
#include "engine/render/Picture.h"
#include "engine/render/Sprite.h"
#include "tests/engine/MemoryAssets.h"
#include "tests/engine/Scratch.h"
#include "tools/pack/Packer.h"
#include <malloc.h>

// What it costs to load sprites by name, and whether their memory comes back.

namespace {
constexpr int Count = 1000;

double Megabytes() { return static_cast<double>(mallinfo2().uordblks) / (1 << 20); }

/// Noise, so that no packing makes it small.
std::string Picture64(uint32_t seed) {
    std::vector<uint8_t> pixels(64 * 64 * 4);
    for (uint8_t& byte : pixels) byte = static_cast<uint8_t>((seed = seed * 1664525 + 1013904223) >> 24);
    return Picture{64, 64, std::move(pixels)}.ToPng();
}

void LoadAll(std::vector<std::shared_ptr<Sprite>>& sprites) {
    for (int i = 0; i < Count; ++i) sprites.push_back(ResourceManager::loadSprite(Str("sprite_", i)));
}

void GiveBack(std::vector<std::shared_ptr<Sprite>>& sprites) {
    sprites.clear();
    for (int i = 0; i < Count; ++i) ResourceManager::DestoryAssetsCounter(Str("sprite_", i));
    AssetsUnloadHandler::UnloadAll();
}
}

int main() {
    Log::SetEnabled(false);
    const Scratch folder;
    Launch::SetOption("package", folder / "package");
    MemorySource::Files files;
    for (int i = 0; i < Count; ++i) files[Str("art/sprite_", i, ".png")] = Picture64(i);
    PackBundles(std::make_shared<MemorySource>(std::move(files)), folder / "package/bundles");

    ResourceManager::Initialize(AssetsLoadType::AssetBundle);
    std::vector<std::shared_ptr<Sprite>> sprites;
    LoadAll(sprites); // the lists of names and bundles are read at the first use
    GiveBack(sprites);

    const double before = Megabytes();
    Report("loading 1,000 sprites by name from bundles", Milliseconds([&] { LoadAll(sprites); }, 1), 100, "ms");
    const double loaded = Megabytes() - before;
    Report("the same again, from the cache", Milliseconds([&] { LoadAll(sprites); }, 1), 10, "ms");
    for (int i = 0; i < Count; ++i) ResourceManager::DestoryAssetsCounter(Str("sprite_", i));
    GiveBack(sprites);
    Report("of " + Str(static_cast<int>(loaded)) + " MB not given back after release", Megabytes() - before, 0.5, "MB");
    Engine::Reset();
    return s_figuresOver > 0;
}
