#pragma once
#include "engine/object/Scenode.h"

/// What scripts do with scene objects.
struct ScenodeLuaHelper {
    /// The active object of that name or path, or none.
    static Ref<Scenode> Find(std::string_view name) { return Scenode::FindActive(name); }
    static void Destroy(Scenode& go) { go.Destroy(); }
    static void DeleteAllChild(const Ref<Scenode>& go);
};

/// Where objects show.
struct LayerLuaHelper {
    /// "Default", or one of the interface's: "UI", "PerspectiveUI", "GuideUI". Throws for any other name.
    static int NameToLayer(std::string_view name);
    /// For the object and its direct children.
    static void SetLayer(Scenode& ts, std::string_view name);
    /// Puts an interface object over an object of the world, and so many units beside it, while there is a main camera.
    static void SetScreenPos(Scenode& own, const Scenode& tar, float offX, float offY);
};
