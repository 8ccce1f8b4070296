#pragma once
#include "engine/assets/Bundle.h"

/// Assets that lie in bundles. Each name has one of its own: "art/Kit.png" and "art/Kit.sheet.json" are in the bundle
/// "kit".
class BundleSource : public AssetSource {
public:
    /// Tells in which file the bundle of a name lies.
    using Locate = std::function<std::string(const std::string& name)>;
    explicit BundleSource(Locate locate) : m_locate(std::move(locate)) {}

    static std::string NameOf(std::string_view assetPath);

    std::optional<std::string> Read(std::string_view path) const override;
    /// What the name table lists.
    std::vector<std::string> Paths() const override;

private:
    const Locate m_locate;
};
