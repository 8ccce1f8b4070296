/*
 * Keeps the look of a control in step with its state. Pointer events and SetInteractable change
 * the state; ShowState then chooses picture and shade for the target graphic. SetPressed also
 * shifts the children and shrinks a body, and undoes both on release, so every way out of being
 * pressed has to go through it.
 */
#include "engine/ui/Control.h"
#include "engine/input/Pointers.h"
#include "engine/ui/Image.h"

namespace {
constexpr float PressedShade = 0.78f, UnusableShade = 0.55f, PressedSize = 0.94f;
constexpr float LargestToShrink = 900; // controls as wide or high as this are backgrounds, and don't shrink
}

void Control::SetInteractable(bool interactable) {
    if (m_interactable == interactable) return;
    m_interactable = interactable;
    // Takes back shift and shrinking, should it be pressed at this moment.
    if (!interactable) SetPressed(false);
    ShowState();
}

Ref<Graphic> Control::TargetGraphic() const { return m_target ? m_target : Node().Get<Graphic>(); }

void Control::OnPointer(const PointerEvent& event) {
    if (event.act == PointerAct::Down)
        SetPressed(m_interactable);
    else if (event.act == PointerAct::Up)
        SetPressed(false);
}

void Control::OnDisable() {
    SetPressed(false);
    // Otherwise it would count as selected when it comes back, and could not be selected anew.
    if (Pointers::Selected() == Ref<Scenode>(Node())) Pointers::Select(nullptr);
}

void Control::SetPressed(bool pressed) {
    if (m_pressed == pressed) return;
    m_pressed = pressed;
    if (UIRect* rect = UIRect::Of(Node())) rect->ShiftChildren(pressed ? m_pressShift : Vec2());
    ShrinkWhilePressed(pressed);
    ShowState();
}

// What shrinks: the node of the graphic if that shows something, otherwise the parent, provided
// the control fills it exactly. An Image without a picture counts as showing nothing.
Ref<Scenode> Control::Body() const {
    const UIRect* rect = UIRect::Of(Node());
    if (!rect || m_pressedPicture || rect->Size().x >= LargestToShrink || rect->Size().y >= LargestToShrink)
        return nullptr;
    const Ref<Graphic> shown = TargetGraphic();
    const Image* image = dynamic_cast<const Image*>(shown.Get());
    if (shown && (!image || image->Picture())) return shown->Node();
    const bool covers = rect->AnchorMin() == Vec2() && rect->AnchorMax() == Vec2{1, 1} && rect->SizeDelta() == Vec2();
    return covers ? Node().Parent() : nullptr;
}

void Control::ShrinkWhilePressed(bool pressed) {
    // The node is remembered, because Body could give another one by the time of the release.
    if (pressed && (m_shrunk = Body())) {
        m_restScale = m_shrunk->LocalScale();
        m_shrunk->SetLocalScale(m_restScale * PressedSize);
    } else if (const Ref<Scenode> body = std::exchange(m_shrunk, nullptr)) {
        // Unless other code has given it another size since.
        if (body->LocalScale() == m_restScale * PressedSize) body->SetLocalScale(m_restScale);
    }
}

const std::shared_ptr<Sprite>& Control::RestPicture() const {
    static const std::shared_ptr<Sprite> none;
    return none;
}

void Control::ShowState() {
    const Ref<Graphic> target = TargetGraphic();
    if (!target) return;
    // Being unusable goes before being pressed. A state without a picture of its own falls back to
    // the rest picture.
    const std::shared_ptr<Sprite>& own = !m_interactable ? m_greyPicture : m_pressed ? m_pressedPicture : RestPicture();
    const std::shared_ptr<Sprite>& picture = own ? own : RestPicture();
    // m_dressed notes that the override came from here. A control without pictures thus leaves the
    // image's override alone, yet clears one that it has set itself.
    if (Image* image = dynamic_cast<Image*>(target.Get()); image && (picture || m_dressed)) {
        image->SetOverridePicture(picture);
        m_dressed = picture != nullptr;
    }
    const bool atRest = m_interactable && !m_pressed;
    // A picture made for the state is shown unshaded; only without one does the shade have to tell
    // the state.
    target->SetShade(atRest || own ? 1 : m_interactable ? PressedShade : UnusableShade);
}
