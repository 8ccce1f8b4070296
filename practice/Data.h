#pragma once
#include "engine/object/Value.h"

namespace practice {
const Value& DataFile(const std::string& name);
/// A file that is no JSON, as it is.
std::string DataText(const std::string& file);

/// What `practice/data/` says: `Data<StaminaRules>("people", "stamina")` is that member of people.json, as a described
/// struct. Read once.
template<class T> const T& Data(const std::string& file, const std::string& member = "") {
    static std::map<std::string, T> known;
    const auto [found, isNew] = known.try_emplace(file + "/" + member);
    if (isNew) Read(member.empty() ? DataFile(file) : DataFile(file)[member], found->second);
    return found->second;
}
}
