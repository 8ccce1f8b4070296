#pragma once
#include "engine/object/Math.h"
#include "engine/object/TypeName.h"
#include "engine/object/Value.h"

/// Something that came in from the player, the network or the developer. It can be written down and played back, so it
/// holds plain fields and nothing else.
class IInputEventBase {
public:
    virtual ~IInputEventBase() = default;

    float m_t = 0; // seconds since the recording began

    /// Stamps it with the present time, before it is filled.
    virtual void Reset();
    /// What its listeners are found by. Events without a key of their own have the name of their class.
    virtual std::string GetEventKey() const { return ClassName(); }
    /// The same, computed once.
    const std::string& EventKey() const {
        if (m_eventKey.empty()) m_eventKey = GetEventKey();
        return m_eventKey;
    }

    virtual const std::string& ClassName() const = 0;
    /// The fields as a JSON object, and back.
    virtual std::string Serialize() const = 0;
    virtual void Deserialize(std::string_view text) = 0;

protected:
    IInputEventBase() = default;
    IInputEventBase(const IInputEventBase&) = default;
    IInputEventBase& operator=(const IInputEventBase&) = default;

private:
    mutable std::string m_eventKey;
};
DESCRIBE(IInputEventBase, m_t)

/// Base of every event class: gives it its name, and writes and reads it by its field list. A class joins with
/// `InputManager::AddClass`, so that it is also found by name.
template<class Event, class Base = IInputEventBase> class InputEvent : public Base {
public:
    const std::string& ClassName() const override { return TypeName<Event>(); }
    std::string Serialize() const override {
        return WriteJson(WithoutNone(ToValue(static_cast<const Event&>(*this), EnumsAs::Numbers)), {.ascii = true});
    }
    void Deserialize(std::string_view text) override {
        Read(WithoutNone(ParseJson(text, BareWords::ReadAsNone)), static_cast<Event&>(*this));
    }
};

/// Base of what the game itself counts as input.
class IInputOperationEventBase : public IInputEventBase {
protected:
    IInputOperationEventBase() { Reset(); }
};
DESCRIBE_MORE(IInputOperationEventBase, IInputEventBase)

enum class InputUIEventType { Click, Scroll, PressDown, PressUp, LongPress, BeginDrag, Drag, EndDrag };
DESCRIBE_ENUM(InputUIEventType, Click, Scroll, PressDown, PressUp, LongPress, BeginDrag, Drag, EndDrag)

/// A gesture on a control of a window.
class InputUIEventBase : public IInputEventBase {
public:
    std::string m_name, m_compName; // the window's and the control's
    InputUIEventType m_type = InputUIEventType::Click;
    std::string m_pram; // what tells this control from others of its name

    /// "Window.control.parameter.Gesture"; what is missing is empty between its points.
    static std::string MakeKey(std::string_view uiName, std::string_view compName, std::string_view pram,
                               InputUIEventType type) {
        return Str(uiName, '.', compName, '.', pram, '.', EnumName(type));
    }
    std::string GetEventKey() const override { return MakeKey(m_name, m_compName, m_pram, m_type); }
};
DESCRIBE_MORE(InputUIEventBase, IInputEventBase, m_name, m_compName, m_type, m_pram)

template<class Event, InputUIEventType Type> class InputUIEvent : public InputEvent<Event, InputUIEventBase> {
public:
    InputUIEvent() { this->m_type = Type; }
    /// The key of such events.
    static std::string KeyOf(std::string_view uiName, std::string_view compName, std::string_view pram = "") {
        return InputUIEventBase::MakeKey(uiName, compName, pram, Type);
    }
};

class InputUIOnClickEvent : public InputUIEvent<InputUIOnClickEvent, InputUIEventType::Click> {};
DESCRIBE_MORE(InputUIOnClickEvent, InputUIEventBase)

/// All that a control for long presses reports: pressed, held, let go. Its listeners get all three.
class InputUILongPressEvent : public InputUIEvent<InputUILongPressEvent, InputUIEventType::LongPress> {
public:
    std::string GetEventKey() const override { return KeyOf(m_name, m_compName, m_pram); }
};
DESCRIBE_MORE(InputUILongPressEvent, InputUIEventBase)

template<class Event, InputUIEventType Type> class InputUIDragEvent : public InputUIEvent<Event, Type> {
public:
    Vec2 m_dragPosition, m_delta; // pixels from the lower left corner, and since the last event
};
class InputUIOnBeginDragEvent : public InputUIDragEvent<InputUIOnBeginDragEvent, InputUIEventType::BeginDrag> {};
class InputUIOnDragEvent : public InputUIDragEvent<InputUIOnDragEvent, InputUIEventType::Drag> {};
class InputUIOnEndDragEvent : public InputUIDragEvent<InputUIOnEndDragEvent, InputUIEventType::EndDrag> {};
DESCRIBE_MORE(InputUIOnBeginDragEvent, InputUIEventBase, m_dragPosition, m_delta)
DESCRIBE_MORE(InputUIOnDragEvent, InputUIEventBase, m_dragPosition, m_delta)
DESCRIBE_MORE(InputUIOnEndDragEvent, InputUIEventBase, m_dragPosition, m_delta)

class InputUIOnMouseEvent : public InputEvent<InputUIOnMouseEvent, InputUIEventBase> {
public:
    bool m_isDown = false;

    static InputUIEventType TypeOf(bool isDown) {
        return isDown ? InputUIEventType::PressDown : InputUIEventType::PressUp;
    }
    static std::string KeyOf(std::string_view uiName, std::string_view compName, bool isDown,
                             std::string_view pram = "") {
        return MakeKey(uiName, compName, pram, TypeOf(isDown));
    }
};
DESCRIBE_MORE(InputUIOnMouseEvent, InputUIEventBase, m_isDown)

class InputUIOnScrollEvent : public InputUIEvent<InputUIOnScrollEvent, InputUIEventType::Scroll> {
public:
    Vec2 m_pos; // where the content is to stand
};
DESCRIBE_MORE(InputUIOnScrollEvent, InputUIEventBase, m_pos)

/// Says something of each gesture's event.
#define EACH_UI_EVENT(SAY) \
    SAY(InputUIOnClickEvent) \
    SAY(InputUILongPressEvent) \
    SAY(InputUIOnBeginDragEvent) \
    SAY(InputUIOnDragEvent) \
    SAY(InputUIOnEndDragEvent) \
    SAY(InputUIOnMouseEvent) \
    SAY(InputUIOnScrollEvent)

// Compiled in InputEvents.cpp alone: what each event is written and read with takes a second.
#define COMPILED_ELSEWHERE(Event) extern template class InputEvent<Event, InputUIEventBase>;
EACH_UI_EVENT(COMPILED_ELSEWHERE)
#undef COMPILED_ELSEWHERE
