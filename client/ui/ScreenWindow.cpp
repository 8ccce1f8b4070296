#include "client/ui/ScreenWindow.h"
#include "client/app/Logged.h"
#include "client/ui/UIBaseCtrl.h"
#include "client/ui/UIManagerExpand.h"

ScreenWindowBase::~ScreenWindowBase() = default;

UIBaseCtrl& ScreenWindowBase::InitCtrl() {
    if (!m_ctrl) {
        std::unique_ptr<UIBaseCtrl> ctrl = MakeCtrl();
        ctrl->Init(m_bgMask, m_uiRoot);
        m_ctrl = std::move(ctrl);
    }
    return *m_ctrl;
}

void ScreenWindowBase::Dispose() {
    if (m_ctrl && m_ctrl->GetModel().isOpen) Logged(UIName() + " OnClose Exception: ", [&] { m_ctrl->Close(); });
    UIWindowBase::Dispose();
}

void ScreenWindowBase::OnInit() {
    UIWindowBase::OnInit();
    InitCtrl();
}

void ScreenWindowBase::OnOpen() {
    m_justOpened = true;
    InitCtrl().Show();
    UIManagerExpand::OnOpenAction(*this);
}

void ScreenWindowBase::OnClose() {
    if (m_ctrl) m_ctrl->Close();
}

void ScreenWindowBase::OnFrame() {
    m_justOpened = false;
    if (m_ctrl) m_ctrl->Refresh();
}

/// A screen that a timer or the server opened has missed this frame, and would show for a moment as its template is.
void ScreenWindowBase::OnLateFrame() {
    if (m_justOpened) OnFrame();
}

bool ScreenWindowBase::IsOpen(const Ref<UIWindowBase>& window) {
    const Ref<ScreenWindowBase> screen = window.As<ScreenWindowBase>();
    return screen && screen->m_ctrl && screen->m_ctrl->GetModel().isOpen;
}

Ref<UIWindowBase> ScreenWindowBase::Open(std::string_view name) {
    const Ref<UIWindowBase> window = UIManager::GetUI(name);
    return IsOpen(window) ? window : UIManager::OpenUIWindow(name);
}

Ref<UIWindowBase> ScreenWindowBase::Open(std::string_view name, const std::function<void(UIBaseCtrl&)>& fill) {
    Ref<UIWindowBase> window = UIManager::GetUI(name);
    if (!window) window = UIManager::GetHideUI(name);
    if (!window) {
        window = UIManager::OpenUIWindow(name);
        UIManager::CloseUIWindow(window);
        if (!UIManager::GetIsExitsHide(window))
            throw std::runtime_error(Str(name, " is filled before it opens, so its ExitAnim must not take time"));
    }
    UIBaseCtrl& ctrl = window.As<ScreenWindowBase>()->InitCtrl();
    if (fill) fill(ctrl);
    ctrl.GetView().Refresh();
    return IsOpen(window) ? window : UIManager::OpenUIWindow(name);
}

void ScreenWindowBase::Close(std::string_view name) {
    if (const Ref<UIWindowBase> window = UIManager::GetUI(name); IsOpen(window)) UIManager::CloseUIWindow(window);
}
