#pragma once
#include "client/events/Callbacks.h"
#include "engine/object/Str.h"
#include <algorithm>
#include <vector>

template<class... Args> using GameAction = CallBack<Args...>;
template<class Result, class... Args> using GameFunction = CallBackR<Result, Args...>;

/// One object of a class, made by the first thread that asks and kept until the program ends.
template<class T> class LSingleton {
public:
    static T& Instance() {
        static T* const instance = new T;
        return *instance;
    }
};

/// Small things that the bundle module does often.
class FrameworkExtension {
public:
    static std::string TrimSpace(std::string_view str) {
        std::string trimmed(str);
        std::erase(trimmed, ' ');
        return trimmed;
    }
    // Whatever the case.
    static bool StartsWith_S(std::string_view str, std::string_view val) { return Lower(str).starts_with(Lower(val)); }
    static bool EndsWith_S(std::string_view str, std::string_view val) { return Lower(str).ends_with(Lower(val)); }
    static bool EndsWith_S(std::string_view str, char val) { return str.ends_with(val); }
    static bool IsDirPath(std::string_view str) { return str.ends_with('/'); }

    /// False when it is there already.
    template<class T> static bool TryAdd(std::vector<T>& list, const T& t) {
        if (std::ranges::find(list, t) != list.end()) return false;
        list.push_back(t);
        return true;
    }
    template<class Map> static auto ValueToArray_Ex(const Map& dict) {
        std::vector<typename Map::mapped_type> values;
        for (const auto& [key, value] : dict) values.push_back(value);
        return values;
    }
    template<class... Args>
    static void CallAction(const GameAction<Args...>& action, std::type_identity_t<Args>... args) {
        action(args...);
    }
    /// The result's default when there is nothing to call.
    template<class Result, class... Args>
    static Result CallFunction(const GameFunction<Result, Args...>& function, std::type_identity_t<Args>... args) {
        return function ? function(args...) : Result();
    }
};
