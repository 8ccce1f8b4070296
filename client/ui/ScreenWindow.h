#pragma once
#include "client/ui/UIManager.h"

class UIBaseCtrl;

/// What all screens have in common: the window calls its controller at each step of its life. Each opening draws the
/// view before the player sees it, and fades in while it can be used already.
class ScreenWindowBase : public UIWindowBase {
public:
    ~ScreenWindowBase() override;
    /// Makes the controller when there is none yet.
    UIBaseCtrl& InitCtrl();
    /// A screen that is destroyed while open closes first.
    void Dispose() override;

protected:
    void OnInit() override;
    void OnOpen() override;
    Routine EnterAnim() override;
    void OnRefresh() override;
    void OnClose() override;
    void OnFrame() override;
    void OnLateFrame() override;

    using Fill = std::function<void(UIBaseCtrl&)>;
    static Ref<UIWindowBase> Open(std::string_view name, const Fill& fill = {});
    static Ref<UIWindowBase> OpenUnlessOpen(std::string_view name);

private:
    virtual std::unique_ptr<UIBaseCtrl> MakeCtrl() const = 0;
    void Appear(float part);

    std::unique_ptr<UIBaseCtrl> m_ctrl;
    bool m_justOpened = false;
    float m_appeared = 1; // how much of it, from 0 to 1
};

/// A screen as others know it: they open and close it. What it shows and does stands in its source file, which includes
/// client/ui/Screen.h.
///
///     class BagWindow : public ScreenWindow<BagWindow, class BagCtrl> {};
template<class Window, class Ctrl> class ScreenWindow : public ScreenWindowBase {
public:
    using CtrlClass = Ctrl;
    /// Opens the screen, or draws it anew when it is open.
    static Ref<Window> OpenWindow() { return Open(TypeName<Window>()).template As<Window>(); }
    /// When it is open.
    static void CloseWindow() { UIManager::CloseGameUI<Window>(); }
    /// For the screen's own source, where its controller is known.
    Ctrl& InitCtrl() { return static_cast<Ctrl&>(ScreenWindowBase::InitCtrl()); }

protected:
    /// For screens that are told what to show. Its own `OpenWindow` hands the data on to the controller, before it
    /// opens:
    ///
    ///     void ItemDetailWindow::OpenWindow(int item) { OpenFilled(&ItemDetailCtrl::SetItem, item); }
    template<class Set, class... Data> static Ref<Window> OpenFilled(Set set, const Data&... data) {
        return Open(TypeName<Window>(), [&](UIBaseCtrl& ctrl) { std::invoke(set, static_cast<Ctrl&>(ctrl), data...); })
            .template As<Window>();
    }
    /// For screens that an `OpenWindow` of their own leaves alone while they are open.
    static Ref<Window> OpenUnlessOpen() {
        return ScreenWindowBase::OpenUnlessOpen(TypeName<Window>()).template As<Window>();
    }

private:
    std::unique_ptr<UIBaseCtrl> MakeCtrl() const override { return std::make_unique<Ctrl>(); }
};
