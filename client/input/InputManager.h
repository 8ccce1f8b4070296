#pragma once
#include "client/events/Callbacks.h"
#include "client/input/InputEvents.h"
#include "engine/object/Registry.h"
#include <map>

template<class Event> using InputEventHandle = Handler<const Event&>;
/// Gets an event's key and the event.
using InputEventCallBack = Signal<const std::string&, const IInputEventBase&>;

/// Brings the events of one class to their listeners: those of the event's key, then those of the class, then those of
/// every event.
class IInputDispatcher {
public:
    virtual ~IInputDispatcher() = default;
    /// Throws for a handler that stands here already, whatever its key.
    virtual void AddListener(const std::string& eventKey, const InputEventHandle<IInputEventBase>& handle) = 0;
    /// Throws for a handler that was never added.
    virtual void RemoveListener(const std::string& eventKey, const InputEventHandle<IInputEventBase>& handle) = 0;
    /// Throws for an event of another class.
    virtual void Dispatch(const IInputEventBase& inputEvent) = 0;

    InputEventCallBack m_OnAllEventDispatch;

protected:
    void AllEventDispatch(const IInputEventBase& inputEvent) const {
        m_OnAllEventDispatch(inputEvent.EventKey(), inputEvent);
    }
};

template<class Event> class InputDispatcher : public IInputDispatcher {
public:
    SignalToken AddListener(const std::string& eventKey, InputEventHandle<Event> handle) {
        return m_Listeners[eventKey].Add(std::move(handle));
    }
    template<class HandlerOrToken> void RemoveListener(const std::string& eventKey, const HandlerOrToken& handle) {
        const auto found = m_Listeners.find(eventKey);
        if (found == m_Listeners.end()) return;
        found->second.Remove(handle);
        if (found->second.Empty()) m_Listeners.erase(found);
    }

    void AddListener(const std::string& eventKey, const InputEventHandle<IInputEventBase>& handle) override {
        if (Find(handle) != m_ListenerHash.end())
            throw std::runtime_error(Str("AddListener: the handler has a key already, besides ", eventKey));
        const auto call = [handle](const Event& inputEvent) { handle(inputEvent); };
        m_ListenerHash.emplace_back(handle, m_Listeners[eventKey].Add(call));
    }
    void RemoveListener(const std::string& eventKey, const InputEventHandle<IInputEventBase>& handle) override {
        const auto found = Find(handle);
        if (found == m_ListenerHash.end())
            throw std::runtime_error(
                Str("RemoveListener Exception: dont find Listener Hash ! eventKey: ->", eventKey, "<-"));
        RemoveListener(eventKey, found->second);
        m_ListenerHash.erase(found);
    }

    void Dispatch(const IInputEventBase& inputEvent) override {
        const Event& own = dynamic_cast<const Event&>(inputEvent);
        if (const auto found = m_Listeners.find(own.EventKey()); found != m_Listeners.end())
            Signal(found->second)(own); // a copy: a listener may take the last one out
        OnEventDispatch(own);
        AllEventDispatch(own);
    }

    Signal<const Event&> OnEventDispatch; // every event of the class

private:
    auto Find(const InputEventHandle<IInputEventBase>& handle) {
        return std::ranges::find(m_ListenerHash, handle, &ListenerHash::value_type::first);
    }

    using ListenerHash = std::vector<std::pair<InputEventHandle<IInputEventBase>, SignalToken>>;
    std::map<std::string, Signal<const Event&>> m_Listeners;
    ListenerHash m_ListenerHash; // what stands in the list for handlers of any event
};

/// All input reaches the code that acts on it through here: controls, the network and the developer's tools hand in
/// events, and listeners get them by key. So a recording of the events plays the whole session back.
///
///     InputManager::AddAllEventListener<InputUIOnClickEvent>({*this, &Guide::OnClick});
///
/// Windows and controls use `InputUIEventProxy`.
class InputManager {
public:
    static void Init();

    /// Lets events of the class be made, and listened to, by its name.
    template<class Event> static bool AddClass() {
        return Registry<IInputEventBase>::Add<Event>(TypeName<Event>()) &&
               Registry<IInputDispatcher>::Add<InputDispatcher<Event>>(TypeName<Event>());
    }

    /// The class's dispatcher, made when there is none yet.
    template<class Event> static InputDispatcher<Event>& LoadDispatcher() {
        constexpr auto make = []() -> std::unique_ptr<IInputDispatcher> {
            return std::make_unique<InputDispatcher<Event>>();
        };
        return dynamic_cast<InputDispatcher<Event>&>(*Find(TypeName<Event>(), make));
    }
    /// Throws when there is one already, and for an unknown class.
    static IInputDispatcher& LoadDispatcher(const std::string& name);
    static IInputDispatcher& GetDispatcher(const std::string& name);
    template<class Event> static void UnLoadDispatcher() { RemoveDispatcher(TypeName<Event>()); }
    static void RemoveDispatcher(const std::string& name);

    template<class Event> static void Dispatch(const Event& inputEvent) {
        LoadDispatcher<Event>();
        Dispatch(TypeName<Event>(), inputEvent);
    }
    static void Dispatch(const std::string& eventName, const IInputEventBase& inputEvent);

    template<class Event> static SignalToken AddListener(const std::string& eventKey, InputEventHandle<Event> handle) {
        return LoadDispatcher<Event>().AddListener(eventKey, std::move(handle));
    }
    template<class Event>
    static void RemoveListener(const std::string& eventKey, const InputEventHandle<Event>& handle) {
        LoadDispatcher<Event>().RemoveListener(eventKey, handle);
    }
    // For events whose key is the name of their class.
    template<class Event> static SignalToken AddListener(InputEventHandle<Event> handle) {
        return AddListener<Event>(TypeName<Event>(), std::move(handle));
    }
    template<class Event> static void RemoveListener(const InputEventHandle<Event>& handle) {
        RemoveListener<Event>(TypeName<Event>(), handle);
    }
    static void AddListener(const std::string& eventName, const std::string& eventKey,
                            const InputEventHandle<IInputEventBase>& handle) {
        GetDispatcher(eventName).AddListener(eventKey, handle);
    }
    static void RemoveListener(const std::string& eventName, const std::string& eventKey,
                               const InputEventHandle<IInputEventBase>& handle) {
        GetDispatcher(eventName).RemoveListener(eventKey, handle);
    }

    /// Every event of the class, whatever its key.
    template<class Event> static SignalToken AddAllEventListener(InputEventHandle<Event> handle) {
        return LoadDispatcher<Event>().OnEventDispatch.Add(std::move(handle));
    }
    template<class Event> static void RemoveAllEventListener(const InputEventHandle<Event>& handle) {
        LoadDispatcher<Event>().OnEventDispatch.Remove(handle);
    }

    /// Every event of every class whose dispatcher is made from now on.
    static InputEventCallBack& OnEveryEventDispatch();
    /// What events are stamped with from now on: seconds since the recording began.
    static void SetRecordingTime(float seconds);

private:
    static std::shared_ptr<IInputDispatcher> Find(const std::string& name,
                                                  const std::function<std::unique_ptr<IInputDispatcher>()>& make);
};

/// Base of whatever turns live input into events. A recording that is played back switches all of them off, so that
/// only its own events come through.
class IInputProxyBase {
public:
    static bool IsActive();
    static void SetActive(bool isActive);
};

// In InputEvents.cpp as well.
#define COMPILED_ELSEWHERE(Event) extern template class InputDispatcher<Event>;
EACH_UI_EVENT(COMPILED_ELSEWHERE)
#undef COMPILED_ELSEWHERE
