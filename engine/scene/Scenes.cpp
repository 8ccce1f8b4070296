/*
 * Adds templates to the running scene by name and keeps hold of their top objects. `Load` only
 * queues a name; `LoadWaiting`, joined to the engine's input step, creates what waits.
 */
#include "engine/scene/Scenes.h"
#include "engine/assets/Assets.h"
#include "engine/object/Engine.h"
#include "engine/object/Guard.h"
#include "engine/object/Service.h"
#include "engine/scene/Template.h"

namespace {
std::vector<std::string> s_waiting;
std::map<std::string, Ref<Scenode>, std::less<>> s_loaded;

void LoadWaiting() {
    // The queue is emptied before the loop, so a scene that loads another while being created
    // queues it for the next run.
    for (const std::string& name : std::exchange(s_waiting, {}))
        Guard(Str("loading the scene ", name), [&] { s_loaded[name] = Assets::Load<Template>(name)->Create(); });
}

const bool s_joined = [] {
    Engine::Input.Add(&LoadWaiting);
    return Services::OnReset([] {
        s_waiting.clear();
        s_loaded.clear();
    });
}();
}

void Scenes::Load(std::string name) {
    if (!IsLoaded(name) && !std::ranges::count(s_waiting, name)) s_waiting.push_back(std::move(name));
}

void Scenes::Unload(std::string_view name) {
    // Takes it from the queue too, or it would still appear later.
    std::erase(s_waiting, name);
    if (const Ref<Scenode> scene = Find(name)) scene->Destroy();
}

Ref<Scenode> Scenes::Find(std::string_view name) {
    const auto found = s_loaded.find(name);
    return found == s_loaded.end() ? nullptr : found->second;
}
