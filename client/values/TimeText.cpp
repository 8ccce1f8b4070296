#include "client/values/TimeText.h"
#include "client/values/Fill.h"
#include <cmath>

std::string FloatPlus::GetTimeFormatConversionStr(int number) { return Str(number > 9 ? "" : "0", number); }

std::string FloatPlus::TimeFormatConversion(float time) {
    const float seconds = time / 1000, minutes = seconds / 60;
    const auto part = [](float value, float limit) {
        return TwoDigits(static_cast<int>(std::floor(std::fmod(value, limit))));
    };
    return Fill("{0} : {1} : {2}", part(minutes / 60, 24), part(minutes, 60), part(seconds, 60));
}
