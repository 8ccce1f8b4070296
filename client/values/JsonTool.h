#pragma once
#include "engine/object/Log.h"
#include "engine/object/Value.h"
#include <algorithm>

/// JSON whose member values are texts that hold JSON themselves: the form of record files and JSON configs.
class JsonTool {
public:
    template<class T> static std::string Object2Json(const T& value) {
        return WriteJson(ToValue(value, EnumsAs::Numbers));
    }
    template<class T> static T Json2Object(std::string_view text) {
        T object{};
        if (const Value data = ParseJson(text, BareWords::ReadAsNone); !data.IsNone()) Read(data, object);
        return object;
    }

    /// In the text's order.
    template<class T> using Dictionary = std::vector<std::pair<std::string, T>>;
    /// The value, or null.
    static auto* Find(auto& dictionary, std::string_view key) {
        const auto found = std::ranges::find_if(dictionary, [key](const auto& entry) { return entry.first == key; });
        return found == dictionary.end() ? nullptr : &found->second;
    }
    template<class T> static std::string Dictionary2Json(const Dictionary<T>& dictionary) {
        Value::Map members;
        for (const auto& [key, value] : dictionary) members.emplace_back(key, Object2Json(value));
        return WriteJson(members);
    }
    /// Empty for a text that is no JSON object; a broken value throws.
    template<class T> static Dictionary<T> Json2Dictionary(std::string_view text) {
        Dictionary<T> dictionary;
        const Value data = Parse(text);
        if (data.IsMap())
            for (const auto& [key, value] : data.Members()) dictionary.emplace_back(key, Inner<T>(value));
        return dictionary;
    }

    template<class T> static std::string List2Json(const std::vector<T>& list) {
        Value::List items;
        for (const T& value : list) items.push_back(Object2Json(value));
        return WriteJson(items);
    }
    template<class T> static std::vector<T> Json2List(std::string_view text) {
        std::vector<T> list;
        const Value data = Parse(text);
        if (data.IsList())
            for (const Value& value : data.Items()) list.push_back(Inner<T>(value));
        return list;
    }

private:
    static Value Parse(std::string_view text) {
        try {
            if (!text.empty()) return ParseJson(text, BareWords::ReadAsNone);
        } catch (const std::exception& failure) {
            Log::Error("this is no JSON: ", failure.what());
        }
        return {};
    }
    template<class T> static T Inner(const Value& value) {
        const std::string* text = value.As<std::string>();
        return Json2Object<T>(text ? *text : WriteJson(value));
    }
};
