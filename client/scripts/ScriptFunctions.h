#pragma once
#include "engine/object/Value.h"
#include <functional>

/// A function that scripts may call: any callable whose arguments and result are plain data. What it throws becomes the
/// script's error. One that takes a `Value::List` gets all arguments as they came.
class ScriptFunction {
public:
    template<class F>
    ScriptFunction(std::string name, F function)
        : name(std::move(name)), call(Wrap(std::function(std::move(function)))) {}

    std::string name;
    std::function<Value(const Value::List& arguments)> call;

private:
    using Call = decltype(call);
    static Call Wrap(std::function<Value(const Value::List&)> function) { return function; }
    template<class Result, class... Args> static Call Wrap(std::function<Result(Args...)> function) {
        return
            [function](const Value::List& given) { return Apply(function, given, std::index_sequence_for<Args...>()); };
    }
    template<class Result, class... Args, size_t... Index>
    static Value Apply(const std::function<Result(Args...)>& function, const Value::List& given,
                       std::index_sequence<Index...>) {
        std::tuple<std::remove_cvref_t<Args>...> arguments;
        (Read(Index < given.size() ? given[Index] : Value(), std::get<Index>(arguments)), ...);
        if constexpr (std::is_void_v<Result>)
            return function(std::get<Index>(arguments)...), Value();
        else
            return ToValue(function(std::get<Index>(arguments)...));
    }
};

/// What scripts may call under one name, said once in a source file, beside what it belongs to:
///
///     const ScriptFunctions s_functions{"GameNetCommand", {{"DisConnected", GameNetCommand::DisConnected}}};
///
/// A script then writes `GameNetCommand.DisConnected()`. Scripts can reach the game in no other way.
class ScriptFunctions {
public:
    /// Several may add to one name.
    ScriptFunctions(std::string name, std::vector<ScriptFunction> functions);

    static const std::vector<std::pair<std::string, std::vector<ScriptFunction>>>& All();
};
