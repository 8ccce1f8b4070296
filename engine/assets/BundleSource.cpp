#include "engine/assets/BundleSource.h"
#include "engine/assets/NameTable.h"
#include "engine/object/Str.h"

std::string BundleSource::NameOf(std::string_view assetPath) { return Lower(AssetPath(assetPath).name); }

std::optional<std::string> BundleSource::Read(std::string_view path) const {
    const std::shared_ptr<const Bundle> bundle = m_open(NameOf(path));
    return bundle ? bundle->Read(path) : std::nullopt;
}

std::vector<std::string> BundleSource::Paths() const {
    const std::optional<std::string> table = Read(NameTable::FileName);
    return table ? NameTable::Parse(*table).Files() : std::vector<std::string>{};
}
