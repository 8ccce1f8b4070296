#include "engine/object/TypeName.h"
#include <cstdlib>
#include <cxxabi.h>
#include <memory>

std::string ReadableTypeName(const char* mangled) {
    int status = 0;
    const std::unique_ptr<char, void (*)(void*)> readable(abi::__cxa_demangle(mangled, nullptr, nullptr, &status),
                                                          std::free);
    std::string name = status == 0 ? readable.get() : mangled;
    constexpr std::string_view unnamed = "(anonymous namespace)::";
    for (size_t at; (at = name.find(unnamed)) != std::string::npos;) name.erase(at, unnamed.size());
    return name;
}
