#pragma once
#include "client/input/InputUIEventProxy.h"
#include "client/ui/UIWindowBase.h"
#include "engine/input/PointerEvent.h"

/// A window that is dragged and pressed as a whole, by way of the input hub: recorded gestures move it too.
class DragUIInput : public UIWindowBase, public PointerTarget {
public:
    /// Begins to hear of its own gestures.
    void InitEvent(std::string uiEventKey);

    virtual void OnBeginDragEvent(const InputUIOnBeginDragEvent&) {}
    virtual void OnDragEvent(const InputUIOnDragEvent&) {}
    virtual void OnEndDragEvent(const InputUIOnEndDragEvent&) {}
    virtual void OnMouseDownEvent(const InputUIOnMouseEvent&) {}
    virtual void OnMouseUpEvent(const InputUIOnMouseEvent&) {}

    bool Wants(PointerAct act) const override;
    void OnPointer(const PointerEvent& event) override;

protected:
    void OnUIDestroy() override;
    std::string m_UIEventKey; // what `InitEvent` was told, for classes that register more

private:
    std::vector<InputEventRegisterInfo> m_listeners;
};

/// Tells when its object is pressed and let go, by way of the input hub.
class MouseDownUp : public Component, public PointerTarget {
public:
    void InitEvent(std::string uiEventKey);
    void DisposeEvent();

    virtual void OnMouseDownEvent(const InputUIOnMouseEvent&) {}
    virtual void OnMouseUpEvent(const InputUIOnMouseEvent&) {}

    bool Wants(PointerAct act) const override { return act == PointerAct::Down || act == PointerAct::Up; }
    void OnPointer(const PointerEvent& event) override;

protected:
    std::string m_UIEventKey;

private:
    void OnDestroy() override { DisposeEvent(); }
    std::vector<InputEventRegisterInfo> m_listeners;
};
