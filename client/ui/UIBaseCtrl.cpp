#include "client/ui/UIBaseCtrl.h"

void UIBaseCtrl::Init(const Ref<Scenode>& bg, const Ref<Scenode>& root) {
    Bind(bg, root);
    OnInit();
}

void UIBaseCtrl::Refresh() {
    UIBaseModel& model = GetModel();
    if (!model.isOpen) return;
    OnRefresh();
    if (model.MakeDirtyFlag) {
        // Also when drawing fails: otherwise it would fail in every frame.
        const std::unique_ptr<bool, void (*)(bool*)> clean(&model.MakeDirtyFlag, [](bool* flag) { *flag = false; });
        GetView().Refresh();
    }
    OnEndRefresh();
}

void UIBaseCtrl::Show() {
    GetModel().isOpen = true;
    m_opening.emplace();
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
