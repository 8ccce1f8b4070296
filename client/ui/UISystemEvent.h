#pragma once
#include "client/events/Callbacks.h"
#include "engine/object/Describe.h"
#include <string_view>

class UIWindowBase;

/// A callback that gets a window.
using UICallBack = CallBack<UIWindowBase&>;

/// The steps of a window's life.
enum class UIEvent {
    OnOpen,
    OnOpened,
    OnClose,
    OnClosed,
    OnHide,
    OnShow,
    OnInit,
    OnDestroy,
    OnRefresh,
    OnStartEnterAnim,
    OnCompleteEnterAnim,
    OnStartExitAnim,
    OnCompleteExitAnim
};
DESCRIBE_ENUM(UIEvent, OnOpen, OnOpened, OnClose, OnClosed, OnHide, OnShow, OnInit, OnDestroy, OnRefresh,
              OnStartEnterAnim, OnCompleteEnterAnim, OnStartExitAnim, OnCompleteExitAnim)

/// Lets code listen to these steps of all windows, or of those of one name.
///
///     UISystemEvent::RegisterEvent("BagWindow", UIEvent::OnClosed, {*this, &Guide::GoOn});
class UISystemEvent {
public:
    static void RegisterAllUIEvent(UIEvent event, UICallBack callback);
    static void RemoveAllUIEvent(UIEvent event, const UICallBack& callback);
    static void RegisterEvent(std::string_view uiName, UIEvent event, UICallBack callback);
    static void RemoveEvent(std::string_view uiName, UIEvent event, const UICallBack& callback);

    /// Listeners to all windows come first. What a listener throws is logged.
    static void Dispatch(UIWindowBase& window, UIEvent event);
};
