#include "client/files/PathTool.h"
#include "engine/device/Files.h"
#include "engine/device/Folders.h"
#include "engine/object/Log.h"
#include "engine/object/Service.h"
#include <algorithm>

namespace {
struct State {
    std::string package, bundles;
};

/// In a source tree the build packs the bundles into a folder of its own. Found once, because every load asks for it.
const std::string& PackageFolder() {
    State& state = Service<State>();
    if (std::string package = Folders::Package(); package != state.package || state.bundles.empty()) {
        const std::string shipped = package + "/bundles/";
        state = {package, Files::IsFolder(shipped) ? shipped : package + "/build/bundles/"};
    }
    return state.bundles;
}
}

std::string PathTool::GetPath(ResLoadLocation location) {
    switch (location) {
    case ResLoadLocation::Resource:
    case ResLoadLocation::Streaming: return PackageFolder();
    case ResLoadLocation::Persistent: return Folders::Persistent() + "/";
    case ResLoadLocation::Catch: return Folders::Temporary() + "/";
    }
    Log::Error("Type Error !", static_cast<int>(location));
    return "";
}

std::string PathTool::GetAbsolutePath(ResLoadLocation location, std::string_view relativePath) {
    return GetPath(location).append(relativePath);
}

std::string PathTool::GetAssetsBundlePersistentPath() { return Folders::Persistent() + "/Resources/"; }

std::string PathTool::GetRelativelyPath(std::string_view path, std::string_view fileName, std::string_view expandName) {
    return Str(path, "/", fileName, ".", expandName);
}

std::string PathTool::GetDirectoryRelativePath(std::string_view directoryPath, std::string_view fullPath) {
    std::string directory(directoryPath), path(fullPath);
    std::ranges::replace(directory, '\\', '/');
    std::ranges::replace(path, '\\', '/');
    if (directory.empty()) return path;
    for (size_t at = 0; (at = path.find(directory, at)) != path.npos;) path.erase(at, directory.size());
    return path;
}
