#pragma once
#include "engine/assets/Assets.h"
#include "engine/object/Service.h"

/// The state of a service that depends on assets: like `Service<State>()`, but made anew when their files may have
/// changed, as after an update.
template<class State> State& AssetService() {
    struct Kept {
        std::optional<State> state;
        int generation = 0;
    };
    Kept& kept = Service<Kept>();
    if (!kept.state || kept.generation != Assets::Generation()) {
        kept.generation = Assets::Generation();
        kept.state.emplace();
    }
    return *kept.state;
}
