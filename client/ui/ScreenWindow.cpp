#include "client/ui/ScreenWindow.h"
#include "client/ui/UIBaseCtrl.h"
#include "client/ui/UIManagerExpand.h"
#include "engine/object/Clock.h"
#include "engine/object/Guard.h"
#include "engine/render/Opacity.h"

namespace {
constexpr float AppearSeconds = 0.16f, PopUpStart = 0.92f; // a popup grows from that size
}

ScreenWindowBase::~ScreenWindowBase() = default;

UIBaseCtrl& ScreenWindowBase::InitCtrl() {
    if (!m_ctrl) {
        std::unique_ptr<UIBaseCtrl> ctrl = MakeCtrl();
        ctrl->Init(*this);
        m_ctrl = std::move(ctrl);
    }
    return *m_ctrl;
}

void ScreenWindowBase::Dispose() {
    if (m_ctrl && m_ctrl->GetModel().isOpen) Guard(UIName() + " OnClose Exception", [&] { m_ctrl->Close(); });
    UIWindowBase::Dispose();
}

void ScreenWindowBase::OnInit() {
    UIWindowBase::OnInit();
    InitCtrl();
}

void ScreenWindowBase::OnOpen() {
    m_justOpened = true;
    try {
        InitCtrl().Show();
    } catch (...) { // otherwise the player would see half a screen, perhaps without a way to close it
        if (UIManager::GetIsExits(*this)) UIManager::CloseUIWindow(*this, false);
        throw;
    }
    if (!m_ctrl->GetModel().isOpen) return; // there was nothing to show
    UIManagerExpand::OnOpenAction(*this);
    m_ctrl->Draw();
}

Routine ScreenWindowBase::EnterAnim() {
    Appear(0);
    co_return;
}

void ScreenWindowBase::Appear(float part) {
    m_appeared = std::min(part, 1.0f);
    const float shown = 1 - (1 - m_appeared) * (1 - m_appeared), size = PopUpStart + (1 - PopUpStart) * shown;
    for (const Ref<Scenode>& half : {m_bgMask, m_uiRoot})
        if (half) half->GetOrAdd<Opacity>().Set(shown);
    if (m_UIType == UIType::PopUp && m_uiRoot) m_uiRoot->SetLocalScale({size, size, 1});
}

void ScreenWindowBase::OnRefresh() {
    if (m_ctrl) m_ctrl->Draw();
}

void ScreenWindowBase::OnClose() {
    if (m_ctrl) m_ctrl->Close();
}

void ScreenWindowBase::OnFrame() {
    m_justOpened = false;
    if (m_ctrl) m_ctrl->Refresh();
    if (m_appeared < 1) Appear(m_appeared + Clock::UnscaledDelta() / AppearSeconds);
}

/// A screen that a timer or a message opened has missed this frame's `OnFrame`, and the code that opened it may have
/// changed its model since.
void ScreenWindowBase::OnLateFrame() {
    if (m_justOpened) OnFrame();
}

Ref<UIWindowBase> ScreenWindowBase::Open(std::string_view name, const Fill& fill) {
    const Ref<UIWindowBase> open = UIManager::GetUI(name), window = open ? open : UIManager::PrepareUI(name);
    if (fill) fill(window.As<ScreenWindowBase>()->InitCtrl());
    if (!open) return UIManager::OpenUIWindow(name);
    if (UIManager::GetIsExits(open)) open->Refresh();
    return open;
}

Ref<UIWindowBase> ScreenWindowBase::OpenUnlessOpen(std::string_view name) {
    const Ref<UIWindowBase> open = UIManager::GetUI(name);
    return open ? open : UIManager::OpenUIWindow(name);
}
