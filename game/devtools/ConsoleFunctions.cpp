#include "client/app/ApplicationManager.h"
#include "client/remote/services/RemoteInvokingService.h"
#include "engine/device/Preferences.h"
#include "game/login/GamePrepareFlowController.h"
#include "game/login/servers/DownloadRegionServerListFlowItem.h"

// What developers may change from the remote console.

namespace {
constexpr std::string_view SelectHotUpdateTestPath = "SelectHotUpdateTestPath";
constexpr std::string_view CountryCode = DownloadRegionServerListFlowItem::P_Country_Code;

void SetAppMode(const std::string& name) {
    const size_t start = std::min(name.find_first_not_of(' '), name.size());
    const auto mode = EnumByName<AppMode>(std::string_view(name).substr(start));
    if (!mode) throw std::runtime_error("no such mode: " + name);
    Preferences::SetText("AppMode", EnumName(*mode));
    ApplicationManager::Instance().settings.m_AppMode = *mode;
}

void SetServerTestMode(bool isTestMode, const std::string& address) {
    GamePrepareFlowController::SetServerTestMode(isTestMode, address);
}
void SetHotUpdateTestPath(const std::string& path) { Preferences::SetText(SelectHotUpdateTestPath, path); }
void SetDeviceLoginCountryCode(const std::string& code) { Preferences::SetText(CountryCode, code); }

using VeskRemoteConsole::RemoteInvoking;
constexpr const char* Class = "ConsolePanelFunction_Interaction";
const bool s_known =
    RemoteInvoking::Add(Class, "SetAppMode", &SetAppMode, {"Frame", "设置程序运行模式"},
                        {{.paramName = "m_AppMode", .selectItemValues = {" Developing", "QA", "Release"}}}) &&
    RemoteInvoking::Add(Class, "SetServerTestMode", &SetServerTestMode, {"Frame", "大区测试模式开关"},
                        {{"isTestMode"}, {"testNetAreaURL", "测试大区地址"}}) &&
    RemoteInvoking::Add(Class, "SetHotUpdateTestPath", &SetHotUpdateTestPath, {"Frame", "设置热更新测试地址"},
                        {{.paramName = "testPath",
                          .paramsDescriptionName = "热更新地址",
                          .getDefaultValue = [] { return Preferences::GetText(SelectHotUpdateTestPath); }}}) &&
    RemoteInvoking::Add(
        Class, "SetDeviceLoginCountryCode", &SetDeviceLoginCountryCode, {"Frame", "设置登录地区Country Code(IOS-3166)"},
        {{"countryCode", "国家码", {"CN", "TW", "US", "DE"}, [] { return Preferences::GetText(CountryCode); }}});
}
