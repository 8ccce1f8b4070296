#include "client/values/TimeText.h"
#include "client/values/Fill.h"
#include <cmath>

std::string TwoDigits(int number) { return Str(number > 9 ? "" : "0", number); }

std::string ClockText(int64_t seconds) {
    const auto part = [](int64_t number) { return TwoDigits(static_cast<int>(number)); };
    return Str(part(seconds / 3600 % 24), ":", part(seconds / 60 % 60), ":", part(seconds % 60));
}

std::string FloatPlus::TimeFormatConversion(float time) {
    const float seconds = time / 1000, minutes = seconds / 60;
    const auto part = [](float value, float limit) {
        return TwoDigits(static_cast<int>(std::floor(std::fmod(value, limit))));
    };
    return Fill("{0} : {1} : {2}", part(minutes / 60, 24), part(minutes, 60), part(seconds, 60));
}
