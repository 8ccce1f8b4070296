#pragma once
#include "client/ui/UIManager.h"

class UIBaseCtrl;

/// What all screens do alike: the window runs its controller through its life.
class ScreenWindowBase : public UIWindowBase {
public:
    ~ScreenWindowBase() override;
    /// Makes the controller when there is none yet.
    UIBaseCtrl& InitCtrl();
    /// A screen that is destroyed while open closes first: its controller stays with the object, which is used again.
    void Dispose() override;

protected:
    void OnInit() override;
    void OnOpen() override;
    void OnClose() override;
    void OnFrame() override;
    void OnLateFrame() override;

    static Ref<UIWindowBase> Open(std::string_view name);
    static Ref<UIWindowBase> Open(std::string_view name, const std::function<void(UIBaseCtrl&)>& fill);
    static void Close(std::string_view name);

private:
    virtual std::unique_ptr<UIBaseCtrl> MakeCtrl() const = 0;
    static bool IsOpen(const Ref<UIWindowBase>& window);
    std::unique_ptr<UIBaseCtrl> m_ctrl;
    bool m_justOpened = false;
};

/// A screen as others know it: they open and close it. What it shows and does stands in its source file, which includes
/// client/ui/Screen.h.
///
///     class BagWindow : public ScreenWindow<BagWindow, class BagCtrl> {};
template<class Window, class Ctrl> class ScreenWindow : public ScreenWindowBase {
public:
    using CtrlClass = Ctrl;
    /// Opens the screen unless it is open.
    static Ref<Window> OpenWindow() { return Open(TypeName<Window>()).template As<Window>(); }
    static void CloseWindow() { Close(TypeName<Window>()); }

protected:
    /// For screens that are told what to show. Its own `OpenWindow` hands the data on to the controller:
    ///
    ///     void ItemDetailWindow::OpenWindow(int item) { OpenFilled(&ItemDetailCtrl::SetItem, item); }
    ///
    /// The view is drawn before the screen shows. To have something to fill, the first time opens the screen twice, so
    /// its `ExitAnim` must not take time.
    template<class Set, class... Data> static Ref<Window> OpenFilled(Set set, const Data&... data) {
        return Open(TypeName<Window>(), [&](UIBaseCtrl& ctrl) { std::invoke(set, static_cast<Ctrl&>(ctrl), data...); })
            .template As<Window>();
    }
    static Ref<Window> OpenFilled() { return Open(TypeName<Window>(), nullptr).template As<Window>(); }

private:
    std::unique_ptr<UIBaseCtrl> MakeCtrl() const override { return std::make_unique<Ctrl>(); }
};
