#pragma once
#include <string>

namespace FloatPlus {
/// Milliseconds as "01 : 02 : 03", with the hours of a day: 25 of them read as one.
std::string TimeFormatConversion(float time);
/// With a zero in front when it has a single digit.
std::string GetTimeFormatConversionStr(int number);
}
constexpr auto TwoDigits = FloatPlus::GetTimeFormatConversionStr;
