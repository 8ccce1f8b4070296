#pragma once
#include "engine/object/Value.h"

/// JSON as the platform's bridge, stored objects and recorded input have it: enumerations as numbers, the bare word
/// undefined for what has no value, and ASCII only.
class Serializer {
public:
    static constexpr JsonStyle Style{.ascii = true, .nothing = "undefined"};

    template<class T> static std::string Serialize(const T& value) {
        return WriteJson(ToValue(value, EnumsAs::Numbers), Style);
    }
};

/// Reads such texts, and those that leave out what has no value. What a text does not say keeps its default.
class Deserializer {
public:
    template<class T> static T Deserialize(std::string_view text) {
        T object{};
        if (const Value data = WithoutNone(ParseJson(text, BareWords::ReadAsNone)); !data.IsNone()) Read(data, object);
        return object;
    }
};
