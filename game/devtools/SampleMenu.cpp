/*
 * Gives templates two actions that show a text to the player, and opens the developers' window on
 * request.
 */
#include "game/devtools/SampleMenu.h"
#include "client/app/ApplicationManager.h"
#include "client/assets/ResourceManager.h"
#include "client/ui/common/CommonUtil.h"
#include "client/ui/common/UIPromptPopWindow.h"
#include "engine/ui/ControlEvent.h"

namespace {
/// Actions of the menu, for windows that need a text.
const bool s_added = [] {
    TemplateActions::Add("show_prompt",
                         [](Scenode&, const Value& text) { UIPromptPopWindow::Ask(*text.As<std::string>()); });
    TemplateActions::Add("show_tip", [](Scenode&, const Value& text) { CommonUtil::ShowTip(*text.As<std::string>()); });
    return true;
}();
}

void SampleMenu::Init() {
    constexpr std::string_view Window = "SampleMenuWindow";
    // The mode is tested first, so a Release build doesn't even look for the window; elsewhere a
    // missing resource just means no menu.
    if (ApplicationManager::Mode() != AppMode::Release && ResourceManager::GetResourceIsExist(Window))
        UIManager::OpenUIWindow(Window);
}
