#pragma once
#include "engine/ui/Image.h"

/// A cover in one colour with a rectangular hole over its target. Pointers don't go through the hole.
class HollowOutMask : public Graphic {
public:
    /// None closes the hole.
    void SetTarget(Ref<UIRect> target);
    void Paint(Painter& painter) override;
    /// In the cover's own space, no larger than the cover.
    Rect Hole() const;

private:
    SETTINGS_MORE(HollowOutMask, Graphic, m_target)
    Ref<UIRect> m_target;
};

/// A picture that shows only outside of the mask around it: a veil with a hole of any shape. Without a mask it is a
/// picture like others.
class HoleImage : public Image {
public:
    void Paint(Painter& painter) override;

private:
    SETTINGS_MORE(HoleImage, Image)
};

/// Takes pointers, and shows nothing.
class Empty4Raycast : public Graphic {};
