#include "client/remote/services/AppInfoService.h"
#include "client/remote/PeerNetServer.h"

namespace VeskRemoteConsole {
namespace {
struct State {
    std::vector<ShowInfoData> datas;
};
void SendToAll(const ShowInfoData& data) {
    for (const PlayerPtr& player : PlayerManager::GetAllPlayers())
        if (NetworkServerManager* const server = PeerNetServer::NetManager())
            server->Send(*player, AppInfoData2Client{data});
}
}

const std::vector<ShowInfoData>& AppInfoService::infoDatas() { return Service<State>().datas; }

void AppInfoService::Add(ShowInfoData data) {
    if (data.typeName.empty() || data.label.empty() || data.key.empty())
        return Log::Error("typeName or label or key cant be null");
    if (data.value.empty()) return Log::Error("value cant be null");
    auto& datas = Service<State>().datas;
    const auto known = std::ranges::find(datas, data.Path(), &ShowInfoData::Path);
    if (known == datas.end()) return SendToAll(datas.emplace_back(std::move(data)));
    if (known->valueTypeStr != data.valueTypeStr)
        return Log::Error(" Path:", data.Path(), " already have value Type:", known->valueTypeStr,
                          " can not set Value Type:", data.value);
    if (data.discription.empty()) data.discription = known->discription;
    if (known->value == data.value && known->discription == data.discription) return;
    *known = std::move(data);
    SendToAll(*known);
}

void AppInfoService::OnPlayerLogin(Player& player) {
    for (const ShowInfoData& data : infoDatas()) m_netManager->Send(player, AppInfoData2Client{data});
}
}
