#include "client/ui/UIManagerExpand.h"
#include "client/audio/AudioFlowManage.h"
#include "client/texts/LanguageManage.h"
#include "client/ui/UIManager.h"

void UIManagerExpand::OnOpenAction(const UIWindowBase& window) {
    AudioFlowManageExpand::Play2DAudio(window.Node().Name());
    LanguageManageExpand::ChangeLanguage(window);
}

void UIWIndowBaseExpand::Close() {
    UIManager::OpenGameUI("Main01Window", "");
    UIManager::OpenGameUI("main02Window", "perspectiveUI");
}
