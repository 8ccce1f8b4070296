#pragma once
#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

class Value;

/// Tells whether two files hold the same bytes.
struct Hash128 {
    std::array<uint8_t, 16> bytes{};

    /// The MD5 of some bytes.
    static Hash128 Of(std::string_view bytes);
    /// From 32 hexadecimal digits, else none.
    static std::optional<Hash128> Parse(std::string_view text);
    std::string Text() const;
    bool operator==(const Hash128&) const = default;
};
void ReadValue(const Value& from, Hash128& to);
Value MakeValue(const Hash128& from);
