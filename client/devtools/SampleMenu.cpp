#include "client/devtools/SampleMenu.h"
#include "client/core/ApplicationManager.h"
#include "client/resources/ResourceManager.h"
#include "client/ui/UIManager.h"

void SampleMenu::Init() {
    constexpr std::string_view Window = "SampleMenuWindow";
    if (ApplicationManager::Mode() != AppMode::Release && ResourceManager::GetResourceIsExist(Window))
        UIManager::OpenUIWindow(Window);
}
