#include "client/remote/ConsoleMessages.h"
#include "client/values/TimeText.h"

namespace VeskRemoteConsole {

std::string LogData::ToString() const {
    std::string text = Str("[", ClockText(logTime / 10'000'000), "] [", index, "] ", condition);
    if (!stackTrace.empty()) text += "\n" + stackTrace;
    return text;
}
}
