#include "game/login/servers/ServerSelectWindow.h"
#include "client/scripts/ScriptFunctions.h"
#include "client/ui/UIManager.h"
#include "client/ui/UIManagerExpand.h"
#include "engine/ui/Button.h"
#include "game/login/MainLoginWindow.h"

COMPONENT(ServerSelectWindow)

namespace {
constexpr std::pair<const char*, int> Ports[] = {{"dev_btn", 9001}, {"plan_btn", 9101}, {"test_btn", 9201}};

struct Chosen {
    int port = 9001;
};

const ScriptFunctions s_functions{"ServerSelectWindow", {{"port", ServerSelectWindow::Port}}};
}

int ServerSelectWindow::Port() { return Service<Chosen>().port; }

void ServerSelectWindow::OnInit() {
    FadingWindow::OnInit();
    for (const auto& [button, number] : Ports) Get<Button>(button).AddListenerOne([this, number] { Choose(number); });
    Get<Button>("confirm_btn").AddListenerOne([this] {
        UIManager::CloseUIWindow(*this);
        UIManager::OpenUIWindow<MainLoginWindow>();
    });
}

void ServerSelectWindow::OnOpen() { UIManagerExpand::OnOpenAction(*this); }

void ServerSelectWindow::Choose(int port) {
    Service<Chosen>().port = port;
    SetText("Tip_txt", Str(port));
}
