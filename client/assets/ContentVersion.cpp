#include "client/assets/ContentVersion.h"
#include "client/files/PathTool.h"
#include "engine/assets/Bundle.h"
#include "engine/assets/NameTable.h"
#include "engine/object/Value.h"

namespace {
/// Some writers put the numbers in quotes.
int32_t GetInt(const Value& value) {
    const std::optional<int32_t> number = ParseNumber<int32_t>(ReadAs<std::string>(value));
    if (!number) value.Fail("a whole number");
    return *number;
}
}

std::string ContentVersion::InstalledFile() {
    return PathTool::GetAbsolutePath(ResLoadLocation::Streaming, BundleName);
}

ContentVersion ContentVersion::Parse(std::string_view json) {
    const Value version = ParseJson(json);
    return {GetInt(version["LargeVersion"]), GetInt(version["SmallVerson"])};
}

ContentVersion ContentVersion::OfFile(const std::string& path) { return Parse(TextOf(*Bundle::Open(path))); }

std::string ContentVersion::TextOf(const Bundle& bundle) {
    for (const std::string& path : bundle.Paths())
        if (AssetPath(path).name == "Version") return *bundle.Read(path);
    throw std::runtime_error("this bundle holds no version");
}

std::string ContentVersion::Text() const { return Str(large, ".", small); }
