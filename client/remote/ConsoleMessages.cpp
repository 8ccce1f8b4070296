#include "client/remote/ConsoleMessages.h"
#include "client/values/TimeText.h"

namespace VeskRemoteConsole {

std::string LogData::ToString() const {
    const auto second = static_cast<int>(logTime / 10'000'000 % 86'400);
    std::string text = Str("[", TwoDigits(second / 3600), ":", TwoDigits(second / 60 % 60), ":", TwoDigits(second % 60),
                           "] [", index, "] ", condition);
    if (!stackTrace.empty()) text += "\n" + stackTrace;
    return text;
}
}
