#pragma once
#include "engine/object/Str.h"
#include "engine/object/TypeName.h"
#include <vector>

namespace VeskRemoteConsole {

template<class T> inline constexpr bool IsVector = false;
template<class T> inline constexpr bool IsVector<std::vector<T>> = true;

/// What a tool sees as the type of a value: "string", "bool", "int32", "float", "string[]", or the class's name.
template<class T> std::string ConsoleTypeName() {
    if constexpr (std::is_convertible_v<const T&, std::string_view>)
        return "string";
    else if constexpr (IsVector<T>)
        return ConsoleTypeName<typename T::value_type>() + "[]";
    else if constexpr (std::is_integral_v<T> && !std::is_same_v<T, bool>)
        return Str(std::is_signed_v<T> ? "int" : "uint", 8 * sizeof(T));
    else
        return TypeName<T>();
}
}
