#pragma once
#include "spare/arena/behaviour/Blackboard.h"
#include "spare/arena/behaviour/Transition.h"
#include <stdexcept>

namespace Behavior {
/// A state of a machine, and the transitions that lead out of it.
class State {
public:
    explicit State(std::string name) : m_name(std::move(name)) {}
    virtual ~State() = default;

    virtual void Init(FSM&) {} // once, at its first update
    virtual void EnterState(FSM&) {}
    virtual void LeaveState(FSM&) {}
    virtual void Excute(FSM&) {}

    const std::string& Name() const { return m_name; }
    bool IsInited() const { return m_isInited; }
    ListOnce<Transition> Transitions;

    /// Its transitions are tried again.
    void DirtyState() { m_needUpdate = true; }
    /// Of several transitions that lead on, the last one decides.
    void Update(FSM& fsm);

private:
    std::string m_name;
    bool m_needUpdate = true, m_isInited = false;
};

/// What a parameter was, and is.
struct ParamsChangedEvent {
    explicit ParamsChangedEvent(const Param& param) : lastValue(param), curValue(param) {}
    Param lastValue;
    const Param& curValue;
};

/// What does not fit the parameter that it is meant for.
struct FSMParamInvalidatedException : std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// A machine that is always in one state, and changes it as its parameters say. Its owner sets them and updates it.
///
///     fsm.AddState(std::make_shared<Idle>("Idle"));
///     fsm.AddParam("hp", ParamType::OP_INT);
///     fsm.TransitionTo("Idle", "Die", {std::make_shared<Condition>("hp", 0, ConditionType::OP_LESSEQUALS)});
///     fsm.SetCurState("Idle");
class FSM {
public:
    explicit FSM(std::string name = "FSM") : name(std::move(name)) {}

    std::string name;
    Blackboard blackboard;
    /// The present state. A new one is entered in the next update, so its `Excute` may run once before its
    /// `EnterState`.
    std::shared_ptr<State> curState;
    /// Works before the present state in every update, and may change it.
    std::shared_ptr<State> anyState;
    const std::shared_ptr<State>& LastState() const { return m_lastState; }
    const std::shared_ptr<State>& LastAnyState() const { return m_lastAnyState; }
    /// Raised by the code that changes it.
    Signal<FSM&> CurStateChangedEvent;

    /// The first one of a name stays.
    void AddState(const std::shared_ptr<State>& state) { m_states.try_emplace(state->Name(), state); }
    void RemoveState(const State& state) { m_states.erase(state.Name()); }
    std::shared_ptr<State> GetState(const std::string& name) const;
    /// None, if it has no such state.
    void SetCurState(const std::string& stateName) { curState = GetState(stateName); }

    /// The one that was added before, or a new one. It is a number to conditions: what they are to see as truth or as a
    /// function is added as an object of that class.
    std::shared_ptr<Param> AddParam(const std::string& name, ParamType type);
    void AddParam(const std::shared_ptr<Param>& param);
    void RemoveParam(const Param& param) { m_fsmParams.erase(param.Name); }
    /// None when there is none of that name and class.
    template<class T = Param> std::shared_ptr<T> GetParam(const std::string& name) const {
        const auto found = m_fsmParams.find(name);
        return found == m_fsmParams.end() ? nullptr : std::dynamic_pointer_cast<T>(found->second);
    }
    template<class T> const T& GetParamValue(const std::string& name) const {
        return std::get<T>(m_fsmParams.at(name)->Value);
    }
    /// `autoAsValue` makes the value a number of the parameter's kind. Throws for what doesn't fit.
    void SetParamValue(const std::string& name, const ParamObject& value, bool autoAsValue = true);
    Signal<FSM&, const ParamsChangedEvent&> ParamsChanged;

    /// A way from one state to another. Conditions for the same two join those that are there, or open another way.
    void TransitionTo(const std::string& srcStateName, const std::string& targetStateName,
                      const std::vector<std::shared_ptr<const Condition>>& conditions,
                      bool addInSameStateNameTransition = true);
    /// Both none when it has no such state.
    std::pair<std::shared_ptr<Transition>, std::shared_ptr<Pipeline>> GetTransitionAndPipeline(
        const std::string& srcStateName, const std::string& targetStateName, bool addInSameStateNameTransition);
    /// Throws when a condition would not fit its parameter.
    void CheckParamValidated(const std::string& name, const ParamObject& args, ConditionType type) const;

    void Update();

private:
    void Enter(const std::shared_ptr<State>& state, std::shared_ptr<State>& last);

    std::map<std::string, std::shared_ptr<Param>> m_fsmParams;
    std::map<std::string, std::shared_ptr<State>> m_states;
    std::shared_ptr<State> m_lastState, m_lastAnyState; // those that were entered
};
}
