#pragma once
#include "engine/object/ComponentClass.h"
#include "engine/object/Math.h"
#include "engine/object/Routine.h"

class Painter;
class Scenode;

/// Behaviour of a scene object, which owns it. The engine calls the hooks that a class overrides, in the order in which
/// they stand here; what a hook throws is logged and touches nobody else. Hooks that nobody overrides cost nothing.
class Component : public Tracked {
public:
    ~Component() override;

    Scenode& Node() const { return *m_node; }
    const ComponentClass& Class() const { return *m_class; }

    /// Its own switch. An object that is not active keeps all its components asleep.
    bool IsEnabled() const { return m_enabled; }
    void SetEnabled(bool enabled);
    /// Enabled, and its object is active: frame hooks run, pictures are drawn.
    bool IsAwake() const { return m_awake; }
    /// Takes this component off its object.
    void Destroy();

    /// Runs the routine's first step at once. It ends with this component, or when the object is deactivated.
    RunningRoutine StartRoutine(Routine routine);
    void StopRoutines();

    /// Inside `Add`, before it returns; in a copied tree once the whole tree is there.
    virtual void OnCreate() {}
    virtual void OnEnable() {}
    /// Before the first frame.
    virtual void OnStart() {}
    virtual void OnFixedFrame() {}
    virtual void OnFrame() {}
    virtual void OnLateFrame() {}
    /// After the scene is drawn: for what lies over everything.
    virtual void OnGui() {}
    virtual void OnEndOfFrame() {}
    virtual void OnDisable() {}
    /// Every `Ref` to this tests as none already, but it may still use its own.
    virtual void OnDestroy() {}

    /// Described settings have changed all at once: a template was read or copied.
    virtual void OnSettings() {}
    /// The object's rectangle has another size.
    virtual void OnResize() {}
    /// Children came, left, changed places or sizes, or were switched on or off. It comes in the middle of that, so it
    /// may take note and nothing more.
    virtual void OnChildrenChange() {}
    /// Draws the object itself; children come later, over it.
    virtual void Paint(Painter&) {}
    /// The room that it paints in, in the object's own space. What lies out of view is not painted.
    virtual Box Bounds() const { return {}; }
    /// Whether nothing of the object's children shows outside `Bounds`.
    virtual bool ClipsChildren() const { return false; }
    /// The shape that such children are cut to, painted like a picture whose opacity counts. Nothing means all of
    /// `Bounds`.
    virtual void PaintMask(Painter&) {}

protected:
    /// Tells the scene that `Bounds`, or what is drawn, is no longer as it was.
    void Touch();

private:
    friend class Scenode;
    friend class HookLists;
    void UpdateAwake();

    Scenode* m_node = nullptr;
    const ComponentClass* m_class = nullptr;
    std::array<int, 5> m_places{-1, -1, -1, -1, -1}; // in the hook lists
    bool m_enabled = true, m_created = false, m_awake = false, m_started = false, m_listed = false,
         m_hasRoutines = false;
};

/// A component that decides where its object stands in the parent, such as a rectangle laid out by anchors.
class Placement : public Component {
public:
    virtual Vec3 LocalPosition() const = 0;
    virtual void SetLocalPosition(Vec3 position) = 0;
    /// The object has come under another parent.
    virtual void OnParentChange() {}
};

#include "engine/object/ComponentClass.inl"
