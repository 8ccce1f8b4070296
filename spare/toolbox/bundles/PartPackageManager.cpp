#include "spare/toolbox/bundles/PartPackageManager.h"
#include "client/app/ApplicationManager.h"
#include "client/assets/Content.h"
#include "client/data/ConfigManager.h"
#include "client/states/UseFetchedContent.h"
#include "client/update/BundleFetcher.h"
#include "engine/device/Device.h"
#include "engine/device/Web.h"
#include "engine/object/Log.h"
#include "engine/object/Service.h"

namespace {
struct State {
    RunningRoutine fetching;
};

constexpr std::string_view Mark = "resNum";
}

bool PartPackageManager::CheckNeedDownLoadPartPackage() { return Content::HasMark(Mark); }

void PartPackageManager::Init() {
    RunningRoutine& fetching = Service<State>().fetching;
    if (fetching.IsDone() && !CheckNeedDownLoadPartPackage())
        fetching = ApplicationManager::Instance().StartRoutine(DownLoadFile());
}

Routine PartPackageManager::DownLoadFile() {
    const auto fetch = std::make_shared<BundleFetch>();
    fetch->address = Str(URLManager::GetURL("PartPackageURL").value_or(""), "/Win/", Device::Facts().version, "/");
    const std::shared_ptr<WebRequest> answer = Web::Get(Str(fetch->address, BundleManifest::BundleName));
    co_await answer;
    const std::string problem = TakeFromBundle(*answer, [&](const Bundle& bundle) {
        for (const auto& [name, entry] : BundleManifest::Read(bundle).bundles)
            fetch->list.push_back({name, entry.hash});
    });
    if (!problem.empty()) {
        Log::Error("MD5 DownLoad Error ", problem);
        co_return;
    }

    Log::Info("下载服务器文件到本地");
    Routine work = FetchBundles(fetch);
    co_await work;
    if (fetch->failures > 0) co_return;
    ContentVersion version = Content::Installed()->Version();
    for (const DownLoadData& one : fetch->list)
        if (one.name == ContentVersion::BundleName)
            version = ContentVersion::OfFile(Content::FileOf(one.name, one.md5));
    Content::Choose(answer->Body(), version, Mark);
    UseFetchedContent();
}
