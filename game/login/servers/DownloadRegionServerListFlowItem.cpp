#include "game/login/servers/DownloadRegionServerListFlowItem.h"
#include "client/app/GameInfoCollecter.h"
#include "client/assets/ResourceManager.h"
#include "client/data/DataTableExtend.h"
#include "client/net/probes/VeskPingManager.h"
#include "engine/device/Preferences.h"

namespace {
struct ContinentCountryTableData {
    std::string continent_name, country_code;
};
DESCRIBE(ContinentCountryTableData, continent_name, country_code)

struct State {
    int retryTimes = 0;
    std::map<std::string, std::string, std::less<>> continents; // by country code
};

void ReadContinents(std::map<std::string, std::string, std::less<>>& continents) {
    const Value table = ParseJson(ResourceManager::LoadText("ContinentCountryTable"));
    for (const auto& country : ReadAs<std::vector<ContinentCountryTableData>>(table))
        if (!continents.emplace(country.country_code, country.continent_name).second)
            throw std::runtime_error(country.country_code + " stands there twice");
}

using Areas = std::vector<GameServerAreaData>;

/// The first area that lists it, or null.
const GameServerAreaData* FindArea(const Areas& areas, std::vector<std::string> GameServerAreaData::*list,
                                   const std::string& wanted) {
    const auto found = std::ranges::find_if(
        areas, [&](const GameServerAreaData& area) { return std::ranges::count(area.*list, wanted) > 0; });
    return found == areas.end() ? nullptr : &*found;
}

void ChooseByPing(Areas areas, DownloadRegionServerListFlowItem::AreaCallBack callback) {
    Log::Info("使用ping选择大区：", areas.size());
    std::vector<std::string> hosts;
    for (const GameServerAreaData& area : areas) hosts.push_back(area.m_SpecialServerHost);
    const auto choose = [areas = std::move(areas),
                         callback = std::move(callback)](const VeskPingManager::PingStatistics& best) {
        Log::Info("选出最优Ping:", best.ToString());
        const auto area = std::ranges::find(areas, best.host, &GameServerAreaData::m_SpecialServerHost);
        if (area == areas.end())
            callback("Select Ping Result Error!", std::nullopt);
        else
            callback({}, *area);
    };
    VeskPingManager::PingGetOptimalItem(hosts, choose, 4, 4);
}

void ChooseArea(Areas areas, const std::string& country,
                const DownloadRegionServerListFlowItem::AreaCallBack& callback) {
    const auto choose = [&](std::string_view how, const GameServerAreaData& area) {
        Log::Info(how, area.m_key);
        GameInfoCollecter::AddNetworkStateInfoValue("选定大区", area.m_key);
        callback({}, area);
    };
    if (!country.empty())
        if (const GameServerAreaData* area = FindArea(areas, &GameServerAreaData::m_CountryCode, country))
            return choose("国家选定大区key：", *area);
    if (const auto continent = DownloadRegionServerListFlowItem::GetContinentByCountryCode(country);
        continent && !continent->empty())
        if (const GameServerAreaData* area = FindArea(areas, &GameServerAreaData::m_ContinentName, *continent))
            return choose("根据大洲选定大区key：", *area);
    ChooseByPing(std::move(areas), callback);
}
}

void DownloadRegionServerListFlowItem::OnFlowStart(const Paras&) {
    m_next = 0;
    IPGeolocationManager::GetIPGeolocation({*this, &DownloadRegionServerListFlowItem::ReciveIPDetail});
}

void DownloadRegionServerListFlowItem::ReciveIPDetail(const std::optional<IPGeolocationDetail>& detail) {
    if (detail) {
        iPGeolocationDetail = detail;
        if (detail->country_code == "CN") IsChinaIP = true;
        Log::Info("IP地区：", detail->ipv4, " 国家:", detail->country);
        GameInfoCollecter::AddNetworkStateInfoValue("Device IP", detail->ipv4);
        GameInfoCollecter::AddNetworkStateInfoValue("Device IP Country", detail->country);
        GameInfoCollecter::AddNetworkStateInfoValue("Device IP Country Code", detail->country_code);
        Flow().SetVariable(P_IPGeolocationDetail, *detail);
    } else {
        int& retryTimes = Service<State>().retryTimes;
        if (++retryTimes < 2) return OnFlowStart({});
        retryTimes = 0;
    }
    RunDownloadRegionServer();
}

void DownloadRegionServerListFlowItem::RunDownloadRegionServer() {
    if (m_next >= m_urls.size()) return Finish("DownloadRegionServerList fail!");
    std::string country = Preferences::GetText(P_Country_Code);
    if (country.empty() && iPGeolocationDetail) country = iPGeolocationDetail->country_code;
    Log::Info("使用Country code:", country);

    const std::string& url = m_urls[m_next++];
    const auto take = [this, url](const std::string& error, const std::optional<GameServerAreaData>& area) {
        if (area) {
            Flow().SetVariable(P_GameServerAreaData, *area);
            Flow().SetVariable(P_GameServerAreaDataConfigURL, url);
            Finish();
        } else {
            Log::Error("RunDownloadRegionServer url:", url, "\n error:", error);
            RunDownloadRegionServer();
        }
    };
    DownloadRegionServerList(url, country, {this, take});
}

void DownloadRegionServerListFlowItem::DownloadRegionServerList(const std::string& url, const std::string& countryCode,
                                                                AreaCallBack callback) {
    const auto choose = [countryCode, callback = std::move(callback)](const std::optional<Areas>& areas,
                                                                      const std::optional<std::string>& error) {
        if (error) {
            Log::Error("DownloadRegionServerList download fail!");
            callback("download fail! " + *error, std::nullopt);
        } else if (areas->empty()) {
            Log::Error("DownloadRegionServerList GameServerAreaData is Empty!");
            callback("GameServerAreaData is Empty!", std::nullopt);
        } else {
            ChooseArea(*areas, countryCode, callback);
        }
    };
    DataTableExtend::DownLoadTableConfig<GameServerAreaData>(url, choose);
}

std::optional<std::string> DownloadRegionServerListFlowItem::GetContinentByCountryCode(std::string_view countryCode) {
    auto& continents = Service<State>().continents;
    if (continents.empty()) Guard("ContinentCountryTable", [&] { ReadContinents(continents); });
    if (const auto found = continents.find(countryCode); found != continents.end()) return found->second;
    Log::Error("数据缺失，没有找到对应的大洲 countryCode：", countryCode);
    return std::nullopt;
}
