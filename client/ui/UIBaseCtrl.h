#pragma once
#include "client/events/EventFactoryClass.h"
#include "client/ui/UIBaseModel.h"
#include <optional>

class UIWindowBase;

/// What controllers and views have in common: a hook for each step of their screen's life.
class UILogicBase : public Tracked {
public:
    virtual void Refresh() { OnRefresh(); }
    virtual void Show() { OnShow(); }
    virtual void Close() { OnClose(); }

protected:
    /// At each opening.
    virtual void OnShow() {}
    /// A view draws the model here; a controller is called in every frame, before that.
    virtual void OnRefresh() {}
    virtual void OnClose() {}
};

/// Decides what a screen does. It lives as long as its window's object, through closing and opening again.
class UIBaseCtrl : public UILogicBase {
public:
    /// Throws when the window lacks controls. What `OnInit` throws is logged: the player can still close the screen.
    void Init(UIWindowBase& window);
    UIWindowBase& Window() const { return *m_window; }
    /// Draws the view now, whatever has changed. A failure is logged.
    void Draw();
    void Refresh() override;
    void Show() override;
    void Close() override;

    virtual UILogicBase& GetView() = 0;
    virtual UIBaseModel& GetModel() = 0;

protected:
    /// Once, when the screen is made and its view is there.
    virtual void OnInit() {}
    /// The link was lost and is back: asks the server anew for what it tells only when asked. The rest comes by itself.
    virtual void OnReturn() {}
    /// In every frame, after the view was drawn.
    virtual void OnEndRefresh() {}

    /// Hears an event: from `OnInit` on as long as the controller lives, from `OnShow` on until the screen closes.
    ///
    ///     Listen(OP_BAG_ITEM_UPDATA, &BagCtrl::OnItems);
    template<class... Args, class Ctrl, class Method> void Listen(EventCode<Args...> code, Method Ctrl::*method) {
        const Handler<EventArg<Args>...> handler(static_cast<Ctrl&>(*this), method);
        EventFactoryClass::AddListener(code, {Listener(), [handler](EventArg<Args>... args) { handler(args...); }});
    }
    template<class... Args, class Call>
    requires std::is_class_v<Call>
    void Listen(EventCode<Args...> code, Call call) {
        EventFactoryClass::AddListener(code, {Listener(), std::move(call)});
    }
    /// The owner for other subscriptions: they end when those that `Listen` would make now end.
    Ref<const Tracked> Listener() const;

private:
    struct Opening : Tracked {};
    virtual void Bind(UIWindowBase& window) = 0;

    std::optional<Opening> m_opening;
    UIWindowBase* m_window = nullptr; // which owns this
};
