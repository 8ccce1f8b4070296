#include "client/net/probes/VeskPingManager.h"
#include "client/net/probes/VeskPing.h"
#include "engine/object/Log.h"
#include "engine/object/Service.h"
#include <algorithm>

namespace {
struct Search {
    bool isRunPingGetOptimalItem = false;
    std::vector<VeskPingManager::PingStatistics> pingStatistics; // in the order in which the hosts were done
};

VeskPingManager::PingStatistics Sum(const std::string& host, const VeskPing::PingResults& results) {
    VeskPingManager::PingStatistics sum{.host = host, .ip = results.back().ip};
    int64_t total = 0;
    for (const VeskPing::PingResult& result : results) {
        ++sum.pingTimes;
        if (!result.IsSuccess()) continue;
        ++sum.pingPass;
        total += result.pingTime;
        sum.maxPingTime = std::max(sum.maxPingTime, result.pingTime);
        sum.minPingTime = sum.minPingTime < 0 ? result.pingTime : std::min(sum.minPingTime, result.pingTime);
    }
    if (sum.pingPass > 0) sum.averagePingTime = static_cast<int>(total / sum.pingPass);
    return sum;
}

std::string Times(const VeskPingManager::PingStatistics& sum) {
    std::string text = Str("Ping Times:", sum.pingTimes, " Pass Times:", sum.pingPass, "\n");
    if (sum.pingPass > 0)
        text +=
            Str("Min Ping:", sum.minPingTime, "ms Max Ping:", sum.maxPingTime, "ms AVG:", sum.averagePingTime, "\n");
    return text;
}
}

std::string VeskPingManager::PingStatistics::ToString() const { return "Ping:" + host + "\n" + Times(*this); }

bool VeskPingManager::Ping(const std::string& host, float timeOut, int pingTimes,
                           CallBack<std::string, PingStatistics> resultCallBack) {
    const auto text = std::make_shared<std::string>("Start Ping " + host + "\n");
    const auto add = [text](const VeskPing::PingResult& result) {
        *text += Str("return:", result.IsSuccess() ? "Success" : EnumName(result.errorReason),
                     " time:", result.pingTime, "\n");
    };
    const auto finish = [text, host, resultCallBack = std::move(resultCallBack)](const VeskPing::PingResults& results) {
        const PingStatistics sum = Sum(host, results);
        *text += Times(sum);
        if (resultCallBack)
            resultCallBack(*text, sum);
        else
            Log::Info(*text);
    };
    return VeskPing::CreatePing(host, add, finish, timeOut, pingTimes);
}

void VeskPingManager::PingGetOptimalItem(const std::vector<std::string>& hostList,
                                         CallBack<PingStatistics> resultCallBack, float timeOut, int pingTimes) {
    Search& search = Service<Search>();
    if (search.isRunPingGetOptimalItem) return;
    if (hostList.empty()) {
        Log::Error("hostList is Empty!");
        return resultCallBack(SelectPingResult({}));
    }
    search = {.isRunPingGetOptimalItem = true};
    const auto collect = [resultCallBack = std::move(resultCallBack),
                          count = hostList.size()](const std::string&, const PingStatistics& statistics) {
        Search& search = Service<Search>();
        search.pingStatistics.push_back(statistics);
        if (search.pingStatistics.size() < count) return;
        search.isRunPingGetOptimalItem = false;
        resultCallBack(SelectPingResult(search.pingStatistics));
    };
    for (const std::string& host : hostList)
        if (!Ping(host, timeOut, pingTimes, collect)) collect({}, {.host = host}); // done, without an answer
}

VeskPingManager::PingStatistics VeskPingManager::SelectPingResult(std::vector<PingStatistics> pingStatistics) {
    if (pingStatistics.empty()) return {.minPingTime = 0};
    const auto isGood = [](const PingStatistics& each) {
        return each.pingPass > 0 && 2 * each.pingPass >= each.pingTimes;
    };
    if (std::ranges::any_of(pingStatistics, isGood)) std::erase_if(pingStatistics, std::not_fn(isGood));
    return *std::ranges::min_element(pingStatistics, {}, [](const PingStatistics& each) {
        return std::pair(each.pingPass == 0, each.averagePingTime);
    });
}
