#pragma once
#include "engine/object/Scenode.h"
#include "engine/object/Signal.h"

/// What templates can ask for when a control is used, by name: `click: { open_window: ShopWindow }`.
class TemplateActions {
public:
    /// `sender` is the control's object, `argument` what the template says beside the name.
    using Action = std::function<void(Scenode& sender, const Value& argument)>;
    static bool Add(std::string name, Action action);
    static void Run(std::string_view name, Scenode& sender, const Value& argument);
};

/// The listeners that a template gave to a control. Code can count and call them, nothing else.
class TemplateListeners {
public:
    int Count() const { return static_cast<int>(m_actions.size()); }
    void operator()(Scenode& sender) const;
    friend void ReadValue(const Value& from, TemplateListeners& to) { to.m_actions = from.Members(); }

private:
    Value::Map m_actions; // name and argument
};

/// What a control tells its listeners. Those of the template come first; those of code are a `Signal`, and clearing it
/// leaves the template's. A call reaches everybody who listened when it began.
template<class... Args> class ControlEvent : public Signal<Args...> {
public:
    const TemplateListeners& Fixed() const { return m_fixed; }
    int TemplateListenerCount() const { return m_fixed.Count(); }

    void operator()(Scenode& sender, Args... args) const {
        const Signal<Args...> now = *this;
        if (m_fixed.Count() > 0) m_fixed(sender);
        now(args...);
    }

    friend void ReadValue(const Value& from, ControlEvent& to) { ReadValue(from, to.m_fixed); }
    /// Copies of a control keep the template's listeners alone.
    ControlEvent() = default;
    ControlEvent(const ControlEvent& other) : m_fixed(other.m_fixed) {}
    ControlEvent& operator=(const ControlEvent& other) {
        m_fixed = other.m_fixed;
        return *this;
    }

private:
    TemplateListeners m_fixed;
};
