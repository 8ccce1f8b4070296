#include "game/login/GamePrepareFlowController.h"
#include "client/platform/SDKManager.h"
#include "client/update/HotupdateFlowItem.h"
#include "client/update/PreLoadResFlowItem.h"
#include "client/values/ParseTool.h"
#include "engine/device/Preferences.h"
#include "engine/object/Log.h"
#include "engine/object/Service.h"

namespace {
constexpr std::string_view UseTestMode = "GamePrepareFlow_UseTestMode",
                           TestDownloadRegionURL = "GamePrepareFlow_TestDownloadRegionURL";

struct State {
    SimpleFlowManager flow;
    bool isChinaIP = false;
    std::optional<IPGeolocationDetail> geolocation;
};

std::vector<std::string> ChooseAddresses(const std::vector<std::string>& given) {
    if (Preferences::GetInt(UseTestMode) != 0) {
        const std::string address = Preferences::GetText(TestDownloadRegionURL);
        Log::Info("进入GamePrepareFlowController test mode！\n URL:", address);
        if (address.empty()) Log::Error("GamePrepareFlowController test mode 获取的测试URL 为 null");
        return {address};
    }
    const std::string platforms = SDKManager::GetProperties("SelectNetworkPath", "");
    return platforms.empty() ? given : ParseTool::Get<std::vector<std::string>>(platforms);
}
}

SimpleFlowManager& GamePrepareFlowController::FlowManager() { return Service<State>().flow; }
bool GamePrepareFlowController::IsChinaIP() { return Service<State>().isChinaIP; }
const std::optional<IPGeolocationDetail>& GamePrepareFlowController::iPGeolocationDetail() {
    return Service<State>().geolocation;
}

void GamePrepareFlowController::Init(const std::vector<std::string>& pathArr) {
    Log::Info("GamePrepareFlowController初始化");
    auto& servers = FlowManager().AddFlowItem(std::make_unique<DownloadRegionServerListFlowItem>());
    FlowManager().AddFlowItem(std::make_unique<HotupdateFlowItem>());
    FlowManager().AddFlowItem(std::make_unique<PreLoadResFlowItem>());
    FlowManager().AddFlowItem(std::make_unique<SelectServerFlowItem>());

    servers.SetURLs(ChooseAddresses(pathArr));
    servers.OnFinished.Add([&servers] {
        Service<State>().geolocation = servers.iPGeolocationDetail;
        Service<State>().isChinaIP = servers.IsChinaIP;
    });
}

void GamePrepareFlowController::RetryCurrenStatus() {
    if (const FlowItemBase* current = FlowManager().CurrentRunFlowItem())
        FlowManager().RunFlowItem(current->Name(), true);
    else
        Log::Error("GamePrepareFlowController: no step has run that could be tried again");
}

void GamePrepareFlowController::SetServerTestMode(bool isTestMode, std::string_view testURL) {
    Preferences::SetInt(UseTestMode, isTestMode ? 1 : 0);
    if (!testURL.empty()) Preferences::SetText(TestDownloadRegionURL, testURL);
}
