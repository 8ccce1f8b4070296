#include "client/update/HotUpdateManager.h"
#include "client/app/ApplicationManager.h"
#include "client/app/GameInfoCollecter.h"
#include "client/assets/Content.h"
#include "client/assets/ResourceManager.h"
#include "client/files/ResourceIOTool.h"
#include "client/states/UseFetchedContent.h"
#include "client/time/StagelBehaviour.h"
#include "client/update/BundleFetcher.h"
#include "engine/assets/Bundle.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/device/Web.h"
#include "engine/object/Log.h"
#include "engine/object/Service.h"
#include <algorithm>

namespace {
using enum HotUpdateStatusEnum;

class HotUpdate;
struct State {
    std::optional<ContentVersion> version;
    std::shared_ptr<LoadState> progress = std::make_shared<LoadState>();
    Ref<HotUpdate> running;
    std::string address; // of the server's folder for this installation
};

const std::string& Address() { return Service<State>().address; }

/// Read when it is first asked for, and for every update.
const ContentVersion& LocalVersion() {
    std::optional<ContentVersion>& version = Service<State>().version;
    if (!version)
        version = ResourceManager::LoadType() == AssetsLoadType::Resources
                      ? ContentVersion::Parse(ResourceIOTool::ReadStringByResource("Version.json"))
                      : Content::Newest()->Version();
    return *version;
}

/// The bundles of the server that didn't come with the game. What an earlier update has fetched is looked at again: it
/// may have been damaged since.
std::vector<DownLoadData> CheckBundleList(const BundleManifest& service) {
    std::vector<DownLoadData> changed;
    for (const auto& [name, entry] : service.bundles)
        if (Content::Installed()->HashOf(name) != entry.hash) changed.push_back({name, entry.hash});
    return changed;
}

/// A part of the update, as a share of the whole.
struct Phase {
    float start, length;
    float At(float progress) const { return start + length * std::clamp(progress, 0.0f, 1.0f); }
};
constexpr Phase VersionPhase{0, 0.1f}, ManifestPhase{0.1f, 0.1f}, BundlesPhase{0.2f, 0.8f};

/// The first bundle counts as soon as it is begun, and the end of all like one bundle more.
float BundlesProgress(size_t stored, size_t count) {
    if (count > 0)
        return BundlesPhase.At(static_cast<float>(std::max<size_t>(stored, 1)) / static_cast<float>(count + 1));
    Log::Info("更新列表为 0");
    return BundlesPhase.At(0.95f);
}

/// An update that runs, on the root object.
class HotUpdate : public Component {
public:
    void Start(const std::string& url, HotUpdateCallBack callBack) {
        Service<State>().address = Str(url, "/Android/", Device::Facts().version, "/");
        m_callBack = std::move(callBack);
        Log::Info("=====>", Address(), ContentVersion::BundleName);
        StartRoutine(Run());
    }

private:
    Routine Run() {
        bool isOver = false;
        try {
            Routine work = CheckVersion();
            co_await work;
            isOver = true;
        } catch (const std::exception& failure) {
            Log::Error(failure.what());
        }
        // So that nobody waits for an update that has ended.
        if (!isOver) Report(UpdateFail, Service<State>().progress->progress);
        Destroy();
    }

    void Report(HotUpdateStatusEnum status, float progress) {
        if (IsEnding()) return; // another one has taken its place, perhaps from within the last report
        if (status == NoUpdate || status == UpdateSuccess) UseFetchedContent(); // the game goes on with it
        const std::shared_ptr<LoadState> state = Service<State>().progress;
        *state = {progress == 1, progress};
        const bool isFailed =
            status == VersionFileDownLoadFail || status == Md5FileDownLoadFail || status == UpdateFail;
        try {
            m_callBack({status, state, isFailed});
        } catch (const std::exception& failure) {
            Log::Error("UpdateDateCallBack Error :", failure.what());
        }
    }

    Routine WaitFor(std::shared_ptr<WebRequest> answer, HotUpdateStatusEnum status, Phase phase) {
        while (!answer->IsDone()) {
            Report(status, phase.At(answer->Progress()));
            co_await EndOfFrame();
        }
    }

