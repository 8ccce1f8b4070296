#pragma once
#include "engine/object/Math.h"
#include "engine/object/Value.h"

/// What a cell of the client's own tables, records and configs holds. The numbers stand in stored records.
enum class FieldType : int32_t {
    String = 0,
    Bool = 1,
    Int = 2,
    Float = 3,
    Vector2 = 4,
    Vector3 = 5,
    Color = 6,
    Enum = 7,
    StringArray = 8,
    IntArray = 9,
    FloatArray = 10,
    BoolArray = 11,
    Vector2Array = 12,
    Vector3Array = 13
};
DESCRIBE_ENUM(FieldType, String, Bool, Int, Float, Vector2, Vector3, Color, Enum, StringArray, IntArray, FloatArray,
              BoolArray, Vector2Array, Vector3Array)

/// The kind of cell for a C++ type; other types have none.
template<class T> inline constexpr std::optional<FieldType> FieldTypeOf = std::nullopt;
template<> inline constexpr std::optional<FieldType> FieldTypeOf<std::string> = FieldType::String;
template<> inline constexpr std::optional<FieldType> FieldTypeOf<bool> = FieldType::Bool;
template<> inline constexpr std::optional<FieldType> FieldTypeOf<int32_t> = FieldType::Int;
template<> inline constexpr std::optional<FieldType> FieldTypeOf<float> = FieldType::Float;
template<> inline constexpr std::optional<FieldType> FieldTypeOf<Vec2> = FieldType::Vector2;
template<> inline constexpr std::optional<FieldType> FieldTypeOf<Vec3> = FieldType::Vector3;
template<> inline constexpr std::optional<FieldType> FieldTypeOf<Color> = FieldType::Color;
template<> inline constexpr std::optional<FieldType> FieldTypeOf<std::vector<std::string>> = FieldType::StringArray;
template<> inline constexpr std::optional<FieldType> FieldTypeOf<std::vector<int32_t>> = FieldType::IntArray;
template<> inline constexpr std::optional<FieldType> FieldTypeOf<std::vector<float>> = FieldType::FloatArray;
template<> inline constexpr std::optional<FieldType> FieldTypeOf<std::vector<bool>> = FieldType::BoolArray;
template<> inline constexpr std::optional<FieldType> FieldTypeOf<std::vector<Vec2>> = FieldType::Vector2Array;
template<> inline constexpr std::optional<FieldType> FieldTypeOf<std::vector<Vec3>> = FieldType::Vector3Array;
template<class T>
concept CellValue = FieldTypeOf<T>
.has_value();
/// A cell that holds one value, not a list.
template<class T>
concept SingleValue = CellValue<T> && FieldTypeOf<T> < FieldType::StringArray;

/// The texts of such cells. Elements of an array are parted by '|', components of a vector or colour by ','. The word
/// null, in any case, is a text without a value; "null", "Null", "NULL" and "None" are arrays without elements, though
/// not for whole numbers.
class ParseTool {
public:
    /// The value that the whole text spells; anything else throws.
    template<CellValue T> static T Get(std::string_view text) {
        T value{};
        Parse(text, value);
        return value;
    }

    static std::string Text(std::string_view value) { return std::string(value); }
    static std::string Text(const char* value) { return value; }
    static std::string Text(bool value) { return value ? "True" : "False"; }
    static std::string Text(int32_t value) { return Str(value); }
    static std::string Text(float value) { return Str(value); }
    static std::string Text(Vec2 value);
    static std::string Text(Vec3 value);
    static std::string Text(Color value);
    template<class T> static std::string Text(const std::vector<T>& list) {
        return Joined(list, "|", [](const T& entry) { return Text(entry); });
    }

    /// Arrays of arrays: '|' parts the outermost level, then each of `splits` one more. Vectors are lists of numbers;
    /// a text without a value is none, and is left out when it is written.
    static Value String2Array(FieldType type, std::string_view text, std::string_view splits = "");
    static std::string ArrayObject2String(const Value& array, std::string_view splits = "");

private:
    static void Parse(std::string_view text, std::string& value);
    static void Parse(std::string_view text, bool& value);
    static void Parse(std::string_view text, int32_t& value);
    static void Parse(std::string_view text, float& value);
    static void Parse(std::string_view text, Vec2& value);
    static void Parse(std::string_view text, Vec3& value);
    static void Parse(std::string_view text, Color& value);
    template<class T> static void Parse(std::string_view text, std::vector<T>& list) {
        if (text.empty() || (!std::is_same_v<T, int32_t> && IsNullWord(text))) return;
        for (std::string_view piece : Split(text, '|')) {
            if constexpr (std::is_same_v<T, std::string>)
                list.emplace_back(piece);
            else
                list.push_back(Get<T>(piece));
        }
    }
    static bool IsNullWord(std::string_view text);
    static std::vector<std::string_view> Split(std::string_view text, char mark);
};
