#pragma once
#include "engine/object/Scenode.h"

/// Scenes that stand beside what is there already. Each is a template of that name.
class Scenes {
public:
    /// The scene stands from the next frame on. One that is there, or on its way, stays the only one.
    static void Load(std::string name);
    /// Takes it away again, also when it is still on its way; harmless when there is none.
    static void Unload(std::string_view name);
    static bool IsLoaded(std::string_view name) { return static_cast<bool>(Find(name)); }
    /// The object that holds all of the scene: what is put below it goes with it.
    static Ref<Scenode> Find(std::string_view name);
};
