#pragma once
#include "engine/object/Describe.h"
#include <map>
#include <stdexcept>
#include <string>
#include <vector>

/// A pair of texts, for data that needs lists of them.
struct KeyValueData {
    std::string key, value;

    static std::map<std::string, std::string> KeyValueDataList2Dictionary(const std::vector<KeyValueData>& list) {
        std::map<std::string, std::string> dictionary;
        for (const auto& [key, value] : list)
            if (!dictionary.emplace(key, value).second)
                throw std::runtime_error("the key " + key + " stands here twice");
        return dictionary;
    }
    static std::vector<KeyValueData> Dictionary2KeyValueDataList(const std::map<std::string, std::string>& dictionary) {
        std::vector<KeyValueData> list;
        for (const auto& [key, value] : dictionary) list.push_back({key, value});
        return list;
    }
};
DESCRIBE(KeyValueData, key, value)
