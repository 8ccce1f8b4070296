#include "game/accounts/PrivacyWindow.h"
#include "client/data/ConfigManager.h"
#include "client/ui/UIManager.h"
#include "client/ui/UIManagerExpand.h"
#include "engine/device/Desktop.h"
#include "engine/device/Launch.h"
#include "engine/device/Preferences.h"
#include "engine/ui/Button.h"

COMPONENT(PrivacyWindow)

namespace {
/// It is on the same web server as the lists of game servers.
std::string PolicyAddress() {
    const std::string lists = Launch::Option("servers").value_or(URLManager::GetURL("SelectServerURL").value_or(""));
    return lists.substr(0, lists.find('/', lists.find("//") + 2)) + "/privacy/zh-TW/index.html";
}
}

void PrivacyWindow::OpenOnFirstStart() {
    if (!Preferences::GetInt(Agreed)) UIManager::OpenUIWindow<PrivacyWindow>();
}

void PrivacyWindow::OnInit() {
    FadingWindow::OnInit();
    Get<Button>("open_btn").AddListenerOne([] {
        Preferences::SetInt(Agreed, 1);
        UIManager::CloseUIWindow<PrivacyWindow>();
    });
    Get<Button>("check_btn").AddListenerOne([] { Desktop::OpenAddress(PolicyAddress()); });
}

void PrivacyWindow::OnOpen() { UIManagerExpand::OnOpenAction(*this); }
