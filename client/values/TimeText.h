#pragma once
#include <cstdint>
#include <string>

/// A number with a zero in front when it has a single digit.
std::string TwoDigits(int number);
/// Seconds as "01:02:03", with the hours of a day: 25 of them read as one.
std::string ClockText(int64_t seconds);

namespace FloatPlus {
/// The same for milliseconds, as "01 : 02 : 03".
std::string TimeFormatConversion(float time);
inline std::string GetTimeFormatConversionStr(int number) { return TwoDigits(number); }
}
