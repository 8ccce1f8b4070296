#pragma once
#include "engine/object/Log.h"
#include "engine/object/Value.h"

// The JSON texts that the client exchanges. They differ in how they show enumerations, what has no value, and
// characters outside ASCII; each is a few options of the same writer. Field lists (`DESCRIBE`) say what is written: a
// field that is not listed stays out of all of them.

/// General JSON: enumerations by name, nothing written for what has no value.
class JsonUtils {
public:
    template<class T> static std::string ToJson(const T& value) {
        const Value data = WithoutNone(ToValue(value));
        return data.IsNone() ? "" : WriteJson(data);
    }
    /// None, after a log line, for a text that does not spell a `T`. Members without a value keep their defaults.
    template<class T> static std::optional<T> FromJson(std::string_view text) {
        try {
            const Value data = WithoutNone(ParseJson(text));
            if (data.IsNone()) return std::nullopt;
            std::optional<T> object(std::in_place);
            Read(data, *object);
            return object;
        } catch (const std::exception& failure) {
            Log::Error("json:", text, "\n", failure.what());
            return std::nullopt;
        }
    }
};
