#pragma once
#include <string>
#include <typeinfo>

/// The class name as its source spells it.
std::string ReadableTypeName(const char* mangled);
inline std::string TypeName(const std::type_info& type) { return ReadableTypeName(type.name()); }
template<class T> const std::string& TypeName() {
    static const std::string name = TypeName(typeid(T));
    return name;
}
