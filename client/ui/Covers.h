#pragma once
#include "engine/ui/Graphic.h"

/// A cover in one colour with a rectangular hole over its target. Pointers don't go through the hole.
class HollowOutMask : public Graphic {
public:
    /// None closes the hole.
    void SetTarget(Ref<UIRect> target);
    void Paint(Painter& painter) override;

private:
    SETTINGS_MORE(HollowOutMask, Graphic, m_target)
    /// In the cover's own space, no larger than the cover.
    Rect Hole() const;
    Ref<UIRect> m_target;
};

/// Takes pointers, and shows nothing.
class Empty4Raycast : public Graphic {};
