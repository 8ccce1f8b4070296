#include "game/login/servers/SelectSeverController.h"
#include "client/data/DataTableExtend.h"
#include "client/time/GrowingPause.h"
#include "client/time/StagelBehaviour.h"
#include "engine/device/Web.h"

namespace {
constexpr int Attempts = 10;
constexpr size_t LongestList = 4'000'000;

struct Wanted {
    std::string version, platform, channel;

    bool IsServedBy(const SelectNetworkData& server) const {
        const std::vector<std::string>* versions = VersionsOf(server);
        return versions && std::ranges::count(*versions, version) > 0 &&
               std::ranges::count(server.m_channel, channel) > 0;
    }

private:
    const std::vector<std::string>* VersionsOf(const SelectNetworkData& server) const {
        if (platform == "Android") return &server.m_androidVersion;
        if (platform == "IPhonePlayer") return &server.m_iosVersion;
        for (const std::string_view system : {"OSX", "Windows", "Linux"})
            if (platform.starts_with(system)) return &server.m_standaloneVersion; // players and editors
        return nullptr;
    }
};

Routine Fetch(std::string url, Wanted wanted, CallBack<std::optional<std::vector<SelectNetworkData>>> callback) {
    GrowingPause pause;
    for (int attempt = 1;; ++attempt) {
        Log::Info("下载选服配置地址：", url);
        const std::shared_ptr<WebRequest> answer = co_await Web::Get(url, LongestList);
        if (answer->Error().empty()) {
            Log::Info("下载选服配置：", answer->Body());
            auto servers = DataTableExtend::GetTableDatas<SelectNetworkData>(answer->Body());
            Log::Info("DataTableExtend.GetTableDatas：", servers.size());
            std::erase_if(servers, [&](const SelectNetworkData& server) { return !wanted.IsServedBy(server); });
            Log::Info("选择服务器数目：", servers.size());
            callback(std::move(servers));
            co_return;
        }
        Log::Error("SelectSeverController下载配置失败：", url);
        if (attempt == Attempts) break;
        co_await pause.Next();
    }
    callback(std::nullopt);
}
}

void SelectSeverController::Start(std::string url, std::string version, std::string platform, std::string channel,
                                  CallBack<std::optional<std::vector<SelectNetworkData>>> callback) {
    Log::Info("选服version：", version);
    Log::Info("选服platform：", platform);
    Log::Info("选服channel：", channel);
    Wanted wanted{std::move(version), std::move(platform), std::move(channel)};
    StagelBehaviourRuntime::Instance().StartRoutine(Fetch(std::move(url), std::move(wanted), std::move(callback)));
}
