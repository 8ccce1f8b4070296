#include "tests/tour/Sight.h"
#include "client/ui/UIManager.h"
#include "engine/assets/Assets.h"
#include "engine/input/HitTest.h"
#include "engine/input/Pointers.h"
#include "engine/text/Text.h"
#include "engine/ui/InputField.h"
#include "engine/ui/UIRect.h"

namespace {
/// Whether some template has an object of that name. Reads them all, so it is asked only when something is missing.
bool IsKnown(std::string_view name) {
    static const std::string all = [] {
        std::string texts;
        for (const std::string& path : Assets::Source().Paths())
            if (path.ends_with(".yaml")) texts += path + "\n" + Assets::Source().Read(path).value_or("");
        return texts;
    }();
    const auto isPart = [&](size_t at) { return at < all.size() && (std::isalnum(all[at]) || all[at] == '_'); };
    for (size_t at = 0; (at = all.find(name, at)) != all.npos; at += name.size())
        if (!isPart(at - 1) && !isPart(at + name.size())) return true;
    return false;
}

struct Part {
    std::string_view name;
    int number = 0;
};
Part ReadPart(std::string_view text) {
    const size_t bracket = text.find('[');
    if (bracket == text.npos) return {text};
    return {text.substr(0, bracket), ParseNumber<int>(text.substr(bracket + 1, text.size() - bracket - 2)).value()};
}

/// The camera that shows it, the last one where several do.
Ref<Camera> CameraOf(const Scenode& node) {
    int layer = node.Layer();
    for (Ref<Scenode> above = node.Parent(); above && layer == 0; above = above->Parent()) layer = above->Layer();
    Ref<Camera> last;
    for (const Ref<Camera>& camera : Camera::All())
        if (!camera->Target() && camera->CullingMask() >> layer & 1) last = camera;
    return last;
}
}

std::string NameIn(const Scenode& node) {
    for (Ref<Scenode> above = const_cast<Scenode*>(&node); above; above = above->Parent())
        if (above->Get<UIWindowBase>() && above.Get() != &node) return Str(above->Name(), "/", node.Name());
    return node.Name();
}

FoundControl FindControl(std::string_view name) {
    const std::string_view windowName = name.substr(0, name.find('/'));
    const Ref<UIWindowBase> window = UIManager::GetUI(windowName);
    if (!window || !window->Node().IsActive()) {
        if (!Assets::Has(windowName)) throw std::runtime_error(Str("there is no window called ", windowName));
        return {nullptr, Str(windowName, " isn't open")};
    }
    Ref<Scenode> node = window->Node();
    for (std::string_view rest = name.substr(windowName.size()); !rest.empty();) {
        rest.remove_prefix(1);
        const Part part = ReadPart(rest.substr(0, rest.find('/')));
        rest.remove_prefix(std::min(rest.find('/'), rest.size()));

        std::vector<Ref<Scenode>> showing;
        bool isHidden = false;
        node->EachBelow([&](Scenode& below) {
            if (below.Name() != part.name) return;
            if (below.IsActive()) showing.push_back(below);
            isHidden |= !below.IsActive();
        });
        if (part.number < static_cast<int>(showing.size())) {
            node = showing[part.number];
            continue;
        }
        if (!isHidden && showing.empty() && !IsKnown(part.name))
            throw std::runtime_error(Str("no template has an object called ", part.name));
        return {nullptr, isHidden ? "it is hidden" : Str("there are ", showing.size(), " such objects")};
    }
    return {node, ""};
}

Vec2 PlaceOf(const Scenode& node) {
    const Ref<Camera> camera = CameraOf(node);
    if (!camera) throw std::runtime_error(Str("no camera shows ", node.Name()));
    const UIRect* rect = UIRect::Of(node);
    const Vec2 middle = rect ? rect->Area().Center() : Vec2();
    return camera->WorldToScreen(node.ToWorld() * Vec3{middle, 0}).XY();
}

std::string Obstacle(std::string_view control) {
    const auto [node, problem] = FindControl(control);
    return node ? Obstacle(*node) : problem;
}

std::string Obstacle(const Scenode& node) {
    if (!Pointers::IsEnabled()) return "the game takes no touches now";
    const Vec2 at = PlaceOf(node), screen = Camera::ScreenSize();
    if (at.x < 0 || at.y < 0 || at.x >= screen.x || at.y >= screen.y) return "it is outside of the screen";
    const std::vector<Hit> hits = HitsAt(at);
    if (hits.empty()) return "a finger meets nothing there";
    const Scenode& top = *hits.front().node;
    if (&top != &node && !top.IsBelow(node)) return Str("it is covered by ", NameIn(top));
    if (const Ref<Control> part = node.Get<Control>(); part && !part->IsInteractable()) return "it can't be used now";
    for (Ref<Scenode> above = const_cast<Scenode*>(&node); above; above = above->Parent())
        if (const Ref<UIWindowBase> window = above->Get<UIWindowBase>(); window && !window->LetsPointersIn())
            return "its window is leaving";
    return "";
}

std::string TextOf(Scenode& node) {
    if (const Ref<InputField> input = node.Get<InputField>()) return input->GetText();
    const std::vector<Ref<Text>> texts = node.GetInChildren<Text>();
    return texts.empty() ? "" : texts.front()->GetText();
}
