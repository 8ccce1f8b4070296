#include "client/ui/UIManagerExpand.h"
#include "client/core/AudioFlowManage.h"
#include "client/core/LanguageManage.h"
#include "client/ui/UIManager.h"

void UIManagerExpand::OnOpenAction(const UIWindowBase& window) {
    AudioFlowManageExpand::Play2DAudio(window.Node().Name());
    LanguageManageExpand::ChangeLanguage(window);
}

void UIWIndowBaseExpand::Close() {
    UIManager::OpenUIWindow("Main01Window", "");
    UIManager::OpenUIWindow("main02Window", "perspectiveUI");
}
