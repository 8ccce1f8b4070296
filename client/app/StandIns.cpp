#include "client/app/StandIns.h"
#include "engine/object/Service.h"

namespace {
struct Launch {
    CallBack<> callback;
};
}

void RunLog::Init(bool) {}

std::string SDKManager::GetProperties(std::string_view, std::string defaultValue) { return defaultValue; }

void BuryManager::Send(std::string_view, std::string_view, const std::vector<std::pair<std::string, std::string>>&) {}

void DevelopReplayManager::SetOnLunchCallBack(CallBack<> callback) { Service<Launch>().callback = std::move(callback); }

void DevelopReplayManager::Init(bool) {
    if (const CallBack<> callback = std::exchange(Service<Launch>().callback, nullptr)) callback();
}

void AppInfoCollecter::AddCustomInfoValue(std::string_view, std::string_view, std::string_view, std::string_view) {}

void DownloadRegionServerListFlowItem::OnFlowStart(const Paras&) {
    if (m_urls.empty()) {
        Finish("DownloadRegionServerList fail!");
        return;
    }
    Flow().SetVariable("GameServerAreaDataConfigURL", m_urls.front());
    Finish();
}
