#include "game/login/servers/SelectServerFlowItem.h"
#include "client/app/ApplicationManager.h"
#include "client/app/GameInfoCollecter.h"
#include "client/platform/SDKManager.h"
#include "client/values/MathPlus.h"
#include "engine/device/Device.h"
#include "game/login/servers/SelectSeverController.h"

void SelectServerFlowItem::OnFlowStart(const Paras&) {
    const std::string area = DownloadRegionServerListFlowItem::P_GameServerAreaData;
    StartSelectServer(Flow().GetVariable<GameServerAreaData>(area));
}

void SelectServerFlowItem::StartSelectServer(const GameServerAreaData& area) {
    Log::Info("开始选服");
    if (ApplicationManager::Mode() != AppMode::Release) {
        OnSelectServerLocal(ServerCallBack{*this, &SelectServerFlowItem::SelectServerCompleted});
        return;
    }
    Log::Info(" Application.isMobilePlatform:", Device::Facts().IsMobile() ? "True" : "False");
    const std::string channel = SDKManager::GetProperties("ChannelName", "GameCenter");
    GameInfoCollecter::AddNetworkStateInfoValue("渠道", channel);
    // The column of Android holds the versions of every device.
    SelectSeverController::Start(area.m_SelectServerURL, Device::Facts().version, "Android", channel,
                                 {this, [this](const std::optional<std::vector<SelectNetworkData>>& servers) {
                                      TakeOneOf(servers.value_or(std::vector<SelectNetworkData>{}));
                                  }});
}

void SelectServerFlowItem::TakeOneOf(const std::vector<SelectNetworkData>& servers) {
    SelectNetworkData server;
    if (!servers.empty()) {
        server = servers[FloatPlus::Ram()() % servers.size()];
    } else {
        Log::Error("没有合适的服务器！");
        try {
            server = *DataGenerateManager<SelectNetworkData>::GetData(SDKManager::GetProperties("NetworkID", "3"));
        } catch (const std::exception& failure) {
            Log::Error(failure.what());
            return Finish(failure.what());
        }
    }
    GameInfoCollecter::AddNetworkStateInfoValue("是否正确匹配服务器", !servers.empty());
    GameInfoCollecter::AddNetworkStateInfoValue("匹配服务器", Str(server.m_serverIP, ':', server.m_port));
    GameInfoCollecter::AddNetworkStateInfoValue("服务器描述", server.m_description);
    SelectServerCompleted(server);
}

void SelectServerFlowItem::SelectServerCompleted(const SelectNetworkData& server) {
    Log::Info("选服完成:", server.m_key);
    OnSelectServerCompleted(server);
    Finish();
}
