#include "client/ui/common/CommonUtil.h"
#include "client/texts/LanguageManage.h"
#include "client/ui/UIManager.h"
#include "client/ui/common/UIPromptCenterWindow.h"
#include "client/ui/common/UIPromptPopWindow.h"
#include "engine/text/Text.h"
#include "engine/ui/Image.h"

void CommonUtil::ShowTip(std::string_view message) {
    const auto tip = UIManager::OpenGameUI<UIPromptCenterWindow>("GuideUI");
    UIManager::ChangeUICamera(*tip, "GuideUI"); // over a prompt that has come since the last tip
    tip->setTipsString(LanguageManage::Translate(message));
}

void CommonUtil::ShowMessageBox(std::string message) {
    UIPromptPopWindow::Ask(std::move(message), {}, {}, PromptPopType::one);
}

void CommonUtil::ImageGray(Image& image) { image.SetGrey(true); }
void CommonUtil::ImageColor(Image& image) { image.SetGrey(false); }

float CommonUtil::GetTextWidth(const Text& sText) { return sText.AdvanceSum(28); }
