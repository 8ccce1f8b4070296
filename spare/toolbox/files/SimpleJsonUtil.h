#pragma once
#include "client/values/JsonUtils.h"

/// Reads general JSON like `JsonUtils`, but a member that can't be read is logged and keeps its default, and all others
/// are read.
class SimpleJsonUtil {
public:
    template<class T> static std::string ToJson(const T& value) { return JsonUtils::ToJson(value); }
    template<class T> static std::optional<T> FromJson(std::string_view text) {
        if (text.empty()) return std::nullopt;
        if constexpr (!Described<T>) {
            return JsonUtils::FromJson<T>(text);
        } else {
            const std::optional<Value> data = JsonUtils::FromJson<Value>(text);
            if (!data || !data->IsMap()) return std::nullopt;
            std::optional<T> object(std::in_place);
            EachField(*object, [&](std::string_view name, auto& member) {
                try {
                    if (const Value* found = data->Find(name)) Read(*found, member);
                } catch (const std::exception& failure) {
                    Log::Error("json member ", name, ": ", failure.what());
                }
            });
            return object;
        }
    }
};
