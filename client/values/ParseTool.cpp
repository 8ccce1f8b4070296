/*
 * Turns the text of table cells into typed values and back. Get in the header picks a Parse
 * overload by type; the numeric ones end in ParseStrictly, and vectors and colours reach it
 * through ParseComponents, one component at a time. String2Array and ArrayObject2String do the
 * same for nested lists whose type is known only at run time, going one separator deeper with each
 * level. Bad input leaves as an exception that quotes the text.
 */
#include "client/values/ParseTool.h"
#include "client/tables/StringPlus.h"
#include <span>

namespace {
// Blanks around the number are allowed. The target is written only after success, so a failure
// leaves it as it was.
template<class Number> void ParseStrictly(std::string_view text, Number& value, std::string_view what) {
    const std::optional<Number> number = ParseNumber<Number>(StringPlus::Trim(text));
    if (!number) throw std::runtime_error(Str("\"", text, "\" is no ", what));
    value = *number;
}
}

std::vector<std::string_view> ParseTool::Split(std::string_view text, char mark) {
    return StringPlus::SplitDelimiter(mark, text);
}

bool ParseTool::IsNullWord(std::string_view text) {
    return text == "null" || text == "Null" || text == "NULL" || text == "None";
}

void ParseTool::Parse(std::string_view text, std::string& value) { value = Lower(text) == "null" ? "" : text; }
void ParseTool::Parse(std::string_view text, int32_t& value) { ParseStrictly(text, value, "whole number"); }
void ParseTool::Parse(std::string_view text, float& value) { ParseStrictly(text, value, "number"); }
void ParseTool::Parse(std::string_view text, bool& value) {
    const std::string word = Lower(StringPlus::Trim(text));
    if (word != "true" && word != "false") throw std::runtime_error(Str("\"", text, "\" is neither true nor false"));
    value = word == "true";
}

namespace {
/// Reads the components one after the other; what is left of the text does not count.
void ParseComponents(std::string_view type, std::string_view text, std::span<const std::string_view> pieces,
                     std::initializer_list<float*> components) {
    // The inner message names just one component, so it is wrapped in one with the type and the
    // whole text.
    try {
        // Keeps the index below within the pieces.
        if (pieces.size() < components.size())
            throw std::runtime_error(Str("there are only ", pieces.size(), " parts"));
        size_t i = 0;
        for (float* component : components) ParseStrictly(pieces[i++], *component, "number");
    } catch (const std::exception& failure) {
        throw std::runtime_error(
            Str("Parse", type, ": Don't convert value to ", type, " value:", text, "\n", failure.what()));
    }
}
}

void ParseTool::Parse(std::string_view text, Vec2& value) {
    ParseComponents("Vector2", text, Split(text, ','), {&value.x, &value.y});
}
void ParseTool::Parse(std::string_view text, Vec3& value) {
    ParseComponents("Vector3", text, Split(text, ','), {&value.x, &value.y, &value.z});
}
void ParseTool::Parse(std::string_view text, Color& value) {
    const std::vector<std::string_view> pieces = Split(text, ',');
    // Set beforehand, because with three components the alpha is not read: "1,0,0" gets an alpha
    // of 1.
    value.a = 1;
    if (pieces.size() > 3)
        ParseComponents("Color", text, pieces, {&value.r, &value.g, &value.b, &value.a});
    else
        ParseComponents("Color", text, pieces, {&value.r, &value.g, &value.b});
}

std::string ParseTool::Text(Vec2 value) { return Str(value.x, ',', value.y); }
std::string ParseTool::Text(Vec3 value) { return Str(value.x, ',', value.y, ',', value.z); }
std::string ParseTool::Text(Color value) { return Str(value.r, ',', value.g, ',', value.b, ',', value.a); }

// With IntArray and "," as `splits`, "1,2|3" becomes [[1,2],[3]]. For vectors `splits` must not
// hold a ',', or their components would be torn apart before they are read.
Value ParseTool::String2Array(FieldType type, std::string_view text, std::string_view splits) {
    const auto element = [type](std::string_view piece) -> Value {
        switch (type) {
        case FieldType::StringArray: return Lower(piece) == "null" ? Value() : Value(piece);
        case FieldType::IntArray: return Get<int32_t>(piece);
        case FieldType::FloatArray: return Get<float>(piece);
        case FieldType::BoolArray: return Get<bool>(piece);
        case FieldType::Vector2Array: return ToValue(Get<Vec2>(piece));
        case FieldType::Vector3Array: return ToValue(Get<Vec3>(piece));
        default: throw std::runtime_error(Str(EnumName(type), " is no array"));
        }
    };
    // A lambda can't name itself, so it receives itself as `self`. `more` holds the marks of the
    // deeper levels; when it is empty, the pieces are elements.
    const auto level = [&](const auto& self, std::string_view part, char mark, std::string_view more) -> Value {
        Value::List list;
        // An empty text is a list without elements, at any level.
        if (!part.empty())
            for (std::string_view piece : Split(part, mark))
                list.push_back(more.empty() ? element(piece) : self(self, piece, more[0], more.substr(1)));
        return list;
    };
    return level(level, Lower(text) == "null" ? "" : text, '|', splits);
}

std::string ParseTool::ArrayObject2String(const Value& array, std::string_view splits) {
    // String2Array reads this word back as an empty list.
    if (array.IsNone()) return "null";
    const auto write = [](const auto& self, const Value& value, std::string_view marks) -> std::string {
        if (const bool* truth = value.As<bool>()) return Text(*truth);
        if (const std::string* text = value.As<std::string>()) return *text;
        if (!value.IsList()) return WriteJson(value);
        const char mark = marks.empty() ? ',' : marks[0]; // below the last level lie vectors
        std::string text;
        bool first = true;
        for (const Value& item : value.Items()) {
            // Skipped before the mark is written, so no empty place remains: none, "a" and "b"
            // give "a|b". Read back, the list is shorter.
            if (item.IsNone()) continue;
            if (!std::exchange(first, false)) text += mark;
            // Drops the mark just used. The minimum matters once none are left, since substr(1) of
            // an empty view throws.
            text += self(self, item, marks.substr(std::min<size_t>(1, marks.size())));
        }
        return text;
    };
    return write(write, array, "|" + std::string(splits));
}
