/*
 * Gives parameters their first values, turns what they hold into numbers or text, and tells which
 * comparisons a kind allows. The conversions visit the variant, so the kind held at that moment
 * decides and not the declared `ParamType`. `Condition::Check` reads numbers through `ToNumber`,
 * whose failures reach it as exceptions.
 */
#include "spare/arena/behaviour/Param.h"
#include "engine/object/Str.h"
#include <cmath>
#include <limits>
#include <stdexcept>

namespace Behavior {
// The type of each literal picks the variant's alternative, and `Is` relies on that: `0` lands at
// index 1, which is `OP_INT` + 1. Functions and players begin with nothing.
ParamObject ParamObject::FirstOf(ParamType type) {
    switch (type) {
    case ParamType::OP_INT: return 0;
    case ParamType::OP_FLOAT: return 0.f;
    case ParamType::OP_DOUBLE: return 0.0;
    case ParamType::OP_BOOLEAN: return false;
    default: return {};
    }
}

std::string ParamObject::ToString() const {
    return std::visit(
        [](const auto& value) -> std::string {
            // A kind without a fitting `AppendText` gives an empty text instead of failing to
            // compile.
            if constexpr (requires { AppendText(std::declval<std::string&>(), value); }) return Str(value);
            return {};
        },
        *this);
}

template<class T> T ToNumber(const ParamObject& from) {
    const std::optional<T> number = std::visit(
        [](const auto& value) -> std::optional<T> {
            using From = std::decay_t<decltype(value)>;
            if constexpr (std::is_same_v<From, std::string>) return ParseNumber<T>(value);
            if constexpr (std::is_arithmetic_v<From>) {
                if constexpr (std::is_floating_point_v<T>) return static_cast<T>(value);
                // Only whole targets get here. Under the usual rounding mode 2.5 becomes 2 and 3.5
                // becomes 4. NaN fails both comparisons below and so ends as no number.
                const double whole = std::nearbyint(static_cast<double>(value));
                if (whole >= std::numeric_limits<T>::min() && whole <= std::numeric_limits<T>::max())
                    return static_cast<T>(whole);
            }
            return std::nullopt;
        },
        from);
    if (!number) throw std::runtime_error("no such number: " + from.ToString());
    return *number;
}
// The template's body is known in this file alone, so another target type needs its own line here
// to link.
template int ToNumber(const ParamObject&);
template float ToNumber(const ParamObject&);
template double ToNumber(const ParamObject&);

std::string Param::ToString() const {
    return Str("name : ", Name, ", type : ", EnumName(Type), ", value : ", Value.ToString());
}

ConditionType Param::GetConditionTypeByParamType(ParamType type) {
    switch (type) {
    case ParamType::OP_INT:
    case ParamType::OP_FLOAT:
    // 63 is 1 + 2 + 4 + 8 + 16 + 32, every comparison; 36 below is `OP_EQUALS` + `OP_NOTEQUALS`.
    case ParamType::OP_DOUBLE: return ConditionType{63};
    case ParamType::OP_BOOLEAN: return ConditionType{36};
    case ParamType::OP_FUNC: return ConditionType::OP_FUNC;
    default: throw std::out_of_range(Str("nothing may be asked about ", EnumName(type)));
    }
}

ParamValue::ParamValue(std::string name, ParamType type) : Param(std::move(name), type, ParamObject::FirstOf(type)) {
    if (type == ParamType::OP_FUNC)
        throw std::runtime_error(Str("FSMParamValue type invalidated, type : ", EnumName(type)));
    // Relies on the order of `ParamType`, where the numbers come first. `OP_FUNC` would be caught
    // here too, so its own message has to come before.
    if (type > ParamType::OP_DOUBLE)
        throw std::runtime_error(Str("FSMParamValue new type : ", EnumName(type), " unhandled"));
}
}
