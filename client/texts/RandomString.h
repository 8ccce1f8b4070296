#pragma once
#include "engine/object/Component.h"
#include <map>
#include <optional>

/// Makes texts, such as names, from random words of several lists. A list is a text asset.
class RandomString : public Component {
public:
    /// Throws when a list stands there twice.
    void Init(std::vector<std::string> lists, std::string mark);
    void InitData();
    /// A word of each list, and behind it the entry of `endings` at the same place, unless that is "NoValue". Lists
    /// that aren't loaded give no word; none when no list is.
    std::optional<std::string> GetRandomResult(const std::vector<std::string>& lists,
                                               const std::vector<std::string>& endings = {}) const;

    std::vector<std::string> subStringList;
    std::string splitChar = ",";

private:
    SETTINGS(RandomString, subStringList, splitChar)
    std::map<std::string, std::vector<std::string>> m_subStringsData; // the words, by the name of their list
};
