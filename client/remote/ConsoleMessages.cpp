#include "client/remote/ConsoleMessages.h"

namespace VeskRemoteConsole {

std::string LogData::ToString() const {
    const auto twoDigits = [](int64_t number) { return Str(number < 10 ? "0" : "", number); };
    const int64_t second = logTime / 10'000'000 % 86'400;
    std::string text = Str("[", twoDigits(second / 3600), ":", twoDigits(second / 60 % 60), ":", twoDigits(second % 60),
                           "] [", index, "] ", condition);
    if (!stackTrace.empty()) text += "\n" + stackTrace;
    return text;
}
}
