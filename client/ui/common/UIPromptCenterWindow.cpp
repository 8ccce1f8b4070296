#include "client/ui/common/UIPromptCenterWindow.h"
#include "client/audio/AudioFlowManage.h"
#include "client/ui/UIManager.h"
#include "engine/text/Text.h"
#include "engine/ui/Image.h"

COMPONENT(UIPromptCenterWindow)

namespace {
constexpr float StayTime = 2, RiseTime = 1.6f, TotalTime = StayTime + RiseTime;
constexpr float Speed = 1.7f * CanvasPerWorld; // upwards, a second
}

void UIPromptCenterWindow::OnOpen() {
    AudioFlowManageExpand::Play2DAudio(Node().Name());
    m_promptPanel = GetScenode("prompt_panel");
    m_promptText = Get<Text>("prompt_txt");
    m_promptBgImg = Get<Image>("prompt_bg_img");
}

void UIPromptCenterWindow::SetAlpha(float alpha) {
    m_promptText->SetAlpha(alpha);
    m_promptBgImg->SetAlpha(alpha);
}

void UIPromptCenterWindow::setTipsString(std::string_view showString) {
    m_promptPanel->SetLocalPosition({});
    m_promptPanel->SetActive(true);
    m_promptText->SetText(showString);
    SetAlpha(1);
    m_timer = 0;
    m_beginPrompt = true;
}

void UIPromptCenterWindow::OnFrame() {
    if (!m_beginPrompt) return;
    if (m_timer >= StayTime) {
        m_promptPanel->SetLocalPosition(m_promptPanel->LocalPosition() + Vec3{0, Speed * Clock::Delta()});
        SetAlpha(std::min(TotalTime - m_timer, 1.0f));
    }
    m_timer += Clock::Delta();
    if (m_timer < TotalTime) return;
    m_promptPanel->SetActive(false);
    m_beginPrompt = false;
    UIManager::CloseUIWindow(*this);
}
