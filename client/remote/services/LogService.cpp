#include "client/remote/services/LogService.h"
#include "engine/device/Preferences.h"
#include "engine/device/WallClock.h"

namespace VeskRemoteConsole {
namespace {
/// The first line that a tool hasn't got yet.
struct NextLine {
    int32_t index = 0;
};

int64_t LocalTicks() {
    using namespace std::chrono;
    using Ticks = duration<int64_t, std::ratio<1, 10'000'000>>;
    const WallClock::Time now = WallClock::Now();
    const LocalTime local = WallClock::Local(now);
    const sys_days day = year(local.year) / local.month / local.day;
    const auto time = hours(local.hour) + minutes(local.minute) + seconds(local.second);
    const Ticks sinceYearOne = day - sys_days(year(1) / 1 / 1) + time;
    return (sinceYearOne + duration_cast<Ticks>(now - floor<seconds>(now))).count();
}
}

void LogService::OnStart() {
    m_subscription = Log::Subscribe([this](const LogLine& line) { Take(line); });
    // The preference doesn't count: a release stores there that it writes no log file, but its log must still reach the
    // tools.
    SetOpenFunction(Log::IsEnabled());
    m_netManager->msgManager.RegisterMessage<ClearLog2Server>({*this, &LogService::Clear});
}

void LogService::StopListening() {
    if (m_subscription) Log::Unsubscribe(*std::exchange(m_subscription, std::nullopt));
}

void LogService::SwitchLog(bool isOn) {
    Log::SetEnabled(isOn);
    Preferences::SetInt("Log", isOn);
}

void LogService::Take(const LogLine& line) {
    LogData data{.logTime = LocalTicks(), .condition = line.text, .logType = static_cast<int32_t>(line.level)};
    const std::lock_guard guard(m_lock);
    data.index = m_indexCounter++;
    m_logDatas.push_back({std::move(data), StackTrace::Of(line)});
}

std::vector<LogData> LogService::GetSince(int32_t index) const {
    std::vector<Entry> entries;
    {
        const std::lock_guard guard(m_lock);
        const auto indexOf = [](const Entry& entry) { return entry.data.index; };
        entries.assign(std::ranges::lower_bound(m_logDatas, index, {}, indexOf), m_logDatas.end());
    }
    std::vector<LogData> datas;
    for (auto& [data, trace] : entries) {
        data.stackTrace = trace.ToString();
        datas.push_back(std::move(data));
    }
    return datas;
}

void LogService::OnUpdate(float) {
    for (const PlayerPtr& player : PlayerManager::GetAllPlayers()) SendNew(*player);
}

void LogService::OnPlayerLoginAfter(Player& player) {
    player.AddData(NextLine());
    SendNew(player);
}

void LogService::SendNew(Player& player) {
    NextLine* const next = player.GetData<NextLine>();
    if (!next) return;
    for (LogData& line : GetSince(next->index)) {
        next->index = line.index + 1;
        m_netManager->Send(player, LogData2Client{std::move(line)});
    }
}

void LogService::Clear() {
    OnUpdate(0); // the tools get what was said before
    const std::lock_guard guard(m_lock);
    m_logDatas.clear();
}
}
