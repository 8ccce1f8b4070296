#pragma once
#include "engine/input/PointerEvent.h"
#include "engine/render/Sprite.h"
#include "engine/ui/ControlEvent.h"
#include "engine/ui/Graphic.h"

/// Something that a player works with. It looks pressed while it is, and faded or grey when it can't be used now.
/// Without a picture for being pressed it shrinks a little instead; a control that shows nothing shrinks the parent
/// that it covers.
class Control : public Component, public PointerTarget {
public:
    /// Told of each click before all other listeners: for the sound of the click.
    ControlEvent<> Touched;

    bool IsInteractable() const { return m_interactable; }
    void SetInteractable(bool interactable);

    bool Wants(PointerAct act) const override { return act == PointerAct::Down || act == PointerAct::Up; }
    void OnPointer(const PointerEvent& event) override;

protected:
    SETTINGS(Control, m_interactable, m_target, m_pressedPicture, m_greyPicture, m_pressShift)
    void OnCreate() override {
        if (!m_interactable) ShowState();
    }
    void OnDisable() override;
    void ShowState();
    /// What it shows while it is neither pressed nor disabled; none is its own picture.
    virtual const std::shared_ptr<Sprite>& RestPicture() const;

private:
    /// What shows its state: the picture of its own object unless the template names another.
    Ref<Graphic> TargetGraphic() const;
    void SetPressed(bool pressed);
    Ref<Scenode> Body() const;
    void ShrinkWhilePressed(bool pressed);

    Ref<Graphic> m_target;
    std::shared_ptr<Sprite> m_pressedPicture, m_greyPicture;
    Vec2 m_pressShift; // moves what stands on the control while it is pressed
    Ref<Scenode> m_shrunk;
    Vec3 m_restScale;
    bool m_interactable = true, m_pressed = false, m_dressed = false;
};
