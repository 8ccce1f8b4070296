#include "engine/assets/BundleManifest.h"
#include "engine/assets/Bundle.h"
#include "engine/device/Files.h"
#include "engine/object/Value.h"

BundleManifest BundleManifest::Read(const Bundle& bundle) {
    const std::optional<std::string> text = bundle.Read(FileName);
    if (!text) throw std::runtime_error("this bundle holds no manifest");
    BundleManifest manifest;
    ::Read(ParseJson(*text), manifest);
    for (const auto& [name, entry] : manifest.bundles)
        if (!Files::StaysInside(name)) throw std::runtime_error(Str("no bundle may be named \"", name, "\""));
    return manifest;
}

std::string BundleManifest::Pack() const { return Bundle::Pack({{std::string(FileName), WriteJson(ToValue(*this))}}); }
