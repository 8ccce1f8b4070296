#include "client/input/InputUIEventProxy.h"
#include "engine/ui/Button.h"

namespace {
template<class Event, class Fill>
void Dispatch(const std::string& uiName, const std::string& compName, const std::string& pram, Fill fill) {
    if (!IInputProxyBase::IsActive()) return;
    Event inputEvent;
    inputEvent.Reset();
    inputEvent.m_name = uiName;
    inputEvent.m_compName = compName;
    inputEvent.m_pram = pram;
    fill(inputEvent);
    InputManager::Dispatch(inputEvent);
}

template<class Event>
void DispatchDrag(const std::string& uiName, const std::string& compName, const std::string& pram,
                  const PointerEvent& data) {
    Dispatch<Event>(uiName, compName, pram, [&](Event& inputEvent) {
        inputEvent.m_dragPosition = data.position;
        inputEvent.m_delta = data.delta;
    });
}
}

InputEventRegisterInfo InputUIEventProxy::GetOnClickListener(Button& button, const std::string& uiName,
                                                             const std::string& compName, const std::string& pram,
                                                             InputEventHandle<InputUIOnClickEvent> handle) {
    return GetListener(button, &Button::Clicked, &DispatchOnClickEvent, uiName, compName, pram, handle);
}

void InputUIEventProxy::DispatchOnClickEvent(const std::string& uiName, const std::string& compName,
                                             const std::string& pram) {
    Dispatch<InputUIOnClickEvent>(uiName, compName, pram, [](InputUIOnClickEvent&) {});
}
void InputUIEventProxy::DispatchLongPressEvent(const std::string& uiName, const std::string& compName,
                                               const std::string& pram, InputUIEventType type) {
    Dispatch<InputUILongPressEvent>(uiName, compName, pram,
                                    [&](InputUILongPressEvent& inputEvent) { inputEvent.m_type = type; });
}
void InputUIEventProxy::DispatchBeginDragEvent(const std::string& uiName, const std::string& compName,
                                               const std::string& pram, const PointerEvent& data) {
    DispatchDrag<InputUIOnBeginDragEvent>(uiName, compName, pram, data);
}
void InputUIEventProxy::DispatchDragEvent(const std::string& uiName, const std::string& compName,
                                          const std::string& pram, const PointerEvent& data) {
    DispatchDrag<InputUIOnDragEvent>(uiName, compName, pram, data);
}
void InputUIEventProxy::DispatchEndDragEvent(const std::string& uiName, const std::string& compName,
                                             const std::string& pram, const PointerEvent& data) {
    DispatchDrag<InputUIOnEndDragEvent>(uiName, compName, pram, data);
}
void InputUIEventProxy::DispatchMouseEvent(const std::string& uiName, const std::string& compName, bool isDown,
                                           const std::string& pram) {
    Dispatch<InputUIOnMouseEvent>(uiName, compName, pram, [&](InputUIOnMouseEvent& inputEvent) {
        inputEvent.m_isDown = isDown;
        inputEvent.m_type = InputUIOnMouseEvent::TypeOf(isDown);
    });
}
void InputUIEventProxy::DispatchScrollEvent(const std::string& uiName, const std::string& compName,
                                            const std::string& pram, Vec2 position) {
    Dispatch<InputUIOnScrollEvent>(uiName, compName, pram,
                                   [&](InputUIOnScrollEvent& inputEvent) { inputEvent.m_pos = position; });
}
