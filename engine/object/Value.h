#pragma once
#include "engine/object/Describe.h"
#include "engine/object/Str.h"
#include <cstdint>
#include <map>
#include <memory>
#include <stdexcept>
#include <string>
#include <unordered_map>
#include <utility>
#include <variant>
#include <vector>

/// A reading that found something else than it expected; says where.
struct ValueError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// A tree of plain data as it stands in a JSON or YAML text: nothing, truth, number, text, list or map. Maps keep the
/// order of their members.
class Value {
public:
    using List = std::vector<Value>;
    using Map = std::vector<std::pair<std::string, Value>>;

    Value() = default;
    Value(bool value) : m_data(value) {}
    template<std::integral T> Value(T value) : m_data(static_cast<int64_t>(value)) {}
    Value(uint64_t value) : m_data(value) {}
    Value(float value) : m_data(value) {}
    Value(double value) : m_data(value) {}
    Value(std::string text) : m_data(std::move(text)) {}
    Value(std::string_view text) : m_data(std::string(text)) {}
    Value(const char* text) : m_data(std::string(text)) {}
    Value(List list) : m_data(std::move(list)) {}
    Value(Map map) : m_data(std::move(map)) {}

    bool IsNone() const { return m_data.index() == 0; }
    bool IsText() const { return std::holds_alternative<std::string>(m_data); }
    bool IsList() const { return std::holds_alternative<List>(m_data); }
    bool IsMap() const { return std::holds_alternative<Map>(m_data); }
    /// Null, or a text, a list or a map with nothing in it.
    bool IsEmpty() const;
    template<class T> const T* As() const { return std::get_if<T>(&m_data); }
    template<class T> T* As() { return std::get_if<T>(&m_data); }

    /// The entries of a list, or an error that names the line.
    const List& Items() const&;
    const Map& Members() const&;
    // A value that is about to go gives them away, so that a loop over them is safe.
    List Items() && { return std::as_const(*this).Items(); }
    Map Members() && { return std::as_const(*this).Members(); }
    /// The member of that name, or null.
    const Value* Find(std::string_view name) const;
    const Value& operator[](std::string_view name) const; // throws when it is missing
    /// Puts the member in, or changes it where it stands; a none becomes a map.
    void Set(std::string_view name, Value value);
    void Push(Value value);

    /// A short name of what this is, for error texts.
    std::string Say() const;
    /// "file:line: ", or nothing when it comes from nowhere.
    std::string Where() const;
    [[noreturn]] void Fail(std::string_view expected) const;

    bool operator==(const Value& other) const { return m_data == other.m_data; }

    /// The text that it was read from, and the line there; 0 when it comes from nowhere.
    const char* source = "";
    int line = 0;

private:
    // Floats keep their own kind: they print shorter than doubles of the same value.
    std::variant<std::monostate, bool, int64_t, uint64_t, float, double, std::string, List, Map> m_data;
};

/// How a JSON text looks.
struct JsonStyle {
    int indent = -1;                   // below 0 all stands on a single line
    bool ascii = false;                // other characters are written as \u escapes
    std::string_view nothing = "null"; // what stands for no value
    size_t most = std::string::npos;   // about how many bytes are written; the rest is left out, as for the log
};

