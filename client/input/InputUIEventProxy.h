#pragma once
#include "client/input/InputManager.h"

class Button;
class DragAcceptor;
class LongPressAcceptor;
struct PointerEvent;

/// A handler in the hub, together with the control that reports to it. The caller keeps it, to remove both later. The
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
    friend struct InputListeners;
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
    static InputEventRegisterInfo GetLongPressListener(LongPressAcceptor& acceptor, const std::string& uiName,
                                                       const std::string& compName, const std::string& pram,
                                                       InputEventHandle<InputUILongPressEvent> handle);
    static InputEventRegisterInfo GetOnBeginDragListener(DragAcceptor& acceptor, const std::string& uiName,
                                                         const std::string& compName, const std::string& pram,
                                                         InputEventHandle<InputUIOnBeginDragEvent> handle);
    static InputEventRegisterInfo GetOnDragListener(DragAcceptor& acceptor, const std::string& uiName,
                                                    const std::string& compName, const std::string& pram,
                                                    InputEventHandle<InputUIOnDragEvent> handle);
    static InputEventRegisterInfo GetOnEndDragListener(DragAcceptor& acceptor, const std::string& uiName,
                                                       const std::string& compName, const std::string& pram,
                                                       InputEventHandle<InputUIOnEndDragEvent> handle);

    // Handlers of gestures that somebody dispatches. They have started when these return.
    static InputEventRegisterInfo GetOnMouseListener(const std::string& uiName, const std::string& compName,
                                                     bool isDown, InputEventHandle<InputUIOnMouseEvent> handle);
    static InputEventRegisterInfo GetOnScrollListener(const std::string& uiName, const std::string& compName,
                                                      InputEventHandle<InputUIOnScrollEvent> handle);
    /// Of the three kinds of drag events.
    template<class Event>
    static InputEventRegisterInfo GetListener(const std::string& uiName, const std::string& compName,
                                              InputEventHandle<Event> handle);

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
};
