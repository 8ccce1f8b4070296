#include "spare/arena/behaviour/FSM.h"
#include "engine/object/Str.h"
#include <utility>

namespace Behavior {
namespace {
ParamObject As(const ParamObject& value, ParamType type) {
    switch (type) {
    case ParamType::OP_INT: return ToNumber<int>(value);
    case ParamType::OP_FLOAT: return ToNumber<float>(value);
    case ParamType::OP_DOUBLE: return ToNumber<double>(value);
    case ParamType::OP_BOOLEAN:
        throw std::runtime_error(Str("FSM.SetParamValue new param type unhandled, type : ", EnumName(type)));
    default: return value.Is(type) ? value : ParamObject();
    }
}
}

void State::Update(FSM& fsm) {
    if (!std::exchange(m_isInited, true)) Init(fsm);
    if (!std::exchange(m_needUpdate, false)) return;
    for (const auto& transition : Transitions) transition->Update(fsm);
}

void FSM::Update() {
    Enter(anyState, m_lastAnyState);
    if (anyState) {
        anyState->Update(*this);
        anyState->Excute(*this);
    }
    Enter(curState, m_lastState);
    if (!curState || curState == anyState) return;
    curState->Update(*this);
    if (curState) curState->Excute(*this);
}

void FSM::Enter(const std::shared_ptr<State>& state, std::shared_ptr<State>& last) {
    if (last == state) return;
    if (last) last->LeaveState(*this);
    last = state;
    if (last) last->EnterState(*this);
}

std::shared_ptr<State> FSM::GetState(const std::string& name) const {
    const auto found = m_states.find(name);
    return found == m_states.end() ? nullptr : found->second;
}

std::shared_ptr<Param> FSM::AddParam(const std::string& name, ParamType type) {
    if (const auto known = GetParam(name)) {
        if (known->Type == type) return known;
        throw std::runtime_error(Str("FSM AddParam name : ", name,
                                     ", is already def, but still add param same name, but type different, src type : ",
                                     EnumName(known->Type), ", new type : ", EnumName(type)));
    }
    const auto param = std::make_shared<ParamValue>(name);
    param->Type = type;
    param->Value = ParamObject::FirstOf(type);
    AddParam(param);
    return param;
}

void FSM::AddParam(const std::shared_ptr<Param>& param) {
    if (!param || m_fsmParams.contains(param->Name)) return;
    if (!param->CheckValue(param->Value))
        throw std::runtime_error("fsm add param ValidatedSelf invalidated : " + param->ToString());
    m_fsmParams[param->Name] = param;
}

void FSM::SetParamValue(const std::string& name, const ParamObject& value, bool autoAsValue) {
    const auto fail = [&](const std::string& why) {
        throw std::runtime_error(Str("FSM.SetParamValue param : name : ", name, why));
    };
    const std::shared_ptr<Param> param = GetParam(name);
    if (!param) fail(" is not contains");
    const size_t kind = param->Value.index();
    ParamObject fitting = value;
    try {
        if (autoAsValue && kind != 0 && value.index() != 0 && value.index() != kind) fitting = As(value, param->Type);
    } catch (const std::exception& failure) {
        fail(Str(", value is invalidated : ", value.ToString(), "\nException:", failure.what()));
    }
    if (!param->CheckValue(fitting)) fail(Str(", value is invalidated : ", value.ToString()));

    const ParamsChangedEvent change(*param);
    param->Value = std::move(fitting);
    ParamsChanged(*this, change);
    if (curState) curState->DirtyState();
}

void FSM::TransitionTo(const std::string& srcStateName, const std::string& targetStateName,
                       const std::vector<std::shared_ptr<const Condition>>& conditions,
                       bool addInSameStateNameTransition) {
    const auto pipeline = GetTransitionAndPipeline(srcStateName, targetStateName, addInSameStateNameTransition).second;
    for (const auto& condition : conditions)
        if (pipeline) pipeline->Conditions.Add(condition);
}

std::pair<std::shared_ptr<Transition>, std::shared_ptr<Pipeline>> FSM::GetTransitionAndPipeline(
    const std::string& srcStateName, const std::string& targetStateName, bool addInSameStateNameTransition) {
    const std::shared_ptr<State> state = GetState(srcStateName);
    if (!state) return {};
    const auto firstOrNew = [&]<class T>(ListOnce<T>& list) {
        const auto known = list.Get(srcStateName, targetStateName);
        return addInSameStateNameTransition && !known.empty()
                   ? known.front()
                   : list.Add(std::make_shared<T>(srcStateName, targetStateName));
    };
    const std::shared_ptr<Transition> transition = firstOrNew(state->Transitions);
    return {transition, firstOrNew(transition->Pipelines)};
}

void FSM::CheckParamValidated(const std::string& name, const ParamObject& args, ConditionType type) const {
    if (args.index() == 0 && type != ConditionType::OP_FUNC)
        throw FSMParamInvalidatedException("ChangStatePipeline add condition args can not be null");
    const std::shared_ptr<Param> param = GetParam(name);
    if (!param) throw FSMParamInvalidatedException("fsm not contains param : " + name);
    if (!param->CheckValue(args))
        throw FSMParamInvalidatedException("ChangStatePipeline add condition args ValidatedSelf invalidated : " +
                                           args.ToString());
}
}
