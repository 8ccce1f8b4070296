#pragma once
#include "engine/assets/Bundle.h"

/// Assets that lie in bundles. Each name has one of its own: "art/Kit.png" and "art/Kit.sheet.json" are in the bundle
/// "kit".
class BundleSource : public AssetSource {
public:
    /// Gives the bundle of a name; null when there is none.
    using Open = std::function<std::shared_ptr<const Bundle>(const std::string& name)>;
    explicit BundleSource(Open open) : m_open(std::move(open)) {}

    static std::string NameOf(std::string_view assetPath);

    std::optional<std::string> Read(std::string_view path) const override;
    /// What the name table lists.
    std::vector<std::string> Paths() const override;

private:
    const Open m_open;
};
