#include "client/accounts/JsonMessageProcessingController.h"
#include "client/platform/SDKManager.h"
#include "client/platform/SDKManagerNew.h"
#include "client/platform/phone/Phone.h"
#include "client/tables/StringPlus.h"
#include "engine/device/Device.h"

// The logins that the config may name, and the statistics that go to the account server.

namespace {
class AccountLoginSDKClass : public LoginInterface {
    LoginPlatform GetLoginPlatform() const override { return LoginPlatform::AccountLogin; }
    /// The account, its password's digest and what the table adds, with '|' between them.
    void Login(const std::string& tag) override {
        const auto parts = StringPlus::SplitDelimiter('|', tag);
        if (parts.size() < 2) throw std::runtime_error("the login has no password");
        LoginCallBack({.isSuccess = true, .accountId = std::string(parts[0]), .password = std::string(parts[1])});
    }
};

class TouristLoginSDKClass : public LoginInterface {
    void Login(const std::string&) override { LoginCallBack({.isSuccess = true, .accountId = Device::UniqueId()}); }
};

class WXLoginSDKClass : public LoginInterface {
    LoginPlatform GetLoginPlatform() const override { return LoginPlatform::WeiXin; }
    std::vector<std::string> GetPlatform() const override { return {"Android", "WindowsEditor"}; }
    void Login(const std::string&) override {
        if (!SDKManagerNew::Login("WeiXin", "")) throw std::runtime_error("the phone doesn't hear");
    }
};

class GameCenterLoginSDKClass : public LoginInterface {
    LoginPlatform GetLoginPlatform() const override { return LoginPlatform::Apple; }
    std::vector<std::string> GetPlatform() const override { return {"IPhonePlayer", "WindowsEditor", "OSXEditor"}; }
    void Login(const std::string&) override {
        Log::Warning("======GameCenterLoginSDKClass==========登录");
        Phone* const phone = Phone::Current();
        if (!phone) throw std::runtime_error("there is no phone");
        phone->Authenticate({this, [this](const std::optional<Phone::LocalPlayer>& player) {
                                 Log::Warning("=========GameCenter Callback==========", player ? "True" : "False");
                                 if (player)
                                     LoginCallBack(
                                         {.isSuccess = true, .accountId = player->id, .nickName = player->userName});
                                 else
                                     LoginCallBack({.error = LoginErrorEnum::GameCenterNotOpen});
                             }});
    }
};

/// Its login is not written yet.
class GoogleLogin : public LoginInterface {};

class ClientReportClass : public LogInterface {
    void Log(const std::string& eventID, const Datas& data) override {
        ClientReport2Server report{.eventName = eventID, .datas = {}};
        for (const auto& [key, value] : data) report.datas.push_back({key, value});
        JsonMessageProcessingController::SendMessage(report);
    }
};

const bool s_known = AddSdkServices<AccountLoginSDKClass, TouristLoginSDKClass, WXLoginSDKClass,
                                    GameCenterLoginSDKClass, GoogleLogin, ClientReportClass>();
}
