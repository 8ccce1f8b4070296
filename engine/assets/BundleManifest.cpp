#include "engine/assets/BundleManifest.h"
#include "engine/assets/Bundle.h"
#include "engine/device/Files.h"
#include "engine/object/Value.h"
#include <algorithm>

BundleManifest BundleManifest::Read(const Bundle& bundle) {
    const std::optional<std::string> text = bundle.Read(FileName);
    if (!text) throw std::runtime_error("this bundle holds no manifest");
    auto manifest = ReadAs<BundleManifest>(ParseJson(*text, BareWords::Refuse, SIZE_MAX)); // it is the publisher's own
    const auto check = [](const std::string& name) {
        const std::string folders = name.substr(0, name.rfind('/') + 1); // 0 when there are none
        if (!Files::StaysInside(name) || folders.find('.') != folders.npos)
            throw std::runtime_error(Str("no bundle may be named \"", name, "\""));
    };
    for (const auto& [name, entry] : manifest.bundles) {
        check(name);
        std::ranges::for_each(entry.dependencies, check);
    }
    return manifest;
}

std::string BundleManifest::Pack() const { return Bundle::Pack({{std::string(FileName), WriteJson(ToValue(*this))}}); }
