#pragma once
#include "client/ui/ExpectedControls.h"
#include "client/ui/ScreenWindow.h"
#include "client/ui/UIBaseCtrl.h"
#include "client/ui/UIBaseScenode.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"

// What the source file of a screen is written with. A screen is a window (its header), the controls that it uses, the
// model that it shows, the view that draws the model with the controls, and the controller that reacts to the player.
// All but the controller stand in an anonymous namespace.

/// Draws a model with the controls of a screen: `B` behind it, `R` in it. `C` is the controller, `M` the model.
template<class B, class R, class C, class M> class UIBaseView : public UILogicBase {
public:
    using BGClass = B;
    using RootClass = R;
    using CtrlClass = C;

protected:
    B& BG() { return m_bg; }
    R& Root() { return m_root; }
    C& Ctrl() const { return *m_ctrl; }
    const M& Model() const { return *m_model; }
    UIWindowBase& Window() const { return *m_window; }
    /// All of these are there. Once, before the controller's `OnInit`.
    virtual void OnUIInitCompleted() {}

private:
    template<class, class> friend class ScreenCtrl;

    void UIInit(C& ctrl, const M& model, UIWindowBase& window) {
        m_ctrl = &ctrl;
        m_model = &model;
        m_window = &window;
        UIBaseScenodeExpand::Init(m_bg, window.m_bgMask);
        UIBaseScenodeExpand::Init(m_root, window.m_uiRoot);
        OnUIInitCompleted();
    }

    B m_bg;
    R m_root;
    C* m_ctrl = nullptr;
    const M* m_model = nullptr;
    UIWindowBase* m_window = nullptr;
};

/// A controller with its model and its view.
template<class Model, class View> class ScreenCtrl : public UIBaseCtrl {
public:
    using ViewClass = View;
    Model& GetModel() override { return m_model; }
    View& GetView() override { return m_view; }

protected:
    Model m_model;
    View m_view;

private:
    void Bind(UIWindowBase& window) override {
        m_view.UIInit(static_cast<typename View::CtrlClass&>(*this), m_model, window);
    }
};

/// Makes the screen known: its window can be opened, and a test checks its template against its controls. Stands behind
/// the controller's class.
#define SCREEN(Window) \
    COMPONENT(Window) \
    [[maybe_unused]] static const bool s_expects##Window = \
        ExpectedControls::AddScreen<Window::CtrlClass::ViewClass>(#Window);
