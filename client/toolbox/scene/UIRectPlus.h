#pragma once
#include "engine/ui/UIRect.h"

/// Short ways to rectangles.
namespace UIRectPlus {
enum class Edge { Left, Right, Top, Bottom, LeftAndTop, LeftAndBottom, RightAndTop, RightAndBottom, All };

/// Lays the rectangle along an edge of its parent, into a corner, or along all edges; `size` is how far it reaches from
/// there. With `All` and 0 it fills its parent.
void SetAnchorPoint(UIRect& rt, Edge edge, float size);
inline void SetSize(UIRect& rtr, Vec2 size) { rtr.SetSize(size); }
/// A new empty object with a rectangle, in the middle of the parent.
UIRect& GetScenodeUI(std::string name = "", Ref<Scenode> tr = {});
/// The object's rectangle; it gets one when it has none.
inline UIRect& GetGameUI(Scenode& obj) { return obj.GetOrAdd<UIRect>(); }
}
