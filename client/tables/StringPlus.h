#pragma once
#include "engine/object/Math.h"
#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

class Sprite;

/// The cells of config tables: texts to values and back. A cell that spells no value of its kind reads as zero, and a
/// zero is written as an empty cell. Parts of a vector are joined by '~', elements of a list by '&', the lists of a
/// dictionary by '|'.
class StringPlus {
public:
    /// For int32_t, uint32_t, int64_t, float, double, bool, text, Vec2, Vec3, Quat and Color. A vector with too few
    /// parts is zero, such a colour white.
    template<class T> static T TByString(std::string_view cell);

    static std::string StringByT(int32_t value) { return StringByT(int64_t{value}); }
    static std::string StringByT(uint32_t value) { return StringByT(int64_t{value}); }
    static std::string StringByT(int64_t value);
    static std::string StringByT(float value);
    static std::string StringByT(double value);
    static std::string StringByT(bool value) { return value ? "True" : "False"; }
    static std::string StringByT(const std::string& value) { return value; }
    static std::string StringByT(const Vec2& value);
    static std::string StringByT(const Vec3& value);
    static std::string StringByT(const Quat& value);
    /// Opaque black is an empty cell.
    static std::string StringByT(const Color& value);
    /// A picture can't be written back.
    static std::string StringByT(const std::shared_ptr<Sprite>&) { return {}; }

    /// An empty cell has no elements; in any other, empty parts count: "1&2&" has three.
    template<class T> static std::vector<T> ListByString(std::string_view cell) {
        std::vector<T> list;
        if (cell.empty()) return list;
        for (std::string_view part : SplitDelimiter('&', cell)) list.push_back(TByString<T>(part));
        return list;
    }
    template<class T> static std::string StringByList(const std::vector<T>& list) {
        std::vector<std::string> parts;
        for (const T& element : list) parts.push_back(StringByT(element));
        return Join('&', parts);
    }

    /// Lists by their place in the cell, from 0.
    template<class T> static std::map<int, std::vector<T>> DictionaryByString(std::string_view cell) {
        std::map<int, std::vector<T>> lists;
        if (cell.empty()) return lists;
        for (std::string_view part : SplitDelimiter('|', cell)) lists.emplace(lists.size(), ListByString<T>(part));
        return lists;
    }
    /// Throws unless the keys are 0, 1, 2 …
    template<class T> static std::string StringByDictionary(const std::map<int, std::vector<T>>& lists) {
        std::vector<std::string> parts;
        for (size_t i = 0; i < lists.size(); ++i) parts.push_back(StringByList(lists.at(static_cast<int>(i))));
        return Join('|', parts);
    }

    // Texts in general; empty parts count.
    static std::vector<std::string_view> SplitDelimiter(char mark, std::string_view text);
    static std::string SpliceDelimiter(char mark, const std::vector<std::string>& parts);
    static std::vector<std::string_view> SplitField(std::string_view text) { return SplitDelimiter('~', text); }
    static std::string SpliceField(const std::vector<std::string>& parts) { return SpliceDelimiter('~', parts); }
    static std::vector<std::string_view> SplitPath(std::string_view path) { return SplitDelimiter('/', path); }
    static std::string Combine(const std::vector<std::string>& names) { return SpliceDelimiter('/', names); }
    /// Without the given characters at both ends.
    static std::string_view Trim(std::string_view text, std::string_view characters = " \t\r\n");
    /// Raises or lowers the ASCII letters among `count` characters from `index` on.
    static std::string ToUp(size_t index, size_t count, std::string text);
    static std::string ToDown(size_t index, size_t count, std::string text);
    /// What stands between outermost pairs of the two marks.
    static std::vector<std::string> SplitValueByBox(std::string_view value, std::string_view head,
                                                    std::string_view end);
    /// The first four bytes as a little-endian float; 0 when there are fewer.
    static float FloatByString2(std::string_view bytes);

private:
    /// Throws when a part holds the mark: it would be read as two.
    static std::string Join(char mark, const std::vector<std::string>& parts);
};
template<> int32_t StringPlus::TByString(std::string_view cell);
template<> uint32_t StringPlus::TByString(std::string_view cell);
template<> int64_t StringPlus::TByString(std::string_view cell);
template<> float StringPlus::TByString(std::string_view cell);
template<> double StringPlus::TByString(std::string_view cell);
template<> bool StringPlus::TByString(std::string_view cell);
template<> std::string StringPlus::TByString(std::string_view cell);
template<> Vec2 StringPlus::TByString(std::string_view cell);
template<> Vec3 StringPlus::TByString(std::string_view cell);
template<> Quat StringPlus::TByString(std::string_view cell);
template<> Color StringPlus::TByString(std::string_view cell);
/// The whole texture of that name; throws when there is none.
template<> std::shared_ptr<Sprite> StringPlus::TByString(std::string_view cell);

/// The same for callers that only know the type they want: a value, a list or a dictionary of lists.
class StringPlusExpand {
public:
    template<class T> static T DataByString(std::string_view text) { return As(text, static_cast<T*>(nullptr)); }
    template<class T> static std::string DataToString(const T& value) { return StringPlus::StringByT(value); }
    template<class T> static std::string DataToString(const std::vector<T>& list) {
        return StringPlus::StringByList(list);
    }
    template<class T> static std::string DataToString(const std::map<int, std::vector<T>>& lists) {
        return StringPlus::StringByDictionary(lists);
    }

private:
    template<class T> static T As(std::string_view text, T*) { return StringPlus::TByString<T>(text); }
    template<class T> static std::vector<T> As(std::string_view text, std::vector<T>*) {
        return StringPlus::ListByString<T>(text);
    }
    template<class T> static std::map<int, std::vector<T>> As(std::string_view text, std::map<int, std::vector<T>>*) {
        return StringPlus::DictionaryByString<T>(text);
    }
};
