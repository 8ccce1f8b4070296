#pragma once
#include "client/assets/PoolObject.h"
#include "engine/object/Scenode.h"

class Template;

/// Makes scene objects from templates, and parks those that are no longer needed, so that they can be used again.
/// Everything is known by the name of its template, which each copy carries.
///
/// A name that has no template throws. The answer is none only when a parked object was destroyed behind the pool's
/// back; the next call gives another.
class ScenodeManager {
public:
    /// A new copy, whatever is parked.
    static Ref<Scenode> CreateScenode(std::string_view name, Ref<Scenode> parent = {}, bool isSetActive = true);
    static Ref<Scenode> CreateScenode(const Template& original, Ref<Scenode> parent = {}, bool isSetActive = true);
    static Ref<Scenode> CreateScenode(const Scenode& original, Ref<Scenode> parent = {}, bool isSetActive = true);
    /// A parked copy, else a new one. It comes under the parent as it stands in the world.
    static Ref<Scenode> CreateScenodeByPool(std::string_view name, Ref<Scenode> parent = {}, bool isSetActive = true);
    static Ref<Scenode> CreateScenodeByPool(const Template& original, Ref<Scenode> parent = {},
                                            bool isSetActive = true);
    static Ref<Scenode> CreateScenodeByPool(const Scenode& original, Ref<Scenode> parent = {}, bool isSetActive = true);

    /// Parks the object: asleep, or awake but far away.
    static void DestroyScenodeByPool(Ref<Scenode> node, bool isSetInactive = true);
    /// Parks it after so many seconds, when it still exists then.
    static void DestroyScenodeByPool(Ref<Scenode> node, float seconds);
    /// Destroys the object for good.
    static void DestroyScenode(Ref<Scenode> node);

    /// Whether there is a copy of that name, parked or in use.
    static bool IsExist(std::string_view objectName);
    static bool IsExist(const Scenode& node);

    /// Destroys everything that is parked, or what is parked under one name.
    static void CleanPool();
    static void CleanPoolByName(std::string_view name);

    /// What parked objects hang on.
    static Scenode& PoolParent();
};