/// JSON text to data and back; numbers print so that they read back the same. Some writers put bare words such as
/// undefined where they have no value: those are refused, or read as none. A text with more values than that throws:
/// each takes some sixty bytes, also where the text has two. The usual limit is far above all texts of the game.
enum class BareWords { Refuse, ReadAsNone };
Value ParseJson(std::string_view text, BareWords words = BareWords::Refuse, size_t mostValues = 300'000);
std::string WriteJson(const Value& value, const JsonStyle& style = {});
/// YAML text to data and back. `source` names it in error texts.
Value ParseYaml(std::string_view text, std::string_view source);
std::string WriteYaml(const Value& value);

/// The same data without the members and entries that are none.
Value WithoutNone(Value value);

// Between data and C++ types. Described structs go by their field lists; a type may have functions of its own:
// `void ReadValue(const Value&, T&)` and `Value MakeValue(const T&)`.

template<class T> struct IsMapLike : std::false_type {};
template<class K, class V, class... More> struct IsMapLike<std::map<K, V, More...>> : std::true_type {};
template<class K, class V, class... More> struct IsMapLike<std::unordered_map<K, V, More...>> : std::true_type {};
template<class V> struct IsMapLike<std::vector<std::pair<std::string, V>>> : std::true_type {};

enum class EnumsAs { Names, Numbers };

template<class T> void Read(const Value& from, T& to);
template<class T> T ReadAs(const Value& from) {
    T value{};
    Read(from, value);
    return value;
}
template<class T> Value ToValue(const T& from, EnumsAs enums = EnumsAs::Names);

template<class T>
concept ReadsItself = requires(const Value& value, T& object) {
    ReadValue(value, object);
};
template<class T>
concept WritesItself = requires(const T& object) {
    { MakeValue(object) } -> std::convertible_to<Value>;
};

namespace detail {
template<class T> T ReadNumber(const Value& from) {
    const auto whole = [&from](auto number) {
        if constexpr (std::is_integral_v<T>)
            if (!std::in_range<T>(number)) from.Fail("a smaller number");
        return static_cast<T>(number);
    };
    if (const bool* truth = from.As<bool>()) return static_cast<T>(*truth);
    if (const int64_t* number = from.As<int64_t>()) return whole(*number);
    if (const uint64_t* number = from.As<uint64_t>()) return whole(*number);
    const double* real = from.As<double>();
    const float* single = from.As<float>();
    if (real || single) {
        const double number = real ? *real : *single;
        if constexpr (std::is_integral_v<T>)
            if (!(number >= -9.2e18 && number <= 9.2e18) || !std::in_range<T>(static_cast<int64_t>(number)))
                from.Fail("a whole number");
        return static_cast<T>(number);
    }
    if (const std::string* text = from.As<std::string>())
        if (const std::optional<T> number = ParseNumber<T>(*text)) return *number;
    from.Fail(std::is_integral_v<T> ? "a whole number" : "a number");
}

/// Programs differ in what they write for a part that has no value: null, "", [] or {}. Whatever can't be empty keeps
/// its default then.
template<class T> void ReadPart(const Value& from, T& to) {
    constexpr bool isFree = ReadsItself<T> || std::is_same_v<T, Value> || requires { to.has_value(); };
    if (isFree || !from.IsEmpty()) return Read(from, to);
    if constexpr (requires { to.clear(); }) to.clear();
}
}

template<class T> void Read(const Value& from, T& to) {
    if constexpr (ReadsItself<T>) {
        ReadValue(from, to);
    } else if constexpr (std::is_same_v<T, Value>) {
        to = from;
    } else if constexpr (std::is_same_v<T, bool>) {
        if (const std::string* text = from.As<std::string>(); text && !ParseNumber<int>(*text)) {
            if (*text != "true" && *text != "false" && *text != "True" && *text != "False") from.Fail("true or false");
            to = *text == "true" || *text == "True";
        } else {
            to = detail::ReadNumber<int>(from) != 0;
        }
    } else if constexpr (std::is_arithmetic_v<T>) {
        to = detail::ReadNumber<T>(from);
    } else if constexpr (std::is_enum_v<T>) {
        if constexpr (DescribedEnum<T>) {
            if (const std::string* text = from.As<std::string>()) {
                if (const std::optional<T> member = EnumByName<T>(*text)) {
                    to = *member;
                    return;
                }
                if (!ParseNumber<std::underlying_type_t<T>>(*text))
                    from.Fail("one of " +
                              Joined(DescribeEnum(T{}), ", ", [](const auto& known) { return known.first; }));
            }
        }
        to = static_cast<T>(detail::ReadNumber<std::underlying_type_t<T>>(from));
    } else if constexpr (std::is_same_v<T, std::string>) {
        if (const std::string* text = from.As<std::string>())
            to = *text;
        else if (from.IsNone())
            to.clear();
        else if (from.IsList() || from.IsMap())
            from.Fail("a text");
        else
            to = WriteJson(from);
    } else if constexpr (IsMapLike<T>::value) {
        to.clear();
        if (from.IsNone()) return;
        const auto add = [&to](const Value& name, const Value& member) {
            std::remove_const_t<typename T::value_type::first_type> key{};
            typename T::value_type::second_type value{};
            Read(name, key);
            detail::ReadPart(member, value);
            if constexpr (requires { typename T::key_type; })
                to.insert_or_assign(std::move(key), std::move(value));
            else
                to.emplace_back(std::move(key), std::move(value));
        };
        if (from.IsList()) // some writers have [{"Key": 1, "Value": 2}, …]
            for (const Value& entry : from.Items()) add(entry["Key"], entry["Value"]);
        else
            for (const auto& [name, member] : from.Members()) add(name, member);
    } else if constexpr (requires { to.has_value(); }) { // optional
        if (from.IsNone())
            to.reset();
        else
            Read(from, to.emplace());
    } else if constexpr (Described<T>) {
        for (const auto& member : from.Members())
            EachField(to, [&](std::string_view field, auto& value) {
                if (field == member.first) detail::ReadPart(member.second, value);
            });
    } else if constexpr (requires { to.push_back(std::declval<typename T::value_type>()); }) {
        to.clear();
        if (from.IsNone()) return;
        to.resize(from.Items().size());
        size_t i = 0;
        for (const Value& item : from.Items()) {
            if constexpr (std::is_same_v<T, std::vector<bool>>) {
                bool value = false;
                detail::ReadPart(item, value);
                to[i++] = value;
            } else {
                detail::ReadPart(item, to[i++]);
            }
        }
    } else if constexpr (requires { std::tuple_size<T>::value; }) { // array
        if (from.Items().size() != to.size()) from.Fail(Str(to.size(), " values"));
        for (size_t i = 0; i < to.size(); ++i) Read(from.Items()[i], to[i]);
    } else {
        static_assert(Described<T>, "this type has no field list: add DESCRIBE beside it");
    }
}

template<class T> Value ToValue(const T& from, EnumsAs enums) {
    if constexpr (WritesItself<T>) {
        return MakeValue(from);
    } else if constexpr (std::is_same_v<T, Value>) {
        return from;
    } else if constexpr (std::is_enum_v<T>) {
        if constexpr (DescribedEnum<T>)
            if (const std::string_view name = EnumName(from); enums == EnumsAs::Names && !name.empty()) return name;
        return static_cast<std::underlying_type_t<T>>(from);
    } else if constexpr (std::is_constructible_v<Value, const T&>) {
        return Value(from);
    } else if constexpr (IsMapLike<T>::value) {
        Value::Map map;
        for (const auto& [name, value] : from) map.emplace_back(Str(name), ToValue(value, enums));
        return map;
    } else if constexpr (requires { from.has_value(); }) {
        return from ? ToValue(*from, enums) : Value();
    } else if constexpr (Described<T>) {
        Value::Map map;
        EachField(from,
                  [&](std::string_view name, const auto& value) { map.emplace_back(name, ToValue(value, enums)); });
        return map;
    } else {
        Value::List list;
        for (const auto& item : from) list.push_back(ToValue(static_cast<const typename T::value_type&>(item), enums));
        return list;
    }
}
