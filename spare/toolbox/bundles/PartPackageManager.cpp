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
    const std::string address = Str(fetch->address, BundleManifest::BundleName);
    const std::shared_ptr<WebRequest> answer = Web::Get(address, LongestManifest),
                                      signature = Web::Get(Publisher::SignatureOf(address), LongestSignature);
    co_await answer;
    co_await signature;
    const std::optional<SignedManifest> state = TakeManifest(*answer, *signature);
    if (!state) co_return;
    for (const auto& [name, entry] : state->manifest.bundles) fetch->list.push_back({name, entry.hash});

    Log::Info("下载服务器文件到本地");
    Routine work = FetchBundles(fetch);
    co_await work;
    if (fetch->failures > 0) co_return;
    Content::Choose(*state, Mark);
    UseFetchedContent();
}
