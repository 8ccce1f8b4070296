#include "spare/toolbox/bundles/BundleMigration.h"
#include "client/assets/Content.h"
#include "client/files/PathTool.h"
#include "client/states/UseFetchedContent.h"
#include "client/update/BundleFetcher.h"
#include "engine/device/Files.h"
#include "engine/object/Log.h"

namespace {
constexpr std::string_view Moved = "移动完毕", Fetched = "分包下载完毕";

/// The content stays what it is; only more of its files lie in the persistent folder.
void TakeOver(const Content& content, std::string_view mark) {
    Content::Choose(content.Signed(), mark);
    UseFetchedContent();
}
}

void BundleMigration::MoveResourceFromSToPCatlog() {
    if (Content::HasMark(Moved)) return UseFetchedContent();
    const std::shared_ptr<const Content> content = Content::Newest();
    if (content->Manifest().bundles.empty()) return;
    Log::Info("bundle包不是空");
    try {
        for (const auto& [name, entry] : content->Manifest().bundles) {
            Log::Info("ab包的名字是： ", name);
            const std::string from = content->PathOf(name), to = Content::FileOf(name, entry.hash);
            if (from == to) continue;
            if (const std::optional<std::string> bytes = Files::Read(from)) Content::Store(to, *bytes);
        }
        Files::Sync(PathTool::GetAssetsBundlePersistentPath());
        TakeOver(*content, Moved);
        Log::Error("移动完毕~~~~~~~");
    } catch (const std::exception& failure) {
        Log::Error(failure.what());
    }
}

Routine BundleMigration::DownLoadFile(std::string address) {
    Log::Info("开始下载文件..........");
    const std::shared_ptr<const Content> content = Content::Newest();
    if (Content::HasMark(Fetched) || content->Manifest().bundles.empty()) co_return;

    const auto fetch = std::make_shared<BundleFetch>();
    fetch->address = std::move(address);
    fetch->goesOnAfterFailures = true;
    for (const auto& [name, entry] : content->Manifest().bundles) fetch->list.push_back({name, entry.hash});
    Routine work = FetchBundles(fetch);
    co_await work;
    TakeOver(*content, fetch->failures == 0 ? Fetched : "");
}
