#include "game/main/MainScreens.h"
#include "engine/object/Log.h"
#include "engine/ui/ControlEvent.h"
#include "game/mail/MailManager.h"
#include "game/main/InterfaceJump.h"
#include "game/main/Main01Window.h"
#include "game/main/main02Window.h"
#include "game/shop/CurrencyWindow.h"
#include "game/shop/RechargeWindow.h"
#include "game/tower/TowerWindow.h"

namespace {
enum Window { Tower = 13, Mail = 15, Friends = 19, Chat = 20, Questionnaire = 35, Recharge = 37 };

const bool s_canEnter = TemplateActions::Add("enter", [](Scenode&, const Value& window) {
    int id = 0;
    Read(window, id);
    MainScreens::Enter(id);
});
}

void MainScreens::Enter(int window) {
    if (!InterfaceJump::LeadsSomewhere(window)) return Log::Warning("no window has the id ", window);
    switch (window) {
    // Their windows open on the answer.
    case Tower: return TowerWindow::SendOpenTowerBuf();
    case Mail: return MailManager::SendMailListMsg();
    case Recharge: return RechargeWindow::OpenWindow();
    case InterfaceJump::NextMission: // stay until the answer tells which screen takes their place
        return InterfaceJump::JumpUI(window);
    case Friends:
    case Chat:
    case Questionnaire: return InterfaceJump::JumpUI(window, "GuideUI"); // over them
    default: Leave(); InterfaceJump::JumpUI(window);
    }
}

void MainScreens::Leave() {
    CurrencyWindow::CloseWindow();
    Main01Window::CloseWindow();
    main02Window::CloseWindow();
}
