#include "client/remote/services/LogService.h"
#include "engine/device/Preferences.h"

namespace VeskRemoteConsole {
namespace {
/// The first line that a tool hasn't got yet.
struct NextLine {
    int32_t index = 0;
};

int64_t LocalTicks(WallClock::Time when) {
    using namespace std::chrono;
    using Ticks = duration<int64_t, std::ratio<1, 10'000'000>>;
    const LocalTime local = WallClock::Local(when);
    const sys_days day = year(local.year) / local.month / local.day;
    const auto time = hours(local.hour) + minutes(local.minute) + seconds(local.second);
    const Ticks sinceYearOne = day - sys_days(year(1) / 1 / 1) + time;
    return (sinceYearOne + duration_cast<Ticks>(when - floor<seconds>(when))).count();
}
}

void LogService::OnStart() {
    m_lines.emplace();
    // The preference doesn't count: a release stores there that it writes no log file, but its log must still reach the
    // tools.
    SetOpenFunction(Log::IsEnabled());
    m_netManager->msgManager.RegisterMessage<ClearLog2Server>({*this, &LogService::Clear});
}

void LogService::SwitchLog(bool isOn) {
    Log::SetEnabled(isOn);
    Preferences::SetInt("Log", isOn);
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
    for (const LatestLines::Line& line : m_lines->Since(next->index)) {
        next->index = line.index + 1;
        m_netManager->Send(player, LogData2Client{{.index = line.index,
                                                   .logTime = LocalTicks(line.time),
                                                   .condition = line.text,
                                                   .stackTrace = line.trace.ToString(),
                                                   .logType = static_cast<int32_t>(line.level)}});
    }
}

void LogService::Clear() {
    OnUpdate(0); // the tools get what was said before
    m_lines->Clear();
}
}
