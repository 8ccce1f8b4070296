#pragma once
#include "client/input/InputManager.h"

class Button;
struct PointerEvent;

/// A handler in the hub, together with the control that feeds it. Who asked for it keeps it, to take both back. The
/// handler should end with its owner too: `{*this, &BagWindow::OnClose}`.
class InputEventRegisterInfo {
public:
    std::string eventKey;

    void AddListener() {
        if (!std::exchange(m_added, true)) m_add(*this);
    }
    void RemoveListener() {
        if (std::exchange(m_added, false)) m_remove(*this);
    }

private:
    friend class InputUIEventProxy;
    std::function<void(InputEventRegisterInfo&)> m_add, m_remove;
    SignalToken m_token = 0; // in the control's own list
    bool m_added = false;
};

/// What windows and controls use of the input hub. A control does not act by itself: it reports its gesture here, and
/// the hub calls the handler that stands under the gesture's key. So a recording can do all that a player did.
///
///     InputEventRegisterInfo close = InputUIEventProxy::GetOnClickListener(button, UIEventKey(), "close_btn", "",
///                                                                          {*this, &BagWindow::OnClose});
///     close.AddListener();
class InputUIEventProxy : public IInputProxyBase {
public:
    // Handlers of controls. They start with the answer's `AddListener`.
    static InputEventRegisterInfo GetOnClickListener(Button& button, const std::string& uiName,
                                                     const std::string& compName, const std::string& pram,
                                                     InputEventHandle<InputUIOnClickEvent> handle);
    template<class LongPressAcceptor>
    static InputEventRegisterInfo GetLongPressListener(LongPressAcceptor& acceptor, const std::string& uiName,
                                                       const std::string& compName, const std::string& pram,
                                                       InputEventHandle<InputUILongPressEvent> handle) {
        return GetListener(acceptor, &LongPressAcceptor::OnLongPress, &DispatchLongPressEvent, uiName, compName, pram,
                           std::move(handle));
    }
    template<class DragAcceptor>
    static InputEventRegisterInfo GetOnBeginDragListener(DragAcceptor& acceptor, const std::string& uiName,
                                                         const std::string& compName, const std::string& pram,
                                                         InputEventHandle<InputUIOnBeginDragEvent> handle) {
        return GetListener(acceptor, &DragAcceptor::m_OnBeginDrag, &DispatchBeginDragEvent, uiName, compName, pram,
                           std::move(handle));
    }
    template<class DragAcceptor>
    static InputEventRegisterInfo GetOnDragListener(DragAcceptor& acceptor, const std::string& uiName,
                                                    const std::string& compName, const std::string& pram,
                                                    InputEventHandle<InputUIOnDragEvent> handle) {
        return GetListener(acceptor, &DragAcceptor::m_OnDrag, &DispatchDragEvent, uiName, compName, pram,
                           std::move(handle));
    }
    template<class DragAcceptor>
    static InputEventRegisterInfo GetOnEndDragListener(DragAcceptor& acceptor, const std::string& uiName,
                                                       const std::string& compName, const std::string& pram,
                                                       InputEventHandle<InputUIOnEndDragEvent> handle) {
        return GetListener(acceptor, &DragAcceptor::m_OnEndDrag, &DispatchEndDragEvent, uiName, compName, pram,
                           std::move(handle));
    }

    // Handlers of gestures that somebody dispatches. They have started when these return.
    static InputEventRegisterInfo GetOnMouseListener(const std::string& uiName, const std::string& compName,
                                                     bool isDown, InputEventHandle<InputUIOnMouseEvent> handle) {
        return Started(InputUIOnMouseEvent::KeyOf(uiName, compName, isDown), std::move(handle));
    }
    static InputEventRegisterInfo GetOnScrollListener(const std::string& uiName, const std::string& compName,
                                                      InputEventHandle<InputUIOnScrollEvent> handle) {
        return GetListener(uiName, compName, std::move(handle));
    }
    template<class Event>
    static InputEventRegisterInfo GetListener(const std::string& uiName, const std::string& compName,
                                              InputEventHandle<Event> handle) {
        return Started(Event::KeyOf(uiName, compName), std::move(handle));
    }

    // What controls report. Nothing comes of it while a recording plays.
    static void DispatchOnClickEvent(const std::string& uiName, const std::string& compName, const std::string& pram);
    static void DispatchLongPressEvent(const std::string& uiName, const std::string& compName, const std::string& pram,
                                       InputUIEventType type);
    static void DispatchBeginDragEvent(const std::string& uiName, const std::string& compName, const std::string& pram,
                                       const PointerEvent& data);
    static void DispatchDragEvent(const std::string& uiName, const std::string& compName, const std::string& pram,
                                  const PointerEvent& data);
    static void DispatchEndDragEvent(const std::string& uiName, const std::string& compName, const std::string& pram,
                                     const PointerEvent& data);
    static void DispatchMouseEvent(const std::string& uiName, const std::string& compName, bool isDown,
                                   const std::string& pram);
    static void DispatchScrollEvent(const std::string& uiName, const std::string& compName, const std::string& pram,
                                    Vec2 position);

private:
    template<class Event>
    static InputEventRegisterInfo MakeInfo(std::string eventKey, const InputEventHandle<Event>& handle) {
        InputEventRegisterInfo info;
        info.eventKey = std::move(eventKey);
        info.m_add = [handle](InputEventRegisterInfo& own) { InputManager::AddListener<Event>(own.eventKey, handle); };
        info.m_remove = [handle](InputEventRegisterInfo& own) {
            InputManager::RemoveListener<Event>(own.eventKey, handle);
        };
        return info;
    }
    template<class Event>
    static InputEventRegisterInfo Started(std::string eventKey, const InputEventHandle<Event>& handle) {
        InputEventRegisterInfo info = MakeInfo(std::move(eventKey), handle);
        info.AddListener();
        return info;
    }

    /// `gesture` is the control's list of those who hear of it, `dispatch` makes an event of what it reports.
    template<class Event, class Control, class Gesture, class... Report>
    static InputEventRegisterInfo GetListener(Control& control, Gesture Control::*gesture,
                                              void (*dispatch)(const std::string&, const std::string&,
                                                               const std::string&, Report...),
                                              const std::string& uiName, const std::string& compName,
                                              const std::string& pram, const InputEventHandle<Event>& handle) {
        InputEventRegisterInfo info = MakeInfo(Event::KeyOf(uiName, compName, pram), handle);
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
