#include "client/update/HotupdateFlowItem.h"
#include "client/app/ApplicationManager.h"
#include "client/data/DataTableExtend.h"
#include "client/platform/SDKManager.h"
#include "engine/device/Preferences.h"
#include "engine/object/Guard.h"
#include <algorithm>

namespace {
constexpr std::string_view P_HotUpdatePathData = "HotUpdatePathData.txt";

/// The address of the table that lies beside the given file.
std::string TableBeside(const std::string& address) {
    const size_t slash = address.rfind('/');
    if (slash == address.npos) throw std::runtime_error("no address: \"" + address + "\"");
    return Str(address.substr(0, slash + 1), P_HotUpdatePathData);
}
}

void HotupdateFlowItem::OnFlowStart(const Paras&) {
    std::string url;
    try {
        const auto regions = Flow().GetVariable<std::string>("GameServerAreaDataConfigURL");
        Log::Info("P_GameServerAreaDataConfigURL:", regions);
        url = TableBeside(regions);
        Log::Info("hotupdateConfigUrl:", url);
    } catch (const std::exception& failure) {
        return Finish(Str("Parse URL failed :", failure.what()));
    }
    DataTableExtend::DownLoadTableConfig<HotUpdatePathData>(
        url, {this, [this](const std::optional<std::vector<HotUpdatePathData>>& datas,
                           const std::optional<std::string>& error) {
                  if (error)
                      Finish("Download HotUpdatePathData failed :" + *error);
                  else
                      GetHotUpdatePath(*datas);
              }});
}

void HotupdateFlowItem::GetHotUpdatePath(const std::vector<HotUpdatePathData>& datas) {
    const std::string channel = SDKManager::GetProperties("ChannelName", "GameCenter");
    Log::Info("Download HotUpdatePathData count:", datas.size());
    const auto row = std::ranges::find(datas, channel, &HotUpdatePathData::m_key);
    if (row == datas.end()) return Finish("No Channel in HotUpdatePathData Channel:" + channel);

    std::string path = Preferences::GetText("SelectHotUpdateTestPath");
    if (path.empty()) path = row->m_HotupdatePath;
    Log::Info("Start hotUpdate in Channel:", channel, "\nPath:", path);
    if (ApplicationManager::Instance().UseAssetsBundle())
        HotUpdateManager::StartHotUpdate(path, {*this, &HotupdateFlowItem::ReceviceUpdateStatus});
    else
        ReceviceUpdateStatus({HotUpdateStatusEnum::NoUpdate, std::make_shared<LoadState>(LoadState{true, 1})});
}

void HotupdateFlowItem::ReceviceUpdateStatus(const HotUpdateStatusInfo& info) {
    using enum HotUpdateStatusEnum;
    Guard("OnHotUpdateStatus", [&] { OnHotUpdateStatus(info); }); // the step goes on whatever its listener does
    if (info.m_status == NoUpdate || info.m_status == UpdateSuccess)
        Finish();
    else if (info.isFailed)
        Finish(Str("error:update failed! ", EnumName(info.m_status)));
}
