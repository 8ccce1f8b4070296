/*
 * Reads JSON into C++ types and writes it through JsonUtils. FromJson wraps Parse, which turns the
 * text into a Value and hands it to Convert; that picks its branch from the type at compile time
 * and calls itself for members, keys and items. Numbers, and booleans not given as text, go
 * through ConvertNumber. A misfit at any depth throws, so a half-filled object doesn't come back:
 * Parse lets the exception through, FromJson logs it and returns none.
 */
#pragma once
#include "client/values/JsonUtils.h"
#include "client/values/Secrets.h"
#include "engine/object/TypeName.h"
#include <cmath>

/// JSON as the remote console speaks it. It minds types more than the others do: an enumeration is known by its exact
/// name only, a number must fit, and one value that doesn't fails the whole text. Null is the type's own nothing, and
/// is left out of lists.
class SimpleJsonUtils {
public:
    template<class T> static std::string ToJson(const T& value) { return JsonUtils::ToJson(value); }
    /// None for null, and, after a log line, for a text that doesn't spell a `T`.
    template<class T> static std::optional<T> FromJson(std::string_view text) {
        try {
            return Parse<T>(text);
        } catch (const std::exception& failure) {
            Log::Error("Json:", MaskSecrets(std::string(text)), "\n", failure.what());
            return std::nullopt;
        }
    }
    /// The same, but throws.
    template<class T> static std::optional<T> Parse(std::string_view text) {
        const Value data = ParseJson(text);
        return data.IsNone() ? std::nullopt : std::optional(Convert<T>(data));
    }

private:
    // The log line names the type and value at the very spot, which the outer handler no longer
    // knows.
    template<class T> [[noreturn]] static void Fail(const Value& from) {
        Log::Error("无法转换类型， type：", TypeName<T>(), "  valueType: ", from.Say());
        from.Fail(TypeName<T>());
    }

    template<class T> static T Convert(const Value& from) {
        // A null member therefore overwrites the field with its type's empty value, whereas a
        // missing member keeps the default of the object.
        if (from.IsNone()) return T{};
        if constexpr (std::is_enum_v<T>) {
            const std::string* const name = from.As<std::string>();
            const std::optional<T> member = name ? EnumByName<T>(*name) : std::nullopt;
            // A number has no name here and throws, even if a member has that value.
            return member ? *member : throw ValueError(Str("no ", TypeName<T>(), ": ", from.Say()));
        } else if constexpr (std::is_same_v<T, bool>) {
            if (const std::string* const text = from.As<std::string>()) {
                const std::string word = Lower(*text);
                // Case doesn't matter, but other words fail. The comma gives the call to Fail a
                // bool value, as the expression needs one.
                return word == "true" || (word != "false" && (Fail<T>(from), false));
            }
            // Read as a double so that 0.5 counts as true; as a whole number it would be rounded
            // to 0.
            return ConvertNumber<double>(from) != 0;
        } else if constexpr (std::is_arithmetic_v<T>) {
            return ConvertNumber<T>(from);
        } else if constexpr (std::is_same_v<T, std::string>) {
            if (from.IsList() || from.IsMap()) Fail<T>(from);
            if (const bool* const truth = from.As<bool>()) return *truth ? "True" : "False";
            return from.IsText() ? *from.As<std::string>() : WriteJson(from);
        } else if constexpr (IsMapLike<T>::value) {
            T map;
            // Anything but an object gives an empty map and no failure. Lists below treat their
            // input alike.
            if (!from.IsMap()) return map;
            // Names are converted to the key type too, so different names can meet: for bool keys
            // "true" and "TRUE" are the same, and that throws.
            for (const auto& [name, value] : from.Members())
                if (!map.emplace(Convert<typename T::key_type>(name), Convert<typename T::mapped_type>(value)).second)
                    throw ValueError(Str("the key ", name, " stands there twice"));
            return map;
        } else if constexpr (Described<T>) {
            T object{};
            // Names must match exactly. A member without a field is passed over.
            for (const auto& member : from.Members())
                EachField(object, [&](std::string_view name, auto& field) {
                    if (name == member.first) field = Convert<std::remove_reference_t<decltype(field)>>(member.second);
                });
            return object;
        } else {
            T list;
            if (!from.IsList()) return list;
            // Nulls are dropped, so later items move up: [1,null,3] gives two.
            for (const Value& item : from.Items())
                if (!item.IsNone()) list.push_back(Convert<typename T::value_type>(item));
            return list;
        }
    }

    template<class T> static T ConvertNumber(const Value& from) {
        const auto fit = [&](auto number) -> T {
            if constexpr (std::is_integral_v<T>) {
                if constexpr (std::is_floating_point_v<decltype(number)>) {
                    const double whole = std::nearbyint(number); // halves go to the even neighbour
                    // The bound lies just under the limit of int64_t, so the cast is defined; then
                    // the target type's own range is checked. NaN fails the negated comparison.
                    // 300.0 doesn't fit a uint8_t.
                    if (!(std::abs(whole) < 9.2e18) || !std::in_range<T>(static_cast<int64_t>(whole))) Fail<T>(from);
                    return static_cast<T>(whole);
                } else {
                    if (!std::in_range<T>(number)) Fail<T>(from);
                }
            }
            return static_cast<T>(number);
        };
        if (const bool* const truth = from.As<bool>()) return *truth;
        // Whole numbers are taken as such and not by way of a double, which would lose digits of
        // large ones.
        if (const auto* const number = from.As<int64_t>()) return fit(*number);
        if (const auto* const number = from.As<uint64_t>()) return fit(*number);
        if (const auto* const number = from.As<double>()) return fit(*number);
        const std::string* const text = from.As<std::string>();
        const std::optional<T> number = text ? ParseNumber<T>(*text) : std::nullopt;
        return number ? *number : (Fail<T>(from), T{});
    }
};
