#pragma once
#include "engine/input/PointerEvent.h"
#include "engine/render/Sprite.h"
#include "engine/ui/ControlEvent.h"
#include "engine/ui/Graphic.h"

class Image;

/// Something that a player works with. It looks pressed while it is, and faded or grey when it can't be used now. What
/// has no picture for being pressed gives way a little; a control that shows nothing takes what it covers along.
class Control : public Component, public PointerTarget {
public:
    /// Told of each click before what comes of it, whoever else listens: for its sound.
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
    /// What it shows while it is neither pressed nor unusable; none is its own picture.
    virtual const std::shared_ptr<Sprite>& RestPicture() const;

private:
    /// What shows its state: the picture of its own object unless the template names another.
    Ref<Graphic> TargetGraphic() const;
    void SetPressed(bool pressed);
    Ref<Scenode> Body() const;
    void GiveWay(bool pressed);

    Ref<Graphic> m_target;
    std::shared_ptr<Sprite> m_pressedPicture, m_greyPicture;
    Vec2 m_pressShift; // moves what stands on the control while it is pressed
    Ref<Scenode> m_givesWay;
    Vec3 m_restScale;
    bool m_interactable = true, m_pressed = false, m_dressed = false;
};
