#include "client/remote/ConsoleMessages.h"
#include "client/values/TimeText.h"

namespace VeskRemoteConsole {

std::string LogData::ToString() const {
    constexpr auto twoDigits = FloatPlus::GetTimeFormatConversionStr;
    const auto second = static_cast<int>(logTime / 10'000'000 % 86'400);
    std::string text = Str("[", twoDigits(second / 3600), ":", twoDigits(second / 60 % 60), ":", twoDigits(second % 60),
                           "] [", index, "] ", condition);
    if (!stackTrace.empty()) text += "\n" + stackTrace;
    return text;
}
}
