#include "game/login/MainControl.h"
#include "client/app/ApplicationManager.h"
#include "client/data/ConfigManager.h"
#include "client/events/EventFactoryClass.h"
#include "client/platform/phone/Phone.h"
#include "client/tables/StringPlus.h"
#include "engine/device/Launch.h"
#include "engine/device/Web.h"
#include "engine/object/Log.h"
#include "game/login/LoginEvents.h"

COMPONENT(MainControl)

void MainControl::OnCreate() {
    if (Phone* phone = Phone::Current()) phone->loggedIn = {*this, &MainControl::OnTarquellAndroidCallback};
}

void MainControl::OnTarquellAndroidCallback(const std::string& jsonstr) {
    const auto callback = ReadAs<SdkJsonClass>(ParseJson(jsonstr));
    if (callback.callbackType != "VRNLOGIN" && callback.callbackType != "VRNCHANGEACCOUNT") return;
    const auto pieces = StringPlus::SplitDelimiter('|', callback.data);
    if (pieces.size() > 1) StartRoutine(Post(std::string(pieces[1])));
}

Routine MainControl::Post(std::string token) {
    ApplicationManager::AgeToken() = token;
    const std::string server = Launch::Option("auth").value_or(URLManager::GetURL("AuthURL").value_or(""));
    WebAsk ask{.address = server + "/auth"};
    ask.form = {{"token", token}};
    const std::shared_ptr<WebRequest> answer = co_await Web::Send(std::move(ask), 1'000'000);
    if (ApplicationManager::AgeToken() != token) co_return; // another account has been taken meanwhile
    if (!answer->Error().empty()) {
        Log::Error("错误返回：", answer->Error());
        co_return;
    }
    SdkJsonLoginClass login;
    try {
        Read(ParseJson(answer->Body()), login);
    } catch (const std::exception&) { // not logged, because its text may hold the token
    }
    if (login.content.tokenValue.empty()) {
        Log::Error("/auth gave no token, code ", login.code);
        co_return;
    }
    ApplicationManager::NoticeList() = std::move(login.content.noticeList);
    ApplicationManager::Token() = std::move(login.content.tokenValue);
    EventFactoryClass::Broadcast(OP_SDK_LOGIN_TOKEN_BACK);
}
