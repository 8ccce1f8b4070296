#include "spare/accounts/GoodsRules.h"
#include "engine/object/Log.h"
#include <iomanip>
#include <sstream>

namespace {
std::optional<WallClock::Time> ReadTime(const std::string& text) {
    std::tm local{};
    std::istringstream in(text);
    in >> std::get_time(&local, "%Y-%m-%d %H:%M:%S");
    if (in.fail() || in.peek() != std::istringstream::traits_type::eof()) return std::nullopt;
    local.tm_isdst = -1; // as it was on that day
    return std::chrono::system_clock::from_time_t(std::mktime(&local));
}
}

std::pair<WallClock::Time, WallClock::Time> GoodsBuyTimeLimitInfo::GetTimeRange() const {
    const WallClock::Time now = WallClock::Now();
    const size_t middle = std::min(timeRange.find('='), timeRange.size());
    const auto start = ReadTime(timeRange.substr(0, middle));
    const auto end = start ? ReadTime(timeRange.substr(std::min(middle + 1, timeRange.size()))) : std::nullopt;
    if (!end) Log::Error("转换时间格式失败：", timeRange);
    return {start.value_or(now), end.value_or(now)};
}
