#pragma once
#include "engine/object/Str.h"
#include <vector>

/// A text with its places {0}, {1} … filled. A place that has no value stays as it is written. Players choose some of
/// the values, so no value can act as a tag: each "<" in it becomes "＜".
std::string FillPlaces(std::string_view text, const std::vector<std::optional<std::string>>& values);

/// `Fill("{0} of {1}", 3, "many")`
template<class... Values> std::string Fill(std::string_view text, const Values&... values) {
    return FillPlaces(text, {Str(values)...});
}
