#include "client/app/StandIns.h"
#include "engine/object/Service.h"

namespace {
struct Launch {
    CallBack<> callback;
};
}

void DevelopReplayManager::SetOnLunchCallBack(CallBack<> callback) { Service<Launch>().callback = std::move(callback); }

void DevelopReplayManager::Init(bool) {
    if (const CallBack<> callback = std::exchange(Service<Launch>().callback, nullptr)) callback();
}

void AppInfoCollecter::AddCustomInfoValue(std::string_view, std::string_view, std::string_view, std::string_view) {}

void IPGeolocationManager::GetIPGeolocation(CallBack<std::optional<IPGeolocationDetail>> callback) {
    callback(IPGeolocationDetail{.country_code = "TW"});
}

void VeskPingManager::PingGetOptimalItem(const std::vector<std::string>& hosts, CallBack<PingStatistics> callback,
                                         float, int) {
    callback(PingStatistics{hosts.empty() ? "" : hosts.front()});
}
