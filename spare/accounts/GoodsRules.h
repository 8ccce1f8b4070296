#pragma once
#include "engine/device/WallClock.h"
#include "engine/object/Describe.h"
#include <string>

// What the account server's goods say of their price and of when they are sold.

struct GoodsDiscountInfo {
    bool isDiscount = false;
    float discountPercentage = 1;
    std::string timeRange;
};
DESCRIBE(GoodsDiscountInfo, isDiscount, discountPercentage, timeRange)

enum class GoodsBuyTimeLimitType { Forever, TimeRange, PerTime };
DESCRIBE_ENUM(GoodsBuyTimeLimitType, Forever, TimeRange, PerTime)

struct GoodsBuyTimeLimitInfo {
    GoodsBuyTimeLimitType timeLimitType{};
    std::string timeRange; // "2026-01-31 05:00:00=2026-02-28 05:00:00", as clocks here show it
    std::string timePerString;

    /// Start and end. In place of what can't be read stands the present moment.
    std::pair<WallClock::Time, WallClock::Time> GetTimeRange() const;
};
DESCRIBE(GoodsBuyTimeLimitInfo, timeLimitType, timeRange, timePerString)

struct GoodsBuyNumOfTimeLimitInfo {
    int buyTimesLimit = -1; // below 0: none
    int alreadyBuyTimes = 0, totalBuyTimes = 0;
};
DESCRIBE(GoodsBuyNumOfTimeLimitInfo, buyTimesLimit, alreadyBuyTimes, totalBuyTimes)
