#pragma once
#include "engine/object/Describe.h"
#include <string>
#include <vector>

/// Text messages that the account server sends to the player's telephone.
class SMSController {
public:
    static void SendByTemplate(const std::string& internationalTelephoneCode, const std::string& phoneNumber,
                               const std::string& templateID, const std::vector<std::string>& parameters);
    static void SendByTemplate(const std::string& phoneNumber, const std::string& templateID,
                               const std::vector<std::string>& parameters) {
        SendByTemplate("86", phoneNumber, templateID, parameters);
    }
};

/// Codes for gifts. `RemeedCodeUse2Client` brings what is in them, or why there is nothing.
class RemeedCodeController {
public:
    static void UseRemeedCode(const std::string& code);
};

/// Reports to developers: on the player's device, once a login, and on adverts.
class StaticReportController {
public:
    static void Init();
    static void SendDeviceInfo(const std::string& userID);
};
class ReportController {
public:
    enum class ADState { Play = 0, Load = 1, Click = 2 };
    using Datas = std::vector<std::pair<std::string, std::string>>;

    static void ReportEvent(const std::string& eventName, const Datas& datas);
    /// The data for an event whose name is "ad_" and its subject; none for other names.
    static Datas BuildADEventData(const std::string& eventName, ADState name, bool result, const std::string& source);
};
DESCRIBE_ENUM(ReportController::ADState, Play, Load, Click)
