#pragma once
#include "engine/object/Describe.h"
#include <functional>
#include <string>
#include <variant>
#include <vector>

namespace Behavior {
enum class ParamType { OP_INT, OP_FLOAT, OP_DOUBLE, OP_BOOLEAN, OP_FUNC, OP_PLAYER };
DESCRIBE_ENUM(ParamType, OP_INT, OP_FLOAT, OP_DOUBLE, OP_BOOLEAN, OP_FUNC, OP_PLAYER)

/// How a parameter is held against something. These are flags; of several the lowest counts.
enum class ConditionType {
    OP_NONE = 0,
    OP_LESS = 1,
    OP_LESSEQUALS = 2,
    OP_EQUALS = 4,
    OP_GREATER = 8,
    OP_GREATEREQUALS = 16,
    OP_NOTEQUALS = 32,
    OP_FUNC = 64
};

struct ParamObject;
/// Decides by itself.
using FuncParamHandler = std::function<bool(const std::vector<ParamObject>& objs)>;
/// A player to try machines with.
struct TestA {
    int Hp = 100;
};

/// What a parameter holds or is held against. First comes nothing, then a kind for each `ParamType`.
struct ParamObject : std::variant<std::monostate, int, float, double, bool, FuncParamHandler, TestA, std::string,
                                  std::vector<ParamObject>> {
    using variant::variant;
    /// Zero, false or nothing, as a parameter begins.
    static ParamObject FirstOf(ParamType type);
    bool Is(ParamType type) const { return index() == static_cast<size_t>(type) + 1; }
    std::string ToString() const;
};
/// Whole numbers are rounded, halves to even; texts are read. Throws for what is no such number.
template<class T> T ToNumber(const ParamObject& from);

/// Something that conditions ask about. Each kind of condition understands one of the classes below.
struct Param {
    virtual ~Param() = default;

    std::string Name;
    ParamType Type;
    ParamObject Value;

    bool CheckValue(const ParamObject& value) const { return Type == ParamType::OP_FUNC || value.Is(Type); }
    std::string ToString() const;
    /// All that may be asked about such a parameter.
    static ConditionType GetConditionTypeByParamType(ParamType type);

protected:
    Param(std::string name, ParamType type, ParamObject value)
        : Name(std::move(name)), Type(type), Value(std::move(value)) {}
};

struct ParamValue : Param {
    /// Any kind of number.
    explicit ParamValue(std::string name, ParamType type = ParamType::OP_INT);
};
struct ParamBoolean : Param {
    explicit ParamBoolean(std::string name) : Param(std::move(name), ParamType::OP_BOOLEAN, false) {}
};
struct ParamFunc : Param {
    ParamFunc(std::string name, FuncParamHandler func) : Param(std::move(name), ParamType::OP_FUNC, std::move(func)) {}
};
struct ParamPlayer : Param {
    ParamPlayer(std::string name, TestA player) : Param(std::move(name), ParamType::OP_PLAYER, player) {}
};
}
