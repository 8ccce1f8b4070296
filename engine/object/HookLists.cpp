/*
 * Keeps one array of components for each listed hook, so that running a hook walks only those that
 * override it. Enter queues a component, AddAwakened starts it and joins it to the arrays, and Run
 * makes the calls. Leave blanks the entries that the component's stored places point to. The
 * blanks are closed up when no walk over that list is under way.
 */
#include "engine/object/HookLists.h"
#include "engine/object/Scenode.h"

void CallHook(Component& component, void (Component::*hook)(), const char* name) {
    // Called only in the handlers, so a hook that succeeds pays nothing for the text.
    const auto describe = [&] { return Str(TypeName(typeid(component)), ".", name, " on ", component.Node().Name()); };
    try {
        (component.*hook)();
    } catch (const std::exception& failure) {
        Log::Write(LogLevel::Exception, describe(), ": ", failure.what());
    } catch (...) {
        Log::Write(LogLevel::Exception, describe(), ": unknown failure");
    }
}

void HookLists::Enter(Component& component) {
    if (component.Class().hooks) s_waking.push_back(&component);
}

void HookLists::Join(Component& component) {
    component.m_listed = true;
    for (unsigned hook = 0; hook < ComponentClass::ListedHooks; ++hook) {
        // Bit n of the mask stands for list n: a mask of binary 101 joins lists 0 and 2.
        if (!(component.Class().hooks >> hook & 1)) continue;
        component.m_places[hook] = static_cast<int>(s_lists[hook].entries.size());
        s_lists[hook].entries.push_back(&component);
    }
}

void HookLists::Leave(Component& component) {
    component.m_listed = false;
    for (unsigned hook = 0; hook < ComponentClass::ListedHooks; ++hook) {
        // A place of -1 means not in this list, so leaving twice does nothing the second time.
        const int place = std::exchange(component.m_places[hook], -1);
        if (place < 0) continue;
        HookList& list = s_lists[hook];
        list.entries[place] = nullptr;
        ++list.holes;
        // Closing moves entries, which would upset a walk by index. Of 100 entries the 65th hole
        // triggers it, of 200 the 101st.
        if (!list.running && list.holes > 64 && list.holes > list.entries.size() / 2)
            Close(list, static_cast<ComponentClass::Hook>(hook));
    }
}

void HookLists::Close(HookList& list, ComponentClass::Hook hook) {
    size_t kept = 0;
    for (Component* component : list.entries)
        if (component) {
            // Leave finds the entry by this number, so it must follow every move.
            component->m_places[hook] = static_cast<int>(kept);
            list.entries[kept++] = component;
        }
    list.entries.resize(kept);
    list.holes = 0;
}

void HookLists::AddAwakened() {
    // OnStart may wake further components. They land in the emptied queue and are taken in the
    // next round.
    while (!s_waking.empty())
        for (const Ref<Component>& component : std::exchange(s_waking, {})) {
            // One that was switched off meanwhile joins again when it is switched on.
            if (!component || !component->m_awake) continue;
            // Marked before the call, so an OnStart that throws isn't called again.
            if (!std::exchange(component->m_started, true) && component->Class().Has(ComponentClass::Start))
                CallHook(*component, &Component::OnStart, "OnStart");
            // Tested anew, because OnStart may have destroyed the component or switched it off.
            // The listed flag keeps one that was queued twice from joining twice.
            if (component && component->m_awake && !component->m_listed) Join(*component);
        }
}

void HookLists::Run(ComponentClass::Hook hook, void (Component::*call)()) {
    constexpr const char* names[] = {"OnFixedFrame", "OnFrame", "OnLateFrame", "OnGui", "OnEndOfFrame"};
    HookList& list = s_lists[hook];
    list.running = true;
    const size_t end = list.entries.size(); // components that join now start with the next frame
    for (size_t i = 0; i < end; ++i)
        if (Component* component = list.entries[i]) CallHook(*component, call, names[hook]);
    list.running = false;
    if (list.holes > 0) Close(list, hook);
}

void HookLists::RunOnDestroy(Component& component) {
    if (component.m_created) CallHook(component, &Component::OnDestroy, "OnDestroy");
}

void HookLists::Reset() {
    s_lists = {};
    s_waking.clear();
}
