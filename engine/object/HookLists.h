#pragma once
#include "engine/object/Component.h"

/// The components that run one hook; null where one has left.
struct HookList {
    std::vector<Component*> entries;
    size_t holes = 0;
    bool running = false;
};

/// The awake components, by the frame hooks that they override. A frame costs what is in these lists, however much else
/// exists.
class HookLists {
public:
    static void Enter(Component& component);
    static void Leave(Component& component);
    /// Adds the components that have woken since the last call. New ones start first.
    static void AddAwakened();
    static void Run(ComponentClass::Hook hook, void (Component::*call)());
    /// Calls `OnDestroy`, if `OnCreate` was called.
    static void RunOnDestroy(Component& component);
    static void Reset();

private:
    static void Join(Component& component);
    static void Close(HookList& list, ComponentClass::Hook hook);
    static inline std::array<HookList, ComponentClass::ListedHooks> s_lists;
    static inline std::vector<Ref<Component>> s_waking;
};

/// Calls a hook inside a `Guard`.
void CallHook(Component& component, void (Component::*hook)(), const char* name);
