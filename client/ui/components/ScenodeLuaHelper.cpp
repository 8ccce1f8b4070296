#include "client/ui/components/ScenodeLuaHelper.h"
#include "engine/ui/Canvas.h"

namespace {
/// Those of the interface's cameras stand in content/windows/UIManager.yaml.
constexpr std::pair<std::string_view, int> Layers[] = {{"Default", 0}, {"UI", 5}, {"PerspectiveUI", 6}, {"GuideUI", 7}};
}

void ScenodeLuaHelper::DeleteAllChild(const Ref<Scenode>& go) {
    while (go && go->ChildCount() > 0) go->Child(0).Destroy();
}

int LayerLuaHelper::NameToLayer(std::string_view name) {
    for (const auto& [layer, number] : Layers)
        if (layer == name) return number;
    throw std::runtime_error(Str("there is no layer named \"", name, "\""));
}

void LayerLuaHelper::SetLayer(Scenode& ts, std::string_view name) {
    const int layer = NameToLayer(name);
    ts.SetLayer(layer);
    for (const auto& child : ts.Children()) child->SetLayer(layer);
}

void LayerLuaHelper::SetScreenPos(Scenode& own, const Scenode& tar, float offX, float offY) {
    const Ref<Camera> camera = Camera::Main();
    if (!camera) return;
    const Vec3 point = camera->WorldToViewport(tar.Position());
    Vec2 size = Camera::ScreenSize(); // unless a canvas has units of its own
    for (Ref<Scenode> above = own.Parent(); above; above = above->Parent())
        if (const Ref<Canvas> canvas = above->Get<Canvas>()) size = canvas->Size();
    own.SetLocalPosition({(point.x - 0.5f) * size.x + offX, (point.y - 0.5f) * size.y + offY, point.z});
}
