#pragma once
#include <string_view>

/// Texts that screens have no translation for yet: they show as they are written.
struct UILanguage {
    static std::string_view Get(std::string_view key) { return key; }
};
