/*
 * Sends pointer gestures through the input hub and receives them back as calls to the virtual
 * hooks. `InitEvent` registers listeners under the object's name, `OnPointer` dispatches under
 * that same name, and the hub then calls the hooks. Nothing reaches the hooks before `InitEvent`.
 * Renaming the object afterwards parts the two, until `InitEvent` runs again.
 */
#include "spare/ui/DragUIInput.h"

COMPONENT(DragUIInput)
COMPONENT(MouseDownUp)

namespace {
void RemoveAll(std::vector<InputEventRegisterInfo>& listeners) {
    // The list is emptied before the first removal, so calling this again finds nothing to remove
    // twice.
    for (InputEventRegisterInfo& listener : std::exchange(listeners, {})) listener.RemoveListener();
}

// The hooks are virtual, so pointers to them reach the override of a derived class.
template<class Owner> void ListenToMouse(Owner& owner, std::vector<InputEventRegisterInfo>& listeners) {
    const std::string& name = owner.Node().Name();
    for (const bool isDown : {true, false})
        listeners.push_back(InputUIEventProxy::GetOnMouseListener(
            name, name, isDown, {owner, isDown ? &Owner::OnMouseDownEvent : &Owner::OnMouseUpEvent}));
}
}

void DragUIInput::InitEvent(std::string uiEventKey) {
    // Drops earlier registrations, or a second call would make each gesture arrive twice.
    RemoveAll(m_listeners);
    m_UIEventKey = std::move(uiEventKey);
    const std::string& name = Node().Name();
    // The event type is deduced from the hook's parameter, so each call below picks its own kind
    // of listener.
    const auto listen = [&]<class Event>(void (DragUIInput::*hook)(const Event&)) {
        m_listeners.push_back(InputUIEventProxy::GetListener<Event>(name, name, {*this, hook}));
    };
    listen(&DragUIInput::OnBeginDragEvent);
    listen(&DragUIInput::OnDragEvent);
    listen(&DragUIInput::OnEndDragEvent);
    ListenToMouse(*this, m_listeners);
}

// Takes no gestures until `InitEvent` has registered listeners.
bool DragUIInput::Wants(PointerAct act) const {
    return !m_listeners.empty() && (act == PointerAct::Down || act == PointerAct::Up || act == PointerAct::BeginDrag ||
                                    act == PointerAct::Drag || act == PointerAct::EndDrag);
}

void DragUIInput::OnPointer(const PointerEvent& event) {
    const std::string& name = Node().Name();
    switch (event.act) {
    case PointerAct::BeginDrag: return InputUIEventProxy::DispatchBeginDragEvent(name, name, "", event);
    case PointerAct::Drag: return InputUIEventProxy::DispatchDragEvent(name, name, "", event);
    case PointerAct::EndDrag: return InputUIEventProxy::DispatchEndDragEvent(name, name, "", event);
    // Relies on `Wants` to let only Down and Up through to here; any other act would count as a
    // release.
    default: return InputUIEventProxy::DispatchMouseEvent(name, name, event.act == PointerAct::Down, "");
    }
}

void DragUIInput::OnUIDestroy() {
    // The listeners refer to this window, so they go before the base class tears it down.
    RemoveAll(m_listeners);
    UIWindowBase::OnUIDestroy();
}

void MouseDownUp::InitEvent(std::string uiEventKey) {
    DisposeEvent();
    m_UIEventKey = std::move(uiEventKey);
    ListenToMouse(*this, m_listeners);
}

// Runs on each `InitEvent` and on destruction; with no listeners it does nothing.
void MouseDownUp::DisposeEvent() { RemoveAll(m_listeners); }

void MouseDownUp::OnPointer(const PointerEvent& event) {
    InputUIEventProxy::DispatchMouseEvent(Node().Name(), Node().Name(), event.act == PointerAct::Down, "");
}
