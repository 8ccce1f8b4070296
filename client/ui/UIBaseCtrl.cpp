/*
 * Drives a screen's view and model through the steps of its window. Init binds them to the window
 * before the hook runs; Show and Close bracket an opening, and Refresh draws in between only when
 * the model is dirty.
 */
#include "client/ui/UIBaseCtrl.h"
#include "client/messaging/Login.h"
#include "client/ui/UIWindowBase.h"
#include "engine/object/Guard.h"

void UIBaseCtrl::Init(UIWindowBase& window) {
    m_window = &window;
    Bind(window);
    Guard(window.UIName() + "OnInit Exception", [&] { OnInit(); });
}

void UIBaseCtrl::Draw() {
    GetModel().MakeDirtyFlag = false; // first, so that changes made while it draws are drawn in the next frame
    Guard(Window().UIName() + " OnRefresh Exception", [&] { GetView().Refresh(); });
}

void UIBaseCtrl::Refresh() {
    if (!GetModel().isOpen) return;
    OnRefresh();
    if (GetModel().MakeDirtyFlag) Draw();
    OnEndRefresh();
}

void UIBaseCtrl::Show() {
    GetModel().isOpen = true;
    // Made before the subscriptions and OnShow, as Listener gives it to them as owner; resetting
    // it in Close ends them.
    m_opening.emplace();
    Login::Returned().AddFor(Listener(), [this] { OnReturn(); });
    EventCenter::News().AddFor(Listener(), [this] { GetModel().MakeDirty(); });
    GetView().Show();
    OnShow();
}

void UIBaseCtrl::Close() {
    GetModel().isOpen = false;
    m_opening.reset();
    GetView().Close();
    OnClose();
}

Ref<const Tracked> UIBaseCtrl::Listener() const {
    return m_opening ? Ref<const Tracked>(*m_opening) : Ref<const Tracked>(*this);
}
