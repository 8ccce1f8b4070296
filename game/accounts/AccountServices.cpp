#include "game/accounts/AccountServices.h"
#include "client/accounts/AccountMessages.h"
#include "client/accounts/JsonMessageProcessingController.h"
#include "client/app/ApplicationManager.h"
#include "client/platform/SDKManager.h"
#include "engine/device/Device.h"
#include "engine/scene/Camera.h"
#include "game/accounts/LoginGameController.h"

void SMSController::SendByTemplate(const std::string& internationalTelephoneCode, const std::string& phoneNumber,
                                   const std::string& templateID, const std::vector<std::string>& parameters) {
    if (!LoginGameController::IsLogin()) return Log::Error("请先登录");
    JsonMessageProcessingController::SendMessage(
        SendSMSData2Server{internationalTelephoneCode, phoneNumber, templateID, parameters});
}

void RemeedCodeController::UseRemeedCode(const std::string& code) {
    JsonMessageProcessingController::SendMessage(RemeedCodeUse2Server{code});
}

void StaticReportController::Init() {
    GlobalEvent::AddTypeEvent<UserLogin2Client>([](const UserLogin2Client& answer) {
        if (answer.code == ErrorCodeDefine::Success && !answer.reloginState) SendDeviceInfo(answer.user.userID);
    });
}

void StaticReportController::SendDeviceInfo(const std::string& userID) {
    const DeviceFacts& device = Device::Facts();
    const auto firstWord = [](const std::string& text) { return text.substr(0, text.find(' ')); };
    constexpr const char* Nets[] = {"无网络", "移动网络", "wifi"};
    const Vec2 screen = Camera::ScreenSize();
    SDKManager::Log("ReportUserData",
                    {{"uuid", userID},
                     {"channel", SDKManager::GetProperties("ChannelName", "Android")},
                     {"brand", firstWord(device.model)},
                     {"deviceName", device.model},
                     {"version", ApplicationManager::Version()},
                     {"processorType", device.processor},
                     {"processorCount", Str(device.processorCount)},
                     {"net", Nets[static_cast<int>(Device::Network())]},
                     {"systemLanguage", device.language},
                     {"memorySize", Str(device.memorySize)},
                     {"graphicMemorySize", Str(device.graphicsMemorySize)},
                     {"shaderLevel", Str(device.ShaderLevel())},
                     {"graphicDeviceType", device.GraphicsApi()},
                     {"os", firstWord(device.operatingSystem)},
                     {"ov", device.operatingSystem},
                     {"resolution", Str(std::max(screen.x, screen.y), "x", std::min(screen.x, screen.y))}});
}

void ReportController::ReportEvent(const std::string& eventName, const Datas& datas) {
    SDKManager::Log(eventName, datas);
}

ReportController::Datas ReportController::BuildADEventData(const std::string& eventName, ADState name, bool result,
                                                           const std::string& source) {
    constexpr size_t Prefix = 3;
    if (Lower(eventName).find("ad_") == std::string::npos) {
        Log::Error("上报广告名不合规则：", eventName);
        return {};
    }
    const std::string about = eventName.substr(Prefix);
    Log::Info("AD TypeName:", about);
    return {{"ad_id", about},
            {"name", std::string(EnumName(name))},
            {"cause", about},
            {"result", result ? "True" : "False"},
            {"source", source}};
}
