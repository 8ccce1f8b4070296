/*
 * Decides whether a machine changes its state. A transition asks its pipelines in order, a
 * pipeline asks its conditions, and a condition compares one parameter of the machine with its own
 * arguments. The first open pipeline sets the machine's present state by name.
 */
#include "spare/arena/behaviour/Transition.h"
#include "engine/object/Str.h"
#include "spare/arena/behaviour/FSM.h"

namespace Behavior {
bool Condition::Check(const FSM& fsm) const {
    const std::shared_ptr<Param> param = ParamName.empty() ? nullptr : fsm.GetParam(ParamName);
    if (!param) return false;
    // The class must fit as well as `Type`; a number held by another class answers false.
    const bool isNumber = dynamic_cast<const ParamValue*>(param.get());
    const ParamObject& value = param->Value;
    switch (param->Type) {
    // Both sides must hold an `int` already, or `std::get` throws. The other numbers are
    // converted, so a float may be held against the text "3".
    case ParamType::OP_INT: return isNumber && CheckValueAndTarget(std::get<int>(value), std::get<int>(Args), Type);
    case ParamType::OP_FLOAT:
        return isNumber && CheckValueAndTarget(ToNumber<float>(value), ToNumber<float>(Args), Type);
    case ParamType::OP_DOUBLE:
        return isNumber && CheckValueAndTarget(ToNumber<double>(value), ToNumber<double>(Args), Type);
    case ParamType::OP_BOOLEAN:
        return dynamic_cast<const ParamBoolean*>(param.get()) &&
               CheckBool(ToNumber<int>(value) != 0, ToNumber<double>(Args) != 0, Type);
    case ParamType::OP_FUNC: {
        const auto* handler = std::get_if<FuncParamHandler>(&value);
        if (!handler || !dynamic_cast<const ParamFunc*>(param.get())) return false;
        if (const auto* list = std::get_if<std::vector<ParamObject>>(&Args)) return (*handler)(*list);
        // The handler gets a list in any case: nothing becomes an empty one, a single 5 becomes
        // {5}. `Type` plays no part.
        return (*handler)(Args.index() == 0 ? std::vector<ParamObject>() : std::vector<ParamObject>{Args});
    }
    default:
        throw std::runtime_error(Str("PipelineCondition.Check(FSM fsm) paramName : ", ParamName,
                                     ", paramType : ", EnumName(param->Type), " unhandler!"));
    }
}

bool Condition::CheckBool(bool a, bool b, ConditionType type) {
    // The type is compared whole, so both flags together (36) give false.
    return (type == ConditionType::OP_EQUALS && a == b) || (type == ConditionType::OP_NOTEQUALS && a != b);
}

bool Condition::CheckValueAndTarget(double value, double target, ConditionType type) {
    const int flags = static_cast<int>(type);
    // Keeps the lowest set bit: 6 & -6 is 2, so `OP_LESSEQUALS` with `OP_EQUALS` is asked as `<=`.
    // No flags give 0, which ends in false.
    switch (ConditionType{flags & -flags}) {
    case ConditionType::OP_LESS: return value < target;
    case ConditionType::OP_LESSEQUALS: return value <= target;
    case ConditionType::OP_EQUALS: return value == target;
    case ConditionType::OP_GREATER: return value > target;
    case ConditionType::OP_GREATEREQUALS: return value >= target;
    case ConditionType::OP_NOTEQUALS: return value != target;
    default: return false;
    }
}

bool Condition::ContainType(ConditionType type, ConditionType beContainedType) {
    // No bit may be left over: 36 contains 4, but not 8. `OP_NONE` is contained in everything.
    return (static_cast<int>(beContainedType) & ~static_cast<int>(type)) == 0;
}

bool Pipeline::Check(const FSM& fsm) const {
    // Stops at the first condition that fails, so function parameters after it are not called.
    return std::ranges::all_of(Conditions, [&](const auto& condition) { return condition->Check(fsm); });
}

void Transition::Update(FSM& fsm) const {
    const auto open = std::ranges::find_if(Pipelines, [&](const auto& pipeline) { return pipeline->Check(fsm); });
    if (open != Pipelines.end()) fsm.SetCurState((*open)->TargetStateName);
}
}
