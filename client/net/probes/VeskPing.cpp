#include "client/net/probes/VeskPing.h"
#include "engine/device/Device.h"
#include "engine/device/Echo.h"
#include "engine/device/Hosts.h"
#include "engine/object/Clock.h"
#include "engine/object/Log.h"
#include "engine/object/RealTime.h"
#include "engine/object/Scenode.h"

namespace {
/// Empty for an unknown host.
std::string Take(const std::string& host, std::future<std::vector<HostAddress>>& found) {
    HostAddress address;
    const char* family = "Unknown";
    try {
        address = found.get().front();
        family = address.isV6 ? "IPv6" : "IPv4";
    } catch (const std::exception& failure) {
        Log::Error(host, " Dns.GetHostAddresses:", failure.what());
    }
    Log::Info("host :", host, " to ip :", address.ip, " AddressFamily:", family);
    return address.ip;
}
}

bool VeskPing::CreatePing(const std::string& host, CallBack<PingResult> pingResultCallback,
                          CallBack<PingResults> onComplete, float timeOut, int runTimes) {
    if (host.empty() || !pingResultCallback) return false;
    if (runTimes < 1) {
        Log::Error("Ping runTimes cant < 1, now:", runTimes);
        return false;
    }
    VeskPing& ping = Scenode::Create("[VeskPing]").Add<VeskPing>();
    ping.m_pingResultCallback = std::move(pingResultCallback);
    ping.m_OnComplete = std::move(onComplete);
    ping.m_runTimes = static_cast<size_t>(runTimes);
    ping.StartRoutine(ping.StartRun(host, timeOut));
    return true;
}

Routine VeskPing::StartRun(std::string host, float timeOut) {
    auto found = Hosts::Seek(host);
    co_await Until([&] { return RealTime::HasEnded(found); });
    const PingResult result{.host = host, .ip = Take(host, found)};
    for (size_t i = 1; i <= m_runTimes; ++i) StartRoutine(Run(result, static_cast<float>(i) * 0.05f, timeOut));
}

Routine VeskPing::Run(PingResult result, float delay, float timeOut) {
    const auto isOffline = [] { return Device::Network() == Reachability::None; };
    if (result.ip.empty())
        co_await NextFrame();
    else
        co_await UnscaledSeconds(delay);
    if (result.ip.empty()) {
        result.errorReason = ErrorReason::UnreachableAddress;
    } else if (isOffline()) {
        result.errorReason = ErrorReason::NetNotReachable;
    } else {
        const std::unique_ptr<Echo> echo = Echo::Send(result.ip);
        for (float waited = 0; !echo->IsDone() && waited < timeOut; waited += ::Clock::UnscaledDelta())
            co_await NextFrame();
        result.pingTime = echo->Milliseconds();
        if (result.pingTime < 0)
            result.errorReason = !echo->IsDone() && isOffline() ? ErrorReason::NetNotReachable : ErrorReason::TimeOut;
    }
    m_pingResults.push_back(result);
    m_pingResultCallback(result);
    if (m_pingResults.size() < m_runTimes) co_return;
    m_OnComplete(m_pingResults);
    Node().Destroy();
}
