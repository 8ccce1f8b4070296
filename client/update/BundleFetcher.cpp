#include "client/update/BundleFetcher.h"
#include "client/assets/AssetsManifestManager.h"
#include "client/assets/HotUpdateRecord.h"
#include "client/assets/ResourceManager.h"
#include "client/assets/ResourcesConfigManager.h"
#include "client/files/PathTool.h"
#include "client/files/ResourceIOTool.h"
#include "client/states/MemoryManager.h"
#include "engine/assets/Bundle.h"
#include "engine/device/Files.h"
#include "engine/device/Web.h"
#include "engine/object/Log.h"

namespace {
/// Stores what came, or says why not.
std::string Store(const WebRequest& answer, const DownLoadData& wanted, const std::string& file) {
    if (!answer.Error().empty()) return answer.Error();
    if (Hash128::Of(answer.Body()) != wanted.md5) return "this is not the file that the manifest lists";
    if (std::string problem = TakeFromBundle(answer, [](const Bundle&) {}); !problem.empty()) return problem;
    return ResourceIOTool::CreateFile(file, answer.Body()) ? "" : "the file can't be stored";
}
}

std::string InAddress(std::string_view name) {
    const size_t slash = name.find('/');
    if (slash == name.npos) return UrlEncode(name);
    return UrlEncode(name.substr(0, slash)) + "/" + InAddress(name.substr(slash + 1));
}

std::string TakeFromBundle(const WebRequest& answer, const std::function<void(const Bundle&)>& take) {
    if (!answer.Error().empty()) return answer.Error();
    try {
        take(Bundle(answer.Body()));
        return "";
    } catch (const std::exception& failure) {
        return failure.what();
    }
}

Routine FetchBundles(std::shared_ptr<BundleFetch> fetch) {
    for (size_t i = 0; i < fetch->list.size(); ++i) {
        const DownLoadData wanted = fetch->list[i];
        const std::string file = PathTool::GetAssetsBundlePersistentPath() + wanted.name;
        if (HotUpdateRecord::GetHash(wanted.name) == wanted.md5 && Files::Exists(file)) {
            Log::Info("文件已更新完毕 ", wanted.name);
        } else {
            const std::string address = fetch->address + InAddress(wanted.name);
            const std::shared_ptr<WebRequest> answer = Web::Get(address);
            co_await answer;
            if (const std::string problem = Store(*answer, wanted, file); !problem.empty()) {
                Log::Error("下载出错！ ", address, " ", problem);
                ++fetch->failures;
                if (fetch->goesOnAfterFailures) continue;
                co_return;
            }
            Log::Info("下载成功！ ", address);
            Log::Info("文件存储地址是：", file);
            HotUpdateRecord::SetHash(wanted.name, wanted.md5);
        }
        if (fetch->onStored) fetch->onStored(i);
    }
}

void UseFetchedBundles() {
    MemoryManager::FreeMemory(); // hidden windows, parked objects, texts and tables of the old content
    HotUpdateRecord::SetUseHotUpdate(true);
    ResourcesConfigManager::LoadResourceConfig();
    AssetsManifestManager::LoadAssetsManifest();
    ResourceManager::ReleaseAll();
}