    Routine CheckVersion() {
        RunningRoutine check = StartRoutine(Content::Check());
        Report(DownLoadingVersionFile, VersionPhase.At(0));
        const std::string address = Str(Address(), ContentVersion::BundleName);
        const std::shared_ptr<WebRequest> answer = Web::Get(address, 100'000);
        Log::Info("服务器获取版本文件 ：", address);
        Routine wait = WaitFor(answer, DownLoadingVersionFile, VersionPhase);
        co_await wait;
        co_await check;
        Service<State>().version.reset();
        const auto fail = [&](const std::string& problem) {
            Log::Error("Version File DownLoad Error URL:", address, " error:", problem);
            Report(VersionFileDownLoadFail, 0);
        };
        if (!answer->Error().empty()) co_return fail(answer->Error());
        Report(DownLoadingVersionFile, VersionPhase.At(1));

        const Hash128 hash = Hash128::Of(answer->Body());
        if (Content::Newest()->HashOf(ContentVersion::BundleName) == hash) {
            Log::Info("服务器小版本比较小或者相同，无需更新，直接进入游戏");
            co_return Report(NoUpdate, 1);
        }
        // Anybody may have written another one: it is read once the publisher's list names it.
        Report(Updating, 0.1f);
        std::optional<SignedManifest> state;
        Routine list = DownLoadManifest(hash, state);
        co_await list;
        if (!state) co_return;

        ContentVersion local, server;
        const std::string problem = TakeFromBundle(*answer, [&](const Bundle& bundle) {
            const std::string text = ContentVersion::TextOf(bundle);
            Log::Info("服务器版本：", text);
            server = ContentVersion::Parse(text);
            local = LocalVersion();
        });
        if (!problem.empty()) co_return fail(problem);
        if (server.large > local.large) {
            Log::Info("需要更新整包");
            co_return Report(NeedUpdateApplication, 0.1f);
        }
        if (server.large < local.large) {
            Log::Info("服务器大版本比较小，无需更新，直接进入游戏");
            co_return Report(NoUpdate, 1);
        }
        Log::Info(local.small, " ", server.small);
        if (server.small <= local.small) {
            Log::Info("服务器小版本比较小或者相同，无需更新，直接进入游戏");
            co_return Report(NoUpdate, 1);
        }
        Log::Info("服务器小版本比较大，更新文件");
        Routine work = DownLoadFile(*state);
        co_await work;
    }

    /// The state that the version file with this hash belongs to.
    Routine DownLoadManifest(Hash128 version, std::optional<SignedManifest>& state) {
        Report(DownLoadingManifestFile, ManifestPhase.At(0));
        const std::string address = Str(Address(), BundleManifest::BundleName);
        const std::shared_ptr<WebRequest> answer = Web::Get(address, LongestManifest),
                                          signature = Web::Get(Publisher::SignatureOf(address), LongestSignature);
        Log::Info("服务器获取清单文件 ：", address);
        Routine wait = WaitFor(answer, DownLoadingManifestFile, ManifestPhase);
        co_await wait;
        co_await signature;
        state = TakeManifest(*answer, *signature, version);
        state ? Report(DownLoadingManifestFile, ManifestPhase.At(1)) : Report(Md5FileDownLoadFail, ManifestPhase.At(0));
    }

    Routine DownLoadFile(const SignedManifest& state) {
        Content::Tidy(state);

        Log::Info("下载服务器文件到本地");
        const auto fetch = std::make_shared<BundleFetch>();
        fetch->address = Address();
        fetch->list = CheckBundleList(state.manifest);
        const size_t count = fetch->list.size();
        Report(Updating, BundlesProgress(0, count));
        fetch->onStored = [&] { Report(Updating, BundlesProgress(fetch->stored, count)); };
        Routine work = FetchBundles(fetch);
        co_await work;
        if (fetch->failures > 0) co_return Report(UpdateFail, BundlesProgress(fetch->stored + 1, count));
        Content::Choose(state);
        Report(UpdateSuccess, 1);
    }

    HotUpdateCallBack m_callBack;
};

/// Fetches a bundle again that turns out to be damaged while the game runs, so that the next load finds it.
Routine FetchAgain(std::string name, Hash128 hash) {
    const auto fetch = std::make_shared<BundleFetch>();
    fetch->address = Address();
    fetch->list = {{name, hash}};
    Routine work = FetchBundles(fetch);
    co_await work;
}
const bool s_mends = Content::Damaged.Add([](const std::string& name, const Hash128& hash) {
    if (!Address().empty()) StagelBehaviourRuntime::Instance().StartRoutine(FetchAgain(name, hash));
});
}

void HotUpdateManager::StartHotUpdate(const std::string& hotUpdateURL, HotUpdateCallBack callBack) {
    Ref<HotUpdate>& running = Service<State>().running;
    if (running) running->Destroy();
    HotUpdate& update = ApplicationManager::Instance().Node().Add<HotUpdate>();
    running = update;
    update.Start(hotUpdateURL, std::move(callBack));
}

bool HotUpdateManager::CheckLocalVersion() {
    try {
        if (!Files::Exists(ContentVersion::InstalledFile())) {
            Log::Error("本地 Version 文件不存在，请先创建本地文件！");
            return false;
        }
        const ContentVersion package = ContentVersion::OfFile(ContentVersion::InstalledFile());
        GameInfoCollecter::AddAppInfoValue("Streaming Bundle Version", package.Text());
        const std::shared_ptr<const Content> newest = Content::Newest();
        if (!newest->IsFetched()) {
            Log::Info("沙盒 Version 文件不存在！");
            return false;
        }
        const ContentVersion fetched = newest->Version();
        GameInfoCollecter::AddAppInfoValue("Persistent Bundle Version", fetched.Text());
        Log::Info("largeVersionKey Streaming ", package.large, " 本地 ", fetched.large);
        Log::Info("smallVersonKey Streaming  ", package.small, " 本地 ", fetched.small);
        return true;
    } catch (const std::exception& failure) {
        Log::Error(failure.what());
        return false;
    }
}

std::string HotUpdateManager::GetHotUpdateVersion() { return LocalVersion().Text(); }
