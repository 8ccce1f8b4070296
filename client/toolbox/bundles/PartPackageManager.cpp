#include "client/toolbox/bundles/PartPackageManager.h"
#include "client/app/ApplicationManager.h"
#include "client/data/ConfigManager.h"
#include "client/files/PathTool.h"
#include "client/files/ResourceIOTool.h"
#include "client/update/BundleFetcher.h"
#include "engine/assets/BundleManifest.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/device/Web.h"
#include "engine/object/Log.h"
#include "engine/object/Service.h"

namespace {
struct State {
    RunningRoutine fetching;
};

std::string Marker() { return PathTool::GetAssetsBundlePersistentPath() + "resNum.txt"; }
}

bool PartPackageManager::CheckNeedDownLoadPartPackage() { return Files::Exists(Marker()); }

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
    const std::string manifest = Str(PathTool::GetAssetsBundlePersistentPath(), BundleManifest::BundleName);
    if (fetch->failures > 0 || !ResourceIOTool::CreateFile(manifest, answer->Body())) co_return;
    UseFetchedBundles();
    ResourceIOTool::CreateFile(Marker(), "");
}
