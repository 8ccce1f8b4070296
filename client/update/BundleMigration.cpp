#include "client/assets/HotUpdateRecord.h"
#include "client/assets/ResourceManager.h"
#include "client/files/PathTool.h"
#include "client/files/ResourceIOTool.h"
#include "client/update/BundleFetcher.h"
#include "engine/assets/Bundle.h"
#include "engine/assets/BundleManifest.h"
#include "engine/device/Files.h"
#include "engine/object/Log.h"

namespace {
// Empty files that stand when the work is done.
std::string MoveFile() { return PathTool::GetAssetsBundlePersistentPath() + "移动完毕"; }
std::string DownLoadFileMark() { return PathTool::GetAssetsBundlePersistentPath() + "分包下载完毕"; }

void SetMark(const std::string& file) { ResourceIOTool::CreateFile(file, std::string(1, '\0')); }

/// Nothing, after a line in the log, when it can't be read.
std::optional<BundleManifest> ReadManifest(const std::string& folder) {
    try {
        return BundleManifest::Read(*Bundle::Open(Str(folder, BundleManifest::BundleName)));
    } catch (const std::exception& failure) {
        Log::Error(failure.what());
        return std::nullopt;
    }
}
}

void ResourceManager::MoveResourceFromSToPCatlog() {
    if (Files::Exists(MoveFile())) return HotUpdateRecord::SetUseHotUpdate(true);

    const std::string from = PathTool::GetPath(ResLoadLocation::Streaming),
                      to = PathTool::GetAssetsBundlePersistentPath();
    const std::optional<BundleManifest> manifest = ReadManifest(from);
    if (!manifest) return;
    Log::Info("bundle包不是空");
    std::vector<std::string> names{std::string(BundleManifest::BundleName)};
    for (const auto& [name, entry] : manifest->bundles) {
        Log::Info("ab包的名字是： ", name);
        names.push_back(name);
    }
    for (const std::string& name : names)
        if (const std::optional<std::string> bytes = Files::Read(from + name))
            if (!ResourceIOTool::CreateFile(to + name, *bytes)) return;

    UseFetchedBundles();
    SetMark(MoveFile());
    Log::Error("移动完毕~~~~~~~");
}

Routine ResourceManager::DownLoadFile(std::string address) {
    Log::Info("开始下载文件..........");
    if (Files::Exists(DownLoadFileMark())) co_return;
    const std::optional<BundleManifest> manifest = ReadManifest(PathTool::GetAssetsBundlePersistentPath());
    if (!manifest) co_return;

    const auto fetch = std::make_shared<BundleFetch>();
    fetch->address = std::move(address);
    fetch->goesOnAfterFailures = true;
    for (const auto& [name, entry] : manifest->bundles) fetch->list.push_back({name, entry.hash});
    Routine work = FetchBundles(fetch);
    co_await work;
    UseFetchedBundles();
    if (fetch->failures == 0) SetMark(DownLoadFileMark());
}
