#pragma once
#include "engine/object/Value.h"

/// YAML texts of values, and JSON turned into YAML and back.
class YamlUtils {
public:
    template<class T> static std::string ToYaml(const T& value) { return WriteYaml(WithoutNone(ToValue(value))); }
    /// None for an empty text.
    template<class T> static std::optional<T> FromYaml(std::string_view text) {
        if (text.empty()) return std::nullopt;
        std::optional<T> object(std::in_place);
        Read(ParseYaml(text, "yaml"), *object);
        return object;
    }
    static std::string Json2Yaml(std::string_view text) { return WriteYaml(ParseJson(text)); }
    static std::string Yaml2Json(std::string_view text) { return WriteJson(ParseYaml(text, "yaml")); }
};
