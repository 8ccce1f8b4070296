/*
 * Keeps a record as three parallel lists in which one index stands for one entry. Names are
 * searched from the front, so the first of equal names counts.
 */
#include "client/tables/StringPlusData.h"
#include <algorithm>

void StringPlusData::SetData(std::string_view name, std::string_view type, std::string_view value) {
    const size_t entry = std::ranges::find(names, name) - names.begin();
    if (entry == names.size()) {
        names.emplace_back(name);
        // All three lists grow together, so the index is valid for both writes below.
        types.emplace_back();
        values.emplace_back();
    }
    types[entry] = type;
    values[entry] = value;
}

std::string StringPlusData::GetValue(std::string_view name) const {
    const size_t entry = std::ranges::find(names, name) - names.begin();
    return entry < values.size() ? values[entry] : "";
}
std::string StringPlusData::GetType(std::string_view name) const {
    const size_t entry = std::ranges::find(names, name) - names.begin();
    return entry < types.size() ? types[entry] : "";
}
