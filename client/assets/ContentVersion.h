#pragma once
#include <compare>
#include <cstdint>
#include <string>

class Bundle;

/// Counts the states of the content. A higher small version brings changed bundles, a higher large one needs a new
/// installation.
struct ContentVersion {
    int32_t large = 0, small = 0;

    /// The bundle that carries it.
    static constexpr std::string_view BundleName = "version";
    static std::string InstalledFile();

    // These throw when something is missing or no number.
    static ContentVersion Parse(std::string_view json);
    static ContentVersion OfFile(const std::string& path);
    static std::string TextOf(const Bundle& bundle);

    std::string Text() const;
    auto operator<=>(const ContentVersion&) const = default;
};
