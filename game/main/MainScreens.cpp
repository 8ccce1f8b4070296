#include "game/main/MainScreens.h"
#include "game/main/Main01Window.h"
#include "game/main/main02Window.h"
#include "game/shop/CurrencyWindow.h"

void MainScreens::Leave() {
    CurrencyWindow::CloseWindow();
    Main01Window::CloseWindow();
    main02Window::CloseWindow();
}
