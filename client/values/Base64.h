#pragma once
#include <string>
#include <string_view>

/// Bytes as text, as messages and keys have them.
std::string ToBase64(std::string_view bytes);
/// Throws for a text that isn't such.
std::string FromBase64(std::string_view text);
