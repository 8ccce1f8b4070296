#include "game/main/MainScreens.h"
#include "client/ui/UIManager.h"
#include "client/ui/UIManagerExpand.h"
#include "game/shop/CurrencyWindow.h"

void MainScreens::Enter() {
    UIWIndowBaseExpand::Close();
    UIManager::CloseAllUI(UIType::Normal, {"Main01Window", "main02Window"});
}

void MainScreens::Leave(std::string_view screen) {
    UIManager::CloseAllUI(UIType::Normal, {screen});
    CurrencyWindow::CloseWindow();
}
