#pragma once
#include <cstdint>
#include <string>

/// Amounts as texts for where there is little room.
namespace CurrencyExpand {
/// 9999, 12千, 34兆, which is 34百萬 in traditional script. Nothing below 0.
std::string GetCurrencyStr(int32_t num);
/// 9999, 12万, 3亿. What heroes are raised with is counted so.
std::string GetCurrencyString(int32_t num);
}
