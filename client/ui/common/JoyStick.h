#pragma once
#include "client/ui/UIBase.h"
#include "engine/input/PointerEvent.h"

class UIRect;

/// Hears a direction on the ground: right is +x, ahead is +z, and its length is at most 1.
using WIXELJoyStickHandle = CallBack<Vec3>;

/// How sticks differ from each other.
struct JoyStickKind {
    /// What turns a finger's pixels into units of the interface: nothing, the screen's width, or both its sides.
    enum class Scale : uint8_t { None, Width, Sides } scale = Scale::None;
    bool tellsRelease = true;   // by a direction of zero
    bool followsFinger = false; // slides after a finger beyond its rim, and goes home when it is let go
    bool comesToFinger = false; // is hidden until it is touched, and appears there
};

/// A stick on the screen: a handle that players drag about inside a round rim. While it is off its middle, it tells its
/// direction every frame. Windows find one by the class that says its kind.
class JoyStick : public UIBase, public PointerTarget {
public:
    WIXELJoyStickHandle onJoyStick;

    Vec3 Direction() const;
    /// Lets the handle go home, and tells so. Nothing more is told of the present drag.
    void ReHomePos();

    bool Wants(PointerAct act) const override;
    void OnPointer(const PointerEvent& event) override;

protected:
    explicit JoyStick(JoyStickKind kind) : m_kind(kind) {}
    SETTINGS_MORE(JoyStick, UIBase, m_content, m_bg, m_rocker, m_rotate, m_center, m_originalPos)

private:
    void OnStart() override;
    void OnFrame() override;
    void OnDisable() override {
        if (m_finger) Release();
    }
    void Drag(const PointerEvent& event);
    void Release();
    /// Units of the interface for a pixel.
    Vec2 UnitsPerPixel() const;
    /// How far the handle can go.
    float Radius() const;

    const JoyStickKind m_kind;
    Ref<UIRect> m_content;                   // the handle
    Ref<UIRect> m_bg;                        // the rim; the stick's own rectangle when there is none
    Ref<Scenode> m_rocker;                   // all that shows of a stick that comes to the finger
    Ref<UIRect> m_rotate;                    // turns with the handle
    Ref<Scenode> m_center;                   // shows while it is dragged
    Vec3 m_originalPos{-725.5f, -285.5f, 0}; // home of one that follows the finger
    bool m_canMove = true;
    std::optional<int> m_finger; // that drags it
};

/// The plain one.
class WIXELJoyStick : public JoyStick {
public:
    WIXELJoyStick() : JoyStick({.scale = JoyStickKind::Scale::Sides, .tellsRelease = false}) {}
};
/// Goes by pixels, whatever the screen.
class WIXELJoyStickBase : public JoyStick {
public:
    WIXELJoyStickBase() : JoyStick(JoyStickKind()) {}

protected:
    using JoyStick::JoyStick;
};
/// Has a pointer that turns with it.
class WIXELJoyStick_Ro : public WIXELJoyStickBase {
public:
    WIXELJoyStick_Ro() : WIXELJoyStickBase({.scale = JoyStickKind::Scale::Width, .tellsRelease = false}) {}
};
/// Follows the finger.
class WIXELJoyStick_BgMove : public JoyStick {
public:
    WIXELJoyStick_BgMove() : JoyStick({.scale = JoyStickKind::Scale::Width, .followsFinger = true}) {}
};
/// Appears where it is touched.
class WIXELJoyStick_hide : public JoyStick {
public:
    WIXELJoyStick_hide() : JoyStick({.scale = JoyStickKind::Scale::Sides, .comesToFinger = true}) {}
};
