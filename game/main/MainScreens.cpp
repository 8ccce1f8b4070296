#include "game/main/MainScreens.h"
#include "engine/object/Log.h"
#include "engine/ui/ControlEvent.h"
#include "game/main/InterfaceJump.h"
#include "game/main/Main01Window.h"
#include "game/main/main02Window.h"
#include "game/shop/CurrencyWindow.h"

namespace {
enum Window { Friends = 19, Chat = 20, Questionnaire = 35 }; // over the main screens

const bool s_canEnter = TemplateActions::Add("enter", [](Scenode&, const Value& window) {
    int id = 0;
    Read(window, id);
    MainScreens::Enter(id);
});
}

void MainScreens::Enter(int window) {
    if (!InterfaceJump::LeadsSomewhere(window)) return Log::Warning("no window has the id ", window);
    const bool isOver = window == Friends || window == Chat || window == Questionnaire;
    if (!isOver && !InterfaceJump::HasOwnWay(window)) Leave();
    InterfaceJump::JumpUI(window, isOver ? "GuideUI" : "");
}

void MainScreens::Leave() {
    CurrencyWindow::CloseWindow();
    Main01Window::CloseWindow();
    main02Window::CloseWindow();
}
