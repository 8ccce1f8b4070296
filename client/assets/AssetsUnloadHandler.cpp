#include "client/assets/AssetsUnloadHandler.h"
#include "client/assets/ResourceManager.h"
#include "engine/object/Clock.h"
#include "engine/object/Service.h"
#include <algorithm>
#include <map>
#include <unordered_map>

namespace {
constexpr float SecondsUntilClosed = 5; // of game time after the last use

/// What is known of one load path since it was first used.
struct UnloadAssetInfo {
    std::string path;
    std::weak_ptr<AssetsData> assets;
    int useTimes = 0;
    bool isInUse = false;
    double discardTime = 0;
    bool isOpen = false;
    float secondsOpen = 0; // until the bundle's file is closed

    /// The time since it was given back, divided by how often it was used.
    double Frequency(double time) const { return (time - discardTime) / useTimes; }
};

struct State {
    std::unordered_map<std::string, UnloadAssetInfo> known;      // its entries never move
    std::map<std::string, UnloadAssetInfo*, std::less<>> byName; // the last part of the path
    std::vector<UnloadAssetInfo*> discarded;                     // in the order in which they were given back
    double lastDiscard = 0;                                      // when the last of them was
    std::vector<UnloadAssetInfo*> open;                          // bundles that are to be closed
};

/// The next to be freed first, as things stood when the last one was given back. Found only when memory is short: a
/// closing screen gives back hundreds at once, and most are used again.
void Sort(State& state) {
    std::ranges::stable_sort(state.discarded, std::greater{},
                             [&](const UnloadAssetInfo* info) { return info->Frequency(state.lastDiscard); });
}

void Free(UnloadAssetInfo* info) {
    if (std::exchange(info->isOpen, false)) std::erase(Service<State>().open, info);
    ResourceManager::ReleaseByPath(info->path);
}
}

void AssetsUnloadHandler::MarkUseAssets(const std::shared_ptr<AssetsData>& assets, bool isHaveDependencies) {
    State& state = Service<State>();
    UnloadAssetInfo& info = state.known[assets->assetPath];
    if (!info.isInUse) {
        std::erase(state.discarded, &info);
        state.byName.insert_or_assign(assets->assetName, &info);
    }
    info.path = assets->assetPath;
    info.assets = assets;
    info.isInUse = true;
    ++info.useTimes;

    if (!assets->assetBundle || isHaveDependencies) return;
    info.secondsOpen = SecondsUntilClosed;
    if (!std::exchange(info.isOpen, true)) state.open.push_back(&info);
}

void AssetsUnloadHandler::MarkUseAssets(std::string_view assetsName) {
    if (!ResourceManager::UseCache()) return;
    const auto& byName = Service<State>().byName;
    const auto found = byName.find(assetsName);
    if (found != byName.end() && found->second->isInUse) ++found->second->useTimes;
}

void AssetsUnloadHandler::DiscardAssets(const AssetsData& assets) {
    State& state = Service<State>();
    const auto found = state.known.find(assets.assetPath);
    if (found == state.known.end() || !found->second.isInUse) return;
    found->second.isInUse = false;
    found->second.discardTime = state.lastDiscard = Clock::UnscaledTime();
    state.discarded.push_back(&found->second);
}

void AssetsUnloadHandler::UnloadOne() {
    State& state = Service<State>();
    if (state.discarded.empty()) return;
    Sort(state);
    UnloadAssetInfo* const next = state.discarded.front();
    state.discarded.erase(state.discarded.begin());
    Free(next);
}

void AssetsUnloadHandler::UnloadAll() {
    Sort(Service<State>());
    for (UnloadAssetInfo* info : std::exchange(Service<State>().discarded, {})) Free(info);
}

void AssetsUnloadHandler::LateUpdate() {
    std::vector<UnloadAssetInfo*>& open = Service<State>().open;
    for (auto info = open.begin(); info != open.end(); ++info) {
        (*info)->secondsOpen -= Clock::Delta();
        if ((*info)->secondsOpen > 0) continue;
        if (const std::shared_ptr<AssetsData> assets = (*info)->assets.lock()) assets->assetBundle.reset();
        (*info)->isOpen = false;
        open.erase(info); // one a frame; those behind it wait for the next
        return;
    }
}
