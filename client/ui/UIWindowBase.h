#pragma once
#include "client/ui/UIBase.h"
#include "engine/input/PointerEvent.h"

/// The layers of the interface, the lowest first. `GameUI` and `Upper` windows are in no stack.
enum class UIType { GameUI, Fixed, Normal, TopBar, Upper, PopUp };
DESCRIBE_ENUM(UIType, GameUI, Fixed, Normal, TopBar, Upper, PopUp)

/// How far a window's life has come.
enum class WindowStatus { Create, Open, Close, OpenAnim, CloseAnim, Hide };
DESCRIBE_ENUM(WindowStatus, Create, Open, Close, OpenAnim, CloseAnim, Hide)

/// A window: the object that a template of the same name describes. `UIManager` makes, opens, closes and keeps it.
///
///     # content/windows/BagWindow.yaml
///     window: { camera: GuideUI, type: PopUp } # both may be left out, and `class` names another class than BagWindow
///     bg: …                                    # lies behind everything
///     root: …
class UIWindowBase : public UIBase, public PointerGate {
public:
    ~UIWindowBase() override { m_anim.Stop(); }

    // What the template says.
    std::string cameraKey; // empty: the first camera
    UIType m_UIType = UIType::Normal;
    float m_PosZ = 0; // its depth on its layer
    Ref<Scenode> m_bgMask, m_uiRoot;

    WindowStatus windowStatus = WindowStatus::Create;

    /// Unless the template says which they are, its children "bg" and "root" lie behind the window and make it up, or
    /// else the first and the second child.
    void FindParts();
    /// Sets it up with all parts in it, once before its first opening.
    void InitWindow(int id);
    /// Tells it that what it shows has changed.
    void Refresh();
    using UIBase::AddEventListener;
    /// Refreshes it at every such event until it closes.
    void AddEventListener(const EventKey& event);
    void RemoveAllListener() override;
    /// Not while it leaves: a second touch on "buy" must not buy again.
    bool LetsPointersIn() const override { return windowStatus != WindowStatus::CloseAnim; }

    // What a window does at each step of its life. An animation takes as long as its routine.
    virtual void OnOpen() {}
    virtual void OnClose() {}
    virtual void OnHide() {}
    virtual void OnShow() {}
    virtual void OnRefresh() {}
    virtual Routine EnterAnim() { co_return; }
    virtual void OnCompleteEnterAnim() {}
    virtual Routine ExitAnim() { co_return; }
    virtual void OnCompleteExitAnim() {}
    virtual void Show() { Node().SetActive(true); }
    virtual void Hide() { Node().SetActive(false); }

protected:
    template<class Visit> friend constexpr const UIWindowBase* DescribeFields(const UIWindowBase*, Visit&& visit) {
        DescribeFields(static_cast<const UIBase*>(nullptr), visit);
        visit("camera", &UIWindowBase::cameraKey);
        visit("type", &UIWindowBase::m_UIType);
        visit("depth", &UIWindowBase::m_PosZ);
        visit("bg", &UIWindowBase::m_bgMask);
        visit("root", &UIWindowBase::m_uiRoot);
        return nullptr;
    }
    void OnInit() override { FindParts(); }

private:
    friend class UIAnimManager;
    std::vector<EventKey> m_EventNames;
    RunningRoutine m_anim; // entering or leaving
};
/// Its settings are compiled in its source, not with every screen.
extern template ComponentClass ComponentClass::Describe<UIWindowBase>();

/// A window without code of its own: scripts fill it and hear its buttons.
class UIWindowLuaHelper : public UIWindowBase {};
