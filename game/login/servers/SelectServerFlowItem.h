#pragma once
#include "game/login/servers/DownloadRegionServerListFlowItem.h"

/// A game server: where it stands, and whom it serves.
struct SelectNetworkData : DataGenerateBase {
    std::string m_serverIP, m_description;
    int32_t m_port = 0;
    std::vector<std::string> m_androidVersion, m_iosVersion, m_channel, m_standaloneVersion;

    static constexpr std::string_view LateColumn = "standaloneVersion";
};
DESCRIBE(SelectNetworkData, m_serverIP, m_description, m_port, m_androidVersion, m_iosVersion, m_channel,
         m_standaloneVersion)

/// The last step to the login: chooses a game server of the player's area, one of those that serve this version. Where
/// there is none, the client's own table names one. Developers choose for themselves.
class SelectServerFlowItem : public FlowItemBase {
public:
    using ServerCallBack = CallBack<SelectNetworkData>;

    ServerCallBack OnSelectServerCompleted;
    /// Outside `Release` this chooses the server, and passes it to the given callback.
    CallBack<ServerCallBack> OnSelectServerLocal;

private:
    void OnFlowStart(const Paras&) override;
    void StartSelectServer(const GameServerAreaData& area);
    void TakeOneOf(const std::vector<SelectNetworkData>& servers);
    void SelectServerCompleted(const SelectNetworkData& server);
};
