#include "client/input/InputUIEventProxy.h"
#include "client/input/InputAcceptors.h"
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

struct InputListeners {
    template<class Event> static InputEventRegisterInfo Make(std::string eventKey, InputEventHandle<Event> handle) {
        InputEventRegisterInfo info;
        info.eventKey = std::move(eventKey);
        info.m_add = [handle](InputEventRegisterInfo& own) { InputManager::AddListener<Event>(own.eventKey, handle); };
        info.m_remove = [handle](InputEventRegisterInfo& own) {
            InputManager::RemoveListener<Event>(own.eventKey, handle);
        };
        return info;
    }
    template<class Event> static InputEventRegisterInfo Started(std::string eventKey, InputEventHandle<Event> handle) {
        InputEventRegisterInfo info = Make(std::move(eventKey), std::move(handle));
        info.AddListener();
        return info;
    }

    /// `gesture` is the control's signal, `dispatch` makes an event of what that reports.
    template<class Event, class Control, class Gesture, class... Report>
    static InputEventRegisterInfo Of(Control& control, Gesture Control::*gesture,
                                     void (*dispatch)(const std::string&, const std::string&, const std::string&,
                                                      Report...),
                                     const std::string& uiName, const std::string& compName, const std::string& pram,
                                     InputEventHandle<Event> handle) {
        InputEventRegisterInfo info = Make(Event::KeyOf(uiName, compName, pram), std::move(handle));
        info.m_add = [add = info.m_add, source = Ref<Control>(control), gesture, report = [=](Report... what) {
            dispatch(uiName, compName, pram, what...);
        }](InputEventRegisterInfo& own) {
            add(own);
            own.m_token = ((*source).*gesture).Add(report);
        };
        info.m_remove = [remove = info.m_remove, source = Ref<Control>(control), gesture](InputEventRegisterInfo& own) {
            remove(own);
            if (source) ((*source).*gesture).Remove(own.m_token);
        };
        return info;
    }
};

InputEventRegisterInfo InputUIEventProxy::GetOnClickListener(Button& button, const std::string& uiName,
                                                             const std::string& compName, const std::string& pram,
                                                             InputEventHandle<InputUIOnClickEvent> handle) {
    return InputListeners::Of(button, &Button::Clicked, &DispatchOnClickEvent, uiName, compName, pram, handle);
}
InputEventRegisterInfo InputUIEventProxy::GetLongPressListener(LongPressAcceptor& acceptor, const std::string& uiName,
                                                               const std::string& compName, const std::string& pram,
                                                               InputEventHandle<InputUILongPressEvent> handle) {
    return InputListeners::Of(acceptor, &LongPressAcceptor::OnLongPress, &DispatchLongPressEvent, uiName, compName,
                              pram, handle);
}
InputEventRegisterInfo InputUIEventProxy::GetOnBeginDragListener(DragAcceptor& acceptor, const std::string& uiName,
                                                                 const std::string& compName, const std::string& pram,
                                                                 InputEventHandle<InputUIOnBeginDragEvent> handle) {
    return InputListeners::Of(acceptor, &DragAcceptor::m_OnBeginDrag, &DispatchBeginDragEvent, uiName, compName, pram,
                              handle);
}
InputEventRegisterInfo InputUIEventProxy::GetOnDragListener(DragAcceptor& acceptor, const std::string& uiName,
                                                            const std::string& compName, const std::string& pram,
                                                            InputEventHandle<InputUIOnDragEvent> handle) {
    return InputListeners::Of(acceptor, &DragAcceptor::m_OnDrag, &DispatchDragEvent, uiName, compName, pram, handle);
}
InputEventRegisterInfo InputUIEventProxy::GetOnEndDragListener(DragAcceptor& acceptor, const std::string& uiName,
                                                               const std::string& compName, const std::string& pram,
                                                               InputEventHandle<InputUIOnEndDragEvent> handle) {
    return InputListeners::Of(acceptor, &DragAcceptor::m_OnEndDrag, &DispatchEndDragEvent, uiName, compName, pram,
                              handle);
}

InputEventRegisterInfo InputUIEventProxy::GetOnMouseListener(const std::string& uiName, const std::string& compName,
                                                             bool isDown,
                                                             InputEventHandle<InputUIOnMouseEvent> handle) {
    return InputListeners::Started(InputUIOnMouseEvent::KeyOf(uiName, compName, isDown), std::move(handle));
}
InputEventRegisterInfo InputUIEventProxy::GetOnScrollListener(const std::string& uiName, const std::string& compName,
                                                              InputEventHandle<InputUIOnScrollEvent> handle) {
    return InputListeners::Started(InputUIOnScrollEvent::KeyOf(uiName, compName), std::move(handle));
}
template<class Event>
InputEventRegisterInfo InputUIEventProxy::GetListener(const std::string& uiName, const std::string& compName,
                                                      InputEventHandle<Event> handle) {
    return InputListeners::Started(Event::KeyOf(uiName, compName), std::move(handle));
}
template InputEventRegisterInfo InputUIEventProxy::GetListener(const std::string&, const std::string&,
                                                               InputEventHandle<InputUIOnBeginDragEvent>);
template InputEventRegisterInfo InputUIEventProxy::GetListener(const std::string&, const std::string&,
                                                               InputEventHandle<InputUIOnDragEvent>);
template InputEventRegisterInfo InputUIEventProxy::GetListener(const std::string&, const std::string&,
                                                               InputEventHandle<InputUIOnEndDragEvent>);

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
