#pragma once
#include "engine/object/Scenode.h"

/// Scenes that are added to what is there already. Each is a template of that name.
class Scenes {
public:
    /// The scene is there from the next frame on. Loading it again before `Unload` changes nothing.
    static void Load(std::string name);
    /// Removes it, also before it is there. Nothing happens when there is none.
    static void Unload(std::string_view name);
    static bool IsLoaded(std::string_view name) { return static_cast<bool>(Find(name)); }
    /// The object that holds all of the scene: what is put below it goes with it.
    static Ref<Scenode> Find(std::string_view name);
};
