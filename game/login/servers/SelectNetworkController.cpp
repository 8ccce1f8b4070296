#include "game/login/servers/SelectNetworkController.h"
#include "client/data/ConfigManager.h"
#include "client/platform/SDKManager.h"
#include "client/scripts/ScriptFunctions.h"
#include "client/time/GrowingPause.h"
#include "client/time/StagelBehaviour.h"
#include "client/toolbox/files/VeskWebRequestTool.h"
#include "engine/device/Device.h"
#include "engine/object/Log.h"

namespace {
using Fields = VeskWebRequestTool::Fields;
using ServerCallBack = SelectNetworkController::ServerCallBack;

struct State {
    std::string url;
    bool isRequesting = false;
};

std::string URL() {
    std::string& url = Service<State>().url;
    if (url.empty()) url = SDKManager::GetProperties("SelectServerURL", "");
    if (url.empty()) url = URLManager::GetURL("SelectServerURL").value_or("");
    return url;
}

Routine Request(std::string url, Fields fields, ServerCallBack callback) {
    Service<State>().isRequesting = true;
    const auto isWaiting = std::make_shared<bool>(false);
    const auto take = [=](const std::optional<std::string>& error, const VeskWebRequestTool::Answer& answer) {
        *isWaiting = false;
        Log::Info("返回 http post");
        if (error) {
            Log::Error(url, " GetSupportServers :", *error);
            return callback(std::nullopt);
        }
        Service<State>().isRequesting = false;
        const auto found = answer.find("SelectNetworkData");
        callback(found == answer.end() ? "" : found->second);
    };
    for (GrowingPause pause; Service<State>().isRequesting; co_await pause.Next()) {
        *isWaiting = true;
        VeskWebRequestTool::Post(url, fields, take);
        while (*isWaiting && Service<State>().isRequesting) co_await EndOfFrame();
    }
}

void Ask(std::string_view what, Fields fields, ServerCallBack callback) {
    if (const std::string url = URL(); !url.empty()) {
        StagelBehaviourRuntime::Instance().StartRoutine(
            Request(Str(url, what), std::move(fields), std::move(callback)));
        return;
    }
    Log::Error("URI is null!");
    callback(std::nullopt);
}

SCRIPT_FUNCTIONS(SelectNetworkController, GetSupportServer, GetAllSupportServers, SetURL, IsRequesting, StopRequesting)
}

void SelectNetworkController::GetSupportServer(const std::string& platform, const std::string& group,
                                               ServerCallBack callback) {
    const Fields fields{{"ClientVersion", Device::Facts().version}, {"ClientPlatform", platform}, {"Group", group}};
    Ask("/getServer", fields, std::move(callback));
}
void SelectNetworkController::GetAllSupportServers(ServerCallBack callback) {
    Ask("/getAllServers", {}, std::move(callback));
}

void SelectNetworkController::SetURL(std::string url) { Service<State>().url = std::move(url); }
bool SelectNetworkController::IsRequesting() { return Service<State>().isRequesting; }
void SelectNetworkController::StopRequesting() { Service<State>().isRequesting = false; }
