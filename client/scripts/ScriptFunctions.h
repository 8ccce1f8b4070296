#pragma once
#include "client/scripts/LuaEntry.h"

/// A function that scripts may call: any callable whose arguments and result are plain data. What it throws becomes the
/// script's error. One that takes a `Value::List` gets all arguments as they came.
///
/// Where it takes a `CallBack`, a script gives the name of a function of its own. It does the same to hear a `Signal`:
/// a function that returns one is offered as it is.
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
    template<class... Args, class... Keys> static Call Wrap(std::function<Signal<Args...>&(Keys...)> signal) {
        return Wrap(std::function([signal](std::remove_cvref_t<Keys>... keys, const std::string& function) {
            LuaEntry::Listen(signal(keys...), function);
        }));
    }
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

template<class... Args> void ReadValue(const Value& function, Handler<Args...>& to) {
    to = LuaEntry::Function<Args...>(ReadAs<std::string>(function));
}

/// What scripts may call under one name. Scripts can reach the game in no other way.
class ScriptFunctions {
public:
    /// Several may add to one name.
    ScriptFunctions(std::string name, std::vector<ScriptFunction> functions);

    static const std::vector<std::pair<std::string, std::vector<ScriptFunction>>>& All();
};

/// Lets scripts call functions of a class. Stands in a source file, beside what they belong to:
///
///     SCRIPT_FUNCTIONS(GameNetCommand, ConnectToServerNew, DisConnected)
///
/// A script then writes `GameNetCommand.DisConnected()`. Overloaded functions, and such as scripts know by another
/// name, stand in a list of their own:
///
///     const ScriptFunctions s_functions{"UIManager", {{"CloseAllUI", [] { UIManager::CloseAllUI(); }}}};
#define SCRIPT_FUNCTIONS(Class, ...) \
    const ScriptFunctions s_functionsOf##Class{#Class, {DESCRIBE_EACH(SCRIPT_FUNCTION, Class, __VA_ARGS__)}};
#define SCRIPT_FUNCTION(Class, function) {#function, Class::function},
