#include "client/toolbox/scene/UIRectPlus.h"

void UIRectPlus::SetAnchorPoint(UIRect& rt, Edge edge, float size) {
    const auto dock = [&](UIRect::Edge one) { rt.Dock(one, 0, size); };
    switch (edge) {
    case Edge::Left: return dock(UIRect::Edge::Left);
    case Edge::Right: return dock(UIRect::Edge::Right);
    case Edge::Top: return dock(UIRect::Edge::Top);
    case Edge::Bottom: return dock(UIRect::Edge::Bottom);
    case Edge::LeftAndTop: return dock(UIRect::Edge::Left), dock(UIRect::Edge::Top);
    case Edge::LeftAndBottom: return dock(UIRect::Edge::Left), dock(UIRect::Edge::Bottom);
    case Edge::RightAndTop: return dock(UIRect::Edge::Right), dock(UIRect::Edge::Top);
    case Edge::RightAndBottom: return dock(UIRect::Edge::Right), dock(UIRect::Edge::Bottom);
    case Edge::All: dock(UIRect::Edge::Left), dock(UIRect::Edge::Top); return rt.SetAnchors({0, 0}, {1, 1});
    }
}

UIRect& UIRectPlus::GetScenodeUI(std::string name, Ref<Scenode> tr) {
    return Scenode::Create(std::move(name), std::move(tr)).Add<UIRect>();
}
