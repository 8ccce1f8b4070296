#pragma once
#include "client/app/SimpleFlowManager.h"
#include "client/data/DataGenerate.h"
#include "client/net/probes/IPGeolocationManager.h"

/// An area of the game: who is served there, and where the list of its game servers lies.
struct GameServerAreaData : DataGenerateBase {
    std::string m_Description, m_ClientHotUpdateURL, m_SelectServerURL;
    std::vector<std::string> m_CountryCode;
    std::string m_SpecialServerHost; // tells by its pings how near the area is
    std::vector<std::string> m_ContinentName;

    static constexpr std::string_view LateColumn = "ContinentName";
};
DESCRIBE(GameServerAreaData, m_Description, m_ClientHotUpdateURL, m_SelectServerURL, m_CountryCode, m_SpecialServerHost,
         m_ContinentName)

/// The first step to the login: finds the area that serves this device, by its country, else by its continent, else by
/// the shortest ping. The first address that has a table of areas is asked.
class DownloadRegionServerListFlowItem : public FlowItemBase {
public:
    // What it leaves in the flow.
    static constexpr const char *P_IPGeolocationDetail = "IPGeolocationDetail",
                                *P_GameServerAreaData = "GameServerAreaData",
                                *P_GameServerAreaDataConfigURL = "GameServerAreaDataConfigURL";
    /// The preference that replaces the country found.
    static constexpr std::string_view P_Country_Code = "country_Code";

    void SetURLs(std::vector<std::string> pathArr) { m_urls = std::move(pathArr); }

    std::optional<IPGeolocationDetail> iPGeolocationDetail;
    bool IsChinaIP = false;

    /// Either what went wrong, or the area.
    using AreaCallBack = CallBack<std::string, std::optional<GameServerAreaData>>;
    static void DownloadRegionServerList(const std::string& url, const std::string& countryCode, AreaCallBack callback);
    static std::optional<std::string> GetContinentByCountryCode(std::string_view countryCode);

private:
    void OnFlowStart(const Paras&) override;
    void ReciveIPDetail(const std::optional<IPGeolocationDetail>& detail);
    void RunDownloadRegionServer();

    std::vector<std::string> m_urls;
    size_t m_next = 0; // of them
};
