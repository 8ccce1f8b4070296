#pragma once
#include "client/platform/SDKRecords.h"

enum class PayLimitType { None = 0, NoRealName = 1, ChildLimit = 2 };
DESCRIBE_ENUM(PayLimitType, None, NoRealName, ChildLimit)
enum class RealNameLimitType { NoLimit = 0, NoRealNameMaxTimeLimit = 1, ChildNightLimit = 2, ChildTimeLimit = 3 };
DESCRIBE_ENUM(RealNameLimitType, NoLimit, NoRealNameMaxTimeLimit, ChildNightLimit, ChildTimeLimit)

/// Whether that much may be paid, in hundredths of the currency.
struct CheckPayLimitResultEvent {
    int32_t payAmount;
    PayLimitType payLimitType;
};

/// Whether the player may go on, as the account server decides, and why not.
struct RealNameLimitEvent {
    explicit RealNameLimitEvent(const RealNameData& data);
    RealNameLimitType realNameLimitType = RealNameLimitType::NoLimit;
    RealNameData realNameData;
    std::string describ;
};

/// Real names, and what minors may not do. Without the channel's property "OpenRealName" everybody may do everything.
class RealNameManager {
public:
    /// After the platform's services.
    static void Init();
    /// A `CheckPayLimitResultEvent` answers, at once or later.
    static void CheckPayLimit(int32_t payAmount);
    /// The platform's own form, for those who need it.
    static void StartRealNameAttestation();
    static bool IsOpenRealName();
    static bool IsAdult();
    static RealNameStatus GetRealNameStatus();
};
